/*
 * Plays spins with boosts against the test server and compares what the client shows with what the
 * server holds. A boost is chosen in the panel, accepted by the server, used up by spins and
 * dropped when it runs out, when the room is left or when the server refuses. Several tests hold
 * back, swallow or refuse the server's answers to put these steps in an awkward order. The
 * fixture's helpers do the giving, choosing and spinning, and most wins are counted in TOTAL_BET.
 */
#include <gtest/gtest.h>

#include "app/ReelHarbor.h"
#include "modules/boost/PanelBoostMainNew.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/item/HandlerItem.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/mise/AnswerWatch.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "server/economy/Bag.h"
#include "tests/support/RefuseWith.h"
#include "tests/support/SlotRun.h"

namespace {

constexpr const char* COUNT = "m_BtnBoost/m_LblBoostCount";
constexpr const char* DOUBLE = "m_TgbBoostItem0";
constexpr const char* WILD = "m_TgbBoostItem2";
// The bet of one spin in the themes used here. A win of 2 bets with the double boost is 4 * 2500 =
// 10,000.
constexpr int64_t TOTAL_BET = 2500;

struct Boosts : testing::Test {
    // The item is given on the server; the half second lets the news reach the client's own count.
    void give(int32_t itemId, int32_t count) {
        game.server().forEachPlayer([=](Player& player) { giveItem(player, itemId, count); });
        game.run(0.5f);
    }
    // The first pause lets the panel open before the toggle is tapped, the second lets the choice
    // reach the server unless its answers are held.
    void choose(const char* toggle) {
        game.tap("m_BtnBoostArrow");
        game.run(0.8f);
        game.tap(toggle);
        game.run(0.8f);
    }
    // The outcome has to be set before the button is pressed. A failed assertion here leaves this
    // helper but not the test that called it.
    void spin(const NextSpin& next) {
        game.server().nextSpin(next);
        ASSERT_TRUE(game.pressSpin());
        game.run(0.5f);
    }
    // Once the game is idle, ten more seconds let the coin display finish counting, so it must
    // then equal the server's account.
    void expectTheServersCoins() {
        ASSERT_TRUE(game.waitForIdle(90));
        game.pass(10);
        const auto* role = HandlerRole::getInstance();
        EXPECT_EQ(role->getCoinsForDisplay(), game.server().accountOf(role->getOrvId()).coins);
    }
    static int getSelected() { return PanelBoostMainNew::getInstance()->getSelectedItem(); }

    SlotRun game;
    HandlerItem* items = HandlerItem::getInstance();
};

TEST_F(Boosts, CountUntilTheReelsShowThemAndEndWhenTooFewAreLeft) {
    give(ITEM_DOUBLE, 3);
    ASSERT_TRUE(game.enterTheme(2));
    // Theme 2 takes 2 boosts a spin. From 3 the first spin leaves 1, which is too few for another,
    // so the choice ends by itself.
    choose(DOUBLE);
    EXPECT_EQ(game.getText("MsgBoxCommon/m_LblMessage"), "Spins in this machine will use up 2 Boosts. Continue?");
    game.tap("MsgBoxCommon/m_BtnNo");
    game.run(1);
    EXPECT_EQ(getSelected(), 0);
    choose(DOUBLE);
    // The box is ticked before Yes, which is why the choice further down asks nothing.
    game.tap("MsgBoxCommon/m_TgbCheckBox");
    game.tap("MsgBoxCommon/m_BtnYes");
    game.run(1);

    spin({.winTimesBet = 2});
    EXPECT_EQ(HandlerGame::getInstance()->getAddCoins(), 4 * TOTAL_BET);
    EXPECT_EQ(items->getItemNum(ITEM_DOUBLE), 1);
    // The item count has dropped to 1 already, but the label keeps 3 while the reels turn.
    EXPECT_EQ(game.getText(COUNT), "3");
    expectTheServersCoins();
    EXPECT_EQ(getSelected(), 0);

    give(ITEM_DOUBLE, 5);
    spin({.winTimesBet = 2});
    EXPECT_EQ(items->getItemNum(ITEM_DOUBLE), 6) << "nothing is chosen";
    expectTheServersCoins();

    choose(DOUBLE);
    EXPECT_FALSE(Finger::isBoxOpen()) << "he wanted no more questions";
    // The paid spin takes 2 of the 6 boosts and the free spin after it none, so 4 must remain.
    spin({.freeSpins = 1});
    game.server().nextSpin({});
    ASSERT_TRUE(game.waitFor([] { return getSelected() == 0; }, 20)) << "free spins take no boost";
    game.pass(10);
    EXPECT_EQ(items->getItemNum(ITEM_DOUBLE), 4);
}

TEST_F(Boosts, AreNeverInUseUnseen) {
    give(ITEM_DOUBLE, 5);
    give(ITEM_EXTRA_WILD, 5);
    ASSERT_TRUE(game.enterTheme(1));
    // Both the choice and its cancelling are made while answers are held, so the acceptance
    // arrives when the player no longer wants the boost.
    game.server().holdAnswers(true);
    choose(DOUBLE);
    game.tap("m_BtnBoost");
    game.server().holdAnswers(false);
    game.run(1.5f);
    EXPECT_EQ(items->getSpinAssItemInUse(), 0) << "cancelled before the server had accepted it";

    game.tap(WILD);
    game.run(1);
    spin({});
    EXPECT_TRUE(HandlerGame::getInstance()->isItemSpeci());
    expectTheServersCoins();
    EXPECT_EQ(game.getText(COUNT), "4");

    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 10));
    ASSERT_TRUE(game.enterTheme(1));
    game.run(1);
    EXPECT_EQ(getSelected(), 0) << "another theme may take more";

    choose(WILD);
    // The cancelling is still unanswered when the game restarts. Neither the choice nor the item
    // in use may survive into the next login.
    game.server().holdAnswers(true);
    game.tap("m_BtnBoost");
    ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 60));
    ASSERT_TRUE(game.enterTheme(1));
    game.run(1);
    EXPECT_EQ(getSelected(), 0);
    EXPECT_EQ(items->getSpinAssItemInUse(), 0);

    choose(WILD);
    EXPECT_EQ(items->getSpinAssItemInUse(), ITEM_EXTRA_WILD);
    // The wild boost is in use when the server refuses the double one. The client must end with no
    // boost, not fall back to the wild one.
    game.server().answer<MsgItemUseReq>(refuseWith<MsgItemUseAck>());
    choose(DOUBLE);
    game.run(1);
    EXPECT_EQ(getSelected(), 0);
    EXPECT_EQ(items->getSpinAssItemInUse(), 0) << "the one before the refused one";
}

TEST_F(Boosts, AreAskedForAgainWhenNobodyAnswered) {
    give(ITEM_EXTRA_WILD, 5);
    ASSERT_TRUE(game.enterTheme(1));
    // The handler swallows a single request without answering. The first spin therefore runs
    // without the boost; once PATIENCE has passed the client asks again, and the third spin must
    // have it. What the second one uses isn't checked.
    game.server().answerOnce<MsgItemUseReq>([](Connection&, auto&) {});
    choose(WILD);
    spin({});
    EXPECT_FALSE(HandlerGame::getInstance()->isItemSpeci());
    game.pass(AnswerWatch::PATIENCE);
    spin({});
    ASSERT_TRUE(game.waitForIdle(90));
    EXPECT_EQ(items->getSpinAssItemInUse(), ITEM_EXTRA_WILD) << "he is still in his room";
    spin({});
    EXPECT_TRUE(HandlerGame::getInstance()->isItemSpeci());
}

TEST_F(Boosts, ShowHowManyAreLeftWhenTheSpinOvertookTheServersAnswer) {
    give(ITEM_DOUBLE, 2);
    ASSERT_TRUE(game.enterTheme(1));
    // The answers to the choice and to the spin are released together. The win must still be
    // doubled and the label must go from 2 to 1.
    game.server().holdAnswers(true);
    choose(DOUBLE);
    spin({.winTimesBet = 2});
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitFor([] { return HandlerGame::getInstance()->getAddCoins() > 0; }, 10));
    EXPECT_EQ(HandlerGame::getInstance()->getAddCoins(), 4 * TOTAL_BET);
    expectTheServersCoins();
    EXPECT_EQ(game.getText(COUNT), "1");
}

TEST_F(Boosts, LeaveTheJackpotAsThePayTableHasIt) {
    give(ITEM_DOUBLE, 5);
    ASSERT_TRUE(game.enterTheme(1));
    const auto* jackpots = HandlerJackpot::getInstance();
    const int64_t pool = jackpots->getThemeJackpotFromThemeId(1);
    spin({.winTimesBet = 1});
    // An ordinary spin feeds the pool, so it must have grown before the boosted jackpot is tried.
    EXPECT_GT(jackpots->getThemeJackpotFromThemeId(1), pool);
    expectTheServersCoins();

    choose(DOUBLE);
    const int64_t coins = HandlerRole::getInstance()->getCoins();
    // Three equal symbols at the left of the top row give a line win besides the jackpot. The
    // jackpot must stay at JACKPOT_MULTIPLE bets although the double boost is chosen.
    constexpr SlotTheme::Grid WIN_ON_TOP = {{{10, 10, 10, 1, 1}, {2, 5, 2, 2, 2}, {3, 6, 3, 3, 3}}};
    spin({.grid = WIN_ON_TOP, .isJackpot = true});
    EXPECT_GT(HandlerGame::getInstance()->getAddCoins(), 0);
    // So far the display has lost the bet and gained nothing: the coins are shown when the reels
    // have stopped.
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), coins - TOTAL_BET) << "both wins are held back";
    EXPECT_TRUE(HandlerGame::getInstance()->isJackpotWin());
    EXPECT_EQ(jackpots->getJackpotRewardCoins(), SlotTheme::JACKPOT_MULTIPLE * TOTAL_BET);
    EXPECT_FALSE(game.find("m_PicLastOwner")) << "the reels still turn";
    expectTheServersCoins();
    EXPECT_TRUE(game.find("m_PicLastOwner"));
    EXPECT_EQ(game.getText("m_PaneJackpotBBS/m_LbCoins"), "1,000");

    spin({.freeSpins = 1});
    // This outcome is for the free spin, so the jackpot falls inside the free round and its coins
    // must still agree at the end.
    game.server().nextSpin({.isJackpot = true});
    ASSERT_TRUE(game.waitForWindow("MsgBoxFreeSpinsAward", 90));
    game.pressBack();
    expectTheServersCoins();
}

}  // namespace
