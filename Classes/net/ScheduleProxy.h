/*
 * Connects a scheduler to an event method: scheduleUpdate registers the target and starts the
 * timer, whose calls arrive there as ScheduleProxyEvent with the scheduler's dt.
 */
#pragma once

#include "engine/base/Scheduler.h"
#include "events/IEventDispatcher.h"

class ScheduleProxyEvent : public IEvent {
  public:
    inline static const std::string SCHEDULE_EVENT = "SCHEDULE_EVENT";

    explicit ScheduleProxyEvent(float dt) : IEvent(SCHEDULE_EVENT), dt(dt) {}

    float dt;
};

// Lets an event dispatcher, which is no engine object, be called by the engine's scheduler.
class ScheduleProxy : public engine::Ref {
  public:
    ~ScheduleProxy() override;

    template <class Target>
    bool scheduleUpdate(float interval, Target* target, void (Target::*method)(IEvent&)) {
        // Drops the former target and timer; start() would otherwise overwrite the id needed to
        // stop the old one.
        unscheduleUpdate();
        m_events.registerEvent(ScheduleProxyEvent::SCHEDULE_EVENT, target, method);
        start(interval);
        return true;
    }
    void unscheduleUpdate();

  private:
    void start(float interval);
    void stop();

    IEventDispatcher m_events;
    engine::Scheduler::Id m_call = 0;
};
