#pragma once

#include "modules/system_notice/Marquee.h"
#include "timeline/TimeLine.h"

// A text comes in at a marquee's right edge, and runs until it has left at the other.
class MarqueeATL : public TimeLine {
  public:
    struct INFO_tag {
        LivePtr<Marquee> marquee;
        float speed = 0;  // units a second
        std::string text;
        int loops = 1;
    };

    static MarqueeATL* createATL(const INFO_tag& info, const std::string& name) { return new MarqueeATL(info, name); }

  private:
    MarqueeATL(INFO_tag info, const std::string& name);
    void onBegin() override;
    void onStart() override;
    bool onInternalUpdate(float dt) override;

    const INFO_tag m_info;
    float m_position = 0;
    float m_endPosition = 0;
};
