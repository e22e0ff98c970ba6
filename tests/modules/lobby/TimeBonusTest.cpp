/*
 * Plays the server's part for the time bonus and its wheel and checks that the coins a player owns
 * and the coins he sees agree in the end. The fixture silences the server's own answers to a claim
 * and a spin, so a test decides when an answer comes and what it holds. A bonus is offered first,
 * then a button is tapped, then the answer is delivered. Coins that are owned but not yet
 * displayed count as held, and they must be back at zero once a prize is claimed or given up.
 */
#include <gmock/gmock.h>

#include "app/ReelHarbor.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/lobby/time_bonus/BonusEvent.h"
#include "modules/lobby/time_bonus/HandlerTimeBonus.h"
#include "tests/modules/lobby/GuestInLobby.h"
#include "tests/support/Deliver.h"

namespace {

struct TimeBonus : GuestInLobby {
    static constexpr int64_t BASE = 100'000;

    // The test answers in the server's place.
    void offer(int claimedCount, int remainSeconds = 0) {
        // An empty handler keeps the server from answering, yet received() still counts the
        // request.
        game.server().answer<MsgTimeBonusClaim>([](Connection&, MsgTimeBonusClaim&) {});
        game.server().answer<MsgTimeBonusSpinWheel>([](Connection&, MsgTimeBonusSpinWheel&) {});
        MsgTimeBonusInit init;
        init.claimedCount = claimedCount;
        init.maxClaimCount = 5;
        init.remainSeconds = remainSeconds;
        // The rates differ from each other, so a stop at the wrong sector can't show the right
        // rate.
        init.wheelRates = {2, 3, 5, 7, 11, 13, 17, 19};
        deliver(init);
        tellBase(BASE);
    }
    void spinWheel() {
        // With four of the five claims used, the last one is the wheel.
        offer(4);
        game.tap("m_Btn_MegaBonus");
        game.tap("PanelFortuneWheel/m_BtnSpin");
    }
    static void tellBase(int64_t coins) {
        MsgTimeBonusWheelInfo info;
        info.bonusCoins = coins;
        deliver(info);
    }
    static void answerSpin(int result, int sector, int rate) {
        MsgTimeBonusSpinWheelReturn answer;
        answer.result = result;
        answer.slotIndex = sector;
        answer.wheelCoins = BASE * rate;
        // A refusal leaves the count at 4 with no time to wait, so the wheel stays on offer. A
        // success begins a new round at 0 with 100 seconds to go.
        answer.claimedCount = result ? 4 : 0;
        answer.remainSeconds = result ? 0 : 100;
        deliver(answer);
    }
    int64_t getHeldCoins() const { return role->getCoins() - role->getCoinsForDisplay(); }
};

TEST_F(TimeBonus, IsClaimedOnceWhenItsTimeHasCome) {
    offer(1, 3);
    EXPECT_EQ(game.getText("m_LblRemainTime"), "00:00:03");
    EXPECT_FALSE(game.find("m_Btn_NormalBonus"));
    ASSERT_TRUE(game.waitForWindow("m_Btn_NormalBonus", 30));

    const int64_t before = role->getCoins();
    game.tap("m_Btn_NormalBonus");
    // The second tap must not send another claim. The coins are credited although no answer has
    // come yet.
    game.tap("m_Btn_NormalBonus");
    game.pass(5);
    EXPECT_EQ(game.server().received<MsgTimeBonusClaim>().size(), 1U);
    EXPECT_EQ(role->getCoins(), before + BASE);
    EXPECT_EQ(getHeldCoins(), 0);

    MsgTimeBonusClaimReturn answer;
    answer.coins = BASE;
    answer.claimedCount = 2;
    answer.remainSeconds = 2 * 3600 + 30;
    deliver(answer);
    ASSERT_TRUE(game.waitForWindow("m_LblRemainTime", 5));
    // 7230 seconds are 02:00:30. The clock runs on while the window is awaited, so the seconds are
    // left open.
    EXPECT_TRUE(game.getText("m_LblRemainTime").starts_with("02:00:"));
}

TEST_F(TimeBonus, AnEventRaisesItToTheCent) {
    MsgEventDetailInfo events;
    events.events = {{HandlerEventsModule::ET_COUNTDOWN_AWARD, 0, 600, 15}};
    deliver(events);
    // The 15 counts as per cent: 25'000 * 1.15 = 28'750.
    EXPECT_EQ(BonusEvent::multiply(25'000), 28'750);
}

TEST_F(TimeBonus, TheWheelStopsWhereTheServerSaysAndKeepsItsPrizeUntilItIsClaimed) {
    // The first sector, one in between and the last, with the rates that offer() gave them.
    for (const auto& [sector, rate] : {std::pair{0, 2}, {3, 7}, {7, 19}}) {
        const int64_t before = role->getCoins();
        spinWheel();
        EXPECT_FALSE(Finger::canPress("PanelFortuneWheel/m_BtnSpin"));
        answerSpin(0, sector, rate);
        game.pass(1);
        // One press of the back key falls into the turning and one comes later; neither may close
        // the wheel or lose the prize.
        game.pressBack();
        game.pass(5);
        game.pressBack();
        EXPECT_EQ(game.getText("m_Lbl_BonusRate"), std::to_string(rate));
        // The prize is owned by now, but the display leaves it out until the claim.
        EXPECT_EQ(getHeldCoins(), BASE * rate);
        game.tap("m_Btn_Claim");
        game.pass(5);
        EXPECT_EQ(role->getCoins(), before + BASE * rate);
        EXPECT_EQ(getHeldCoins(), 0);
    }
}

TEST_F(TimeBonus, TheWheelLetsThePlayerGoWhenNothingComesOfIt) {
    const int64_t before = role->getCoins();
    spinWheel();
    answerSpin(1, 0, 0);
    game.tap("m_Btn_Claim");
    EXPECT_TRUE(game.find("m_Btn_MegaBonus"));
    EXPECT_EQ(role->getCoins(), before);

    spinWheel();
    // The wheel is closed before its answer comes, so no claim will release the prize: it has to
    // be credited and displayed at once.
    game.pressBack();
    answerSpin(0, 1, 3);  // too late to be seen
    EXPECT_TRUE(game.find("m_Pic_CountDown"));
    EXPECT_EQ(role->getCoins(), before + 3 * BASE);
    EXPECT_EQ(getHeldCoins(), 0);

    spinWheel();
    answerSpin(0, 1, 3);
    // The prize is still held when the game starts over, and must not stay hidden from the next
    // session.
    ReelHarbor::restartGame(0, false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOADING, 5));
    reachLobby();
    EXPECT_TRUE(game.find("m_Btn_NormalBonus"));
    EXPECT_EQ(getHeldCoins(), 0);
}

TEST_F(TimeBonus, AHigherBonusThatIsToldBeforeTheAnswerDisturbsNothing) {
    offer(1);
    game.tap("m_Btn_NormalBonus");
    // The tap reckoned with 100'000 and now the base is 200'000. The wheel below likewise pays
    // 300'000, three times the older base. Neither difference may raise an assertion.
    tellBase(2 * BASE);
    deliver(MsgTimeBonusClaimReturn());
    spinWheel();
    tellBase(2 * BASE);
    answerSpin(0, 1, 3);
    EXPECT_THAT(game.assertBoxes, testing::IsEmpty());
}

}  // namespace
