#pragma once

#include "custom_controls/PressScale.h"
#include "ui/controls/Button.h"

// A button that shrinks while it is pressed. Raises BUTTON_TOUCHED when the finger comes.
class TouchableButton : public Button {
  public:
    explicit TouchableButton(IWindow* parent = nullptr) : Button(parent), m_scale(this, 0.85f) {}

    bool setWindowState(uint32_t bits, bool on) override;
    void onTouchBegin(const Point& point) override;
    void onTouchMove(const Point& point) override;
    void onTouchEnd(const Point& point) override;
    void onTouchCancelled(const Point& /*point*/) override { m_scale.release(); }

  private:
    PressScale m_scale;
};
