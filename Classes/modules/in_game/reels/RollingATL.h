#pragma once

#include "modules/in_game/reels/IconLayout.h"
#include "timeline/TimeLine.h"

class Reel;
class IWindow;

// A column has come to rest. Raised on the spin timeline.
class RollingATLEvent : public IEvent {
  public:
    inline static const std::string ROLLINGATL_EVENT_ROLL_END = "ROLLINGATL_EVENT_ROLL_END";

    explicit RollingATLEvent(int column) : IEvent(ROLLINGATL_EVENT_ROLL_END), column(column) {}

    int column;
};

// One spin of the reels, from the request until every column rests. The columns roll from its construction on; the
// result tells them where to stop.
class RollingATL : public TimeLine {
  public:
    struct PRE_SPIN_INFO_tag {
        int themeId = 0;
        bool freeSpin = false;
        bool autoSpin = false;
        bool quickSpin = false;
        TimeLine* backgroundHost = nullptr;  // where a special theme's background animations run
        int stopSounds = 1;                  // 0: the columns stop in silence
    };
    struct POST_SPIN_INFO_tag {
        IconLayout layout;
    };
    // For the light and the shake when columns full of high-paying icons stop.
    struct HIGH_RATE_ICON_INFO_tag {
        IconLayout::IconLines winIconLines;
        Reel* reel = nullptr;
        IWindow* gameRoom = nullptr;        // it shakes
        IWindow* outlineLayer = nullptr;    // the light shines there
        std::vector<Point> lightPositions;  // one a column, for nodes
        IconLayout layout;
        Point roomPosition;  // at rest
    };

    RollingATL(const PRE_SPIN_INFO_tag& info, const std::string& name) : TimeLine(name), m_preSpinInfo(info) {}

    virtual void requestStopSpin() {}  // the player wants to see the result now
    virtual void setSpeedFactor(float /*factor*/) {}
    virtual bool isStoppable() { return false; }
    virtual void reset() {}  // the columns, not the timeline
    virtual void updateHighRateIconInfo(const HIGH_RATE_ICON_INFO_tag& /*info*/) {}
    virtual void addStopSubTimeLines() {}
    virtual void requestStopSpinWithResult() {}  // gives every column its time to stop
    virtual void reqestAbortSpin() {}            // there will be no result

    void onGetSpinResult(const POST_SPIN_INFO_tag& info) {
        m_resultReceived = true;
        m_layout = info.layout;
        requestStopSpinWithResult();
    }

  protected:
    PRE_SPIN_INFO_tag m_preSpinInfo;
    IconLayout m_layout;
    bool m_resultReceived = false;
};
