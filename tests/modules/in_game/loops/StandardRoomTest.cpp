/*
 * Plays whole rounds in a room through SlotRun, with the test in the server's place: it presses
 * spin, hands in a result or a refusal, and lets game time pass until a condition holds. It checks
 * what the player sees, such as labels, icons, stop times and the coin counter, and which messages
 * the server received. Amounts in messages are a hundred times the figures on the labels, so a bet
 * of 100 reads 1. Where a balance is expected, it is the coins noted before the spin plus the
 * wins, with no stake taken off.
 */
#include <gmock/gmock.h>

#include "messages/CardGambleMessages.h"
#include "messages/MiniGameMessages.h"
#include "messages/ScatterGameMessages.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/windows/PanelAutoSpinSetting.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "tests/support/LogLines.h"
#include "tests/support/RefuseWith.h"
#include "tests/support/SlotRun.h"
#include "timeline/TimeLine.h"
#include "ui/controls/Button.h"
#include "ui/controls/Label.h"

using testing::ElementsAre;
using testing::FloatNear;
using testing::Pointwise;

namespace {

std::string winText() { return PanelSpinBar::getInstance()->getLblWin()->getText(); }

PanelRoller& getRoller(int column) { return *PanelGameRoom::getInstance()->getRollerFromIndex(column); }

// When each column begins to stop, in seconds since the reels began to roll.
std::vector<float> watchStops(SlotRun& game) {
    // 0 means that the column has not been seen stopping. If the wait runs out, such a column
    // keeps its 0 and the comparison in the test shows it.
    std::vector<float> times(5);
    game.waitFor(
        [&] {
            bool isRolling = false;
            // Goes through all five columns even when one is known to roll, as each may begin to
            // stop in this very step.
            for (int column = 0; column < 5; ++column) {
                const PanelRoller& roller = getRoller(column);
                isRolling |= roller.isRolling();
                // Only the first sighting counts; later steps of the same stop must not overwrite
                // it.
                if (times[column] == 0 && roller.isStopping()) times[column] = roller.getElapsedTime();
            }
            return !isRolling;
        },
        12);
    return times;
}

struct StandardRoomTest : testing::Test {
    // From here on a spin has no result until the test gives one, so a test decides how long the
    // server takes.
    StandardRoomTest() { game.takeOverSpins(); }
    // A failed ASSERT leaves only this helper, not the test that called it; the same holds for
    // spin() and for the lambdas below.
    void enter() { ASSERT_TRUE(game.enterTheme(1)); }
    void spin() { ASSERT_TRUE(game.pressSpin()); }
    SlotRun game;
};

TEST_F(StandardRoomTest, SpinsPaysAndIsLeftForTheNextTheme) {
    enter();
    const auto& bet = PanelSpinBar::getInstance()->getBetInfo();
    EXPECT_EQ(bet.lines, 25);
    EXPECT_EQ(game.getText("m_LblBet"), "1");
    EXPECT_EQ(game.getText("m_LblTotalBet"), "25");

    spin();
    const auto request = game.server().received<MsgStartSpin>().back();
    EXPECT_EQ(request.themeId, 1);
    EXPECT_EQ(request.lines, 25);
    // The bet is per line: 25 lines at 100 make 2,500 in all, which the label above shows as 25.
    EXPECT_EQ(request.bet, 100);
    game.run(0.5f);
    SlotRun::Spin result;
    result.icons[1] = {3, 3, 3, 3, 3};
    result.lines = {SlotRun::MIDDLE_LINE};
    game.answer(result);
    // The answer came at 0.5 s, yet the first column rolls for 1.5 s. The others follow 0.3 s
    // apart.
    EXPECT_THAT(watchStops(game), Pointwise(FloatNear(0.02f), {1.5f, 1.8f, 2.1f, 2.4f, 2.7f}));
    EXPECT_EQ(game.getShownIcons(), result.icons);
    game.run(2.5f);
    // The line pays 50,000 coins, shown as 500.
    EXPECT_EQ(winText(), "500");
    game.savePicture("line_win");
    game.run(8);  // the line is shown again and again
    game.savePicture("post_win");

    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    game.run(3);
    // The loop of the room left behind must be gone from the root timeline, or it would run on
    // beside that of the next room.
    std::vector<TimeLine*> loops;
    RootTimeLine::getInstance()->getSubTimeLinesByName(loops, "NSlotsProxy");
    EXPECT_TRUE(loops.empty());

    ASSERT_TRUE(game.enterTheme(2));
    MsgDoubleSpecailA gamble;
    gamble.available = 1;
    game.server().send(std::move(gamble));
    EXPECT_TRUE(game.waitForWindow("m_BtnDoubleSpecialA", 2));
    game.run(2);
    game.savePicture("second_theme");
    game.tap("m_BtnPayTable");
    game.run(1);
    game.savePicture("pay_table");
    game.tap("m_PanelAwardInfo");  // turns the page
    game.run(1);
    game.savePicture("pay_table_lines");
}

// While the coins of a win fly, the counter lags behind the real balance. Both ways of cutting
// that short, a new spin and leaving the room, must bring it level.
TEST_F(StandardRoomTest, TheCounterCatchesUpWhenAWinIsCutShort) {
    enter();
    const auto* role = HandlerRole::getInstance();
    const auto winUntilTheFirstCoinsArrive = [&] {
        spin();
        // Read after the spin has been pressed, so that a later rise can only come from the win.
        const int64_t shown = role->getCoinsForDisplay();
        SlotRun::Spin result;
        result.icons[1] = {3, 3, 3, 3, 3};
        result.lines = {SlotRun::MIDDLE_LINE};
        game.answer(result);
        ASSERT_TRUE(game.waitFor([&] { return role->getCoinsForDisplay() > shown; }, 10));
        // The counter must still be behind here, or there would be nothing left to cut short and
        // the checks below would prove nothing.
        ASSERT_LT(role->getCoinsForDisplay(), role->getCoins());
    };
    winUntilTheFirstCoinsArrive();
    game.tap("m_BtnSpinStart");  // without waiting for the rest
    game.run(0.1f);
    EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
    // The tap above began a spin of its own, which needs its answer before the room can come to
    // rest.
    game.answer({});
    ASSERT_TRUE(game.waitForIdle(10));

    winUntilTheFirstCoinsArrive();
    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
}

// How long the reels roll: until the result is there at least, and as long as the player wants to watch.
TEST_F(StandardRoomTest, TheReelsStopOneAfterTheOther) {
    // Icon 13 stands in the first and third columns. From the third on the stops are drawn out: it
    // comes 0.6 s after the second, and the last two come 2 s after the one before. Quick spin
    // ignores this and keeps its 0.15 s.
    const SlotRun::Grid nearBonus{{{13, 2, 13, 4, 5}, {2, 3, 4, 5, 1}, {3, 4, 5, 1, 2}}};
    const struct {
        const char* name;
        bool isQuick;
        float answered;  // seconds since the reels began to roll
        float stopped;   // 0: the player waits
        SlotRun::Grid icons;
        // Only the unhurried spin has a least rolling time. With 0 the first column stops as soon
        // as the answer is there, or the player presses stop after it.
        float earliest;            // for the first column
        std::vector<float> later;  // seconds after it
    } cases[] = {
        {"waits for a bonus game", false, 0.3f, 0, nearBonus, 1.5f, {0, 0.3f, 0.9f, 2.9f, 4.9f}},
        {"stopped before the answer", false, 3, 0.5f, {}, 0, {0, 0.05f, 0.1f, 0.15f, 0.2f}},
        {"stopped after it", false, 0.3f, 0.8f, {}, 0, {0, 0.02f, 0.04f, 0.06f, 0.08f}},
        {"quick", true, 0.4f, 0, nearBonus, 0, {0, 0.15f, 0.3f, 0.45f, 0.6f}},
        {"quick, with a slow server", true, 2, 0, {}, 0, {0, 0, 0, 0, 0}},
    };
    enter();
    const auto waitUntil = [&](float seconds) {
        ASSERT_TRUE(game.waitFor([&] { return getRoller(0).getElapsedTime() >= seconds; }, 5));
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The setting outlives a spin, so it is tapped only where a case differs from the one
        // before. In this order of cases that happens once.
        if (c.isQuick != PanelAutoSpinSetting::getInstance()->isQuickSpin()) {
            game.tap("m_BtnAutoSpins");
            game.run(1);
            game.savePicture("auto_spin_panel");
            game.tap("m_TogBtnQuickSpin");
            game.run(1);
        }
        spin();
        // Pressed at c.stopped, on either side of the answer. The button must go dead at once, so
        // that one spin is stopped only once.
        const auto stop = [&] {
            waitUntil(c.stopped);
            game.tap("m_BtnSpinStop");
            EXPECT_FALSE(PanelSpinBar::getInstance()->getBtnSpinStop()->isEnable());
        };
        if (c.stopped > 0 && c.stopped < c.answered) stop();
        waitUntil(c.answered);
        SlotRun::Spin result;
        // An empty grid in the table means that the icons of a default Spin stay.
        if (c.icons != SlotRun::Grid{}) result.icons = c.icons;
        game.answer(result);
        // The state is back at IDLE once the answer has been taken in, though the reels still
        // roll. The time read next is therefore the earliest at which the first column can know
        // where to stop.
        ASSERT_TRUE(game.waitFor([] { return HandlerGame::getInstance()->getState() == HandlerGame::IDLE; }, 2));
        float known = getRoller(0).getElapsedTime();
        if (c.stopped > c.answered) {
            stop();
            // The player's stop came last and now decides. In the third case that moves the
            // expected time from about 0.3 s to about 0.8 s.
            known = getRoller(0).getElapsedTime();
        }
        auto times = watchStops(game);
        const float first = times[0];
        // For the slow answer after an early stop this is max(0, 3): pressing stop at 0.5 s cannot
        // end the roll before the result is known.
        EXPECT_NEAR(first, std::max(c.earliest, known), 0.04f);
        // The gaps are compared apart from the start, so a late first column does not spoil the
        // other four values.
        for (float& time : times) time -= first;
        EXPECT_THAT(times, Pointwise(FloatNear(0.02f), c.later));
        EXPECT_EQ(game.getShownIcons(), result.icons);
        ASSERT_TRUE(game.waitForIdle(5));
    }
}

// The endless spin is a choice of its own panel.
void startAutoSpin(SlotRun& game) {
    game.tap("m_BtnAutoSpins");
    game.run(1);
    game.tap("m_BtnLimitlessSpin");
}

TEST_F(StandardRoomTest, AFailedSpinEndsAutoSpinAndNothingElse) {
    enter();
    startAutoSpin(game);
    ASSERT_TRUE(game.waitForRequest(1));
    game.run(0.3f);
    game.refuse(3);
    MsgBrokeProtect notice;
    notice.noticeType = 2;
    game.server().send(std::move(notice));
    ASSERT_TRUE(game.waitForWindow("MsgBoxOutOfCoins", 3));
    game.savePicture("out_of_coins");
    // Back closes the box, not the room: the spin below is made in the same stay.
    game.pressBack();
    game.run(3);
    // Three seconds later there is still one request, so the refusal has ended the endless spin
    // rather than delayed it.
    EXPECT_EQ(game.server().received<MsgStartSpin>().size(), 1u);
    EXPECT_TRUE(game.waitForIdle(1));
    spin();
    game.answer({});
    EXPECT_TRUE(game.waitForIdle(5));
}

// The requests come in this order: 1 is the auto spin that wins two free spins, 2 and 3 are the
// free spins, 4 and 5 are auto spins again. Auto spin must pause for the summary and then go on by
// itself.
TEST_F(StandardRoomTest, FreeSpinsComeBeforeTheNextAutoSpin) {
    enter();
    const int64_t coins = HandlerRole::getInstance()->getCoins();
    startAutoSpin(game);
    SlotRun::Spin result;
    result.icons = {{{12, 2, 12, 4, 12}, {2, 3, 4, 5, 1}, {3, 4, 5, 1, 2}}};
    result.freeCount = 2;
    ASSERT_TRUE(game.waitForRequest(1));
    game.answer(result);

    std::string counts;
    for (int left : {1, 0}) {
        // The first request was the paid spin, so these are 3 - 1 = 2 and 3 - 0 = 3.
        ASSERT_TRUE(game.waitForRequest(3 - left)) << left;
        game.run(1);
        // Read before the answer, so the label still counts the spin that is rolling: 2 while one
        // more is to follow, then 1.
        counts += game.getText("m_LblNumFreeSpin") + " ";
        if (left == 1) game.savePicture("free_spins");
        if (left == 0) {  // a bonus game has paid in between
            EXPECT_FALSE(PanelSpinBar::getInstance()->getBtnSpinStop()->isEnable());
            MsgMiniGameReward bonus;
            bonus.rewardCoins = 100'000;
            game.server().send(std::move(bonus));
            game.run(3);
            // 500 from the first free spin and 1,000 from the bonus: both belong to the sum shown
            // during free spins.
            EXPECT_EQ(winText(), "1,500");
        }
        SlotRun::Spin free;
        free.icons[1] = {3, 3, 3, 3, 3};
        free.lines = {SlotRun::MIDDLE_LINE};
        free.freeCount = left;
        if (left == 0) free.freeSpinsPlayed = 2;
        game.answer(free);
    }
    EXPECT_EQ(counts, "2 1 ");

    ASSERT_TRUE(game.waitForWindow("MsgBoxFreeSpinsAward", 20));
    game.savePicture("free_spin_summary");
    EXPECT_EQ(game.server().received<MsgStartSpin>().size(), 3u);
    game.pressBack();
    ASSERT_TRUE(game.waitForRequest(4));  // auto spin goes on
    // Two free spins of 50,000 each and the bonus of 100,000. The paid spin below adds another
    // 50,000.
    EXPECT_EQ(HandlerRole::getInstance()->getCoins(), coins + 200'000);
    SlotRun::Spin paid;
    paid.icons[1] = {3, 3, 3, 3, 3};
    paid.lines = {SlotRun::MIDDLE_LINE};
    game.answer(paid);
    ASSERT_TRUE(game.waitForRequest(5));
    EXPECT_EQ(HandlerRole::getInstance()->getCoins(), coins + 250'000);
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), coins + 250'000);
}

TEST_F(StandardRoomTest, ABigWinGrowsInThreeShowsAndIsPaidOnce) {
    enter();
    auto* role = HandlerRole::getInstance();
    const int64_t coins = role->getCoins();
    spin();
    game.run(0.5f);
    game.savePicture("spinning");
    SlotRun::Spin result;
    result.icons[1] = {10, 10, 10, 10, 10};
    result.lines = {SlotRun::MIDDLE_LINE};
    // The same amount is in the line and in the big win, so paying both would add 150,000 and fail
    // below. At 30 times the total bet of 2,500 it is over the limit of 25 for all three shows.
    result.lines[0].coins = result.bigWinCoins = 75'000;  // 30 times the bet
    game.answer(result);
    // Opened before time moves on, so that the beginning of the first show is caught too.
    const LogLines log;
    for (const char* show : {"big win atl", "bigwinatl super big win", "bigwinATL::megaBigWin"}) {
        ASSERT_TRUE(game.waitFor([&] { return log.has(std::string("begin timeline ") + show); }, 8)) << show;
        game.run(1);
    }
    // The last show is still on, and no new spin may cut into it.
    EXPECT_FALSE(Finger::canPress("m_BtnSpinStart"));
    game.run(11);
    EXPECT_EQ(winText(), "750");
    EXPECT_EQ(role->getCoins(), coins + 75'000);
    EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
    EXPECT_TRUE(game.waitForIdle(1));
}

// The scatter game brings all its spins at once. Whatever the server does, the room goes on.
TEST_F(StandardRoomTest, PlaysAndClaimsTheScatterGame) {
    enter();
    auto* role = HandlerRole::getInstance();
    auto& server = game.server();
    // The test sends the answers to these two itself, at the moment each case needs.
    server.ignore<MsgScatterGameRequestSpin>();
    server.ignore<MsgScatterGameClaimReward>();
    // In order: the spin request is refused; the number announced is negative, so nothing is
    // claimed; all goes well; the claim is refused; one layout fewer than announced arrives, and
    // the win is still paid; the player has the shop open meanwhile.
    struct {
        int layouts;
        bool isSpinRefused;
        bool isClaimRefused;
        int64_t paid;
        bool isShopping = false;  // while it runs, and nothing goes on without him
        int announced = 3;
    } cases[] = {{0, true, false, 0}, {3, false, false, 0, false, -1}, {3, false, false, 12'500},
                 {3, false, true, 0}, {2, false, false, 12'500},       {3, false, false, 12'500, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        const int64_t coins = role->getCoins();
        spin();
        // The counts at the end of the loop are per case, so what earlier cases sent must not be
        // in them.
        server.forgetReceived();
        MsgScatterGameInfo info;
        info.themeId = 1;
        info.spinCount = c.announced;
        info.bet = 100;
        // Goes out before the result of the spin, so the game is already known when the reels
        // stop.
        server.send(std::move(info));
        game.answer({});
        ASSERT_TRUE(game.waitFor([&] { return !server.received<MsgScatterGameRequestSpin>().empty(); }, 15));
        // A message left at its defaults counts as a refusal; the layouts below set result to 0 to
        // be accepted.
        if (c.isSpinRefused) server.send(MsgScatterGameIconInfoRet());
        for (int i = 0; i < c.layouts; ++i) {
            MsgScatterGameIconInfoRet layout;
            layout.result = 0;
            // Marks the last one sent, not the last one announced. With two layouts out of three,
            // the second ends the game.
            layout.isLastGrid = i == c.layouts - 1;
            layout.rows = 3;
            layout.columns = 5;
            for (int cell = 0; cell < 15; ++cell) {
                layout.cells.push_back(
                    {static_cast<int8_t>(cell == i * 6), static_cast<uint8_t>(cell == i * 6 ? 10 : 3)});
            }
            server.send(std::move(layout));
        }
        if (!c.isSpinRefused) {
            MsgScatterGameRewardLineInfo end;
            server.send(std::move(end));
            MsgScatterGameRewardSummary summary;
            summary.totalWin = 12'500;
            server.send(std::move(summary));
        }
        if (!c.isSpinRefused && c.announced > 0) {
            const auto isClaimed = [&] { return !server.received<MsgScatterGameClaimReward>().empty(); };
            if (c.isShopping) {
                game.tap("m_BtnMall");
                // A whole minute with the shop open must bring no claim. Once it is closed, the
                // claim has to follow without further help.
                EXPECT_FALSE(game.waitFor(isClaimed, 60));
                game.pressBack();
            }
            ASSERT_TRUE(game.waitFor(isClaimed, 60));
            game.savePicture("scatter_game");
            MsgScatterGameClaimRewardRet claim;
            claim.result = c.isClaimRefused;
            server.send(std::move(claim));
        }
        if (c.paid > 0) {
            ASSERT_TRUE(game.waitForWindow("MsgBoxFreeSpinsAward", 30));
            game.pressBack();
        }
        EXPECT_TRUE(game.waitForIdle(20));
        // Leaves time for a second claim or payment to turn up before the sums and counts are
        // checked.
        game.run(5);
        EXPECT_EQ(role->getCoins(), coins + c.paid);
        EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
        EXPECT_EQ(server.received<MsgScatterGameRequestSpin>().size(), 1u);
        EXPECT_LE(server.received<MsgScatterGameClaimReward>().size(), 1u);
        if (c.isSpinRefused) {
            // With no layout received, the reels must still show the result of the spin that
            // started it all.
            EXPECT_EQ(game.getShownIcons(), SlotRun::Spin().icons);
        }
    }
}

// The server knows of no such game, and its script leaves at once.
TEST_F(StandardRoomTest, ABonusGameThatDoesNotOpenKeepsNobody) {
    enter();
    spin();
    SlotRun::Spin result;
    result.bonusGameCount = 1;
    game.answer(result);
    game.run(0.2f);
    game.pressBack();
    game.run(3);
    EXPECT_TRUE(game.server().received<MsgLeaveTheme>().empty());  // before it has been asked for
    ASSERT_TRUE(game.waitForIdle(60));
    const auto* theme = HandlerTheme::getInstance();
    // Once the game has failed to open it must no longer count as due, or the room would never be
    // free for the next spin.
    EXPECT_FALSE(theme->isBonusGameDue());
    spin();
    game.answer(result);
    EXPECT_TRUE(game.waitFor([&] { return theme->isBonusGameDue(); }, 2));  // asked for again
    ASSERT_TRUE(game.waitForIdle(10));

    game.server().answer<MsgLeaveTheme>(refuseWith<MsgLeaveThemeReturn>());
    game.pressBack();
    // The count runs from the start of the test, so 1 also shows that the back key pressed during
    // the bonus game was not acted on later.
    ASSERT_TRUE(game.waitFor([&] { return game.server().received<MsgLeaveTheme>().size() == 1; }, 2));
    game.run(0.5f);
    spin();  // refused, so the stay goes on
    game.answer({});
    ASSERT_TRUE(game.waitForIdle(5));
    game.pressBack();
    // The refused request must not block the next: a second press sends a second one.
    EXPECT_TRUE(game.waitFor([&] { return game.server().received<MsgLeaveTheme>().size() == 2; }, 2));
}

}  // namespace
