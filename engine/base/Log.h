#pragma once

#include <functional>
#include <string>

namespace engine {

enum class LogPriority { Debug, Info, Error };

// The system's log. A line a call, from any thread, also before main.
void log(LogPriority priority, const char* tag, const std::string& line);

// printf-style, under the engine's own tag.
void logError(const char* format, ...) __attribute__((format(printf, 1, 2)));
void logInfo(const char* format, ...) __attribute__((format(printf, 1, 2)));

// Called with every line as well; an empty function ends it. For tests and the desktop.
void setLogObserver(std::function<void(LogPriority, const std::string& tag, const std::string& line)> observer);
// Lines below this priority are not written out (the observer still gets them).
void setLogThreshold(LogPriority priority);

}  // namespace engine
