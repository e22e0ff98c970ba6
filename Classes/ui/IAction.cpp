/*
 * Changes the running state of an action and reports it with an ActionEvent, sent after the flag
 * is set, so a handler already sees the new state.
 */
#include "ui/IAction.h"

#include "ui/ActionMgr.h"
#include "ui/IWindow.h"

IAction::IAction(IWindow* target, uint32_t id) : m_target(target), m_id(id) {}

IAction::~IAction() {
    if (m_managed) ActionMgr::getInstance()->forget(this);
}

// Every handler may destroy the action, so nothing of it is touched after its event.

bool IAction::start() {
    if (m_running) return false;
    restart();
    return true;
}

// Also works on a running action, which then sends ACTION_STARTED again without an ACTION_STOPPED.
void IAction::restart() {
    m_running = false;
    reset();
    m_running = true;
    dispatchEvent(ActionEvent(ActionEvent::ACTION_STARTED, m_id, getTargetWindow()));
}

bool IAction::stop() {
    if (!m_running) return false;
    m_running = false;
    dispatchEvent(ActionEvent(ActionEvent::ACTION_STOPPED, m_id, getTargetWindow()));
    return true;
}

// Unlike stop(), does not ask whether the action runs: an idle one sends ACTION_ABORTED too.
void IAction::abort() {
    internalAbort();
    m_running = false;
    dispatchEvent(ActionEvent(ActionEvent::ACTION_ABORTED, m_id, getTargetWindow()));
}

bool IAction::setActionFlag(uint32_t bits, bool on) {
    const uint32_t before = m_flags;
    m_flags = on ? m_flags | bits : m_flags & ~bits;
    return m_flags != before;
}
