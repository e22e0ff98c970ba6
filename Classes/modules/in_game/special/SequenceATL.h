#pragma once

#include <functional>
#include <string>

#include "timeline/TimeLine.h"

// A timeline of steps that are written down in their order.
class SequenceATL : public TimeLine {
  public:
    using TimeLine::TimeLine;

    // Begins `delay` seconds after another step has ended, or after now. The answer is what the next step may wait for:
    // this one, or the one before when it is null.
    TimeLine* add(TimeLine* step, TimeLine* after = nullptr, float delay = 0);
    TimeLine* then(TimeLine* step, float delay = 0) { return add(step, m_last.get(), delay); }

  private:
    LivePtr<TimeLine> m_last;
};

// A step that takes no time. It does nothing when its owner is gone.
TimeLine* createStepATL(const std::string& name, IEventDispatcher* owner, std::function<void()> action);
TimeLine* createSoundATL(const std::string& name, const char* sfx);
