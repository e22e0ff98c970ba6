#pragma once

#include <string>

namespace engine {

// Writes a small dump (docs/minidump.md) when the process is hit by a fatal signal. Everything from the signal on is
// safe to run inside its handler.
class Minidump {
  public:
    using Callback = void (*)(const char* path, bool succeeded);

    // Once. The folder must exist when the signal comes.
    static bool install(const std::string& folder, Callback callback);
    // By a signal handler, with what it was given.
    static bool write(int signal, void* info, void* context);
};

}  // namespace engine
