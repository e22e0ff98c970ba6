/*
 * Checks what the client's handlers answer once messages from the server have arrived. The
 * handlers are singletons that outlive a test, so the HandlerState fixture resets and initializes
 * the ones it lists, gives them a small theme catalogue and stops the clock. A test then passes
 * messages to deliver(), moves the clock by hand where time matters, and asks the handlers. The
 * order of messages within a test is part of it, since later answers build on earlier ones. The
 * last test needs no messages and calls the judges of near wins directly.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <functional>

#include "engine/base/Clock.h"
#include "engine/files/FileSystem.h"
#include "messages/HeartbeatMessages.h"
#include "modules/billboard/HandlerTournament.h"
#include "modules/boost/HandlerAutoGrowingCoin.h"
#include "modules/boost/HandlerBuff.h"
#include "modules/double_special_a/HandlerDoubleSpecialA.h"
#include "modules/game_events/HandlerEventPoster.h"
#include "modules/game_events/HandlerOrvPromotion.h"
#include "modules/in_game/ageOfSteam/HandlerAgeOfSteam.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"
#include "modules/in_game/zeus/HandlerZeus.h"
#include "modules/item/HandlerItem.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mise/HandlerDiagnosis.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/HandlerRole.h"
#include "modules/star/HandlerStar.h"
#include "net/IMsgMgr.h"
#include "tests/support/Deliver.h"
#include "tests/support/TemporaryFolder.h"

namespace {

// What handlers answer after the server has told it: the same way in as in the game, through the message queue.
struct HandlerState : testing::Test {
    // The catalogue decides which themes count as known: 1 to 10 and 43. Theme 99 is missing from
    // it, and tests use that id for an unknown theme.
    HandlerState() {
        std::string catalogue = "<themes>";
        for (int id : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 43}) {
            catalogue += "<themeinfo themeid='" + std::to_string(id) + "' resid='" + std::to_string(id + 100) + "'/>";
        }
        std::filesystem::create_directory(folder.path + "config");
        engine::FileSystem::replaceFile(folder.path + "config/themeInfo.xml", catalogue + "</themes>");
        // The folder is searched only while the catalogue is loaded. The theme handler keeps what
        // it read, so the root can be taken away before the temporary folder disappears.
        engine::FileSystem::getInstance().addSearchRoot(folder.path);
        HandlerTheme::getInstance()->loadThemeNameXml();
        engine::FileSystem::getInstance().removeSearchRoot(folder.path);

        // From here on time stands still until a test calls advance(), which makes countdowns
        // exact. It is set before the handlers start, so they can't pick up the system's time.
        engine::Clock::setManual(1'700'000'000'000'000);
        manager->initialize();
        for (auto* handler : handlers) {
            // What an earlier test left in a handler has to go first, or the "before" values of
            // this one would be wrong.
            handler->reset();
            handler->initialize();
        }
    }
    // Takes things down in reverse: the handlers first, then the manager that was started before
    // them, and last the clock, so that tests outside this fixture see real time again.
    ~HandlerState() override {
        for (auto* handler : handlers) handler->reset();
        manager->terminate();
        engine::Clock::setSystem();
    }

    TemporaryFolder folder;
    IMsgMgr* manager = IMsgMgr::getInstance();
    HandlerRole* role = HandlerRole::getInstance();
    HandlerLobby* lobby = HandlerLobby::getInstance();
    HandlerStar* star = HandlerStar::getInstance();
    HandlerBuff* buff = HandlerBuff::getInstance();
    HandlerAutoGrowingCoin* insurance = HandlerAutoGrowingCoin::getInstance();
    HandlerJackpot* jackpot = HandlerJackpot::getInstance();
    HandlerItem* item = HandlerItem::getInstance();
    HandlerDoubleSpecialA* gamble = HandlerDoubleSpecialA::getInstance();
    HandlerPvp* pvp = HandlerPvp::getInstance();
    HandlerNewTournaments* rounds = HandlerNewTournaments::getInstance();
    HandlerTournament* challenges = HandlerTournament::getInstance();
    HandlerOrvPromotion* promotion = HandlerOrvPromotion::getInstance();
    HandlerDiagnosis* diagnosis = HandlerDiagnosis::getInstance();
    // Members are initialized in the order of their declaration, so this array has to stay below
    // the pointers it copies. A handler missing here is neither reset nor initialized by the
    // fixture; a test that uses one, such as HandlerZeus, has to see to that itself.
    IMsgHandler* handlers[14] = {
        role,   lobby, star,   buff,       insurance, jackpot,   item,
        gamble, pvp,   rounds, challenges, promotion, diagnosis, HandlerFreeSpinControl::getInstance()};
};

TEST_F(HandlerState, FollowsTheServer) {
    // The rows share one set of handlers and run from top to bottom, so a row may start from what
    // another left: "coins change" begins with the 500 of the row above it. The level goes from
    // 100 - 30 = 70 to 400 - 100 - 130 = 170. Moving or removing a row can break those below.
    struct {
        const char* what;
        std::function<void()> arrives;
        std::function<int64_t()> answer;
        int64_t before, after;
    } cases[] = {
        {"coins", [&] { deliver<MsgInitPlayerInfo>([](auto& m) { m.coins = 500, m.exp = 30, m.maxExp = 100; }); },
         [&] { return role->getCoins(); }, 0, 500},
        {"coins change", [&] { deliver<MsgUpdatePlayerInfo>([](auto& m) { m.coins = 800; }); },
         [&] { return role->getCoins(); }, 500, 800},
        {"what a level still takes",
         [&] { deliver<MsgNotifyPlayerLevelup>([](auto& m) { m.exp = 130, m.preMaxExp = 100, m.maxExp = 400; }); },
         [&] { return role->getCurLevelupNeedExp(); }, 70, 170},
        {"a theme that this version doesn't know",
         [&] { deliver<MsgThemeAppendInfo>([](auto& m) { m.appends[99].gamePlay = 2; }); },
         [&] { return lobby->getGamePlayFromThemeId(99); }, 0, 0},
        {"a theme's kind of game", [&] { deliver<MsgThemeAppendInfo>([](auto& m) { m.appends[43].gamePlay = 2; }); },
         [&] { return lobby->getGamePlayFromThemeId(43); }, 0, 2},
        {"a theme's features", [&] { deliver<MsgThemeFeatureInfo>([](auto& m) { m.themes[5].features = 12; }); },
         [&] { return lobby->isFeature(5, MsgThemeFeatureInfo::TF_FREE_SPIN_BET_MULTIPLE); }, false, true},
        {"star rank", [&] { deliver<MsgStarExpUpdate>([](auto& m) { m.starRank = 3; }); },
         [&] { return star->getStarRank(); }, 0, 3},
        {"what a star rank takes", [&] { deliver<MsgStarRankInfo>([](auto& m) {
                                             // The list starts with rank 1, so rank 5 is the fifth
                                             // entry, 40.
                                             m.rankExp = {0, 10, 20, 30, 40};
                                         }); },
         [&] { return star->getTotalExpOfRank(5); }, 0, 40},
        {"a boost's type", [&] { deliver<MsgItemConifg>([](auto& m) {
                                     // Item 9 is listed twice with different values. The first
                                     // entry wins: the type is 12, and the next row, which
                                     // delivers nothing, finds its 5 as the worth.
                                     m.items = {{9, 12, 5}, {9, 1, 1}};
                                 }); },
         [&] { return item->getItemType(9); }, 0, 12},
        {"an item's worth", [] {}, [&] { return item->getItemParam(9); }, 5, 5},
        {"the card gamble", [&] { deliver<MsgDoubleSpecailA>([](auto& m) { m.available = 1, m.baseCoins = 70; }); },
         [&] { return gamble->isAvailable() ? gamble->getBaseCoins() : 0; }, 0, 70},
        {"the card gamble is over", [&] { deliver(MsgDoubleSpecailA()); }, [&] { return gamble->isAvailable(); }, true,
         false},
        {"the jackpot rule", [&] { deliver<MsgIsNewJackpot>([](auto& m) { m.newRuleOpen = 1; }); },
         [&] { return jackpot->isOpenJackpotNewRule(); }, false, true},
        {"the player's jackpot", [&] { deliver<MsgJackpotReward>([](auto& m) { m.jackpotCoins = 9000; }); },
         [&] { return jackpot->getJackpotRewardCoins(); }, 0, 9000},
        {"a PvP room", [&] { deliver<MsgPvpRoomList>([](auto& m) { m.rooms.resize(2), m.rooms[1].roomId = 8; }); },
         [&] { return pvp->getPvpThemeInfoByRoomId(8) == pvp->getPvpThemeInfoByIndex(1); }, true, true},
        {"no PvP room", [] {}, [&] { return pvp->getPvpThemeInfoByIndex(2) || pvp->getPvpThemeInfoByIndex(-1); }, false,
         false},
        {"the tournament round", [&] { deliver<MsgTournamentsEnterSuccess>([](auto& m) { m.roundId = 77; }); },
         [&] { return rounds->getCurRoundId(); }, 0, 77},
        {"gifts to claim",
         [&] {
             deliver<MsgTournamentGiftInfoRet>([](auto& m) {
                 m.roundsPlayed = 5;
                 // Just the first gift counts: 5 rounds played are enough for 5, but not for 6,
                 // and the third is ruled out by its claim state although it needs a single round.
                 m.gifts = {{.roundsToWin = 5}, {.roundsToWin = 6}, {.claimState = 1, .roundsToWin = 1}};
             });
         },
         [&] { return challenges->getCanClaimGiftNum(); }, 0, 1},
        {"an application that isn't installed",
         [&] { deliver<MsgGetTargetAppInfoResponse>([](auto& m) { m.requestType = 1; }); },
         [&] { return promotion->targetAppNotInstall(); }, false, true},
    };
    for (auto& c : cases) {
        // Checking the answer beforehand proves that the message made the difference, not a
        // default that happens to match.
        EXPECT_EQ(c.answer(), c.before) << c.what;
        c.arrives();
        EXPECT_EQ(c.answer(), c.after) << c.what;
    }
}

struct ThemeList : HandlerState {
    // Builds a list of themes 1 to the given number. Themes 1 to 3 are unlocked through their
    // state bits, the others are locked. The level limit falls as the id rises, from 89 for theme
    // 1 to 80 for theme 10, so that ordering by id and by level give different answers.
    static MsgThemeList make(int themes) {
        MsgThemeList message;
        for (int id = 1; id <= themes; ++id) {
            message.themes.push_back(
                {.themeId = id, .stateBits = id < 4 ? 512 : 0, .resId = id + 100, .levelLimit = 90 - id});
        }
        return message;
    }
    // Gives the ids in the order in which the lobby keeps its entries, which is what the tests
    // compare.
    std::vector<int> getLobbyThemeIds() const {
        std::vector<int> ids;
        for (auto& theme : lobby->getAllThemeInfo()) ids.push_back(theme.lobbyThemeId);
        return ids;
    }
};

TEST_F(ThemeList, EndsItsFirstPageWithTheRecommendedThemes) {
    deliver<MsgRecommendThemeInfo>([](auto& m) { m.themeIds = {3, 99, 10}; });  // 99 is unknown here
    deliver(make(10));
    // Six themes come first, then the recommended ones as extra entries whose id is the theme's
    // times 1000: 3000 and 10000. Themes 3 and 10 also keep their usual places, and 99 is skipped
    // without leaving a gap.
    EXPECT_EQ(getLobbyThemeIds(), (std::vector{1, 2, 3, 4, 5, 6, 3000, 10000, 7, 8, 9, 10}));

    deliver<MsgRecommendThemeInfo>([](auto&) {});
    // A new list replaces the old one, and with no recommendations and fewer than six themes
    // nothing is filled up.
    deliver(make(2));
    EXPECT_EQ(getLobbyThemeIds(), (std::vector{1, 2}));
}

TEST_F(ThemeList, AnswersForEveryTheme) {
    // Before a list has arrived the answer is 0, not an error.
    EXPECT_EQ(lobby->getMaxUnlockThemeId(0), 0);
    deliver<MsgRecommendThemeInfo>([](auto& m) { m.themeIds = {5}; });
    deliver(make(10));
    EXPECT_EQ(lobby->getThemeResId(7), 107);
    // An unknown theme gets a fixed fallback, 34 as its resource and 1 as its mini-game, so
    // callers receive a usable number either way.
    EXPECT_EQ(lobby->getThemeResId(99), 34);
    EXPECT_EQ(lobby->getMiniGameId(99), 1);
    EXPECT_EQ(lobby->getMaxUnlockThemeId(0), 3);
    // The locked theme with the lowest level limit is meant, not the one with the lowest id: theme
    // 10 needs level 80, theme 4 needs 86. When nothing matches, as for 1 in the next line, the
    // answer is 34.
    EXPECT_EQ(lobby->getMinLockedThemeId(0), 10);
    EXPECT_EQ(lobby->getMinLockedThemeId(1), 34);

    EXPECT_FALSE(lobby->isUnlocked(5));
    deliver<MsgUnlockTheme>([](auto& m) { m.themeId = 5; });
    EXPECT_TRUE(lobby->isUnlocked(5));
    // The recommended entry 5000 stands for the same theme 5, so unlocking has to reach it as
    // well, or the lobby would show one theme in two states.
    EXPECT_TRUE(lobby->getThemeInfoSynthesizeFromLobbyThemeId(5000)->isUnlocked());
    EXPECT_EQ(lobby->getLastUnlockThemeId(), 5);
    // The theme is unlocked by now, and the request answers false.
    EXPECT_FALSE(lobby->requestUnlockThemeWithCash(5));
}

TEST_F(HandlerState, KeepsTheCoinsOfFreeSpinsUntilTheyAreOver) {
    deliver<MsgInitPlayerInfo>([](auto& m) { m.coins = 100; });
    // The update below arrives during free spins: its 900 coins are held back, so the answer stays
    // 100, while the gems of the same message count at once.
    HandlerFreeSpinControl::getInstance()->initFreeSpinState(3);
    deliver<MsgUpdatePlayerInfo>([](auto& m) { m.coins = 900, m.gems = 4; });
    EXPECT_EQ(role->getCoins(), 100);
    EXPECT_EQ(role->getCash(), 4u);

    // The spin that used up the last free spin is still a free one.
    HandlerFreeSpinControl::getInstance()->updateFreeSpinState(0);
    EXPECT_TRUE(HandlerFreeSpinControl::getInstance()->isFreeSpining());
    // It takes a second 0, from the spin after that one, to end the free spins.
    HandlerFreeSpinControl::getInstance()->updateFreeSpinState(0);
    EXPECT_FALSE(HandlerFreeSpinControl::getInstance()->isFreeSpining());
}

TEST_F(HandlerState, HoldsBackCoinsThatAnAnimationBrings) {
    deliver<MsgInitPlayerInfo>([](auto& m) { m.coins = 100; });
    deliver<MsgCoinAutoRecoverNotify>([](auto& m) { m.autoRecoverCoins = 50, m.remainSeconds = 120; });
    // The 50 recovered coins belong to the player at once, but the display leaves them out until
    // the animation hands them over: 150 - 50 = 100.
    EXPECT_EQ(role->getCoins(), 150);
    EXPECT_EQ(role->getCoinsForDisplay(), 100);
    role->decAddCoinsForDisplay(30);
    EXPECT_EQ(role->getCoinsForDisplay(), 130);
    // Only 20 coins are still held back, so taking off 30 stops at zero. Otherwise the display
    // would show 160, more than the player has.
    role->decAddCoinsForDisplay(30);
    EXPECT_EQ(role->getCoinsForDisplay(), 150);

    role->setAddCoinsForDisplay(100);
    deliver<MsgUpdatePlayerInfo>([](auto& m) { m.coins = 40; });
    // 100 coins are held back from a balance of 40. The display stops at 0 instead of showing -60,
    // and shows the full 40 once the animation is done.
    EXPECT_EQ(role->getCoinsForDisplay(), 0);
    role->decAddCoinsForDisplay(100);
    EXPECT_EQ(role->getCoinsForDisplay(), 40);

    engine::Clock::advance(119.9);
    // A tenth of a second is left and counts as a whole one, so the display reaches 0 only when
    // the time is really over. After that it stays at 0 and doesn't turn negative.
    EXPECT_EQ(insurance->getRemainSec(), 1);
    engine::Clock::advance(10);
    EXPECT_EQ(insurance->getRemainSec(), 0);
}

TEST_F(HandlerState, CountsTheBuffDown) {
    deliver<MsgDoubleBuff>([](auto& m) { m.remainSeconds = 3600; });
    engine::Clock::advance(600);
    EXPECT_EQ(buff->getBuffRemainSecs(), 3000);
    // Together with the 600 seconds before, this is well past the 3600 of the buff, which then
    // switches off without a message from the server.
    engine::Clock::advance(7200);
    EXPECT_FALSE(buff->isBuffEnable());

    deliver<MsgQueryDoubleBuffRet>([](auto& m) { m.cfgs = {{1000, 600}, {5000, 1800}}; });
    // The highest step that the coins reach decides: one coin below the first gives nothing, 4999
    // still gets the 600 seconds of the first, and anything from 5000 on the 1800 of the second.
    const std::pair<int64_t, int> cases[] = {{999, 0}, {1000, 600}, {4999, 600}, {10000, 1800}};
    for (auto [coins, seconds] : cases) EXPECT_EQ(buff->getBuffSecsForCoins(coins), seconds) << coins;
}

TEST_F(HandlerState, CountsAJackpotUpFromTheOneBefore) {
    deliver<MsgThemeJackpotList>([](auto& m) { m.jackpots = {{3, 100}}; });
    deliver<MsgJackpotUpdate>([](auto& m) { m.themeId = 3, m.jackpotCoins = 180, m.lastJackpotReward = 60; });
    auto* theme = jackpot->getThemeJackpotInfo(3);
    ASSERT_TRUE(theme);
    // The update brings just the new value. The 100 from the earlier list becomes the previous
    // one, which gives a counter its start and its end.
    EXPECT_EQ(theme->previousJackpot, 100);
    EXPECT_EQ(theme->jackpot, 180);
    EXPECT_EQ(theme->lastReward, 60);
    EXPECT_EQ(jackpot->getThemeJackpotFromThemeId(4), 0);
}

TEST_F(HandlerState, TakesTheFirstBenefitOfAKind) {
    deliver<MsgStarBenefitInfo>([](auto& m) {
        // One of the three is taken: the second entry repeats kind 1, and the one of kind 9 isn't
        // counted either.
        m.benefits = {{1, StarDefine::VK_RATE, {100, 110, 120, 150, 200}}, {1, 1, {}}, {9, 1, {}}};
    });
    EXPECT_EQ(star->getBenefitsNum(), 1);
    // Values are percentages and ranks start at 1, so rank 4 is 150, a factor of 1.5. Rank 6 is
    // beyond the five values and gets the neutral 1.0.
    EXPECT_FLOAT_EQ(star->getBenefit(1).getBenefitRate(4), 1.5f);
    EXPECT_FLOAT_EQ(star->getBenefit(1).getBenefitRate(6), 1.0f);
    EXPECT_EQ(star->getBenefit(1).getFixedValue(4), 100);
}

TEST_F(HandlerState, ShowsThePosterOfTheDay) {
    auto* posters = HandlerEventPoster::getInstance();
    posters->translatEventPosterInfo(JsonValue::parse(R"([
        {"showTimeStart": "2024-01-01 00:00:00", "showTimeEnd": "2024-01-31 23:59:59", "imageName": "january"},
        {"showTimeStart": "2024-02-01 00:00:00", "showTimeEnd": "2024-02-29 23:59:59", "imageName": "february"}])"));
    EXPECT_FALSE(posters->getEventPosterInfo());
    // The time is a number made of the digits of date and time, here 2024-02-29 23:59:59. That is
    // the very end of the second poster's period, so the last second still belongs to it.
    deliver<MsgSyncServerTime>([](auto& m) { m.serverTimeValue = 20240229235959; });
    ASSERT_TRUE(posters->getEventPosterInfo());
    EXPECT_EQ(posters->getEventPosterInfo()->imageName, "february");
    // An empty list replaces the earlier posters instead of adding to them. The fixture doesn't
    // list this handler, so this also leaves it without posters afterwards.
    posters->translatEventPosterInfo(JsonValue::parse("[]"));
    EXPECT_FALSE(posters->getEventPosterInfo()) << "it was withdrawn before the next login";
}

// The three special themes tell the theme handler's events under ids of their own.
struct Listener : IEventDispatcher {
    // Notes the ids in the order of arrival, so a test can see both that an event came and that no
    // other did.
    void onEvent(IEvent& event) { heard.push_back(event.getId()); }
    std::vector<std::string> heard;
};

TEST_F(HandlerState, TellsWhichSpecialThemeWasEntered) {
    auto* zeus = HandlerZeus::getInstance();
    // This handler isn't among those the fixture starts, so the test initializes it before the
    // theme handler tells its events.
    zeus->initialize();
    Listener listener;
    zeus->registerEvent(HandlerZeusEvent::ENTER_ZEUS_GAME, &listener, &Listener::onEvent);
    // The event of another special theme goes first and must not reach the listener. If the
    // handler passed on whatever it hears, there would be two entries instead of one.
    HandlerTheme::getInstance()->dispatchEvent(HandlerThemeEvent(HandlerThemeEvent::ENTER_THE_NEWMEOWING));
    HandlerTheme::getInstance()->dispatchEvent(HandlerThemeEvent(HandlerThemeEvent::ENTER_THE_ZEUS));
    EXPECT_EQ(listener.heard, std::vector<std::string>{"ENTER_ZEUS_GAME"});
}

TEST(NearWin, NeedsAllColumnsButOne) {
    constexpr int WILD = 11, SCATTER = 12, BONUS = 13;
    // The arguments are passed on as references, so what a judge writes into the two flags reaches
    // the loop below.
    auto steam = [](auto&... arguments) { HandlerAgeOfSteam::getInstance()->judgeNearWinState(arguments...); };
    auto meowing = [](auto&... arguments) { HandlerNewMeowing::getInstance()->judgeNearWinState(arguments...); };
    auto zeus = [](auto&... arguments) { HandlerZeus::getInstance()->judgeNearWinState(arguments...); };
    // Where the icons lie matters, not just how many there are. Two bonus icons in the third and
    // fourth column are a near win in the first game but not in the second, which wants them in
    // the second and third. In the last two rows a wild replaces a bonus in the second column, but
    // not in the first.
    struct {
        std::function<void(HandlerNewRolling::ResultIcons&, bool&, bool&)> judge;
        int icons[5];  // one a column
        bool freeSpin, bonus;
    } cases[] = {
        {steam, {SCATTER, SCATTER, BONUS, 1, 1}, true, false},
        {steam, {SCATTER, 1, BONUS, BONUS, 1}, false, true},
        {meowing, {SCATTER, SCATTER, BONUS, BONUS, 1}, false, false},
        {meowing, {1, BONUS, BONUS, 1, 1}, false, true},
        {zeus, {BONUS, WILD, 1, 1, 1}, false, true},
        {zeus, {WILD, BONUS, 1, 1, 1}, false, false},
    };
    for (auto& c : cases) {
        HandlerNewRolling::ResultIcons icons;
        // The icon that matters is the second one in its column, under a plain one, so a judge
        // that looks only at the top of a column would miss it.
        for (int column = 0; column < 5; ++column) icons[column] = {{1, "01", 0}, {c.icons[column], "", 0}};
        // Both start as true, so a false result proves that the judge cleared the flag and didn't
        // just leave it.
        bool freeSpin = true, bonus = true;
        c.judge(icons, freeSpin, bonus);
        // The difference of the two addresses is the index of the row, which tells in a failure
        // which case it was.
        EXPECT_EQ(freeSpin, c.freeSpin) << &c - cases;
        EXPECT_EQ(bonus, c.bonus) << &c - cases;
    }
}

}  // namespace
