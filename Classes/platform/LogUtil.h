#pragma once

#include <string>

// Every line of the game's log: shown by the system under the tag "reelharbor", and the last 200 kept for a crash
// report. From any thread.
class LogUtil {
  public:
    static LogUtil* getInstance();
    virtual ~LogUtil() = default;

    virtual void debug(const char* format, ...) __attribute__((format(printf, 2, 3))) = 0;
    virtual void info(const char* format, ...) __attribute__((format(printf, 2, 3))) = 0;
    virtual void error(const char* format, ...) __attribute__((format(printf, 2, 3))) = 0;
    // The kept lines, which are then forgotten.
    virtual std::string getLogs() = 0;
    virtual void AddLog(const std::string& line) = 0;

    // From now on nobody waits for the log: the thread that crashed may hold its lock, or have stopped who does.
    static void enterCrashPath();
};
