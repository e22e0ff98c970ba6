#pragma once

#include "ui/IAction.h"

// Carries something from one state to another in a given time, along the action's easing curve.
class TimedAction : public IAction {
  public:
    void reset() override { m_elapsed = 0; }
    void update(float dt) override;

  protected:
    TimedAction(IWindow* target, float duration, uint32_t id) : IAction(target, id), m_duration(duration) {}

    // 0 to 1, or past both where the curve swings over.
    virtual void apply(float progress) = 0;
    // Whether the last step lands on the target, wherever the curve ends.
    virtual bool endsOnTarget() const { return false; }

  private:
    float m_duration;
    float m_elapsed = 0;
};
