/*
 * Tests the top bar's coins, experience and buff display, mostly on a bare screen with messages
 * delivered by hand, and at the end its buttons in the lobby. The fixture logs in a player with
 * round numbers, and the tests change them through messages and compare labels and bar widths at
 * chosen moments. Coins and experience are kept in hundredths of what the labels show. Many
 * expectations depend on animation time, so the order and length of the runs matter.
 */
#include <gtest/gtest.h>

#include "messages/ItemMessages.h"
#include "messages/RoleMessages.h"
#include "modules/boost/HandlerBuff.h"
#include "modules/top_bar/PanelLevelInfo.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "modules/top_bar/PictureCoin.h"
#include "modules/top_bar/ProgressBarExp.h"
#include "tests/modules/lobby/LobbyFixture.h"
#include "tests/support/Deliver.h"
#include "tests/support/InsuranceStep.h"
#include "ui/controls/Label.h"
#include "ui/UiSystem.h"

namespace {

struct TopBar : testing::Test {
    TopBar() {
        EXPECT_TRUE(bar->initialize());
        HandlerBuff::getInstance()->reset();
        HandlerRole::getInstance()->reset();  // as every login does
        auto* screen = UiSystem::getInstance()->getCurrentScreen();
        screen->addChild(bar->getLevelInfoPanel());
        screen->addChild(bar);
        MsgInitPlayerInfo player;
        player.coins = 100'000;
        player.gems = 320;
        player.level = 7;
        // Puts the bar at one half: (150'000 - 100'000) / (200'000 - 100'000).
        player.exp = 150'000;
        player.maxExp = 200'000;
        player.preMaxExp = 100'000;
        deliver(player);
    }

    // The experience values are running totals, not counted from the start of the level. buffPart
    // is already contained in exp.
    void gainExp(int level, int64_t exp, int64_t maxExp, int64_t preMaxExp, int64_t buffPart = 0) {
        MsgNotifyPlayerLevelup message;
        message.level = level;
        message.exp = exp;
        message.maxExp = maxExp;
        message.preMaxExp = preMaxExp;
        message.buffAddExp = buffPart;
        deliver(message);
    }
    void startBuff(int seconds, int percent) {
        MsgDoubleBuff message;
        message.remainSeconds = seconds;
        message.expAddRatePercent = percent;
        deliver(message);
    }
    // What the label says, which is a hundredth of the coins and may lag behind the balance during
    // a count.
    int64_t getShownCoins() { return game.getNumber("m_LblCoins"); }

    GameRun game;
    PanelTopPalette* bar = PanelTopPalette::getInstance();
};

}  // namespace

TEST_F(TopBar, CountsWhatTheInsuranceRefillsToTheLastCoin) {
    // Shown as 1'234'567'890'123, while a float holds whole numbers exactly only up to 16'777'216.
    // A count done in floats would miss the last digits.
    constexpr int64_t GRANTED = 123'456'789'012'300;  // more than a float can count
    auto* role = HandlerRole::getInstance();
    bar->startGrowCoinsAction();
    deliver(makeInsuranceStep(HandlerAutoGrowingCoin::NT_GRANTED, GRANTED));
    // Holds the granted coins back from the label, which therefore starts at the balance less the
    // grant.
    role->setAddCoinsForDisplay(GRANTED);
    const int64_t balance = role->getCoins() / 100;
    const int64_t before = getShownCoins();
    EXPECT_EQ(before, balance - GRANTED / 100);

    bar->growingCoinsAction();
    // After 0.7 seconds the number has not moved yet, after 1.2 it is on its way, and after 2.2 it
    // must equal the balance to the last digit.
    game.run(0.7f);
    EXPECT_EQ(getShownCoins(), before);
    bar->endGrowCoinsAction(false);  // waits for the coins on their way
    EXPECT_NE(game.find("m_LbGrowActCoins"), nullptr);
    game.run(0.5f);
    EXPECT_GT(getShownCoins(), before);
    EXPECT_LT(getShownCoins(), balance);
    EXPECT_EQ(game.find("m_BtnInsurance"), nullptr);
    game.run(1);
    EXPECT_EQ(getShownCoins(), balance);
}

TEST_F(TopBar, ShowsTheBalanceHoweverAStepEnds) {
    auto* role = HandlerRole::getInstance();
    deliver(makeInsuranceStep(HandlerAutoGrowingCoin::NT_GRANTED, 50'000));
    role->setAddCoinsForDisplay(50'000);
    bar->growingCoinsAction();
    game.run(0.2f);
    // True ends the count at once, 0.2 seconds in, and the label jumps to the balance.
    bar->endGrowCoinsAction(true);
    EXPECT_EQ(getShownCoins(), role->getCoins() / 100);
}

TEST_F(TopBar, ShowsNoDebtWhenTheBalanceFallsDuringACount) {
    // With 50'000 held back and a balance of 20'000 the difference would be -30'000; the label
    // stops at 0.
    HandlerRole::getInstance()->setAddCoinsForDisplay(50'000);
    MsgUpdatePlayerInfo poorer;
    poorer.coins = 20'000;
    deliver(poorer);
    EXPECT_EQ(game.getText("m_LblCoins"), "0");
}

TEST_F(TopBar, HintsOnlyAtCoinsThatCome) {
    auto* coin = game.find<PictureCoin>("m_PicCoin");
    ASSERT_NE(coin, nullptr);
    game.run(1);
    // From 100'000 down to 90'000 gives no pulse. 95'000 does, although it is below the first
    // balance, because it is compared with the last one.
    for (const auto& [coins, hints] : {std::pair{90'000, false}, {95'000, true}}) {
        MsgUpdatePlayerInfo message;
        message.coins = coins;
        deliver(message);
        EXPECT_EQ(coin->getPulse() > 1, hints) << coins;
        // Lets the pulse die down before the next case.
        game.run(1);
    }
}

TEST_F(TopBar, FillsDrainsAndFillsAgainAtALevelUp) {
    auto* exp = game.find<ProgressBarExp>("m_ExpProgressBar");
    ASSERT_NE(exp, nullptr);
    const float full = exp->getSize().width;
    EXPECT_EQ(exp->getShownWidth(), full / 2);  // at once after the login

    // The new level runs from 200'000 to 300'000, so 225'000 is a quarter of the bar.
    gainExp(8, 225'000, 300'000, 200'000);
    EXPECT_EQ(game.getText("m_LblLevel"), "8");
    // The bar fills at 80 units per second and drains at 200. It goes from a half to full, down to
    // empty and up to a quarter, and each expectation looks at the middle of one leg: 3/4, 1/2 and
    // 1/8.
    const float fills = full / 2 / 80, drains = full / 200, fillsAgain = full / 4 / 80;
    game.run(fills / 2);
    EXPECT_NEAR(exp->getShownWidth(), full * 0.75f, 3);
    game.run(fills / 2 + drains / 2);
    EXPECT_NEAR(exp->getShownWidth(), full / 2, 8);
    game.run(drains / 2 + fillsAgain / 2);
    EXPECT_NEAR(exp->getShownWidth(), full / 8, 8);
    game.run(fillsAgain);
    EXPECT_EQ(exp->getShownWidth(), full / 4);

    // Full is full, until the next level begins.
    gainExp(8, 300'000, 300'000, 200'000);
    // Time enough for any draining to show, but reaching the maximum without a new level must
    // leave the bar full.
    game.run(10);
    EXPECT_EQ(exp->getShownWidth(), full);
}

TEST_F(TopBar, SlidesOutWhatTheLevelBringsForAWhile) {
    MsgRewardBetInfo info;
    // Shown as 5,000.5: a fraction is kept and its trailing zero dropped.
    info.maxBet = 500'050;
    deliver(info);
    game.tap("m_BtnExp");
    game.run(0.6f);
    EXPECT_TRUE(bar->getLevelInfoPanel()->isShowing());
    EXPECT_EQ(game.getText("m_LbMaxBet"), "5,000.5");
    game.run(3);
    EXPECT_FALSE(bar->getLevelInfoPanel()->isShowing());
}

TEST_F(TopBar, TellsHowMuchMoreExperienceTheBuffBrings) {
    // The percentage comes on top of the normal experience, so 100 gives 2x and 25 gives 1.25x.
    // 3723 seconds are 1 hour, 2 minutes and 3 seconds.
    struct {
        int percent;
        const char* text;
    } cases[] = {{100, "2x XP buff"}, {50, "1.5x XP buff"}, {25, "1.25x XP buff"}};
    for (auto& c : cases) {
        startBuff(3723, c.percent);
        EXPECT_EQ(game.getText("m_LblBuff"), c.text);
        EXPECT_EQ(game.getText("m_LblExpWhenBuff"), "01:02:03 Left");
    }
}

TEST_F(TopBar, AlternatesBetweenExperienceAndBuffWhileCoinsGrow) {
    deliver(makeInsuranceStep(HandlerAutoGrowingCoin::NT_GRANTED));
    bar->startGrowCoinsAction();
    startBuff(25, 25);
    // The label first leaves out the buff's part, (160'000 - 5'000) / 100 = 1550, and reaches 1600
    // once that part has been added.
    gainExp(7, 160'000, 200'000, 100'000, 5'000);
    EXPECT_EQ(game.getText("m_LblExp"), "1550 / 2000");  // the buff's part follows
    game.run(1.2f);
    EXPECT_EQ(game.getText("m_LblExp"), "1600 / 2000");
    // Seconds since the experience came. The cases give absolute times, so the loop runs the
    // difference: 6.3 seconds to the first, then 5.
    float now = 1.2f;
    struct {
        float at;
        bool showsBuff;
        const char* countDown;
    } cases[] = {
        {7.5f, false, "00:00:53"}, {12.5f, true, "00:00:48"}, {17.5f, false, "00:00:43"}, {27, false, "00:00:33"}};
    for (auto& c : cases) {
        game.run(c.at - now);
        now = c.at;
        // The two labels take turns, so exactly one of them may be found. At 27 the buff's 25
        // seconds have passed and experience is back.
        EXPECT_EQ(game.find("m_LblBuff") != nullptr, c.showsBuff) << c.at;
        EXPECT_EQ(game.find("m_LblExp") == nullptr, c.showsBuff) << c.at;
        EXPECT_EQ(game.getText("m_LbCountDown"), c.countDown);
    }
    // The buff is over.
    EXPECT_NE(game.find("m_ExpProgressBar"), nullptr);
}

struct TopBarInLobby : LobbyFixture {};

TEST_F(TopBarInLobby, HasTheButtonsOfTheLobby) {
    // The themes are told before the lobby is entered.
    tellThemes({theme(1)});
    enterLobby();
    for (const char* id : {"m_BtnNew", "m_BtnEvents", "m_BtnMall", "m_BtnSetting"}) EXPECT_NE(game.find(id), nullptr);
    EXPECT_EQ(game.find("m_BtnLobby"), nullptr);
    game.tap("m_BtnMall");
    // The tap needs a step of the game to take effect. The mall then opens as a sub scene.
    game.step();
    EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), SceneMgr::SCENE_MALL);
}
