#pragma once

#include <cstdint>

struct Player;

int32_t getCoinsOfLevel(int32_t level);  // whole ones, for reaching it

enum Feature { FEATURE_AUTO_SPIN = 1, FEATURE_JACKPOTS = 5, FEATURE_PVP = 6 };

bool isOpen(Feature feature, const Player& player);
void openEarly(Feature feature, Player& player);  // before its level
