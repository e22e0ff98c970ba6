#include "ui/actions/TimedAction.h"

#include <algorithm>

void TimedAction::update(float dt) {
    if (!isRunning()) return;
    m_elapsed += dt;
    const bool finished = m_elapsed >= m_duration;
    if (finished) {
        setConsumeLeftTime(m_elapsed - std::max(m_duration, 0.0f));
        m_elapsed = m_duration;
    }
    const bool atTarget = m_duration <= 0 || (finished && endsOnTarget());
    const LivePtr<IAction> alive(this);
    apply(atTarget ? 1 : tweenUpdate(m_elapsed / m_duration));
    if (finished && alive) stop();
}
