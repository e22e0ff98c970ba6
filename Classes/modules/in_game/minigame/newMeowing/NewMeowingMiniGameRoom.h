/*
 * Declares the room that holds the rollers and the tank of the bonus, and the scene that shows
 * this room.
 */
#pragma once

#include "modules/in_game/minigame/newMeowing/NewMeowingCollectionTank.h"
#include "modules/in_game/minigame/ReelBonusATL.h"

class NewMeowingMiniGameRoom : public SpecialGameRoom {
  public:
    NewMeowingMiniGameRoom() : SpecialGameRoom("theme45_minigame/huds/1280x720/newMeowingMiniGameRoom.xml") {}
    static NewMeowingMiniGameRoom* getInstance();

    NewMeowingCollectionTank* getCollectionTank() const { return m_PanelCollectionTank; }  // the screen takes it

  protected:
    void bindOwnWindows() override;

  private:
    // Null until bindOwnWindows has found it, and still null if the layout lacks it, so callers
    // check.
    NewMeowingCollectionTank* m_PanelCollectionTank = nullptr;
};

class SceneNewMeowingMiniGame : public SceneReelBonus {
  public:
    // The scene is built around the shared room, not a room of its own.
    SceneNewMeowingMiniGame() : SceneReelBonus(NewMeowingMiniGameRoom::getInstance()) {}

    bool initialize() override;
};
