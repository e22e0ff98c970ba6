#pragma once

#include <optional>

#include "server/machines/VikingMachine.h"
#include "server/Player.h"

// What an account keeps of the Viking theme. All of it outlasts a stay.
struct VikingGame {
    enum Bonus : int8_t { NO_BONUS = 0, BONUS_TO_CHOOSE = 1, TOKEN_GAME = 2, CHEST_GAME = 3 };

    int64_t bet = VikingMachine::DEFAULT_BET;  // the last one; free spins are played with it
    bool isSchemeToChoose = false;
    std::optional<VikingMachine::Scheme> scheme;  // while free spins last
    int32_t freeSpinsLeft = 0;
    int32_t freeSpinsTotal = 0;

    Bonus bonus = NO_BONUS;
    bool isChestGameUnlocked = false;
    std::vector<int> tokens;
    VikingMachine::ChestGame chests;
};

// What the server keeps of it, for all players.
struct VikingJackpots {
    VikingMachine::Pools pools = VikingMachine::FIRST_POOLS;
};

void tellVikingPools(Player& player);
void tellChestGameLock(Player& player);
// A spin that is allowed, with the outcome that chance or a test has given it.
void playVikingSpin(Player& player, const VikingMachine::Spin& spin, int64_t bet);
