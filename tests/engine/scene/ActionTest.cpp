/*
 * Runs actions on a real node through director steps and compares the node's state with values
 * worked out by hand. A table covers the value of each kind of action over time, and the other
 * tests cover when actions start, end, repeat and pause. Time left over when one action ends is
 * passed on to the next, so results do not depend on how steps line up with the ends of actions.
 */
#include "engine/scene/Action.h"

#include <gtest/gtest.h>

#include "engine/scene/Director.h"
#include "engine/scene/Node.h"

using engine::ActionPtr;
using engine::Director;
using engine::make;
using engine::Node;
using namespace engine::action;

namespace {

struct ActionTest : testing::Test {
    const engine::RefPtr<Node> node = make<Node>();

    // Actions advance only on a node that has been entered, so without this every test would see a
    // node at rest.
    ActionTest() { node->enter(); }
    static void step(float dt) { Director::getInstance().step(dt); }
};

}  // namespace

TEST_F(ActionTest, ShowsAValueForEveryTime) {
    const auto x = [](const Node& node) { return node.getPosition().x; };
    const auto y = [](const Node& node) { return node.getPosition().y; };
    const auto scaleY = [](const Node& node) { return node.getScaleY(); };
    const auto rotation = [](const Node& node) { return node.getRotation(); };
    const auto opacity = [](const Node& node) { return static_cast<float>(node.getOpacity()); };
    const auto visible = [](const Node& node) { return node.isVisible() ? 1.0f : 0.0f; };
    // Builds a new action at each call, so the three easing cases do not share one.
    const auto ramp = [] { return moveTo(1, {110, 0}); };

    // The node starts at (10, 0) with opacity 200. Each step lasts 0.25 s.
    const struct {
        const char* name;
        ActionPtr action;
        std::function<float(const Node&)> value;
        std::vector<float> expected;
    } cases[] = {
        {"moveTo", moveTo(1, {110, 0}), x, {35, 60, 85, 110, 110}},
        {"moveBy", moveBy(0.5f, {0, 8}), y, {4, 8, 8}},
        {"bezierTo", bezierTo(1, {10, 100}, {110, 100}, {110, 0}), y, {56.25f, 75, 56.25f, 0}},
        {"bezierBy", bezierBy(1, {0, 100}, {100, 100}, {100, 0}), x, {25.625f, 60, 94.375f, 110}},
        {"scaleTo", scaleTo(1, 5, 3), scaleY, {1.5f, 2, 2.5f, 3}},
        {"rotateTo", rotateTo(0.5f, -90), rotation, {-45, -90}},
        {"rotateBy", rotateBy(0.5f, 720), rotation, {360, 720}},
        {"fadeTo", fadeTo(0.5f, 100), opacity, {150, 100}},
        {"fadeIn", fadeIn(0.5f), opacity, {128, 255}},
        {"fadeOut", fadeOut(0.5f), opacity, {100, 0}},
        {"no time", moveTo(0, {50, 0}), x, {50}},
        {"hide, show", sequence({hide(), delay(0.5f), show()}), visible, {0, 1}},
        {"easeIn", easeIn(ramp()), x, {16.25f, 35, 66.25f, 110}},
        {"easeOut", easeOut(ramp()), x, {53.75f, 85, 103.75f, 110}},
        {"easeInOut", easeInOut(ramp()), x, {22.5f, 60, 97.5f, 110}},
        // What one member does not need is the next one's.
        {"sequence",
         sequence({moveBy(0.1f, {10, 0}), moveBy(0.2f, {20, 0}), moveBy(1, {100, 0})}),
         x,
         {35, 60, 85, 110}},
        {"parallel",
         sequence({parallel({delay(0.1f), moveBy(0.3f, {30, 0})}), moveBy(0.4f, {40, 0})}),
         x,
         {35, 60, 80, 80}},
        {"repeat", repeat(moveBy(0.1f, {10, 0}), 6), x, {35, 60, 70, 70}},
        {"repeatForever", repeatForever(sequence({moveTo(0.1f, {110, 0}), moveTo(0.2f, {10, 0})})), x, {35, 60, 85}},
    };
    for (const auto& test : cases) {
        // All cases share one node, and relative actions and fades build on its present state, so
        // it is reset for each.
        node->setPosition(10, 0);
        node->setScale(1);
        node->setRotation(0);
        node->setOpacity(200);
        node->runAction(test.action);
        for (size_t i = 0; i < test.expected.size(); ++i) {
            step(0.25f);
            EXPECT_NEAR(test.value(*node), test.expected[i], 0.01f) << test.name << " after step " << i + 1;
        }
        // An endless action would otherwise run on into the next case.
        node->stopAllActions();
    }
}

// Whether a timer or another action starts it, a new action gets none of the running frame's time.
// The first half second therefore moves nothing and the second moves 50.
TEST_F(ActionTest, BeginsInTheFrameAfterTheCallThatStartedIt) {
    const auto start = [&] { node->runAction(moveBy(1, {100, 0})); };
    node->scheduleOnce(start, 0);
    step(0.5f);
    EXPECT_EQ(node->getPosition().x, 0);
    step(0.5f);
    EXPECT_EQ(node->getPosition().x, 50);
    node->stopAllActions();
    node->runAction(call(start));
    step(0.5f);
    EXPECT_EQ(node->getPosition().x, 50);
    // The one left is the new move; the call that started it has ended.
    EXPECT_EQ(node->getNumberOfRunningActions(), 1);
}

// The sum of a hundred floats of 0.01 need not be exactly 1, yet the delay must end on frame 100,
// neither earlier nor one later.
TEST_F(ActionTest, EndsAfterAsManyFramesAsItsTimeHolds) {
    node->runAction(delay(1));
    for (int i = 0; i < 99; ++i) step(0.01f);
    EXPECT_EQ(node->getNumberOfRunningActions(), 1);
    step(0.01f);
    EXPECT_EQ(node->getNumberOfRunningActions(), 0);
}

TEST_F(ActionTest, EndlessCallsThatTakeNoTimeComeOnceAFrame) {
    int calls = 0;
    // The repeated call uses up no time, so a loop that ran until the frame's time was spent would
    // not return.
    node->runAction(repeatForever(call([&] { ++calls; })));
    step(0.25f);
    step(0.25f);
    EXPECT_EQ(calls, 2);
}

TEST_F(ActionTest, GoesOnWhereItsNodeLeftInTheMiddleOfIt) {
    int calls = 0;
    // The second call takes no time and could run in the same frame, but leaving the scene has to
    // stop the sequence at once.
    node->runAction(sequence({call([&] { node->exit(); }), call([&] { ++calls; })}));
    step(0.25f);
    step(0.25f);
    EXPECT_EQ(calls, 0);
    node->enter();
    step(0.25f);
    // The sequence resumes at its second member. Starting over would make the node exit again and
    // leave the count at 0.
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(node->getNumberOfRunningActions(), 0);
}
