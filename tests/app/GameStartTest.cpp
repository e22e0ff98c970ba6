/*
 * Runs the game from its start towards the login, with web and game servers of its own, and breaks
 * in at awkward moments. GameRun starts the game and drives it through run and waitFor, while
 * faults of the web server hold a download or the configuration back. The tests then ask the
 * game's singletons, the messages to the host and the log whether anything of the earlier game is
 * still at work.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "app/ReelHarbor.h"
#include "engine/files/FileSystem.h"
#include "engine/scene/Director.h"
#include "loader/LoaderMgr.h"
#include "loader/PatchFileMgr.h"
#include "messages/HostFileMessages.h"
#include "messages/HostLoginMessages.h"
#include "modules/head_image/HeadImageMgr.h"
#include "modules/in_game/GameDefine.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/loading/UpdateMgr.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/NotificationMgr.h"
#include "net/IMsgMgr.h"
#include "tests/support/GameRun.h"
#include "tests/support/LogLines.h"
#include "utils/PlatformUtil.h"

namespace {

// Compares the wording of the loading state, so a change of that text has to be made here too.
bool isLoggingIn() { return LoadingMgr::getInstance()->getLoadingState() == "start connecting to game server..."; }

TEST(GameStart, FetchesItsPackagesOnceAndGoesOnToTheLogin) {
    GameRun game({.withServer = true});
    game.host.answer<MsgColletDeviceInfoRequest>(nullptr);  // the login begins with it
    ASSERT_TRUE(game.isStarted());
    ASSERT_TRUE(game.waitFor(isLoggingIn, 120));
    for (const std::string& package : UpdateMgr::BASE_PACKAGES) {
        // Equality, because a package that the server's list lacks must not be here either. The
        // loop would also pass with nothing listed and nothing fetched, so ui.zip is checked by
        // itself below.
        EXPECT_EQ(std::filesystem::exists(game.getFolder() + package),
                  PatchFileMgr::getInstance()->isRemoteFileExist(package))
            << package;
    }
    EXPECT_TRUE(std::filesystem::exists(game.getFolder() + "ui.zip"));
    game.run(5);
    EXPECT_TRUE(LoadingMgr::getInstance()->isLoading());
    EXPECT_EQ(game.getText("m_LblMsg"), "Connecting to your buddies... 50%");
    game.savePicture("loading");

    // The count at the end then covers only the restart, which must find the packages on disk.
    game.web().forgetRequests();
    ReelHarbor::restartGame(0, false);
    // The old state has to be gone at once, or the wait below would end on it.
    EXPECT_FALSE(isLoggingIn());
    ASSERT_TRUE(game.waitFor(isLoggingIn, 120));
    EXPECT_EQ(game.web().countRequests("res.localhost/packages"), 0);
}

TEST(GameStart, ReadsTheLineOffsetsOnceThePackagesAreThere) {
    // Declared before the game, so the folder outlives it.
    const TemporaryFolder builtIn;
    std::filesystem::create_directory(builtIn.path + "config");
    // Holds no offsets and is found before the packages are there. The game must not settle for
    // it.
    engine::FileSystem::replaceFile(builtIn.path + "config/line_offset.xml", "none");
    GameRun game({.withServer = true,
                  .prepare = [&](GameRun&) { engine::FileSystem::getInstance().addSearchRoot(builtIn.path); }});
    ASSERT_THAT(GameDefine::getLineOffsets(), testing::IsEmpty());
    EXPECT_TRUE(game.waitFor([] { return GameDefine::getLineOffsets().contains(25); }, 120));
}

// Whatever was on its way belongs to the game before.
TEST(GameStart, StartsOverInTheMiddleOfEverything) {
    constexpr const char* UI_PACKAGE = "res.localhost/packages/ui.zip";
    LogLines log;
    GameRun game({.withServer = true,
                  .prepare = [](GameRun& game) { game.web().setFault(UI_PACKAGE, WebServer::Fault::Slow); }});
    game.host.answer<MsgColletDeviceInfoRequest>(nullptr);
    // The restart is meant to hit a running download, so its request is waited for.
    ASSERT_TRUE(game.waitFor([&] { return game.web().countRequests(UI_PACKAGE) > 0; }, 120));
    auto* pictures = HeadImageMgr::getInstance();
    pictures->getHeadImagePieceInfo("orv/first.png", "https://pictures.example/first");
    pictures->getHeadImagePieceInfo("orv/second.png", "https://pictures.example/second");
    MsgBoxCommon::getInstance()->show();
    NotificationMgr::getInstance()->addCommonMsgBox("old", "Old news", "", MsgBoxCommon::FLAG_OK, "", "OK", "", "",
                                                    false, {});
    // One at a time: the request for the second picture waits for the first.
    EXPECT_EQ(game.host.count<MsgRequestLoaderFile>(), 1);

    game.web().setFault(UI_PACKAGE, WebServer::Fault::None);
    ReelHarbor::restartGame(LOGIN_PLATFORM_GUEST, true);
    ASSERT_TRUE(game.waitFor(isLoggingIn, 120));
    game.run(10);
    const auto lines = log.all();
    // A second such line would mean that the start of the earlier game had gone on as well.
    EXPECT_EQ(std::count_if(lines.begin(), lines.end(),
                            [](const auto& line) { return line.starts_with("LOGIN_LOG:ReelHarbor::startLogin"); }),
              1);
    EXPECT_FALSE(NotificationMgr::getInstance()->hasLobbyPendingNotification());
    EXPECT_FALSE(game.find("MsgBoxCommon"));
    EXPECT_EQ(game.host.count<MsgRequestLoaderFile>(), 3);  // asked for again: at the restart, and at the login
}

// As when its window is closed. A thread that was left would crash when the process clears its libraries away.
TEST(GameStart, TakesItsThreadsAlongWhenItEnds) {
    constexpr const char* UI_PACKAGE = "res.localhost/packages/ui.zip";
    GameRun game({.withServer = true,
                  .prepare = [](GameRun& game) { game.web().setFault(UI_PACKAGE, WebServer::Fault::Slow); }});
    ASSERT_TRUE(game.waitFor([&] { return game.web().countRequests(UI_PACKAGE) > 0; }, 120));
    auto* connection = IMsgMgr::getInstance();
    ASSERT_TRUE(connection->connectToServer("127.0.0.1", game.server().getLoginPort()));
    engine::Director::getInstance().shutDown();
    // Both the slow download and the new connection have to be over when shutDown returns, before
    // terminate is called.
    EXPECT_FALSE(LoaderMgr::getInstance()->isTransferring());
    EXPECT_FALSE(connection->isConnecting() || connection->isConnected());
    ReelHarbor::terminate();
}

TEST(GameStart, LetsNoLoginOfTheGameBeforeOpenTheLobby) {
    GameRun game({.withServer = true});
    const auto* login = HandlerLogin::getInstance();
    const HandlerLogin::LOGIN_STATE moments[] = {HandlerLogin::LS_PLATFORM_LOGIN,
                                                 HandlerLogin::LS_CONNECTED_TO_LOGIN_SERVER};
    for (const auto moment : moments) {
        SCOPED_TRACE(moment);
        // With the answers held back, the login can't run past the moment before waitFor sees it.
        game.server().holdAnswers(true);
        ASSERT_TRUE(game.waitFor([&] { return login->getLoginState() == moment; }, 120));
        // The restarted game gets no configuration, so a connection or a box could only come from
        // the login before it.
        game.web().setFault("conf.localhost", WebServer::Fault::Silent);
        ReelHarbor::restartGame(LOGIN_PLATFORM_GUEST, true);
        game.server().holdAnswers(false);
        ToldHost::tell(MsgCollectAdidEnd());  // late, from the host
        game.run(5);
        EXPECT_FALSE(IMsgMgr::getInstance()->isConnected());
        EXPECT_FALSE(Finger::isBoxOpen());
        EXPECT_TRUE(LoadingMgr::getInstance()->isLoading());
        // The next round has to get as far as its own moment.
        game.web().setFault("conf.localhost", WebServer::Fault::None);
    }
    // The last restart goes on to this window, so it was only held up and not stuck.
    EXPECT_TRUE(game.waitForWindow("MsgBoxTermsOfServices", 120));
}

TEST(GameStart, ShowsNothingWithABrokenCatalogue) {
    LogLines log;
    const auto breakCatalogue = [](GameRun& game) {
        std::filesystem::create_directories(game.getFolder() + "root/config");
        engine::FileSystem::replaceFile(game.getFolder() + "root/config/en_us.mo", "no catalogue");
        // The root is added in prepare, so it is known when the game looks for its catalogue.
        engine::FileSystem::getInstance().addSearchRoot(game.getFolder() + "root");
    };
    {
        GameRun game({.prepare = breakCatalogue});
        EXPECT_FALSE(game.isStarted());
        EXPECT_TRUE(log.has("ReelHarbor initialize failed"));
        // A game that failed to start must still bear being run.
        game.run(1);
    }
    // The failed game ended with its block. Another one in the same process must start as usual.
    EXPECT_TRUE(GameRun().isStarted());
}

}  // namespace
