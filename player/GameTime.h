#pragma once

#include <sys/resource.h>
#include <time.h>

#include <utility>

// While one lives, the thread's processor time counts as the game's, and not as that of the player or of the servers
// that share the thread.
class GameTime {
  public:
    struct Cost {
        double milliseconds;
        double systemMilliseconds;  // among them; the system counts its own only in ticks
        long pageFaults;
    };

    GameTime() { s_isRunning = true; }
    GameTime(const GameTime&) = delete;
    GameTime& operator=(const GameTime&) = delete;
    ~GameTime() {
        s_isRunning = false;
        const Cost end = now();
        s_sum.milliseconds += end.milliseconds - m_start.milliseconds;
        s_sum.systemMilliseconds += end.systemMilliseconds - m_start.systemMilliseconds;
        s_sum.pageFaults += end.pageFaults - m_start.pageFaults;
    }

    static bool isRunning() { return s_isRunning; }
    static Cost take() { return std::exchange(s_sum, {}); }  // since the last call

  private:
    static Cost now() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        rusage usage{};
        getrusage(RUSAGE_THREAD, &usage);
        return {time.tv_sec * 1e3 + time.tv_nsec / 1e6, usage.ru_stime.tv_sec * 1e3 + usage.ru_stime.tv_usec / 1e3,
                usage.ru_minflt + usage.ru_majflt};
    }

    inline static thread_local bool s_isRunning = false;
    inline static thread_local Cost s_sum{};
    const Cost m_start = now();
};
