#pragma once

#include <cstdint>

struct Player;

// A player's day in the daily tournament. It begins when he joins and lasts two minutes; while he stays, another one
// follows. Points and coins are in hundredths.
void joinDay(Player& player);
void leaveDay(Player& player);  // his points stay in the ranking
void addToDay(Player& player, int64_t points, int64_t betCoins = 0);
