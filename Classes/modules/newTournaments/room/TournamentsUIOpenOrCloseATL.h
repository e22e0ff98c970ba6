#pragma once

#include "engine/base/Types.h"
#include "timeline/TimeLine.h"

class IWindow;

// Slides a panel in from the edge of the screen, or out to it.
class TournamentsUIOpenOrCloseATL : public TimeLine {
  public:
    struct INFO_tag {
        Point from;
        Point to;
        bool isOpening;
        LivePtr<IWindow> window;
        // What its handle shows, if anything, while it is open and while it is closed.
        LivePtr<IWindow> openPicture = {};
        LivePtr<IWindow> closedPicture = {};
    };

    static TimeLine* createATL(const INFO_tag& info, const std::string& name = "TournamentsUIOpenOrCloseATL");

  private:
    TournamentsUIOpenOrCloseATL(const INFO_tag& info, const std::string& name) : TimeLine(name), m_info(info) {}

    void onStart() override { showAt(m_info.from, !m_info.isOpening); }
    bool onInternalUpdate(float dt) override;
    void onEnd() override { showAt(m_info.to, m_info.isOpening); }
    void showAt(const Point& position, bool isOpen) const;

    const INFO_tag m_info;
    float m_elapsed = 0;
};
