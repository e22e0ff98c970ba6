#pragma once

#include "tests/support/GameRun.h"
#include "tests/support/Memory.h"

// The drawing driver and the servers are counted too: they swing by some 100 KB, of 70 MB.
constexpr size_t MEMORY_SWING = 300 * 1024;

// Without what the servers and the host keep for the test, and the driver for the frames before.
inline size_t countMemoryAtRest(GameRun& game) {
    game.web().forgetRequests();
    game.server().forgetReceived();
    game.host.forget();
    for (int i = 0; i < 3; ++i) game.draw();
    return countMemory();
}
