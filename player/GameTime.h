#pragma once

#include <time.h>

#include <chrono>
#include <utility>

// While one lives, the thread's processor time counts as the game's, and not as that of the player or of the servers
// that share the thread.
class GameTime {
  public:
    GameTime() { s_isRunning = true; }
    GameTime(const GameTime&) = delete;
    GameTime& operator=(const GameTime&) = delete;
    ~GameTime() {
        s_isRunning = false;
        s_sum += now() - m_start;
    }

    static bool isRunning() { return s_isRunning; }
    static std::chrono::nanoseconds take() { return std::exchange(s_sum, {}); }  // since the last call

  private:
    static std::chrono::nanoseconds now() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
    }

    inline static thread_local bool s_isRunning = false;
    inline static thread_local std::chrono::nanoseconds s_sum{};
    const std::chrono::nanoseconds m_start = now();
};
