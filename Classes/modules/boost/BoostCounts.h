#pragma once

#include <cstdint>

// How many of a boost there are, and how many it takes.
struct BoostCounts {
    static int getHeld(int itemId);
    static int64_t getShown(int itemId);  // what the running spin took counts until the reels show its effect
    static int getSpinCost(int itemId);   // in this theme
    static bool holdsEnough(int itemId) { return getHeld(itemId) >= getSpinCost(itemId); }
};
