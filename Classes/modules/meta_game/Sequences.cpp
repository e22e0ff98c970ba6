/*
 * Builds chains of window actions and remembers which ones an owner has started, so that they can
 * be stopped by id or all together. The action manager runs them; the list here only watches them.
 */
#include "modules/meta_game/Sequences.h"

namespace {

class ActionCall : public IAction {
  public:
    explicit ActionCall(std::function<void()> function) : IAction(nullptr, 0), m_function(std::move(function)) {}

    void reset() override {}
    // The action manager keeps it in memory, whatever the function removes.
    void update(float dt) override {
        if (!isRunning()) return;
        setConsumeLeftTime(dt);
        // Stopped before the call, because the function may remove the very sequence this action
        // belongs to.
        stop();
        m_function();
    }

  private:
    std::function<void()> m_function;
};

}  // namespace

Sequences::Steps& Sequences::Steps::then(IAction* action) {
    m_sequence->addAction(action);
    return *this;
}

Sequences::Steps& Sequences::Steps::together(std::initializer_list<IAction*> actions) {
    auto* all = new ActionCombine;
    for (IAction* action : actions) all->addAction(action);
    return then(all);
}

Sequences::Steps& Sequences::Steps::call(std::function<void()> function) {
    return then(new ActionCall(std::move(function)));
}

Sequences::Steps Sequences::start(uint32_t id) {
    auto* sequence = new ActionSequeue(id);
    // The chain is handed over empty, so its steps must be added before the next frame.
    run(sequence);
    return Steps(sequence);
}

void Sequences::run(IAction* action) {
    // Forgets actions that are gone, or the list would grow with each run.
    std::erase_if(m_actions, [](const auto& known) { return !known; });
    m_actions.emplace_back(action);
    ActionMgr::getInstance()->runAction(action, true);
}

void Sequences::stop(uint32_t id) {
    // Walks a copy, so the list may change while an action is removed.
    for (const auto& action : std::vector(m_actions)) {
        if (action && action->getId() == id) ActionMgr::getInstance()->removeAction(action.get());
    }
}

void Sequences::stopAll() {
    for (const auto& action : std::exchange(m_actions, {})) {
        if (action) ActionMgr::getInstance()->removeAction(action.get());
    }
}
