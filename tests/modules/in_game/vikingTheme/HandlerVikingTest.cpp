/*
 * Feeds server messages to the Viking handler by hand and checks what it makes of them: big icons,
 * winning cells, the counts of a free spin series, and the id of the current theme. The handler is
 * a singleton, so the fixture resets it before and after a test. A spin is requested before its
 * answer is delivered, and its lines come ahead of its layout.
 */
#include "modules/in_game/vikingTheme/HandlerViking.h"

#include "tests/modules/in_game/SlotHandlers.h"

namespace {

std::vector<uint8_t> toBytes(std::string text) {
    std::erase(text, ' ');
    std::ranges::replace(text, '|', '\n');
    return {text.begin(), text.end()};
}

struct HandlerVikingTest : SlotHandlers {
    HandlerVikingTest() {
        viking->initialize();
        viking->reset();
    }
    ~HandlerVikingTest() override { viking->reset(); }

    void enter() {
        ASSERT_TRUE(viking->requestEnterTheme(43));
        deliver<MsgEnterSpeciThemeRet>([&](auto& m) {
            // Free spins, lowest and highest multiplier. The handler's order is the reverse: the
            // scheme with 5 free spins is expected at index 2, and 4X of the range 2 to 5 is index
            // 2 as well.
            m.schemes = {{5, 6, 11}, {10, 2, 5}, {20, 1, 3}};
            // Lies between the two bets; the index expected for it is 0.
            m.defaultBet = 150;
            m.bets = {100, 200};
        });
    }
    void spin(int64_t win, int left, int total, bool winsFreeSpins = false) {
        ASSERT_TRUE(viking->requestSpin(43, 100));
        // Turned down, because the first request still waits for its answer.
        EXPECT_FALSE(viking->requestSpin(43, 100));
        deliver<MsgSpeciThemeSpinRet>([&](auto& m) {
            m.winCoins = win, m.freeSpinsLeft = left, m.freeSpinsTotal = total, m.freeSpinWon = winsFreeSpins;
        });
    }

    HandlerViking* viking = HandlerViking::getInstance();
};

}  // namespace

TEST_F(HandlerVikingTest, FindsBigIconsAndWinningCells) {
    const struct {
        const char* column;
        const char* line;
        HandlerViking::BigIcons bigIcons;
        // Rows that win outside the big icon: in the first case M1 takes rows 0 to 2, which leaves
        // 3 and 4.
        std::vector<int> smallRows;
    } cases[] = {
        {"M1 M1 M1 WD WD|", "M1 M1 M1 WD WD|", {{0, 0, "M1", 3}}, {3, 4}},
        {"WD M1 M1 M1|", "WD M1 M1 M1|", {{0, 1, "M1", 3}}, {0}},
        {"WD WD WD WD F4|", "WD WD WD WD|", {{0, 0, "WD", 4}}, {}},
        {"M1 M1 M1|", "M1 M1|", {}, {0, 1}},  // only a whole run grows
        {"F4 F4 F4|", "F4 F4 F4|", {}, {0, 1, 2}},
        {"F5 F5 F4 F4 F4|", "F4 F4 F4|", {}, {2, 3, 4}},
        {"F5 F4 F5|", "F4 F6|F4|", {}, {1}},  // what isn't there
    };
    enter();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.column);
        viking->requestSpin(43, 100);
        deliver<MsgSpeciThemeLineInfo>([&](auto& m) { m.lines = {{1, 10, toBytes(c.line)}, {2, 0, toBytes("M3|")}}; });
        deliver<MsgSpeciThemeSpinRet>([&](auto& m) { m.layout = toBytes(c.column); });
        const auto& result = viking->getSpinInfo();
        EXPECT_EQ(result.awardLines.front().sortKey, 2);
        EXPECT_EQ(result.bigIcons, c.bigIcons);
        ASSERT_EQ(result.winningIcons.size(), 1U);
        std::vector<int> rows;
        for (const auto& icon : result.winningIcons[0].icons) rows.push_back(icon.row);
        EXPECT_EQ(rows, c.smallRows);
        EXPECT_EQ(result.winningIcons[0].bigIconColumns.size(), c.bigIcons.size());
    }
}

TEST_F(HandlerVikingTest, CountsASeriesOfFreeSpinsUntilTheNextLogin) {
    enter();
    EXPECT_EQ(viking->getDefaultBetIndex(), 0);
    EXPECT_EQ(viking->getCurSelectedFSpinSchemeIndex(5), 2);
    EXPECT_EQ(viking->getCurFreeSpinMutipliterIndex(10, 4), 2);

    spin(1000, 0, 0, true);
    EXPECT_TRUE(viking->isSchemeToChoose());
    deliver<MsgSelectFreespinRet>([](auto& m) { m.freeSpins = 5; });
    // Of 5 free spins this one uses up one, so 7 left instead of 4 makes 3 added, as does a total
    // of 8 instead of 5.
    spin(1, 7, 8, true);
    EXPECT_FALSE(viking->isSchemeToChoose());
    EXPECT_EQ(viking->getFreeSpinInfo().addedLeft, 3);
    EXPECT_EQ(viking->getFreeSpinInfo().addedTotal, 3);

    // Ends the series with 1 + 20 = 21; the 1,000 of the paid spin don't belong to it.
    spin(20, 0, 8);
    EXPECT_TRUE(viking->isFreeSpinJustEnded());
    EXPECT_EQ(viking->getFreeSpinTotalWin(), 21);

    viking->reset();
    EXPECT_EQ(viking->getFreeSpinTotalWin(), 0);
}

TEST_F(HandlerVikingTest, LeavesAnotherThemeItsIdWhenThatRefusesToLetGo) {
    enterTheme(1);
    theme->requestLeaveTheme(1, HandlerTheme::LEAVE_TO_LOBBY);
    deliver<MsgLeaveThemeReturn>([](auto& m) { m.themeId = 1, m.result = 1; });
    EXPECT_EQ(theme->getCurrThemeId(), 1);
}
