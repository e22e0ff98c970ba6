#pragma once

#include <cstdint>

struct Account;
struct Player;

// Every item there is. "config/ItemConfig.xml" has their names and pictures.
enum ITEM_ID : int32_t {
    ITEM_DOUBLE = 1,  // boosts, which lie in the bag
    ITEM_FIVEFOLD = 3,
    ITEM_SURE_DOUBLE = 4,
    ITEM_EXTRA_WILD = 5,
    ITEM_EXTRA_SCATTER = 6,
    ITEM_TOP_SYMBOL = 7,
    ITEM_EXP_TONIC = 8,
    ITEM_COINS = 2,  // what is credited at once: one is a coin, a point or a minute
    ITEM_EXP = 10,
    ITEM_STAR_POINTS = 11,
    ITEM_BUFF_MINUTES = 14,
};

int32_t getItemType(int32_t itemId);
int32_t getItemWorth(int32_t itemId);  // of one; coins are in hundredths

// Credits it and tells him what he has now. No window opens.
void giveItem(Player& player, int32_t itemId, int32_t count);
// False, and nothing is taken, when his bag has fewer.
bool takeItem(Player& player, int32_t itemId, int32_t count);
int32_t countItem(const Account& account, int32_t itemId);
