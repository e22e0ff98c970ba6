/*
 * Turns benefit types and star ranks into translated texts and picture names. The lookups keep no
 * state, and a type or rank outside its range gives an empty string, so callers needn't check it
 * first.
 */
#include "modules/star/StarDefine.h"

#include "utils/Localization.h"

std::string StarDefine::getBenefitTypeName(int type) {
    // In the order of BENEFIT_TYPE, which starts at 1: type 4 reads NAMES[3], "Wenna's Daily
    // Gift".
    static constexpr const char* NAMES[] = {"Coins Packages",     "Coin Gifts",      "Free Spins Bet",
                                            "Wenna's Daily Gift", "Wall Post Gifts", "Fan Page Gift",
                                            "Plant Chips Gifts",  "Bonus Gems"};
    return type >= BT_COINS_PACKAGES && type <= BT_BONUS_GEMS ? locateGetTranslation(NAMES[type - 1]) : "";
}

std::string StarDefine::getBenefitTypeDesc(int type) {
    switch (type) {
        case BT_COINS_PACKAGES:
            return locateGetTranslation(
                "Purchases from the\"Buy Coins\"tab will be multiplied according to your current Star level.");
        case BT_DAILY_GIFT:
            return locateGetTranslation("Your Daily Gift from Wenna will be multiplied according to your Star level.");
        case BT_BONUS_GEMS:
            return locateGetTranslation(
                "Purchases from the\"Buy Gems\"tab will be multiplied according to your current Star level.");
        // The other five types have a name but no description.
        default:
            return "";
    }
}

std::string StarDefine::getRankName(int rank) {
    static constexpr const char* NAMES[MAX_RANK] = {"Bronze", "Silver", "Gold", "Platinum", "Diamond"};
    return rank >= 1 && rank <= MAX_RANK ? locateGetTranslation(NAMES[rank - 1]) : "";
}

std::string StarDefine::getRankPicId(int rank) {
    // Rank 3 gives "slots_vip_card_small3"; ranks 0 and 6 give an empty string.
    return rank >= 1 && rank <= MAX_RANK ? formatText("slots_vip_card_small%d", rank) : "";
}
