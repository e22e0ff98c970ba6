/*
 * Formats printf-style text and passes each line, under one recursive lock, to stderr if it
 * reaches the threshold and to the observer in either case. The shared state is built at its first
 * use, so static initialisers can log too.
 */
#include "engine/base/Log.h"

#include <cstdarg>
#include <cstdio>
#include <memory>
#include <mutex>

namespace engine {
namespace {

using Observer = std::function<void(LogPriority, const std::string&, const std::string&)>;

struct LogState {
    // Held while the observer hears a line, so that no call is under way once another one is set; it may log itself.
    std::recursive_mutex mutex;
    std::shared_ptr<const Observer> observer;
    LogPriority threshold = LogPriority::Debug;
};

// Never destroyed: objects that outlive main log as well.
LogState& state() {
    static LogState& instance = *new LogState;
    return instance;
}

// The first pass only measures and uses up its argument list, hence the copy. A format error gives
// a negative length and ends as an empty line.
std::string format(const char* format, va_list arguments) {
    va_list again;
    va_copy(again, arguments);
    const int length = std::vsnprintf(nullptr, 0, format, again);
    va_end(again);
    if (length <= 0) return "";
    std::string line(length, '\0');
    std::vsnprintf(line.data(), line.size() + 1, format, arguments);
    return line;
}

}  // namespace

void log(LogPriority priority, const char* tag, const std::string& line) {
    LogState& log = state();
    const std::lock_guard lock(log.mutex);
    if (priority >= log.threshold) {
        // The enum value picks the letter: Debug is 0 and gives D, Error is 2 and gives E.
        std::fprintf(stderr, "%c/%s: %s\n", "DIE"[static_cast<int>(priority)], tag, line.c_str());
    }
    // The local pointer keeps the function alive if it replaces itself through setLogObserver
    // while it runs.
    if (const auto observer = log.observer) (*observer)(priority, tag, line);
}

void logError(const char* text, ...) {
    va_list arguments;
    va_start(arguments, text);
    log(LogPriority::Error, "engine", format(text, arguments));
    va_end(arguments);
}

void logInfo(const char* text, ...) {
    va_list arguments;
    va_start(arguments, text);
    log(LogPriority::Info, "engine", format(text, arguments));
    va_end(arguments);
}

void setLogObserver(Observer observer) {
    LogState& log = state();
    const std::lock_guard lock(log.mutex);
    log.observer = observer ? std::make_shared<const Observer>(std::move(observer)) : nullptr;
}

void setLogThreshold(LogPriority priority) {
    LogState& log = state();
    const std::lock_guard lock(log.mutex);
    log.threshold = priority;
}

}  // namespace engine
