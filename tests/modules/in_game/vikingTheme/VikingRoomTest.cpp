/*
 * Plays the Viking room itself, frame by frame, against the test server: reels, wins, bets, free
 * spins, the ways in and out, and the card table. Tests script the grids of the coming spins,
 * press buttons by name and wait for the room to rest before they look at it. Held or refused
 * answers put the client into the states between a request and its result. Two checks return
 * often: the coins on display have to match the server's, and after an interruption the room has
 * to be playable or leave nothing behind.
 */
#include "modules/in_game/effects/NumIncreasingParticle.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/vikingTheme/ui/VikingTreasureChests.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/sound/SoundMgr.h"
#include "tests/modules/in_game/vikingTheme/VikingRun.h"
#include "tests/support/Deliver.h"
#include "tests/support/RefuseWith.h"

using testing::FloatNear;
using testing::Pointwise;

namespace {

// Columns are separated by bars and hold 3, 4, 5, 4 and 3 icons. M1 stands in each of them, which
// makes five in a row.
constexpr const char* BIG_WIN = "M1 M1 M1|M1 M1 F4 F4|M1 M1 F5 F5 F5|M1 F6 F6 F6|M1 F7 F7";

// When each column moves for the last time.
std::vector<float> timeStops(VikingRun& game, float seconds) {
    // The old offsets start at 0, so a column that rests elsewhere seems to move in the first
    // frame. That only writes time 0, the value of a column that doesn't move at all.
    std::vector<float> stops(VikingGameDefine::COLUMNS), offsets(stops.size());
    for (float time = 0; time < seconds; time += GameRun::FRAME) {
        game.step();
        for (size_t i = 0; i < stops.size(); ++i) {
            const float offset = VikingRun::column(static_cast<int>(i)).getIconsOffset();
            // Stores the new offset and compares the old one in a single step. Later moves
            // overwrite the time, so the last one remains.
            if (std::exchange(offsets[i], offset) != offset) stops[i] = time;
        }
    }
    return stops;
}

void expectIconsInTheirColumns() {
    // While a win is shown, big icons are moved from their columns to the reel mask. An icon left
    // there would miss from its column in the next spin.
    EXPECT_EQ(VikingRun::room().getReelMask()->getNumChildren(), 0U);
    for (int i = 0; i < VikingGameDefine::COLUMNS; ++i) {
        const auto& column = VikingRun::column(i);
        EXPECT_EQ(column.getBigIcon()->getParent(), &column);
        for (uint32_t child = 0; child < column.getNumChildren(); ++child) {
            // The big icon may be hidden or shown, but the small icons it covered must all be
            // visible again.
            EXPECT_TRUE(column.getChild(child) == column.getBigIcon() || column.getChild(child)->isVisible());
        }
    }
}

}  // namespace

TEST(VikingRoom, StopsItsColumnsOnTimeAndOnTheResult) {
    VikingRun game;
    ASSERT_TRUE(game.enter());
    // Taken before the first spin, to be compared with the strip after the last one.
    const auto strip = game.column(2).getStrip();
    EXPECT_EQ(std::ranges::count(strip, VikingGameDefine::ICON_AN), 0);
    const struct {
        const char* icons;
        float stopPressedAfter;
        std::vector<float> stops;  // from the answer, or from the press
    } cases[] = {
        {VikingRun::NOTHING, 0, {1.15f, 1.35f, 1.55f, 1.75f, 1.95f}},
        {VikingRun::NEAR_WIN, 0, {1.15f, 1.35f, 1.55f, 1.75f, 4.9f}},
        {VikingRun::NOTHING, 0.2f, {0.25f, 0.35f, 0.45f, 0.55f, 0.65f}},
        {VikingRun::NEAR_WIN, 1.65f, {0, 0, 0, 0.1f, 0.65f}},  // while the fourth bounces back
        {VikingRun::NEAR_WIN, 3, {0, 0, 0, 0, 0.65f}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.stopPressedAfter);
        ASSERT_TRUE(game.spin(c.icons));
        if (c.stopPressedAfter > 0) {
            game.run(c.stopPressedAfter);
            game.tap("m_BtnStop");
        }
        // Watches 0.4 seconds longer than the last stop, so that a column that moves too long is
        // noticed.
        EXPECT_THAT(timeStops(game, c.stops.back() + 0.4f), Pointwise(FloatNear(0.1f), c.stops));
        EXPECT_EQ(game.getShownGrid(), game.toGrid(c.icons));
        EXPECT_TRUE(Finger::canPress("m_BtnSpin"));
        EXPECT_EQ(OutlineParticle::getTotalInst(), 0);
    }
    size_t changed = 0;
    for (size_t i = 0; i < strip.size(); ++i) changed += strip[i] != game.column(2).getStrip()[i];
    // The middle column shows five icons. Five spins without clean-up would have changed more
    // places than that.
    EXPECT_LE(changed, 5U) << "the strip keeps only the last result";
}

TEST(VikingRoom, PutsBigIconsBackWheneverAWinIsCutShort) {
    VikingRun game;
    ASSERT_TRUE(game.enter());
    // While they are uncovered, in the fire, while all lines are shown, and line by line.
    for (const float after : {0.2f, 2.0f, 5.5f, 13.0f}) {
        SCOPED_TRACE(after);
        ASSERT_TRUE(game.spin(VikingRun::BIG_ICONS));
        ASSERT_TRUE(game.waitForRest());
        game.pass(after);
        // The place on the screen has to be right in both states, inside the column and after the
        // move to the mask.
        EXPECT_EQ(game.column(0).getBigIcon()->getScreenPosition(), game.column(0).getIconScreenPosition(0));
        EXPECT_EQ(game.column(1).getBigIcon()->getScreenPosition(), game.column(1).getIconScreenPosition(1));
        EXPECT_EQ(game.room().getReelMask()->getNumChildren(), after > 5 ? 3U : 0U);
        // Starts the next spin while the win is still being shown, which is what cuts it short.
        ASSERT_TRUE(game.spin(VikingRun::NOTHING));
        expectIconsInTheirColumns();
        ASSERT_TRUE(game.waitForRest());
        EXPECT_FALSE(game.column(0).getBigIcon()->isVisible() || game.column(1).getBigIcon()->isVisible());
        EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), game.getServersCoins());
    }
    const int pointsOfASpin = game.handler().getDefaultBetIndex() + 1;
    // Each round has two spins but adds the points of one. With bet index 2, for example, that is
    // 3 points a round and 12 in all.
    EXPECT_EQ(game.room().getTreasureChests()->getPoints(), 4 * pointsOfASpin);

    // A stay that is left in the middle of it leaves nothing behind.
    std::vector<int> alive;
    for (int stay = 0; stay < 2; ++stay) {
        ASSERT_TRUE(game.spin(VikingRun::BIG_ICONS));
        // Leaves only when icons are in the mask, the moment at which most has to be put back.
        ASSERT_TRUE(game.waitFor([&] { return game.room().getReelMask()->getNumChildren() > 0; }, 15));
        ASSERT_TRUE(game.leave());
        game.pass(1);
        expectIconsInTheirColumns();
        EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), game.getServersCoins());
        alive.push_back(MovieClipParticle::getTotalInst() + LineParticle::getTotalInst() +
                        TimeLine::getTotalTimeLines());
        ASSERT_TRUE(game.enter());
        EXPECT_EQ(game.room().getTreasureChests()->getPoints(), 0);
    }
    // Some objects may live on outside the room, so the two stays are compared with each other and
    // not with 0.
    EXPECT_EQ(alive[0], alive[1]);
}

TEST(VikingRoom, BetsAndPaysAndSpinsByItself) {
    VikingRun game;
    ASSERT_TRUE(game.enter());
    game.tap("m_BtnPayTable");
    EXPECT_EQ(game.getText("m_PanelRule0/m_LbDes"), "5 - 400\n4 - 160\n3 - 60");
    EXPECT_EQ(game.getText("m_PicScheme2/m_LbHighBetMultiple"), "11X");
    game.pressBack();

    // This button sets the highest bet and spins at once, which is the first of the spins counted
    // below.
    game.tap("m_BtnMaxBet");
    ASSERT_TRUE(game.waitForWindow("m_BtnStop", 1));
    ASSERT_TRUE(game.waitForRest());
    EXPECT_EQ(game.server().received<MsgSpeciThemeSpin>().back().bet, VikingMachine::BETS.back());
    EXPECT_EQ(game.getText("m_LbMiniValue"), "$1,010");
    // One step beyond the highest bet goes round to 50. The pay table follows: its amounts are a
    // quarter of those on entering, 100 instead of 400.
    game.tap("m_BtnBet");
    EXPECT_EQ(game.getText("m_LbTotalBet"), "50");
    game.tap("m_BtnPayTable");
    EXPECT_EQ(game.getText("m_PanelRule0/m_LbDes"), "5 - 100\n4 - 40\n3 - 15");
    game.tap("m_BtnClose");

    // A refusal ends it, and doesn't show the big win before it once more.
    game.script({VikingRun::SMALL_WIN, BIG_WIN, VikingRun::REFUSAL});
    game.tap("m_BtnAutoSpin");
    ASSERT_TRUE(game.waitFor([&] { return game.handler().getSpinResult() != 0; }, 30));
    game.pass(1);
    EXPECT_TRUE(game.find("m_BtnAutoSpin/m_LbAuto"));
    EXPECT_EQ(NumIncreasingParticle::getTotalInst(), 0);
    // No remainder means that the column rests on a whole icon, although the refused spin had no
    // result to stop at.
    EXPECT_EQ(std::fmod(game.column(2).getIconsOffset(), VikingGameDefine::ICON_SIZE), 0);
    // One spin with the highest bet and three automatic ones; a fifth would mean that the refusal
    // hadn't ended them.
    EXPECT_EQ(game.server().received<MsgSpeciThemeSpin>().size(), 4U);
    game.expectPlayable();
}

// A second tap chooses nothing more.
void chooseScheme(VikingRun& game) {
    ASSERT_TRUE(game.waitUntilPressable("m_BtnScheme2"));
    // The buttons can be pressed a little before the panel takes a choice, hence the pause.
    game.pass(0.5f);
    game.tap("m_BtnScheme2");
    game.tap("m_BtnScheme0");
    ASSERT_TRUE(game.waitFor([&] { return !game.find("m_BtnScheme2"); }, 1));
}

TEST(VikingRoom, PlaysFreeSpinsInTheSchemeThatIsChosen) {
    VikingRun game;
    ASSERT_TRUE(game.enter());
    const auto waitForCounter = [&](const char* left) {
        return game.waitFor([&] { return game.getText("m_LbLastTime") == left; }, 30);
    };
    // The first choice is refused, so the panel has to come back and the same scheme is chosen a
    // second time.
    game.server().answerOnce<MsgSelectFreespin>(refuseWith<MsgSelectFreespinRet>());
    ASSERT_TRUE(game.spin(VikingRun::FREE_SPINS));
    chooseScheme(game);
    // Read after the paid spin, so the difference at the end holds only what the free spins have
    // won.
    const int64_t coins = game.getServersCoins();
    game.script({VikingRun::SMALL_WIN, VikingRun::FREE_SPINS, VikingRun::REFUSAL});
    chooseScheme(game);
    ASSERT_TRUE(game.waitFor([&] { return game.handler().getFreeSpinInfo().left > 0; }, 5));
    EXPECT_THAT(
        game.server().received<MsgSelectFreespin>(),
        testing::AllOf(testing::SizeIs(2), testing::Each(testing::Field(&MsgSelectFreespin::schemeFreeSpins, 5))));

    // More are won, and counted when the reels rest.
    ASSERT_TRUE(waitForCounter("3"));
    EXPECT_EQ(game.handler().getFreeSpinInfo().left, 8);
    EXPECT_EQ(game.getText("m_LbFreeSpinBet").back(), 'X');
    EXPECT_FALSE(game.find("m_PanelJackPot") || Finger::canPress("m_BtnSpin"));
    ASSERT_TRUE(waitForCounter("8"));
    EXPECT_EQ(game.getShownGrid(), game.toGrid(VikingRun::FREE_SPINS));

    // One is refused: the rest waits, also over a visit to the lobby.
    ASSERT_TRUE(game.waitForRest());
    game.pass(1);
    // The paid spin and three free ones: the refused one isn't repeated by itself.
    EXPECT_EQ(game.server().received<MsgSpeciThemeSpin>().size(), 4U);
    ASSERT_TRUE(game.leave());
    // Leaves a single free spin, so that the next one is the last and brings the summary.
    game.withAccount([](Account& account) { account.part<VikingGame>().freeSpinsLeft = 1; });
    game.script({"F4 F5 M3|F6 WD F6 F7|F8 M2 F8 F4 F8|F8 F5 F6 F7|M3 F8 M3"});
    ASSERT_TRUE(game.enter());
    MsgBoxCommon::getInstance()->showNotice("The summary waits until this has been read.");
    EXPECT_FALSE(game.waitForWindow("m_LbAward", 15));
    game.pressBack();
    ASSERT_TRUE(game.waitForWindow("m_LbAward", 15));
    // Back doesn't close the summary, as its label is read right after. Coins are hundredths of
    // the amount shown: 12,300 would be "$123".
    game.pressBack();
    EXPECT_EQ(game.getText("m_LbAward"), "$" + std::to_string((game.getServersCoins() - coins) / 100));
    // Free spins add no points to the chests.
    EXPECT_EQ(game.room().getTreasureChests()->getPoints(), 0);
    game.tap("m_BtnClaim");
    game.expectPlayable();

    // Who leaves before the last one is answered has no summary, and none of its coins in the next one.
    ASSERT_TRUE(game.spin(VikingRun::FREE_SPINS));
    game.script({VikingRun::SMALL_WIN});
    chooseScheme(game);
    ASSERT_TRUE(waitForCounter("1"));
    game.server().holdAnswers(true);
    // The last free spin is asked for but can't be answered, and in this state the player leaves.
    ASSERT_TRUE(game.waitFor([&] { return game.handler().getSpinState() == HandlerViking::SPIN_WAITING; }, 5));
    EXPECT_GT(game.handler().getFreeSpinTotalWin(), 0);
    game.pressBack();
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
    EXPECT_EQ(game.handler().getFreeSpinTotalWin(), 0);
}

TEST(VikingRoom, FreeSpinsThatWereRefusedWaitUntilThePlayerSpinsAgain) {
    VikingRun game;
    ASSERT_TRUE(game.enter());
    // Four choices follow: two before the loop and one in each round. The first three are refused
    // and the last one is accepted.
    for (int times = 0; times < 3; ++times) {
        game.server().answerOnce<MsgSelectFreespin>(refuseWith<MsgSelectFreespinRet>());
    }
    ASSERT_TRUE(game.spin(VikingRun::FREE_SPINS));
    chooseScheme(game);
    chooseScheme(game);
    for (int times = 0; times < 2; ++times) {
        ASSERT_TRUE(game.waitForRest());
        game.pass(1);
        EXPECT_FALSE(game.find("m_BtnScheme2"));  // it lies over the way out
        // With a choice still open, this button brings the panel back and pays for no new spin, as
        // the count of 2 below confirms.
        game.tap("m_BtnSpin");
        if (times == 1) game.script({VikingRun::REFUSAL, VikingRun::BIG_ICONS});
        chooseScheme(game);
    }

    // The paid spin and the first free one, which is refused. The series then waits for the button
    // again.
    ASSERT_TRUE(game.waitFor([&] { return game.server().received<MsgSpeciThemeSpin>().size() == 2; }, 15));
    ASSERT_TRUE(game.waitForRest());
    game.pass(1);
    const int points = game.room().getTreasureChests()->getPoints();
    game.tap("m_BtnSpin");
    ASSERT_TRUE(game.waitForWindow("m_LbLastTime", 5));
    ASSERT_TRUE(game.waitFor([&] { return game.server().received<MsgSpeciThemeSpin>().size() == 4; }, 15));
    EXPECT_EQ(game.room().getTreasureChests()->getPoints(), points);  // only a paid spin fills it
}

TEST(VikingRoom, LocksOnASlowLineWhatWouldComeTooEarly) {
    VikingRun game;
    ASSERT_TRUE(game.enter());
    game.script({"F4 BN F5|BN F7 F4 F7|F8 M2 F8 F4 BN|F4 F5 BN F7|M3 BN M3"});  // free spins, and a win to look at
    game.server().holdAnswers(true);
    game.tap("m_BtnSpin");
    game.pass(0.2f);
    game.tap("m_BtnStop");  // on nothing
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForAnswer());
    // The early press must not use up the button, as there was no result yet to stop on.
    EXPECT_TRUE(Finger::canPress("m_BtnStop"));

    // Free spins are played with the bet that has won them.
    ASSERT_TRUE(game.waitForRest());
    EXPECT_FALSE(Finger::canPress("m_BtnBet") || Finger::canPress("m_BtnMaxBet"));

    ASSERT_TRUE(game.waitUntilPressable("m_BtnScheme2"));
    game.pass(0.5f);
    game.server().holdAnswers(true);
    game.tap("m_BtnScheme2");
    ASSERT_TRUE(game.waitFor([&] { return !game.find("m_BtnScheme2"); }, 1));
    game.pass(0.2f);
    // Until the server confirms the scheme, a paid spin could slip in before the free ones.
    EXPECT_FALSE(Finger::canPress("m_BtnSpin") || Finger::canPress("m_BtnAutoSpin"));
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitFor([&] { return game.handler().getFreeSpinInfo().left > 0; }, 5));
}

TEST(VikingRoom, IsEnteredAndLeftWhateverTheServerSays) {
    VikingRun game;
    // The lobby has to return by itself, without a tap. Loading is awaited first, since the lobby
    // is still the current scene when the request goes out.
    const auto expectTurnedAway = [&] {
        PanelLobby::getInstance()->requestEnterTheme(VikingRun::THEME);
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOADING, 1));
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 2));
    };
    MsgEnterSpeciThemeRet own;
    own.result = 1;
    // A refusal can come as the theme's own message or as the common one; both have to lead back.
    game.answerOnce<MsgEnterTheme>(own);
    expectTurnedAway();
    MsgEnterThemeReturn common;
    common.themeId = VikingRun::THEME;
    common.result = 1;
    game.answerOnce<MsgEnterTheme>(common);
    expectTurnedAway();

    // No strips, no bets, no schemes for free spins that wait, and a bonus that there isn't.
    MsgEnterSpeciThemeRet empty;
    empty.schemeToChoose = 1;
    empty.pendingBonus = 9;
    // A negative count must not be taken for waiting free spins.
    empty.freeSpinsLeft = INT32_MIN;
    game.answerOnce<MsgEnterTheme>(empty);
    ASSERT_TRUE(game.enter());
    for (const char* button :
         {"m_BtnBet", "m_BtnMaxBet", "m_BtnAutoSpin", "m_BtnSpin", "m_BtnPayTable", "m_BtnClose"}) {
        game.tap(button);
        game.pass(0.6f);
    }
    game.draw();
    // Without bets there is nothing to spin for, so neither spin button may send a request.
    EXPECT_THAT(game.server().received<MsgSpeciThemeSpin>(), testing::IsEmpty());
    // The scripted answer stood in for the server's own, so the account is told by hand that the
    // player is inside before he leaves.
    game.withAccount([](Account& account) { account.themeId = VikingRun::THEME; });
    ASSERT_TRUE(game.leave());

    ASSERT_TRUE(game.enter());
    deliver(own);  // nobody has asked
    MsgLeaveThemeReturn stay;
    stay.result = 1;  // and it names no theme
    game.answerOnce<MsgLeaveTheme>(stay);
    game.pressBack();
    game.pass(1);
    game.expectPlayable();
    EXPECT_THAT(game.assertBoxes, testing::IsEmpty());
    // From here on the refusal names the theme; it is used again for the tournament further down.
    stay.themeId = VikingRun::THEME;

    // To the theme of a tournament, and back to this one.
    const auto goToTournament = [&](int themeId) {
        HandlerNewTournaments::getInstance()->setNextEnterThemeId(themeId);
        LoadingMgr::getInstance()->startLoading(SceneMgr::SCENE_LOADING, SceneLoading::LOADING_PANEL_THEME);
    };
    // The other theme's resources have to be there first, or the scene wouldn't change within the
    // time allowed.
    ASSERT_TRUE(game.waitFor([] { return ThemeResMgr::checkThemeResUpToDate(1); }, 60));
    // Left open on purpose: the pay table must not follow the player into the other theme.
    game.tap("m_BtnPayTable");
    goToTournament(1);
    ASSERT_TRUE(game.handler().requestLeaveTheme(VikingRun::THEME, HandlerViking::LEAVE_TO_TOURNAMENT));
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 10));
    EXPECT_FALSE(game.find("m_PanelWinRule"));
    goToTournament(VikingRun::THEME);
    ASSERT_TRUE(HandlerTheme::getInstance()->requestLeaveTheme(1, HandlerTheme::LEAVE_TO_TOURNAMENT));
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_VIKING, 10));
    game.expectPlayable();

    // Refused on that way, in the middle of a win, the player is in the lobby with all his coins.
    ASSERT_TRUE(game.spin(VikingRun::SMALL_WIN));
    game.answerOnce<MsgLeaveTheme>(stay);
    goToTournament(1);
    ASSERT_TRUE(game.handler().requestLeaveTheme(VikingRun::THEME, HandlerViking::LEAVE_TO_TOURNAMENT));
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 3));
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), game.getServersCoins());
    ASSERT_TRUE(game.enter());
    game.expectPlayable();
}

TEST(VikingRoom, IsLeftForTheThemeThatALevelOpens) {
    VikingRun game({.server = {.extras = EXTRA_LEVEL_REWARDS}});
    ASSERT_TRUE(game.enter());
    constexpr int NEW_THEME = 3;
    const int level = game.server().findRoom(NEW_THEME)->levelLimit;
    game.withAccount([&](Account& account) {
        // One point short of the level that opens the theme, so the next spin reaches it.
        account.level = level - 1;
        account.exp = getExpOfLevel(level) - 1;
    });
    // Wins free spins as well, so a choice is pending at the moment the player goes to the new
    // theme.
    ASSERT_TRUE(game.spin(VikingRun::FREE_SPINS));
    ASSERT_TRUE(game.waitFor(Finger::isBoxOpen, 15));
    while (game.waitForWindow("MsgBoxNewFeatureUnlock", 0.5f)) game.pressBack();
    ASSERT_TRUE(game.press("m_BtnEnterNewGame"));
    ASSERT_TRUE(game.waitUntilPressable("m_BtnSpinStart", 60));
    EXPECT_EQ(HandlerTheme::getInstance()->getCurrThemeId(), HandlerLobby::getInstance()->getLastUnlockThemeId());
    EXPECT_FALSE(game.handler().isInVikingTheme());
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), game.getServersCoins());

    // The free spins of that spin have waited.
    ASSERT_TRUE(game.leave());
    ASSERT_TRUE(game.enter());
    EXPECT_TRUE(game.waitUntilPressable("m_BtnScheme0"));
}

TEST(VikingRoom, TheCardTableKeepsItsMusic) {
    VikingRun game({.server = {.extras = EXTRA_GAMBLE, .hasFixedLuck = true}});
    ASSERT_TRUE(game.enter());
    game.script({BIG_WIN});
    game.tap("m_BtnSpin");
    ASSERT_TRUE(game.press("m_BtnGamble"));  // before the win is shown
    ASSERT_TRUE(game.waitForWindow("m_Picture8", 10));
    const std::string music = SoundMgr::getInstance()->getBgmSoundType();
    // Long enough for the win behind the table to run its course; its sounds must not replace the
    // table's music.
    game.pass(20);
    EXPECT_EQ(SoundMgr::getInstance()->getBgmSoundType(), music);
}

TEST(VikingRoom, StakesABigWinOnceAndHeapsItsChest) {
    VikingRun game({.server = {.extras = EXTRA_GAMBLE, .hasFixedLuck = true}});
    ASSERT_TRUE(game.enter());
    game.script({BIG_WIN});
    game.tap("m_BtnAutoSpin");
    ASSERT_TRUE(game.waitUntilPressable("m_BtnGamble"));
    game.pass(1);
    game.tap("m_BtnGamble");  // before the next automatic spin
    ASSERT_TRUE(game.waitForWindow("m_Picture8", 10));
    game.pass(1);
    game.tap("PanelDsa/m_Button1");
    // While the table is open the automatic spins have to wait, so the count is still 1.
    EXPECT_EQ(game.server().received<MsgSpeciThemeSpin>().size(), 1U);
    ASSERT_TRUE(game.press("m_BtnAutoSpin"));
    game.expectPlayable();
    // The win has been staked, and the same win can't be staked again.
    EXPECT_FALSE(Finger::canPress("m_BtnGamble"));

    auto* chests = game.room().getTreasureChests();
    // A heap for each full 100 points, up to the fourth: 399 gives 3, and 10,000 no more than 4.
    // Below zero no heap is shown, not even the one for 0.
    for (const auto& [points, heap] : {std::pair{99, 0}, {100, 1}, {399, 3}, {400, 4}, {10000, 4}, {-1, -1}}) {
        chests->resetChests();
        chests->updateView(points);
        for (int i = 0; i < 5; ++i) EXPECT_EQ(game.find("m_PicBoxCoins" + std::to_string(i)) != nullptr, i == heap);
    }
}
