#pragma once

#include <cstdint>

namespace engine {

// The wall clock of the whole game. A test may stop it and move it by hand; it may be read from any thread.
class Clock {
  public:
    static int64_t nowMicroseconds();  // since the epoch
    static int64_t nowMilliseconds() { return nowMicroseconds() / 1000; }
    static int64_t nowSeconds() { return nowMicroseconds() / 1000000; }
    // For how long something took: nobody sets this one back or forth, but a manual clock moves it too.
    static int64_t steadyMicroseconds();

    static void setManual(int64_t microseconds);
    static void advance(double seconds);  // a manual clock only
    static void setSystem();
};

}  // namespace engine
