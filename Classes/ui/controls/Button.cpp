#include "ui/controls/Button.h"

#include <utility>

#include "ui/IGraphicsStyle.h"
#include "ui/UiSystem.h"

Button::Button(IWindow* parent) : Label(parent) {
    IWindow::setBgStyle("bs_btn_default");
    Label::setLabelState(LABEL_STATE_CENTER, true);
}

bool Button::setButtonState(uint32_t bits, bool on) {
    const uint32_t state = on ? m_buttonState | bits : m_buttonState & ~bits;
    return std::exchange(m_buttonState, state) != state;
}

void Button::render(const Point& origin, int state) {
    const Point offset = getPressOffset();
    setOffsetPosition(offset);
    getBgStyle()->render(origin + getPosition() + offset, getSize(), state);
    Label::render(origin + offset, state);
}

void Button::onTouchEnd(const Point& point) {
    if (UiSystem::getInstance()->getTouchedWindow() == this) dispatchEvent(ButtonEvent(ButtonEvent::BUTTON_CLICKED));
}
