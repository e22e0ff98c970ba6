#pragma once

#include "modules/in_game/IconLayout.h"
#include "timeline/TimeLine.h"

class IWindow;
class Reel;

// Light over a column whose high-paying icons win, and a frame around each of them.
class HighRateIconATL : public TimeLine {
  public:
    struct INFO_tag {
        IconLayout::IconDetails cells;
        IWindow* outlineLayer = nullptr;
        Point lightPosition;  // for nodes
        Reel* reel = nullptr;
    };

    static HighRateIconATL* createATL(const INFO_tag& info, const std::string& name);  // null without a layer
    HighRateIconATL(const INFO_tag& info, const std::string& name);
};

class ShakeWndATL : public TimeLine {
  public:
    struct INFO_tag {
        IWindow* window = nullptr;
        int frames = 0;
        float amplitudeX = 0;
        float amplitudeY = 0;
        Point restPosition;
        bool resetPosition = false;  // at the end
    };

    static ShakeWndATL* createATL(const INFO_tag& info, const std::string& name);
    ShakeWndATL(const INFO_tag& info, const std::string& name);

    void setResetPos(bool reset) { m_info.resetPosition = reset; }

  private:
    INFO_tag m_info;
};
