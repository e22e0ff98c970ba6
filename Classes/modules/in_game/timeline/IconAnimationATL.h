#pragma once

#include "timeline/TimeLine.h"
#include "ui/IWindow.h"

// How the icons of the special themes move when they win. Each is null without a window.

class HightWinAnimationATL : public TimeLine {
  public:
    struct Info_tag {
        IWindow* icon = nullptr;
        Point offset;
        bool tint = false;
    };

    static HightWinAnimationATL* createATL(const Info_tag& info, const std::string& name);
    HightWinAnimationATL(const Info_tag& info, const std::string& name);
};

class LowWinIconAnimationATL : public TimeLine {
  public:
    struct Info_tag {
        IWindow* icon = nullptr;
    };

    static LowWinIconAnimationATL* createATL(const Info_tag& info, const std::string& name);
    LowWinIconAnimationATL(const Info_tag& info, const std::string& name);
};

class WildIconAnimationATL : public TimeLine {
  public:
    using Info_tag = HightWinAnimationATL::Info_tag;

    static WildIconAnimationATL* createATL(const Info_tag& info, const std::string& name);
    WildIconAnimationATL(const Info_tag& info, const std::string& name);
};

class IconTintATL : public TimeLine {
  public:
    struct INFO_tag {
        IWindow* icon = nullptr;
        std::string tween;  // key frames of its properties
    };

    static IconTintATL* creeateATL(const INFO_tag& info, const std::string& name);
    IconTintATL(const INFO_tag& info, const std::string& name);
};
