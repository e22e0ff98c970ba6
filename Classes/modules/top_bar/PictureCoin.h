#pragma once

#include "ui/controls/Picture.h"

// An icon that jumps when something lands on it.
class PictureCoin : public Picture {
  public:
    explicit PictureCoin(IWindow* parent = nullptr) : Picture(parent) {}

    void hint();
    void render(const Point& origin, int state) override;
    float getPulse() const { return m_pulse; }

  private:
    void onUpdate(SystemEvent& event);

    float m_pulse = 1;  // from 1.5 down to 1
    float m_pulseScale = 1;
    int64_t m_lastHint = 0;  // microseconds
};
