/*
 * Keeps only weak pointers to the callbacks, by name, while the handle from observe owns the
 * callback. Dropping the handle therefore ends the observation without a call back here. Expired
 * entries go when somebody next observes the same name.
 */
#include "engine/base/NotificationCenter.h"

#include <map>
#include <vector>

namespace engine {

struct NotificationCenter::State {
    using Call = std::function<void()>;
    std::map<std::string, std::vector<std::weak_ptr<Call>>> observers;
};

NotificationCenter::NotificationCenter() : m_state(std::make_unique<State>()) {}
NotificationCenter::~NotificationCenter() = default;

NotificationCenter& NotificationCenter::getInstance() {
    static NotificationCenter instance;
    return instance;
}

NotificationCenter::Observer NotificationCenter::observe(const std::string& name, std::function<void()> call) {
    Observer observer;
    observer.m_call = std::make_shared<State::Call>(std::move(call));
    auto& observers = m_state->observers[name];
    std::erase_if(observers, [](const auto& other) { return other.expired(); });
    observers.push_back(observer.m_call);
    return observer;
}

void NotificationCenter::post(const std::string& name) {
    const auto found = m_state->observers.find(name);
    if (found == m_state->observers.end()) return;
    // A copy: whoever is called may observe or let go.
    const auto observers = found->second;
    for (const auto& observer : observers) {
        // Skips a callback whose handle an earlier one in this round dropped, and keeps the
        // running one alive if it drops its own.
        if (const auto call = observer.lock()) (*call)();
    }
}

}  // namespace engine
