/*
 * Counts down from a start time and works out what is left whenever it is asked.
 */
#include "utils/MyTimer.h"

#include <algorithm>

#include "engine/base/Clock.h"

void MyTimer::startup(double seconds) {
    m_duration = seconds;
    m_start = engine::Clock::steadyMicroseconds();
}

void MyTimer::clear() { *this = {}; }

double MyTimer::getRemain() const {
    if (m_duration <= 0) return 0;
    const double passed = static_cast<double>(engine::Clock::steadyMicroseconds() - m_start) * 1e-6;
    return std::max(m_duration - passed, 0.0);
}

// A timer that was never started, or was cleared, has 0 left but isn't over.
bool MyTimer::isTimeOver() const { return m_duration > 0 && getRemain() <= 0; }

bool MyTimer::toNextTime() {
    if (!isTimeOver()) return false;
    // Starts from now, so a late call moves the following ends back too.
    startup(m_duration);
    return true;
}
