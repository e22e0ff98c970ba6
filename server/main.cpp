// The sample server as a program: play against it until it is told to end.
#include <csignal>
#include <cstdio>

#include "server/SampleServer.h"

int main() {
    sigset_t ending;
    sigemptyset(&ending);
    sigaddset(&ending, SIGINT);
    sigaddset(&ending, SIGTERM);
    sigprocmask(SIG_BLOCK, &ending, nullptr);  // before the server's thread begins, which inherits it

    SampleServer server;
    std::printf("login server: 127.0.0.1:%d\n", server.getLoginPort());
    std::fflush(stdout);

    int signal = 0;
    sigwait(&ending, &signal);
}
