/*
 * Exercises the director's life cycle: switching scenes, measuring time, a launch that fails and a
 * graphics context that is lost. A small application counts its launches and hooks in static
 * members, because the director gets it from a factory and the tests hold no pointer to it. Most
 * steps pass their time in directly; the test of stopping sets a manual clock instead.
 */
#include "engine/scene/Director.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/NotificationCenter.h"
#include "engine/files/FileSystem.h"
#include "engine/graphics/View.h"
#include "engine/scene/Action.h"
#include "engine/scene/Labels.h"
#include "engine/scene/ParticleSystem.h"
#include "engine/scene/Sprite.h"
#include "tests/engine/scene/SceneFixture.h"

using engine::Application;
using engine::Clock;
using engine::Director;
using engine::Image;
using engine::make;
using engine::Node;
using engine::RefPtr;
using engine::Sprite;

namespace {

struct TestApplication : Application {
    // The flag becomes the launch result, so a test can choose a launch that fails.
    explicit TestApplication(bool launches) : m_launches(launches) {}
    bool applicationDidFinishLaunching() override {
        ++launched;
        return m_launches;
    }
    void applicationDidEnterBackground() override { ++hooks; }
    void applicationWillEnterForeground() override { ++hooks; }

    static inline int launched = 0;
    static inline int hooks = 0;

  private:
    bool m_launches;
};

struct DirectorTest : SceneFixture {
    Director& director = Director::getInstance();
    const RefPtr<Node> scene = make<Node>();

    // The counters are static and would otherwise carry over from the test before.
    DirectorTest() { TestApplication::launched = TestApplication::hooks = 0; }
    ~DirectorTest() override {
        director.shutDown();
        // Undoes the manual clock that a test may have set, which would stand still for later
        // tests.
        Clock::setSystem();
    }

    void createSurface(bool launches = true) {
        // The flag is captured by value, since the factory may be called after this function has
        // returned.
        director.surfaceCreated([=] { return std::make_unique<TestApplication>(launches); });
    }
};

}  // namespace

TEST_F(DirectorTest, RunsOneSceneAfterTheOther) {
    const auto next = make<Node>();
    const auto ticker = make<Node>();
    int ticks = 0;
    ticker->schedule([&](float) { ++ticks; }, 0);
    scene->addChild(ticker);
    director.runScene(scene);
    director.step(0.1f);
    EXPECT_EQ(ticks, 1);
    director.runScene(next);
    // The switch takes effect within runScene, without waiting for a step.
    EXPECT_FALSE(ticker->isRunning());
    EXPECT_TRUE(next->isRunning());
    director.step(0.1f);
    EXPECT_EQ(ticks, 1);
    EXPECT_EQ(director.getRunningScene(), next.get());
}

TEST_F(DirectorTest, DoesNothingWhileStoppedAndLeavesThatTimeOut) {
    Clock::setManual(1'000'000);
    float time = 0;
    scene->schedule([&](float dt) { time += dt; }, 0);
    director.runScene(scene);
    // The first step has nothing to measure from and counts as 0 s. The total of 0.5 below depends
    // on that.
    director.step();
    Clock::advance(0.5);
    director.step();
    EXPECT_FLOAT_EQ(time, 0.5f);
    director.stopAnimation();
    Clock::advance(10);
    // Twenty seconds pass around the stop, ten before this step and ten after it, and neither part
    // may reach the scene.
    director.step();
    Clock::advance(10);
    director.startAnimation();
    director.step();
    EXPECT_FLOAT_EQ(time, 0.5f);
    // A clock set back must not yield negative time. The next 0.25 s are measured from the earlier
    // reading, so they count at once and bring the total to 0.75.
    Clock::advance(-5);
    director.step();
    Clock::advance(0.25);
    director.step();
    EXPECT_FLOAT_EQ(time, 0.75f);
}

TEST_F(DirectorTest, StaysHarmlessWhenTheLaunchFailed) {
    int ticks = 0;
    scene->schedule([&](float) { ++ticks; }, 0);
    director.runScene(scene);
    createSurface(false);
    director.step(0.1f);
    director.enterBackground();
    director.enterForeground();
    // A second surface does not try the launch again, so the count stays at 1.
    createSurface(false);
    director.step(0.1f);
    EXPECT_EQ(TestApplication::launched, 1);
    EXPECT_EQ(TestApplication::hooks, 0);
    EXPECT_EQ(ticks, 0);
}

TEST_F(DirectorTest, ShowsTheSameAfterTheContextWasLost) {
    engine::FileSystem::getInstance().setResourceFolder(getBuildFolder() + "resources/");
    createSurface();

    const std::string quarters = writeQuarters();
    const auto sprite = Sprite::create(quarters);
    sprite->setPosition(40, 200);
    sprite->setScale(2);
    scene->addChild(sprite);

    const auto batch = engine::SpriteBatchNode::create(quarters);
    for (int i = 0; i < 6; ++i) {
        const auto bone = Sprite::create(quarters);
        const auto step = static_cast<float>(i);
        // The third value grows from 0 to 1.5, so the six copies lean more and more, and they
        // stand 38 apart.
        bone->setAdditionalTransform({1.5f, 0, 0.3f * step, 1.5f, 90 + 38 * step, 200});
        batch->addChild(bone);
    }
    scene->addChild(batch);

    // A fixed seed gives the same particles, and so the same picture, on each run.
    engine::ParticleSystem::seedRandom(7);
    const auto particles = engine::ParticleSystem::create(
        write("fire.plist", R"(<particles texture="quarters.png" rate="100" max="200" blend="additive">
            <life mean="1" variance="0.3"/><angle mean="90" variance="30"/><speed mean="80" variance="20"/>
            <startSize mean="10" variance="4"/><endSize mean="2"/><startSpin variance="180"/>
            <endColor r="1" g="0.3" b="0" a="0"/></particles>)"));
    particles->setPosition(260, 20);
    scene->addChild(particles);

    const auto number = engine::BitmapLabel::create("1,250", "fonts/gold_num.fnt");
    ASSERT_TRUE(number);
    number->setPosition(110, 130);
    scene->addChild(number);

    const auto text = engine::SystemLabel::create("Großer Gewinn\nУдача 大奖", {.size = 26});
    text->setPosition(110, 50);
    text->setColor({255, 220, 120});
    scene->addChild(text);

    director.runScene(scene);
    for (int i = 0; i < 60; ++i) director.step(1 / 60.0f);
    const Image before = readPixels();
    for (const auto& child : scene->getChildren()) {
        // Hiding a child must change the picture. Otherwise something that draws nothing at all
        // would pass the comparison at the end.
        child->setVisible(false);
        EXPECT_GT(compare(before, show(*scene)), 0.001);
        child->setVisible(true);
    }

    ASSERT_TRUE(engine::View::getInstance().recreateContext());
    bool told = false;
    // Registered before the new surface is created, so that the notification cannot slip by
    // unseen.
    const auto observer =
        engine::NotificationCenter::getInstance().observe("event_come_to_foreground", [&] { told = true; });
    createSurface();
    // A step of 0 s draws the scene again without moving the particles, which allows the demand
    // for no difference at all.
    director.step(0);
    EXPECT_TRUE(told);
    EXPECT_EQ(TestApplication::launched, 1);
    EXPECT_EQ(compare(before, readPixels(), 0), 0);
}
