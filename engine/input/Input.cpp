#include "engine/input/Input.h"

namespace engine {

constexpr int NO_FINGER = -1;

Input& Input::getInstance() {
    static Input instance;
    return instance;
}

void Input::setListener(InputListener* listener) {
    m_listener = listener;
    m_finger = NO_FINGER;
}

void Input::touchBegan(int finger, const Point& point) {
    if (!m_listener || m_finger != NO_FINGER) return;
    // Known before the call: the listener may show something that feeds further touches.
    m_finger = finger;
    if (!m_listener->touchBegan(point)) m_finger = NO_FINGER;
}

void Input::touchMoved(int finger, const Point& point) {
    if (m_listener && finger == m_finger) m_listener->touchMoved(point);
}

void Input::touchEnded(int finger, const Point& point) {
    if (!m_listener || finger != m_finger) return;
    m_finger = NO_FINGER;
    m_listener->touchEnded(point);
}

void Input::touchCancelled(int finger, const Point& point) {
    if (!m_listener || finger != m_finger) return;
    m_finger = NO_FINGER;
    m_listener->touchCancelled(point);
}

void Input::keyPressed(Key key) {
    if (m_listener) m_listener->keyPressed(key);
}

void Input::textInserted(const std::string& text) {
    if (m_listener) m_listener->textInserted(text);
}

void Input::deletedBackward() {
    if (m_listener) m_listener->deletedBackward();
}

void Input::openKeyboard() {
    if (m_keyboardOpen) return;
    m_keyboardOpen = true;
    if (m_listener) m_listener->keyboardWillShow(m_keyboardHeight);
}

void Input::closeKeyboard() {
    if (!m_keyboardOpen) return;
    m_keyboardOpen = false;
    if (m_listener) m_listener->keyboardWillHide();
}

}  // namespace engine
