// What ends a stay, or comes between, at the worst of moments.
#include <gmock/gmock.h>

#include "app/ReelHarbor.h"
#include "messages/ScatterGameMessages.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/reels/RollIcon.h"
#include "modules/in_game/timeline/WinLineATL.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "server/SampleServer.h"
#include "server/Spins.h"
#include "tests/support/LogLines.h"
#include "tests/support/SlotRun.h"

namespace {

// Unlike a room whose spins the test answers by hand, this one has its spins answered by the
// server itself, with results queued through nextSpin() or held back by holdAnswers().
struct Stay : testing::Test {
    // Entered here because a fatal failure in SetUp() keeps the test body from running.
    void SetUp() override {
        ASSERT_TRUE(game.enterTheme(1));
        roomPosition = room->getPosition();
    }
    int64_t getServersCoins() {
        // Held until the coins have been copied into the return value, as the server may change
        // the account at the same time.
        const auto guard = game.server().lock();
        return game.server().accountOf(HandlerRole::getInstance()->getOrvId()).coins;
    }
    size_t countSpins() { return game.server().received<MsgStartSpin>().size(); }

    // Called from the lobby after the room was cut off. The counter must agree with the server, a
    // shaken room must be back in place, and each column must stand still with its first icon
    // exactly on the grid.
    void expectAllAtRest() {
        EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), getServersCoins());
        EXPECT_EQ(room->getPosition(), roomPosition);
        for (const PanelRoller* column : room->getRollers()) {
            EXPECT_FALSE(column->isRolling());
            EXPECT_EQ(column->getRollIconFromRowIndex(0)->getScreenPosition(), column->getIconScreenPosition(0));
        }
        EXPECT_THAT(game.assertBoxes, testing::IsEmpty());
    }

    // Five of the highest icon: the room shakes, the lines shine, the coins fly.
    void endAtEveryMoment(float step, bool isAnswerHeld, const std::function<void()>& end) {
        // With answers held only the first half second is tried; otherwise six seconds, which take
        // in the roll and the show of the win.
        const float last = isAnswerHeld ? 0.5F : 6;
        // Stops at the first failure instead of repeating it at later moments. As HasFailure()
        // covers the whole test, a second call then does nothing either.
        for (float moment = 0; moment < last && !HasFailure(); moment += step) {
            SCOPED_TRACE(moment);
            game.server().holdAnswers(isAnswerHeld);
            game.server().nextSpin({.winTimesBet = 3});
            game.tap("m_BtnSpinStart");
            game.run(moment);
            end();
            game.run(0.3F);
            // Let go only 0.3 s after the end, so the late answer to the spin meets a stay that is
            // already closing.
            game.server().holdAnswers(false);
            ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 60));
            expectAllAtRest();
            ASSERT_TRUE(game.enterTheme(1));
        }
    }

    // Declared before the panel, as members are made in this order and the game should be up when
    // the panel is asked for.
    SlotRun game;
    PanelGameRoom* room = PanelGameRoom::getInstance();
    Point roomPosition;
};

TEST_F(Stay, EndsCleanlyWheneverThePlayerLeaves) {
    endAtEveryMoment(0.1F, true, [&] { game.tap("m_BtnLobby"); });
    endAtEveryMoment(0.1F, false, [&] { game.pressBack(); });
}

TEST_F(Stay, EndsCleanlyWheneverTheGameStartsOver) {
    const auto restart = [] { ReelHarbor::restartGame(0, false); };
    endAtEveryMoment(0.25F, true, restart);
    endAtEveryMoment(0.35F, false, restart);
}

// The max line button starts a spin by itself. With back pressed right after it, that spin must
// not go out, even while the answers to other requests are late.
TEST_F(Stay, NothingIsSpunOnceThePlayerWantsToLeave) {
    game.server().holdAnswers(true);
    game.tap("m_BtnMaxLine");
    game.pressBack();
    game.run(1);
    EXPECT_FALSE(Finger::canPress("m_BtnSpinStart"));
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    EXPECT_EQ(countSpins(), 0u);
}

// As a box that was late, or the host, may ask.
TEST_F(Stay, GoesOnWhenAnotherThemeIsAskedFor) {
    for (const int themeId : {2, 99}) {
        PanelLobby::getInstance()->requestEnterTheme(themeId);
        game.run(3);
        ASSERT_EQ(SceneMgr::getInstance()->getCurrSceneId(), SceneMgr::SCENE_GAME) << themeId;
    }
    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    // Neither request may leave anything pending that would block a proper change of room.
    EXPECT_TRUE(game.enterTheme(2));
}

// The choice carries over from one spin to the next, so the three checks depend on their order.
// Two taps on lines lead from 25 to 1 and then 2; the max line button takes 25 lines and the
// highest bet and spins at once; a tap on the bet goes from 500 round to 100.
TEST_F(Stay, TheButtonsChooseWhatIsBet) {
    const auto spinWith = [&](std::initializer_list<const char*> buttons) {
        game.server().nextSpin({});
        for (const char* button : buttons) game.tap(button);
        game.run(1);
        EXPECT_TRUE(game.waitForIdle(10));
        const MsgStartSpin request = game.server().received<MsgStartSpin>().back();
        return std::pair<int, int64_t>(request.lines, request.bet);
    };
    using Bet = std::pair<int, int64_t>;
    EXPECT_EQ(spinWith({"m_BtnLine", "m_BtnLine", "m_BtnBet", "m_BtnSpinStart"}), Bet(2, 200));
    EXPECT_EQ(spinWith({"m_BtnMaxLine"}), Bet(25, 500));
    EXPECT_EQ(spinWith({"m_BtnBet", "m_BtnSpinStart"}), Bet(25, 100));
}

// Whatever he bets meanwhile, it is asked for with its own bet.
TEST_F(Stay, ARefusedFreeSpinWaitsForThePlayersNextSpin) {
    for (const char* button : {"m_BtnSpinStart", "m_BtnMaxLine"}) {
        game.server().forgetReceived();
        game.server().nextSpin({.freeSpins = 2});
        // Meets the first of the two free spins, so one paid and one refused request have been
        // sent by the first check.
        game.server().nextSpin({.refusal = 1});
        game.tap("m_BtnSpinStart");
        game.run(30);
        game.setThemeInfo(2, 0);
        game.run(10);
        // Neither forty seconds nor the new theme info may send the refused spin again; only the
        // player's tap does.
        EXPECT_EQ(countSpins(), 2u);
        game.server().nextSpin({});
        game.server().nextSpin({});
        game.tap("m_BtnBet");
        // Either button must start the waiting free spin. The new bet and the highest bet of the
        // max line button must both be ignored.
        game.tap(button);
        ASSERT_TRUE(game.waitForWindow("MsgBoxFreeSpinsAward", 30));
        game.pressBack();
        ASSERT_TRUE(game.waitForIdle(5));
        const auto spins = game.server().received<MsgStartSpin>();
        // One paid spin, one refused and two free ones. The second round expects 100 from its
        // first spin too, so the bet tapped in the first must leave no trace.
        EXPECT_THAT(spins, testing::AllOf(testing::SizeIs(4), testing::Each(testing::Field(&MsgStartSpin::bet, 100))));
    }
}

TEST_F(Stay, FreeSpinsAreSummedUpOverAVisitToTheLobby) {
    game.server().nextSpin({.freeSpins = 2});
    game.server().nextSpin({.winTimesBet = 3});
    game.tap("m_BtnSpinStart");
    ASSERT_TRUE(game.waitForRequest(2));
    // Leaves in the middle of the first free spin, whose win must still be in the sum after the
    // return.
    game.run(0.5F);
    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    game.server().nextSpin({});
    ASSERT_TRUE(game.requestTheme(1));
    ASSERT_TRUE(game.waitForWindow("MsgBoxFreeSpinsAward", 60));
    EXPECT_EQ(game.getText("m_LbFreeTime"), "2");
    // Three times the total bet of 2,500 is 7,500 coins, shown as 75. The second free spin wins
    // nothing.
    EXPECT_EQ(game.getText("m_LbFreeSpinBonus"), "75");
}

TEST_F(Stay, CoinsAreShownAgainAfterFreeSpinsThatWonNothing) {
    game.server().nextSpin({.freeSpins = 1});
    game.server().nextSpin({});
    game.tap("m_BtnSpinStart");
    ASSERT_TRUE(game.waitForWindow("MsgBoxFreeSpinsAward", 30));
    game.pressBack();
    ASSERT_TRUE(game.waitForIdle(5));
    // Coins that come from outside a spin. The counter must follow them even though the free spins
    // before had no win to bring it up to date.
    game.server().forEachPlayer([](Player& player) {
        player.account.coins += 250'000;
        updateCoins(player);
    });
    game.run(0.2F);
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), getServersCoins());
}

TEST_F(Stay, ARoomWithAFixedBetComesBackToItAfterFreeSpins) {
    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    // Takes over the server's part for this message, so it also has to note the theme in the
    // account. It must be in place before the room is entered, hence the way through the lobby.
    game.server().answerPlayer<MsgEnterTheme>([](Player& player, MsgEnterTheme& enter) {
        player.account.themeId = enter.themeId;
        MsgEnterThemeReturn answer = describeEntry(*SlotTheme::find(enter.themeId), player.account);
        answer.fixedMaxBet = 1;
        player.send(std::move(answer));
    });
    ASSERT_TRUE(game.enterTheme(1));
    EXPECT_EQ(game.getText("m_LblBet"), "5");
    game.server().nextSpin({.freeSpins = 1});
    game.server().nextSpin({});
    game.tap("m_BtnSpinStart");
    game.run(1);
    // Arrives while the round with the free spin is on. Afterwards the fixed bet has to be the top
    // of the new list, 1,000, and not the old 500.
    MsgLevelUpUpdateBetInfo level;
    level.bets = {100, 500, 1000};
    game.server().send(std::move(level));
    ASSERT_TRUE(game.waitForWindow("MsgBoxFreeSpinsAward", 30));
    game.pressBack();
    ASSERT_TRUE(game.waitForIdle(5));
    EXPECT_EQ(game.getText("m_LblBet"), "10");
}

// The stake starts at 200 and each list meets the stake left by the one before. 200 is in the
// first list and stays; the second lacks it, so it falls to the next lower step, 150; the third
// has nothing that low, so its smallest, 500, is taken.
TEST_F(Stay, ANewLevelsBetsRaiseNoStakeThatIsStillAStep) {
    game.tap("m_BtnBet");
    const std::pair<std::vector<int64_t>, const char*> cases[] = {
        {{200, 500, 1000}, "2"}, {{100, 150, 500}, "1.5"}, {{500, 1000, 2000}, "5"}};
    for (const auto& [bets, shown] : cases) {
        MsgLevelUpUpdateBetInfo level;
        level.bets = bets;
        game.server().send(std::move(level));
        game.run(0.2F);
        EXPECT_EQ(game.getText("m_LblBet"), shown);
    }
}

// With the line cut nothing can be sent until the player has logged in again. The box that tells him may be quicker.
TEST_F(Stay, ASpinThatCannotBeSentIsAskedForOnceAtMost) {
    const struct {
        NextSpin spin;
        const char* sequence;
    } cases[] = {{{}, "begin timeline NSlotsProxy:NextAutoSpinATL"},
                 {{.freeSpins = 2}, "begin timeline NSlotsProxy:NextFreeSpinATL"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.sequence);
        // The first case has cut the connection, so the second needs a new login before it can
        // play.
        if (&c != cases) {
            ReelHarbor::restartGame(0, false);
            ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 60));
            ASSERT_TRUE(game.enterTheme(1));
        }
        game.server().nextSpin(c.spin);
        game.tap("m_BtnAutoSpins");
        game.run(1);
        game.tap("m_BtnLimitlessSpin");
        game.run(1);
        // Opened after the first spin, just before the cut, so only sequences begun from here on
        // are counted.
        const LogLines log;
        game.server().withClient([](Connection& client) { client.cut(); });
        game.run(12);
        // None at all is fine as well, if the box came first. Two would mean that the room keeps
        // asking while nothing can be sent.
        EXPECT_LE(std::ranges::count(log.all(), c.sequence), 1);
    }
}

TEST_F(Stay, AScatterGameWaitsForItsThemeAndForTheOneBefore) {
    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    ASSERT_TRUE(game.enterTheme(2));
    game.server().holdAnswers(true);
    // The spin belongs to theme 2, but its answer comes only after the player has asked to leave.
    game.server().nextSpin({.scatterSpins = 2});
    game.tap("m_BtnSpinStart");
    game.pressBack();
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    ASSERT_TRUE(game.enterTheme(1));
    game.run(3);
    const auto countGames = [&] { return game.server().received<MsgScatterGameRequestSpin>().size(); };
    // The game is for theme 2, so it must not begin in theme 1.
    EXPECT_EQ(countGames(), 0u);

    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    game.tap("theme2");
    ASSERT_TRUE(game.waitFor([&] { return countGames() == 1; }, 20));
    game.run(1);
    // Announced while the first one is running. It may be asked for only after the award of the
    // first has been closed.
    MsgScatterGameInfo another;
    another.themeId = 2;
    another.spinCount = 2;
    game.server().send(std::move(another));
    ASSERT_TRUE(game.waitForWindow("MsgBoxFreeSpinsAward", 60));
    game.pressBack();
    game.run(10);  // the server knows of no second one, and refuses it
    EXPECT_EQ(countGames(), 2u);
    // The refused game must not keep the player in the room.
    game.pressBack();
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
}

TEST_F(Stay, TheLinesOfTheLastWinDoNotComeBackWithTheNextSpin) {
    game.server().nextSpin({.winTimesBet = 3});
    game.tap("m_BtnSpinStart");
    game.run(8);
    const auto* ribbon = WinLineATL::getLineLinker(0, 25, room->getPanelOutline());
    // The lines of the win take turns, so wait until this one is fully lit; otherwise a fade of 0
    // below could be mere chance.
    ASSERT_TRUE(game.waitFor([&] { return ribbon->getFade() == 1; }, 5));
    game.server().nextSpin({});
    game.tap("m_BtnSpinStart");
    // A single step, as the ribbon must be dark from the start of the spin and not fade out over
    // it.
    game.step();
    EXPECT_EQ(ribbon->getFade(), 0);
}

}  // namespace
