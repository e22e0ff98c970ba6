#include "ui/controls/ScrollContainer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "ui/Actions.h"
#include "ui/UiSystem.h"

namespace {

constexpr float DRAG_THRESHOLD = 20;
constexpr float SETTLE_SECONDS = 0.2f;

}  // namespace

ScrollContainer::ScrollContainer(IWindow* parent)
    : IWindow(parent), m_actionIdX(ActionMgr::getInstance()->genId()), m_actionIdY(ActionMgr::getInstance()->genId()) {}

bool ScrollContainer::setScrollState(uint32_t flags, bool on) {
    const uint32_t state = on ? m_scrollState | flags : m_scrollState & ~flags;
    return std::exchange(m_scrollState, state) != state;
}

bool ScrollContainer::postAttachedFromXml() {
    updateContainer();
    return true;
}

void ScrollContainer::updateContainer() {
    m_contentSize = getSize();
    for (uint32_t i = 0; i < getNumChildren(); ++i) {
        const IWindow* child = getChild(i);
        m_contentSize.width = std::max(m_contentSize.width, child->getPosition().x + child->getSize().width);
        m_contentSize.height = std::max(m_contentSize.height, child->getPosition().y + child->getSize().height);
    }
    updateClipRect();
}

void ScrollContainer::updateClipRect() {
    const Rect bounds{0, 0, getSize().width, getSize().height};
    setClipRect(&bounds);
}

// --- Pages

void ScrollContainer::setPageSize(float width, float height) {
    m_pageSize = {std::max(width, 1.0f), std::max(height, 1.0f)};
}

int ScrollContainer::getNumPages(Length length) const {
    return static_cast<int>((m_pageSize.*length + m_contentSize.*length - 1) / m_pageSize.*length);
}

int ScrollContainer::getPageIndex(float position, Length length) const {
    return std::clamp(static_cast<int>(position / m_pageSize.*length), 0, std::max(getNumPages(length), 0));
}

float ScrollContainer::getLimit(Length length) const {
    return std::max(m_contentSize.*length - getSize().*length, 0.0f);
}

void ScrollContainer::setNormalShowPageX(int page) { setScrollX(static_cast<float>(page) * m_pageSize.width); }

void ScrollContainer::scrollToPageX(int page) {
    if (!checkScrollState(SCROLL_STATE_HORIZONTAL)) return;
    const float target = std::clamp(static_cast<float>(page) * m_pageSize.width, 0.0f, getLimit(&Size::width));
    tweenScrollPosX(getScrollPosition().x, target, SETTLE_SECONDS);
}

void ScrollContainer::scrollToPageY(int page) {
    if (!checkScrollState(SCROLL_STATE_VERTICAL)) return;
    const float target = std::clamp(static_cast<float>(page) * m_pageSize.height, 0.0f, getLimit(&Size::height));
    tweenScrollPosY(getScrollPosition().y, target, SETTLE_SECONDS);
}

// --- Moving by itself

void ScrollContainer::tweenScrollPosX(float from, float to, float seconds) {
    tween(&ScrollContainer::setScrollX, from, to, seconds, m_actionIdX);
}

void ScrollContainer::tweenScrollPosY(float from, float to, float seconds) {
    tween(&ScrollContainer::setScrollY, from, to, seconds, m_actionIdY);
}

void ScrollContainer::tween(void (ScrollContainer::*setter)(float), float from, float to, float seconds,
                            uint32_t actionId) {
    ActionMgr::getInstance()->removeActionById(actionId);
    if (std::abs(from - to) < DRAG_THRESHOLD) {
        (this->*setter)(to);
        return;
    }
    auto* action = new ActionLerp(this, setter, from, to, seconds, actionId);
    action->setupTweenAndEase(TweenUtil::TWEEN_TYPE_QUINTIC, TweenUtil::EASE_OUT);
    action->registerEvent(ActionEvent::ACTION_STARTED, this, &ScrollContainer::onTweenStarted);
    action->registerEvent(ActionEvent::ACTION_STOPPED, this, &ScrollContainer::onTweenStopped);
    ActionMgr::getInstance()->runAction(action, true);
}

void ScrollContainer::onTweenStarted() { dispatchEvent(ScrollEvent(ScrollEvent::SCROLL_ACTION_START)); }
void ScrollContainer::onTweenStopped() { dispatchEvent(ScrollEvent(ScrollEvent::SCROLL_ACTION_STOP)); }

// --- Dragging. The local point moves with the content, so the finger's place on the screen counts.

bool ScrollContainer::onPreTouchBegin(const Point& /*point*/) {
    m_touchNumber = UiSystem::getInstance()->getTouchNumber();
    m_touchStart = UiSystem::getInstance()->getCurrentMousePos();
    m_scrollStart = getScrollPosition();
    m_scrolling = false;
    return true;
}

bool ScrollContainer::onPreTouchMove(const Point& point) {
    // For a finger that slides in from outside, the touch begins here.
    if (m_touchNumber != UiSystem::getInstance()->getTouchNumber()) ScrollContainer::onPreTouchBegin(point);
    const bool horizontal = checkScrollState(SCROLL_STATE_HORIZONTAL);
    const bool vertical = checkScrollState(SCROLL_STATE_VERTICAL);
    Point delta = UiSystem::getInstance()->getCurrentMousePos() - m_touchStart;
    if (!m_scrolling &&
        ((horizontal && std::abs(delta.x) > DRAG_THRESHOLD) || (vertical && std::abs(delta.y) > DRAG_THRESHOLD))) {
        m_scrolling = true;
        UiSystem::getInstance()->captureMouseEvent(this);
    }
    if (!m_scrolling) return true;
    if (!horizontal) delta.x = 0;
    if (!vertical) delta.y = 0;
    if (checkScrollState(SCROLL_STATE_LIMITED)) {
        delta = {limitDelta(delta.x, m_scrollStart.x, &Size::width),
                 limitDelta(delta.y, m_scrollStart.y, &Size::height)};
    }
    setScrollPosition(m_scrollStart - delta);
    return true;
}

float ScrollContainer::limitDelta(float delta, float start, Length length) const {
    return start - std::clamp(start - delta, 0.0f, getLimit(length));
}

bool ScrollContainer::endTouch(bool limited) {
    if (!m_scrolling) return true;
    m_scrolling = false;
    Point delta = UiSystem::getInstance()->getCurrentMousePos() - m_touchStart;
    if (limited && checkScrollState(SCROLL_STATE_LIMITED)) {
        delta = {limitDelta(delta.x, m_scrollStart.x, &Size::width),
                 limitDelta(delta.y, m_scrollStart.y, &Size::height)};
    }
    UiSystem::getInstance()->releaseMouseEvent(this);
    adjustScrollPos(delta);
    return false;
}

void ScrollContainer::adjustScrollPos(const Point& delta) {
    const LivePtr<ScrollContainer> self(this);  // whoever hears of the scrolling may destroy it
    const Point position = getScrollPosition();
    const Point limit{getLimit(&Size::width), getLimit(&Size::height)};
    const bool paging = checkScrollState(SCROLL_STATE_PAGING);
    if (checkScrollState(SCROLL_STATE_HORIZONTAL)) {
        if (position.x < 0 || position.x > limit.x) {
            tweenScrollPosX(position.x, position.x < 0 ? 0 : limit.x, SETTLE_SECONDS);
        } else if (paging && std::abs(delta.x) >= 1) {
            scrollToPageX(getPageIndexX() + (delta.x < 0 ? 1 : 0));
        }
    }
    if (self && checkScrollState(SCROLL_STATE_VERTICAL)) {
        if (position.y < 0 || position.y > limit.y) {
            tweenScrollPosY(position.y, position.y < 0 ? 0 : limit.y, SETTLE_SECONDS);
        } else if (paging && std::abs(delta.y) >= 1) {
            scrollToPageY(getPageIndexY() + (delta.y < 0 ? 1 : 0));
        }
    }
    if (self) updateClipRect();
}
