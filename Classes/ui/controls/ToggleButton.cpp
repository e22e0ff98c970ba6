/*
 * Flips a two-state button on each touch end and paints its background in two layers: the common
 * style first, then the one for the current state.
 */
#include "ui/controls/ToggleButton.h"

ToggleButton::ToggleButton(IWindow* parent) : Label(parent) { Label::setLabelState(LABEL_STATE_CENTER, true); }

bool ToggleButton::setChecked(bool checked, bool notify) {
    if (checked == m_checked) return false;
    // Stored before the event goes out: a listener reads the new state, and one that sets it again
    // stops at the check above.
    m_checked = checked;
    if (notify) dispatchEvent(ButtonEvent(ButtonEvent::BUTTON_CHECKED));
    return true;
}

void ToggleButton::onTouchEnd(const Point& /*point*/) { setChecked(!m_checked); }

void ToggleButton::renderBg(const Point& origin, int state) {
    const Point offset = getPressOffset();
    const Point corner = origin + getPosition() + offset;
    getBgStyle()->render(corner, getSize(), state);
    (m_checked ? m_checkedStyle : m_uncheckedStyle)->render(corner, getSize(), state);
}

void ToggleButton::postRender(const Point& origin, int state) {
    m_maskStyle->render(origin + getPosition(), getSize(), state);
    Label::postRender(origin, state);
}
