// What the player is told before the login and while themes are fetched.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/scene/Director.h"
#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "modules/loading/PreLoadingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "net/IMsgMgr.h"
#include "tests/support/GameRun.h"

namespace {

constexpr const char* CONFIG = "/appconf/1704/server_config";

// A connection alone isn't enough: the theme list must have arrived too.
bool hasLoggedIn() {
    return IMsgMgr::getInstance()->isConnected() &&
           HandlerLogin::getInstance()->getLoginState() == HandlerLogin::LS_RECEIVED_THEME_LIST;
}

}  // namespace

// Starts a new game for each server config and follows it through the box it brings: the title,
// the button pressed, and whether the game then ends, sends the player to the update or goes on to
// the login. A case without a title expects no box.
TEST(StartUpBoxes, EndUpdateOrGoOn) {
    enum { ENDS, UPDATES, GOES_ON };
    // The fields go in last, inside clientUpdate, which is why the text before them ends with a
    // comma.
    const auto update = [](const std::string& fields) {
        return R"({"isMaintain": "0", "clientUpdate": {"url": "market://new", "content": "More reels", )" + fields +
               "}}";
    };
    // Versions are compared part by part as numbers: 2.3.10 is newer than 2.3.4, though as text it
    // would come first. A newer version forces the update. One equal to the client's or empty
    // doesn't, and a newer version_prompt then only offers it. With isUpdate at 0 even 3.0.0 is
    // passed over. An empty list of login servers counts as maintenance.
    const struct {
        std::string config;  // for a client 2.3.4
        std::string title;
        std::string button;
        int outcome;
    } cases[] = {
        {R"({"isMaintain": "1", "maintainMsg": "Back at noon"})", "Maintain", "m_BtnOk", ENDS},
        {R"({"loginServer": []})", "Maintain", "m_BtnOk", ENDS},
        {update(R"("isUpdate": "1", "version": "2.3.10")"), "Force Update", "m_BtnOk", UPDATES},
        {update(R"("isUpdate": "1", "version": "2.3.4", "version_prompt": "2.4.0")"), "Client Update", "m_BtnYes",
         UPDATES},
        {update(R"("isUpdate": "1", "version": "", "version_prompt": "2.4.0")"), "Client Update", "m_BtnNo", GOES_ON},
        {update(R"("isUpdate": "0", "version": "3.0.0")"), "", "", GOES_ON},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.config);
        // The config is read during the start, so the answer must be in place before it.
        GameRun game({.withServer = true, .prepare = [&](GameRun& run) { run.web().setAnswer(CONFIG, c.config); }});
        // Asking the host for the device info is taken as the sign that the login has begun.
        const auto isLoggingIn = [&] { return game.host.count<MsgColletDeviceInfoRequest>() > 0; };
        if (!c.title.empty()) {
            ASSERT_TRUE(game.waitForWindow("m_LblTitle", 60));
            EXPECT_EQ(game.getText("m_LblTitle"), c.title);
            // The login has to wait for as long as the box is up.
            EXPECT_FALSE(isLoggingIn());
            game.tap(c.button);
        }
        EXPECT_EQ(engine::Director::getInstance().isEnding(), c.outcome == ENDS);
        const auto request = game.host.take<MsgUpdateRequest>();
        ASSERT_EQ(request != nullptr, c.outcome == UPDATES);
        if (request) {
            EXPECT_EQ(request->url, "market://new");
            game.run(1);  // and he comes back without it
            // The box is still there when he returns, and its button asks the host once more.
            game.tap(c.button);
            EXPECT_EQ(game.host.count<MsgUpdateRequest>(), 1);
        }
        if (c.outcome == GOES_ON) {
            EXPECT_TRUE(game.waitFor(isLoggingIn, 120));
        } else {
            // Gives a login that should not happen the time to show itself.
            game.run(5);
            EXPECT_FALSE(isLoggingIn());
        }
    }
}

TEST(PreLoadingBoxes, NameTheFileAndLetTheThemeBeAskedForAgain) {
    constexpr int THEME = 1;
    constexpr int THEME_OF_MATCH = 2;
    GameRun game({.withServer = true, .prepare = [](GameRun& run) {
                      // The address is only a beginning, so the packages of both themes are
                      // spoilt.
                      run.web().setFault("res.localhost/packages/theme", WebServer::Fault::Garbage);
                  }});
    auto* loading = PreLoadingMgr::getInstance();
    // Waits for a text and presses OK on whatever other box stands in the way. The text is looked
    // for first, or the awaited box would be pressed away unread.
    const auto isTold = [&](const std::string& path, const std::string& text) {
        return game.waitFor(
            [&] {
                if (game.getText(path).find(text) != std::string::npos) return true;
                if (game.find("m_BtnOk")) game.tap("m_BtnOk");  // the terms of service
                return false;
            },
            300);
    };
    // The game asks for this theme by itself; the second one joins while the first is still
    // loading.
    ASSERT_TRUE(game.waitFor([&] { return loading->isPvpThemeLoading(THEME); }, 300));
    loading->loadPvpTheme(THEME_OF_MATCH);
    EXPECT_TRUE(loading->isPvpThemeLoading(THEME_OF_MATCH));
    ASSERT_TRUE(isTold("m_LbErrorDes", "Can not download file theme01"));
    EXPECT_EQ(game.getText("m_LblTitle"), "Failed to access to storage");
    EXPECT_EQ(game.getText("m_LbErrorId"), "Error ID #1001");
    // One bad file ends the whole loading, so both themes must stop counting as being loaded.
    EXPECT_FALSE(loading->isLoading());
    EXPECT_FALSE(loading->isPvpThemeLoading(THEME));
    EXPECT_FALSE(loading->isPvpThemeLoading(THEME_OF_MATCH)) << "or he would wait for ever";
    game.tap("m_BtnOk");

    // A storage that takes nothing.
    game.web().setFault("res.localhost/packages/theme", WebServer::Fault::None);
    // A folder bearing the name of the partial file keeps that file from being opened for writing.
    // Theme and sound are both blocked, so it doesn't matter which comes first.
    for (const char* file : {"theme01.zip.part", "theme01_sound.zip.part"}) {
        std::filesystem::create_directories(game.getFolder() + file);
    }
    loading->insertLoadPriorityTheme(THEME);
    ASSERT_TRUE(isTold("m_LblMessage", "writing file theme01"));
    game.tap("m_BtnOk");

    for (const char* file : {"theme01.zip.part", "theme01_sound.zip.part"}) {
        std::filesystem::remove_all(game.getFolder() + file);
    }
    // With the folders gone the same request succeeds, so a failure doesn't shut a theme out for
    // good.
    loading->insertLoadPriorityTheme(THEME);
    EXPECT_TRUE(game.waitFor([] { return ThemeResMgr::checkThemeResUpToDate(THEME); }, 120));
}

TEST(HostReset, DisconnectsRestartsOrBoth) {
    constexpr int DISCONNECT = 1, RESTART = 2;
    const std::string config = "conf.localhost/appconf/1704/server_config";
    GameRun game({.withServer = true});
    // Disconnecting alone comes last, because nothing logs the game in again after it and another
    // round would wait in vain.
    for (const int flags : {RESTART, DISCONNECT | RESTART, DISCONNECT}) {
        SCOPED_TRACE(flags);
        ASSERT_TRUE(game.waitFor(hasLoggedIn, 120));
        // Forgets the config request of the previous start, so the one counted below belongs to
        // the restart.
        game.web().forgetRequests();
        MsgResetGame reset;
        reset.flags = flags;
        game.server().send(MsgResetGame(reset));  // not the server's to say
        game.run(1);
        EXPECT_TRUE(IMsgMgr::getInstance()->isConnected());
        EXPECT_EQ(game.web().countRequests(config), 0);

        ToldHost::tell(reset);
        // Delivered by hand, so the disconnection is checked before another frame runs.
        IMsgMgr::getInstance()->dispatchMessageQueue();
        EXPECT_FALSE(IMsgMgr::getInstance()->isConnected());  // a restart ends the old game at once
        const auto isRestarted = [&] { return game.web().countRequests(config) == 1; };
        if (flags & RESTART) {
            EXPECT_TRUE(game.waitFor(isRestarted, 60));
            // The old login must be seen to be gone, or the wait at the top of the next round
            // could end on it.
            ASSERT_TRUE(game.waitFor([] { return !hasLoggedIn(); }, 120));
        } else {
            game.run(1);
            EXPECT_FALSE(isRestarted());
        }
    }
}
