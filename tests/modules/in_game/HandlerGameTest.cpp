/*
 * Feeds the game handler the messages a server sends around one spin and checks the state it keeps
 * from them. A spin goes from the request through the start reply, which brings icons and coins,
 * and the optional messages for lines and special wins, to the closing message that returns the
 * handler to idle and announces the result. Icons come as 15 values, row by row, five to a row.
 * Rolling strips and stop positions are kept by a separate object, read through strips.
 */
#include "messages/SpinMessages.h"
#include "tests/modules/in_game/SlotHandlers.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct HandlerGameTest : SlotHandlers {
    HandlerGameTest() {
        // Gives every test a balance of 1000, on which the coin checks build.
        deliver<MsgInitPlayerInfo>([](auto& m) { m.coins = 1000; });
    }
    void SetUp() override {
        SlotHandlers::SetUp();
        enterTheme(1);
    }
    void addLine(int lineId, int64_t coins, const std::vector<CellPosition>& cells) {
        deliver<MsgSpinRewardLineReturn>([&](auto& m) {
            // Line ids travel as one byte, so 255 is the largest a test can send.
            m.lineId = static_cast<uint8_t>(lineId);
            m.lineCoins = coins;
            m.cells = cells;
        });
    }

    Events events{game, {"SPIN_RESULT", "OUT_OF_COINS", "ENTER_THEME", "EXIT_THEME"}};
};

}  // namespace

TEST_F(HandlerGameTest, EndsEverySpinOnce) {
    EXPECT_THAT(events.take(), ElementsAre("ENTER_THEME"));
    EXPECT_TRUE(game->requestSpin(25, 200));
    EXPECT_EQ(game->getState(), HandlerGame::SPIN_SENT);
    ASSERT_TRUE(server.waitFor<MsgStartSpin>());
    const auto request = server.received<MsgStartSpin>()[0];
    EXPECT_EQ(request.themeId, 1);
    EXPECT_EQ(request.lines, 25);
    EXPECT_EQ(request.bet, 200);

    // A refusal ends the spin at once, with its one SPIN_RESULT and without waiting for lines or a
    // closing message.
    deliver<MsgStartSpinReturn>([](auto& m) { m.result = 3; });
    EXPECT_EQ(game->getState(), HandlerGame::IDLE);
    EXPECT_EQ(game->getSpinResult(), 3);
    EXPECT_THAT(events.take(), ElementsAre("SPIN_RESULT"));

    spinWith({}, 700);
    EXPECT_EQ(game->getState(), HandlerGame::WAITING_FOR_LINES);
    // The win is booked as soon as the reply arrives, 1000 + 700, but the display keeps the old
    // amount until the win has been shown.
    EXPECT_EQ(role->getCoins(), 1700);
    EXPECT_EQ(role->getCoinsForDisplay(), 1000);
    deliver<MsgBigWin>([](auto& m) { m.bigWinCoins = 700; });
    closeSpin();
    EXPECT_EQ(game->getState(), HandlerGame::IDLE);
    EXPECT_EQ(game->getBigWinCoins(), 700);
    EXPECT_THAT(game->getWinInfoList(), IsEmpty());
    EXPECT_THAT(events.take(), ElementsAre("SPIN_RESULT"));
    // Two requests have been made, and the refused one counts too.
    EXPECT_EQ(game->getSpinOperateId(), 2);
    EXPECT_THAT(assertErrors, IsEmpty());

    closeSpin();  // one that nobody waits for
    // No spin is open any more, so the extra closing message is reported as an error.
    EXPECT_THAT(assertErrors, SizeIs(1));
}

TEST_F(HandlerGameTest, ForgetsTheLastSpin) {
    spinWith({14, 14, 14, 1, 2, 1, 2, 3, 4, 5, 1, 2, 3, 4, 5}, 500);
    deliver<MsgBigWin>([](auto& m) { m.bigWinCoins = 500; });
    // Sent before closeSpin(), while the spin is still open for its extras.
    deliver<MsgSpeciThemeIconInfo>([](auto& m) { m.cells = {{0, 11}}; });
    deliver<MsgItemSpeciIconInfo>([](auto& m) { m.row = 1, m.column = 2; });
    addLine(2, 500, {{0, 0}, {0, 1}, {0, 2}});
    closeSpin();
    EXPECT_TRUE(game->isJackpotWin() && game->isWildSpeci() && game->isItemSpeci());

    // The request alone clears the last result, before any reply, so nothing old can be mistaken
    // for the new spin's.
    game->requestSpin(1, 100);
    EXPECT_FALSE(game->isJackpotWin() || game->isWildSpeci() || game->isItemSpeci());
    EXPECT_EQ(game->getAddCoins() + game->getBigWinCoins(), 0);
    EXPECT_THAT(game->getIconInfoList(), IsEmpty());
    EXPECT_THAT(game->getWinInfoList(), IsEmpty());
    // With no icons stored a cell reads as icon 1, and so does column 5, which does not exist.
    EXPECT_EQ(game->getIconInfo(0, 0).iconId, 1);
    EXPECT_EQ(game->getIconInfo(2, 5).iconId, 1);
}

TEST_F(HandlerGameTest, TakesOnlyCellsAndLinesThatThereAre) {
    spinWith({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 1, 2, 3, 4, 14}, 900);
    // Line ids run from 1 to 99: 0, 100 and 255 are dropped, and 99 is kept as index 98.
    addLine(0, 100, {{0, 0}});
    addLine(100, 100, {{0, 0}});
    addLine(255, 100, {{0, 0}});
    // Of the six cells, two lie within 3 rows and 5 columns. The others are skipped one by one and
    // do not cost the line its win.
    addLine(99, 600, {{1, 0}, {255, 1}, {1, 5}, {0, 255}, {3, 2}, {2, 4}});
    deliver<MsgItemSpeciIconInfo>([](auto& m) { m.row = 3, m.column = 0; });
    closeSpin();
    ASSERT_EQ(game->getWinInfoList().size(), 1u);
    const WIN_INFO_tag& win = game->getWinInfoList()[0];
    EXPECT_EQ(win.lineIndex, 98);
    EXPECT_EQ(win.coins, 600);
    // One row per column, with -1 where the line has no valid cell.
    EXPECT_THAT(win.rows, ElementsAre(1, -1, -1, -1, 2));
    EXPECT_EQ(win.cells.size(), 2u);
    // Cell (2, 4) is icon 2 * 5 + 4 = 14 of the list, whose value is also 14; a single one in the
    // win is enough.
    EXPECT_TRUE(game->isJackpotWin());
    EXPECT_FALSE(game->isItemSpeci());
    EXPECT_EQ(role->getCoins(), 1900);  // the win itself is not in doubt
}

TEST_F(HandlerGameTest, MarksTheLinesOfHighPayingIcons) {
    spinWith({5, 5, 5, 5, 1, 11, 9, 11, 2, 3, 1, 2, 3, 4, 5});
    addLine(2, 100, {{0, 0}, {0, 1}, {0, 2}, {0, 3}});  // four fives: ordinary
    addLine(1, 100, {{1, 0}, {1, 1}, {1, 2}});          // a nine between wilds
    closeSpin();
    EXPECT_EQ(game->getHighRateCount(), 3);
    int marks[5];
    for (int column = 0; column < 5; ++column) marks[column] = game->getHighRateIcon(1, column);
    // The wilds (11) in the line are marked with the icon they stand in for, so columns 0 to 2 all
    // read 9.
    EXPECT_THAT(marks, ElementsAre(9, 9, 9, 0, 0));
    EXPECT_EQ(game->getHighRateIcon(0, 0), 0);
    // A position outside the grid reads as unmarked.
    EXPECT_EQ(game->getHighRateIcon(-1, 7), 0);
}

TEST_F(HandlerGameTest, AnticipatesTheLastIconOfAFeature) {
    struct {
        std::vector<int> columns;  // that have a scatter
        // The expected value is the column where one icon less than the minimum has been reached:
        // columns 0 and 2 with a minimum of 3 give 2. With columns 3 and 4 the second icon falls
        // on the last reel, nothing is left to wait for, and the result is -1.
        int minimum, expected;
    } cases[] = {{{0, 2}, 3, 2}, {{0, 1, 2}, 3, 1}, {{3, 4}, 3, -1}, {{0}, 2, 0}, {{}, 3, -1}, {{0, 1, 2, 3}, 5, 3}};
    for (auto& c : cases) {
        deliver<MsgThemSpcialIconInfo>([&](auto& m) { m.minScatterIcons = m.minBonusIcons = c.minimum; });
        for (const int icon : {12, 13}) {
            std::vector<int> icons(15, 1);
            // The middle row starts at index 5, so column 2 becomes icon 7.
            for (const int column : c.columns) icons[5 + column] = icon;
            spinWith(icons);
            closeSpin();
            // The same columns are tried as scatter (12) and as bonus (13), which follow the same
            // rule but are stored apart.
            EXPECT_EQ(icon == 12 ? game->getScatterChangeSpeedIndex() : game->getBonusChangeSpeedIndex(), c.expected)
                << &c - cases;
        }
        std::vector<int> columns;
        game->getBonusIconColumnIndexs(columns);
        // The bonus icons were sent last, so these are the columns of that spin.
        EXPECT_EQ(columns, c.columns);
    }
    game->reset();
    EXPECT_EQ(game->getScatterChangeSpeedIndex(), -1);
}

TEST_F(HandlerGameTest, KeepsTheStripsOfTheSpecialThemes) {
    auto sendStrip = [&](int type, int column, size_t length, int icon) {
        deliver<MsgEnteThemeReel>([&](auto& m) {
            m.reelType = static_cast<int8_t>(type);
            m.reelIndex = static_cast<uint8_t>(column);
            m.strip.assign(length, static_cast<uint8_t>(icon));
        });
    };
    HandlerNewRolling::RollerIcons icons;
    EXPECT_FALSE(strips->getRollerIconFromReelType(icons, 1));
    sendStrip(1, 0, 0, 1);
    EXPECT_FALSE(strips->getRollerIconFromReelType(icons, 1));  // an empty strip is none
    // Short strips are repeated: 10 becomes 30 and 79 becomes 237, three times each, whereas 80 is
    // just doubled to 160. Each new strip replaces the one before it.
    const std::pair<size_t, size_t> lengths[] = {{10, 30}, {79, 237}, {80, 160}};
    for (auto [sent, kept] : lengths) {
        sendStrip(1, 0, sent, 7);
        ASSERT_TRUE(strips->getRollerIconFromReelType(icons, 1));
        EXPECT_EQ(icons[0].size(), kept);
    }
    // The picture name is the icon number with two digits, so 7 becomes 07.
    EXPECT_EQ(icons[0][0].picName, "07");
}

TEST_F(HandlerGameTest, KeepsOnlyTheLastSpinOfTheSpecialThemes) {
    // SetUp() has already entered theme 1, so that visit is ended before the special theme is
    // entered.
    theme->reset();
    enterTheme(GameDefine::THEME_AGE_OF_STEAM);
    std::vector<int> icons(15, 1);
    // Index 7 is row 1, column 2, and index 13 is row 2, column 3.
    icons[7] = icons[13] = 13;
    for (int spins = 0; spins < 2; ++spins) {
        spinWith(icons);
        deliver<MsgReelStopPos>([](auto& m) { m.stopPositions = {1, 2, 3, 4, 5}; });
        closeSpin();
    }
    // Five positions and one list of bonus icons after two spins: the second replaced the first
    // instead of adding to it.
    EXPECT_EQ(strips->getStopPositions().size(), 5u);
    ASSERT_EQ(strips->getBonusIconDetails().size(), 1u);
    const auto& details = strips->getBonusIconDetails()[0];
    ASSERT_EQ(details.size(), 2u);
    EXPECT_EQ(details[0].row, 1);
    EXPECT_EQ(details[0].column, 2);
    EXPECT_TRUE(strips->isNearWin2());
    strips->reset();
    EXPECT_THAT(strips->getBonusIconDetails(), IsEmpty());
}
