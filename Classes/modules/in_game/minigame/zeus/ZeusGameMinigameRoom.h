/*
 * Declares the room of the Zeus bonus, loaded from its own layout, and a scene that adds nothing
 * to its base but the choice of this room.
 */
#pragma once

#include "modules/in_game/minigame/ReelBonusATL.h"

class ZeusGameMinigameRoom : public SpecialGameRoom {
  public:
    ZeusGameMinigameRoom() : SpecialGameRoom("theme46_minigame/huds/1280x720/zeusGameMinigameRoom.xml") {}
    static ZeusGameMinigameRoom* getInstance();

  protected:
    void bindOwnWindows() override;
};

class SceneZeusMiniGame : public SceneReelBonus {
  public:
    SceneZeusMiniGame() : SceneReelBonus(ZeusGameMinigameRoom::getInstance()) {}
};
