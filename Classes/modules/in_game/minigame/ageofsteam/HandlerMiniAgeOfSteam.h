#pragma once

#include "net/IMsgHandler.h"

// The bonus game of the Age of Steam theme. It can't be entered.
class HandlerMiniAgeOfSteam : public IMsgHandler {
  public:
    static HandlerMiniAgeOfSteam* getInstance();
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }
};
