/*
 * Drives the bonus game handler message by message and checks its state, its events and the
 * player's coins. A test enters a game of a given type, usually makes a request, and delivers the
 * answer by hand. Stage and leave answers count only while the handler waits for them, so the
 * request has to come first. The type decides under which event names an answer is passed on, and
 * running free spins decide whether a win is credited at once.
 */
#include "modules/mini_game/HandlerMiniAgeOfSteamEvent.h"
#include "tests/modules/in_game/SlotHandlers.h"
#include "tests/support/LogLines.h"

using testing::ElementsAre;
using testing::IsEmpty;
using Event = HandlerMiniGameEvent;

namespace {

struct HandlerMiniGameTest : SlotHandlers {
    HandlerMiniGameTest() { bonus->initialize(); }

    void enter(uint8_t type, int8_t result = 0) {
        // A handler that is still in a game refuses to enter another, so whatever the last round
        // left is cleared first.
        bonus->reset();
        ASSERT_TRUE(bonus->requestEnterMiniGame());
        deliver<MsgMiniGameEnterResponse>([&](auto& m) {
            m.result = result;
            m.bet = 500;
            m.miniGameType = type;
        });
    }
    // Stage 0 stands for the last stage, the one that pays; other numbers leave the game running.
    static void answerStage(int stage, int16_t totalRate) {
        deliver<MsgMiniGameStageResponse>([&](auto& m) {
            m.stage = stage;
            m.totalRate = totalRate;
            m.rates = {3, 5};
        });
    }

    // A singleton shared by the tests, so its state carries over unless it is reset.
    HandlerMiniGame* bonus = HandlerMiniGame::getInstance();
};

}  // namespace

TEST_F(HandlerMiniGameTest, EachTypeIsEnteredAndLeftUnderItsOwnNames) {
    struct {
        uint8_t type;
        int8_t result;
        std::string entered;
        std::string left;
    } cases[] = {
        {1, 0, Event::TIME_TO_ENTER_MINI_GAME, Event::LEAVE_MINI_GAME_RESPONSE},
        {6, 1, Event::TIME_TO_ENTER_MINI_GAME, Event::LEAVE_MINI_GAME_RESPONSE},
        {7, 0, Event::TIME_TO_ENTER_MINI_GAME_AGE_OF_STEAM, Event::LEAVE_MINI_GAME_AGE_OF_STEAM_RESPONSE},
        {8, 0, Event::TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME45,
         Event::LEAVE_MINI_GAME_ROLLING_ICON_THEME45_RESPONSE},
        {9, 0, Event::TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME46,
         Event::LEAVE_MINI_GAME_ROLLING_ICON_THEME46_RESPONSE},
    };
    std::vector<std::string> ids{Event::ENTER_MINI_GAME_RESPONSE};
    // Types 1 and 6 put the same two names into the list, yet each event is expected once per
    // round.
    for (const auto& c : cases) ids.insert(ids.end(), {c.entered, c.left});
    Events events(bonus, ids);
    for (const auto& c : cases) {
        enter(c.type, c.result);
        // The answer carries 500 either way, but a refused entry leaves the bet at 0. The events
        // of entering and leaving still come, so the player is not stuck.
        EXPECT_EQ(bonus->getBet(), c.result == 0 ? 500 : 0);
        EXPECT_EQ(bonus->getFindPairResult(), c.result);
        ASSERT_TRUE(bonus->requestLeaveMiniGame());
        // Using the type as the count gives each round a different number, so a value left from
        // the round before would be noticed.
        deliver<MsgMiniGameLeaveResponse>([&](auto& m) { m.bonusGameCount = c.type; });
        EXPECT_THAT(events.take(), ElementsAre(Event::ENTER_MINI_GAME_RESPONSE, c.entered, c.left));
        EXPECT_EQ(theme->getBonusGameCount(), c.type);
        EXPECT_FALSE(bonus->isInMiniGame());
    }
}

TEST_F(HandlerMiniGameTest, RefusesRequestsAndDropsAnswersOutOfTurn) {
    const LogLines log;
    bonus->reset();
    // The chain goes on only while the calls return false, so all five are tried. Together with
    // the second entry below they make the six assert errors.
    EXPECT_FALSE(bonus->requestMiniGameStage() || bonus->requestMiniGameFindPair(1) || bonus->requestLeaveMiniGame() ||
                 bonus->requestMiniGameZeusSpin() || bonus->requestMiniGameAgeOfSteamSelect());
    enter(1);
    EXPECT_FALSE(bonus->requestEnterMiniGame());
    EXPECT_EQ(assertErrors.size(), 6U);

    // Nobody asked for this stage. If it were accepted it would pay 8 x 500 = 4000, hence the
    // check of the coins at the end.
    answerStage(0, 8);
    deliver(MsgMiniGameLeaveResponse());
    EXPECT_TRUE(log.has("state error, m_eState must be MGS_REQUESTING_STAGE"));
    EXPECT_EQ(bonus->getState(), HandlerMiniGame::MGS_IN_GAME);
    EXPECT_EQ(role->getCoins(), 0);
}

TEST_F(HandlerMiniGameTest, HearsTheRefusalOfThePickGamesInEveryGame) {
    const struct {
        uint8_t type;
        std::function<bool()> ask;
        std::string heard;
    } cases[] = {
        {2, [&] { return bonus->requestMiniGameRespinSpin(); }, Event::MINI_GAME_RESPIN_SPIN_RESPONSE},
        {5, [&] { return bonus->requestMiniGameFindPair(3); }, Event::MINI_GAME_FIND_PAIR_RESPONSE},
        {7, [&] { return bonus->requestMiniGameAgeOfSteamSelect(); },
         HandlerMiniAgeOfSteamEvent::MINI_AGEOFSTEAM_CHOICE_SELECT},
        {8, [&] { return bonus->requestMiniGameNewMeowingSpin(); }, Event::MINIGAME_SPIN_RETURN},
        {9, [&] { return bonus->requestMiniGameZeusSpin(); }, Event::MINIGAME_SPIN_RETURN},
    };
    for (const auto& c : cases) {
        enter(c.type);
        ASSERT_TRUE(c.ask());
        Events events(bonus, {c.heard});
        // The refusal comes as a plain stage response whatever the game asked for, and has to
        // reach the event that this type of game listens to.
        deliver<MsgMiniGameStageResponse>([](auto& m) { m.result = 1; });
        // The braces turn the type into an int, since a uint8_t would be printed as a character.
        EXPECT_THAT(events.take(), ElementsAre(c.heard)) << int{c.type};
        EXPECT_EQ(bonus->getState(), HandlerMiniGame::MGS_IN_GAME);
    }
}

TEST_F(HandlerMiniGameTest, CreditsTheLastStageButNotAmongFreeSpins) {
    for (const int freeCount : {0, 3}) {
        role->reset();
        freeSpins->initFreeSpinState(freeCount);
        enter(3);
        bonus->requestMiniGameStage();
        answerStage(2, 3);
        EXPECT_EQ(role->getCoins(), 0);
        bonus->requestMiniGameStage();
        answerStage(0, 8);
        // The total rate of the last stage alone counts: 8 x 500 = 4000, without the 3 of the
        // stage before. The displayed coins stay at 0, as the credit does not move them.
        EXPECT_EQ(role->getCoins(), freeCount == 0 ? 4000 : 0);
        EXPECT_EQ(role->getCoinsForDisplay(), 0);
        EXPECT_EQ(bonus->getRateInfo(1), 5);
        // Two rates were sent, so indexes 2 and -1 are out of range and read as 0.
        EXPECT_EQ(bonus->getRateInfo(2) + bonus->getRateInfo(-1), 0);
    }
}

TEST_F(HandlerMiniGameTest, CreditsWhateverElseWinsButNotAmongFreeSpins) {
    for (const int freeCount : {0, 3}) {
        role->reset();
        freeSpins->initFreeSpinState(freeCount);
        enter(2);
        bonus->requestMiniGameRespinSpin();
        deliver<MsgMiniGameRespinSpinResult>([](auto& m) { m.totalRate = 8; });
        EXPECT_EQ(role->getCoins(), freeCount == 0 ? 4000 : 0);
        enter(4);
        // The same result delivered twice pays once: 4000 + 700 = 4700.
        for (int times = 0; times < 2; ++times) deliver<MsgMiniGameResult>([](auto& m) { m.winCoins = 700; });
        EXPECT_EQ(role->getCoins(), freeCount == 0 ? 4700 : 0);
    }
}

TEST_F(HandlerMiniGameTest, KeepsTheWildsOfAllRespins) {
    enter(2);
    // The first respin names cell 7 as wild. The second names none with -1, but brings icon 11 at
    // index 2, which counts as wild too.
    for (const int16_t wild : {7, -1}) {
        bonus->requestMiniGameRespinSpin();
        deliver<MsgMiniGameRespinSpinResult>([&](auto& m) {
            m.wildPos = wild;
            m.icons = {1, 2, static_cast<uint8_t>(wild < 0 ? 11 : 3), 4, 5, 6, 7, 8};
        });
    }
    // Cell (1, 2) is index 1 x 5 + 2 = 7. It stays wild although the second respin put icon 8
    // there.
    EXPECT_TRUE(bonus->hasWildIconAtPos(1, 2) && bonus->hasWildIconAtPos(0, 2));
    // (0, 7) would also come to index 7, so the column has to be checked before the index is
    // formed.
    EXPECT_FALSE(bonus->obtainWild() || bonus->hasWildIconAtPos(0, 7) || bonus->hasWildIconAtPos(0, 1));
    EXPECT_EQ(bonus->getIconId(1, 2), 8);
    // (2, 4) is index 14, past the eight icons that were sent.
    EXPECT_EQ(bonus->getIconId(2, 4) + bonus->getIconId(-1, 0), 0);
}

TEST_F(HandlerMiniGameTest, CollectsTheSpinsOfARollingGame) {
    Events events(bonus, {Event::MINIGAME_SPIN_RETURN});
    enter(9);
    for (const uint8_t icon : {14, 3}) {
        bonus->requestMiniGameZeusSpin();
        deliver<MsgMiniGameStartSpinReturn>([&](auto& m) {
            m.winCoins = 700;
            m.cells.assign(15, {0, icon});
        });
        deliver<MsgMiniGameSpinRewardLineReturn>([](auto& m) {
            m.lineId = 2;
            // Each position is a row and a column. Column 200 does not exist and is dropped, and
            // columns without a position stay at -1.
            m.positions = {{1, 0}, {2, 1}, {0, 200}};
        });
        EXPECT_THAT(events.take(), IsEmpty());
        // Only the closing message fires the event. It adds no line of its own, and the list
        // starts anew with each spin, so one line is found both times.
        deliver<MsgMiniGameSpinRewardLineReturn>([](auto& m) { m.isLast = true; });
        EXPECT_EQ(events.take().size(), 1U);
        ASSERT_EQ(bonus->getWinInfoList().size(), 1U);
        EXPECT_THAT(bonus->getWinInfoList()[0].rows, ElementsAre(1, 2, -1, -1, -1));
        EXPECT_EQ(bonus->isJackpotWin(), icon == 14);
    }
    EXPECT_EQ(bonus->getTotalWinCoins(), 1400);
    EXPECT_EQ(bonus->getSpinOperateId(), 2);
    // Fifteen cells fill rows 0 to 2, so row 3 is outside and gives icon 1 instead of the 3 sent
    // last.
    EXPECT_EQ(bonus->getIconInfo(3, 0).iconId, 1);
}
