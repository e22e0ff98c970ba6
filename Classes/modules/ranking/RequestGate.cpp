/*
 * Lets a request pass when the gate is open; the timer opens it again.
 */
#include "modules/ranking/RequestGate.h"

#include <utility>

bool RequestGate::pass() {
    if (m_timer == 0) {
        m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &RequestGate::onRequestTimer, m_period);
    }
    // Answers with the old state and closes the gate in one step.
    return std::exchange(m_isOpen, false);
}

void RequestGate::reset() {
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_timer, 0));
    m_isOpen = true;
}
