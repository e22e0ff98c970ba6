/*
 * Checks in which order SceneMgr leaves and enters screens, and when it announces the change. The
 * screens and the listener for the transition write into one shared log, so a test can compare the
 * whole sequence, such as "exit 2", "enter 3", "now 3". takeLog empties it between the steps.
 */
#include "modules/scene/SceneMgr.h"

#include <gmock/gmock.h>

#include "tests/support/UiFixture.h"

using testing::ElementsAre;

namespace {

// The screens are made by the factory and have no link to the fixture, so they reach its log
// through this pointer.
std::vector<std::string>* g_log = nullptr;

struct TestScene : IScreen {
    explicit TestScene(bool starts) : starts(starts) {}
    bool initialize() override { return starts; }
    void terminate() override { log("terminate"); }
    void onExitScreen() override { log("exit"); }
    void onEnterScreen() override { log("enter"); }
    void log(const std::string& what) const { g_log->push_back(what + " " + std::to_string(getScreenId())); }
    bool starts;
};

class Scenes : public UiFixture, public IEventDispatcher {
  protected:
    static constexpr int BROKEN = 9;

    Scenes() {
        g_log = &log;
        UiSystem::getInstance()->setCurrentScreen(nullptr);
        // Ids up to 9 get a screen, of which 9 fails to initialize. From 10 on there is none at
        // all.
        scenes.setSceneFactory([](int id) { return id <= BROKEN ? new TestScene(id != BROKEN) : nullptr; });
        scenes.initialize();
        scenes.registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this, &Scenes::onTransition);
    }
    // The log is declared after the manager and destroyed before it, so the screens have to be
    // shut down here, while they can still write.
    ~Scenes() override { scenes.terminate(); }
    void onTransition(SceneMgrEvent& event) {
        // By the time of the event the new screen must already be the current one.
        EXPECT_EQ(event.screen, UiSystem::getInstance()->getCurrentScreen());
        log.push_back("now " + std::to_string(event.sceneId));
    }
    std::vector<std::string> takeLog() { return std::exchange(log, {}); }
    static bool effectsVisible() { return UiSystem::getInstance()->getParticleLayer()->isVisible(); }

    SceneMgr scenes;
    std::vector<std::string> log;
};

TEST_F(Scenes, SwitchOnce) {
    EXPECT_TRUE(scenes.switchSceneTo(2));
    EXPECT_THAT(takeLog(), ElementsAre("enter 2", "now 2"));
    EXPECT_FALSE(scenes.switchSceneTo(2));
    EXPECT_TRUE(scenes.switchSceneTo(3));
    EXPECT_THAT(takeLog(), ElementsAre("exit 2", "enter 3", "now 3"));
    EXPECT_EQ(scenes.getLastSceneId(), 2);
}

TEST_F(Scenes, StackOverTheMainScene) {
    scenes.switchSceneTo(2);
    // The main scene is not stacked upon itself. A second copy would show as another "exit 2"
    // further down.
    scenes.pushSubScene(2);
    takeLog();
    // The repeated 5 is ignored, and a scene that gets covered is not told to exit.
    for (const int id : {5, 5, 6}) scenes.pushSubScene(id);
    EXPECT_THAT(takeLog(), ElementsAre("enter 5", "now 5", "enter 6", "now 6"));
    EXPECT_FALSE(effectsVisible());
    // Scene 6 lies above 5, so it has to go first.
    scenes.popSubScene(5);
    EXPECT_THAT(takeLog(), ElementsAre("exit 6", "exit 5", "now 2"));
    EXPECT_TRUE(effectsVisible());

    scenes.pushSubScene(5);
    takeLog();
    // A change of the main scene clears the stack before it leaves the main scene itself.
    scenes.switchSceneTo(3);
    EXPECT_THAT(takeLog(), ElementsAre("exit 5", "exit 2", "enter 3", "now 3"));
    EXPECT_EQ(scenes.getCurrentSubSceneId(), 0);
    EXPECT_TRUE(effectsVisible());
}

TEST_F(Scenes, OneThatDoesNotStartChangesNothing) {
    scenes.switchSceneTo(2);
    scenes.pushSubScene(5);
    takeLog();
    for (const int id : {BROKEN, 10}) {
        EXPECT_FALSE(scenes.switchSceneTo(id));
        scenes.pushSubScene(id);
    }
    // One line comes from the switch and one from the push. Id 10 has no screen that could write
    // anything.
    EXPECT_THAT(takeLog(), ElementsAre("terminate 9", "terminate 9"));
    EXPECT_EQ(scenes.getCurrSceneId(), 2);
    EXPECT_EQ(scenes.getCurrentSubSceneId(), 5);
}

}  // namespace
