#pragma once

#include "modules/in_game/IconLayout.h"
#include "timeline/TimeLine.h"

class IWindow;
class Reel;

// Special wilds turn other icons into wilds.
class WildSpecialATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        Reel* reel = nullptr;
        IWindow* mask = nullptr;
        IWindow* effectLayer = nullptr;
        IconLayout before;  // as the reels stopped
        IconLayout after;
        int themeId = 0;
    };

    static WildSpecialATL* createATL(const INFO_tag& info, const std::string& name);
    WildSpecialATL(const INFO_tag& info, const std::string& name);

    virtual void createSubTimeLines();
};
