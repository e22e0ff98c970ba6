// A server that refuses what it counts as due, and says after each refusal that it still does.
#include <gtest/gtest.h>

#include <atomic>

#include "messages/DailyPvpMessages.h"
#include "messages/MetaGameMessages.h"
#include "messages/MiniGameMessages.h"
#include "messages/PvpMessages.h"
#include "messages/ScatterGameMessages.h"
#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "messages/VikingMessages.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/pvp/HandlerPvp.h"
#include "server/machines/SlotTheme.h"
#include "server/viking/Viking.h"
#include "tests/game/Gambler.h"
#include "tests/support/RefuseWith.h"

namespace {

// Checks that a refusal of something the server still counts as due neither locks the player into
// a room nor makes the client ask without end: it has to wait for the next spin before it asks
// again. Most tests give expectToWaitForTheNextSpin two functions, one that wins the thing and
// queues refusals, one that tells whether the client still holds it as due. Refusals are one-shot
// answers, so once they are used up the server answers by itself. It raises the counter that the
// tests read, which has to start at 0 for each win.
constexpr int VIKING = Gambler::VIKING;
constexpr int MATCH = Gambler::PVP_MATCH;
constexpr int DAILY = Gambler::DAILY_TOURNAMENT;

// Each row holds 1 to 5 once, so no icon stands twice in a row. A spin with this grid doesn't
// depend on luck.
constexpr SlotTheme::Grid NOTHING{{{1, 2, 3, 4, 5}, {2, 3, 4, 5, 1}, {3, 4, 5, 1, 2}}};

// Wins something that the server refuses so many times.
using Win = std::function<void(int times)>;

class Refusals : public testing::Test {
  protected:
    explicit Refusals(uint32_t extras = 0) : game(extras) {}
    void SetUp() override { ASSERT_TRUE(game.reachLobby()); }

    // Queues one-shot answers for the next requests of this type. Despite its name the message may
    // be any, even a grant that doesn't fit. Where tellState is given, it says after each refusal
    // that the thing is still due.
    template <class Request, class Refusal>
    void refuse(int times, const Refusal& refusal, const std::function<void()>& tellState = {}) {
        for (; times > 0; --times) {
            game.server().answerOnce<Request>([=, this](Connection& client, Request&) {
                // What the lambda has captured is const, so a fresh copy is made for each sending.
                Refusal answer = refusal;
                client.send(answer);
                if (tellState) tellState();
                // Counted after the messages have been handed over, so a test that sees the new
                // count knows that this was done.
                ++refusals;
            });
        }
    }
    // Plays one prepared spin and returns when the server has got the request. A refusal of the
    // same message that is queued afterwards therefore meets the next spin and not this one, on
    // which the tests of free spins rely.
    template <class Request>
    void spin(const NextSpin& spin) {
        game.server().nextSpin(spin);
        game.server().forgetReceived();
        ASSERT_TRUE(game.reachSpinButton() && game.trySpin());
        ASSERT_TRUE(game.waitFor([this] { return !game.server().received<Request>().empty(); }, 5));
    }
    void winBonusGame(int place) {
        const NextSpin bonusGame{.bonusGames = 1};
        place == MATCH ? spin<MsgPvpStartSpin>(bonusGame) : spin<MsgStartSpin>(bonusGame);
    }
    // Viking tells only who enters what he has left there.
    void comeBackTo(const VikingGame& viking) {
        // He has to be outside while his account is changed, since he is told of it on his way in.
        // That way in may set off the next request, so refusals are queued before this is called.
        ASSERT_TRUE(game.leaveRoom());
        game.withPlayer([&](Player& player) { player.account.part<VikingGame>() = viking; });
        ASSERT_TRUE(game.askToEnter(VIKING));
    }
    // Puts the icon on the first three places of the middle row: for 7 that row becomes 7, 7, 7,
    // 5, 1.
    static NextSpin rowOf(uint8_t icon) {
        SlotTheme::Grid grid = NOTHING;
        std::fill_n(grid[1].begin(), 3, icon);
        return {.grid = grid};
    }

    // Waits for at least this many refusals, and until he could spin. The 20 seconds after that
    // give a client that keeps asking the time to show it, so callers compare the count
    // afterwards.
    void expectRefusals(int count) {
        ASSERT_TRUE(game.carryOnUntil([&] { return refusals >= count; }, 60));
        ASSERT_TRUE(game.reachSpinButton());
        game.pass(20);
    }
    // Two refusals are queued at first. One comes by itself, the next spin brings the other, and
    // the spin after that finds none left, so that the thing is granted and no longer due. Then it
    // is won again and refused once, and he leaves while it is still due.
    void expectToWaitForTheNextSpin(int place, const Win& win, const std::function<bool()>& isDue) {
        SCOPED_TRACE(place);
        ASSERT_TRUE(game.enter(place));
        refusals = 0;
        win(2);
        for (const int count : {1, 2}) {
            expectRefusals(count);
            // A higher count would mean that the client had asked again without a spin.
            ASSERT_EQ(refusals, count);
            EXPECT_TRUE(isDue());
            game.server().nextSpin({.grid = NOTHING});
            ASSERT_TRUE(game.trySpin());
        }
        EXPECT_TRUE(game.carryOnUntil([&] { return !isDue(); }));
        game.pass(3);  // a game has been entered perhaps, behind its curtain
        ASSERT_TRUE(game.reachSpinButton());

        refusals = 0;
        win(1);
        expectRefusals(1);
        EXPECT_TRUE(isDue());
        // What is put off must not hold him in the room.
        ASSERT_TRUE(game.leaveRoom());
        EXPECT_TRUE(game.showsTheServersAmounts());
    }

    std::atomic<int> refusals = 0;
    Gambler game;
};

// The base gives the server no extras, and the boards need this one.
struct RefusedBoards : Refusals {
    RefusedBoards() : Refusals(EXTRA_META_GAME) {}
};

TEST_F(Refusals, ABonusGameWaitsForTheNextSpin) {
    const auto refuseEntry = [this](int times, int type, const std::function<void()>& tellState) {
        auto noGame = refusal<MsgMiniGameEnterResponse>(3);
        noGame.miniGameType = static_cast<uint8_t>(type);
        refuse<MsgMiniGameEnterRequest>(times, noGame, tellState);
    };
    // From each theme to the type that its refusal names, so a refusal in theme 2 says 5.
    const std::map<int, int> types = {{1, 1}, {2, 5}, {44, 7}, {45, 8}, {46, 9}};
    for (const auto& [theme, type] : types) {
        const Win win = [&, type = type](int times) {
            winBonusGame(theme);
            // Tells of no free spins and one bonus game after each refusal. The test of free spins
            // gives the same call 2 and 0.
            refuseEntry(times, type, [this] { game.setThemeInfo(0, 1); });
        };
        expectToWaitForTheNextSpin(theme, win, [] { return HandlerTheme::getInstance()->getBonusGameCount() > 0; });
    }
    const Win winInMatch = [&](int times) {
        winBonusGame(MATCH);
        // In a match nothing is told after the refusal, so the client has to keep the count by
        // itself.
        refuseEntry(times, 1, {});
    };
    expectToWaitForTheNextSpin(MATCH, winInMatch, [] { return HandlerPvp::getInstance()->getBonusGameCount() > 0; });
    const Win winCards = [this](int times) {
        // The daily tournament's win comes from three BONUS icons in a row, not from a number of
        // bonus games set for the spin.
        spin<MsgDailyPvpStartSpin>(rowOf(SlotTheme::BONUS));
        refuse<MsgEnterDailyPvpMiniGame>(times, refusal<MsgEnterDailyPvpMiniGameRet>());
    };
    expectToWaitForTheNextSpin(DAILY, winCards, [] { return HandlerDailyPvp::getInstance()->getBonusGameCount() > 0; });
    const Win winTokenGame = [this](int times) {
        // Queued first, because coming back to the room may already set off the request.
        refuse<MsgEnterMlp>(times, refusal<MsgEnterMlpRet>());
        VikingGame viking;
        viking.bonus = VikingGame::TOKEN_GAME;
        viking.tokens = {2, 2, 2};
        comeBackTo(viking);
    };
    expectToWaitForTheNextSpin(VIKING, winTokenGame, [] { return HandlerViking::getInstance()->hasPendingMiniGame(); });
}

// The server grants it, as a game of another room.
TEST_F(Refusals, ABonusGameThatTheRoomCannotPlayIsLeftAndWaits) {
    // Each room gets a type other than its own. In the test above theme 45 has type 8 and theme 1
    // has type 1; here they are given 4 and 7.
    const std::pair<int, int> cases[] = {{45, 4}, {1, 7}, {MATCH, 8}};
    for (const auto& [place, type] : cases) {
        const Win win = [&, type = type](int times) {
            winBonusGame(place);
            MsgMiniGameEnterResponse grant;
            grant.bet = 100;
            grant.miniGameType = static_cast<uint8_t>(type);
            // The helper serves for a grant too: it sends what it is given and counts it among the
            // refusals.
            refuse<MsgMiniGameEnterRequest>(times, grant);
        };
        expectToWaitForTheNextSpin(place, win, [place = place] {
            return (place == MATCH ? HandlerPvp::getInstance()->getBonusGameCount()
                                   : HandlerTheme::getInstance()->getBonusGameCount()) > 0;
        });
        EXPECT_FALSE(HandlerMiniGame::getInstance()->isInMiniGame()) << place;
    }
}

// So nothing but what was put off could hold him.
TEST_F(Refusals, WhoseNextSpinIsRefusedTooMayLeave) {
    const auto noGame = refusal<MsgMiniGameEnterResponse>(3);
    for (const int place : {1, 44, 45, MATCH}) {
        SCOPED_TRACE(place);
        ASSERT_TRUE(game.enter(place));
        refusals = 0;
        winBonusGame(place);
        // Two are queued though one is waited for, so that the game isn't granted between the
        // first refusal and his leaving.
        refuse<MsgMiniGameEnterRequest>(2, noGame);
        expectRefusals(1);
        game.server().nextSpin({.refusal = 1});
        ASSERT_TRUE(game.trySpin());
        game.pass(10);
        ASSERT_TRUE(game.leaveRoom());
    }
}

// It would leave him no moment to go.
TEST_F(Refusals, AutoSpinEndsWithTheSecondOne) {
    auto& server = game.server();
    ASSERT_TRUE(game.enter(1));
    // One spin that wins and five plain ones stand ready, with five refusals. When it ends after
    // two of each, it is not for want of more.
    server.nextSpin({.bonusGames = 1});
    for (int spins = 0; spins < 5; ++spins) server.nextSpin({.grid = NOTHING});
    refuse<MsgMiniGameEnterRequest>(5, refusal<MsgMiniGameEnterResponse>());
    ASSERT_TRUE(game.insist("m_BtnAutoSpins"));
    game.pass(1);
    ASSERT_TRUE(game.insist("m_BtnLimitlessSpin"));
    expectRefusals(2);
    EXPECT_EQ(refusals, 2);
    // Counts from the start of the test, which has no other spin before these.
    EXPECT_EQ(server.received<MsgStartSpin>().size(), 2U);
    EXPECT_TRUE(game.leaveRoom());
}

TEST_F(Refusals, AFreeSpinWaitsForTheNextSpin) {
    const Win win = [this](int times) {
        // The winning spin has to be asked for before the refusals are queued, since both use the
        // same message.
        spin<MsgStartSpin>({.freeSpins = 2});
        refuse<MsgStartSpin>(times, refusal<MsgStartSpinReturn>(), [this] { game.setThemeInfo(2, 0); });
    };
    for (const int theme : {1, 2, 44}) {
        expectToWaitForTheNextSpin(theme, win, [] { return HandlerTheme::getInstance()->getFreeCount() > 0; });
    }
    const Win winInMatch = [this](int times) {
        spin<MsgPvpStartSpin>({.freeSpins = 2});
        auto noSpin = refusal<MsgPvpStartSpinReturn>();
        // The refusal itself carries the number of free spins that are left, so nothing more is
        // told after it.
        noSpin.freeSpinCount = 2;
        refuse<MsgPvpStartSpin>(times, noSpin);
    };
    expectToWaitForTheNextSpin(MATCH, winInMatch, [] { return HandlerPvp::getInstance()->getFreeSpinCount() > 0; });
    const Win winInDay = [this](int times) {
        spin<MsgDailyPvpStartSpin>(rowOf(SlotTheme::SCATTER));
        refuse<MsgDailyPvpStartSpin>(times, refusal<MsgDailyPvpStartSpinRet>());
    };
    expectToWaitForTheNextSpin(DAILY, winInDay, [] { return HandlerDailyPvp::getInstance()->getFreeSpinCount() > 0; });
    const Win winInViking = [this](int times) {
        refuse<MsgSpeciThemeSpin>(times, refusal<MsgSpeciThemeSpinRet>());
        VikingGame viking;
        viking.scheme = VikingMachine::SCHEMES[0];
        // Both of his two free spins are still to come when he enters.
        viking.freeSpinsLeft = viking.freeSpinsTotal = 2;
        comeBackTo(viking);
    };
    expectToWaitForTheNextSpin(VIKING, winInViking,
                               [] { return HandlerViking::getInstance()->getFreeSpinInfo().left > 0; });
}

TEST_F(Refusals, AScatterGameWaitsForTheNextSpin) {
    const auto tellGame = [this] {
        MsgScatterGameInfo info;
        info.themeId = HandlerTheme::getInstance()->getCurrThemeId();
        info.available = 1;
        // As many as the spin below wins, so that the message agrees with what is due.
        info.spinCount = 2;
        info.bet = 100;
        game.server().send(std::move(info));
    };
    const Win win = [&](int times) {
        spin<MsgStartSpin>({.scatterSpins = 2});
        refuse<MsgScatterGameRequestSpin>(times, refusal<MsgScatterGameIconInfoRet>(), tellGame);
    };
    for (const int theme : {1, 2, 44}) {
        expectToWaitForTheNextSpin(theme, win, [] { return HandlerScatterGame::getInstance()->isGameAvailable(); });
    }
}

// In the fixed order the first spins in the second theme fill a case.
TEST_F(RefusedBoards, WaitForTheNextSpin) {
    // Sent after each refusal, and also by itself to offer a board without any spins.
    const auto tellCase = [this] {
        MsgRewardMetaGameInfo info;
        info.themeId = 2;
        info.allowPlay = true;
        info.tokenBets = {2500, 2500, 2500};
        game.server().send(std::move(info));
    };
    bool isFirst = true;
    const Win win = [&](int times) {
        refuse<MsgSelectBet>(times, refusal<MsgSelectBetRet>(), tellCase);
        // exchange gives back the old value, so the first call goes on to spin until the filled
        // case has led to a refusal. Later calls just tell the client of a full case.
        if (!std::exchange(isFirst, false)) return tellCase();
        ASSERT_TRUE(game.spinUntil([this] { return refusals > 0; }));
    };
    // A board counts as due while no coin is lacking.
    expectToWaitForTheNextSpin(2, win, [] { return HandlerMetaGame::getInstance()->getLessMetaCoinNum() == 0; });
}

}  // namespace
