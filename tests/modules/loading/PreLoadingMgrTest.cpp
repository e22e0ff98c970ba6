/*
 * Checks which theme packages are fetched ahead of need and in what order. A test publishes
 * packages on the local web server, delivers a theme list as the game server would, and then reads
 * the order of fetching from the paths the web server was asked for.
 */
#include "modules/loading/PreLoadingMgr.h"

#include <gmock/gmock.h>

#include "messages/ThemeMessages.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "tests/support/Deliver.h"
#include "tests/support/LoaderFixture.h"
#include "ui/UiSystem.h"

using testing::ElementsAre;

class PreLoading : public LoaderFixture {
  protected:
    PreLoading() {
        HandlerLobby::getInstance()->initialize();
        loading->initialize();
        loading->reset();
    }
    // The manager outlives the fixture, so what is still queued must go before the next test.
    ~PreLoading() override { loading->reset(); }

    void offerThemes(int count) {
        for (int i = 1; i <= count; ++i) {
            offerPackage("theme0" + std::to_string(i) + ".zip", "theme " + std::to_string(i));
        }
        server->forgetRequests();
    }
    static MsgThemeList::THEME_INFO_tag theme(int id, bool isUnlocked, int lockType) {
        return {id, isUnlocked ? HandlerLobby::UNLOCKED : 0, lockType, 100 + id, id, 0};
    }
    static void tellThemes(std::vector<MsgThemeList::THEME_INFO_tag> themes) {
        MsgThemeList list;
        list.themes = std::move(themes);
        deliver(std::move(list));
    }
    std::vector<std::string> waitForPackages(size_t count) {
        // Turns requests such as /packages/theme01.zip into bare file names and leaves out
        // requests for anything else.
        const auto packages = [&] {
            std::vector<std::string> paths;
            for (const auto& request : server->requests()) {
                if (request.path.starts_with("/packages/")) paths.push_back(request.path.substr(strlen("/packages/")));
            }
            return paths;
        };
        // Waits for the manager to be idle as well as for the count, so a package too many shows
        // up in the result. The user interface is updated at each look, as no game loop runs here.
        waitUntil([&] {
            UiSystem::getInstance()->systemUpdate(0.03f);
            return packages().size() >= count && !loading->isLoading();
        });
        return packages();
    }

    PreLoadingMgr* loading = PreLoadingMgr::getInstance();
};

TEST_F(PreLoading, FetchesWhatThePlayerCanEnterAndWhatComesNext) {
    offerThemes(6);
    // The unlocked themes 1 and 4 come first, then 3, the first locked one with lock type 0. Theme
    // 2 has lock type 1 and is passed over, 5 is one locked theme too many, and 6 is published but
    // not in the list.
    tellThemes({theme(1, true, 0), theme(2, false, 1), theme(3, false, 0), theme(4, true, 0), theme(5, false, 0)});
    EXPECT_TRUE(loading->isLoadingTheme(4));
    EXPECT_FALSE(loading->isLoadingTheme(5));
    EXPECT_THAT(waitForPackages(3), ElementsAre("theme01.zip", "theme04.zip", "theme03.zip"));

    server->forgetRequests();
    loading->startPreLoading();
    EXPECT_FALSE(loading->isLoading()) << "everything is there";
}

TEST_F(PreLoading, LetsAThemeThatIsAskedForGoFirst) {
    const std::string first = "res.localhost/packages/theme01.zip";
    offerThemes(4);
    server->setFault(first, WebServer::Fault::Halt);  // or it may be there before the others are asked for
    tellThemes({theme(1, true, 0), theme(2, true, 0), theme(3, true, 0), theme(4, true, 0)});
    // Each call puts its theme at the head of those waiting: 2, 3, 4 becomes 3, 2, 4 and then 4,
    // 3, 2. Theme 1 is already under way and isn't interrupted.
    loading->insertLoadPriorityTheme(3);
    loading->loadPvpTheme(4);
    server->setFault(first, WebServer::Fault::None);
    EXPECT_THAT(waitForPackages(4), ElementsAre("theme01.zip", "theme04.zip", "theme03.zip", "theme02.zip"));
}
