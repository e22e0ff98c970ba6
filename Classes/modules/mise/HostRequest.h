#pragma once

#include <utility>

#include "modules/mise/AnswerWatch.h"

// Something that the host was asked for, and for which the player has to wait. Logging in again would ask the same
// host, so whoever has asked is told of its silence, and the player decides. Time that he spends outside the game, as
// on the page of a platform, doesn't count.
class HostRequest {
  public:
    template <class Listener, class Owner>
    void begin(Listener* listener, void (Owner::*onOverdue)(const TimerDispatcher::TIMER_INFO*)) {
        end();
        m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(listener, onOverdue, AnswerWatch::PATIENCE, 1);
    }
    // False when nobody waits for it any more.
    bool end() {
        TimerDispatcher::getInstance()->unScheduleTimerFunction(m_timer);
        return std::exchange(m_timer, 0) != 0;
    }

  private:
    int m_timer = 0;
};
