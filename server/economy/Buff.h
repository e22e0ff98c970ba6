#pragma once

#include <cstdint>

struct Player;

// Double experience for so much longer.
void addBuffMinutes(Player& player, int32_t minutes);
