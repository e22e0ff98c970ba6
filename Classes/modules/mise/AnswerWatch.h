#pragma once

#include "net/ITrafficObserver.h"
#include "utils/TimerDispatcher.h"

// The heartbeat notices a dead line, but not a server that lives and leaves the player waiting before a loading screen,
// rolling reels or a bonus game. Nobody knows what became of such a request, so the game logs in again and is told.
class AnswerWatch : public IEventDispatcher, private ITrafficObserver {
  public:
    static constexpr float PATIENCE = 60;  // seconds, as long as the heartbeat's

    static AnswerWatch* getInstance();

    bool initialize();
    void terminate();
    bool reset();

  private:
    void onSent(uint16_t id) override;
    void onArrived(uint16_t id) override;
    void onOverdue(const TimerDispatcher::TIMER_INFO* info);

    uint16_t m_request = 0;  // only the last: who can ask for more is not held by the one before
    int m_timer = 0;
};
