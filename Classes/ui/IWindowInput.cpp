/*
 * Routes a touch, key or text from one window to those that should have it. A touch sinks through
 * the last child under the point, with a pre hook on each window entered, until no child takes it;
 * that window gets the event and the touch hook, then the post hooks run from it up to the root.
 * Keys ask a window first and then its children. UiSystem keeps the touched window between the
 * phases of a touch. As hooks may destroy windows, LivePtr is tested after each call before a
 * window is used again.
 */
#include "ui/IWindow.h"
#include "ui/UiSystem.h"

// Touches, keys and texts on their way through the tree. Every hook and every listener may destroy any window, also the
// one it is called on.

namespace {

struct Step {
    LivePtr<IWindow> window;
    Point point;  // in its own coordinates
};

// The window and everybody above it, as they stand now.
std::vector<Step> wayUp(IWindow* window, Point point = {}) {
    std::vector<Step> steps;
    for (; window; window = window->getParent()) {
        steps.push_back({window, point});
        // From the window's own coordinates to its parent's, the reverse of the step in
        // routeTouch(). With the window at (10, 20) and scrolled by (0, 100), its (40, 160) is the
        // parent's (50, 80).
        point += window->getPosition() - window->getScrollPosition();
    }
    return steps;
}

}  // namespace

struct IWindow::TouchPhase {
    const std::string& eventId;
    bool (IWindow::*preTouch)(const Point& point);
    void (IWindow::*touch)(const Point& point);
    void (IWindow::*postTouch)(const Point& point, IWindow* touched);
    // Set for end and cancel: the touched window is forgotten afterwards, and changing it
    // meanwhile doesn't stop the hooks.
    bool ends;
};

void IWindow::systemTouchBegin(const Point& point) {
    routeTouch({TouchEvent::TOUCH_EVENT_BEGIN, &IWindow::onPreTouchBegin, &IWindow::onTouchBegin,
                &IWindow::onPostTouchBegin, false},
               point);
}

void IWindow::systemTouchMove(const Point& point) {
    routeTouch({TouchEvent::TOUCH_EVENT_MOVE, &IWindow::onPreTouchMove, &IWindow::onTouchMove,
                &IWindow::onPostTouchMove, false},
               point);
}

void IWindow::systemTouchEnd(const Point& point) {
    routeTouch(
        {TouchEvent::TOUCH_EVENT_END, &IWindow::onPreTouchEnd, &IWindow::onTouchEnd, &IWindow::onPostTouchEnd, true},
        point);
}

void IWindow::systemTouchCancelled(const Point& point) {
    routeTouch({TouchEvent::TOUCH_EVENT_CANCELLED, &IWindow::onPreTouchCancelled, &IWindow::onTouchCancelled,
                &IWindow::onPostTouchCancelled, true},
               point);
}

// Cancels for this window alone: no event, no post hooks above. The point reaches the hooks
// unchanged, so it has to be in the window's own coordinates.
void IWindow::abandonTouch(const Point& point) {
    const LivePtr<IWindow> self(this);
    onPreTouchCancelled(point);
    if (self) onTouchCancelled(point);
}

void IWindow::routeTouch(const TouchPhase& phase, const Point& point) {
    const LivePtr<IWindow> self(this);
    const Point local = point - m_position + m_scrollPosition;
    const bool reachable = isEnable() || checkWindowState(WINDOW_STATE_TOUCH_CHILDREN);
    if (reachable) {
        const bool childrenMayHaveIt = (this->*phase.preTouch)(local);
        if (!self) return;
        // Looked up after the pre hook, which may have changed the children. It takes the point in
        // the parent's coordinates, while the child gets `local`.
        IWindow* child = findChildUnderPoint(point);
        if (child && childrenMayHaveIt) return child->routeTouch(phase, local);
    }

    // A scroll container above has to hear of the end even when the touched window is gone by then.
    const auto steps = wayUp(this, local);
    auto* system = UiSystem::getInstance();
    // Who brings a box has lost the touch, and has heard so.
    const auto isLost = [&] { return reachable && !phase.ends && system->getTouchedWindow() != self.get(); };
    // A disabled window that doesn't let touches through to its children gets neither event nor
    // touch hook, but the post hooks still run from it upwards.
    if (reachable) {
        if (!phase.ends) system->setTouchedWindow(this);
        dispatchEvent(TouchEvent(phase.eventId));
        if (self && !isLost()) (this->*phase.touch)(local);
    }
    for (const auto& step : steps) {
        if (step.window && !isLost()) (step.window.get()->*phase.postTouch)(step.point, self.get());
    }
    if (phase.ends) system->setTouchedWindow(nullptr);
}

// The point is in the parent's coordinates. The search doesn't go below a window that fails here,
// so its children are out of reach too.
bool IWindow::isOnMe(const Point& point) const {
    if (checkWindowState(WINDOW_STATE_VIRTUAL) || !isVisible() || m_tintColor.a <= 0) return false;
    return Rect{m_position.x, m_position.y, m_size.width, m_size.height}.contains(point);
}

IWindow* IWindow::findChildUnderPoint(const Point& point) {
    if (!isOnMe(point) || !(isEnable() || checkWindowState(WINDOW_STATE_TOUCH_CHILDREN))) return nullptr;
    const Point local = point - m_position + m_scrollPosition;
    for (auto child = m_children.rbegin(); child != m_children.rend(); ++child) {
        if ((*child)->isOnMe(local)) return *child;
    }
    return nullptr;
}

IWindow* IWindow::findWindowUnderPoint(const Point& point) {
    if (!isOnMe(point)) return nullptr;
    IWindow* child = findChildUnderPoint(point);
    return child ? child->findWindowUnderPoint(point - m_position + m_scrollPosition) : this;
}

bool IWindow::systemKeyPressed(int key) {
    if (!isVisible() || m_tintColor.a <= 0) return false;
    const LivePtr<IWindow> self(this);
    if (onKeyPressed(key)) return true;
    // A child that declines the key may still have changed the children.
    for (size_t i = self ? m_children.size() : 0; i-- > 0;) {
        if (i >= m_children.size()) continue;
        if (m_children[i]->systemKeyPressed(key)) return true;
        if (!self) return false;
    }
    return false;
}

void IWindow::systemChar(const std::string& text) {
    if (checkWindowState(WINDOW_STATE_VISIBLE | WINDOW_STATE_ENABLE | WINDOW_STATE_FOCUSED)) onChar(text);
}

void IWindow::dispatchBubblingEvent(IEvent& event) {
    // The path is fixed before the first listener runs; windows destroyed on the way are passed
    // over.
    for (const auto& step : wayUp(this)) {
        if (step.window) step.window->dispatchEvent(event);
    }
}
