/*
 * Turns scheduler calls into events for the registered target; start and stop share m_call, where
 * 0 means that nothing is scheduled.
 */
#include "net/ScheduleProxy.h"

#include "engine/scene/Director.h"

// The scheduled function captures this and must not outlive the proxy.
ScheduleProxy::~ScheduleProxy() { stop(); }

void ScheduleProxy::unscheduleUpdate() {
    m_events.clearAllEvents();
    stop();
}

void ScheduleProxy::start(float interval) {
    m_call = engine::Director::getInstance().getScheduler().schedule(
        this,
        [this](float dt) {
            ScheduleProxyEvent event(dt);
            m_events.dispatchEvent(event);
        },
        interval);
}

void ScheduleProxy::stop() {
    if (m_call) engine::Director::getInstance().getScheduler().unschedule(m_call);
    m_call = 0;
}
