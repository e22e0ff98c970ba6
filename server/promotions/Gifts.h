#pragma once

#include <cstdint>

struct Player;

// Coins for who has next to none, now and then. Answers how many he was given; he is told his new coins.
int64_t helpIfBankrupt(Player& player);
