#include "ui/actions/CallActions.h"

#include "platform/IUiInterface.h"

ActionLerp::ActionLerp(int scriptFunction, float from, float to, float duration, uint32_t id)
    : TimedAction(nullptr, duration, id), m_from(from), m_to(to) {
    m_call = [scriptFunction](float value) { IUiInterface::getInstance()->executeScriptFunc1F(scriptFunction, value); };
}

void ActionDelay::update(float dt) {
    if (!isRunning()) return;
    m_elapsed += dt;
    if (m_elapsed <= m_duration) return;
    setConsumeLeftTime(m_elapsed - m_duration);
    stop();
}

void ActionCallback::update(float dt) {
    if (!isRunning() || m_calling) return;
    setConsumeLeftTime(dt);
    m_calling = true;
    const LivePtr<IAction> alive(this);
    dispatchEvent(ActionEvent(ActionEvent::ACTION_CALLBACK, getId(), nullptr, m_param, m_userData));
    if (!alive) return;
    m_calling = false;
    stop();
}

ActionHangOn::ActionHangOn(int scriptFunction, uint32_t id) : IAction(nullptr, id) {
    m_condition = [scriptFunction] { return IUiInterface::getInstance()->executeScriptFunc(scriptFunction) != 0; };
}

void ActionHangOn::update(float /*dt*/) {
    if (!isRunning()) return;
    const LivePtr<IAction> alive(this);
    if (m_condition() && alive) stop();
}

void ActionWaitingEvent::reset() {
    m_raised = false;
    if (m_dispatcher) m_dispatcher->registerEvent(m_eventId, this, &ActionWaitingEvent::onEvent);
}

void ActionWaitingEvent::update(float /*dt*/) {
    if (isRunning() && (m_raised || !m_dispatcher)) stop();
}

void ActionWaitingEvent::onEvent(IEvent& /*event*/) {
    stopListening();
    m_raised = true;
}

void ActionWaitingEvent::stopListening() {
    if (m_dispatcher) m_dispatcher->unregisterEvent(m_eventId, this, &ActionWaitingEvent::onEvent);
}
