#pragma once

#include <cstdint>

// A countdown in real time: it goes on while the game is in the background, and doesn't heed a clock that is set.
class MyTimer {
  public:
    void startup(double seconds);
    void clear();
    double getRemain() const;  // seconds, never below 0
    bool isTimeOver() const;   // false when none was started
    bool toNextTime();         // when it is over: true, and it starts again from now

  private:
    double m_duration = 0;
    int64_t m_start = 0;  // microseconds
};
