/*
 * Draws a tab in the look of its current check state. A touch that ends checks it and never
 * unchecks it; only setCheckState(false) does that from here.
 */
#include "ui/controls/TabButton.h"

#include <utility>

bool TabButton::setGroupId(float group) { return std::exchange(m_group, group) != group; }
bool TabButton::setCheckState(bool checked) { return std::exchange(m_isChecked, checked) != checked; }

void TabButton::onTouchEnd(const Point& /*point*/) {
    setCheckState(true);
    // Sent on each touch end, also when the tab was already checked, and after the state is set,
    // so a listener finds it checked.
    dispatchEvent(ButtonEvent(ButtonEvent::BUTTON_CLICKED));
}

void TabButton::render(const Point& origin, int state) {
    const Point offset = getPressOffset();
    const Point corner = origin + getPosition() + offset;
    const Look& look = m_isChecked ? m_checked : m_unchecked;
    setOffsetPosition(offset);
    setBgStyle(look.style.get());
    getBgStyle()->render(corner, getSize(), state);
    setColorStyle(look.textColor.get());
    look.style->render(corner, getSize(), state);
    Label::render(origin + offset, state);
    look.mask->render(corner, getSize(), state);
}
