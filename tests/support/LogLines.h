/*
 * Registers itself as the log observer and copies each line into a list under a lock, since lines
 * may arrive from other threads while a test reads.
 */
#pragma once

#include <algorithm>
#include <mutex>
#include <string>
#include <vector>

#include "engine/base/Log.h"

// Collects what is logged, by any thread, while it lives.
class LogLines {
  public:
    LogLines() {
        engine::setLogObserver([this](engine::LogPriority, const std::string&, const std::string& line) {
            const std::lock_guard guard(m_lock);
            m_lines.push_back(line);
        });
    }
    // The observer holds this object's address, so a copy would not be the one that listens.
    LogLines(const LogLines&) = delete;
    LogLines& operator=(const LogLines&) = delete;
    // Unhooks before the lock and the lines are destroyed.
    ~LogLines() { engine::setLogObserver({}); }

    std::vector<std::string> all() const {
        const std::lock_guard guard(m_lock);
        return m_lines;
    }
    // Matches whole lines, not parts of them.
    bool has(const std::string& line) const {
        const auto lines = all();
        return std::find(lines.begin(), lines.end(), line) != lines.end();
    }

  private:
    mutable std::mutex m_lock;
    std::vector<std::string> m_lines;
};
