#pragma once

#include <string>

#include "engine/base/Types.h"

namespace engine {

enum class Key { Back, Menu };

// Who gets what the player does. Points are window pixels from the bottom left.
class InputListener {
  public:
    virtual ~InputListener() = default;
    virtual bool touchBegan(const Point& point) = 0;  // true: the rest of this touch is wanted as well
    virtual void touchMoved(const Point& point) = 0;
    virtual void touchEnded(const Point& point) = 0;
    virtual void touchCancelled(const Point& point) = 0;
    virtual void keyPressed(Key key) = 0;
    virtual void textInserted(const std::string& text) = 0;  // Enter is "\n"
    virtual void deletedBackward() = 0;
    virtual void keyboardWillShow(float height) = 0;
    virtual void keyboardWillHide() = 0;
};

// The view, the host and tests feed it; one touch at a time gets through.
class Input {
  public:
    static Input& getInstance();

    void setListener(InputListener* listener);
    // Gets all touches, keys and texts in the listener's place, until it is taken away with null.
    void setOverlay(InputListener* overlay);

    void touchBegan(int finger, const Point& point);
    void touchMoved(int finger, const Point& point);
    void touchEnded(int finger, const Point& point);
    void touchCancelled(int finger, const Point& point);
    void cancelTouch();  // the one that is under way
    void keyPressed(Key key);
    void textInserted(const std::string& text);
    void deletedBackward();

    // The on-screen keyboard. A desktop has none, but says so when asked for it; height in window pixels.
    void openKeyboard();
    void closeKeyboard();
    bool isKeyboardOpen() const { return m_keyboardOpen; }
    void setKeyboardHeight(float height) { m_keyboardHeight = height; }

  private:
    InputListener* getReceiver() const { return m_overlay ? m_overlay : m_listener; }

    InputListener* m_listener = nullptr;
    InputListener* m_overlay = nullptr;
    Point m_lastPoint;
    int m_finger = -1;
    bool m_keyboardOpen = false;
    float m_keyboardHeight = 0;
};

}  // namespace engine
