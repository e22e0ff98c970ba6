/*
 * Checks the timelines that wrap an action or turn a window over to show another as its back.
 * begin() makes one, takes a reference and starts it, and update() feeds it frames of 0.1 s. The
 * test has to give the reference back with release(), even when the timeline has already ended.
 */
#include <cmath>
#include <numbers>

#include "tests/support/UiFixture.h"
#include "ui/Actions.h"
#include "ui/actions/ActionTimeLine.h"

namespace {

constexpr float FRAME = 0.1f;
constexpr float PI = std::numbers::pi_v<float>;

struct ActionTimeLines : UiFixture {
    void update(TimeLine& timeline, int frames) const {
        for (; frames > 0; --frames) timeline.update(FRAME);
    }
    template <class Sequence, class... Arguments>
    Sequence& begin(Arguments&&... arguments) {
        auto* timeline = new Sequence(std::forward<Arguments>(arguments)...);
        timeline->retain();
        timeline->begin();
        return *timeline;
    }
    Panel* window = new Panel(screen.get());
    Panel* back = new Panel(screen.get());
};

}  // namespace

TEST_F(ActionTimeLines, EndWithTheirAction) {
    auto& line = begin<SimpleLineATL>(SimpleLineATL::Info{window, {0, 0}, {100, 0}, 1}, "line");
    update(line, 5);
    EXPECT_NEAR(window->getPosition().x, 50, 1);
    EXPECT_TRUE(line.isRunning());
    update(line, 6);
    EXPECT_FALSE(line.isRunning());
    EXPECT_EQ(window->getPosition(), (Point{100, 0}));
    line.release();

    // Bent towards (30, 30), a third of the way along and a third aside.
    auto& curve = begin<SimpleCurveATL>(SimpleCurveATL::Info{window, {0, 0}, {90, 0}, 1}, "curve");
    update(curve, 5);
    // Half way along a quadratic curve: (0 + 2 · 30 + 90) / 4 = 37.5 for x and (0 + 2 · 30 + 0) /
    // 4 = 15 for y.
    EXPECT_NEAR(window->getPosition().x, 37.5f, 1);
    EXPECT_NEAR(window->getPosition().y, 15, 1);
    curve.release();
}

TEST_F(ActionTimeLines, AbortTheirActionWithThem) {
    ActionMoveTo first(window, {0, 0}, {100, 0}, 1);
    ActionMoveTo second(window, {0, 0}, {0, 100}, 1);
    auto& timeline = begin<ActionTimeLine>(&first, nullptr, "move", false);
    // Has no effect, which is why y stays at 0 below.
    timeline.setAction(&second);  // it has one
    update(timeline, 3);
    EXPECT_TRUE(first.isRunning());
    timeline.end();
    EXPECT_FALSE(first.isRunning());
    EXPECT_EQ(window->getPosition().y, 0);
    timeline.release();
}

TEST_F(ActionTimeLines, FlippedWindowsShowOneSideAtATime) {
    auto& flip = begin<FlipATL>(window, back, 0.0f, PI, 1.0f, "flip");
    update(flip, 4);
    EXPECT_TRUE(window->isVisible());
    EXPECT_FALSE(back->isVisible());
    // At 0.4 π the front is narrowed to about 0.31. The sides change at 0.5 π, so after six
    // frames, at 0.6 π, the back is the one to be seen.
    EXPECT_NEAR(window->getScale().x, std::cos(0.4f * PI), 0.01f);
    update(flip, 2);
    EXPECT_FALSE(window->isVisible());
    EXPECT_TRUE(back->isVisible());
    update(flip, 6);
    EXPECT_FALSE(flip.isRunning());
    EXPECT_EQ(back->getScale(), (Point{1, 1}));
    flip.release();

    auto& aborted = begin<FlipATL>(window, back, 0.0f, PI, 1.0f, "flip");
    // The angle to go to when it is ended early: at 0.7 π the back was showing, at 0 it is the
    // front again.
    aborted.setAbortRadian(0, true);
    update(aborted, 7);
    aborted.end();
    EXPECT_TRUE(window->isVisible());
    aborted.release();
}
