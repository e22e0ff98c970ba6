/*
 * Runs a loading from its start to the scene it leads to and checks what the panel shows on the
 * way and when the scene opens. The fixture starts one towards the lobby at zero percent; the
 * tests move the target with setLoadingPercent, finish with endLoading and let game time pass
 * through GameRun. LoadingMgr is a singleton, so the fixture sets percent and target anew for each
 * test.
 */
#include <gtest/gtest.h>

#include "app/Scenes.h"
#include "modules/loading/LoadingMgr.h"
#include "tests/support/GameRun.h"
#include "ui/controls/ProgressBarH.h"

namespace {

constexpr int START = SceneLoading::LOADING_PANEL_START;
constexpr int THEME = SceneLoading::LOADING_PANEL_THEME;

struct PlainScene : IScreen {
    bool initialize() override { return true; }
    void terminate() override {}
};

// With a lobby and a shop to go to, and no other scene.
class Loading : public testing::Test {
  protected:
    Loading() {
        // Other ids go on to createScene, so the loading scene keeps its real panels, whose labels
        // the tests read.
        scenes->setSceneFactory([](int id) {
            return id == SceneMgr::SCENE_LOBBY || id == SceneMgr::SCENE_MALL ? new PlainScene : createScene(id);
        });
        loading->setLoadingPercent(0, "");
        loading->startLoading(SceneMgr::SCENE_LOBBY, START);
    }
    std::string percent() const { return game.getText("m_LblMsg"); }
    static std::string shown(int percent) { return "Connecting to your buddies... " + std::to_string(percent) + "%"; }

    GameRun game;
    SceneMgr* scenes = SceneMgr::getInstance();
    LoadingMgr* loading = LoadingMgr::getInstance();
};

TEST_F(Loading, WaitsAtTheTargetAndHurriesToTheEnd) {
    loading->setLoadingPercent(0.49f, "loading packages");
    // The number climbs by itself: it is at 30 after the first run, though the target is 49, and
    // then stops at 49 however long the second run lasts.
    game.run(1);
    EXPECT_EQ(percent(), shown(30));
    game.run(5);
    EXPECT_EQ(percent(), shown(49));
    EXPECT_EQ(game.getText("m_LblDetail"), "loading packages");

    loading->endLoading(SceneMgr::SCENE_LOBBY, START);
    // Ending makes the bar run from 49 to 100 within 0.38. The full bar then stays a while: the
    // lobby isn't there after another 0.45, but it is within the next 0.1.
    EXPECT_TRUE(game.waitFor([this] { return percent() == shown(100); }, 0.38f));
    EXPECT_FALSE(game.waitForScene(SceneMgr::SCENE_LOBBY, 0.45f));
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 0.1f));
}

TEST_F(Loading, ANewOneAfterFullTakesItsPlace) {
    loading->endLoading(SceneMgr::SCENE_LOBBY, START);
    ASSERT_TRUE(game.waitFor([this] { return percent() == shown(100); }, 2));
    // This falls into the time the full bar is held, which is longer than 0.45, so the lobby
    // hasn't opened yet when the next loading begins.
    game.run(0.3f);
    loading->setLoadingPercent(0, "again");
    loading->startLoading(SceneMgr::SCENE_MALL, START);
    game.step();
    EXPECT_EQ(percent(), shown(0));
    // Long enough for the first loading's end to open the lobby, had it not been dropped.
    game.run(5);
    EXPECT_TRUE(loading->isLoading());
    loading->endLoading(SceneMgr::SCENE_MALL, START);
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_MALL, 2));
}

TEST_F(Loading, APanelThatGaveWayEndsNothing) {
    loading->endLoading(SceneMgr::SCENE_LOBBY, START);
    ASSERT_TRUE(game.waitFor([this] { return percent() == shown(100); }, 2));
    loading->setLoadingPercent(0.5f, "fetching");
    loading->startLoading(SceneMgr::SCENE_MALL, THEME);
    game.run(5);
    EXPECT_TRUE(loading->isLoading());
    // The bar counts in thousandths, so a share of 0.5 is 500.
    EXPECT_EQ(game.find<ProgressBarH>("m_PbrProgress")->getProgress(), 500);
    EXPECT_EQ(game.getText("m_LblStatusInfo"), "fetching");
}

TEST_F(Loading, EndsInTheLobbyWhenTheSceneCannotBeOpened) {
    constexpr int NO_SCENE = 99;
    loading->endLoading(NO_SCENE, START);
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 2));
}

}  // namespace
