#pragma once

#include "ui/IWindow.h"

// Puts its visible children side by side.
class HBox : public Panel {
  public:
    enum ALIGNMENT { ALIGNMENT_LEFT = 0, ALIGNMENT_RIGHT = 1, ALIGNMENT_CENTER = 2 };
    using Panel::Panel;

    // The second value counts for nothing.
    void setHBoxParameters(float gap, float unused, int alignment);
    void updateHBox();

  private:
    int m_alignment = ALIGNMENT_CENTER;
    float m_gap = 0;
};
