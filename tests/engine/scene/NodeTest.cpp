/*
 * Covers what a node does with its timers, actions and children as it enters, leaves, is cleaned
 * up or is destroyed, as well as child order and transforms. Scheduled work belongs to the node:
 * it waits while the node is out of the scene and goes on where it stopped. Time moves through the
 * shared director, by a quarter of a second unless a test says otherwise.
 */
#include "engine/scene/Node.h"

#include <gtest/gtest.h>

#include "engine/scene/Action.h"
#include "engine/scene/Director.h"

using engine::Director;
using engine::make;
using engine::Node;
using engine::RefPtr;
namespace action = engine::action;

namespace {

// Adds up the time its updates receive and, if given a counter, keeps it equal to the number of
// living instances.
struct CountingNode : Node {
    explicit CountingNode(int* alive = nullptr) : m_alive(alive) {
        if (m_alive) ++*m_alive;
    }
    ~CountingNode() override {
        if (m_alive) --*m_alive;
    }
    void update(float dt) override { time += dt; }

    float time = 0;

  private:
    int* m_alive;
};

void step(float dt = 0.25f) { Director::getInstance().step(dt); }

}  // namespace

TEST(Node, RunsTimersAndActionsOnlyWhileEntered) {
    const auto node = make<CountingNode>();
    const auto child = make<CountingNode>();
    node->addChild(child);
    int shots = 0;
    node->scheduleUpdate();
    node->scheduleOnce([&] { ++shots; }, 0.5f);
    child->runAction(action::moveTo(1, {100, 0}));
    step();
    // Work may be scheduled before the node enters, but it has to wait until then.
    EXPECT_EQ(node->time, 0);
    EXPECT_EQ(child->getPosition(), (Point{0, 0}));

    // A window calls these on a parent and again on its pieces.
    for (Node* entering :
         {static_cast<Node*>(node.get()), static_cast<Node*>(child.get()), static_cast<Node*>(node.get())}) {
        entering->enter();
        entering->enterTransitionDone();
    }
    node->scheduleUpdate();
    step();
    EXPECT_EQ(node->time, 0.25f);
    EXPECT_EQ(child->getPosition(), (Point{25, 0}));

    node->exitTransitionStart();
    node->exit();
    child->exit();
    step();
    EXPECT_EQ(node->time, 0.25f);
    // The shot has seen 0.25 s of its 0.5 s. It keeps that part while the node is out and fires
    // after one more step.
    EXPECT_EQ(shots, 0);

    node->enter();
    step();
    EXPECT_EQ(shots, 1);
    EXPECT_EQ(child->getPosition(), (Point{50, 0}));

    // Drops the timers and reaches down to the children's actions, although the nodes themselves
    // stay entered.
    node->cleanup();
    step();
    EXPECT_EQ(node->time, 0.5f);
    EXPECT_EQ(child->getPosition(), (Point{50, 0}));
    EXPECT_EQ(child->getNumberOfRunningActions(), 0);
}

TEST(Node, KeepsWhatARemovedChildPlaysUnlessItIsCleanedUp) {
    const auto parent = make<Node>();
    const auto kept = make<Node>();
    const auto cleaned = make<Node>();
    parent->enter();
    for (const auto& child : {kept, cleaned}) {
        parent->addChild(child);
        child->runAction(action::moveTo(1, {100, 0}));
    }
    step();
    // Passing false keeps the move, paused at 25, so it goes on to 50 once the child is back. The
    // default cleans up, so the other child stays at 25.
    parent->removeChild(kept.get(), false);
    parent->removeChild(cleaned.get());
    step();
    EXPECT_EQ(kept->getParent(), nullptr);
    EXPECT_EQ(kept->getPosition(), (Point{25, 0}));
    parent->addChild(kept);
    parent->addChild(cleaned);
    step();
    EXPECT_EQ(kept->getPosition(), (Point{50, 0}));
    EXPECT_EQ(cleaned->getPosition(), (Point{25, 0}));
}

TEST(Node, LivesUntilTheCallReturnsInWhichItIsGivenUp) {
    enum class From { Timer, Update, Action };
    for (const From from : {From::Timer, From::Update, From::Action}) {
        int alive = 0;
        bool returned = false;
        const auto parent = make<Node>();
        parent->enter();
        auto* node = new CountingNode(&alive);
        parent->addChild(node);
        // Holds a plain pointer on purpose: a RefPtr in the capture would itself keep the node
        // alive and the test would show nothing.
        const auto leave = [&alive, &returned, node] {
            node->stopAllActions();
            node->removeFromParent();
            EXPECT_EQ(alive, 1);
            // Reads the node after its parent has let go of it, which works only if the running
            // call still keeps it alive.
            returned = node->getParent() == nullptr;
        };
        if (from == From::Timer) node->scheduleOnce(leave, 0);
        if (from == From::Update) node->schedule([leave](float) { leave(); }, 0);
        if (from == From::Action) {
            // The stop comes from inside the first member, and neither the rest of the sequence
            // nor the second action may run after it.
            node->runAction(action::sequence({action::call(leave), action::call([] { FAIL() << "it was stopped"; })}));
            node->runAction(action::call([] { FAIL() << "it was stopped"; }));
        }
        step();
        EXPECT_TRUE(returned);
        EXPECT_EQ(alive, 0);
        // One more step, to show that nothing still refers to the node that is gone.
        step();
    }
}

TEST(Node, LeavesItsChildrenAtRestWhenItDies) {
    const auto child = make<CountingNode>();
    child->scheduleUpdate();
    {
        const auto parent = make<Node>();
        parent->enter();
        // The parent is already entered, so the child enters here. When the block ends the parent
        // dies, and the child, held outside, has to be taken out of the scene and unlinked.
        parent->addChild(child);
    }
    step();
    EXPECT_EQ(child->getParent(), nullptr);
    EXPECT_FALSE(child->isRunning());
    EXPECT_EQ(child->time, 0);
}

TEST(Node, KeepsItsChildrenInDrawingOrder) {
    const auto parent = make<Node>();
    const auto a = make<Node>();
    const auto b = make<Node>();
    const auto c = make<Node>();
    const auto order = [&] {
        std::string names;
        for (const auto& child : parent->getChildren()) names += child == a ? 'a' : child == b ? 'b' : 'c';
        return names;
    };
    parent->addChild(a, 1);
    parent->addChild(b);
    parent->addChild(c, 1);
    // Lower z comes first, and equal z keeps the order of adding, so "a" stands before "c".
    EXPECT_EQ(order(), "bac");
    // A changed z puts the child behind those that already have the same value, hence "acb".
    b->setZOrder(1);
    EXPECT_EQ(order(), "acb");
    c->setZOrder(-1);
    EXPECT_EQ(order(), "cab");
    // Here "c" is already a child, so adding it again moves it to the new z instead of listing it
    // twice.
    parent->addChild(parent->getChildren().front(), 5);
    EXPECT_EQ(order(), "abc");
}

TEST(Node, PutsTheAdditionalTransformBetweenItsOwnAndItsParents) {
    const auto node = make<Node>();
    node->setContentSize({10, 20});
    node->setAnchorPoint({0.5f, 0.5f});
    node->setPosition(100, 0);
    node->setRotation(90);  // clockwise: up becomes right
    node->setScale(2, 3);
    // The point lies (0, 10) from the anchor at (5, 10). Scaling makes that (0, 30), the clockwise
    // turn (30, 0), and the position (130, 0).
    Point corner = node->getNodeToParentTransform().apply({5, 20});
    EXPECT_NEAR(corner.x, 130, 1e-4);
    EXPECT_NEAR(corner.y, 0, 1e-4);
    node->setAdditionalTransform({1, 0, 0.5f, 1, 0, 10});  // a shear, then up
    // The node's own transform gives (130, -10). The shear then adds 0.5 * -10 to x and the shift
    // adds 10 to y, giving (125, 0). Applied before the node's own transform, it would give
    // another point.
    corner = node->getNodeToParentTransform().apply({10, 20});
    EXPECT_NEAR(corner.x, 130 - 0.5f * 10, 1e-4);
    EXPECT_NEAR(corner.y, 0, 1e-4);
}
