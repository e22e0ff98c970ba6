#pragma once

#include <string>
#include <vector>

#include "custom_controls/RollIcon.h"
#include "modules/in_game/HandlerScatterGame.h"
#include "timeline/TimeLine.h"

class Reel;

// Adds the special icons of a scatter spin to those that float over the reels already.
class ScatterGameStackIconsATL : public TimeLine {
  public:
    struct INFO_tag {
        IWindow* subFloatLayer = nullptr;
        IWindow* subFloatMask = nullptr;
        Reel* reel = nullptr;
        std::string maskStyle;
        IWindow* reelMask = nullptr;
        HandlerScatterGame::ICON_LAYOUT_INFO_tag spin;
        std::vector<RollIcon*> floatingIcons;  // one a cell, row by row
        int themeId = 0;
    };

    ScatterGameStackIconsATL(const INFO_tag& info, const std::string& name);
};

// Lets the icons that float there sweep while the reels roll on.
class ScatterGameSweepIconATL : public TimeLine {
  public:
    struct INFO_tag {
        std::vector<HandlerScatterGame::CELL_INFO_tag> cells;
        std::vector<RollIcon*> floatingIcons;
    };

    ScatterGameSweepIconATL(const INFO_tag& info, const std::string& name);
};
