#pragma once

#include "engine/base/Clock.h"

// A stopwatch on the wall clock.
class Tick {
  public:
    virtual ~Tick() = default;
    void reset() { m_start = engine::Clock::nowMilliseconds(); }
    double getPassedSeconds() const { return static_cast<double>(engine::Clock::nowMilliseconds() - m_start) * 0.001; }

  private:
    int64_t m_start = engine::Clock::nowMilliseconds();
};
