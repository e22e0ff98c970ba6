#pragma once

#include "modules/in_game/special/SceneSpecialGame.h"
#include "modules/in_game/special/SpecialGameRoom.h"

class AgeOfSteamGameRoom : public SpecialGameRoom {
  public:
    AgeOfSteamGameRoom() : SpecialGameRoom("theme44/huds/1280x720/ageOfSteamGameRoom.xml") {}
    ~AgeOfSteamGameRoom() override;
    static AgeOfSteamGameRoom* getInstance();

  protected:
    void bindOwnWindows() override;

  private:
    LivePtr<IWindow> m_container;  // of the meta game; it stands beside the room, not in it
};

class SceneAgeOfSteam : public SceneSpecialGame {
  public:
    SceneAgeOfSteam() : SceneSpecialGame(AgeOfSteamGameRoom::getInstance(), nullptr) {}
};
