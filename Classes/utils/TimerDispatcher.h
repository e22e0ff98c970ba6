#pragma once

#include <functional>
#include <map>

#include "events/IEventDispatcher.h"

// Calls a method every so many seconds:
//
//     m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &PanelShop::onTick, 1.0f);
//
// At most once a frame, and no more once the target is gone.
class TimerDispatcher : public IEventDispatcher {
  public:
    struct TIMER_INFO {
        int id = 0;  // from 1, never used again
        float period = 0;
        int repeatCount = 0;
        int firedCount = 0;  // this call included
        void* userData = nullptr;
    };
    static constexpr int UNTIL_CANCELLED = 100000;

    static TimerDispatcher* getInstance();

    template <class Target, class Owner>
    int scheduleTimerFunction(Target* target, void (Owner::*method)(const TIMER_INFO*), float period,
                              int repeatCount = UNTIL_CANCELLED, void* userData = nullptr) {
        Owner* owner = target;
        return schedule(
            target, [owner, method](const TIMER_INFO* info) { (owner->*method)(info); }, period, repeatCount, userData);
    }
    void unScheduleTimerFunction(int id);

    void run(float dt);  // once a frame
    float getAccumulatedTime() const { return static_cast<float>(m_accumulatedTime); }

  private:
    using CALLBACK = std::function<void(const TIMER_INFO*)>;
    struct Timer {
        TIMER_INFO info;
        LivePtr<IEventDispatcher> target;
        CALLBACK callback;
        double elapsed = 0;  // since it was scheduled or last fired
        bool cancelled = false;
    };

    int schedule(IEventDispatcher* target, CALLBACK callback, float period, int repeatCount, void* userData);
    void runTimers(int afterId, int lastId, float dt);

    static inline int m_nLatestTimerId = 0;
    std::map<int, Timer> m_timers;
    double m_accumulatedTime = 0;
};
