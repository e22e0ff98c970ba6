#pragma once

#include "engine/base/Clock.h"

// A stopwatch in real time, as MyTimer.
class Tick {
  public:
    virtual ~Tick() = default;
    void reset() { m_start = now(); }
    double getPassedSeconds() const { return static_cast<double>(now() - m_start) * 0.001; }

  private:
    static int64_t now() { return engine::Clock::steadyMicroseconds() / 1000; }

    int64_t m_start = now();
};
