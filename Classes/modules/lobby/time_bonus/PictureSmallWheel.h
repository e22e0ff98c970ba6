#pragma once

#include "ui/controls/Picture.h"

// A picture that turns and turns.
class PictureSmallWheel : public Picture {
  public:
    explicit PictureSmallWheel(IWindow* parent = nullptr) : Picture(parent) {}

    static float toRadians(float degrees) { return degrees * 3.14f / 180; }

    void spin(float degreesPerSecond);
    void stopSpin();  // where it is

  private:
    void onUpdate(SystemEvent& event);

    float m_speed = 0;
    float m_elapsed = 0;
    bool m_isSpinning = false;
};
