#pragma once

#include <vector>

#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "timeline/TimeLine.h"

class IRoller;
class Panel;

// The runs that win grow into big icons, all at once, and the dragons among them breathe fire.
class VikingChangeBigIconATL : public TimeLine {
  public:
    struct INFO_tag {
        Panel* effectLayer = nullptr;
        bool hasBigIcons = false;
        HandlerViking::BigIcons bigIcons;
        std::vector<IRoller*> columns;
    };

    static VikingChangeBigIconATL* createATL(const INFO_tag& info, const std::string& name);  // null without any

  protected:
    void onStop() override { removeFire(); }
    void onAbort() override { removeFire(); }

  private:
    VikingChangeBigIconATL(const INFO_tag& info, const std::string& name);
    void removeFire();

    INFO_tag m_info;
};
