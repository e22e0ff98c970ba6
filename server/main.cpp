// The sample server as a program: play against it until it is told to end.
//
//     reelharbor_server FILE
//
// writes into FILE how the game finds it, as soon as it can be found; the game reads it through REELHARBOR_CONFIG.
// With REELHARBOR_LUCK=fixed, luck comes in a fixed order, in which every feature is met soon.
#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "engine/files/FileSystem.h"
#include "server/SampleWorld.h"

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

    const char* luck = std::getenv("REELHARBOR_LUCK");
    SampleWorld world({.extras = ALL_EXTRAS, .hasFixedLuck = luck && luck == std::string("fixed")}, HTTP_PORT,
                      HTTPS_PORT);
    auto& [server, web] = world;
    if (!web.isRunning()) {
        std::fprintf(stderr, "ports %d and %d must be free\n", HTTP_PORT, HTTPS_PORT);
        return 1;
    }
    if (argc > 1 && !engine::FileSystem::replaceFile(argv[1], web.describe())) return 1;
    std::printf("%slogin server: 127.0.0.1:%d\n", web.describe().c_str(), server.getLoginPort());
    std::fflush(stdout);

    constexpr timespec TICK{0, 100'000'000};
    while (sigtimedwait(&ending, nullptr, &TICK) < 0) server.tick();
}
