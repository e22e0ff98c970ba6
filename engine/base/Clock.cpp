/*
 * Answers from the system's clocks while s_manual holds the sentinel SYSTEM, and otherwise from
 * two atomic counts of microseconds. The manual steady time is s_manual alone; the manual wall
 * time adds s_setForward, so a shift moves one and not the other.
 */
#include "engine/base/Clock.h"

#include <time.h>

#include <atomic>
#include <chrono>
#include <cmath>

namespace engine {
namespace {
constexpr int64_t SYSTEM = INT64_MIN;
std::atomic<int64_t> s_manual{SYSTEM};
std::atomic<int64_t> s_setForward{0};
}  // namespace

int64_t Clock::nowMicroseconds() {
    const int64_t manual = s_manual;
    if (manual != SYSTEM) return manual + s_setForward;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::microseconds>(sinceEpoch).count();
}

int64_t Clock::steadyMicroseconds() {
    const int64_t manual = s_manual;
    if (manual != SYSTEM) return manual;
    timespec sinceStart{};
    clock_gettime(CLOCK_BOOTTIME, &sinceStart);
    return int64_t{sinceStart.tv_sec} * 1000000 + sinceStart.tv_nsec / 1000;
}

void Clock::setManual(int64_t microseconds) {
    s_manual = microseconds;
    // A shift from before must not carry over into the newly set time.
    s_setForward = 0;
}

void Clock::advance(double seconds) {
    if (s_manual != SYSTEM) s_manual += std::llround(seconds * 1e6);
}

void Clock::setForward(double seconds) { s_setForward += std::llround(seconds * 1e6); }

void Clock::setSystem() { s_manual = SYSTEM; }

}  // namespace engine
