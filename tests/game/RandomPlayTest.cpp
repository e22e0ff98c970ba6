// A player who taps whatever he sees, among all troubles that a device, a line and the servers can make. A seed names
// one such evening: the places he goes to, what he does there, and his luck. Any other seed is played by
//
//     RANDOM_PLAY_SEED=17 build/test/bin/test_game --gtest_filter='*RandomPlay*'
#include <gmock/gmock.h>

#include <atomic>
#include <cstdlib>

#include "engine/scene/Director.h"
#include "messages/DailyPvpMessages.h"
#include "messages/PvpMessages.h"
#include "messages/SpinMessages.h"
#include "messages/VikingMessages.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"
#include "server/Levels.h"
#include "tests/game/News.h"
#include "tests/game/Troubles.h"
#include "ui/UiResMgr.h"

using engine::Director;

namespace {

// Plays a random but repeatable evening for each seed and checks in between that the player can go
// on and that the client's amounts equal the server's. After a start on a spoiled network come
// three bursts; each takes a place from PLACES, mixes random actions with troubles, and is closed
// by expectThatHeCanPlay, which wants a calm lobby, equal amounts, a played spin and no faults in
// the news. Troubles may last from one round into the next until something takes them back, so
// holdAnswers(false) has to come before the checks that need the server's answers.
constexpr int64_t RICH = 100'000'000;

// Where a burst begins.
constexpr int PLACES[] = {1,  RandomPlayer::PVP,
                          44, RandomPlayer::LOBBY,
                          43, RandomPlayer::DAILY_TOURNAMENT,
                          45, RandomPlayer::SHOP,
                          2,  RandomPlayer::TIMED_TOURNAMENT,
                          46, 3};
constexpr uint32_t BURSTS = 3;  // so four seeds in a row go everywhere

// The members are built in their order and end in the reverse one: troubles and news lean on
// player and go before it, and the counter outlives the server that adds to it.
class RandomPlay : public testing::TestWithParam<uint32_t> {
  protected:
    // He begins at a level at which every room is open to him.
    RandomPlay() {
        constexpr int LEVEL = 6;
        // The server works on a thread of its own, so its hooks are changed under its lock.
        const auto guard = player.server().lock();
        player.server().hooks.loggingIn.add([](Account& account) {
            // This runs at each login, and an evening may have many. A higher level that he has
            // won meanwhile must not be taken back.
            if (account.level >= LEVEL) return;
            account.level = LEVEL;
            // Level and experience have to agree, so the one is derived from the other.
            account.exp = getExpOfLevel(LEVEL);
        });
        player.server().hooks.spinShown.add([this](Player&, const PlayedSpin&) { ++m_spins; });
    }

    // --- The evening

    // What doesn't come at the first start has to come later, also what is asked for only once.
    void beginOnAPoorNetwork() {
        constexpr int KNOCKS = 8;
        news.beQuiet(true);
        troubles.spoilPages();
        ASSERT_TRUE(player.reachLobby());
        for (int i = 0; i < KNOCKS; ++i) {
            // He knocks only when nothing stood in his way, so up to eight times in some four
            // seconds.
            if (!player.getOn()) player.knockAt(RandomPlayer::PVP);
            player.pass(0.5F);
        }
        troubles.breakDownloads();
        player.pass(5);
        troubles.mendPages();
        ASSERT_TRUE(player.reachLobby());
        // Goes once more to the place he knocked at while the pages were spoiled, now that they
        // are mended.
        ASSERT_TRUE(player.enter(RandomPlayer::PVP));
        ASSERT_TRUE(player.reachLobby());
        expectThatNothingIsMissing();
    }
    // Three rounds of forty actions. A player who is still in a room or the shop after a round
    // goes on from there; otherwise his amounts are checked, he is made rich and sent to the place
    // again.
    void playBurst(int place) {
        constexpr int ROUNDS = 3;
        constexpr int ACTIONS = 40;
        news.beQuiet(false);
        for (int round = 0; round < ROUNDS; ++round) {
            player.takeNextDice();
            if (!RandomPlayer::isInRoom() && !RandomPlayer::isIn(RandomPlayer::SHOP)) {
                troubles.holdAnswers(false);
                ASSERT_TRUE(player.reachLobby());
                // Compared before setCoins, which would cover up a loss. The macro is needed
                // because a failed ASSERT in a helper ends just that helper and not its caller.
                ASSERT_NO_FATAL_FAILURE(expectTheServersAmounts());
                troubles.setCoins(RICH);
                ASSERT_TRUE(player.enter(place)) << "place " << place;
                if (place != RandomPlayer::LOBBY && player.oneIn(2)) {
                    player.turnRoundAtOnce();
                    ASSERT_TRUE(player.reachLobby());
                    ASSERT_TRUE(player.enter(place)) << "place " << place;
                }
                // Done after the way in, so that he enters rich and may run out of coins while he
                // plays.
                if (player.oneIn(8)) troubles.setCoins(player.below(2000));
            }
            // In about one round of four, answers stay held if the last actions left them so. In
            // half of the others the room has to prove that it goes on, which makes about three
            // rounds in eight.
            if (!player.oneIn(4)) {
                troubles.holdAnswers(false);
                if (player.oneIn(2)) {
                    ASSERT_NO_FATAL_FAILURE(expectThatTheRoomGoesOn());
                }
            }
            // Drawn once and kept, so that refuseSome and the grantAll at the end of the round go
            // together.
            const bool isRefused = player.oneIn(2);
            if (isRefused) {
                troubles.bringSomethingAbout();
                troubles.refuseSome();
            }
            player.playSensibly();
            for (int action = 0; action < ACTIONS; ++action) {
                player.takeNextDice();
                doAnything();
                ASSERT_FALSE(Director::getInstance().isEnding());
            }
            if (isRefused) {
                // He has to find his way out while the refusals are still in force. They are
                // lifted after that.
                troubles.holdAnswers(false);
                ASSERT_TRUE(player.reachLobby()) << "while the server refuses";
                troubles.grantAll();
            }
        }
    }
    void doAnything() {
        // Out of 200 values 35 mean a spin, 117 a tap, 12 a drag, 10 the back button and 15 the
        // holding or release of answers. Three kinds of trouble have 3 each, and the line is cut
        // about once in 200 actions, as the last two values are halved.
        const uint32_t what = player.below(200);
        if (what < 35) {
            if (!player.trySpin()) player.tryAny(Tour::listWaysOn());
        } else if (what < 152) {
            player.tapAnything();
        } else if (what < 155) {
            troubles.bringSomethingAbout();
        } else if (what < 167) {
            player.dragAnywhere();
        } else if (what < 177) {
            player.pressBack();
        } else if (what < 192) {
            troubles.holdAnswers(player.oneIn(2));
        } else if (what < 195) {
            troubles.refuseEntry();
        } else if (what < 198) {
            troubles.goAway();
        } else if (player.oneIn(2)) {
            troubles.cutLine();
        }
        // Two of the seven are zero, so about two actions in seven are followed by the next
        // without a pause.
        constexpr float PAUSES[] = {0, 0, 0.1F, 0.3F, 0.6F, 1, 3};
        player.pass(PAUSES[player.below(std::size(PAUSES))]);
    }

    // --- What has to be so

    // In the top bar, which shows whole coins.
    void expectTheServersAmounts() {
        const auto* role = HandlerRole::getInstance();
        const auto getShown = [&] {
            return std::tuple(role->getCoinsForDisplay(), player.getNumber("m_LblCoins"),
                              player.getNumber("m_LblCash"));
        };
        // The lock is let go when this returns, so the server can work on while the game passes
        // time below. With 12345 coins in the account the label has to say 123.
        const auto getKept = [&] {
            const auto guard = player.server().lock();
            const Account& account = player.server().accountOf(role->getOrvId());
            return std::tuple(account.coins, account.coins / 100, int64_t{account.gems});
        };
        // The client may lag behind, so both sides get up to fifteen tries, a second apart, to
        // meet. The comparison after the loop prints both if they don't.
        for (int second = 0; second < 15 && getShown() != getKept(); ++second) {
            player.getOn();
            player.pass(1);
        }
        ASSERT_EQ(getShown(), getKept());
    }
    // Each of four kinds of room has a spin request of its own. The sum goes back as far as the
    // last forgetReceived.
    size_t countSpins() {
        SampleServer& server = player.server();
        return server.received<MsgStartSpin>().size() + server.received<MsgSpeciThemeSpin>().size() +
               server.received<MsgPvpStartSpin>().size() + server.received<MsgDailyPvpStartSpin>().size();
    }
    // The way out would hide reels that never come to rest.
    void expectThatTheRoomGoesOn() {
        // Only spins asked for from now on may prove that the room is alive.
        player.server().forgetReceived();
        const auto goesOn = [this] {
            return !RandomPlayer::isInRoom() || countSpins() > 0 || Tour::canSpin() ||
                   Finger::canPress("m_BtnPvpMaxBet");
        };
        // He heads for the lobby only from a sub-scene such as the shop, which can lie over the
        // room. In the room itself he just clears boxes and waits.
        ASSERT_TRUE(player.carryOnUntil(goesOn, [this] {
            if (SceneMgr::getInstance()->getCurrentSubSceneId() != 0) player.makeForLobby();
        }));
    }
    // And that he has been told everything by then.
    void expectThatHeCanPlay() {
        news.beQuiet(true);
        troubles.holdAnswers(false);
        ASSERT_NO_FATAL_FAILURE(expectThatTheRoomGoesOn());
        ASSERT_TRUE(player.reachLobby());
        ASSERT_NO_FATAL_FAILURE(expectTheServersAmounts());
        troubles.setCoins(RICH);
        const int spinsBefore = m_spins;
        // The server raises m_spins, so a spin counts when it has been played and not when the
        // button is pressed.
        const auto hasPlayed = [&] { return m_spins > spinsBefore && news.hasSeen(News::LEVEL); };
        ASSERT_TRUE(player.carryOnUntil(hasPlayed, [this] {
            if (RandomPlayer::isInLobby()) return player.knockAt(1);
            const bool isElsewhere = HandlerPvp::getInstance()->isInPvpRoom() || RandomPlayer::isIn(RandomPlayer::SHOP);
            // Dice are thrown only when no spin was possible, and one time in 40 he then gives the
            // room up. At two looks a second that leaves it some twenty seconds on average to let
            // him spin.
            if (isElsewhere || (!player.trySpin() && player.oneIn(40))) player.makeForLobby();
        })) << testing::PrintToString(news.listFaults());
        ASSERT_TRUE(player.reachLobby());
        ASSERT_NO_FATAL_FAILURE(expectTheServersAmounts());
        // Asked last, so that what turns up on the way back to the lobby counts too.
        ASSERT_THAT(news.listFaults(), testing::IsEmpty());
    }
    void expectThatNothingIsMissing() {
        PanelLobby::getInstance()->forceGoBackThemeMenu(false);
        player.pass(1);
        const auto* none = UiResMgr::getInstance()->findGraphicsStyle("");
        for (const auto& theme : HandlerLobby::getInstance()->getAllThemeInfo()) {
            const auto* card = player.find("theme" + std::to_string(theme.lobbyThemeId) + "/m_BtnIcon");
            // An ASSERT, because the next line goes through the pointer. The check of the style is
            // an EXPECT, so that one run names each card that fails it.
            ASSERT_TRUE(card) << theme.lobbyThemeId;
            EXPECT_NE(card->getBgStyle(), none) << "the card of theme " << theme.lobbyThemeId;
        }
        const auto isListed = [] { return Finger::find("MsgBoxMixedBonus/earn1") != nullptr; };
        EXPECT_TRUE(player.carryOnUntil(isListed, [this] {
            player.tryTap("m_BtnEarnCoins");
            player.pass(1);
            player.tryTap("MsgBoxMixedBonus/m_BtnEarnCoins");
            player.pass(2);
        }));
    }

    // Telling what he did takes a picture of the game, so it comes before the server is stopped.
    void TearDown() override {
        player.tellWhatHeMet();
        if (HasFailure()) player.tellWhatHeDid();
        player.server().stop();  // before what it tells ends
    }

    std::atomic<int> m_spins = 0;  // that the server has played
    RandomPlayer player{GetParam()};
    Troubles troubles{player};
    News news{player.server(), GetParam()};
};

TEST_P(RandomPlay, NeverLocksThePlayerInOrLosesHisCoins) {
    ASSERT_NO_FATAL_FAILURE(beginOnAPoorNetwork());
    for (uint32_t burst = 0; burst < BURSTS; ++burst) {
        // Seed 1 starts at index 3 and goes to LOBBY, 43 and DAILY_TOURNAMENT. Seed 17 gives 51,
        // 52 and 53, which leave 3, 4 and 5 when divided by 12, so it visits the same places with
        // other luck.
        ASSERT_NO_FATAL_FAILURE(playBurst(PLACES[(GetParam() * BURSTS + burst) % std::size(PLACES)]));
        ASSERT_NO_FATAL_FAILURE(expectThatHeCanPlay());
        ASSERT_THAT(player.assertBoxes, testing::IsEmpty());
    }
}

// Text that isn't a number gives 0 from atoi, and so plays seed 0.
std::vector<uint32_t> chooseSeeds() {
    const char* given = std::getenv("RANDOM_PLAY_SEED");
    if (given) return {static_cast<uint32_t>(std::atoi(given))};
    return {0, 1, 2, 3};
}

// Tests are named by position and not by seed: with a given seed the single test ends in /0.
INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlay, testing::ValuesIn(chooseSeeds()));

}  // namespace
