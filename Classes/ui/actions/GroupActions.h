#pragma once

#include <memory>
#include <vector>

#include "ui/IAction.h"

// Actions made of others. Owned members die with their group; one that somebody else deletes counts as finished.
class GroupAction : public IAction {
  public:
    void internalAbort() override;

  protected:
    struct Member {
        LivePtr<IAction> action;
        std::unique_ptr<IAction> owned;
        bool started = false;

        bool isRunning() const { return action && action->isRunning(); }
    };

    explicit GroupAction(uint32_t id) : IAction(nullptr, id) {}
    bool add(IAction* action, bool owned);
    void resetMembers();

    std::vector<Member> m_members;
};

// One after another. What one leaves of its last frame goes to the next, which starts in the following frame.
class ActionSequeue : public GroupAction {
  public:
    explicit ActionSequeue(uint32_t id = 0) : GroupAction(id) {}
    bool addAction(IAction* action, bool owned = true) { return add(action, owned); }
    void reset() override;
    void update(float dt) override;

  private:
    size_t m_current = 0;
    float m_carriedTime = 0;
};

// All at once, until the last has finished.
class ActionCombine : public GroupAction {
  public:
    explicit ActionCombine(uint32_t id = 0) : GroupAction(id) {}
    bool addAction(IAction* action, bool owned = true) { return add(action, owned); }
    void reset() override { resetMembers(); }
    void update(float dt) override;
};

// One action, again and again; below 0 for ever.
class ActionLoop : public GroupAction {
  public:
    ActionLoop(IAction* action, int count, uint32_t id = 0, bool owned = true) : GroupAction(id), m_count(count) {
        add(action, owned);
    }
    void reset() override { m_remaining = m_count; }
    void update(float dt) override;

  private:
    int m_count;
    int m_remaining = 0;
};
