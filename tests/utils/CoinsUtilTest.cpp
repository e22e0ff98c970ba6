/*
 * Checks money formatting, in full and shortened with K, M or B, and the names of login platforms.
 * Amounts are whole numbers whose last digits count as decimals, as many as the implied count
 * says.
 */
#include "utils/CoinsUtil.h"

#include <gtest/gtest.h>

#include "utils/PlatformUtil.h"

TEST(CoinsUtil, ShowsAmountsInFull) {
    struct {
        long long amount;
        int implied, decimals;
        const char* shown;
    } cases[] = {{123456789, 2, 2, "1,234,567.89"},
                 {123456700, 2, 2, "1,234,567"},
                 {123456780, 2, 2, "1,234,567.8"},
                 {123456789, 2, 0, "1,234,567"},
                 {0, 2, 2, "0"},
                 {5, 2, 2, "0.05"},
                 {5, 2, 1, "0"},
                 {15, 1, 2, "1.5"},
                 {-123456, 2, 2, "-1,234.56"}};
    for (auto& c : cases) {
        // Extra decimals are cut, not rounded, and zeros at the end are dropped: 5 with two
        // implied digits is 0.05, and with one decimal shown it becomes 0.
        EXPECT_EQ(CoinsUtil::formatMoney(c.amount, c.implied, c.decimals, 0, true, false, 2), c.shown);
    }
    // The sixth argument keeps the zeros that are dropped above.
    EXPECT_EQ(CoinsUtil::formatMoney(100, 2, 2, 0, true, true, 2), "1.00");
}

TEST(CoinsUtil, ShortensAmountsFromTheGivenUnit) {
    struct {
        long long amount;
        int from;
        bool pad;
        const char* shown;
    } cases[] = {{123456789, 3, true, "1.23M"},
                 {123400, 3, true, "1.23K"},
                 {99900, 3, true, "999"},
                 {123456789, 6, true, "1.23M"},
                 {12345600, 6, true, "123,456"},
                 {123456789012300, 3, true, "1,234.56B"},
                 {120000, 3, true, "1.20K"},
                 {120000, 3, false, "1.2K"},
                 {100000, 3, false, "1K"},
                 {123456789000, 9, true, "1.23B"},
                 {12345678900, 9, true, "123,456,789"},
                 {123456, 2, true, "1,234.56"}};
    // Shortening starts at the unit given as a power of ten: from 6 on, 1,234,567 becomes 1.23M,
    // but 123,456 stays in full. Nothing comes after B, so larger amounts are grouped in front of
    // it. Padding decides between 1.20K and 1.2K.
    for (auto& c : cases) EXPECT_EQ(CoinsUtil::formatMoney(c.amount, 2, 2, c.from, c.pad, false, 2), c.shown);
}

TEST(PlatformUtil, NamesTheLoginPlatforms) {
    EXPECT_EQ(PlatformUtil::getPlatformName(LOGIN_PLATFORM_GUEST), "guest");
    EXPECT_EQ(PlatformUtil::getPlatformName(11), "openid");
    // Numbers without a platform, here 0 and 12, get a fixed text instead of an empty one.
    EXPECT_EQ(PlatformUtil::getPlatformName(0), "unknown platform");
    EXPECT_EQ(PlatformUtil::getPlatformName(12), "unknown platform");
}
