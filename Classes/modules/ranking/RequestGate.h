#pragma once

#include "utils/TimerDispatcher.h"

// Lets one request through in each period. The periods begin with the first request.
class RequestGate : public IEventDispatcher {
  public:
    explicit RequestGate(float period) : m_period(period) {}

    bool pass();
    void reset();  // the next request goes at once

  private:
    void onRequestTimer(const TimerDispatcher::TIMER_INFO*) { m_isOpen = true; }

    const float m_period;
    bool m_isOpen = true;
    int m_timer = 0;
};
