#pragma once

#include <cstdint>

namespace engine {

// The wall clock of the whole game. A test may stop it and move it by hand; it may be read from any thread.
class Clock {
  public:
    static int64_t nowMicroseconds();  // since the epoch
    static int64_t nowMilliseconds() { return nowMicroseconds() / 1000; }
    static int64_t nowSeconds() { return nowMicroseconds() / 1000000; }
    // For how long something took or has yet to go: the player doesn't set this one back or forth, and it goes on while
    // the device sleeps. A manual clock moves it too.
    static int64_t steadyMicroseconds();

    static void setManual(int64_t microseconds);
    static void advance(double seconds);  // a manual clock only
    // What the player does in the device's settings, and the steady clock doesn't heed. A manual clock only.
    static void setForward(double seconds);
    static void setSystem();
};

}  // namespace engine
