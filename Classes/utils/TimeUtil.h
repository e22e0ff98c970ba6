#pragma once

#include <cstdint>
#include <ctime>
#include <string>

// The device's time, and times of the server in words.
class TimeUtil {
  public:
    static int64_t secondsSinceEpochByTime_t(time_t time) { return time; }
    static int64_t secondsSinceEpoch();
    static int64_t getNowTimeStamp() { return secondsSinceEpoch(); }
    static int getLocalTimeOfDay();  // the day of the month, to notice that another one has begun

    static void getTimeInfo(int& hours, int& minutes, int& seconds, int total);
    // With fewer than `minimumDays` days the hours hold them.
    static void getTimeInfo(int& days, int& hours, int& minutes, int& seconds, int total, int minimumDays);

    // "5 minutes ago", "in 2 hours", or the date from three days on.
    static std::string getServerTimeDesc(unsigned time);

    // Where the server's time in seconds comes from: the heartbeat sets it. 0 while there is none.
    using SERVER_CLOCK = uint32_t (*)();
    static void setServerClock(SERVER_CLOCK clock) { m_serverClock = clock; }

  private:
    static inline SERVER_CLOCK m_serverClock = nullptr;
};
