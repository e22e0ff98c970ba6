/*
 * Runs key frame strings against a bare panel and checks the property values frame by frame. The
 * tests call begin and start before the first update and give the timeline back with destroy, also
 * after its window has died.
 */
#include <gmock/gmock.h>

#include "ui/IWindow.h"
#include "ui/TweenTimeLine.h"

using testing::ElementsAre;
using testing::FloatNear;

namespace {

// The property after each frame, as long as the timeline's own part runs.
std::vector<float> play(IWindow& window, const std::string& keyFrames, float dt, const std::string& property,
                        float timeScale = 1) {
    auto* tween = new TweenTimeLine(&window, keyFrames, nullptr, nullptr, timeScale);
    std::vector<float> values;
    tween->begin();
    tween->start();
    // The limit of 100 frames ends the loop even if the timeline never finishes.
    while (tween->internalIsRunning() && values.size() < 100) {
        tween->update(dt);
        values.push_back(WndProp::getScalarValue(&window, property));
    }
    tween->destroy();
    return values;
}

auto near(float value) { return FloatNear(value, 0.001f); }

}  // namespace

TEST(TweenTimeLine, GoesEvenlyFromKeyToKey) {
    Panel window;
    // The first key pair rises by 0.3 in 0.2 seconds, so one frame of 0.1 gives 1.15; equal keys
    // hold the value.
    EXPECT_THAT(
        play(window, "t=0,s=1|t=0.2,s=1.3|t=0.4,s=1.3|t=0.8,s=1", 0.1f, "s"),
        ElementsAre(near(1.15f), near(1.3f), near(1.3f), near(1.3f), near(1.225f), near(1.15f), near(1.075f), near(1)));
    // Without a key at 0 the window's present value, here 1, is the start.
    EXPECT_THAT(play(window, "t=0.2,a=0", 0.1f, "a"), ElementsAre(near(0.5f), near(0)));
    // A time scale of 2 doubles the length: after 0.2 seconds half of the 180 degrees is done,
    // read back in radians.
    EXPECT_THAT(play(window, "t=0.2,d=180", 0.2f, "r", 2), ElementsAre(near(1.57f), near(3.14f)));
    // Out of order, with a trailing comma, and with what nobody knows.
    EXPECT_THAT(play(window, "t=0.2,x=20,|t=0,x=0,z=4,y|t=0.1,x=0", 0.1f, "x"), ElementsAre(near(0), near(20)));
}

TEST(TweenTimeLine, CountsRelativeValuesFromWhereTheWindowWas) {
    Panel window;
    window.setPosition(100, 50);
    EXPECT_THAT(play(window, "t=0,+x=0,+y=0|t=0.1,+x=15,+y=-15|t=0.2,+x=0,+y=0", 0.1f, "x"),
                ElementsAre(near(115), near(100)));
    EXPECT_EQ(window.getPosition(), (Point{100, 50}));
}

TEST(TweenTimeLine, AddsItsLastKeyFrameWhenItEndsOrIsAborted) {
    auto* abort = new WndProp("+x=5");
    auto* stop = new WndProp("+x=7");
    // The test's own references keep both key frames alive through both rounds.
    abort->retain();
    stop->retain();
    for (const bool aborted : {true, false}) {
        Panel window;
        auto* tween = new TweenTimeLine(&window, "t=1,a=0", abort, stop);
        tween->begin();
        tween->start();
        tween->update(0.5f);
        if (aborted) {
            tween->stop();
        } else {
            tween->update(0.5f);
        }
        // Relative to 0, stopping early adds 5 and running to the end adds 7.
        EXPECT_EQ(window.getPosition().x, aborted ? 5 : 7);
        tween->destroy();
    }
    abort->release();
    stop->release();
}

TEST(TweenTimeLine, OutlivesItsWindow) {
    auto window = std::make_unique<Panel>();
    auto* tween = new TweenTimeLine(window.get(), "t=1,x=5");
    tween->begin();
    tween->start();
    window.reset();
    // The update runs past the end with the window gone; it must stop instead of writing to it.
    tween->update(2);
    EXPECT_FALSE(tween->internalIsRunning());
    tween->destroy();
}
