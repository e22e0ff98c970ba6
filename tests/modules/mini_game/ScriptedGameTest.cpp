/*
 * Plays whole bonus games, run by a Lua script from a downloaded package, and follows the coins,
 * scenes and log lines until the player is back. A spin is made to win a game, the package is
 * checked and its script started, and the script talks to the server through the game handler.
 * Some tests play the delivered script; others put a short one in its place and, with enterAs(),
 * make the server's answers themselves. A win is credited to the role before the displayed coins
 * follow, so the two are checked apart.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "engine/files/FileSystem.h"
#include "loader/PatchFileMgr.h"
#include "messages/LoginMessages.h"
#include "messages/NoticeMessages.h"
#include "modules/in_game/GameDefine.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/mini_game/MiniGameMgr.h"
#include "modules/mini_game/ScriptMgr.h"
#include "tests/support/Deliver.h"
#include "tests/support/InsuranceStep.h"
#include "tests/support/LogLines.h"
#include "tests/support/RefuseWith.h"
#include "tests/support/SideGameRun.h"
#include "tests/support/Zip.h"
#include "utils/Md5.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr const char* START = "MsgBoxBonusGameStart/m_BtnStart";
constexpr const char* COLLECT = "MsgBoxBonusGameAward/m_BtnOk";

std::string getScriptPackagePath() {
    // No separator is added here, so the folder's path has to end in one.
    return engine::FileSystem::getInstance().getExternalFolder() + "theme01_script.zip";
}

struct ScriptedGameTest : testing::Test {
    void winBonusGame() {
        game.spinFor({.bonusGames = 1});
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_MINI_GAME, 60));
    }
    void openAllCrates() {
        game.press(START);
        // The loop ends when no crate button is left. The limit of 12 stops it if a crate never
        // goes away, and the pause leaves time for the stage answer before the next tap.
        for (int crate = 0; crate < 12 && game.find("m_BtnCrate"); ++crate) {
            game.tap("m_BtnCrate");
            game.pass(1.3F);
        }
    }
    // The server lists nothing else from then on, so the other packages must have been fetched.
    static void replaceScript(const std::string& text) {
        const std::string package = makeZip({{"theme01_script/main_script.lua", text}});
        const std::string md5 = md5OfText(package);
        auto* packages = PatchFileMgr::getInstance();
        engine::FileSystem::replaceFile(getScriptPackagePath(), package);
        // The same md5 goes into the local and the remote list. If they differed, the package
        // would count as outdated and be fetched again, which would overwrite the test's script.
        packages->addLocalFile("theme01_script.zip", md5, static_cast<uint32_t>(package.size()));
        packages->initRemotePatchFileList("<Root><PatchList><Patch file_id='theme01_script.zip' md5='" + md5 +
                                          "'/></PatchList></Root>");
    }
    void fetchPackages() {
        // The download runs in the background, so a script may be replaced only after the wait
        // below. Otherwise a late package could land on top of it.
        ThemeResMgr::getInstance()->downloadMiniGameRes(1);
        ASSERT_TRUE(game.waitFor([] { return !ThemeResMgr::getInstance()->isDownloadingMiniGame(); }, 60));
    }
    // A game of the test's own, which the server only lets him into.
    void enterAs(uint8_t type, int8_t result = 0) {
        // Type and result are captured by value because the server keeps this function after
        // enterAs() has returned.
        game.server().answer<MsgMiniGameEnterRequest>([=](Connection& client, auto&) {
            MsgMiniGameEnterResponse answer;
            answer.result = result;
            answer.bet = 50'000;
            answer.miniGameType = type;
            client.send(answer);
        });
        // The server has no game of its own running here, so leaving needs a prepared answer as
        // well.
        game.server().answer<MsgMiniGameLeaveRequest>(
            [](Connection& client, auto&) { client.send(MsgMiniGameLeaveResponse()); });
    }

    // Declared before the game, so it is built first and destroyed last and also catches what the
    // game logs while starting and closing.
    LogLines log;
    SideGameRun game;
    HandlerMiniGame* bonus = HandlerMiniGame::getInstance();
    HandlerRole* role = HandlerRole::getInstance();
};

}  // namespace

TEST_F(ScriptedGameTest, ABrokenDownloadIsTriedAgainAndTheWinIsCreditedOnce) {
    // The fault must be in place before the file is removed, so that the next download brings
    // garbage.
    game.web().setFault("res.localhost/packages/theme01_script.zip", WebServer::Fault::Garbage);
    std::filesystem::remove(getScriptPackagePath());  // the lobby has fetched it ahead
    game.spinFor({.bonusGames = 1});
    ASSERT_TRUE(game.waitForWindow("MsgBoxError", 90));
    // The damaged package must not get as far as a script engine.
    EXPECT_EQ(ScriptMgr::getInstance()->getScriptEngine(), nullptr);
    game.web().setFault("res.localhost/packages/theme01_script.zip", WebServer::Fault::None);
    // Read after the spin was paid for, so the win is the only change still to come.
    const int64_t before = role->getCoins();
    game.press("MsgBoxError/m_BtnOk");

    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_MINI_GAME, 60));
    openAllCrates();
    // The spin's bet is 2500, and the win is the total rate times that bet, computed in 64 bits.
    const int64_t win = bonus->getTotalRate() * int64_t{2500};
    EXPECT_GT(win, 0);
    EXPECT_EQ(role->getCoins(), before + win);
    // The win is already credited, but the display waits until the player collects it.
    EXPECT_EQ(role->getCoinsForDisplay(), before);
    int stage = 0;
    for (const auto& request : game.server().received<MsgMiniGameStageRequest>()) {
        // The stage requests have to count 1, 2, 3 and so on, with no gap and no repeat across the
        // crates.
        EXPECT_EQ(request.stageOrIndex, ++stage);
    }
    game.pressBack();  // no way out of a game that works
    game.press(COLLECT);
    EXPECT_EQ(game.comeBackToRoom(), before + win);
    EXPECT_EQ(ScriptMgr::getInstance()->getScriptEngine(), nullptr);
    EXPECT_EQ(game.count<MsgMiniGameLeaveRequest>(), 1U);
    std::vector<uint32_t> steps;
    for (const MsgLog& line : game.server().received<MsgLog>()) {
        if (line.eventType == 2) steps.push_back(line.step);
    }
    // ElementsAre fixes both order and number, so the second attempt may neither drop a step nor
    // add one.
    EXPECT_THAT(steps, testing::ElementsAre(1, 3, 5, 7, 5, 6));
    EXPECT_THAT(log.all(), Not(Contains(HasSubstr("Script error"))));
}

// Another program may write into the packages at any time.
TEST_F(ScriptedGameTest, RunsOnlyTheScriptThatWasChecked) {
    fetchPackages();
    const std::string package = md5OfFile(getScriptPackagePath());
    const auto size = std::filesystem::file_size(getScriptPackagePath());
    // Opened for reading and writing, the file is overwritten in place and not cut off. It keeps
    // its length, so the size does not show the change and only the md5 does. The stream closes at
    // the end of the statement.
    std::fstream(getScriptPackagePath(), std::ios::in | std::ios::out | std::ios::binary) << std::string(size, 'x');
    TemporaryFolder other;
    const std::string intruder = other.path + "theme02.zip";
    // This archive holds a script under the very path the game loads, so a plain search through
    // the roots could find it instead of the package's own.
    engine::FileSystem::replaceFile(intruder, makeZip({{"theme01_script/main_script.lua", "print('intruder')"}}));
    // The first round begins with the overwritten package, the second with the one fetched again.
    // In both the added search root must not supply the script.
    for (int i = 0; i < 2; ++i) {
        engine::FileSystem::getInstance().addSearchRoot(intruder);
        winBonusGame();
        EXPECT_TRUE(game.waitForWindow(START, 1));
        EXPECT_EQ(md5OfFile(getScriptPackagePath()), package) << "fetched anew";
        openAllCrates();
        game.press(COLLECT);
        game.comeBackToRoom();
    }
    EXPECT_FALSE(log.has("script: intruder"));
}

TEST_F(ScriptedGameTest, AWinAmongFreeSpinsIsPartOfTheirSum) {
    game.spinFor({.freeSpins = 2});
    // Set up the two free spins in order: the first wins the bonus game, the second pays its bet
    // once.
    game.server().nextSpin({.bonusGames = 1});
    game.server().nextSpin({.winTimesBet = 1});
    // Only the spin that won the free spins is paid for; the free ones cost nothing.
    const int64_t before = 5'000'000 - 2500;
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_MINI_GAME, 90));
    openAllCrates();
    const int64_t win = bonus->getTotalRate() * int64_t{2500};
    game.press(COLLECT);
    game.press("m_BtnBackToGame", 1);
    // The last 2500 is the win of the second free spin, added to that of the bonus game.
    EXPECT_EQ(game.comeBackToRoom(), before + win + 2500);
}

TEST_F(ScriptedGameTest, AScriptThatCannotPlayBringsThePlayerBackWithHisWin) {
    fetchPackages();
    const std::string handler = "local game = HandlerMiniGame:getInstance()\n";
    // Each script breaks differently: it is empty, is not Lua, fails while loading or inside an
    // event, never returns, asks for something this game lacks, or falls silent. The flag marks
    // the two rows where the game stays open after the logged line and only the back key ends it.
    struct {
        std::string script;
        const char* logged;
        bool needsBackKey = false;
    } cases[] = {
        {"", "Load script from file failed theme01_script/main_script.lua"},
        {"this is no script", "expected near"},
        {handler + "UiSystem:getInstance():registerEvent('HIGH_FREQ_UPDATE', function() frames = 1 end)\n"
                   "game:registerEvent('MINI_GAME_STAGE_RESPONSE', function() print('first game') end)\n"
                   "MsgBoxBonusGameStart:getInstance():show(print) game:requestMiniGameStage() error('half way')",
         "half way"},
        {handler + "game:registerEvent('MINI_GAME_STAGE_RESPONSE', function() game:getIconId(1) end)\n"
                   "game:requestMiniGameStage()",
         "error in function 'getIconId'.", true},
        {"UiSystem:getInstance():registerEvent('HIGH_FREQ_UPDATE', function() while true do end end)", "runs too long"},
        {handler + "game:requestMiniGameFindPair(1)", "this game has no pairs"},
        {handler + "game:requestMiniGameRespinSpin() game:requestMiniGameStage()", "this game has no stages"},
        {handler + "game:registerEvent('MINI_GAME_STAGE_RESPONSE', function()\n"
                   "print('result', game:getFindPairResult())\n"
                   "if game:getFindPairResult() == 0 then game:requestMiniGameStage() end end)\n"
                   "game:requestMiniGameStage()",
         "script: result\t1", true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.script);
        replaceScript(c.script);
        winBonusGame();
        // Read with the game already won and the bet paid, so coming back with more shows that the
        // win was granted although the script could not play.
        const int64_t before = role->getCoins();
        if (c.needsBackKey) {
            // The log is not emptied between the rows, so each row waits for a text of its own.
            ASSERT_TRUE(game.waitFor([&] { return testing::Value(log.all(), Contains(HasSubstr(c.logged))); }, 20));
            // Time in which the game could close by itself; it must still be open afterwards.
            game.pass(3);
            EXPECT_TRUE(bonus->isInMiniGame());
            game.pressBack();
        }
        EXPECT_GT(game.comeBackToRoom(), before);
        EXPECT_THAT(log.all(), Contains(HasSubstr(c.logged)));
        // The third script opens a box before it fails, and that box must not stay behind over the
        // room.
        EXPECT_FALSE(Finger::isBoxOpen());
    }
    // The third script's handler hears the answer to its own request once. The scripts after it
    // request stages too, so a handler that outlived its game would print again.
    EXPECT_THAT(log.all(), Contains("script: first game").Times(1));
}

TEST_F(ScriptedGameTest, AGameOfOneAnswerStartsWithItsResult) {
    fetchPackages();
    enterAs(4);
    game.server().answer<MsgMiniGameStageRequest>([](Connection& client, auto&) {
        // A stage response is the wrong kind of answer for type 4. It is logged and dropped, and
        // the result sent after it still counts.
        client.send(MsgMiniGameStageResponse());
        MsgMiniGameResult result;
        result.winCoins = 400'000;
        result.resultData = {7, 1, 2};
        client.send(result);
    });
    // The script never asks for a stage itself, so the game must have requested the result before
    // starting it. Both reads go through one array and share its position.
    replaceScript(R"(
        local game = HandlerMiniGame:getInstance()
        print(game:getTotalRate(), game:getResultByteArray():readChar(), game:getResultByteArray():readShort())
        game:requestLeaveMiniGame())");
    winBonusGame();
    EXPECT_TRUE(log.has("game type error, m_eGametype must be GAME_TYPE_FLIP_CARD"));
    // The rate is 400,000 / 50,000 = 8. The first byte is 7, and the next two form a short with
    // the low byte first: 1 + 2 x 256 = 513.
    EXPECT_TRUE(log.has("script: 8\t7\t513"));
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 5));
    EXPECT_EQ(role->getCoinsForDisplay(), 5'000'000 - 2500 + 400'000);
}

TEST_F(ScriptedGameTest, AGameOfOneAnswerThatIsRefusedOrToldTwiceLeadsBackToTheRoom) {
    fetchPackages();
    replaceScript(R"(
        print('result', HandlerMiniGame:getInstance():getFindPairResult())
        HandlerMiniGame:getInstance():requestLeaveMiniGame())");
    const auto refuse = [](Connection& client) {
        MsgMiniGameStageResponse refusal;
        refusal.result = 3;
        client.send(refusal);
    };
    const auto play = [](Connection& client) {
        MsgMiniGameResult result;
        result.winCoins = 400'000;
        client.send(result);
    };
    // The rows are a refusal after a normal entry, a refusal after a refused entry, and a result
    // that is told again when the player leaves.
    const struct {
        int8_t entry;
        std::function<void(Connection&)> answerStage, answerLeave;
        const char* logged;
    } cases[] = {{0, refuse, {}, "script: result\t3"},
                 {1, refuse, {}, "script: result\t3"},
                 {0, play, play, "script: result\t0"}};
    for (const auto& c : cases) {
        enterAs(4, c.entry);
        // The row is copied into the lambda because the server may call it after the loop has
        // moved on.
        game.server().answer<MsgMiniGameStageRequest>([c](Connection& client, auto&) { c.answerStage(client); });
        game.server().answer<MsgMiniGameLeaveRequest>([c](Connection& client, auto&) {
            // An empty std::function would throw when called, hence the check. The repeated result
            // goes out before the leave answer and so arrives while the game is still open.
            if (c.answerLeave) c.answerLeave(client);
            client.send(MsgMiniGameLeaveResponse());
        });
        winBonusGame();
        EXPECT_TRUE(log.has(c.logged));
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 5));
    }

    enterAs(4);
    game.server().answer<MsgMiniGameStageRequest>(
        [](Connection& client, auto&) { client.send(MsgMiniGameStageResponse()); });  // which is no result
    game.spinFor({.bonusGames = 1});
    // No result ever comes here, so the player has to end up in the lobby instead of waiting for
    // good.
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 90));
}

TEST_F(ScriptedGameTest, EndsNothingThatOthersHaveInMotion) {
    deliver(makeInsuranceStep(HandlerAutoGrowingCoin::NT_STARTED));
    game.pass(5);
    winBonusGame();
    openAllCrates();
    game.press(COLLECT);
    // The handler is out of the game before the room is back, and the coins below are granted in
    // that interval.
    ASSERT_TRUE(game.waitFor([&] { return !bonus->isInMiniGame(); }, 5));
    // They fly to his coins while the curtain falls.
    deliver(makeInsuranceStep(HandlerAutoGrowingCoin::NT_GRANTED, 100'000));
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 5));
    game.pass(4);
    // If closing the game had cut off the flying coins, the display would stay behind the real
    // amount.
    EXPECT_EQ(role->getCoinsForDisplay(), role->getCoins());
}

TEST_F(ScriptedGameTest, ARespinGameRollsReelsOfItsOwn) {
    fetchPackages();
    enterAs(2);
    game.server().answer<MsgMiniGameStageRequest>([](Connection& client, auto&) {
        MsgMiniGameRespinLineReturn line;
        // Lines are numbered from 1 in the message and from 0 in the handler, so the script prints
        // 2 for this 3.
        line.lineId = 3;
        client.send(line);
        MsgMiniGameRespinSpinResult result;
        result.rows = 3;
        result.columns = 5;
        // Cell (1, 2) is index 1 x 5 + 2 = 7, which holds the 11 that counts as wild.
        result.icons = {1, 2, 3, 4, 5, 6, 7, 11, 9, 10, 1, 2, 3, 4, 5};
        result.totalRate = 2;
        client.send(result);
    });
    // Used up by the first request, before the standing answer above applies. The script sees a
    // result other than 0 and asks again.
    game.server().answerOnce<MsgMiniGameStageRequest>(refuseWith<MsgMiniGameRespinSpinResult>());
    replaceScript(R"(
        local game, root = HandlerMiniGame:getInstance(), MiniGameMgr:getInstance():getPanelMiniGame()
        UiParser:getInstance():attachFromXml([[<Panel width="1280" height="720">
            <PanelRoller id="reel" width="172" height="474">
                <Panel id="m_PanelEffects"/><Picture id="m_Picture1" width="158" height="158"/>
            </PanelRoller></Panel>]], root)
        local reel = root:findChildById("reel")
        reel:initIcons(game:getCurrThemeId(), GameDefine.NUM_ICONS)
        reel:startRolling()
        game:registerEvent(HandlerMiniGameEvent.MINI_GAME_RESPIN_SPIN_RESPONSE, function()
            if game:getFindPairResult() ~= 0 then return game:requestMiniGameRespinSpin() end
            reel:stopRolling(game:getIconId(0, 2), game:getIconId(1, 2), game:getIconId(2, 2), 0.5)
        end)
        reel:registerEvent(PanelRollerEvent.ROLL_END, function()
            game:getWinLineIndex():clear()
            print(game:getIconId(1, 2), game:hasWildIconAtPos(1, 2), game:getWinLineIndex()[0])
            game:requestLeaveMiniGame()
        end)
        game:requestMiniGameRespinSpin())");
    winBonusGame();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 10));
    // The script clears the list of lines before printing it and still gets 2, so it works on a
    // copy and cannot empty the handler's own list.
    EXPECT_TRUE(log.has("script: 11\ttrue\t2"));
    // A total rate of 2 at a bet of 50,000 pays 100,000.
    EXPECT_EQ(role->getCoinsForDisplay(), 5'000'000 - 2500 + 100'000);
}

TEST_F(ScriptedGameTest, ARestartLeavesNothingOfAGameBehind) {
    const std::function<bool()> moments[] = {
        [&] { return Finger::find(START); },
        [] { return MiniGameMgr::getInstance()->isInMiniGame(); },  // the curtain closes
    };
    for (const auto& isTheMoment : moments) {
        // The game's scene is not awaited here, as winBonusGame() would do, because the second
        // moment comes before it.
        game.spinFor({.bonusGames = 1});
        ASSERT_TRUE(game.waitFor(isTheMoment, 60));
        game.restartAndReachLobby();
        EXPECT_EQ(ScriptMgr::getInstance()->getScriptEngine(), nullptr);
        ASSERT_TRUE(game.enterTheme(1));
        game.comeBackToRoom();
    }
}

TEST_F(ScriptedGameTest, AWonGameWaitsWhileThePlayerIsInTheShop) {
    // One game takes the room's place, the other covers it.
    for (const bool coversRoom : {false, true}) {
        SCOPED_TRACE(coversRoom);
        // The first round stays in the room of theme 1, while the second has to enter the other
        // theme before it spins.
        ASSERT_TRUE(!coversRoom || game.enterTheme(GameDefine::THEME_AGE_OF_STEAM, SceneMgr::SCENE_AGE_OF_STEAM));
        game.spinFor({.bonusGames = 1});
        game.press("m_BtnMall");
        EXPECT_FALSE(game.waitFor([&] { return !game.find("PanelMall"); }, 15));
        // The won game must not even have begun behind the shop; it starts only after the back
        // key.
        EXPECT_FALSE(bonus->isInMiniGame());
        game.pressBack();
        EXPECT_TRUE(game.waitForWindow(START, 5));
        game.restartAndReachLobby();
    }
}

TEST_F(ScriptedGameTest, ThePairGameEndsWhenItsTimeIsUp) {
    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 10) && game.enterTheme(2));
    winBonusGame();
    const int64_t before = role->getCoins();
    game.press(START);
    // With the answers held back, the second tile is pressed while the first is still waiting for
    // its own. Only one request may have gone out by the check below.
    game.server().holdAnswers(true);
    game.press("m_PanelTile0/m_PicBack");
    game.press("m_PanelTile1/m_PicBack");
    game.pass(0.5F);
    game.server().holdAnswers(false);
    EXPECT_EQ(game.count<MsgMiniGameStageRequest>(), 1U);
    game.tap("m_BtnRecharge");
    game.pass(45);
    EXPECT_TRUE(game.find("PanelMall"));  // the award waits until he is back
    game.pressBack();
    EXPECT_EQ(game.getText("m_LblEnd"), "Time is up!");
    game.press(COLLECT);
    // No pair was found, so running out of time pays nothing and takes nothing.
    EXPECT_EQ(game.comeBackToRoom(), before);
}

TEST_F(ScriptedGameTest, AScriptThatThePlayerLeavesAfterARefusalAsksForNothingMore) {
    constexpr int TOO_LATE = 2;
    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 10) && game.enterTheme(2));
    winBonusGame();
    game.press(START);
    // The refusal holds for one request and makes the script show its closing text and prepare the
    // award.
    game.server().answerOnce<MsgMiniGameStageRequest>(refuseWith<MsgFindPairMiniGameAck>(TOO_LATE));
    game.press("m_PanelTile0/m_PicBack");
    ASSERT_TRUE(game.waitForWindow("m_LblEnd", 5));
    game.pass(1.4F);  // its award is about to open
    game.pressBack();
    // Long enough for the award to have opened, had the script's delayed step survived the
    // player's leaving.
    game.pass(0.5F);
    EXPECT_FALSE(Finger::isBoxOpen());
    game.comeBackToRoom();
    // A script that still asked for something after its game was left would have raised an assert
    // box.
    EXPECT_THAT(game.assertBoxes, testing::IsEmpty());
}
