#pragma once

#include "ui/IWindow.h"

// The bar at the top of the lobby and of every room. It shows nothing yet.
class PanelTopPalette : public Panel {
  public:
    static PanelTopPalette* getInstance();

    bool isInited() const { return false; }                                  // its layout is there
    Point getPicCoinCenterPos() const { return getScreenPositionCenter(); }  // on the screen; where coins fly to
    void actionJackpotHeadEffect() {}
    void closeLevelInfo() {}
};
