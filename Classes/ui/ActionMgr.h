#pragma once

#include <cstdint>
#include <memory>

#include "events/IEventDispatcher.h"

class IAction;

// Runs the window actions, once per frame.
class ActionMgr : public IEventDispatcher {
  public:
    static ActionMgr* getInstance();

    bool initialize();
    void terminate();

    bool runAction(IAction* action, bool owned);
    bool removeAction(IAction* action);
    bool removeActionById(uint32_t id);  // the first one with that id
    bool isActionRunning(uint32_t id) const;
    void removeAllActions();
    uint32_t genId() { return m_nNextActId++; }
    void systemUpdate(float dt);

  private:
    friend class IAction;
    ActionMgr();
    ~ActionMgr() override;
    void forget(IAction* action);  // it is being destroyed
    void takeOut(size_t index);
    void abort(size_t index);
    template <class Match>
    bool removeFirst(Match match);

    static inline uint32_t m_nNextActId = 10001;
    struct State;
    std::unique_ptr<State> m_state;
};
