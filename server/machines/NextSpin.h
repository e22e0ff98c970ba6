#pragma once

#include <cstdint>
#include <optional>

#include "server/machines/SlotTheme.h"

// What a test wants a spin to bring. Nothing is left to chance: what isn't said doesn't happen.
//
//     server.nextSpin({.winTimesBet = 25});
//     server.nextSpin({.freeSpins = 2});
struct NextSpin {
    uint8_t refusal = 0;                            // 3: not enough coins
    std::optional<SlotTheme::Grid> grid = {};       // pays by the theme's table; without one the spin loses
    std::optional<SlotTheme::Grid> firstGrid = {};  // special wilds turn it into the other one
    std::optional<SlotTheme::Boost> boost = {};     // the grid has its later icon
    int winTimesBet = 0;                            // the whole win, on the first line
    int freeSpins = 0;
    int scatterSpins = 0;
    int bonusGames = 0;
    bool isJackpot = false;

    SlotTheme::Spin play(const SlotTheme& theme, int lines) const;
};
