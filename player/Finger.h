#pragma once

#include <string>

class IWindow;

// Finds windows as a player sees them, and taps them.
class Finger {
  public:
    // A window by ids on the way to it, as "MsgBoxCommon/m_BtnOk" or "m_BtnOk": in the topmost layer that takes
    // touches, each id anywhere below the one before. Null when there is none, or when it can't be seen.
    static IWindow* find(const std::string& path);
    static std::string getText(const std::string& path);  // a label's, or empty

    static bool isBoxOpen();
    static bool canPress(const std::string& path);  // it can be seen, and neither it nor a window around it is disabled

    // Down on the middle of a window that find() names. False when there is none, or something else is in the way.
    bool press(const std::string& path);
    void move(float dx, float dy);  // in design units, y down
    void release();
    // Why the last press failed.
    const std::string& getProblem() const { return m_problem; }

  private:
    float m_x = 0;
    float m_y = 0;
    std::string m_problem;
};
