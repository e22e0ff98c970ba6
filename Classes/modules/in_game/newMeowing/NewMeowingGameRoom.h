/*
 * Declares the theme's room, which loads its own layout, and the scene that joins the room with
 * the pay table.
 */
#pragma once

#include "modules/in_game/special/SceneSpecialGame.h"
#include "modules/in_game/special/SpecialGameRoom.h"

class NewMeowingGameRoom : public SpecialGameRoom {
  public:
    NewMeowingGameRoom() : SpecialGameRoom("theme45/huds/1280x720/newMeowingGameRoom.xml") {}
    static NewMeowingGameRoom* getInstance();

  protected:
    void bindOwnWindows() override;
};

class SceneNewMeowing : public SceneSpecialGame {
  public:
    SceneNewMeowing();
};
