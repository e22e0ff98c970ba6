/*
 * Plays through the coin insurance in the lobby and in a room, by delivering its steps as messages
 * and letting game time pass between them. It watches the notice panel, the insurance button and
 * the displayed coins, which must agree with the balance again however closely the steps follow
 * one another. The delays given to notify() decide what is on screen when the next step arrives.
 */
#include "messages/NoticeMessages.h"
#include "modules/top_bar/PanelInsurance.h"
#include "tests/modules/lobby/GuestInLobby.h"
#include "tests/support/Deliver.h"
#include "tests/support/InsuranceStep.h"

namespace {

struct Insurance : GuestInLobby {
    using enum HandlerAutoGrowingCoin::NOTIFY_TYPE;

    void SetUp() override {
        reachLobby();
        MsgCoinAutoRecoverInit limits;
        limits.curStarLevel = 1;
        // Amounts are in hundredths of what is shown: 500'000 appears as 5,000 and 1'200'000 as
        // 12,000 in the panel's texts.
        limits.curLimit = 500'000;
        limits.nextStarLevel = 2;
        limits.nextLimit = 1'200'000;
        deliver(limits);
    }
    // With 0 seconds the next step arrives before the game has moved on at all.
    void notify(HandlerAutoGrowingCoin::NOTIFY_TYPE type, int64_t coins, float seconds) {
        deliver(makeInsuranceStep(type, coins));
        game.pass(seconds);
    }
    bool isShowing() const { return game.find<PanelInsurance>("m_PanelInsurance")->isShowing(); }
};

TEST_F(Insurance, TellsOfItsStartAndItsEndAndIsAskedInBetween) {
    const int64_t before = role->getCoins();
    // The start is not announced at once: the notice is still absent after 2.5 seconds and there
    // after 4.
    notify(NT_STARTED, 0, 2.5f);
    EXPECT_FALSE(isShowing());
    game.pass(1.5f);
    EXPECT_TRUE(isShowing());
    EXPECT_EQ(game.getText("m_LbRenewStartDes"), "You have fewer than 5,000 Coins left!");
    game.savePicture("insurance_start");

    // The button takes the place of the notice; a tap on it opens the panel again, now with the
    // next limit.
    ASSERT_TRUE(game.waitForWindow("m_BtnInsurance", 5));
    game.tap("m_BtnInsurance");
    game.pass(1);
    EXPECT_TRUE(isShowing());
    EXPECT_EQ(game.getText("m_LbNextLimit"), "12,000");
    game.savePicture("insurance_renewing");
    notify(NT_GRANTED, 100'000, 4);
    EXPECT_FALSE(isShowing());

    notify(NT_OVER, 0, 1);
    EXPECT_TRUE(isShowing() && game.find("m_PanelOverRenew"));
    EXPECT_FALSE(game.find("m_BtnInsurance"));
    game.savePicture("insurance_over");
    EXPECT_EQ(role->getCoinsForDisplay(), before + 100'000);
}

TEST_F(Insurance, HoldsNoCoinsBackWhenItIsOverBeforeItsNotice) {
    const int64_t before = role->getCoins();
    // The insurance is over two seconds after its start, before the notice was due. Notice and
    // button must then stay away, and both grants must reach the display: 100'000 + 50'000.
    notify(NT_STARTED, 0, 1);
    notify(NT_GRANTED, 100'000, 1);
    notify(NT_OVER, 50'000, 3);
    EXPECT_FALSE(isShowing());
    EXPECT_FALSE(game.find("m_BtnInsurance"));
    EXPECT_EQ(role->getCoinsForDisplay(), before + 150'000);
}

TEST_F(Insurance, HoldsNoCoinsBackWhenTwoStepsArriveTogether) {
    notify(NT_STARTED, 0, 5);
    ASSERT_TRUE(game.waitForWindow("m_BtnInsurance", 5));
    // The second grant comes while the first has had no time to be counted up.
    notify(NT_GRANTED, 100'000, 0);
    notify(NT_GRANTED, 50'000, 4);
    EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
}

TEST_F(Insurance, GivesNoWinAwayWhenItStartsOrEnds) {
    const int64_t before = role->getCoins();
    role->setAddCoinsForDisplay(70'000);
    // Neither step brings coins, so the displayed amount has to equal the balance from before
    // after both.
    for (const auto type : {NT_STARTED, NT_OVER}) {
        notify(type, 0, 1);
        EXPECT_EQ(role->getCoinsForDisplay(), before);
    }
}

TEST_F(Insurance, GoesOnInARoomThatIsEnteredUnderItsNotice) {
    // Done before the insurance starts, since a wait of up to 60 seconds would outlast the notice
    // under which the room is to be entered.
    ASSERT_TRUE(game.waitFor([] { return ThemeResMgr::checkThemeResUpToDate(1); }, 60));
    notify(NT_STARTED, 0, 5);
    enterFirstTheme();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
    EXPECT_TRUE(game.waitForWindow("m_BtnInsurance", 5));
    EXPECT_FALSE(isShowing());
    notify(NT_GRANTED, 100'000, 4);
    EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
}

}  // namespace
