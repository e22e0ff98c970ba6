/*
 * Logs a pair of kind and name once for as long as it is remembered.
 */
#include "engine/base/Missing.h"

#include <mutex>
#include <set>

#include "engine/base/Log.h"

namespace engine {

void logMissing(const char* kind, const std::string& name) {
    constexpr size_t MOST_REMEMBERED = 256;  // names may come from a server
    static std::mutex lock;
    static std::set<std::pair<std::string, std::string>> told;
    const std::lock_guard guard(lock);
    // With 257 pairs the set starts over, so an old name may be told again.
    if (told.size() > MOST_REMEMBERED) told.clear();
    if (told.emplace(kind, name).second) logError("%s %s is missing", kind, name.c_str());
}

}  // namespace engine
