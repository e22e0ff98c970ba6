#include "utils/TimerDispatcher.h"

TimerDispatcher* TimerDispatcher::getInstance() {
    static auto* instance = new TimerDispatcher;  // stays for the objects that end with the process
    return instance;
}

int TimerDispatcher::schedule(IEventDispatcher* target, CALLBACK callback, float period, int repeatCount,
                              void* userData) {
    const int id = ++m_nLatestTimerId;
    m_timers[id] = {.info = {id, period, repeatCount, 0, userData}, .target = target, .callback = std::move(callback)};
    return id;
}

void TimerDispatcher::unScheduleTimerFunction(int id) {
    const auto timer = m_timers.find(id);
    if (timer != m_timers.end()) timer->second.cancelled = true;
}

void TimerDispatcher::run(float dt) {
    m_accumulatedTime += dt;
    // Timers that are scheduled meanwhile take part with no time passed. Those that these schedule wait for the next
    // frame, so that one which renews itself with a period of 0 can't hold the frame up.
    const int known = m_nLatestTimerId;
    runTimers(0, known, dt);
    runTimers(known, m_nLatestTimerId, 0);
}

void TimerDispatcher::runTimers(int afterId, int lastId, float dt) {
    for (auto entry = m_timers.upper_bound(afterId); entry != m_timers.end() && entry->first <= lastId;) {
        Timer& timer = entry->second;
        timer.elapsed += dt;
        if (!timer.cancelled && timer.target && static_cast<float>(timer.elapsed) < timer.info.period) {
            ++entry;
            continue;
        }
        bool done = timer.cancelled || !timer.target;
        if (!done) {
            timer.elapsed = 0;
            ++timer.info.firedCount;
            timer.callback(&timer.info);
            done = timer.info.firedCount >= timer.info.repeatCount;
        }
        entry = done ? m_timers.erase(entry) : std::next(entry);
    }
}
