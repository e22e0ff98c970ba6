#pragma once

#include "ui/controls/Label.h"

// Raises BUTTON_CLICKED when a touch ends on it.
class Button : public Label {
  public:
    explicit Button(IWindow* parent = nullptr);

    void render(const Point& origin, int state) override;
    void onTouchEnd(const Point& point) override;

    bool setButtonState(uint32_t bits, bool on);
    bool checkButtonState(uint32_t bits) const { return (m_buttonState & bits) == bits; }

  private:
    uint32_t m_buttonState = 0;
};
