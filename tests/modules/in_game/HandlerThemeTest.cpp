/*
 * Checks how the theme handler leads into slot rooms, out of them and from one to the next, and
 * what it keeps about lines, bets and free spins. A test makes a request, delivers the answer by
 * hand and compares the state, the getters and the recorded events. An accepted entry goes from
 * NONE through ENTERING to IN_THEME, and leaving goes back through LEAVING; a refusal returns to
 * the state before the request. Winnings are followed across the theme, free spin, mini game and
 * role handlers, which all have to agree on one run.
 */
#include <limits>

#include "messages/ThemeMessages.h"
#include "modules/in_game/GameDefine.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/scene/SceneMgr.h"
#include "modules/scene/Whereabouts.h"
#include "tests/modules/in_game/SlotHandlers.h"
#include "tests/support/UiFixture.h"
#include "timeline/TimeLine.h"
#include "ui/IScreen.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct HandlerThemeTest : SlotHandlers {
    void answerEnter(int themeId, int result) {
        deliver<MsgEnterThemeReturn>([&](auto& m) { m.themeId = themeId, m.result = static_cast<int8_t>(result); });
    }
    void answerLeave(int themeId, int result) {
        deliver<MsgLeaveThemeReturn>([&](auto& m) { m.themeId = themeId, m.result = static_cast<int8_t>(result); });
    }
    void syncBonusGames(int count) {
        deliver<MsgSyncThemeInfo>([&](auto& m) { m.bonusGameCount = static_cast<uint8_t>(count); });
    }
    // Through the lobby, like every other way into a theme.
    static bool isNextThemeWanted() {
        std::vector<TimeLine*> entries;
        RootTimeLine::getInstance()->getSubTimeLinesByName(entries, "RequestEnterThemeATL");
        // Removing the entry keeps it from being counted again by the next check. After the
        // removal only the number of collected pointers is used, so it does not matter whether the
        // entries still exist.
        return RootTimeLine::getInstance()->removeSubTimeLinesByName("RequestEnterThemeATL") && entries.size() == 1;
    }

    Events events{theme,
                  {"ENTER_THE_THEME", "ENTER_THE_THEME_FAILED", "PRE_LEAVE_THE_THEME", "LEAVE_THE_THEME",
                   "LEAVE_THE_THEME_FAILED", "ENTER_THE_NEWMEOWING", "LEAVE_THE_NEWMEOWING", "ENTER_THE_ZEUS_FAILED",
                   "LEAVE_THE_AGEOFSTEAM_FAILED", "REQUEST_ENTER_VIKING_THEME"}};
};

}  // namespace

TEST_F(HandlerThemeTest, LeadsIntoAThemeAndOutAgain) {
    using Theme = HandlerTheme;
    struct {
        const char* what;
        std::function<bool()> step;
        bool isAccepted;
        int state;
        std::vector<std::string> heard;
    } cases[] = {
        {"leaving the lobby", [&] { return theme->requestLeaveTheme(1, 4); }, false, Theme::NONE, {}},
        {"entering", [&] { return theme->requestEnterTheme(1); }, true, Theme::ENTERING, {}},
        {"entering twice", [&] { return theme->requestEnterTheme(2); }, false, Theme::ENTERING, {}},
        {"refused", [&] { return answerEnter(1, 1), true; }, true, Theme::NONE, {"ENTER_THE_THEME_FAILED"}},
        {"entering again", [&] { return theme->requestEnterTheme(1); }, true, Theme::ENTERING, {}},
        {"entered", [&] { return answerEnter(1, 0), true; }, true, Theme::IN_THEME, {"ENTER_THE_THEME"}},
        {"leaving before the bonus game",
         [&] { return syncBonusGames(1), theme->requestLeaveTheme(1, 4); },
         false,
         Theme::IN_THEME,
         {}},
        {"leaving", [&] { return syncBonusGames(0), theme->requestLeaveTheme(1, 4); }, true, Theme::LEAVING, {}},
        {"not allowed", [&] { return answerLeave(1, 1), true; }, true, Theme::IN_THEME, {"LEAVE_THE_THEME_FAILED"}},
        {"leaving again", [&] { return theme->requestLeaveTheme(1, 4); }, true, Theme::LEAVING, {}},
        {"left",
         [&] { return answerLeave(1, 0), true; },
         true,
         Theme::NONE,
         {"PRE_LEAVE_THE_THEME", "LEAVE_THE_THEME"}},
    };
    // The rows form one visit and depend on their order. A waiting bonus game blocks the way out,
    // which is why the count is set to 1 for the refused request and back to 0 for the next.
    for (auto& c : cases) {
        EXPECT_EQ(c.step(), c.isAccepted) << c.what;
        EXPECT_EQ(theme->getState(), c.state) << c.what;
        EXPECT_EQ(events.take(), c.heard) << c.what;
    }
    EXPECT_EQ(theme->getCurrThemeId(), 0);
    EXPECT_THAT(assertErrors, IsEmpty());
    // Both accepted leave requests reach the server, the one it refused and the one it granted.
    // Waiting for the second also covers the earlier entries, of which there would be three if
    // "entering twice" had been sent.
    ASSERT_TRUE(server.waitFor<MsgLeaveTheme>(2));
    EXPECT_EQ(server.received<MsgEnterTheme>().size(), 2u);
}

TEST_F(HandlerThemeTest, TellsTheSpecialThemesByTheirOwnEvents) {
    // For these themes the special event replaces the general one, as the exact lists show. Only
    // PRE_LEAVE_THE_THEME stays common to both kinds.
    theme->requestEnterTheme(GameDefine::THEME_ZEUS);
    answerEnter(GameDefine::THEME_ZEUS, 1);
    EXPECT_THAT(events.take(), ElementsAre("ENTER_THE_ZEUS_FAILED"));
    theme->requestEnterTheme(GameDefine::THEME_NEW_MEOWING);
    answerEnter(GameDefine::THEME_NEW_MEOWING, 0);
    EXPECT_THAT(events.take(), ElementsAre("ENTER_THE_NEWMEOWING"));
    theme->requestLeaveTheme(GameDefine::THEME_NEW_MEOWING, HandlerTheme::LEAVE_TO_LOBBY);
    answerLeave(GameDefine::THEME_NEW_MEOWING, 0);
    EXPECT_THAT(events.take(), ElementsAre("PRE_LEAVE_THE_THEME", "LEAVE_THE_NEWMEOWING"));
}

TEST_F(HandlerThemeTest, GoesFromThemeToTheme) {
    // Only who has come as far as the lobby is let into a room.
    struct EmptyScreen : IScreen {
        bool initialize() override { return true; }
        void terminate() override {}
    };
    // A test fixture is abstract until it has a TestBody(), so an empty one allows it to be
    // created as a local object. The framework does not call SetUp() or TearDown() on such an
    // object.
    struct Windows : UiFixture {
        void TestBody() override {}
    } windows;
    auto* scenes = SceneMgr::getInstance();
    // Empty screens are enough here, since the test needs the scene to change but nothing to be
    // drawn.
    scenes->setSceneFactory([](int) { return new EmptyScreen; });
    Whereabouts::getInstance()->initialize();
    scenes->switchSceneTo(SceneMgr::SCENE_LOBBY);

    enterTheme(1);
    // Leaving for an unlocked theme does not enter it at once: the granted answer puts a request
    // on the root timeline, which the check finds and removes.
    theme->requestLeaveTheme(1, HandlerTheme::LEAVE_TO_UNLOCKED_THEME);
    answerLeave(1, 0);
    EXPECT_TRUE(isNextThemeWanted());
    enterTheme(34);
    events.take();

    auto* tournaments = HandlerNewTournaments::getInstance();
    // The target has to be set before leaving, because the reason LEAVE_TO_TOURNAMENT does not
    // itself say which theme comes next.
    tournaments->setNextEnterThemeId(3);
    theme->requestLeaveTheme(34, HandlerTheme::LEAVE_TO_TOURNAMENT);
    answerLeave(34, 0);
    EXPECT_TRUE(isNextThemeWanted());
    enterTheme(3);
    events.take();
    // For this target the handler sends an event where it queued a timeline entry for theme 3.
    tournaments->setNextEnterThemeId(GameDefine::THEME_VIKING);
    theme->requestLeaveTheme(3, HandlerTheme::LEAVE_TO_TOURNAMENT);
    answerLeave(3, 0);
    EXPECT_THAT(events.take(), ElementsAre("REQUEST_ENTER_VIKING_THEME"));
    EXPECT_EQ(theme->getState(), HandlerTheme::NONE);  // that theme has a protocol of its own
}

TEST_F(HandlerThemeTest, StaysIdleWithoutAConnection) {
    enterTheme(1);
    manager->disconnect();
    EXPECT_FALSE(theme->requestLeaveTheme(1, 4));
    EXPECT_EQ(theme->getState(), HandlerTheme::IN_THEME);
    EXPECT_FALSE(game->requestSpin(25, 100));
    EXPECT_EQ(game->getState(), HandlerGame::IDLE);
    // Back to NONE first, since an entry is refused in IN_THEME anyway and the next check would
    // then say nothing about the connection.
    theme->reset();
    EXPECT_FALSE(theme->requestEnterTheme(1));
    EXPECT_EQ(theme->getState(), HandlerTheme::NONE);
}

TEST_F(HandlerThemeTest, KeepsToLinesAndBetsThatThereAre) {
    // The number of lines is held between 0 and 99: -3 becomes 0, and 100 as well as the largest
    // int become 99.
    const std::pair<int, int> maxLines[] = {
        {-3, 0}, {25, 25}, {99, 99}, {100, 99}, {std::numeric_limits<int>::max(), 99}};
    for (auto [sent, kept] : maxLines) {
        deliver<MsgEnterThemeReturn>([&](auto& m) { m.maxLines = sent, m.bets = {100, 200, 500}, m.defaultBet = 200; });
        EXPECT_EQ(theme->getMaxLines(), kept) << sent;
    }
    // The default bet of 200 is looked up in {100, 200, 500}, and its index leads back to the same
    // amount.
    EXPECT_EQ(theme->getBetCoins(theme->getDefaultBetIndex()), 200);
    EXPECT_EQ(theme->getCurMaxBetCoins(), 500);
    deliver<MsgLevelUpUpdateBetInfo>([](auto& m) { m.bets = {300}; });
    EXPECT_EQ(theme->getDefaultBetIndex(), 0);  // the default is no longer among them
    // Only index 0 exists in the new list {300}. An index past the end or below zero gives 0
    // coins, and so does the highest bet once the list is empty.
    EXPECT_EQ(theme->getBetCoins(2), 0);
    EXPECT_EQ(theme->getBetCoins(-1), 0);
    deliver(MsgLevelUpUpdateBetInfo());
    EXPECT_EQ(theme->getCurMaxBetCoins(), 0);

    deliver<MsgBoostConsumeInfo>([](auto& m) { m.consumes = {{7, 3}}; });
    EXPECT_EQ(theme->getNumItemToBeConsumed(7), 3);
    // An item the server did not list costs one piece, whereas item 7 costs the 3 it was given.
    EXPECT_EQ(theme->getNumItemToBeConsumed(8), 1);
}

// The spin that uses up the last free one is still free, and a run that was left does not add to the next.
TEST_F(HandlerThemeTest, CountsAFreeSpinRun) {
    deliver<MsgInitPlayerInfo>([](auto& m) { m.coins = 1000; });
    // The number of free spins left is told before the result, and the closing line ends the spin
    // so that the next request can be made.
    auto spin = [&](int freeCount, int64_t coins) {
        deliver<MsgSyncThemeInfo>([&](auto& m) { m.freeCount = freeCount; });
        spinWith({}, coins);
        closeSpin();
    };
    Events rewards(freeSpins, {"FREESPIN_STATE_MINIGAME_REWARD"});
    auto payBonusGame = [&](int64_t coins) {
        HandlerMiniGame::getInstance()->dispatchEvent(
            HandlerMiniGameEvent(HandlerMiniGameEvent::NOTICE_MINIGAME_REWARD_COINS, 0, coins));
    };
    enterTheme(1);
    // Outside a free spin run a bonus game's payment is not passed on as a free spin reward.
    payBonusGame(70);
    EXPECT_THAT(rewards.take(), IsEmpty());
    struct {
        int freeCount;  // told before the result
        int64_t coins, total, credited;
    } spins[] = {{2, 10, 0, 1010}, {1, 200, 200, 1010}, {0, 50, 250, 1010}};
    // The first spin wins the run but is itself paid, so its 10 coins go to the player: 1000 + 10
    // = 1010. The next two are free, and their 200 and 50 add up to 250 in the run's total while
    // the player's coins stay at 1010.
    for (auto& s : spins) {
        spin(s.freeCount, s.coins);
        EXPECT_EQ(freeSpins->getFreeSpinTotalCoins(), s.total);
        EXPECT_EQ(role->getCoins(), s.credited);
    }
    // The base is the total before the bonus game, 250, from which the display can count up to 250
    // + 1000 = 1250.
    payBonusGame(1000);
    EXPECT_EQ(freeSpins->getFreeSpinAddCoinsBase(), 250);
    EXPECT_EQ(freeSpins->getFreeSpinTotalCoins(), 1250);
    EXPECT_THAT(rewards.take(), ElementsAre("FREESPIN_STATE_MINIGAME_REWARD"));

    deliver<MsgFreeSpinEnd>([](auto& m) { m.freeSpinsPlayed = 2, m.freeSpinTotalWin = 1250; });
    EXPECT_TRUE(theme->isFreeSpinJustEnded());
    EXPECT_FALSE(theme->isFreeSpinState());
    // An ordinary spin is credited directly again: 1010 + 5 = 1015. The 1250 of the run are not
    // part of it.
    spin(0, 5);
    EXPECT_EQ(role->getCoins(), 1015);

    theme->reset();
    // Coming in with 3 spins left resumes a run, and its total starts at 0 instead of the 1250
    // from before.
    enterTheme(1, 3);
    EXPECT_TRUE(theme->isFreeSpinState());
    EXPECT_TRUE(freeSpins->isFreeSpining());
    EXPECT_EQ(freeSpins->getFreeSpinTotalCoins(), 0);
}

// While they last, the server's word on the coins is not taken.
TEST_F(HandlerThemeTest, FreeSpinsEndWithTheStayInEveryKindOfTheme) {
    for (const int themeId : {1, 44, 45, 46}) {
        enterTheme(themeId, 3);
        ASSERT_TRUE(freeSpins->isFreeSpining()) << themeId;
        ASSERT_TRUE(theme->requestLeaveTheme(themeId, HandlerTheme::LEAVE_TO_LOBBY));
        answerLeave(themeId, 0);
        // This has to be checked before the next entry, which starts a run of its own and would
        // hide one that had outlived the stay.
        EXPECT_FALSE(freeSpins->isFreeSpining()) << themeId;
    }
}

TEST_F(HandlerThemeTest, TakesOnlyLinesAndBetsThatCanBePlayed) {
    theme->requestEnterTheme(1);
    deliver<MsgEnterThemeReturn>([](auto& m) {
        m.themeId = 1, m.maxLines = 25, m.defaultLines = 26;
        // A negative bet cannot be played, and half the largest int64_t overflows as soon as it is
        // multiplied by 25 lines. Both are left out of the list, which keeps just 100.
        m.bets = {-1, 100, std::numeric_limits<int64_t>::max() / 2};
    });
    EXPECT_EQ(theme->getDefaultLines(), 25);
    EXPECT_THAT(theme->getBetInfo(), ElementsAre(100));
    // A default below one line is raised to 1, just as 26 was lowered to the maximum of 25 above.
    deliver<MsgSyncThemeInfo>([](auto& m) { m.themeId = 1, m.defaultLines = -3; });
    EXPECT_EQ(theme->getDefaultLines(), 1);
}
