#pragma once

#include "modules/mini_game/HandlerMiniAgeOfSteamEvent.h"
#include "net/IMsgHandler.h"

// The way into the pick bonus of Age of Steam, and out again.
class HandlerMiniAgeOfSteam : public IMsgHandler {
  public:
    static HandlerMiniAgeOfSteam* getInstance();
    bool initialize() override;
    void terminate() override;
    bool reset() override { return true; }

    bool requestEnterMiniAgeOfSteam();
    bool requestLeaveMiniAgeOfSteam();

  private:
    void onEntered();
    void onLeft();
};
