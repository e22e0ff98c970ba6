/*
 * Declares the Zeus room, which supplies its layout file and its own bindings to the shared room
 * code, and its scene.
 */
#pragma once

#include "modules/in_game/special/SceneSpecialGame.h"
#include "modules/in_game/special/SpecialGameRoom.h"

class ZeusGameRoom : public SpecialGameRoom {
  public:
    ZeusGameRoom() : SpecialGameRoom("theme46/huds/1280x720/zeusGameRoom.xml") {}
    static ZeusGameRoom* getInstance();

  protected:
    void bindOwnWindows() override;
};

class SceneZeus : public SceneSpecialGame {
  public:
    SceneZeus();
};
