/*
 * Defines the star ranks and benefit types, and works out what a benefit is worth at a rank. Ranks
 * count from 1 to MAX_RANK but values from 0, so the getters read values[rank - 1], after isOf has
 * checked kind and rank.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>

struct StarDefine {
    static constexpr int MAX_RANK = 5;
    enum BENEFIT_TYPE {
        BT_COINS_PACKAGES = 1,
        BT_COIN_GIFTS = 2,
        BT_FREE_SPINS_BET = 3,
        BT_DAILY_GIFT = 4,
        BT_WALL_POST_GIFTS = 5,
        BT_FAN_PAGE_GIFT = 6,
        BT_PLANT_CHIPS_GIFTS = 7,
        BT_BONUS_GEMS = 8,
    };
    enum VALUE_KIND { VK_RATE = 1, VK_FIXED = 2 };

    // What a benefit is worth at each star rank.
    struct STAR_BENEFIT_tag {
        int type = 0;
        int valueKind = 0;
        std::array<int32_t, MAX_RANK> values{};

        // A rate is kept in percent: 150 makes getBenefitRate return 1.5. A wrong kind or rank
        // gives 100, which multiplies by 1.
        int getBenefitPercent(int rank) const { return isOf(VK_RATE, rank) ? values[rank - 1] : 100; }
        float getBenefitRate(int rank) const { return static_cast<float>(getBenefitPercent(rank)) / 100; }  // to show
        int getFixedValue(int rank) const { return isOf(VK_FIXED, rank) ? values[rank - 1] : 100; }

      private:
        bool isOf(VALUE_KIND kind, int rank) const { return valueKind == kind && rank >= 1 && rank <= MAX_RANK; }
    };

    // Translated; empty for what isn't there.
    static std::string getBenefitTypeName(int type);
    static std::string getBenefitTypeDesc(int type);
    static std::string getRankName(int rank);
    static std::string getRankPicId(int rank);
};
