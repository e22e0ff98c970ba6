#pragma once

#include <cstdint>

// Wins are credited at once, and held back from the display until an effect has brought them. Whatever the effects of a
// win have not brought when it ends, by itself or cut short, is shown then.
void showHeldCoins();
void showHeldPoints();  // of the daily tournament

// Coins that come while a win may be held back, and must not give it away: held back too, or shown at once.
void holdMoreCoins(int64_t coins);
void creditCoins(int64_t coins);
