#pragma once

#include <string>

#include "events/LivePtr.h"
#include "timeline/TimeLine.h"
#include "ui/IWindow.h"

class Marquee;

// The bar over every scene in which notices scroll by, one after the other.
class PanelSystemNotice : public Panel {
  public:
    static PanelSystemNotice* getInstance();
    ~PanelSystemNotice() override { dropNotices(); }

    void addSystemNotice(const std::string& text, int loops);

    bool postAttachedFromXml() override;

  private:
    PanelSystemNotice() = default;
    bool takePlace();
    TimeLine* createNoticeATL();
    void onNoticesStart(TimeLineEvent& /*event*/) { setVisible(true); }
    void onNoticesStop(TimeLineEvent& /*event*/) { setVisible(false); }
    bool onNoticesUpdate(float dt);
    void onNoticesEnd() { m_notices = nullptr; }
    void onLastNoticeEnd() { m_lastNotice = nullptr; }
    void dropNotices();

    Marquee* m_Marquee = nullptr;
    LivePtr<TimeLine> m_notices;
    LivePtr<TimeLine> m_lastNotice;  // until it has ended
};
