/*
 * Writes log lines to the engine's log and keeps the latest in a ring. debug(), info() and error()
 * only gather their arguments for write(), which formats, keeps and prints; AddLog() keeps a line
 * without printing it, and getLogs() hands out the ring as one text. They share one lock, taken
 * through lock(). After enterCrashPath() that no longer waits, so its callers must check whether
 * they own the guard before they change the ring.
 */
#include "platform/LogUtil.h"

#include <atomic>
#include <cstdarg>
#include <cstdio>
#include <deque>
#include <memory>
#include <mutex>

#include "engine/base/Log.h"
#include "platform/Mutex_Android.h"

namespace {

constexpr size_t KEPT_LINES = 200;
// Counts the closing null: a longer message is cut to 1023 characters.
constexpr size_t LINE_SIZE = 1024;
constexpr const char* TAG = "reelharbor";

// Atomic, because the crashing thread sets it while others may be reading it in lock().
std::atomic<bool> crashing{false};

class LogUtil_Impl : public LogUtil {
  public:
    void debug(const char* format, ...) override {
        va_list arguments;
        va_start(arguments, format);
        write(engine::LogPriority::Debug, format, arguments);
        va_end(arguments);
    }
    void info(const char* format, ...) override {
        va_list arguments;
        va_start(arguments, format);
        write(engine::LogPriority::Info, format, arguments);
        va_end(arguments);
    }
    void error(const char* format, ...) override {
        va_list arguments;
        va_start(arguments, format);
        write(engine::LogPriority::Error, format, arguments);
        va_end(arguments);
    }

    std::string getLogs() override {
        const auto guard = lock();
        std::string all;
        for (const std::string& line : m_lines) all += line;
        if (guard) m_lines.clear();
        return all;
    }

    void AddLog(const std::string& line) override {
        const auto guard = lock();
        if (guard) keep(line);
    }

  private:
    // Not owned only in the crash path, where the ring may be read but is left as it is.
    std::unique_lock<Mutex_Android> lock() {
        std::unique_lock<Mutex_Android> guard(m_lock, std::defer_lock);
        if (!crashing) {
            guard.lock();
        } else if (m_lock.tryLock()) {
            // tryLock() has already taken the mutex, so the guard only adopts it and will unlock
            // it. Locking again would hang, as the mutex isn't recursive.
            guard = std::unique_lock<Mutex_Android>(m_lock, std::adopt_lock);
        }
        return guard;
    }

    void keep(const std::string& line) {
        m_lines.push_back(line + "\n");
        // The 201st line pushes out the oldest.
        if (m_lines.size() > KEPT_LINES) m_lines.pop_front();
    }

    void write(engine::LogPriority priority, const char* format, va_list arguments) {
        // Formatted before the lock is taken: a bad argument then crashes a thread that holds nothing.
        char line[LINE_SIZE] = {};
        vsnprintf(line, sizeof line, format, arguments);
        const auto guard = lock();
        if (guard) keep(line);
        // Prints even when the ring couldn't be locked. Otherwise the guard is still held here, so
        // lines are printed in the order they are kept.
        engine::log(priority, TAG, line);
    }

    Mutex_Android m_lock;
    std::deque<std::string> m_lines;
};

}  // namespace

// Never destroyed: handlers still log while the process ends.
LogUtil* LogUtil::getInstance() {
    static auto* instance = new LogUtil_Impl;
    return instance;
}

// Nothing sets the flag back: the change holds for the rest of the process.
void LogUtil::enterCrashPath() { crashing = true; }
