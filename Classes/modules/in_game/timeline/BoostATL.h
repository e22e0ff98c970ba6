#pragma once

#include "modules/in_game/IconLayout.h"
#include "timeline/TimeLine.h"

class IWindow;
class Reel;

// An item turns one icon into another.
class IBoostATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        IWindow* iconLayer = nullptr;
        IWindow* mask = nullptr;
        Reel* reel = nullptr;
        int row = 0;
        int column = 0;
        int themeId = 0;
        IconLayout::ICON_INFO_tag before;  // what the reel lands on
        IconLayout::ICON_INFO_tag after;   // what it turns into
        IconLayout layoutBefore;
        IconLayout layout;  // in the end
        Point boostCenter;  // of the boost button, on the screen
    };

    static IBoostATL* createATL(const INFO_tag& info, const std::string& name);
    IBoostATL(const INFO_tag& info, const std::string& name);

    virtual void createSubTimeLines();
};

// An item multiplies the win.
class MBoostATL : public TimeLine {
  public:
    struct INFO_tag {
        bool enabled = false;
        bool fly = false;  // its banner crosses the screen
        int64_t itemParam = 0;
    };

    static MBoostATL* createATL(const INFO_tag& info, const std::string& name);
    MBoostATL(const INFO_tag& info, const std::string& name);

    virtual void createSubTimeLines();
};
