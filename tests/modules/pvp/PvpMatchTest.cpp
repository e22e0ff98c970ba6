/*
 * Plays PvP matches from the lobby to the result box, against a test server. Most tests buy in,
 * wait for the match's spin button and then disturb the match: by leaving, by restarting the game,
 * or by an end that tellEnd sends at an awkward moment. Three amounts are kept apart throughout:
 * the coins of the account, which pay the buy-in, the credits of the match, which pay its spins,
 * and the score, which the wins raise.
 */
#include "app/ReelHarbor.h"
#include "messages/GiftMessages.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/sound/SoundMgr.h"
#include "server/Spins.h"
#include "tests/modules/pvp/CompetitionRun.h"
#include "tests/support/Deliver.h"
#include "utils/PlatformUtil.h"

namespace {

// This button belongs to the PvP bar, so being able to press it shows that the match room is
// ready.
constexpr const char* SPIN = "m_BtnPvpMaxBet";
constexpr int64_t BUY_IN = 100'000;

class PvpMatchTest : public testing::Test, public CompetitionRun {
  protected:
    void chooseFirstRoom() {
        PanelLobby::getInstance()->quickPvpEntrance();
        run(1);
        tapWhenReady("m_Scr_Themes/m_Btn_Template");
        run(0.5f);
    }
    // Choosing a room only opens the dialog. The entry is asked for by its button.
    void buyIn() {
        chooseFirstRoom();
        tapWhenReady("MsgBoxEnterPvpTheme/m_Btn_PlayNow");
    }
    // Changes the balance on the server and has it sent to the game. The short run gives the
    // message time to arrive.
    void setCoins(int64_t coins) {
        withPlayer([coins](Player& player) {
            player.account.coins = coins;
            updateCoins(player);
        });
        run(0.1f);
    }
    bool waitForSpinButton() {
        return waitFor([] { return Finger::canPress(SPIN); }, 30);
    }
    void closeResult() {
        ASSERT_TRUE(waitForWindow("MsgBoxPvpResult", 5));
        run(0.5f);
        tapWhenReady("MsgBoxPvpResult/m_Btn_Ok");
    }
    // The uid decides whose match ends. In these tests 1 is the match being played, and another
    // number, such as 98, belongs to a match that is not.
    void tellEnd(int64_t matchUid) {
        server().ignore<MsgPvpQuitRoom>();  // in its own books the match goes on, and would be forfeited
        MsgPvpEnd end;
        end.matchUid = matchUid;
        end.roomId = 1;
        end.rank = 4;
        server().send(std::move(end));
    }

    HandlerPvp& pvp = *HandlerPvp::getInstance();
};

}  // namespace

TEST_F(PvpMatchTest, EntersTheChosenRoomWithItsBuyInAndForfeitsOnLeaving) {
    // One coin short of the buy-in, the game itself says so and sends no request.
    setCoins(BUY_IN - 1);
    buyIn();
    ASSERT_TRUE(waitForWindow("MsgBoxOutOfCoins", 2));
    EXPECT_TRUE(server().received<MsgPvpRequestEnterRoom>().empty());
    run(0.5f);
    pressBack();

    setCoins(BUY_IN);
    chooseFirstRoom();
    MsgPvpRoomList reordered;
    // The list is turned round while the dialog is open. The entry must go by the room that was
    // chosen, not by its position in the list.
    reordered.rooms = {pvp.getPvpThemeList().rbegin(), pvp.getPvpThemeList().rend()};
    server().send(std::move(reordered));
    run(0.1f);
    tapWhenReady("MsgBoxEnterPvpTheme/m_Btn_PlayNow");
    ASSERT_TRUE(waitForSpinButton());
    EXPECT_EQ(pvp.getCurrRoomId(), 1);
    // He had exactly the buy-in, so nothing is left.
    EXPECT_EQ(getCoins(), 0);

    pressBack();
    // In this box Yes means to stay and No means to leave, so no request to quit may have gone out
    // here.
    tapWhenReady("MsgBoxCommon/m_BtnYes");
    ASSERT_TRUE(waitForSpinButton());
    EXPECT_TRUE(server().received<MsgPvpQuitRoom>().empty());
    // With the answers held, he leaves while his spin is still without a reply.
    server().holdAnswers(true);
    tap(SPIN);
    pressBack();
    tapWhenReady("MsgBoxCommon/m_BtnNo");
    server().holdAnswers(false);
    closeResult();
    EXPECT_TRUE(waitForScene(SceneMgr::SCENE_LOBBY, 5));
    EXPECT_EQ(pvp.getRank(), 8);
    EXPECT_EQ(getCoins(), 0);

    const auto openHistory = [this] {
        PanelLobby::getInstance()->quickPvpEntrance();
        run(1);
        tap("m_Panel_Main/m_TabBar/tab1");
    };
    openHistory();
    ASSERT_TRUE(waitForWindow("m_Scr_Records/m_Lbl_Rank", 5));
    ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
    ASSERT_TRUE(waitForScene(SceneMgr::SCENE_LOBBY, 30));
    // The server now keeps silent about the history, so a record on the screen could only come
    // from before the restart.
    server().ignore<MsgPvpHistory>();
    run(1);
    openHistory();
    EXPECT_FALSE(find("m_Scr_Records/m_Lbl_Rank")) << "it may be another player";
}

TEST_F(PvpMatchTest, RefusedEntriesEndInTheLobbyWithTheirReason) {
    using Entry = MsgPvpRequestEnterRoomResult;
    const std::pair<int, const char*> CASES[] = {
        {Entry::R_STAR_RANK_TOO_LOW, "Sorry, your star rank is not enough."},
        {Entry::R_ALREADY_IN_ROOM, "you are in the room already"},
        {Entry::R_ENTERED, "system error"},  // into no room
        {Entry::R_MAINTENANCE,
         "We will have a maintenc in 90 minute(s), to keep your property safe, you are not able to join the "
         "tournament for the moment.Please try again after the maintence."},
    };
    MsgStopEnterPvpRoom stop;
    // 5459 seconds are 90 minutes and 59 seconds, and the message names the whole minutes only.
    stop.stopSeconds = 90 * 60 + 59;
    server().send(std::move(stop));
    for (const auto& [result, text] : CASES) {
        // The capture makes a copy of its own, because the handler is used after this statement,
        // when the server gets the request.
        server().answer<MsgPvpRequestEnterRoom>([result = result](Connection& client, auto&) {
            // The room id stays unset, so even an answer of R_ENTERED leads nowhere and is
            // reported as an error.
            Entry answer;
            answer.result = static_cast<int8_t>(result);
            client.send(answer);
        });
        buyIn();
        ASSERT_TRUE(waitForWindow("MsgBoxCommon", 30));
        ASSERT_TRUE(waitForScene(SceneMgr::SCENE_LOBBY, 10));
        run(0.5f);
        EXPECT_EQ(getText("MsgBoxCommon/m_LblMessage"), text);
        tapWhenReady("MsgBoxCommon/m_BtnOk");
    }
}

TEST_F(PvpMatchTest, AWayBackThatLapsesBuysIntoNoNewMatch) {
    const int64_t coins = getCoins();
    MsgDownLinePvpRoom offer;
    offer.roomId = 1;
    // About 1.3 seconds pass before the tap, so the offer still stands when he accepts it and runs
    // out on the way in.
    offer.remainSeconds = 2;
    server().send(std::move(offer));
    run(0.1f);
    pvp.checkUpPvpRepeatEnter();
    run(1.2f);
    tap("MsgBoxPvpRepeatEnter/m_BtnStart");
    ASSERT_TRUE(waitFor([&] { return pvp.getUnusualLoginRoomId() == 0; }, 30));
    ASSERT_TRUE(waitForScene(SceneMgr::SCENE_LOBBY, 10));
    // An offer that has lapsed must not turn into an ordinary entry, which would cost the buy-in.
    EXPECT_TRUE(server().received<MsgPvpRequestEnterRoom>().empty());
    EXPECT_EQ(getCoins(), coins);

    // The lapsed offer does not stand in the way of a normal entry either.
    buyIn();
    EXPECT_TRUE(waitForSpinButton());
}

TEST_F(PvpMatchTest, ScoresWinsAndEndsEvenInTheMiddleOfASpin) {
    const int64_t coins = getCoins();
    buyIn();
    ASSERT_TRUE(waitForSpinButton());
    const int64_t credits = pvp.getPoints();
    // The button bets on all lines, so a spin costs the bet times the highest number of lines.
    const int64_t totalBet = pvp.getBetCoins() * pvp.getMaxLines();

    // A refused spin gives the button back and takes no credits.
    server().nextSpin({.refusal = SPIN_NOT_POSSIBLE});
    tap(SPIN);
    run(0.5f);
    ASSERT_TRUE(waitForSpinButton());
    EXPECT_EQ(pvp.getPoints(), credits);

    server().nextSpin({.winTimesBet = 2});
    tap(SPIN);
    // Stops at the first sign of a score, so that the next check still finds the display on its
    // way up.
    ASSERT_TRUE(waitFor([&] { return pvp.getScoresForDisplay() > 0; }, 20));
    EXPECT_LT(pvp.getScoresForDisplay(), 2 * totalBet) << "it counts up";
    EXPECT_TRUE(waitFor([&] { return pvp.getScoresForDisplay() == 2 * totalBet; }, 20));
    // The win of twice the bet went to the score. The credits have only paid for the spin, and the
    // coins only for the entry.
    EXPECT_EQ(pvp.getPoints(), credits - totalBet);
    EXPECT_EQ(getCoins(), coins - BUY_IN);

    // Two results of other matches arrive together. They are shown one after the other, and his
    // own match goes on behind them.
    for (const int earlier : {98, 99}) tellEnd(earlier);
    closeResult();
    run(1);
    EXPECT_TRUE(find("MsgBoxPvpResult")) << "the other one's";
    closeResult();
    ASSERT_TRUE(waitForSpinButton());

    server().answer<MsgPvpStartSpin>([](Connection& client, auto&) {
        MsgPvpStartSpinReturn tooSmall;
        // A grid of one symbol cannot fill the reels. The last reward line follows it, so the spin
        // is complete as far as the messages go.
        tooSmall.rows = tooSmall.columns = 1;
        tooSmall.icons.resize(1);
        client.send(tooSmall);
        MsgPvpSpinRewardLineReturn last;
        last.isLast = true;
        client.send(last);
    });
    tap(SPIN);
    run(0.5f);
    ASSERT_TRUE(waitForSpinButton()) << "the reels stop without a grid";

    // This spin gets no answer, so the match ends while the reels are still turning.
    server().ignore<MsgPvpStartSpin>();
    tap(SPIN);
    run(0.5f);
    tellEnd(1);
    closeResult();
    EXPECT_TRUE(waitForScene(SceneMgr::SCENE_LOBBY, 5));
    EXPECT_FALSE(pvp.isInPvpRoom());

    ASSERT_TRUE(enterTheme(1)) << "the standard room has its own bar again";
    EXPECT_FALSE(find(SPIN));
    EXPECT_FALSE(find("m_Panel_PlayerList"));
}

TEST_F(PvpMatchTest, EndsWhileItsRoomLoads) {
    buyIn();
    // He counts as being in the room before it has loaded. The check that loading is under way
    // makes sure that the end falls into this gap.
    ASSERT_TRUE(waitFor([&] { return pvp.isInPvpRoom(); }, 30));
    ASSERT_TRUE(LoadingMgr::getInstance()->isLoading());
    tellEnd(1);
    closeResult();
    // Leaves time for the rest of the loading, which must not pull him into the room after all.
    run(5);
    EXPECT_EQ(SceneMgr::getInstance()->getCurrSceneId(), SceneMgr::SCENE_LOBBY);
}

// The bar stands at its end since the last room, and takes this one for loaded.
TEST_F(PvpMatchTest, WhoLeavesASlowDevicesRoomAsItIsLoadedStaysInTheLobby) {
    // Five frames a second.
    constexpr float SLOW_FRAME = 0.2F;
    const auto isInRoom = [] { return SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_GAME; };
    // The entrance sound tells that the room has greeted him: it must have been played within the
    // last second. A negative time does not count.
    const auto isGreeted = [] {
        const auto* sounds = SoundMgr::getInstance();
        const float passed = sounds->getTimeSinceLastTimePlaySfx(SoundConfig::SFX_ENTER_GAME);
        return passed >= 0 && passed < 1;
    };
    // A visit to an ordinary room comes first, as it leaves the loading bar at its end.
    ASSERT_TRUE(enterTheme(1));
    pressBack();
    ASSERT_TRUE(waitForScene(SceneMgr::SCENE_LOBBY, 10));
    run(1);
    chooseFirstRoom();
    // Press and release are done separately, so that a slow frame lies between them.
    Finger finger;
    ASSERT_TRUE(finger.press("MsgBoxEnterPvpTheme/m_Btn_PlayNow"));
    step(SLOW_FRAME);
    finger.release();
    // At most 300 frames of 0.2 seconds, which is a minute of game time.
    for (int frame = 0; frame < 300 && !isInRoom(); ++frame) step(SLOW_FRAME);
    // The scene has to come before the greeting, or the next loop would end at once and the moment
    // to leave would be missed.
    ASSERT_FALSE(isGreeted());
    for (int frame = 0; frame < 300 && !isGreeted(); ++frame) step(SLOW_FRAME);
    pressBack();
    tap("MsgBoxCommon/m_BtnNo");
    ASSERT_FALSE(isInRoom());
    // Anything left over from the loading gets two seconds to bring the room back.
    run(2);
    EXPECT_FALSE(isInRoom());
}

TEST_F(PvpMatchTest, EndsInTheMiddleOfABonusGame) {
    buyIn();
    ASSERT_TRUE(waitForSpinButton());
    server().nextSpin({.bonusGames = 1});
    tap(SPIN);
    ASSERT_TRUE(waitForWindow("MsgBoxBonusGameStart", 40));
    tellEnd(1);
    closeResult();
    ASSERT_TRUE(waitForScene(SceneMgr::SCENE_LOBBY, 5));
    // Gives the steps of the bonus game that were still to come time to open a box, which they
    // must not do.
    run(3);
    EXPECT_FALSE(Finger::isBoxOpen());
    EXPECT_EQ(SceneMgr::getInstance()->getCurrSceneId(), SceneMgr::SCENE_LOBBY);
}

TEST_F(PvpMatchTest, ComesBackAfterARestartWithoutPayingAgain) {
    buyIn();
    ASSERT_TRUE(waitForSpinButton());
    // Two wins in a row are enough to set off the buff.
    constexpr int WINS = 2;
    for (int i = 0; i < WINS; ++i) {
        ASSERT_TRUE(waitForSpinButton());
        server().nextSpin({.winTimesBet = 1});
        tap(SPIN);
    }
    ASSERT_TRUE(waitForWindow("MsgBoxPvpBuffNotice", 20)) << "he is on fire";
    const int64_t coins = getCoins();
    const int heat = pvp.getBuffRateForDisplay();
    // The introduction to the buffs is due again, yet it must not get between him and the spin
    // button when he returns with a buff running.
    GameSettingMgr::getInstance()->setBool(GameSettingMgrEvent::SETTING_SHOW_PVP_BUFF_INTRODUCTION, true);

    startAgain();
    ASSERT_TRUE(waitForWindow("MsgBoxPvpRepeatEnter", 120));
    // An award arrives while the way back is on offer, and has to wait.
    deliver(MsgNotifyPushRewardInfo());
    run(0.5f);
    EXPECT_FALSE(find("MsgBoxPushAward")) << "nothing covers the way back";
    tapWhenReady("MsgBoxPvpRepeatEnter/m_BtnStart");
    ASSERT_TRUE(waitForSpinButton()) << "he knows what fire is";
    // At least two wins of one total bet each. The buff may have added more.
    EXPECT_GE(pvp.getScoresForDisplay(), WINS * pvp.getBetCoins() * pvp.getMaxLines());
    EXPECT_EQ(pvp.getBuffRateForDisplay(), heat);
    EXPECT_EQ(getCoins(), coins);
}

TEST_F(PvpMatchTest, WhoDeclinesTheWayBackIsToldTheRestOfTheNews) {
    buyIn();
    ASSERT_TRUE(waitForSpinButton());
    ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
    ASSERT_TRUE(waitForWindow("MsgBoxPvpRepeatEnter", 120));
    // The award is held back until the offer is declined, and then shows within a second.
    deliver(MsgNotifyPushRewardInfo());
    run(0.5f);
    tap("MsgBoxPvpRepeatEnter/m_BtnClose");
    EXPECT_TRUE(waitForWindow("MsgBoxPushAward", 1));
}

TEST_F(PvpMatchTest, FreeSpinsAreNotForfeitedWithoutAQuestion) {
    buyIn();
    ASSERT_TRUE(waitForSpinButton());
    // The other fields keep their defaults, so only the free spins are left to lose. They alone
    // must bring up the question.
    deliver<MsgPvpUpdateScore>([](auto& score) { score.freeSpinCount = 3; });  // and no credits
    pressBack();
    ASSERT_TRUE(find("MsgBoxCommon/m_BtnNo"));
    // An empty update takes the free spins away as well. Yes closes the question, and the next
    // press leaves without asking.
    deliver(MsgPvpUpdateScore());
    tapWhenReady("MsgBoxCommon/m_BtnYes");
    pressBack();
    EXPECT_FALSE(pvp.isInPvpRoom());
}

TEST_F(PvpMatchTest, AMatchThatEndsWithoutHimOffersNoWayBack) {
    buyIn();
    ASSERT_TRUE(waitForSpinButton());
    ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
    ASSERT_TRUE(waitForWindow("MsgBoxPvpRepeatEnter", 120));
    // The match ends while the offer is open: the result replaces it, since there is no room left
    // to go back to.
    tellEnd(1);
    run(1.5f);
    EXPECT_TRUE(find("MsgBoxPvpResult"));
    EXPECT_FALSE(find("MsgBoxPvpRepeatEnter"));
}
