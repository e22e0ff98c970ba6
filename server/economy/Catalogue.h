#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

class SampleServer;

// What is sold for money.
struct Pack {
    std::string id;
    std::string name;
    bool isCoins;
    int64_t points;  // gems, or hundredths of coins
    int32_t bonusPercent;
    int32_t cents;
    int32_t starPoints;
    // The promotion on it.
    int32_t buffMinutes;
    int32_t freeGems;
    bool isNew = false;
    bool isPreselected = false;
};

// A pack of coins at a better rate.
struct Offer {
    std::string packId;
    int32_t percent;
};

const std::vector<Pack>& getPacks();
const Pack* findPack(const std::string& id);

inline constexpr int32_t FIRST_PURCHASE_GEMS = 10;
inline const Offer SPECIAL_BONUS{"rh_coins_3", 200};
// For who has run out of coins: the first without a purchase, then by star rank.
inline const std::vector<Offer> DISCOUNTS = {{"rh_coins_1", 300}, {"rh_coins_1", 200}, {"rh_coins_2", 150},
                                             {"rh_coins_2", 175}, {"rh_coins_4", 150}, {"rh_coins_4", 175}};

// The game also offers the discount where the game server hears of no lack of coins, as for a buy-in that is too high.
void noteDiscountShown(SampleServer& server, std::map<std::string, std::string> query);
