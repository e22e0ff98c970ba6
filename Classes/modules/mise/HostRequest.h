#pragma once

#include <functional>
#include <utility>

#include "modules/mise/AnswerWatch.h"

// Something that the host was asked for, and for which the player has to wait. Logging in again would ask the same
// host, so whoever has asked is told of its silence, and the player decides. Time that he spends outside the game, as
// on the page of a platform, doesn't count.
class HostRequest : public IEventDispatcher {
  public:
    void begin(std::function<void()> onOverdue) {
        end();
        m_onOverdue = std::move(onOverdue);
        m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &HostRequest::onTimer,
                                                                        AnswerWatch::PATIENCE, 1);
    }
    // False when nobody waits for it any more.
    bool end() {
        TimerDispatcher::getInstance()->unScheduleTimerFunction(m_timer);
        return std::exchange(m_timer, 0) != 0;
    }

  private:
    void onTimer(const TimerDispatcher::TIMER_INFO* /*info*/) {
        m_timer = 0;
        std::exchange(m_onOverdue, {})();
    }

    int m_timer = 0;
    std::function<void()> m_onOverdue;
};
