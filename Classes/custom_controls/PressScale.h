#pragma once

#include "ui/Actions.h"
#include "ui/IWindow.h"

// Lets a window shrink under the finger, and grow back.
class PressScale {
  public:
    PressScale(IWindow* window, float pressedScale)
        : m_press(window, 1, pressedScale, SECONDS), m_release(window, pressedScale, 1, SECONDS) {}

    bool isPressed() const { return m_isPressed; }
    // A point in the window's own coordinates.
    bool isUnder(const Point& point) const {
        const Size& size = m_press.getTargetWindow()->getSize();
        return point.x >= 0 && point.y >= 0 && point.x < size.width && point.y < size.height;
    }
    void press() { turn(true, m_press, m_release); }
    void release() {
        if (m_isPressed) turn(false, m_release, m_press);
    }

  private:
    static constexpr float SECONDS = 0.1f;

    void turn(bool pressed, ActionScaleTo& begin, ActionScaleTo& end) {
        m_isPressed = pressed;
        ActionMgr::getInstance()->removeAction(&end);
        ActionMgr::getInstance()->removeAction(&begin);
        ActionMgr::getInstance()->runAction(&begin, false);
    }

    ActionScaleTo m_press;
    ActionScaleTo m_release;
    bool m_isPressed = false;
};
