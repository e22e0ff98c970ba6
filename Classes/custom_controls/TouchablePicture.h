#pragma once

#include "custom_controls/PressScale.h"
#include "ui/controls/Picture.h"

// A picture that can be clicked, and shrinks under the finger.
class TouchablePicture : public Picture {
  public:
    explicit TouchablePicture(IWindow* parent = nullptr) : Picture(parent), m_scale(this, 0.9f) {}

    void onTouchBegin(const Point& point) override;
    void onTouchMove(const Point& point) override;
    void onTouchEnd(const Point& point) override;
    void onTouchCancelled(const Point& /*point*/) override { release(); }

  private:
    void release();

    PressScale m_scale;
};
