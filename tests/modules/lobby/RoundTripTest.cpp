// The lobby with the sample server: a guest logs in, buys, waits, enters and is refused.
#include <gtest/gtest.h>

#include "messages/ThemeMessages.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/role/HandlerRole.h"
#include "tests/support/GameRun.h"
#include "tests/support/RefuseWith.h"

namespace {

// Starts each test in the lobby with the failure of theme 2 already behind it. Unlike GuestInLobby
// it accepts the terms in the box, as a new player would.
struct LobbyWithServer : testing::Test {
    void SetUp() override {
        ASSERT_TRUE(game.waitForWindow("MsgBoxTermsOfServices", 150));
        game.tap("MsgBoxTermsOfServices/m_BtnOk");
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
        // The second theme is broken, and the player is told. Another try takes as long as the test wants, and brings
        // no second box over what follows.
        setPackageFault(2, WebServer::Fault::Garbage);
        // The box has to be seen before the fault is changed, or the failure that is meant to be
        // over could still come in the middle of a test.
        ASSERT_TRUE(game.waitForWindow("MsgBoxError", 60));
        setPackageFault(2, WebServer::Fault::Slow);
        game.tap("MsgBoxError/m_BtnOk");
    }
    // Puts a single zero before the number, so it fits themes 1 to 9.
    void setPackageFault(int themeId, WebServer::Fault fault) {
        game.web().setFault("res.localhost/packages/theme0" + std::to_string(themeId) + ".zip", fault);
    }
    // Compares the whole text, so another message in the same box doesn't count.
    bool waitForMessage(const std::string& text) {
        return game.waitFor([&] { return game.getText("MsgBoxCommon/m_LblMessage") == text; }, 20);
    }
    // The limit is short because loading should begin soon after the tap, before the server or the
    // scene has done its part.
    bool waitForLoading() {
        return game.waitFor([] { return LoadingMgr::getInstance()->isLoading(); }, 2);
    }
    bool waitForPackages(int themeId) {
        return game.waitFor([&] { return ThemeResMgr::checkThemeResUpToDate(themeId); }, 60);
    }

    // Both packages are left without an answer from the start, so they neither arrive nor fail
    // while the guest is on his way to the lobby.
    GameRun game{{.withServer = true, .prepare = [this](GameRun& run) {
                      run.web().setFault("res.localhost/packages/theme02.zip", WebServer::Fault::Silent);
                      run.web().setFault("res.localhost/packages/theme34.zip", WebServer::Fault::Silent);
                  }}};
};

TEST_F(LobbyWithServer, FetchesABrokenThemeAgainWhenThePlayerAsksForIt) {
    game.tap("theme2");
    ASSERT_TRUE(waitForMessage("Please waiting for the theme resources download complete"));
    // A second message now shares the box with the first, so OK is tapped twice. The player's
    // consent to the download must survive the other message and not get lost or be taken for its
    // answer.
    MsgBoxCommon::getInstance()->showNotice("Something else has happened.");
    game.tap("MsgBoxCommon/m_BtnOk");
    // The fault is lifted before the last tap, so that the download which follows it can succeed.
    setPackageFault(2, WebServer::Fault::None);
    game.tap("MsgBoxCommon/m_BtnOk");
    EXPECT_TRUE(game.find("theme2/m_PbrDownloadProgress"));
    ASSERT_TRUE(waitForPackages(2));
    // The card needs a frame to take its progress bar down after the files are complete.
    game.step();
    EXPECT_FALSE(game.find("theme2/m_PbrDownloadProgress"));
    EXPECT_EQ(SceneMgr::getInstance()->getCurrSceneId(), SceneMgr::SCENE_LOBBY) << "he enters when he likes";
    EXPECT_TRUE(game.find("theme2/m_PicUnlock"));
    game.tap("theme2");
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
    game.run(5);
    HandlerTheme::getInstance()->requestLeaveTheme(2, HandlerTheme::LEAVE_TO_LOBBY);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
    EXPECT_FALSE(game.find("theme2/m_PicUnlock")) << "it is new no more";
}

TEST_F(LobbyWithServer, TakesARefusedPlayerBack) {
    // The server's usual handler for entering is replaced by one that refuses.
    game.server().answer<MsgEnterTheme>(refuseWith<MsgEnterThemeReturn>());
    setPackageFault(2, WebServer::Fault::None);
    // Without the package the tap would bring the message about the download, and the server
    // wouldn't be asked to let him in.
    ASSERT_TRUE(waitForPackages(1));
    game.tap("theme1");
    // The loading screen comes up while the entry is still undecided, so a refusal has to lead
    // back out of it.
    ASSERT_TRUE(waitForLoading());
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
    EXPECT_EQ(HandlerTheme::getInstance()->getCurrThemeId(), 0) << "the list of tournaments would take him for in it";

    // A special theme tells it in its own way.
    LoadingMgr::getInstance()->startLoading(SceneMgr::SCENE_LOADING, SceneLoading::LOADING_PANEL_THEME);
    // Asks for the theme directly, without a card to tap. The loading was started by hand just
    // before, so that there is a screen to be taken back from.
    HandlerTheme::getInstance()->requestEnterTheme(45);
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
    // The first request was for theme 1, so the last one is looked at.
    EXPECT_EQ(game.server().received<MsgEnterTheme>().back().themeId, 45);
}

TEST_F(LobbyWithServer, SellsAThemeAndForgetsAnEntryWhenTheConnectionBreaks) {
    // Theme 2 must not hold up the packages that are waited for later.
    setPackageFault(2, WebServer::Fault::None);
    game.tap("theme3");
    ASSERT_TRUE(waitForMessage("This theme needs level 5, or you can unlock it with 50 gems!"));
    game.tap("MsgBoxCommon/m_BtnYes");
    ASSERT_TRUE(waitForMessage("Congruatulations! You have successfully unlocked Pearl Diver. Have fun!"));
    // The price was 50 gems, so the guest had 100 before.
    EXPECT_EQ(HandlerRole::getInstance()->getCash(), 50u);
    game.tap("MsgBoxCommon/m_BtnOk");  // plays now
    // The purchase leads straight on to playing, but the package isn't there yet. The entry is now
    // left waiting for it, which is the state in which the connection breaks.
    ASSERT_TRUE(waitForMessage("Please waiting for the theme resources download complete"));

    game.server().withClient([](Connection& client) { client.cut(); });
    ASSERT_TRUE(waitForMessage("Reels Harbor has been updated. Refresh now to keep playing!"));
    game.tap("MsgBoxCommon/m_BtnOk");
    ASSERT_TRUE(waitForLoading());
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 150));
    // The purchase is kept by the server, so the lock is still gone after the new login.
    EXPECT_FALSE(game.find("theme3/m_PanelLock"));
    ASSERT_TRUE(waitForPackages(1));
    // The entry to theme 3 was dropped with the connection, so it doesn't stand in the way of
    // theme 1, which starts to load at once.
    game.tap("theme1");
    EXPECT_TRUE(waitForLoading());
}

}  // namespace
