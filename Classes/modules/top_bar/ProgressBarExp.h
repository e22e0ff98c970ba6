#pragma once

#include "events/UiEvents.h"
#include "ui/controls/ProgressBarH.h"

// The experience bar: it grows to what it is told. When another level begins, it fills up, drains, and grows again.
class ProgressBarExp : public ProgressBarH {
  public:
    using ProgressBarH::ProgressBarH;

    bool setProgress(int64_t value, int64_t maximum) override;
    void setSpecificProgress(int64_t value, int64_t maximum);  // at once
    void reset() { m_isFirst = true; }                         // the next progress is shown at once
    void render(const Point& origin, int state) override;

    void setProgressMoveSpeed(float unitsPerSecond) { m_speed = unitsPerSecond; }
    float getProgressMoveSpeed() const { return m_speed; }
    float getShownWidth() const { return m_width; }

  private:
    enum PHASE { DRAINING, GROWING };

    float getWidthOfProgress() const { return getProgressPercent() * getSize().width; }
    void listenToUpdates(bool on);
    void onUpdate(SystemEvent& event);

    float m_width = 0;
    float m_target = 0;
    float m_speed = 80;
    PHASE m_phase = GROWING;
    bool m_isLevelUp = false;  // until the bar has drained
    bool m_isFirst = true;
};
