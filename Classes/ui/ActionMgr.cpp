#include "ui/ActionMgr.h"

#include <algorithm>
#include <vector>

#include "ui/IAction.h"

struct ActionMgr::State {
    struct Entry {
        IAction* action;  // null once it was taken out
        bool owned;
    };

    // While one of these lives, entries keep their places and actions their memory: some of them may be running.
    struct Pass {
        explicit Pass(State& state) : state(state) { ++state.passes; }
        ~Pass() {
            if (--state.passes > 0) return;
            std::erase_if(state.entries, [](const Entry& entry) { return !entry.action; });
            const auto discarded = std::exchange(state.discarded, {});
        }
        State& state;
    };

    std::vector<Entry> entries;
    std::vector<std::unique_ptr<IAction>> discarded;
    int passes = 0;
};

ActionMgr::ActionMgr() : m_state(std::make_unique<State>()) {}
ActionMgr::~ActionMgr() = default;

ActionMgr* ActionMgr::getInstance() {
    static auto* instance = new ActionMgr;
    return instance;
}

bool ActionMgr::initialize() { return true; }
void ActionMgr::terminate() {}

bool ActionMgr::runAction(IAction* action, bool owned) {
    if (!action || action->m_managed) return false;
    const LivePtr<IAction> alive(action);
    action->start();
    if (!alive || action->m_managed) return false;
    action->m_managed = true;
    m_state->entries.push_back({action, owned});
    return true;
}

void ActionMgr::systemUpdate(float dt) {
    const State::Pass pass(*m_state);
    auto& entries = m_state->entries;
    for (size_t i = 0; i < entries.size(); ++i) {
        IAction* action = entries[i].action;
        if (!action) continue;
        action->systemUpdate(dt);
        if (entries[i].action == action && !action->isRunning()) takeOut(i);
    }
}

void ActionMgr::takeOut(size_t index) {
    auto& entry = m_state->entries[index];
    IAction* action = std::exchange(entry.action, nullptr);
    action->m_managed = false;
    if (entry.owned) m_state->discarded.emplace_back(action);
}

void ActionMgr::abort(size_t index) {
    IAction* action = m_state->entries[index].action;
    takeOut(index);
    action->abort();
}

template <class Match>
bool ActionMgr::removeFirst(Match match) {
    const State::Pass pass(*m_state);
    const auto& entries = m_state->entries;
    const auto found = std::find_if(entries.begin(), entries.end(),
                                    [&](const auto& entry) { return entry.action && match(*entry.action); });
    if (found == entries.end()) return false;
    abort(found - entries.begin());
    return true;
}

bool ActionMgr::removeAction(IAction* action) {
    return removeFirst([&](const IAction& candidate) { return &candidate == action; });
}

bool ActionMgr::removeActionById(uint32_t id) {
    return removeFirst([&](const IAction& candidate) { return candidate.getId() == id; });
}

bool ActionMgr::isActionRunning(uint32_t id) const {
    const auto& entries = m_state->entries;
    return std::any_of(entries.begin(), entries.end(),
                       [&](const auto& entry) { return entry.action && entry.action->getId() == id; });
}

void ActionMgr::removeAllActions() {
    const State::Pass pass(*m_state);
    const size_t count = m_state->entries.size();
    for (size_t i = 0; i < count; ++i) {
        const IAction* action = m_state->entries[i].action;
        if (action && !action->checkActionFlag(IAction::ACTION_FLAG_PERSISTENT)) abort(i);
    }
}

void ActionMgr::forget(IAction* action) {
    for (auto& entry : m_state->entries) {
        if (entry.action == action) entry.action = nullptr;
    }
}
