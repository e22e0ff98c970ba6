#pragma once

#include <cstdint>

#include "modules/star/StarDefine.h"

struct Account;
struct Player;

int32_t getStarPoints(const Account& account);
int32_t getStarRank(const Account& account);  // 1 to 5
void addStarPoints(Player& player, int32_t points);
// The amount as his rank raises it: packs of coins and of gems, and the daily gift.
int64_t withStarBenefit(const Account& account, StarDefine::BENEFIT_TYPE type, int64_t amount);
