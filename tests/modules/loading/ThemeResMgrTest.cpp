/*
 * Checks that a theme's packages are fetched, verified and made readable before the theme counts
 * as ready. Tests publish packages on the local web server, call downloadThemeRes and wait until
 * isDownloadingThemeRes is false; the events that a listener gathered tell how it ended. Requests
 * are counted as well, to tell a package that was fetched again from one that was taken from the
 * disk. The last test needs none of this and checks how package names are put together.
 */
#include "modules/loading/ThemeResMgr.h"

#include <filesystem>

#include "engine/files/FileSystem.h"
#include "loader/PatchFileMgr.h"
#include "modules/loading/ThemePackages.h"
#include "tests/support/LoaderFixture.h"
#include "tests/support/Zip.h"
#include "ui/UiResMgr.h"

using Event = ThemeResMgrEvent;

namespace {

// Keeps whole events, because a failure carries its reason in failedCode, while takeIds gives just
// the order of the ids.
struct ThemeListener : IEventDispatcher {
    void onEvent(ThemeResMgrEvent& event) { heard.push_back(event); }
    std::vector<std::string> takeIds() {
        std::vector<std::string> ids;
        // The exchange empties the list, so the next call returns what came after this one.
        // Progress is left out, since the number of such events depends on how the data arrives.
        for (const auto& event : std::exchange(heard, {})) {
            if (event.getId() != Event::THEME_RES_DOWNLOAD_PROGRESS) ids.push_back(event.getId());
        }
        return ids;
    }
    std::vector<ThemeResMgrEvent> heard;
};

using Ids = std::vector<std::string>;

constexpr const char* NO_PIECES = "<Root><ImageList/><PieceList/></Root>";

}  // namespace

class ThemeResources : public LoaderFixture {
  protected:
    ThemeResources() {
        themes->initialize();
        // The listener is registered for all four ids, as each id is a separate registration.
        for (const auto& id : {Event::THEME_RES_DOWNLOAD_START, Event::THEME_RES_DOWNLOAD_PROGRESS,
                               Event::THEME_RES_DOWNLOAD_SUCCESS, Event::THEME_RES_DOWNLOAD_FAILED}) {
            themes->registerEvent(id, &listener, &ThemeListener::onEvent);
        }
    }
    // How it ended.
    std::string open(int32_t resId) {
        // A theme must not be in progress already, or downloadThemeRes returns false. The last id
        // that isn't progress is the outcome; the call relies on at least one having been heard.
        EXPECT_TRUE(themes->downloadThemeRes(resId));
        EXPECT_TRUE(waitUntil([&] { return !themes->isDownloadingThemeRes(); }));
        return listener.takeIds().back();
    }
    static bool isReadable(const std::string& path) { return engine::FileSystem::getInstance().exists(path); }

    ThemeResMgr* themes = ThemeResMgr::getInstance();
    ThemeListener listener;
};

TEST_F(ThemeResources, AreFetchedBeforeTheThemeIsEntered) {
    offerPackage("theme05.zip", makeZip({{"theme05/reel.txt", "cherries"}, {"theme05/ImagePieceList.xml", NO_PIECES}}));
    // The fault is set for the whole folder, so whatever this theme fetches from there arrives
    // damaged and fails the digest.
    server->setFault("res.localhost/packages", WebServer::Fault::Garbage);
    EXPECT_FALSE(ThemeResMgr::checkThemeResUpToDate(5));

    EXPECT_TRUE(themes->downloadThemeRes(5));
    EXPECT_FALSE(themes->downloadThemeRes(6)) << "one after the other";
    ASSERT_TRUE(waitUntil([&] { return !themes->isDownloadingThemeRes(); }));
    // This has to be read before takeIds, which empties the list.
    EXPECT_EQ(listener.heard.back().failedCode, LoadFileEvent::RESULT_WRONG_DIGEST);
    EXPECT_EQ(listener.takeIds(), (Ids{Event::THEME_RES_DOWNLOAD_START, Event::THEME_RES_DOWNLOAD_FAILED}));
    EXPECT_FALSE(isReadable("theme05/reel.txt"));

    server->setFault("res.localhost/packages", WebServer::Fault::None);
    // A failure must leave the manager free, so that the same theme can be asked for again.
    EXPECT_TRUE(themes->downloadThemeRes(5));
    ASSERT_TRUE(waitUntil([&] { return !themes->isDownloadingThemeRes(); }));
    EXPECT_EQ(listener.takeIds(), (Ids{Event::THEME_RES_DOWNLOAD_START, Event::THEME_RES_DOWNLOAD_SUCCESS}));
    EXPECT_TRUE(isReadable("theme05/reel.txt"));

    // With the package in place both events are sent inside the call, so nothing is waited for
    // here. A caller must therefore be ready for success before downloadThemeRes returns.
    EXPECT_TRUE(themes->downloadThemeRes(5));
    EXPECT_EQ(listener.takeIds(), (Ids{Event::THEME_RES_DOWNLOAD_START, Event::THEME_RES_DOWNLOAD_SUCCESS}))
        << "before the call returned";
    // One request brought the damaged package and one the good one; the third call needed none.
    EXPECT_EQ(server->countRequests("res.localhost/packages/theme05.zip"), 2);
}

// The server may have new ones when the player logs in again.
TEST_F(ThemeResources, AreDrawnByTheirOwnListsAlsoWhenTheyReplaceOthers) {
    // The same package name is published twice with different lists. The second round finds its
    // piece only if the new package took the place of the old one and its list was read again.
    for (const std::string piece : {"old_reel", "new_reel"}) {
        const std::string list =
            R"(<Root><ImageList><Image id="reel" file_name="reel.png" width="8" height="8"/></ImageList>
            <PieceList><Piece id=")" +
            piece + R"(" image_id="reel" x="0" y="0" width="8" height="8"/></PieceList></Root>)";
        offerPackage("theme06.zip", makeZip({{"theme06/ImagePieceList.xml", list}}));
        EXPECT_TRUE(themes->downloadThemeRes(6));
        ASSERT_TRUE(waitUntil([&] { return !themes->isDownloadingThemeRes(); }));
        EXPECT_TRUE(UiResMgr::getInstance()->hasPieceInfo(piece)) << piece;
    }
}

// One theme ships with the game, which reads its lists before the server has named a package.
TEST_F(ThemeResources, AreThoseThatWereFetchedAlsoAfterTheNextStart) {
    const std::string package = makeZip({{"theme34/ImagePieceList.xml", NO_PIECES}, {"theme34/new.txt", "fetched"}});
    // Just the fetched package holds new.txt; the shipped folder has the list alone. The file can
    // therefore be read at the end only if the package was opened in spite of the shipped copy.
    installPackage("theme34.zip", package);
    TemporaryFolder shipped;
    std::filesystem::create_directory(shipped.path + "theme34");
    engine::FileSystem::replaceFile(shipped.path + "theme34/ImagePieceList.xml", NO_PIECES);
    engine::FileSystem::getInstance().addSearchRoot(shipped.path);
    // With an empty patch list the manager starts as it does before the server has answered:
    // terminate and initialize must run in this state, and the real list comes after them.
    PatchFileMgr::getInstance()->initRemotePatchFileList("<Root/>");
    themes->terminate();
    themes->initialize();
    fetchPatchList();
    EXPECT_EQ(open(34), Event::THEME_RES_DOWNLOAD_SUCCESS);
    EXPECT_TRUE(isReadable("theme34/new.txt"));
}

// Coins are staked in a room as soon as it opens.
TEST_F(ThemeResources, OpenNoRoomThatCannotBeDrawn) {
    const std::string whole = makeZip({{"theme07/ImagePieceList.xml", NO_PIECES}});
    installPackage("theme07.zip", whole);
    // The bytes change but the length stays, which the quick check for being up to date doesn't
    // notice. Opening the package does, and it is then fetched anew, so the download still ends in
    // success.
    engine::FileSystem::replaceFile(localPath("theme07.zip"), std::string(whole.size(), 'x'));
    EXPECT_TRUE(ThemeResMgr::checkThemeResUpToDate(7)) << "it looks whole";
    EXPECT_EQ(open(7), Event::THEME_RES_DOWNLOAD_SUCCESS);
    EXPECT_EQ(contentOf(localPath("theme07.zip")), whole);
    EXPECT_EQ(server->countRequests("res.localhost/packages/theme07.zip"), 2);

    // This is no zip, yet it arrives just as it was published, so the digest can't find fault with
    // it. The first try fetches it and fails to open it; the second fails without another request.
    offerPackage("theme08.zip", "published by mistake");
    EXPECT_EQ(open(8), Event::THEME_RES_DOWNLOAD_FAILED);
    EXPECT_EQ(open(8), Event::THEME_RES_DOWNLOAD_FAILED);
    EXPECT_EQ(server->countRequests("res.localhost/packages/theme08.zip"), 1) << "the same would come again";
    // New content under the same name ends the refusal, so a corrected package is fetched without
    // a restart.
    offerPackage("theme08.zip", makeZip({{"theme08/ImagePieceList.xml", NO_PIECES}}));
    EXPECT_EQ(open(8), Event::THEME_RES_DOWNLOAD_SUCCESS);
}

// Numbers are filled up to two digits, so 5 gives theme05, while 112 keeps its three. The daily
// match joins the two packages of theme 5, the mini game of 44 and one package of its own.
TEST(ThemePackages, AreNamedAfterResourcesAndBonusGames) {
    EXPECT_EQ(getThemePackages(5), (Ids{"theme05.zip", "theme05_sound.zip"}));
    EXPECT_EQ(getMiniGamePackages(112), (Ids{"theme112_minigame.zip", "theme112_script.zip"}));
    EXPECT_EQ(getMiniGamePackages(44), Ids{"theme44_minigame.zip"}) << "no script";
    EXPECT_EQ(getDailyPvpPackages(5, 44),
              (Ids{"theme05.zip", "theme05_sound.zip", "theme44_minigame.zip", "slot_dailypvp_ui.zip"}));
}
