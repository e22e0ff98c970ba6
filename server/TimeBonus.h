#pragma once

#include <cstdint>

// The free coins of the lobby at a level: of a plain claim, and the most that the wheel makes of them.
int64_t getTimeBonus(int32_t level);
int64_t getBestWheelBonus(int32_t level);
