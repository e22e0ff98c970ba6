#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "engine/base/Ref.h"

namespace engine {

// Calls targets as frames pass, with the raw frame time. Every call may schedule, cancel and destroy anything; a target
// lives until its call has returned. Nothing is called in the frame in which it was scheduled.
class Scheduler {
  public:
    using Id = uint64_t;  // never 0, never reused
    static constexpr int FOREVER = -1;

    Scheduler();
    ~Scheduler();

    // Every `interval` seconds (0: every frame), at most once a frame, `times` times. The target is not kept alive; it
    // cancels its calls before it dies, as Node does by itself. A null target is a call that belongs to nobody.
    Id schedule(Ref* target, std::function<void(float dt)> call, float interval, int times = FOREVER,
                bool paused = false);
    // Once, after `delay` seconds; 0 or less: in the next frame.
    Id scheduleOnce(Ref* target, std::function<void(float dt)> call, float delay, bool paused = false);
    void unschedule(Id id);
    void unscheduleAll(const Ref* target);
    void pause(const Ref* target);
    void resume(const Ref* target);

    void update(float dt);

  private:
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine
