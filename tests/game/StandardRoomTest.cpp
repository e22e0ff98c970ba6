/*
 * Plays a standard slot room through its controls and checks the reels, the counters, the coins
 * and the requests sent. The fixture takes over the spins, so a test enters a theme, taps for a
 * spin, waits until the request is in and then sends a result of its own through SlotRun. Amounts
 * are in hundredths of what the labels show: a bet of 100 reads as 1. Many checks depend on the
 * time run just before them.
 */
#include <gmock/gmock.h>

#include "custom_controls/PanelRoller.h"
#include "messages/ScatterGameMessages.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/windows/PanelAutoSpinSetting.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "tests/game/SlotRun.h"
#include "timeline/TimeLine.h"
#include "ui/controls/Label.h"

using testing::ElementsAre;
using testing::FloatNear;
using testing::Pointwise;

namespace {

const SlotRun::Line MIDDLE_LINE{1, 50'000, {{1, 0}, {1, 1}, {1, 2}, {1, 3}, {1, 4}}};

std::string winText() { return PanelSpinBar::getInstance()->getLblWin()->getText(); }

// Notes when each column begins to stop, and comes to rest, in seconds since the reels began to roll.
struct Stops {
    explicit Stops(SlotRun& game) : game(game) {}
    void watch(float seconds) {
        game.waitFor(
            [&] {
                // Each frame overwrites the time of the columns still rolling, so what remains is
                // the last time seen before rest. If no reel rolls at the first look, the watch
                // ends at once and the times stay 0.
                bool isRolling = false;
                for (int column = 0; column < 5; ++column) {
                    auto* roller = PanelGameRoom::getInstance()->getRollerFromIndex(column);
                    if (roller->isRolling()) {
                        isRolling = true;
                        time[column] = roller->getElapsedTime();
                    }
                }
                return !isRolling;
            },
            seconds);
    }
    SlotRun& game;
    std::vector<float> time = std::vector<float>(5);  // at rest
};

struct StandardRoomTest : testing::Test {
    StandardRoomTest() { game.takeOverSpins(); }
    void enter() { ASSERT_TRUE(game.enterTheme(1)); }
    void spin() {
        ASSERT_TRUE(game.find("m_BtnSpinStart"));
        // Counted before the tap, so an earlier request can't be taken for the new one.
        const size_t count = game.server().received<MsgStartSpin>().size();
        game.tap("m_BtnSpinStart");
        ASSERT_TRUE(game.waitForRequest(count + 1));
    }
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
    EXPECT_EQ(request.bet, 100);
    // The reels roll for a while before the result comes, as with a slow server.
    game.run(0.5f);
    SlotRun::Spin result;
    result.icons[1] = {3, 3, 3, 3, 3};
    result.lines = {MIDDLE_LINE};
    game.answer(result);
    Stops stops(game);
    stops.watch(5);
    // The way to the icons takes up to half a second, the roll back a little more.
    for (int column = 0; column < 5; ++column) {
        // Each column may rest 0.3 seconds after the one before it: column 0 between 1.5 and 2.3
        // seconds, column 4 between 2.7 and 3.5.
        EXPECT_GT(stops.time[column], 1.5f + 0.3f * column);
        EXPECT_LT(stops.time[column], 2.3f + 0.3f * column);
    }
    // This compares the rows above and below the line too, where the result holds zeros.
    EXPECT_EQ(game.getShownIcons(), result.icons);
    game.run(2.5f);
    EXPECT_EQ(winText(), "500");
    game.savePicture("line_win");
    game.run(8);  // the line is shown again and again
    game.savePicture("post_win");

    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    game.run(3);
    // Leaving must take the room's time lines with it. One that is left under the root would go on
    // running in the lobby and the next theme.
    std::vector<TimeLine*> loops;
    RootTimeLine::getInstance()->getSubTimeLinesByName(loops, "NSlotsProxy");
    EXPECT_TRUE(loops.empty());
    EXPECT_TRUE(game.enterTheme(2));
}

TEST_F(StandardRoomTest, TheCounterCatchesUpWhenAWinIsCutShort) {
    enter();
    const auto* role = HandlerRole::getInstance();
    // Stops in the middle of a payout: the shown coins have begun to rise but are still below the
    // real amount. Without the second check, a payout that had already finished would pass the
    // test without being cut short.
    const auto winUntilTheFirstCoinsArrive = [&] {
        spin();
        const int64_t shown = role->getCoinsForDisplay();
        SlotRun::Spin result;
        result.icons[1] = {3, 3, 3, 3, 3};
        result.lines = {MIDDLE_LINE};
        game.answer(result);
        ASSERT_TRUE(game.waitFor([&] { return role->getCoinsForDisplay() > shown; }, 10));
        ASSERT_LT(role->getCoinsForDisplay(), role->getCoins());
    };
    winUntilTheFirstCoinsArrive();
    game.tap("m_BtnSpinStart");  // without waiting for the rest
    game.run(0.1f);
    EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
    // The tap that cut the win short also began a spin, which has to be answered before the room
    // is idle again.
    game.answer({});
    ASSERT_TRUE(game.waitForIdle(10));

    winUntilTheFirstCoinsArrive();
    // Leaving the room is the other way to cut a win short, and the counter must catch up there
    // too.
    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
}

// The endless spin is a choice of its own panel.
void startAutoSpin(SlotRun& game) {
    PanelAutoSpinSetting::getInstance()->openPanel();
    game.run(1);
    // The event stands in for a tap on the panel's choice, which is why the panel is opened and
    // given a second first.
    PanelAutoSpinSetting::getInstance()->dispatchEvent(
        PanelAutoSpinSetingEvent(PanelAutoSpinSetingEvent::MENU_AUTO_SPIN_SELECTED));
}

TEST_F(StandardRoomTest, AFailedSpinEndsAutoSpinAndNothingElse) {
    enter();
    startAutoSpin(game);
    ASSERT_TRUE(game.waitForRequest(1));
    game.run(0.3f);
    // The refusal comes before the notice, so the spin has already failed when the message box
    // opens.
    game.refuse(3);
    MsgBrokeProtect notice;
    notice.noticeType = 2;
    game.server().send(std::move(notice));
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon", 3));
    game.savePicture("out_of_coins");
    game.tap("m_BtnOk");
    // Time enough for auto spin to ask again if it were still on. The count below must stay at 1.
    game.run(3);
    EXPECT_EQ(game.server().received<MsgStartSpin>().size(), 1u);
    EXPECT_TRUE(game.waitForIdle(1));
    // A spin by hand shows that the refusal has not locked the room.
    spin();
    game.answer({});
    EXPECT_TRUE(game.waitForIdle(5));
}

TEST_F(StandardRoomTest, FreeSpinsComeBeforeTheNextAutoSpin) {
    enter();
    const int64_t coins = HandlerRole::getInstance()->getCoins();
    startAutoSpin(game);
    SlotRun::Spin result;
    // Icon 12 appears three times in the top row, in columns 0, 2 and 4, and freeCount grants the
    // two free spins.
    result.icons = {{{12, 2, 12, 4, 12}, {2, 3, 4, 5, 1}, {3, 4, 5, 1, 2}}};
    result.freeCount = 2;
    ASSERT_TRUE(game.waitForRequest(1));
    game.answer(result);

    std::string counts;
    for (int left : {1, 0}) {
        // The auto spin was request 1, so the free spins are requests 2 and 3, for left at 1 and
        // 0.
        ASSERT_TRUE(game.waitForRequest(3 - left)) << left;
        game.run(1);
        // Read while the spin is still unanswered, so the label shows the count before this spin
        // is taken off: 2, then 1.
        counts += game.getText("m_LblNumFreeSpin") + " ";
        if (left == 1) game.savePicture("free_spins");
        SlotRun::Spin free;
        free.icons[1] = {3, 3, 3, 3, 3};
        free.lines = {MIDDLE_LINE};
        free.freeCount = left;
        // Only the last free spin reports how many were played, which brings up the summary.
        if (left == 0) free.freeSpinsPlayed = 2;
        game.answer(free);
    }
    EXPECT_EQ(counts, "2 1 ");

    ASSERT_TRUE(game.waitForWindow("MsgBoxFreeSpinsAward", 20));
    game.savePicture("free_spin_summary");
    // One auto spin and two free ones. The fourth request must wait until the summary is closed.
    EXPECT_EQ(game.server().received<MsgStartSpin>().size(), 3u);
    game.pressBack();
    EXPECT_TRUE(game.waitForRequest(4));  // auto spin goes on
    // Two free spins at 50'000 each. The expected amount has no bet taken off.
    EXPECT_EQ(HandlerRole::getInstance()->getCoins(), coins + 100'000);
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
    result.lines = {MIDDLE_LINE};
    // The same 75'000 is sent as the line's win and as the big win. Adding both would give
    // 150'000, which the check on the coins below would catch.
    result.lines[0].coins = result.bigWinCoins = 75'000;  // 30 times the bet
    game.answer(result);
    // The pictures are taken 5, 8 and 12 seconds after the answer, one for each show. Changing one
    // wait shifts the later pictures as well.
    game.run(5);
    game.savePicture("big_win");
    game.run(3);
    game.savePicture("super_big_win");
    game.run(4);
    game.savePicture("mega_big_win");
    game.run(8);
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
    // The server leaves both requests unanswered, so each case can send its own replies.
    server.ignore<MsgScatterGameRequestSpin>();
    server.ignore<MsgScatterGameClaimReward>();
    struct {
        int layouts;
        bool isSpinRefused;
        bool isClaimRefused;
        int64_t paid;
    } cases[] = {{3, false, false, 12'500}, {0, true, false, 0}, {3, false, true, 0}, {2, false, false, 12'500}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.layouts);
        const int64_t coins = role->getCoins();
        // The counts at the end of the loop are for one case, so requests from the case before
        // must go.
        server.forgetReceived();
        MsgScatterGameInfo info;
        info.themeId = 1;
        info.spinCount = 3;
        info.bet = 100;
        server.send(std::move(info));
        ASSERT_TRUE(game.waitFor([&] { return !server.received<MsgScatterGameRequestSpin>().empty(); }, 5));
        // Sent with its default values, this message is the refusal. A real grid below has to set
        // result to 0.
        if (c.isSpinRefused) server.send(MsgScatterGameIconInfoRet());
        for (int i = 0; i < c.layouts; ++i) {
            MsgScatterGameIconInfoRet layout;
            layout.result = 0;
            // Marks the last grid that is sent, not the last one announced: with two layouts it is
            // the one at i = 1, although spinCount says 3.
            layout.isLastGrid = i == c.layouts - 1;
            layout.rows = 3;
            layout.columns = 5;
            // One cell in each grid differs: cell 0, 6 or 12. Counted in rows of five, these form
            // a diagonal, so the grids can be told apart.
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
            // The claim comes only after the game has been shown, hence the long limit.
            ASSERT_TRUE(game.waitFor([&] { return !server.received<MsgScatterGameClaimReward>().empty(); }, 60));
            game.savePicture("scatter_game");
            MsgScatterGameClaimRewardRet claim;
            // False becomes 0, which accepts the claim, and true becomes 1, which refuses it.
            claim.result = c.isClaimRefused;
            server.send(std::move(claim));
        }
        // The award box is expected only when something is paid. After a refusal the room must
        // become idle without a key press.
        if (c.paid > 0) {
            ASSERT_TRUE(game.waitForWindow("MsgBoxFreeSpinsAward", 30));
            game.pressBack();
        }
        EXPECT_TRUE(game.waitForIdle(20));
        // Leaves time for a second payment or request to show up before the counts are checked.
        game.run(5);
        EXPECT_EQ(role->getCoins(), coins + c.paid);
        EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
        EXPECT_EQ(server.received<MsgScatterGameRequestSpin>().size(), 1u);
        // At most one, as a refused spin leaves nothing to claim.
        EXPECT_LE(server.received<MsgScatterGameClaimReward>().size(), 1u);
    }
}

TEST_F(StandardRoomTest, NobodyLeavesBeforeTheBonusGame) {
    enter();
    spin();
    SlotRun::Spin result;
    result.bonusGameCount = 1;
    game.answer(result);
    game.run(0.2f);
    // Pressed while the reels still roll, with the bonus game already announced by the answer.
    game.pressBack();
    game.run(10);  // the reels, the icons that light up, the text
    EXPECT_TRUE(game.server().received<MsgLeaveTheme>().empty());
    game.setThemeInfo(0, 0);  // it has been played
    game.run(1);

    // This answers every request to leave, so the second one is refused too. The test needs only
    // its arrival.
    game.server().answer<MsgLeaveTheme>([](Connection& client, MsgLeaveTheme& leave) {
        MsgLeaveThemeReturn refusal;
        refusal.result = 1;
        refusal.themeId = leave.themeId;
        client.send(refusal);
    });
    game.pressBack();
    // Exactly one: the key press made before the bonus game must not have been kept and sent
    // later.
    ASSERT_TRUE(game.waitFor([&] { return game.server().received<MsgLeaveTheme>().size() == 1; }, 2));
    game.run(0.5f);
    spin();  // refused, so the stay goes on
    game.answer({});
    ASSERT_TRUE(game.waitForIdle(5));
    game.pressBack();
    // A second request shows that the first refusal did not leave the room waiting for its way
    // out.
    EXPECT_TRUE(game.waitFor([&] { return game.server().received<MsgLeaveTheme>().size() == 2; }, 2));
}

}  // namespace
