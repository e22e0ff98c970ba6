/*
 * Makes the one Config of the process and replaces its values from a text file. change() builds it
 * at the first call and loads the file that the environment names, if there is one. load() offers
 * each line's name to Config::visit(), which knows the valid ones.
 */
#include "platform/Config.h"

#include <cstdlib>
#include <fstream>

#include "engine/base/Log.h"

namespace {

std::string trim(const std::string& text) {
    const size_t begin = text.find_first_not_of(" \t\r");
    // "\t a b \r" becomes "a b": blanks inside stay, and the "\r" of Windows line ends goes.
    return begin == std::string::npos ? "" : text.substr(begin, text.find_last_not_of(" \t\r") - begin + 1);
}

}  // namespace

Config& Config::change() {
    static Config* config = [] {
        auto* made = new Config;
        if (const char* path = std::getenv("REELHARBOR_CONFIG")) made->load(path);
        return made;
    }();
    return *config;
}

bool Config::load(const std::string& path) {
    std::ifstream file(path);
    if (!file) {
        engine::logError("configuration %s can't be read", path.c_str());
        return false;
    }
    bool allKnown = true;
    for (std::string line; std::getline(file, line);) {
        const size_t equals = line.find('=');
        // Without a "=" this takes the whole line, which the visitor then refuses, so it is logged
        // as unknown.
        const std::string wanted = trim(line.substr(0, equals));
        if (wanted.empty() || wanted[0] == '#') continue;
        bool known = false;
        visit([&](const char* name, std::string& value) {
            if (wanted != name || equals == std::string::npos) return;
            // Only the first "=" divides, so an address may have more of them in its query.
            value = trim(line.substr(equals + 1));
            known = true;
        });
        if (!known) engine::logError("configuration %s: there is no value \"%s\"", path.c_str(), wanted.c_str());
        allKnown = allKnown && known;
    }
    return allKnown;
}
