#include "engine/base/Clock.h"

#include <atomic>
#include <chrono>
#include <cmath>

namespace engine {
namespace {
constexpr int64_t SYSTEM = INT64_MIN;
std::atomic<int64_t> s_manual{SYSTEM};
}  // namespace

int64_t Clock::nowMicroseconds() {
    const int64_t manual = s_manual;
    if (manual != SYSTEM) return manual;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::microseconds>(sinceEpoch).count();
}

int64_t Clock::steadyMicroseconds() {
    const int64_t manual = s_manual;
    if (manual != SYSTEM) return manual;
    const auto sinceStart = std::chrono::steady_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::microseconds>(sinceStart).count();
}

void Clock::setManual(int64_t microseconds) { s_manual = microseconds; }

void Clock::advance(double seconds) {
    if (s_manual != SYSTEM) s_manual += std::llround(seconds * 1e6);
}

void Clock::setSystem() { s_manual = SYSTEM; }

}  // namespace engine
