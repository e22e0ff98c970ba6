#pragma once

#include <cstdint>

struct Player;

bool canWinJackpots(const Player& player);  // whether the server has them, and the player their level

// The jackpot of his theme, or as much of it as that. It is credited, and he is told between his spin's result and the
// message that ends it; the game adds it to the spin's win. `onTop` is paid besides, not from the pool.
int64_t winJackpot(Player& player, int64_t mostCoins = INT64_MAX, int64_t onTop = 0);
