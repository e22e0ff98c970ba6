// The sample server as a program: play against it until it is told to end.
//
//     reelharbor_server FILE
//
// writes into FILE how the game finds it, as soon as it can be found; the game reads it through REELHARBOR_CONFIG.
#include <csignal>
#include <cstdio>

#include "engine/files/FileSystem.h"
#include "server/SampleServer.h"
#include "server/WebServer.h"

namespace {

// Always the same, so that a game goes on when the server was started anew.
constexpr int HTTP_PORT = 17040;
constexpr int HTTPS_PORT = 17041;

}  // namespace

int main(int argc, char** argv) {
    sigset_t ending;
    sigemptyset(&ending);
    sigaddset(&ending, SIGINT);
    sigaddset(&ending, SIGTERM);
    sigprocmask(SIG_BLOCK, &ending, nullptr);  // before the servers' threads begin, which inherit it

    SampleServer server;
    WebServer web(SAMPLE_PACKAGES, WebServer::Certificate::Trusted, HTTP_PORT, HTTPS_PORT);
    if (!web.isRunning()) {
        std::fprintf(stderr, "ports %d and %d must be free\n", HTTP_PORT, HTTPS_PORT);
        return 1;
    }
    server.isAccountKey = [&web](int64_t id, const std::string& key) { return web.accounts().isValid(id, key); };
    web.setLoginServers({"127.0.0.1:" + std::to_string(server.getLoginPort())});
    if (argc > 1 && !engine::FileSystem::replaceFile(argv[1], web.describe())) return 1;
    std::printf("%slogin server: 127.0.0.1:%d\n", web.describe().c_str(), server.getLoginPort());
    std::fflush(stdout);

    int signal = 0;
    sigwait(&ending, &signal);
}
