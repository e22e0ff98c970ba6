#pragma once

#include <algorithm>

#include "utils/Tick.h"

// Of a time that was told when the stopwatch began, in whole seconds, never below 0.
inline int getSecondsLeft(int told, const Tick& since) {
    const int64_t left = told - static_cast<int64_t>(since.getPassedSeconds());
    return static_cast<int>(std::max<int64_t>(left, 0));
}
