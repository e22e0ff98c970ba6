/*
 * Checks the tween curves and the actions that change a window over time. step() lets time pass
 * for the ActionMgr, a singleton shared by the tests; runAction() with true hands an action over
 * to it, with false only lends it. Target is the window acted on and notes the calls it gets,
 * while Life notes how an action starts and ends. As the manager outlives a test, what the test
 * has started must be gone when it is over.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "ui/Actions.h"
#include "ui/IWindow.h"
#include "ui/UiAnimationUtil.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Target : Panel {
    void note(float value) { values.push_back(value); }
    void onCallback(ActionEvent& event) {
        params.push_back(event.param);
        // Comes last, since it may remove or delete the very action whose call this is.
        if (then) then();
    }
    bool isReady() { return ready; }
    std::vector<float> values;
    std::vector<uint32_t> params;
    std::function<void()> then;
    bool ready = false;
};

struct Life : IEventDispatcher {
    // To be made before the action runs, so that ACTION_STARTED is heard as well.
    explicit Life(IAction* action) {
        action->registerEvent(ActionEvent::ACTION_STARTED, this, &Life::onEvent);
        action->registerEvent(ActionEvent::ACTION_STOPPED, this, &Life::onEvent);
        action->registerEvent(ActionEvent::ACTION_ABORTED, this, &Life::onEvent);
    }
    void onEvent(IEvent& event) { events.push_back(event.getId()); }
    std::vector<std::string> events;
};

class Actions : public testing::Test {
  protected:
    // Runs before window is destroyed, so the actions go while their target still stands.
    // Persistent ones stay in, and a test that starts one has to see to its removal.
    ~Actions() override { mgr->removeAllActions(); }
    void step(float dt, int frames = 1) {
        for (int i = 0; i < frames; ++i) mgr->systemUpdate(dt);
    }
    ActionMgr* mgr = ActionMgr::getInstance();
    Target window;
};

}  // namespace

// The table can be checked by hand. In its second row, the square, 0.3 gives 0.3² = 0.09 for in, 1
// − 0.7² = 0.51 for out and 2 · 0.3² = 0.18 for both. In the second half the last one is mirrored:
// 0.8 gives 1 − 2 · 0.2² = 0.92.
TEST(TweenUtil, HasTheGivenCurves) {
    // At 0.3 and at 0.8: in, out, in and out.
    const float expected[TweenUtil::NUM_TWEEN_TYPE][TweenUtil::NUM_EASE_TYPE][2] = {
        {{0.3f, 0.8f}, {0.3f, 0.8f}, {0.3f, 0.8f}},
        {{0.09f, 0.64f}, {0.51f, 0.96f}, {0.18f, 0.92f}},
        {{0.027f, 0.512f}, {0.657f, 0.992f}, {0.108f, 0.968f}},
        {{0.0081f, 0.4096f}, {0.7599f, 0.9984f}, {0.0648f, 0.9872f}},
        {{0.00243f, 0.32768f}, {0.83193f, 0.99968f}, {0.03888f, 0.99488f}},
        {{0.10898f, 0.69091f}, {0.45396f, 0.95103f}, {0.2061f, 0.90449f}},
        {{0.0078125f, 0.25f}, {0.875f, 0.99609f}, {0.03125f, 0.99219f}},
        {{0.046061f, 0.4f}, {0.71414f, 0.9798f}, {0.1f, 0.95826f}},
        {{-0.003903f, -0.12504f}, {0.875f, 1.002f}, {-0.015617f, 0.99219f}},
        {{-0.0802f, 0.2942f}, {0.90713f, 1.0465f}, {-0.078833f, 1.0926f}},
        {{0.069375f, 0.6975f}, {0.68062f, 0.94f}, {0.045f, 0.88625f}},
    };
    for (int type = 0; type < TweenUtil::NUM_TWEEN_TYPE; ++type) {
        for (int ease = 0; ease < TweenUtil::NUM_EASE_TYPE; ++ease) {
            SCOPED_TRACE(testing::Message() << "type " << type << ", ease " << ease);
            const auto tween = [&](float t) {
                return TweenUtil::tween(t, TweenUtil::TWEEN_TYPE(type), TweenUtil::EASE_TYPE(ease));
            };
            // Not exact for each curve. The seventh row has 2^(10 · (0.3 − 1)) = 0.0078125 at 0.3,
            // and the same formula gives 2^-10, about 0.00098, at 0, which the tolerance just lets
            // through.
            EXPECT_NEAR(tween(0), 0, 0.001f);
            EXPECT_NEAR(tween(0.3f), expected[type][ease][0], 0.0001f);
            EXPECT_NEAR(tween(0.8f), expected[type][ease][1], 0.0001f);
            EXPECT_NEAR(tween(1), 1, 0.001f);
        }
    }
}

TEST_F(Actions, CarryAWindowFromOneStateToAnother) {
    window.setPosition(10, 20);
    window.setScale(2);
    window.setRotation(1);
    IAction* actions[] = {
        new ActionMoveBy(&window, {100, -10}, 1),
        new ActionScaleBy(&window, {1, -1}, 1),
        new ActionRotateBy(&window, 3, 1),
        new ActionTintTo(&window, {0, 0, 0, 0}, {1, 0.5f, 0, 1}, 1),
    };
    for (IAction* action : actions) EXPECT_TRUE(mgr->runAction(action, true));
    EXPECT_FALSE(mgr->runAction(actions[0], true)) << "it runs already";
    // Half of each change, added to what the window had at the start: 10 + 50 = 60 and 20 − 5 = 15
    // for the position, 1 + 1.5 = 2.5 for the rotation.
    step(0.5f);
    EXPECT_EQ(window.getPosition(), (Point{60, 15}));
    EXPECT_EQ(window.getScale(), (Point{2.5f, 1.5f}));
    EXPECT_EQ(window.getRotation(), 2.5f);
    EXPECT_EQ(window.getTintColor(), (Color4F{0.5f, 0.25f, 0, 0.5f}));
    // 1.2 s in all, past the duration of 1: the excess must not carry the window further.
    step(0.7f);
    EXPECT_EQ(window.getPosition(), (Point{110, 10}));
    step(1);
    EXPECT_EQ(window.getPosition(), (Point{110, 10}));
}

TEST_F(Actions, WithoutDurationLandOnTheirTarget) {
    mgr->runAction(new ActionMoveTo(&window, {0, 0}, {7, 8}, 0), true);
    mgr->runAction(new ActionScaleTo(&window, 1, 3, -1), true);
    mgr->runAction(new ActionAlphaTo(&window, 1, 0.5f, 0), true);
    // A frame of no length is enough, for a duration of 0 as for the negative one of the scale.
    step(0);
    EXPECT_EQ(window.getPosition(), (Point{7, 8}));
    EXPECT_EQ(window.getScale(), (Point{3, 3}));
    EXPECT_EQ(window.getAlpha(), 0.5f);
}

TEST_F(Actions, FollowACurveAndTurnWithIt) {
    // Two points make a straight line, three a quadratic and four a cubic Bezier curve. The middle
    // of the last one is (0 + 3 · 0 + 3 · 8 + 8) / 8 = 4 for x and (0 + 3 · 8 + 3 · 8 + 0) / 8 = 6
    // for y.
    struct {
        std::vector<Point> points;
        Point middle;
        float rotation;
    } cases[] = {
        {{{0, 0}, {10, 10}}, {5, 5}, 0.785398f},    {{{0, 0}, {0, -10}}, {0, -5}, -1.57f},
        {{{0, 0}, {0, 10}}, {0, 5}, 1.57f},         {{{0, 0}, {-10, 10}}, {-5, 5}, 0.785398f},
        {{{0, 0}, {10, 20}, {20, 0}}, {10, 10}, 0}, {{{0, 0}, {0, 8}, {8, 8}, {8, 0}}, {4, 6}, 0},
    };
    for (auto& c : cases) {
        // Driven by hand without the manager, so start() has to come before the updates. The last
        // argument is added to the angle of the curve.
        ActionBeizer curve(&window, c.points, 1, true, 0.1f);
        curve.start();
        curve.update(0.5f);
        EXPECT_EQ(window.getPosition(), c.middle);
        EXPECT_NEAR(window.getRotation(), c.rotation + 0.1f, 0.0001f);
        curve.update(1);
        EXPECT_EQ(window.getPosition(), c.points.back());
    }
}

TEST_F(Actions, InASequenceHandOnTheTimeTheyDontNeed) {
    auto* sequence = new ActionSequeue;
    auto* first = new ActionMoveTo(&window, {0, 0}, {100, 0}, 1);
    sequence->addAction(first);
    sequence->addAction(new ActionCallback(&window, &Target::onCallback, 0, 7));
    sequence->addAction(new ActionMoveTo(&window, {0, 0}, {0, 100}, 1));
    const Life life(sequence);
    mgr->runAction(sequence, true);
    // The first move needs 1 of these 1.2 s and leaves 0.2. The fourth frame has 0.4 + 0.2 = 0.6
    // for the callback, which uses none of it. The fifth then has 0.4 + 0.6 = 1, the full length
    // of the second move, which therefore ends in a single frame.
    step(0.4f, 3);
    EXPECT_EQ(window.getPosition(), (Point{100, 0}));
    EXPECT_NEAR(first->getConsumeLeftTime(), 0.2f, 0.0001f);
    EXPECT_THAT(window.params, IsEmpty());
    step(0.4f);
    EXPECT_THAT(window.params, ElementsAre(7));
    EXPECT_EQ(window.getPosition(), (Point{100, 0}));
    step(0.4f);
    EXPECT_EQ(window.getPosition(), (Point{0, 100}));
    EXPECT_THAT(life.events, ElementsAre("ACTION_STARTED", "ACTION_STOPPED"));
}

TEST_F(Actions, RepeatAndRunSideBySide) {
    // The group ends with its longer member, and the loop one frame after the third round.
    auto* group = new ActionCombine;
    group->addAction(new ActionLerp(&window, &Target::note, 0, 1, 0.5f));
    group->addAction(new ActionDelay(1));
    auto* loop = new ActionLoop(group, 3);
    const Life life(loop);
    mgr->runAction(loop, true);
    step(0.5f, 9);
    // The lerp is through in one frame of 0.5, so it leaves one value per round.
    EXPECT_EQ(window.values.size(), 3);
    EXPECT_EQ(life.events.size(), 1);
    step(0.5f);
    EXPECT_THAT(life.events, ElementsAre("ACTION_STARTED", "ACTION_STOPPED"));

    const uint32_t id = mgr->genId();
    // -1 repeats without end. With a delay of 0 it also shows that such a loop gives control back
    // in each frame.
    mgr->runAction(new ActionLoop(new ActionDelay(0), -1, id), true);
    step(1, 100);
    EXPECT_TRUE(mgr->isActionRunning(id));
    EXPECT_TRUE(mgr->removeActionById(id));
    EXPECT_FALSE(mgr->isActionRunning(id));
    EXPECT_FALSE(mgr->removeActionById(id));
}

TEST_F(Actions, WaitForAConditionAndForAnEvent) {
    auto speaker = std::make_unique<IEventDispatcher>();
    auto* sequence = new ActionSequeue;
    sequence->addAction(new ActionHangOn(&window, &Target::isReady));
    sequence->addAction(new ActionWaitingEvent(speaker.get(), "NOW"));
    sequence->addAction(new ActionWaitingEvent(speaker.get(), "NEVER"));
    sequence->addAction(new ActionCallback(&window, &Target::onCallback));
    mgr->runAction(sequence, true);
    step(1, 5);
    window.ready = true;
    speaker->dispatchEvent(IEvent("NOW"));  // nobody waits for it yet
    step(1, 5);
    // The first dispatch finds the waiting action, which then stops listening, so the second finds
    // nobody.
    EXPECT_TRUE(speaker->dispatchEvent(IEvent("NOW")));
    EXPECT_FALSE(speaker->dispatchEvent(IEvent("NOW")));
    step(1, 5);
    EXPECT_THAT(window.params, IsEmpty());
    // Ends the wait for "NEVER", and the sequence goes on to the callback, whose parameter is 0
    // when none is given.
    speaker.reset();  // and with it what would have come
    step(1, 2);
    EXPECT_THAT(window.params, ElementsAre(0));
}

TEST_F(Actions, NeverTouchAWindowThatIsGone) {
    auto gone = std::make_unique<Target>();
    mgr->runAction(new ActionMoveBy(gone.get(), {1, 1}, 1), true);
    mgr->runAction(new ActionLerp(gone.get(), &Target::note, 0, 1, 1), true);
    mgr->runAction(new ActionCallback(gone.get(), &Target::onCallback), true);
    auto* waiting = new ActionSequeue;
    waiting->addAction(new ActionHangOn(gone.get(), &Target::isReady));
    waiting->addAction(new ActionCallback(&window, &Target::onCallback, 0, 3));
    mgr->runAction(waiting, true);
    // Before the first frame, so the actions run with a target that is already gone. A condition
    // on it must not hold up its sequence, or the 3 would not arrive.
    gone.reset();
    step(0.6f, 3);
    EXPECT_THAT(window.params, ElementsAre(3));
}

TEST_F(Actions, MayBeRemovedFromWithinThemselves) {
    const uint32_t id = mgr->genId();
    auto* sequence = new ActionSequeue(id);
    sequence->addAction(new ActionCallback(&window, &Target::onCallback));
    sequence->addAction(new ActionMoveTo(&window, {0, 0}, {5, 5}, 0));
    const Life life(sequence);
    // Removes the sequence in the middle of its own update. The move behind the callback must not
    // run any more, and the end is reported as an abort.
    window.then = [&] { EXPECT_TRUE(mgr->removeActionById(id)); };
    mgr->runAction(sequence, true);
    step(1, 3);
    EXPECT_EQ(window.getPosition(), Point());
    EXPECT_THAT(life.events, ElementsAre("ACTION_STARTED", "ACTION_ABORTED"));

    // Borrowed ones leave with their owner, even in the middle of their own call.
    auto borrowed = std::make_unique<ActionCallback>(&window, &Target::onCallback);
    window.then = [&] { borrowed.reset(); };
    mgr->runAction(borrowed.get(), false);
    step(1, 2);
    // One call came from the sequence and one from the borrowed action, which is not called again
    // in the second frame.
    EXPECT_EQ(window.params.size(), 2);
}

TEST_F(Actions, SurviveTheRemovalOfAllWhenTheyAreMeantTo) {
    ActionDelay lasting(10, mgr->genId());
    lasting.setActionFlag(IAction::ACTION_FLAG_PERSISTENT, true);
    auto* group = new ActionCombine(mgr->genId());
    group->addAction(new ActionDelay(10));
    // Read before the group is handed over, as the pointer must not be used after the removal
    // below.
    const uint32_t groupId = group->getId();
    // Lent, since it lives on the stack. It leaves the manager when it is destroyed at the end of
    // the test.
    mgr->runAction(&lasting, false);
    mgr->runAction(group, true);
    step(1);
    mgr->removeAllActions();
    EXPECT_TRUE(mgr->isActionRunning(lasting.getId()));
    EXPECT_FALSE(mgr->isActionRunning(groupId));
}

TEST_F(Actions, PopAWindowUpAndLetALabelFly) {
    EXPECT_TRUE(UiAnimationUtil::popupWindow(&window, 0, 0.5f, 0.2f, false, 1.1f, 0.9f, 0.1f));
    // popupWindow() sets the first state itself, without waiting for a frame.
    EXPECT_EQ(window.getAlpha(), 0);
    EXPECT_EQ(window.getScale().x, 0.5f);
    float largest = 0;
    for (int i = 0; i < 20; ++i) {
        step(0.05f);
        largest = std::max(largest, window.getScale().x);
    }
    // The scale goes beyond its goal to 1.1 and is back at 1 within the 20 frames, which make one
    // second.
    EXPECT_EQ(largest, 1.1f);
    EXPECT_EQ(window.getScale().x, 1);
    EXPECT_EQ(window.getAlpha(), 1);

    mgr->runAction(UiAnimationUtil::getFlyLabelAction(&window, -130, 0), true);
    step(0.1f, 25);
    EXPECT_EQ(window.getPosition(), (Point{0, -130}));
    EXPECT_EQ(window.getAlpha(), 0);

    const uint32_t shine = mgr->genId();
    mgr->runAction(UiAnimationUtil::getShineAction(&window, shine), true);
    mgr->removeAllActions();
    step(0.2f);
    EXPECT_EQ(window.getTintColor().r, 1.25f);
    // It has outlived removeAllActions() above, so the destructor of the fixture would not take it
    // out either, and it would run on into the next test.
    EXPECT_TRUE(mgr->removeActionById(shine));
}
