// A server that lives, and leaves a request unanswered.
#include <gmock/gmock.h>

#include "messages/DailyPvpMessages.h"
#include "messages/LoginMessages.h"
#include "messages/MallMessages.h"
#include "messages/MiniGameMessages.h"
#include "messages/PvpMessages.h"
#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "messages/TimeBonusMessages.h"
#include "messages/VikingMessages.h"
#include "modules/lobby/account/HandlerBind.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/time_bonus/HandlerTimeBonus.h"
#include "modules/mall/HandlerMall.h"
#include "modules/mise/AnswerWatch.h"
#include "tests/game/Gambler.h"
#include "tests/support/RefuseWith.h"

namespace {

// Checks that a request left without a usable answer makes the game log in anew once AnswerWatch's
// patience is over, and not before. Most cases hand expectNewLogin an action that leads to a
// request, and perhaps a partial or unfitting answer; the helper puts that answer in place of the
// server's own, moves the timers on and counts the logins. It ends in the lobby, which is where
// the next case begins, so the cases of a test build on each other. The last test does without the
// helper and has the ways out refused instead.
class NoAnswer : public testing::Test {
  protected:
    // With a handler that sends nothing, the request is taken and stays unanswered.
    template <class Request>
    void expectNewLogin(const char* what, const std::function<void()>& ask) {
        expectNewLogin<Request>(what, ask, [](Connection&, Request&) {});
    }
    // Request is the message whose next answer is replaced. The replacement has to be in place
    // before ask runs, or the server would give its own answer.
    template <class Request>
    void expectNewLogin(const char* what, const std::function<void()>& ask,
                        const std::function<void(Connection&, Request&)>& answer) {
        SCOPED_TRACE(what);
        auto& server = game.server();
        // Otherwise a request of an earlier case would pass for this one.
        server.forgetReceived();
        server.answerOnce<Request>(answer);
        ask();
        const auto isAsked = [&] { return !server.received<Request>().empty(); };
        ASSERT_TRUE(game.carryOnUntil(isAsked, 60));
        // From here on logins are counted. This also drops the request itself, which matters where
        // that is a login: the unanswered one must not add to the one expected below.
        server.forgetReceived();
        // Five short of the patience nothing may happen yet. The game gets a moment to act on its
        // timers, or a login made too early would go unseen; the five that follow then take the
        // watch past its limit.
        TimerDispatcher::getInstance()->run(AnswerWatch::PATIENCE - 5);
        game.pass(1);
        EXPECT_THAT(server.received<MsgClientLoginToL>(), testing::IsEmpty());
        TimerDispatcher::getInstance()->run(5);
        ASSERT_TRUE(game.reachLobby());
        EXPECT_THAT(server.received<MsgClientLoginToL>(), testing::SizeIs(1));
        EXPECT_TRUE(game.showsTheServersAmounts());
    }

    Gambler game{0};
};

// Wherever he is, and though he asks for something else meanwhile.
TEST_F(NoAnswer, ToWhatTakesOrBringsSomethingEndsInANewLogin) {
    constexpr int LOCKED = 99;
    ASSERT_TRUE(game.reachLobby());
    const auto buy = [] { EXPECT_TRUE(HandlerMall::getInstance()->requestBuy(1)); };
    // The second round shows that the watch also works after the new login that the first one led
    // to.
    for (int i = 0; i < 2; ++i) expectNewLogin<MsgRequestBuy>("a purchase", buy);
    expectNewLogin<MsgTimeBonusClaim>("a time bonus", [] { HandlerTimeBonus::getInstance()->claimTimeBonus(); });
    expectNewLogin<MsgTimeBonusSpinWheel>("the wheel", [] { HandlerTimeBonus::getInstance()->spinFortuneWheel(); });
    expectNewLogin<MsgCashUnlockTheme>("a theme",
                                       [] { HandlerLobby::getInstance()->requestUnlockThemeWithCash(LOCKED); });
    // The spin goes out after the purchase and keeps its usual answer, since only that of the
    // purchase is replaced. An answer to something else must not pass for the missing one.
    expectNewLogin<MsgRequestBuy>("a purchase in a room", [&] {
        ASSERT_TRUE(game.enter(1));
        buy();
        ASSERT_TRUE(game.insist("m_BtnSpinStart"));
    });
    EXPECT_THAT(game.assertBoxes, testing::IsEmpty());
}

TEST_F(NoAnswer, EndsInTheLobbyAfterANewLogin) {
    // Gives back an action that only asks for the way in. It must not wait to arrive, as no grant
    // will come.
    const auto enter = [this](int place) { return [this, place] { game.askToEnter(place); }; };
    // Here the way in has to succeed first; the button then sends the request that stays
    // unanswered.
    const auto inRoom = [this](int place, const char* button) {
        return [=, this] { ASSERT_TRUE(game.enter(place) && game.insist(button)); };
    };
    // There is nothing to do, as carrying on brings the game to its first login by itself. This
    // case has to come first: the others start from the lobby that it ends in.
    expectNewLogin<MsgClientLoginToL>("the login server", [] {});
    expectNewLogin<MsgAccountBindRequest>(
        "a binding", [] { HandlerBind::getInstance()->requestServerBind(1, LOGIN_PLATFORM_FACEBOOK); });
    expectNewLogin<MsgPvpRequestEnterRoom>("a match", enter(Gambler::PVP_MATCH));
    expectNewLogin<MsgDailyPvpJoinRoom>("the daily tournament", enter(Gambler::DAILY_TOURNAMENT));
    expectNewLogin<MsgEnterTheme>("a theme", enter(Gambler::VIKING));
    expectNewLogin<MsgLeaveTheme>("the way out", inRoom(1, "m_BtnLobby"));
    expectNewLogin<MsgStartSpin>("a spin", inRoom(46, "m_BtnSpinStart"));
    // Set before the spin in room 1, which wins the bonus game and is itself answered. What stays
    // unanswered is the request to enter that game.
    game.server().nextSpin({.bonusGames = 1});
    expectNewLogin<MsgMiniGameEnterRequest>("a bonus game", inRoom(1, "m_BtnSpinStart"));
    EXPECT_THAT(game.assertBoxes, testing::IsEmpty());
}

// The reels would roll for ever.
TEST_F(NoAnswer, AResultWithoutItsLastLineEndsInANewLoginToo) {
    ASSERT_TRUE(game.reachLobby());
    const auto spinIn = [this](int place) {
        return [this, place] { ASSERT_TRUE(game.enter(place) && game.insist("m_BtnSpinStart")); };
    };
    // Two messages of the result do arrive, so the watch must not be content with the first sign
    // of an answer.
    expectNewLogin<MsgStartSpin>("a spin", spinIn(1), [](Connection& client, MsgStartSpin&) {
        client.send(MsgStartSpinReturn());
        client.send(MsgSpinRewardLineReturn());
    });
    game.server().nextSpin({.bonusGames = 1});
    expectNewLogin<MsgMiniGameStageRequest>(
        "a spin of a bonus game", spinIn(45),
        [](Connection& client, MsgMiniGameStageRequest&) { client.send(MsgMiniGameStartSpinReturn()); });
    EXPECT_THAT(game.assertBoxes, testing::IsEmpty());
}

// What another room or game would get leaves the player waiting too.
TEST_F(NoAnswer, AnAnswerThatIsDroppedIsNone) {
    ASSERT_TRUE(game.reachLobby());
    // Turns a message into an answer to whatever request it is registered for. The lambda keeps
    // its own copy, and is mutable since send would otherwise get a const one.
    const auto send = [](auto answer) { return [answer](Connection& client, auto&) mutable { client.send(answer); }; };
    MsgEnterThemeReturn grant;
    grant.themeId = Gambler::VIKING;
    const auto enter = [this](int place) { return [this, place] { game.askToEnter(place); }; };
    // The way into theme 1 is answered with the message for the other kind of room. The next case
    // turns that round: the way into Viking gets a theme's grant, even with Viking's own id in it.
    expectNewLogin<MsgEnterTheme>("Viking's way into a theme", enter(1), send(MsgEnterSpeciThemeRet()));
    expectNewLogin<MsgEnterTheme>("a theme's way into Viking", enter(Gambler::VIKING), send(grant));
    MsgLeaveThemeReturn release;
    // He leaves theme 1 below, so a release that names Viking is not meant for his room.
    release.themeId = Gambler::VIKING;
    expectNewLogin<MsgLeaveTheme>(
        "Viking's way out of a theme", [this] { ASSERT_TRUE(game.enter(1) && game.insist("m_BtnLobby")); },
        send(release));

    const auto playBonusGameIn = [this](int theme) {
        // The spin is set when the action runs, not when it is made, so each case gets a bonus
        // game of its own.
        return [this, theme] {
            game.server().nextSpin({.bonusGames = 1});
            ASSERT_TRUE(game.enter(theme) && game.insist("m_BtnSpinStart"));
        };
    };
    expectNewLogin<MsgMiniGameStageRequest>("an empty stage for a spin", playBonusGameIn(45),
                                            send(MsgMiniGameStageResponse()));
    expectNewLogin<MsgMiniGameStageRequest>("an empty stage for a pick", playBonusGameIn(44),
                                            send(MsgMiniGameStageResponse()));
    expectNewLogin<MsgMiniGameStageRequest>("a pair for a crate", playBonusGameIn(1), send(MsgFindPairMiniGameAck()));
    expectNewLogin<MsgMiniGameStageRequest>("a pick of steam for a crate", playBonusGameIn(1),
                                            send(MsgMiniGameChoiceBetReturn()));
    expectNewLogin<MsgMiniGameStageRequest>("a whole game for a crate", playBonusGameIn(1), send(MsgMiniGameResult()));
    EXPECT_THAT(game.assertBoxes, testing::IsEmpty());
}

// He would have to end the game.
TEST_F(NoAnswer, NorAWayOutThatIsRefusedAgainKeepsThePlayerInTheRoom) {
    ASSERT_TRUE(game.reachLobby());
    // Unlike answerOnce this stays in force, so the second try below is refused as well.
    game.server().answer<MsgLeaveTheme>(refuseWith<MsgLeaveThemeReturn>());
    game.server().answer<MsgDailyPvpLeaveRoom>(refuseWith<MsgDailyPvpLeaveRoomRet>());
    // The braces make an int of the last one, since the loop needs a list of a single type.
    for (const int place : {1, 46, Gambler::VIKING, int{Gambler::DAILY_TOURNAMENT}}) {
        SCOPED_TRACE(place);
        ASSERT_TRUE(game.enter(place));
        game.pressBack();
        game.pass(1);
        // After the first refusal he is still in the room and can play on. The second one has to
        // let him out all the same.
        ASSERT_TRUE(game.reachSpinButton());
        game.pressBack();
        ASSERT_TRUE(game.reachLobby());
        EXPECT_TRUE(game.showsTheServersAmounts());
    }
}

}  // namespace
