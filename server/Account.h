#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "server/Luck.h"
#include "server/Parts.h"

// Free spins of a theme: they are played with the lines and the bet that won them.
struct FreeSpinRun {
    int32_t left = 0;
    int32_t played = 0;
    int32_t lines = 0;
    int64_t bet = 0;
    int64_t win = 0;
};

// Announced, then played, then claimed.
struct ScatterGame {
    int32_t themeId = 0;
    int32_t spins = 0;  // 0 once they are played
    int64_t bet = 0;
    std::optional<int64_t> unclaimedWin;
};

// What the server keeps of a player. Coins are in hundredths.
struct Account : Parts {
    int64_t orvId = 0;   // the account service's number
    int64_t userId = 0;  // the game's own
    std::string ticket;  // from the login server, good for one login to the game server
    std::string name;

    int64_t coins = 5'000'000;
    int32_t gems = 100;
    int64_t exp = 0;
    int32_t level = 1;

    int32_t themeId = 0;  // where the player is; 0 the lobby
    int32_t lastThemeId = 0;
    std::set<int32_t> enteredThemes;
    std::set<int32_t> boughtThemes;            // for gems, before their level
    std::map<int32_t, FreeSpinRun> freeSpins;  // by theme
    ScatterGame scatterGame;
    Luck luck;
};
