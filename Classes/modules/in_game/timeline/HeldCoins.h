#pragma once

// Wins are credited at once, and held back from the display until an effect has brought them. Whatever the effects of a
// win have not brought when it ends, by itself or cut short, is shown then.
void showHeldCoins();
void showHeldPoints();  // of the daily tournament
