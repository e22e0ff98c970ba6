/*
 * Checks the rules of the Viking machine without a server: the pay of one given grid, the end of
 * token games, and the share of the bets that comes back.
 */
#include "server/machines/VikingMachine.h"

#include <gmock/gmock.h>

TEST(VikingMachine, PaysEveryWayFromTheLeft) {
    // M2 stands twice in the first column, twice in the second with WD standing in, and once in
    // the third: 2 * 2 * 1 ways. The fourth column breaks the row, so the three in the fifth don't
    // count.
    const auto spin = VikingMachine::evaluate({{{"M2", "F4", "M2"},
                                                {"WD", "F5", "M2", "F6"},
                                                {"F8", "F8", "M2", "F7", "F7"},
                                                {"F4", "F5", "F6", "F7"},
                                                {"M2", "M2", "M2"}}});
    ASSERT_EQ(spin.lines.size(), 1U);
    EXPECT_THAT(spin.lines[0].icons[1], testing::ElementsAre("WD", "M2"));
    EXPECT_THAT(spin.lines[0].icons[4], testing::IsEmpty());
    EXPECT_EQ(spin.getWin(3 * VikingMachine::BASE_BET), 3 * 2 * 2 * VikingMachine::PAYS[1].coins[0]);
}

TEST(VikingMachine, EndsATokenGameWithItsFirstThreeOfAKind) {
    std::mt19937 dice(1);
    for (int game = 0; game < 500; ++game) {
        const std::vector<int> levels = VikingMachine::drawTokens(dice);
        for (int level = 1; level <= VikingMachine::LEVELS; ++level) {
            // Holds both ways: the last level drawn has its three, and no other level got there.
            EXPECT_EQ(std::ranges::count(levels, level) >= 3, level == levels.back());
        }
    }
}

TEST(VikingMachine, GivesMostOfTheBetsBack) {
    std::mt19937 dice(1);
    const double part =
        VikingMachine::measureReturn(dice, 30'000, VikingMachine::BETS.back(), VikingMachine::SCHEMES.back());
    EXPECT_THAT(part, testing::DoubleNear(0.94, 0.12));
}
