#pragma once

#include "engine/audio/AudioEngine.h"
#include "tests/support/GameRun.h"
#include "tests/support/Memory.h"

// The drawing driver and the servers are counted too: they swing by some 100 KB, of 70 MB.
constexpr size_t MEMORY_SWING = 300 * 1024;

// Without what the servers and the host keep for the test, the driver for the frames before, and the sounds that still
// play: the card keeps real time, of which there is more on a busy machine.
inline size_t countMemoryAtRest(GameRun& game) {
    game.web().forgetRequests();
    game.server().forgetReceived();
    game.host.forget();
    engine::AudioEngine::getInstance().end();
    for (int i = 0; i < 3; ++i) game.draw();
    return countMemory();
}
