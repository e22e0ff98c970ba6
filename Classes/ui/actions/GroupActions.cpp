#include "ui/actions/GroupActions.h"

// Whatever a member calls may abort this group or delete it, or add to it.

bool GroupAction::add(IAction* action, bool owned) {
    if (!action || action == this) return false;
    for (const Member& member : m_members) {
        if (member.action == action) return false;
    }
    m_members.push_back({action, std::unique_ptr<IAction>(owned ? action : nullptr)});
    return true;
}

void GroupAction::resetMembers() {
    for (Member& member : m_members) {
        if (member.action) member.action->systemReset();
        member.started = false;
    }
}

void GroupAction::internalAbort() {
    const LivePtr<IAction> alive(this);
    for (size_t i = 0; alive && i < m_members.size(); ++i) {
        if (m_members[i].isRunning()) m_members[i].action->abort();
    }
}

void ActionSequeue::reset() {
    resetMembers();
    m_current = 0;
    m_carriedTime = 0;
}

void ActionSequeue::update(float dt) {
    if (!isRunning()) return;
    if (m_current < m_members.size()) {
        const LivePtr<IAction> alive(this);
        const LivePtr<IAction> member = m_members[m_current].action;
        if (member && !member->isRunning()) member->start();
        if (!alive || !isRunning()) return;
        const float time = dt + std::exchange(m_carriedTime, 0.0f);
        if (member) member->systemUpdate(time);
        if (!alive || !isRunning() || (member && member->isRunning())) return;
        m_carriedTime = member ? member->getConsumeLeftTime() : time;
        ++m_current;
    } else {
        m_carriedTime = dt;
    }
    if (m_current < m_members.size()) return;
    setConsumeLeftTime(m_carriedTime);
    stop();
}

void ActionCombine::update(float dt) {
    if (!isRunning()) return;
    const LivePtr<IAction> alive(this);
    bool finished = true;
    for (size_t i = 0; i < m_members.size(); ++i) {
        const LivePtr<IAction> member = m_members[i].action;
        if (!std::exchange(m_members[i].started, true) && member) member->start();
        if (alive && isRunning() && member && member->isRunning()) member->systemUpdate(dt);
        if (!alive || !isRunning()) return;
        finished = finished && !(member && member->isRunning());
    }
    if (finished) stop();
}

void ActionLoop::update(float dt) {
    if (!isRunning()) return;
    const LivePtr<IAction> alive(this);
    const LivePtr<IAction> member = m_members.empty() ? nullptr : m_members.front().action;
    if (!member || (!member->isRunning() && m_remaining == 0)) {
        stop();
        return;
    }
    if (!member->isRunning()) {
        if (m_remaining > 0) --m_remaining;
        member->start();
    }
    if (alive && isRunning() && member && member->isRunning()) member->systemUpdate(dt);
}
