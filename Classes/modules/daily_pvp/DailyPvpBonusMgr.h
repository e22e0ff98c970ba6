#pragma once

#include "events/IEventDispatcher.h"

// Brings the player into the card game of the daily tournament and back. It can't be entered.
class DailyPvpBonusMgr : public IEventDispatcher {
  public:
    static DailyPvpBonusMgr* getInstance();
    bool initialize() { return true; }
    void terminate() {}
    void reset() {}
};
