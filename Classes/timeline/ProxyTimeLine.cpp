/*
 * Turns each step of a timeline into a call of the method that the owner set for it. Twelve hooks
 * go through call, which wraps the step's id in an event; the two updates call their methods
 * directly with the frame time. A step without a method, or whose owner is gone, passes silently.
 * How long the own part lasts is decided by the update method or, failing that, by the time limit.
 */
#include "timeline/ProxyTimeLine.h"

ProxyTimeLine::ProxyTimeLine(const std::string& name, IEventDispatcher* proxy, Step onStart, bool timeLimitOn,
                             float timeLimit, Update onInternalUpdate, Step onInternalStop, Step onInternalAbort)
    : TimeLine(name),
      m_proxy(proxy),
      m_onStart(std::move(onStart)),
      m_onInternalStop(std::move(onInternalStop)),
      m_onInternalAbort(std::move(onInternalAbort)),
      m_onInternalUpdate(std::move(onInternalUpdate)),
      m_timeLimitOn(timeLimitOn),
      m_timeLimit(timeLimit) {}

void ProxyTimeLine::setTimeLimit(bool on, float seconds) {
    m_timeLimitOn = on;
    m_timeLimit = seconds;
}

void ProxyTimeLine::call(const Step& step, const std::string& eventId) {
    if (!step || !m_proxy) return;
    TimeLineEvent event(eventId);
    // Names this timeline as the sender, so one method can serve several timelines and tell them
    // apart.
    event.setEventDispatcher(this);
    const Step called = step;  // the method may set another one
    called(m_proxy.get(), event);
}

void ProxyTimeLine::onStart() {
    // Each start counts from 0, so a timeline that is started again gets its full time limit.
    m_elapsed = 0;
    call(m_onStart, TimeLineEvent::TIME_LINE_START);
}

bool ProxyTimeLine::onInternalUpdate(float dt) {
    m_elapsed += dt;
    // The method's answer overrides the time limit. With the owner gone, the limit decides after
    // all.
    if (m_onInternalUpdate && m_proxy) return m_onInternalUpdate(m_proxy.get(), dt);
    // With a limit of 2 and frames of 0.5, true at 0.5, 1 and 1.5, and false at 2. A limit below 0
    // is always true; with the limit off, the first update already gives false.
    return m_timeLimitOn && (m_timeLimit < 0 || static_cast<float>(m_elapsed) < m_timeLimit);
}

// False without a method or an owner.
bool ProxyTimeLine::onPostUpdate(float dt) { return m_onPostUpdate && m_proxy && m_onPostUpdate(m_proxy.get(), dt); }

void ProxyTimeLine::onBegin() { call(m_onBegin, TimeLineEvent::TIME_LINE_BEGIN); }
void ProxyTimeLine::onRepeat() { call(m_onRepeat, TimeLineEvent::TIME_LINE_REPEATE); }
void ProxyTimeLine::onStop() { call(m_onStop, TimeLineEvent::TIME_LINE_STOP); }
void ProxyTimeLine::onInternalStop() { call(m_onInternalStop, TimeLineEvent::TIME_LINE_INTERNAL_STOP); }
void ProxyTimeLine::onAbort() { call(m_onAbort, TimeLineEvent::TIME_LINE_ABORT); }
void ProxyTimeLine::onInternalAbort() { call(m_onInternalAbort, TimeLineEvent::TIME_LINE_INTERNAL_ABORT); }
void ProxyTimeLine::onEnd() { call(m_onEnd, TimeLineEvent::TIME_LINE_END); }
void ProxyTimeLine::onSkipBegin() { call(m_onSkipBegin, TimeLineEvent::TIME_LINE_SKIP_BEGIN); }
void ProxyTimeLine::onSkipStart() { call(m_onSkipStart, TimeLineEvent::TIME_LINE_SKIP_START); }
void ProxyTimeLine::onPause() { call(m_onPause, TimeLineEvent::TIME_LINE_PAUSE); }
void ProxyTimeLine::onResume() { call(m_onResume, TimeLineEvent::TIME_LINE_RESUME); }
