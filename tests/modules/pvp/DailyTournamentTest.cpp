/*
 * Plays the daily tournament through the game's own buttons, with a test server that can refuse,
 * delay or fix the outcome of a request. SetUp starts the game a second time, enters the
 * tournament and waits for an idle room, so that each test begins in front of the spin button.
 */
#include "player/DailyEntry.h"
#include "server/pvp/DailyMachine.h"
#include "tests/modules/pvp/CompetitionRun.h"
#include "tests/support/Deliver.h"
#include "tests/support/RefuseWith.h"

namespace {

class DailyTournamentTest : public testing::Test, public CompetitionRun {
  protected:
    // The game hears of the tournament only when it listens at the login.
    void SetUp() override {
        // Nothing has been heard of a tournament so far, hence the second start.
        ASSERT_EQ(daily.getThemeId(), 0);
        startAgain();
        // Built only after the restart, which is why it is held in an optional.
        m_entry.emplace();
        ASSERT_TRUE(waitForScene(SceneMgr::SCENE_LOBBY, 120));
        run(1);
        ASSERT_TRUE(m_entry->enter());
        ASSERT_TRUE(waitForScene(SceneMgr::SCENE_GAME, 60));
        ASSERT_TRUE(waitForIdle(5));
    }

    // A result of 1 stands for a refusal. It answers each later request of this type too, unlike
    // answerOnce.
    template <class Request, class Answer>
    void refuseAll() {
        server().answer<Request>([](Connection& client, Request&) {
            Answer answer;
            answer.result = 1;
            client.send(answer);
        });
    }
    void winCards() {
        constexpr int B = DailyMachine::BONUS;
        // The three bonus symbols side by side in the second row bring up the card game.
        server().nextSpin({.grid = SlotTheme::Grid{{{1, 2, 3, 4, 5}, {B, B, B, 5, 1}, {3, 4, 5, 1, 2}}}});
        tapWhenReady("m_BtnSpinStart");
    }

    HandlerDailyPvp& daily = *HandlerDailyPvp::getInstance();

  private:
    std::optional<DailyEntry> m_entry;
};

}  // namespace

TEST_F(DailyTournamentTest, SpinsCostCoinsAndCardsAreTurnedOneAtATime) {
    const int64_t coins = getCoins();
    winCards();
    ASSERT_TRUE(waitFor([] { return Finger::canPress("m_Button1"); }, 40));
    EXPECT_EQ(daily.getBonusChangeSpeedIndex(), 1);
    EXPECT_EQ(daily.getScatterChangeSpeedIndex(), -1);

    // Only the first choice is refused. The cards must stay open to a tap afterwards.
    server().answerOnce<MsgSelectDailyMiniGame>(refuseWith<MsgSelectDailyMiniGameRet>());
    tap("m_Button4");
    run(1);

    // While the answers are held, the second card and the back button are pressed with the first
    // choice still open.
    server().holdAnswers(true);
    tap("m_Button1");
    tap("m_Button2");
    pressBack();
    server().holdAnswers(false);
    run(0.2f);
    tap("m_Button2");  // while the first one turns
    run(1);
    // One request for the refused card 4 and one for card 1. The early taps on card 2 have sent
    // nothing.
    EXPECT_EQ(server().received<MsgSelectDailyMiniGame>().size(), 2U);
    for (const char* card : {"m_Button2", "m_Button3"}) {
        tap(card);
        run(1.2f);
    }
    // Even with the end of the card game refused, the award must show and lead back to the room.
    refuseAll<MsgEndDailyMiniGame, MsgEndDailyMiniGameRet>();
    tap("m_BtnRecharge");
    run(5);
    EXPECT_TRUE(find("PanelMall"));  // the award waits until he is back
    pressBack();
    tapWhenReady("MsgBoxDailyPvpMiniGameAward/m_BtnOk");
    ASSERT_TRUE(waitForScene(SceneMgr::SCENE_GAME, 10));
    EXPECT_TRUE(waitForIdle(10));
    // The balance has fallen by exactly one spin: the bet per line times the lines.
    EXPECT_EQ(getCoins(), coins - daily.getBetCoins(0) * daily.getLines());
}

TEST_F(DailyTournamentTest, NoRefusalLeavesTheRoomStuck) {
    // With the card game refused, the spin button has to come back.
    refuseAll<MsgEnterDailyPvpMiniGame, MsgEnterDailyPvpMiniGameRet>();
    winCards();
    ASSERT_TRUE(waitFor([&] { return !server().received<MsgEnterDailyPvpMiniGame>().empty(); }, 40));
    ASSERT_TRUE(waitFor([] { return Finger::canPress("m_BtnSpinStart"); }, 10));

    refuseAll<MsgDailyPvpStartSpin, MsgDailyPvpStartSpinRet>();
    const int64_t coins = getCoins();
    tapWhenReady("m_BtnSpinStart");
    run(0.5f);
    EXPECT_TRUE(waitForIdle(10));
    // A refused spin costs nothing.
    EXPECT_EQ(getCoins(), coins);

    refuseAll<MsgDailyPvpLeaveRoom, MsgDailyPvpLeaveRoomRet>();
    pressBack();
    run(1);
    EXPECT_EQ(server().received<MsgDailyPvpLeaveRoom>().size(), 1U);
}

TEST_F(DailyTournamentTest, ASecondPrizeWaitsForTheLobby) {
    // Both awards arrive together. The one for rank 3 is shown first and the one for rank 7 is
    // kept back.
    for (const int rank : {3, 7}) deliver<MsgDailyPvpRankAward>([=](auto& award) { award.rank = rank; });
    EXPECT_EQ(getText("MsgBoxDailyPvpReward/m_LbDes1"), "You finished 3 in the Daily Tournament");
    tapWhenReady("m_BtnCollectNow");
    pressBack();
    ASSERT_TRUE(waitForWindow("MsgBoxDailyPvpReward", 30));
    // Only the first prize has been claimed, as the second box is open but not yet collected.
    EXPECT_EQ(server().received<MsgGiveDailyPvpRankAward>().size(), 1U);
    EXPECT_EQ(getText("MsgBoxDailyPvpReward/m_LbDes1"), "You finished 7 in the Daily Tournament");
}
