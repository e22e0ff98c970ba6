/*
 * Checks the gifts for finished tournament rounds and the prize wheel. The gift test lets the test
 * server answer a real claim, then overwrites the gift list by message to see how the box and the
 * lobby count follow. The wheel tests silence the server's spin answer and send their own through
 * tellSpin, after openWheel has offered a spin and started it. They check where the disc stops,
 * when the prize is announced and that no box stays open.
 */
#include <gmock/gmock.h>

#include "app/ReelHarbor.h"
#include "modules/billboard/HandlerTournament.h"
#include "modules/earn_coins/MsgBoxMixedBonus.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "server/economy/Bag.h"
#include "server/tournaments/RoundGifts.h"
#include "tests/support/Deliver.h"
#include "tests/support/SlotRun.h"

using testing::HasSubstr;

namespace {

// Leaves the wheel waiting for the server's answer. The back press must not close the box, or
// there would be no spin button left to tap.
void openWheel(GameRun& game) {
    deliver<MsgTournamentGiftRet>([](auto& gift) { gift.wheelSpins = 1; });
    game.run(0.5F);
    game.pressBack();  // his prize would be gone
    game.tap("m_BtnSpin");
}

void tellSpin(int result, int slot) {
    MsgTournamentWheelSpinRet spin;
    spin.result = static_cast<int8_t>(result);
    spin.slotIndex = slot;
    spin.itemId = ITEM_COINS;
    spin.amount = 150;
    deliver(spin);
}

}  // namespace

TEST(TournamentBonus, OffersTheFirstOpenStepOnceItsRoundsArePlayed) {
    SlotRun game;
    {
        // The account belongs to the server, so it is changed under the server's lock; the inner
        // block releases the lock before the game needs an answer.
        const auto guard = game.server().lock();
        countFinishedRound(game.server().accountOf(HandlerRole::getInstance()->getOrvId()));
    }
    MsgBoxMixedBonus::getInstance()->showMsgBoxMixedBonus(0);
    ASSERT_TRUE(game.waitForWindow("m_PanelStep0/m_BtnClaim", 5));
    game.run(0.5F);
    // With the answer held back the claim stays pending, long enough to see that the button can't
    // be pressed a second time.
    game.server().holdAnswers(true);
    game.tap("m_BtnClaim");
    EXPECT_FALSE(Finger::canPress("m_BtnClaim"));
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon", 5));
    EXPECT_EQ(game.getText("m_LblMessage"), "You have finished 1 Tournament.\nYou get the reward:\n$500 Coins");
    game.run(0.5F);
    game.tap("MsgBoxCommon/m_BtnOk");
    EXPECT_TRUE(game.find("m_PanelStep0/m_PictOver") && !game.find("m_BtnClaim"));
    EXPECT_EQ(game.getText("m_PanelStep1/m_LblCount"), "2 ROUNDS\nTO WIN");

    deliver<MsgTournamentGiftInfoRet>([](auto& info) { info.gifts.assign(7, {1, 1, 1, 99'999'999'900}); });
    EXPECT_TRUE(game.find("m_PanelStep4/m_PictOver"));

    // The lobby doesn't promise the next player what this one could claim.
    deliver<MsgTournamentGiftInfoRet>([](auto& info) { info.gifts.assign(5, {1, 0, 0, 100}); });
    game.pressBack();
    EXPECT_EQ(game.getText("m_LbEarnCoinsNum"), "5");
    ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 30));
    EXPECT_EQ(game.getText("m_LbEarnCoinsNum"), "");
    // Without an answer to the new request the box knows no gifts, so it must show neither a claim
    // button nor amounts from the session before.
    game.server().ignore<MsgTournamentGiftInfo>();
    MsgBoxMixedBonus::getInstance()->showMsgBoxMixedBonus(0);
    EXPECT_FALSE(game.find("m_BtnClaim") || game.find("m_LblNumTournament"));
    EXPECT_EQ(game.getText("m_PanelStep0/m_LblCoin"), "");
}

TEST(TournamentWheel, StopsOnTheServersSlot) {
    SlotRun game;
    game.server().ignore<MsgTournamentWheelSpin>();
    openWheel(game);
    tellSpin(0, 14);
    const IWindow* disc = game.find("m_PicWheel");
    // Back is pressed in each frame for 5.4 seconds, and the angle must still grow from frame to
    // frame.
    for (float passed = 0; passed < 5.4F; passed += GameRun::FRAME) {
        const float before = disc->getRotation();
        game.pressBack();  // not while it turns
        ASSERT_GT(disc->getRotation(), before);
    }
    game.run(7.7F);
    // The disc has 15 slots of 24 degrees. Four full turns and slot 14 make 4 * 360 + 14 * 24 =
    // 1776 degrees; the tolerance of 9.6 is less than half a slot, so a neighbour can't pass.
    EXPECT_NEAR(disc->getRotation() * 180 / 3.14F, 1776, 9.6F);
    EXPECT_TRUE(game.find("m_PicWheel"));
    game.run(0.3F);
    EXPECT_FALSE(game.find("m_PicWheel"));
    EXPECT_THAT(game.getText("m_LblMessage"), HasSubstr("$150 Coins"));
}

TEST(TournamentWheel, NeverLocksThePlayerIn) {
    SlotRun game;
    game.server().ignore<MsgTournamentWheelSpin>();
    // The cases run one after another in the same game, so each must leave the wheel ready to be
    // opened again. isAnnounced tells whether the prize box has to appear: a granted prize is
    // announced even if the player left early or the slot doesn't exist (15 is one past the last),
    // but not after a new login.
    const struct {
        const char* what;
        std::function<void()> happen;
        bool isAnnounced;
    } cases[] = {
        {"refused", [] { tellSpin(1, 0); }, false},
        {"no answer", [&] { game.pressBack(); }, false},
        {"a late answer", [&] { game.pressBack(), tellSpin(0, 3); }, true},
        {"no such slot", [] { tellSpin(0, 15); }, true},
        {"left during the win", [&] { tellSpin(0, 0), game.run(6), game.pressBack(); }, true},
        {"a new login",
         [&] {
             tellSpin(0, 0);
             game.run(1);
             ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
             game.waitForScene(SceneMgr::SCENE_LOBBY, 30);
         },
         false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        openWheel(game);
        c.happen();
        game.run(0.5F);
        if (c.isAnnounced) {
            EXPECT_THAT(game.getText("m_LblMessage"), HasSubstr("$150 Coins"));
            game.tap("m_BtnOk");
        }
        EXPECT_FALSE(Finger::isBoxOpen());
        // A full turn with its pause takes less than 14 seconds, so a prize box that was still due
        // from an abandoned spin would have opened by now.
        game.pass(14);
        EXPECT_FALSE(Finger::isBoxOpen());
    }
}
