#pragma once

#include <map>
#include <vector>

#include "net/ITrafficObserver.h"
#include "utils/TimerDispatcher.h"

// The heartbeat notices a dead line, but not a server that lives and leaves the player waiting before a loading screen,
// rolling reels or a bonus game, or owes him what he has paid for. Nobody knows what became of such a request, so the
// game logs in again and is told.
class AnswerWatch : public IEventDispatcher, private ITrafficObserver {
  public:
    static constexpr float PATIENCE = 60;  // seconds, as long as the heartbeat's

    static AnswerWatch* getInstance();

    bool initialize();
    void terminate();
    bool reset();
    int getLogin() const { return m_login; }  // counts them
    // For every handler that drops an answer: what has just come was none, and the player still waits.
    void keepWaiting();

  private:
    void onSent(uint16_t id) override;
    void onArrived(const IMsg& message) override;
    void onOverdue(const TimerDispatcher::TIMER_INFO* info);
    void startWaiting(uint16_t request);
    template <class Condition>
    void stopWaiting(Condition condition);

    std::map<uint16_t, int> m_timers;  // by request
    int m_login = 0;
    std::vector<uint16_t> m_answered;  // requests, by what has just come
};
