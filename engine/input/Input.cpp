/*
 * Routes touches, keys and texts to the overlay if there is one, otherwise to the listener.
 * m_finger names the one touch being followed; other fingers are ignored until it ends, is
 * cancelled or is refused by touchBegan().
 */
#include "engine/input/Input.h"

namespace engine {

constexpr int NO_FINGER = -1;

Input& Input::getInstance() {
    static Input instance;
    return instance;
}

void Input::setListener(InputListener* listener) {
    m_listener = listener;
    // The touch is forgotten without a cancel to either listener.
    m_finger = NO_FINGER;
}

void Input::setOverlay(InputListener* overlay) {
    // Must precede the change, so that the receiver that saw the touch begin also gets its cancel.
    cancelTouch();
    m_overlay = overlay;
}

void Input::touchBegan(int finger, const Point& point) {
    if (!getReceiver() || m_finger != NO_FINGER) return;
    // Known before the call: the listener may show something that feeds further touches.
    m_finger = finger;
    m_lastPoint = point;
    if (!getReceiver()->touchBegan(point)) m_finger = NO_FINGER;
}

void Input::touchMoved(int finger, const Point& point) {
    if (!getReceiver() || finger != m_finger) return;
    m_lastPoint = point;
    getReceiver()->touchMoved(point);
}

void Input::touchEnded(int finger, const Point& point) {
    if (!getReceiver() || finger != m_finger) return;
    // Cleared before the call: a receiver that removes its overlay here would otherwise get a
    // cancel for the same touch.
    m_finger = NO_FINGER;
    getReceiver()->touchEnded(point);
}

void Input::touchCancelled(int finger, const Point& point) {
    if (!getReceiver() || finger != m_finger) return;
    m_finger = NO_FINGER;
    getReceiver()->touchCancelled(point);
}

void Input::cancelTouch() {
    if (m_finger != NO_FINGER) touchCancelled(m_finger, m_lastPoint);
}

void Input::keyPressed(Key key) {
    if (getReceiver()) getReceiver()->keyPressed(key);
}

void Input::textInserted(const std::string& text) {
    if (getReceiver()) getReceiver()->textInserted(text);
}

void Input::deletedBackward() {
    if (getReceiver()) getReceiver()->deletedBackward();
}

void Input::openKeyboard() {
    if (m_keyboardOpen) return;
    m_keyboardOpen = true;
    // Keyboard notices go to the listener even under an overlay.
    if (m_listener) m_listener->keyboardWillShow(m_keyboardHeight);
}

void Input::closeKeyboard() {
    if (!m_keyboardOpen) return;
    m_keyboardOpen = false;
    if (m_listener) m_listener->keyboardWillHide();
}

}  // namespace engine
