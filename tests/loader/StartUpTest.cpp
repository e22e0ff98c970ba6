// From the start to the login, with servers that fail in their own ways.
#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "app/ReelHarbor.h"
#include "engine/files/FileSystem.h"
#include "engine/scene/Director.h"
#include "loader/PatchFileMgr.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/loading/UpdateMgr.h"
#include "modules/sound/SoundMgr.h"
#include "tests/support/GameRun.h"
#include "tests/support/GraphicsFixture.h"
#include "tests/support/LogLines.h"
#include "tests/support/Zip.h"
#include "ui/PieceInfo.h"
#include "ui/UiResMgr.h"
#include "utils/Md5.h"

using Fault = WebServer::Fault;

namespace {

// Compared with whole lines of the log. If the game words this line differently, no login is
// counted and the tests here run into their time limits.
constexpr const char* LOGIN_LINE = "LOGIN_LOG:ReelHarbor::startLogin current platform is 0";

// The log belongs to the fixture and is there before a test makes its GameRun, so it sees the
// first login too. It isn't emptied by a restart, which is why logins are counted over the whole
// test.
struct StartUp : testing::Test {
    int countLogins() const {
        const auto lines = log.all();
        return static_cast<int>(std::count(lines.begin(), lines.end(), LOGIN_LINE));
    }
    // The count is the total since the test began, not the number of new logins: after one login,
    // a restart has to wait for 2.
    bool waitForLogin(GameRun& game, int count = 1) {
        return game.waitFor([&] { return countLogins() >= count; }, 600);
    }
    // As downloaded before, and listed with the digest of what it should be.
    static void install(GameRun& run, const std::string& fileId, const std::string& content, const std::string& md5) {
        PatchFilesInfo installed;
        // The digest is given apart from the content, so a test can list a file as good while
        // other bytes lie on disk. The size is that of the real content and doesn't betray it.
        installed.addFileInfo(fileId, md5, static_cast<uint32_t>(content.size()), "", false);
        installed.saveToFile(run.getFolder() + PatchFileMgr::LOCAL_PATCH_FILE_LIST);
        engine::FileSystem::replaceFile(run.getFolder() + fileId, content);
    }
    static void offer(GameRun& run, const std::string& fileId, const std::string& content) {
        run.web().setAnswer("/packages/" + fileId, content);
        // This list names a single file, so it withdraws whatever was offered before. Its redir
        // has to match the folder under which the content is answered above.
        run.web().setAnswer("/PatchList_1704.xml", "<Root><PatchList redir='packages'><Patch file_id='" + fileId +
                                                       "' md5='" + md5OfText(content) + "'/></PatchList></Root>");
    }
    static void installPackage(GameRun& run) {
        const std::string package = makeZip({{"ui/new.txt", "from the package"}});
        install(run, "ui.zip", package, md5OfText(package));
        // Installed and offered with the same digest, so the package is up to date and needs no
        // download.
        offer(run, "ui.zip", package);
    }
    // Asks the game's file system and not the disk: the archive may lie in the folder while the
    // game does without it.
    static bool hasPackage() { return engine::FileSystem::getInstance().exists("ui/new.txt"); }
    static std::string contentOf(const std::string& path) {
        // Read as binary, so archives can be compared byte by byte. A file that is missing gives
        // an empty text.
        std::ifstream file(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    LogLines log;
};

}  // namespace

TEST_F(StartUp, FetchesThePackagesInTheirOrder) {
    GameRun game({.withServer = true});
    ASSERT_TRUE(waitForLogin(game));
    std::vector<std::string> expected{"/appconf/1704/server_config", "/PatchList_1704.xml"};
    for (const std::string& package : UpdateMgr::BASE_PACKAGES) {
        // Packages that the server's list doesn't name are not expected. The list is known only
        // after the start, so this has to come after the login.
        if (PatchFileMgr::getInstance()->isRemoteFileExist(package)) expected.push_back("/packages/" + package);
    }
    std::vector<std::string> asked;
    for (const auto& request : game.web().requests()) {
        const bool isReport = request.path == "/" || request.path.ends_with("dump_log.php");
        // Reports may come at any moment and are passed over. What is asked after the last
        // expected request doesn't matter, so the record stops at that length.
        if (!isReport && asked.size() < expected.size()) asked.push_back(request.path);
    }
    EXPECT_EQ(asked, expected);
    for (const std::string& package : UpdateMgr::BASE_PACKAGES) {
        EXPECT_TRUE(PatchFileMgr::getInstance()->isUpToDate(package)) << package;
    }
}

TEST_F(StartUp, GoesOnWithTheOldPackageWhenTheNewOneIsDamaged) {
    const std::string old = makeZip({{"ui/old.txt", "still here"}});
    GameRun game({.withServer = true, .prepare = [&](GameRun& run) {
                      install(run, "ui.zip", old, md5OfText(old));
                      // The download arrives but doesn't match its digest, so it must not take the
                      // place of the old archive.
                      run.web().setFault("res.localhost/packages/ui.zip", Fault::Garbage);
                  }});
    ASSERT_TRUE(waitForLogin(game));
    EXPECT_EQ(contentOf(game.getFolder() + "ui.zip"), old);
    EXPECT_EQ(engine::FileSystem::getInstance().readText("ui/old.txt"), "still here");
    // The list must go on naming the digest of what is really there. With the new one in it, the
    // next start would believe the package to be up to date.
    EXPECT_EQ(PatchFileMgr::getInstance()->getLocalFileMd5("ui.zip"), md5OfText(old));

    game.web().setFault("res.localhost/packages/ui.zip", Fault::None);
    ReelHarbor::restartGame(0, false);
    ASSERT_TRUE(waitForLogin(game, 2));
    EXPECT_TRUE(PatchFileMgr::getInstance()->isUpToDate("ui.zip"));
    // One request for the damaged download and one for the good one, so the first start didn't try
    // again.
    EXPECT_EQ(game.web().countRequests("res.localhost/packages/ui.zip"), 2);
    // The new archive has replaced the old one in the running game too, and not only on disk.
    EXPECT_FALSE(engine::FileSystem::getInstance().exists("ui/old.txt"));
}

TEST_F(StartUp, IsNotPreventedByADamagedPackage) {
    constexpr const char* PACKAGE = "shaders.zip";
    const std::string whole = contentOf(GraphicsFixture::getBuildFolder() + "packages/shaders.zip");
    // A sound archive with a useless shader in it. It is installed under the digest of the whole
    // package, so the list alone gives no reason to fetch anything.
    const std::string broken = makeZip({{"shaders/ui_color.fsh", "no shader"}});
    GameRun game(
        {.withServer = true, .prepare = [&](GameRun& run) { install(run, PACKAGE, broken, md5OfText(whole)); }});
    ASSERT_TRUE(waitForLogin(game));
    EXPECT_EQ(contentOf(game.getFolder() + PACKAGE), whole);

    // The server offers it like that: then it isn't fetched again and again.
    offer(game, PACKAGE, broken);
    ReelHarbor::restartGame(0, false);
    ASSERT_TRUE(waitForLogin(game, 2));
    // The restart was allowed to fetch the package that is now offered. Only the starts after it
    // are counted.
    game.web().forgetRequests();
    // Four starts, which bring the logins from 2 to 6. The one with the repaired package is then
    // the seventh.
    for (int start = 3; start < 7; ++start) {
        game.startAgain();
        ASSERT_TRUE(game.isStarted());
        ASSERT_TRUE(waitForLogin(game, start));
    }
    EXPECT_EQ(game.web().countRequests("res.localhost/packages/shaders.zip"), 0);
    // A new digest in the list ends the restraint: the package is fetched again and takes the
    // place of the broken one.
    offer(game, PACKAGE, whole);
    game.startAgain();
    ASSERT_TRUE(waitForLogin(game, 7));
    EXPECT_EQ(contentOf(game.getFolder() + PACKAGE), whole);
}

// It may have crashed on them.
TEST_F(StartUp, DoesWithoutPackagesWithWhichTheLastOneDidNotGetThrough) {
    GameRun game({.withServer = true, .prepare = [&](GameRun& run) {
                      installPackage(run);
                      // With a silent configuration server no start gets as far as the login,
                      // which is how a start that crashed looks to the next one.
                      run.web().setFault("conf.localhost", Fault::Silent);
                  }});
    EXPECT_TRUE(hasPackage());
    // The starts go: with the package, without, with, without, without. One failure costs it a
    // single start, and the second, in the third start, keeps it out until a login succeeds.
    game.startAgain();
    EXPECT_FALSE(hasPackage());
    game.startAgain();
    EXPECT_TRUE(hasPackage()) << "the player may just have closed the game";
    for (int i = 0; i < 2; ++i) {
        game.startAgain();
        EXPECT_FALSE(hasPackage());
    }
    game.web().setFault("conf.localhost", Fault::None);
    ASSERT_TRUE(waitForLogin(game));
    // Back in the same run, without another start, once the login has been reached.
    EXPECT_TRUE(hasPackage());

    const std::string next = makeZip({{"ui/new.txt", "from the next package"}});
    offer(game, "ui.zip", next);
    ReelHarbor::restartGame(0, false);
    ASSERT_TRUE(waitForLogin(game, 2));
    // The login with the next package has cleared the record, so this start uses it at once.
    game.startAgain();
    EXPECT_TRUE(hasPackage());
}

// Whoever looks in again and again until the server is back doesn't lose what he has downloaded.
TEST_F(StartUp, BlamesNoPackageForAClosedServerALostLineOrAPlayerWhoLeaves) {
    GameRun game({.withServer = true, .prepare = [&](GameRun& run) {
                      installPackage(run);
                      run.web().setAnswer("/appconf/1704/server_config", R"({"isMaintain": "1"})");
                  }});
    for (int i = 0; i < 3; ++i) {
        // The constructor has already made the first start, so three rounds are three starts.
        if (i > 0) game.startAgain();
        EXPECT_TRUE(hasPackage());
        // The start has to get as far as the message. If it were ended earlier, it would count as
        // one that didn't get through.
        ASSERT_TRUE(game.waitForWindow("MsgBoxError/m_BtnOk", 60));
    }
    game.web().setAnswer("/appconf/1704/server_config", R"({"isMaintain": "0"})");
    game.web().setFault("res.localhost/PatchList_1704.xml", Fault::Garbage);
    for (int i = 0; i < 3; ++i) {
        game.startAgain();
        EXPECT_TRUE(hasPackage());
        game.web().forgetRequests();
        // A second request shows that the first damaged answer has been dealt with, so the start
        // is ended after the failure and not before it.
        ASSERT_TRUE(game.waitFor([&] { return game.web().countRequests("res.localhost/PatchList_1704.xml") > 1; }, 60));
    }
    game.web().setFault("conf.localhost", Fault::Silent);
    for (int i = 0; i < 3; ++i) {
        game.startAgain();
        EXPECT_TRUE(hasPackage());
        // The same silence puts the package aside in the test above. Going into the background is
        // what makes the difference here, as it shows that the player left.
        engine::Director::getInstance().enterBackground();
    }
}

// The game has started with the lists of the packages before them.
TEST_F(StartUp, LooksAndSoundsAtOnceAsItsNewPackagesSay) {
    const std::string pieces =
        R"(<Root><ImageList><Image id="new" file_name="new.png" width="8" height="8"/></ImageList>
        <PieceList><Piece id="new_piece" image_id="new" x="0" y="0" width="8" height="8"/></PieceList></Root>)";
    const std::string sounds = R"(<Root><sound soundType="SFX_CLICK_SPIN" fileName="new.ogg"/></Root>)";
    const std::pair<std::string, std::string> packages[] = {
        {"ui.zip", makeZip({{"ui/main_ui/ImagePieceList.xml", pieces}})},
        {"base_sound.zip", makeZip({{"base_sound/SoundConfig.xml", sounds}})},
    };
    GameRun game({.withServer = true, .prepare = [&](GameRun& run) {
                      std::string list;
                      // Both packages have to stand in one list. offer() would replace the list at
                      // the second call and leave only the last of them.
                      for (const auto& [fileId, content] : packages) {
                          list += "<Patch file_id='" + fileId + "' md5='" + md5OfText(content) + "'/>";
                          run.web().setAnswer("/packages/" + fileId, content);
                      }
                      run.web().setAnswer("/PatchList_1704.xml",
                                          "<Root><PatchList redir='packages'>" + list + "</PatchList></Root>");
                  }});
    ASSERT_TRUE(waitForLogin(game));
    // Checked without a restart: the lists that were read at the start must have been read again
    // after the download.
    EXPECT_TRUE(UiResMgr::getInstance()->hasPieceInfo("new_piece"));
    EXPECT_EQ(SoundMgr::getInstance()->getSoundInfo(SoundConfig::SFX_CLICK_SPIN)->filePath, "base_sound/new.ogg");
}

// Without them its themes are signs over an empty sky.
TEST_F(StartUp, HasTheCardsOfTheLobbyAlsoWhenTheirPackageFails) {
    GameRun game({.withServer = true, .prepare = [](GameRun& run) {
                      run.web().setFault("res.localhost/packages/lobby_icons.zip", Fault::Garbage);
                  }});
    ASSERT_TRUE(waitForLogin(game));
    const auto* resources = UiResMgr::getInstance();
    EXPECT_TRUE(resources->hasGraphicsStyle("bs_slots_lobby_icon01"));
    // The names must be known and their pictures must load, as a piece without its texture would
    // still show nothing.
    for (const char* card : {"slots_lobby_icon01", "slots_lobby_icon_comming"}) {
        EXPECT_TRUE(resources->findPieceInfo(card)->getTexture()) << card;
    }
}

// What is on disk at any moment is what a killed process leaves.
TEST_F(StartUp, SurvivesTheEndOfTheProcessInMidDownload) {
    const std::string old = makeZip({{"ui/old.txt", "still here"}});
    TemporaryFolder left;
    {
        GameRun game({.withServer = true, .prepare = [&](GameRun& run) {
                          // Put there without an entry in the local list, so the game has no
                          // digest for it and fetches the package.
                          engine::FileSystem::replaceFile(run.getFolder() + "ui.zip", old);
                          // Slow enough for the test to meet the download half done.
                          run.web().setFault("res.localhost/packages/ui.zip", Fault::Slow);
                      }});
        const std::string arriving = game.getFolder() + "ui.zip.part";
        ASSERT_TRUE(game.waitFor(
            [&] {
                std::error_code missing;
                const auto size = std::filesystem::file_size(arriving, missing);
                // On an error file_size() returns the largest number there is, which is also above
                // zero. So the error has to be checked as well, as long as the file doesn't exist.
                return !missing && size > 0;
            },
            600));
        // Copied while the game still runs: its orderly end, a few lines below, could tidy up what
        // a killed process would leave.
        std::filesystem::copy(game.getFolder(), left.path, std::filesystem::copy_options::recursive);
    }
    EXPECT_EQ(contentOf(left.path + "ui.zip"), old);
    GameRun game({.withServer = true, .prepare = [&](GameRun& run) {
                      std::filesystem::copy(left.path, run.getFolder(), std::filesystem::copy_options::recursive);
                  }});
    ASSERT_TRUE(waitForLogin(game));
    EXPECT_TRUE(PatchFileMgr::getInstance()->isUpToDate("ui.zip"));
    // This run has a server of its own, so its counts start at zero and hold only what was fetched
    // after the interruption.
    EXPECT_EQ(game.web().countRequests("res.localhost/packages/ui.zip"), 1);
    EXPECT_EQ(game.web().countRequests("res.localhost/packages/config.zip"), 0) << "it had come before";
    EXPECT_FALSE(std::filesystem::exists(game.getFolder() + "ui.zip.part"));
}

TEST_F(StartUp, WaitsForThePatchListBehindAHotspot) {
    const std::string path = "/PatchList_1704.xml";
    const auto list = [](GameRun& run) { return run.web().countRequests("res.localhost/PatchList_1704.xml"); };
    GameRun game({.withServer = true, .prepare = [&](GameRun& run) {
                      // The page comes as a successful answer, so only its content can show that
                      // it is no patch list.
                      run.web().setAnswer(path, "<html><body>Log in to this network</body></html>");
                  }});
    ASSERT_TRUE(game.waitFor([&] { return list(game) >= 3; }, 600));
    EXPECT_EQ(countLogins(), 0);
    // A list without any files is a valid one: there is nothing to fetch and the login follows.
    game.web().setAnswer(path, "<Root><PatchList redir='packages'/></Root>");
    ASSERT_TRUE(waitForLogin(game));
}

TEST_F(StartUp, AsksTheBackupWhenTheMainHostIsSilent) {
    GameRun game({.withServer = true, .prepare = [](GameRun& run) {
                      // Set in prepare, so that it holds before the game sends its first request.
                      Config::change().downloadStallSeconds = "1";
                      run.web().setFault("conf.localhost/appconf/1704/server_config", Fault::Silent);
                  }});
    ASSERT_TRUE(waitForLogin(game));
    EXPECT_EQ(game.web().countRequests("backup.conf.localhost/appconf/1704/server_config"), 1);
}

TEST_F(StartUp, AsksThePlayerOnlyWhenNoConfigurationWasEverGood) {
    const std::string path = "/appconf/1704/server_config";
    std::string good;
    // Valid JSON, but an array where an object is needed. It must be neither used nor kept, as the
    // empty cache below shows.
    GameRun game({.withServer = true, .prepare = [&](GameRun& run) { run.web().setAnswer(path, "[]"); }});
    ASSERT_TRUE(game.waitForWindow("m_LblMessage", 600));
    EXPECT_EQ(game.getText("m_LblMessage"), "get update info failed, retry ?");
    EXPECT_EQ(GameSettingMgr::getInstance()->getString(GameSettingMgrEvent::SETTING_UPDATE_SERVER_INFO_CACHE), "");
    EXPECT_EQ(countLogins(), 0);

    // Two of the three login servers are malformed, a number and an object whose host is no text.
    // They must not spoil the rest of the configuration.
    game.web().setAnswer(path, R"({"isMaintain": "0", "loginServer": ["127.0.0.1:1", 7, {"host": 1}]})");
    game.tap("m_BtnOk");
    ASSERT_TRUE(waitForLogin(game));

    // Again valid JSON of the wrong kind. This time a good configuration has been kept, so the
    // login comes without a tap on any button.
    game.web().setAnswer(path, R"("ok")");
    ReelHarbor::restartGame(0, false);
    ASSERT_TRUE(waitForLogin(game, 2)) << "with the one that was kept";
    EXPECT_NE(game.getText("m_LblMessage"), "get update info failed, retry ?");
}

TEST_F(StartUp, LogsInOnceWhenItIsRestartedInTheMiddle) {
    GameRun game({.withServer = true, .prepare = [](GameRun& run) {
                      run.web().setFault("res.localhost/packages/fonts.zip", Fault::Slow);
                  }});
    ASSERT_TRUE(game.waitFor([&] { return game.web().countRequests("res.localhost/packages/fonts.zip") > 0; }, 600));
    // Restarted twice while the package is still arriving, with a short run between, so that the
    // second one meets a start that is itself only half done.
    ReelHarbor::restartGame(0, false);
    game.run(10);
    ReelHarbor::restartGame(0, false);
    EXPECT_EQ(countLogins(), 0);
    game.web().setFault("res.localhost/packages/fonts.zip", Fault::None);
    ReelHarbor::resetGame();
    ReelHarbor::restartGame(0, false);
    ASSERT_TRUE(waitForLogin(game));
    // waitForLogin() is content with one or more. This gives a start that was left over the time
    // to log in as well, which the exact count would show.
    game.run(20);
    EXPECT_EQ(countLogins(), 1);
    EXPECT_TRUE(PatchFileMgr::getInstance()->isUpToDate("fonts.zip"));
}
