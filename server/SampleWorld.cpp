/*
 * Ties the game server and the web server together before any pages are added, since those may use
 * both.
 */
#include "server/SampleWorld.h"

#include <stdexcept>

#include "server/Folders.h"

// The map sits inside a function so that it exists when static initialisers of other files
// register their pages, in whatever order they run.
static auto& getPages() {
    static std::map<std::string, void (*)(SampleWorld&)> pages;
    return pages;
}

bool SampleWorld::addPages(const std::string& name, void (*add)(SampleWorld&)) {
    if (!getPages().emplace(name, add).second) throw std::logic_error("two sets of pages are called " + name);
    return true;
}

SampleWorld::SampleWorld(const SampleServer::Options& options, int httpPort, int httpsPort)
    : server(options), web(getPackageFolder(), WebServer::Certificate::Trusted, httpPort, httpsPort) {
    const auto guard = server.lock();
    server.isAccountKey = [this](int64_t id, const std::string& key) { return web.accounts().isValid(id, key); };
    web.setLoginServers({"127.0.0.1:" + std::to_string(server.getLoginPort())});
    for (const auto& [name, add] : getPages()) add(*this);
}

// web is destroyed before server, yet isAccountKey reads web, so the server must have stopped
// answering by then.
SampleWorld::~SampleWorld() { server.stop(); }
