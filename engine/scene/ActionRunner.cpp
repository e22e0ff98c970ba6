/*
 * Steps the actions of running nodes once a frame. Each listed node remembers its place in the
 * list, so it can leave without a search. Callbacks may add or remove nodes and actions during a
 * step, so places are emptied at first and closed up after the loops.
 */
#include "engine/scene/ActionRunner.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace engine {

void ActionRunner::add(Node& node, const ActionPtr& action) {
    node.m_actions.push_back(action);
    if (node.m_running) resume(node);
}

void ActionRunner::removeAll(Node& node) {
    std::vector<ActionPtr> removed;
    // Empty entries keep the list as long as before, so the loop in step still has valid places
    // and new actions land behind them.
    if (m_stepping == &node) {
        removed.resize(node.m_actions.size());
    }
    removed.swap(node.m_actions);
    for (const ActionPtr& action : removed) {
        if (action) action->stop();
    }
}

void ActionRunner::pause(Node& node) {
    if (node.m_runnerPlace < 0) return;
    m_nodes[node.m_runnerPlace] = nullptr;
    node.m_runnerPlace = -1;
}

void ActionRunner::resume(Node& node) {
    if (node.m_runnerPlace >= 0 || node.m_actions.empty()) return;
    node.m_runnerPlace = static_cast<int>(m_nodes.size());
    m_nodes.push_back(&node);
}

void ActionRunner::update(float dt) {
    // What begins from inside stands behind, and waits for the next frame.
    const size_t count = m_nodes.size();
    for (size_t i = 0; i < count; ++i) {
        if (m_nodes[i]) step(*m_nodes[i], dt);
    }
    std::erase(m_nodes, nullptr);
    for (size_t i = 0; i < m_nodes.size(); ++i) m_nodes[i]->m_runnerPlace = static_cast<int>(i);
}

void ActionRunner::step(Node& node, float dt) {
    // An action may drop the last other reference to its node.
    const RefPtr<Node> alive = &node;
    m_stepping = &node;
    const size_t count = node.m_actions.size();
    for (size_t i = 0; i < count && node.m_running; ++i) {
        const ActionPtr action = node.m_actions[i];
        // If the place no longer holds the action, its own step had it removed and already
        // stopped.
        if (action && action->step(dt) >= 0 && node.m_actions[i] == action) {
            node.m_actions[i] = nullptr;
            action->stop();
        }
    }
    m_stepping = nullptr;
    std::erase(node.m_actions, nullptr);
    if (node.m_actions.empty()) pause(node);
}

}  // namespace engine
