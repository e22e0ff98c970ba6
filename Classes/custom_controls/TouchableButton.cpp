#include "custom_controls/TouchableButton.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<TouchableButton, ButtonParser>("TouchableButton");

// The finger also leaves it by touching another window.
bool TouchableButton::setWindowState(uint32_t bits, bool on) {
    if (!on && (bits & WINDOW_STATE_TOUCHED)) m_scale.release();
    return Button::setWindowState(bits, on);
}

void TouchableButton::onTouchBegin(const Point& /*point*/) {
    const LivePtr<TouchableButton> self(this);
    dispatchEvent(ButtonEvent(ButtonEvent::BUTTON_TOUCHED));
    if (self && checkWindowState(WINDOW_STATE_TOUCHED)) m_scale.press();
}

void TouchableButton::onTouchMove(const Point& point) {
    if (!m_scale.isUnder(point)) m_scale.release();
}

void TouchableButton::onTouchEnd(const Point& point) {
    const LivePtr<TouchableButton> self(this);
    Button::onTouchEnd(point);
    if (self) m_scale.release();
}
