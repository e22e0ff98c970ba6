#pragma once

#include "timeline/TimeLine.h"

// One stay in a slot room, from the loading screen until the player leaves: the base of every game loop.
class GameProxy : public TimeLine {
  public:
    explicit GameProxy(const std::string& name) : TimeLine(name) { setFlag(FLAG_RELEASE_ENDED, true); }

    virtual void onEnterScreen() = 0;
    virtual void onExitScreen() = 0;
    virtual void requestExitGame() = 0;
};
