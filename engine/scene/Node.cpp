/*
 * Keeps a tree of nodes, places them and draws them in order. A parent holds its children by
 * reference, while a child points back with a plain pointer that is cleared when it leaves.
 * enter() and exit() pass down the tree and resume or pause each node's timers and actions, which
 * the Director's scheduler and action runner drive. visit() goes down the same way with the matrix
 * stack, and relies on the children being sorted by z-order.
 */
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/graphics/MatrixStack.h"
#include "engine/scene/ActionRunner.h"
#include "engine/scene/Director.h"

namespace engine {
namespace {

Scheduler& scheduler() { return Director::getInstance().getScheduler(); }
ActionRunner& actionRunner() { return Director::getInstance().getActionRunner(); }

}  // namespace

Node::Node() = default;

Node::~Node() {
    // The list is emptied first, so callbacks during the loop find no children here. Children held
    // elsewhere live on without a parent and keep their timers.
    for (const RefPtr<Node>& child : std::exchange(m_children, {})) detachChild(*child, false);
    actionRunner().pause(*this);
    // Scheduled calls such as that of scheduleUpdate() hold a bare `this`, so none may outlive the
    // node.
    scheduler().unscheduleAll(this);
}

void Node::setPosition(const Point& position) { m_position = position; }
void Node::setAnchorPoint(const Point& anchor) { m_anchorPoint = anchor; }
void Node::setContentSize(const Size& size) { m_contentSize = size; }
void Node::setScale(float x, float y) { m_scale = {x, y}; }
void Node::setRotation(float degrees) { m_rotation = degrees; }
void Node::setOpacity(int opacity) { m_opacity = std::clamp(opacity, 0, 255); }

void Node::setAdditionalTransform(const Affine& transform) {
    m_additionalTransform = transform;
    // Nothing resets this; passing an identity transform undoes the effect.
    m_hasAdditionalTransform = true;
}

Affine Node::getNodeToParentTransform() const {
    float cos = 1;
    float sin = 0;
    if (m_rotation != 0) {
        const float radians = m_rotation * std::numbers::pi_v<float> / 180;
        cos = std::cos(radians);
        sin = std::sin(radians);
    }
    // Clockwise with y up: at 90 degrees (1, 0) goes to (0, -1).
    Affine transform{cos * m_scale.x, -sin * m_scale.x, sin * m_scale.y, cos * m_scale.y, 0, 0};
    const Point anchor =
        transform.apply({m_anchorPoint.x * m_contentSize.width, m_anchorPoint.y * m_contentSize.height});
    // The anchor has to land on the position: size 100 by 40, anchor 0.5, scale 2 and position
    // (200, 100) give a translation of (100, 60).
    transform.tx = m_position.x - anchor.x;
    transform.ty = m_position.y - anchor.y;
    return m_hasAdditionalTransform ? transform.then(m_additionalTransform) : transform;
}

Color4F Node::getDisplayColor() const {
    return {m_color.r / 255.0f, m_color.g / 255.0f, m_color.b / 255.0f, static_cast<float>(m_opacity) / 255};
}

void Node::addChild(const RefPtr<Node>& added, int zOrder) {
    const RefPtr<Node> child = added;  // which may stand in the very list that it leaves
    if (!child) return;
    // Without cleanup, so timers and actions survive the move. A running child exits here and
    // enters again below if the new parent runs.
    child->removeFromParent(false);
    child->m_parent = this;
    child->m_zOrder = zOrder;
    insertChild(child);
    if (!m_running) return;
    child->enter();
    child->enterTransitionDone();
}

// Behind all of a lower or equal order, so that the list is always the drawing order.
void Node::insertChild(const RefPtr<Node>& child) {
    // Among orders 0, 0, 1 a new 0 goes to the third place.
    const auto place = std::upper_bound(m_children.begin(), m_children.end(), child->m_zOrder,
                                        [](int zOrder, const RefPtr<Node>& other) { return zOrder < other->m_zOrder; });
    m_children.insert(place, child);
}

void Node::setZOrder(int zOrder) {
    if (zOrder == m_zOrder) return;
    m_zOrder = zOrder;
    if (!m_parent) return;
    // The parent's list may hold the only reference, and erasing it would destroy the node in
    // mid-call.
    const RefPtr<Node> self = this;
    std::erase(m_parent->m_children, self);
    m_parent->insertChild(self);
}

void Node::removeChild(Node* child, bool cleanup) {
    const auto found = std::find(m_children.begin(), m_children.end(), child);
    if (found == m_children.end()) return;
    // Keeps the child alive through its exit callbacks, once the list has let go.
    const RefPtr<Node> removed = *found;
    m_children.erase(found);
    detachChild(*removed, cleanup);
}

void Node::removeAllChildren(bool cleanup) {
    for (const RefPtr<Node>& child : std::exchange(m_children, {})) detachChild(*child, cleanup);
}

void Node::removeFromParent(bool cleanup) {
    if (m_parent) m_parent->removeChild(this, cleanup);
}

void Node::detachChild(Node& child, bool cleanup) {
    child.m_parent = nullptr;
    if (child.m_running) {
        child.exitTransitionStart();
        child.exit();
    }
    if (cleanup) child.cleanup();
}

// Over a copy: a child may leave meanwhile.
template <class Call>
void Node::forEachChild(const Call& call) {
    const std::vector<RefPtr<Node>> children = m_children;
    for (const RefPtr<Node>& child : children) call(*child);
}

void Node::enter() {
    if (!m_running) {
        m_running = true;
        scheduler().resume(this);
        actionRunner().resume(*this);
    }
    // Passed on even when this node already runs, so that a child that had not entered catches up.
    forEachChild([](Node& child) { child.enter(); });
}

void Node::enterTransitionDone() {
    forEachChild([](Node& child) { child.enterTransitionDone(); });
}

void Node::exitTransitionStart() {
    forEachChild([](Node& child) { child.exitTransitionStart(); });
}

void Node::exit() {
    if (m_running) {
        m_running = false;
        scheduler().pause(this);
        actionRunner().pause(*this);
    }
    forEachChild([](Node& child) { child.exit(); });
}

void Node::cleanup() {
    stopAllActions();
    unscheduleAll();
    forEachChild([](Node& child) { child.cleanup(); });
}

void Node::runAction(const ActionPtr& action) {
    action->start(this);
    actionRunner().add(*this, action);
}

void Node::stopAllActions() { actionRunner().removeAll(*this); }

int Node::getNumberOfRunningActions() const {
    // Empty slots in the list do not count.
    return static_cast<int>(std::count_if(m_actions.begin(), m_actions.end(), [](const auto& a) { return bool(a); }));
}

Scheduler::Id Node::scheduleOnce(std::function<void()> call, float delay) {
    // The last argument is true while the node is not running, so that its timers wait for
    // enter().
    return scheduler().scheduleOnce(
        this, [call = std::move(call)](float) { call(); }, delay, !m_running);
}

Scheduler::Id Node::schedule(std::function<void(float)> call, float interval) {
    return scheduler().schedule(this, std::move(call), interval, Scheduler::FOREVER, !m_running);
}

void Node::unschedule(Scheduler::Id id) { scheduler().unschedule(id); }

void Node::unscheduleAll() {
    scheduler().unscheduleAll(this);
    // Otherwise scheduleUpdate() would take the forgotten update for a live one and do nothing.
    m_updateId = 0;
}

void Node::scheduleUpdate() {
    if (m_updateId == 0) m_updateId = schedule([this](float dt) { update(dt); }, 0);
}

void Node::unscheduleUpdate() {
    if (m_updateId != 0) unschedule(std::exchange(m_updateId, 0));
}

void Node::visit() {
    if (!m_visible) return;
    MatrixStack::push();
    MatrixStack::multiply(getNodeToParentTransform());
    size_t i = 0;
    // With children at -1, 0 and 1, the one at -1 is drawn first, then the node itself, then the
    // others.
    for (; i < m_children.size() && m_children[i]->m_zOrder < 0; ++i) m_children[i]->visit();
    draw();
    for (; i < m_children.size(); ++i) m_children[i]->visit();
    MatrixStack::pop();
}

}  // namespace engine
