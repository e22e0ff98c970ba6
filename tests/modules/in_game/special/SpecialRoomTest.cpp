/*
 * Plays the special rooms of themes 44, 45 and 46, and their bonus games, from the player's side
 * against a scripted server. A test first registers what the server will answer, then taps or
 * presses back through SlotRun, waits in game time for a scene or window, and finally compares
 * labels, reels, coins and received messages. The scripted answer has to be in place before the
 * tap that sends its request, otherwise the server's usual answer comes instead. The fixture's
 * helpers build on each other, from one spin up to a whole bonus game, and expectPlayableRoom is
 * the common check that the room has recovered.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "app/ReelHarbor.h"
#include "engine/files/FileSystem.h"
#include "messages/MiniGameMessages.h"
#include "modules/in_game/ageOfSteam/AgeOfSteamGameRoom.h"
#include "modules/in_game/newMeowing/NewMeowingGameRoom.h"
#include "modules/in_game/zeus/HandlerZeus.h"
#include "modules/in_game/zeus/ZeusGameRoom.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "particles/MovieClipParticle.h"
#include "server/machines/SpecialTheme.h"
#include "tests/support/GameMemory.h"
#include "tests/support/RefuseWith.h"
#include "tests/support/SlotRun.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/PlatformUtil.h"

namespace {

constexpr int THEMES[] = {44, 45, 46};
constexpr const char* START = "MsgBoxBonusGameStart/m_BtnStart";
// Three rows of five columns. Tests compare it as a whole with what getShownIcons reads from the
// reels, so the rows must stay the first index in both.
constexpr SlotTheme::Grid GRID = {{{1, 4, 13, 13, 13}, {2, 5, 2, 2, 2}, {3, 6, 3, 3, 3}}};

// Scene ids of these rooms lie two apart in theme order: 44 gives the base id, 45 the base plus 2,
// 46 the base plus 4. A theme outside THEMES would get the id of some unrelated scene.
int sceneOf(int theme) { return SceneMgr::SCENE_AGE_OF_STEAM + 2 * (theme - 44); }

// TearDown runs while the game member still exists, so it can check after every test of this
// fixture that no sub scene, such as a bonus game, has been left open.
struct SpecialRoomTest : testing::Test {
    void TearDown() override { EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), 0); }

    // A failed ASSERT in a helper ends that helper and not the test that called it, so later
    // failures may only be consequences of the first one reported.
    void leave() {
        game.pressBack();
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 5));
        game.pass(0.5f);
    }
    // The outcome is set before the button is pressed, because the press sends the request that
    // uses it. After 0.1 seconds the stop button is tapped if it is there, which cuts the roll
    // short.
    void spin(const NextSpin& next) {
        game.server().nextSpin(next);
        ASSERT_TRUE(game.pressSpin());
        game.run(0.1f);
        if (game.find("m_BtnSpinStop")) game.tap("m_BtnSpinStop");
    }
    // Returns after the start button of the first bonus game has been tapped. With more than one
    // game, the tests tap START again for each that follows.
    void startBonusGame(int games = 1) {
        spin({.grid = GRID, .bonusGames = games});
        pressWhenShown(START);
    }
    void pressWhenShown(const std::string& button) {
        ASSERT_TRUE(game.waitForWindow(button, 60)) << button;
        game.pass(0.5f);
        game.tap(button);
    }
    // Picks one card and plays the server's part. A result of 0 accepts the pick and anything else
    // refuses it. The numbers are taken as the server's word: total is sent as given and not
    // summed from the coins of earlier picks.
    void pick(int target, int picksLeft, int kind, int64_t coins, int64_t total, int8_t result = 0) {
        game.server().answerOnce<MsgMiniGameStageRequest>([=](Connection& client, auto&) {
            MsgMiniGameChoiceBetReturn answer;
            answer.result = result;
            answer.picksLeft = picksLeft;
            answer.prizeKind = kind;
            answer.prizeCoins = coins;
            answer.totalCoins = total;
            // The last answer also tells what lay under the cards not taken. After three picks out
            // of ten these are seven, and their 700 coins are shown as 7.
            if (picksLeft == 0) answer.options.assign(7, {1, 700});
            client.send(answer);
        });
        ASSERT_TRUE(game.waitForWindow("m_PanelPickACard", 5));
        game.tap("m_Button" + std::to_string(target));
        // A second tap during the request must send nothing. The pick bonus test proves it by
        // counting requests at the end.
        if (result == 0) game.tap("m_Button10");  // while the first is on its way
        // An accepted pick gets 3.6 seconds to play out, a refused one 0.2, after which the next
        // pick may follow.
        game.pass(result == 0 ? 3.6f : 0.2f);
    }
    // Nothing lies over the room, it can be spun, and the coins on show are the server's.
    void expectPlayableRoom(int theme) {
        // The scene id alone is not enough, as a bonus game runs as a sub scene of the same room.
        // So the sub scene must be 0 as well before the room counts as reached.
        auto* scenes = SceneMgr::getInstance();
        ASSERT_TRUE(game.waitFor(
            [&] { return scenes->getCurrSceneId() == sceneOf(theme) && scenes->getCurrentSubSceneId() == 0; }, 30));
        ASSERT_TRUE(game.waitForIdle(30));
        EXPECT_FALSE(HandlerMiniGame::getInstance()->isInMiniGame());
        EXPECT_TRUE(HandlerZeus::getInstance()->getLockedRollers().empty());
        // The three seconds give the counter time to reach its final figure, since the display is
        // compared with the account for equality.
        game.pass(3);
        // Held to the end of the function, so that the account cannot change under the comparison.
        const auto guard = game.server().lock();
        const auto* role = HandlerRole::getInstance();
        EXPECT_EQ(role->getCoinsForDisplay(), game.server().accountOf(role->getOrvId()).coins);
    }
    // One of a single pick or spin, which waits to be started.
    void playShortBonusGame(int theme) {
        // For themes 45 and 46 the caller has to register the spin's answer with answerLastSpin
        // beforehand. For 44 the pick does this itself. The award window also differs: 44 has its
        // own, the other two share one.
        pressWhenShown(START);
        if (theme == 44) pick(1, 0, 1, 100, 100);
        pressWhenShown(theme == 44 ? "MsgBoxBonusGameAward/m_BtnOk" : "MsgBoxBonusGameAward2/m_BtnOk");
        expectPlayableRoom(theme);
    }
    static SlotTheme::Grid getShownIcons(int theme) {
        const SpecialGameRoom* room = AgeOfSteamGameRoom::getInstance();
        if (theme == 45) room = NewMeowingGameRoom::getInstance();
        if (theme == 46) room = ZeusGameRoom::getInstance();
        // The rollers are columns and the grid is rows first, so the indexes swap on the way. A
        // roller with an empty strip is reported too, as its icons alone would not show that.
        SlotTheme::Grid grid{};
        for (int column = 0; column < 5; ++column) {
            const SpecialRoller* roller = room->getRollers()[column];
            EXPECT_FALSE(roller->getStrip().empty());
            for (int row = 0; row < 3; ++row) {
                grid[row][column] = static_cast<uint8_t>(roller->getRollerIconInfo()[row]->getIconId());
            }
        }
        return grid;
    }
    // A bonus game of one spin, which the server's own follows to the end.
    void answerLastSpin(int theme, const std::vector<uint8_t>& icons, int8_t notes) {
        // Serves a single stage request, and the next one goes to the server's own handling again.
        // Everything is captured by value because the answer is given after this function has
        // returned.
        game.server().answerOnce<MsgMiniGameStageRequest>([=](Connection& client, auto&) {
            MsgMiniGameStartSpinReturn result;
            // No icons means a spin without rows: the cells stay empty and the theme's own message
            // is left out, but the reward lines still follow and bring the game to its end.
            result.rows = icons.empty() ? 0 : 3;
            result.columns = 5;
            for (const uint8_t icon : icons) result.cells.push_back({0, icon});
            client.send(result);
            MsgRollingIconMinigameSpinReturn cats;
            cats.collects[10] = {10, notes, {}};
            MsgNewZeusMinigameSpinReturn zeus;
            // Each theme expects a second message of its own type after the cells, with the
            // collected notes for 45 and a plain one for 46.
            if (!icons.empty()) theme == 45 ? client.send(cats) : client.send(zeus);
            MsgMiniGameSpinRewardLineReturn line;
            line.lineId = 120;
            // Neither 7 nor 9 is an index in a grid of 3 rows and 5 columns, so the client must
            // cope with a position that it cannot light up.
            line.positions = {{7, 9}};
            client.send(line);
            // The same line goes out twice, and the flag on the second copy is what ends the spin.
            line.isLast = true;
            client.send(line);
        });
    }

    SlotRun game;
};

// Refuses one request after another in the same visit: entering, leaving, spinning, entering the
// bonus game and playing it. Each refusal is used up by one request, so the next attempt shows
// whether the client can still go on.
TEST_F(SpecialRoomTest, ARefusalLeavesARoomOrALobbyThatCanBePlayed) {
    for (const int theme : THEMES) {
        SCOPED_TRACE(theme);
        game.server().answerOnce<MsgEnterTheme>(refuseWith<MsgEnterThemeReturn>());
        // Counted before the request, so the wait below ends when the refused entry has reached
        // the server. Without it the lobby check could pass before anything was refused.
        const size_t entries = game.server().received<MsgEnterTheme>().size();
        ASSERT_TRUE(game.requestTheme(theme));
        ASSERT_TRUE(game.waitFor([&] { return game.server().received<MsgEnterTheme>().size() > entries; }, 10));
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 2));
        ASSERT_TRUE(game.enterTheme(theme, sceneOf(theme)));

        // After a refused leave the player is still in the room, and the spin that follows has to
        // work as usual.
        game.server().answerOnce<MsgLeaveTheme>(refuseWith<MsgLeaveThemeReturn>());
        game.pressBack();
        game.pass(0.5f);
        spin({.grid = GRID});
        expectPlayableRoom(theme);
        EXPECT_EQ(getShownIcons(theme), GRID);

        // The refusal is held back for half a second so that it meets reels that are already
        // rolling. They must come to rest on the icons of the spin before.
        game.server().holdAnswers(true);
        spin({.refusal = 1});
        game.pass(0.5f);
        game.server().holdAnswers(false);
        expectPlayableRoom(theme);
        EXPECT_EQ(getShownIcons(theme), GRID);

        // It is asked for once, and again after the next spin.
        game.server().answerOnce<MsgMiniGameEnterRequest>([theme](Connection& client, auto&) {
            MsgMiniGameEnterResponse refusal;
            refusal.result = 1;
            // The type differs by theme: 44 gives 7, 45 gives 8, and 46 is the exception with 1.
            refusal.miniGameType = static_cast<uint8_t>(theme == 46 ? 1 : theme - 37);
            client.send(refusal);
        });
        const size_t asked = game.server().received<MsgMiniGameEnterRequest>().size();
        spin({.grid = GRID, .bonusGames = 1});
        expectPlayableRoom(theme);
        EXPECT_EQ(game.server().received<MsgMiniGameEnterRequest>().size(), asked + 1);

        // This spin wins no new bonus game. The start window can still open because the refused
        // one is asked for again.
        game.server().nextSpin({});
        ASSERT_TRUE(game.pressSpin());
        ASSERT_TRUE(game.waitForWindow(START, 60));
        // The three themes fail in different ways from here: 45 gets a spin without rows, 46 a
        // refused spin, and 44 a refused pick further down.
        if (theme == 45) answerLastSpin(theme, {}, 0);
        if (theme == 46) {  // no line comes after it
            game.server().answerOnce<MsgMiniGameStageRequest>(refuseWith<MsgMiniGameStartSpinReturn>(4));
        }
        pressWhenShown(START);
        // A result of 4 ends the pick game at once and without an award window, whereas 3 lets the
        // player pick again. The other two themes do show their award window.
        if (theme == 44) pick(1, 0, 0, 0, 0, 4);
        if (theme != 44) pressWhenShown("MsgBoxBonusGameAward2/m_BtnOk");
        expectPlayableRoom(theme);
        EXPECT_EQ(getShownIcons(theme)[0][1], 4);  // back from the download with full reels
        leave();
    }
}

// Its answer never comes, and he goes elsewhere.
TEST_F(SpecialRoomTest, ALostSpinEndsWithItsRoom) {
    for (const int theme : THEMES) {
        SCOPED_TRACE(theme);
        ASSERT_TRUE(game.enterTheme(theme, sceneOf(theme)));
        ASSERT_TRUE(game.pressSpin());
        game.pass(3);
        expectPlayableRoom(theme);
        // The handler takes the request and sends nothing, so the reels are still waiting when the
        // player leaves.
        game.server().answerOnce<MsgStartSpin>([](Connection&, MsgStartSpin&) {});
        ASSERT_TRUE(game.pressSpin());
        game.pass(1);
        leave();
    }
    // In the loop the next theme shows that the lost spin has not blocked anything. Nothing
    // follows 46 there, so it is entered once more.
    ASSERT_TRUE(game.enterTheme(46, sceneOf(46)));
    ASSERT_TRUE(game.pressSpin());
}

TEST_F(SpecialRoomTest, TheTitleOfAWinGoesWithTheWin) {
    // Three icons of kind 2 from the left in the middle row make the win.
    constexpr SlotTheme::Grid WIN = {{{1, 4, 5, 6, 7}, {2, 2, 2, 4, 5}, {3, 6, 7, 3, 3}}};
    ASSERT_TRUE(game.enterTheme(45, sceneOf(45)));
    // The second round is the one that matters: half a second into its spin, the title of the
    // first win must be gone again.
    for (int round = 0; round < 2; ++round) {
        game.server().nextSpin({.grid = WIN});
        ASSERT_TRUE(game.pressSpin());
        game.pass(0.5f);
        EXPECT_EQ(game.getText("m_LblWin"), "GOOD LUCK!");
        EXPECT_FALSE(game.find("m_LabWinTitle"));
        expectPlayableRoom(45);
        EXPECT_TRUE(game.find("m_LabWinTitle"));
    }
}

// Three bonus games from one spin: a mixed one checked figure by figure, one with multipliers
// alone, and one with prizes at the limit of the number type.
TEST_F(SpecialRoomTest, ThePickBonusPaysItsCoinsTimesItsMultiplier) {
    ASSERT_TRUE(game.enterTheme(44, sceneOf(44)));
    startBonusGame(3);
    // An answer without a request must not use up a pick or open a card, which the exact figures
    // below would reveal.
    game.server().send(MsgMiniGameChoiceBetReturn());  // nobody has picked
    // A refused pick leaves card 1 closed in spite of the 999 coins in the answer, and the same
    // card can be picked again right after.
    pick(1, 3, 1, 999, 999, 3);
    EXPECT_FALSE(game.find("m_Panel1/m_NumLabel"));
    pick(1, 2, 1, 200'000, 200'000);
    EXPECT_EQ(game.getText("m_LblPickACard"), "2");
    // Labels show a hundredth of the coins sent, so 200,000 reads 2,000.
    EXPECT_EQ(game.getText("m_Label4"), "2,000 Coins");
    game.pressBack();
    // Measured before the first multiplier. Every multiplier moves the box by 60, so three of them
    // make 180 in the second game, provided the box starts from its resting place again.
    const float boxAtRest = game.find("m_MultiplierBox")->getPosition().x;
    pick(2, 1, 2, 1, 200'000);
    EXPECT_EQ(game.getText("m_PicMain/m_Panel2/m_NumLabel"), "+1");
    EXPECT_FLOAT_EQ(game.find("m_MultiplierBox")->getPosition().x, boxAtRest + 60);
    // The multiplier starts at 1 and the card adds 1, so 2,000 becomes 4,000.
    EXPECT_EQ(game.getText("m_Label6"), "4,000 Coins");
    EXPECT_EQ(game.getText("m_LabelPickRemain"), "LAST PICK!");
    pick(3, 0, 1, 50'000, 250'000);
    for (int target = 4; target <= 10; ++target) {
        EXPECT_EQ(game.getText("m_Panel" + std::to_string(target) + "/m_NumLabel"), "7");
    }
    game.savePicture("pick_bonus_revealed");
    ASSERT_TRUE(game.waitForWindow("m_LbBonusFormula", 3));
    // 200,000 and 50,000 coins make 2,500 on show, and twice that is 5,000.
    EXPECT_EQ(game.getText("m_LbBonusFormula"), "2 X 2,500 = 5,000");
    // One refused pick and three accepted ones. The taps on card 10 and the press of back have
    // added none.
    EXPECT_EQ(game.server().received<MsgMiniGameStageRequest>().size(), 4u);
    pressWhenShown("MsgBoxBonusGameAward/m_BtnOk");

    // The second game has nothing but multipliers, and ends all the same.
    pressWhenShown(START);
    for (int target = 1; target <= 3; ++target) pick(target, 3 - target, 2, 1, 0);
    EXPECT_FLOAT_EQ(game.find("m_MultiplierBox")->getPosition().x, boxAtRest + 180);
    // Opens the shop after the last pick, so that the award falls due while it covers the game.
    game.tap("m_BtnRecharge");
    game.pass(5);
    EXPECT_TRUE(game.find("PanelMall"));  // the award waits until he is back
    game.pressBack();
    pressWhenShown("MsgBoxBonusGameAward/m_BtnOk");

    // The third has prizes that no sum can hold.
    pressWhenShown(START);
    // The multiplier is 2 before the prizes come, so doubling INT64_MAX would overflow. Both
    // labels must then show the same capped figure, and a minus sign would betray a wrapped sum.
    pick(1, 2, 2, 1, 0);
    for (int target = 2; target <= 3; ++target) pick(target, 3 - target, 1, INT64_MAX, INT64_MAX);
    EXPECT_EQ(game.getText("m_Label4"), game.getText("m_Label6"));
    EXPECT_EQ(game.getText("m_Label4").find('-'), std::string::npos);
    pressWhenShown("MsgBoxBonusGameAward/m_BtnOk");
    expectPlayableRoom(44);
    // Back was pressed during the first game and must not have left the room.
    EXPECT_TRUE(game.server().received<MsgLeaveTheme>().empty());
}

TEST_F(SpecialRoomTest, PicksThatAreRefusedTwiceLeadBackToTheRoom) {
    ASSERT_TRUE(game.enterTheme(44, sceneOf(44)));
    startBonusGame();
    // One refusal of this kind lets the player try again, the second gives the game up. No award
    // window is pressed, because the room is expected directly.
    for (const int target : {1, 2}) pick(target, 3, 0, 0, 0, 3);
    expectPlayableRoom(44);
}

TEST_F(SpecialRoomTest, ABigWinOfABonusGameIsNotDrawnOverTheShop) {
    // The big win's words are drawn in the particle layer, which is apart from the windows, so its
    // visibility stands for theirs.
    const auto areWordsVisible = [] { return UiSystem::getInstance()->getParticleLayer()->isVisible(); };
    ASSERT_TRUE(game.enterTheme(46, sceneOf(46)));
    game.server().answerOnce<MsgMiniGameStageRequest>([](Connection& client, auto&) {
        MsgMiniGameStartSpinReturn result;
        result.winCoins = 10'000'000;
        // The cells must match the size given here: 3 rows of 5 columns need the 15 entries
        // assigned below.
        result.rows = 3;
        result.columns = 5;
        result.cells.assign(15, {0, 1});
        client.send(result);
        client.send(MsgNewZeusMinigameSpinReturn());
        MsgMiniGameBigWin bigWin;
        bigWin.bigWinCoins = result.winCoins;
        client.send(bigWin);
        MsgMiniGameSpinRewardLineReturn end;
        end.isLast = true;
        client.send(end);
    });
    startBonusGame();
    ASSERT_TRUE(game.waitForWindow("m_BtnRecharge", 5));
    game.pass(1);
    // The shop is opened after the spin has begun and before the big win, which then has to start
    // behind it.
    game.tap("m_BtnRecharge");
    // The music tells that the big win is running even while its words are hidden.
    const auto isBigWin = [] { return SoundMgr::getInstance()->getBgmSoundType() == SoundConfig::SFX_BIG_WIN; };
    ASSERT_TRUE(game.waitFor(isBigWin, 20));
    game.pass(1);
    EXPECT_FALSE(areWordsVisible());
    game.pressBack();
    game.pass(0.3f);
    EXPECT_TRUE(areWordsVisible());
    pressWhenShown("MsgBoxBonusGameAward2/m_BtnOk");
    // Leaves time for the way back to the room, as TearDown fails if the sub scene is still open.
    game.pass(5);
}

// Two full visits to each theme are compared with each other and not with zero, since the first
// visit may load things that are kept for good.
TEST_F(SpecialRoomTest, BonusGamesTakeWhatTheServerSaysAndLeaveNothingBehind) {
    for (const int theme : THEMES) {
        SCOPED_TRACE(theme);
        std::vector<std::pair<int, int>> inUse;
        std::vector<size_t> bytes;
        for (int visit = 0; visit < 2; ++visit) {
            ASSERT_TRUE(game.enterTheme(theme, sceneOf(theme)));
            // More notes than cats; wilds that no stack explains.
            if (theme != 44) answerLastSpin(theme, {16, 16, 11, 10, 16, 16, 11, 9, 16, 16, 8, 16, 11, 16, 99}, 12);
            startBonusGame();
            game.pass(1);
            game.draw();
            // Back is pressed in the running bonus game and must change nothing: the award window
            // is still expected below.
            game.pressBack();
            if (theme == 44) pick(1, 0, 1, 100, 100);
            const std::string ok = theme == 44 ? "MsgBoxBonusGameAward/m_BtnOk" : "MsgBoxBonusGameAward2/m_BtnOk";
            ASSERT_TRUE(game.waitForWindow(ok, 60));
            game.draw();
            pressWhenShown(ok);
            expectPlayableRoom(theme);
            EXPECT_EQ(getShownIcons(theme), GRID);
            game.draw();
            leave();
            // Counting waits for seven seconds in the lobby, so that effects still running out are
            // not taken for leftovers.
            game.pass(7);
            inUse.emplace_back(MovieClipParticle::getTotalInst(), TimeLine::getTotalTimeLines());
            bytes.push_back(countMemoryAtRest(game));
        }
        // Particles and time lines must agree exactly, while memory may differ by less than
        // MEMORY_SWING.
        EXPECT_EQ(inUse[1], inUse[0]);
        EXPECT_LT(bytes[1], bytes[0] + MEMORY_SWING);
    }
}

TEST_F(SpecialRoomTest, ARoomWithoutItsPackageLeavesTheOthersTheirSpinBar) {
    ASSERT_TRUE(game.enterTheme(1));
    leave();
    // Makes sure of the case under test: theme 1 is entered again while no Zeus scene exists, and
    // its spin bar must still work.
    ASSERT_FALSE(SceneMgr::getInstance()->getScene(SceneMgr::SCENE_ZEUS));
    ASSERT_TRUE(game.enterTheme(1));
    EXPECT_TRUE(game.pressSpin());
}

TEST_F(SpecialRoomTest, ABonusGameFetchesItsMissingPackageAndIsPlayed) {
    for (const int theme : THEMES) {
        SCOPED_TRACE(theme);
        ASSERT_TRUE(game.enterTheme(theme, sceneOf(theme)));
        const std::string package = formatText("theme%02d_minigame.zip", theme);
        // Deleted after the room has been entered and before the spin, so the need for it first
        // arises with the bonus game. For theme 44 the name is theme44_minigame.zip.
        std::filesystem::remove(engine::FileSystem::getInstance().getExternalFolder() + package);
        if (theme != 44) answerLastSpin(theme, std::vector<uint8_t>(15, 1), 0);
        spin({.grid = GRID, .bonusGames = 1});
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOADING, 60));
        playShortBonusGame(theme);
        leave();
    }
}

TEST_F(SpecialRoomTest, ABonusPackageThatIsBrokenIsFetchedAgain) {
    for (const int theme : THEMES) {
        SCOPED_TRACE(theme);
        ASSERT_TRUE(game.enterTheme(theme, sceneOf(theme)));
        // The package must have arrived first. Otherwise there would be no file to measure, or a
        // late download could replace the junk written below.
        ASSERT_TRUE(game.waitFor([=] { return ThemeResMgr::checkMiniGameUpToDate(theme); }, 60));
        const std::string package = formatText("theme%02d_minigame.zip", theme);
        const std::string path = engine::FileSystem::getInstance().getExternalFolder() + package;
        // The junk has the length of the real package, so the file's size alone cannot give it
        // away.
        const std::string junk(std::filesystem::file_size(path), '?');
        std::ofstream(path) << junk;
        // The first new download is broken too, which brings up the error box. The fault is lifted
        // before OK is pressed, so the attempt after it succeeds.
        game.web().setFault("res.localhost/packages/" + package, WebServer::Fault::Garbage);
        if (theme != 44) answerLastSpin(theme, std::vector<uint8_t>(15, 1), 0);
        spin({.grid = GRID, .bonusGames = 1});
        ASSERT_TRUE(game.waitForWindow("MsgBoxError", 40));
        game.web().setFault("res.localhost/packages/" + package, WebServer::Fault::None);
        pressWhenShown("MsgBoxError/m_BtnOk");
        playShortBonusGame(theme);
        leave();
    }
}

// Restarts the game at different moments after the start button, with theme 46 tried both early
// and late. The win shows in the final check, where the displayed coins must equal the server's
// account.
TEST_F(SpecialRoomTest, ARestartInABonusGameEndsInTheLobbyWithItsWin) {
    const struct {
        int theme;
        float seconds;
    } cases[] = {{44, 1}, {45, 3.6f}, {46, 0.2f}, {46, 5}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.theme);
        ASSERT_TRUE(game.enterTheme(c.theme, sceneOf(c.theme)));
        startBonusGame();
        game.pass(c.seconds);
        ReelHarbor::restartGame(LOGIN_PLATFORM_GUEST, false);
        game.pass(0.5f);
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 60));
        game.pass(1);
        // No window of the interrupted bonus game may have followed the player into the lobby.
        EXPECT_FALSE(Finger::isBoxOpen());
        ASSERT_TRUE(game.enterTheme(c.theme, sceneOf(c.theme)));
        expectPlayableRoom(c.theme);
        leave();
    }
}

TEST_F(SpecialRoomTest, ThePayTableTurnsByTapsAndDragsAndTellsTheMachinesPays) {
    ASSERT_TRUE(game.enterTheme(46, sceneOf(46)));
    game.tap("m_BtnPayTable");
    // Gives a turning page 0.7 seconds to settle, then asks whether its centre is within one unit
    // of 640, the middle of a screen 1280 wide.
    const auto isInFront = [&](const char* page) {
        game.pass(0.7f);
        return std::abs(game.find(page)->getScreenPositionCenter().x - 640) < 1;
    };
    const auto drag = [&](const char* page, float distance) {
        Finger finger;
        ASSERT_TRUE(finger.press(page));
        finger.move(distance, 0);
        // One frame passes between move and release, so the table sees a drag and not a tap in
        // place.
        game.step();
        finger.release();
    };
    game.tap("ZeusPayTable/m_PanelJackpot");
    EXPECT_TRUE(isInFront("m_PanelAwardInfo"));
    // Rates are indexed by the number of equal icons less one, so five of a kind is rates[4]. The
    // texts are compared with the server's table and would show if the two drift apart.
    const auto& rates = SpecialTheme::get(SpecialTheme::ZEUS).main.pays.back().rates;
    EXPECT_EQ(game.getText("m_PanelRule10/m_LbDes"),
              formatText("5 - %d\n4 - %d\n3 - %d", int{rates[4]}, int{rates[3]}, int{rates[2]}));
    // A drag of 60 is too short to turn the page and must not count as a tap either. The drag of
    // 200 further down turns one page back.
    drag("m_PanelAwardInfo", 60);
    EXPECT_TRUE(isInFront("m_PanelAwardInfo"));
    game.tap("m_PanelAwardInfo");
    EXPECT_TRUE(isInFront("m_PanelNewResult"));
    EXPECT_EQ(game.getText("m_LbBonusIconBet2"), "5 - 10");
    // The first tap turns to the last page, the second finds no further page and stays there.
    for (const char* page : {"m_PanelNewResult", "m_PanelLineInfo"}) {
        game.tap(page);
        EXPECT_TRUE(isInFront("m_PanelLineInfo"));
    }
    drag("m_PanelLineInfo", 200);
    EXPECT_TRUE(isInFront("m_PanelNewResult"));
    game.pressBack();
    game.pass(0.5f);
    leave();

    // After leaving and returning, the table opens at its first page again.
    ASSERT_TRUE(game.enterTheme(46, sceneOf(46)));
    game.tap("m_BtnPayTable");
    EXPECT_TRUE(isInFront("ZeusPayTable/m_PanelJackpot"));
}

TEST(PayTable, IsNotCoveredByALevelAndStaysBehindWhenThatOpensAnotherTheme) {
    constexpr int NEW_THEME = 3;
    for (const int theme : {44, 46}) {  // the common table, and a theme's own
        SCOPED_TRACE(theme);
        // Builds its own run for each theme, because the server needs the level rewards switched
        // on from the start.
        SlotRun game({.server = {.extras = EXTRA_LEVEL_REWARDS}});
        ASSERT_TRUE(game.enterTheme(theme, sceneOf(theme)));
        game.tap("m_BtnPayTable");
        ASSERT_TRUE(Finger::isBoxOpen());
        // The level at which the new theme opens, so reaching it is what brings up the unlock
        // window.
        const int level = game.server().findRoom(NEW_THEME)->levelLimit;
        {
            // Level and experience are set together so that they agree, and the hook gets the
            // level before. The inner block gives the lock back before the game runs on.
            const auto guard = game.server().lock();
            game.server().forEachPlayer([=](Player& player) {
                player.account.level = level;
                player.account.exp = getExpOfLevel(level);
                player.server.hooks.levelReached(player, level - 1);
            });
        }
        // The unlock window has to wait as long as the pay table is open. Back then closes the
        // table, and the loop closes the windows that follow until none appears for two seconds.
        EXPECT_FALSE(game.waitForWindow("MsgBoxNewFeatureUnlock", 2)) << "he is reading";
        game.pressBack();
        while (game.waitForWindow("MsgBoxNewFeatureUnlock", 2)) game.pressBack();
        ASSERT_TRUE(game.waitFor([] { return Finger::canPress("m_BtnEnterNewGame"); }, 10));
        game.tap("m_BtnEnterNewGame");
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
        // The pay table belongs to the room just left and must not lie over the new one.
        EXPECT_FALSE(Finger::isBoxOpen());
    }
}

}  // namespace
