/*
 * Draws an experience bar whose width trails the real progress. setProgress stores the value in
 * the base class and sets a target, and onUpdate moves the drawn width there, then stops
 * listening. A new level first fills the bar, drains it to zero and then grows to the latest
 * progress.
 */
#include "modules/top_bar/ProgressBarExp.h"

#include <algorithm>

#include "ui/registerWindow.h"
#include "ui/UiSystem.h"

static const bool registered = registerWindow<ProgressBarExp, ProgressBarHParser>("ProgressBarExp");

bool ProgressBarExp::setProgress(int64_t value, int64_t maximum) {
    // The first value is shown at once, without growing from zero.
    if (m_isFirst) {
        setSpecificProgress(value, maximum);
        m_isFirst = false;
        return true;
    }
    // Two levels may be equally long.
    const bool isOtherLevel = maximum != getMaximum() || value < getProgress();
    const bool changed = ProgressBarH::setProgress(value, maximum);
    // On its way through a level-up it goes on to what it knows by then.
    if (m_isLevelUp) return changed;
    // Going from 80 of 100 to 10 of 100 counts as a new level because the value fell.
    m_isLevelUp = isOtherLevel;
    m_target = isOtherLevel ? getSize().width : getWidthOfProgress();
    listenToUpdates(true);
    return changed;
}

void ProgressBarExp::setSpecificProgress(int64_t value, int64_t maximum) {
    ProgressBarH::setProgress(value, maximum);
    m_isLevelUp = false;
    m_phase = GROWING;
    m_width = m_target = getWidthOfProgress();
    listenToUpdates(false);
}

void ProgressBarExp::render(const Point& origin, int state) {
    IWindow::render(origin, state);
    renderFill(origin, m_width, state);
}

void ProgressBarExp::listenToUpdates(bool on) {
    auto* system = UiSystem::getInstance();
    if (on) {
        system->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &ProgressBarExp::onUpdate);
    } else {
        system->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &ProgressBarExp::onUpdate);
    }
}

void ProgressBarExp::onUpdate(SystemEvent& event) {
    constexpr float DRAIN_FACTOR = 2.5f;
    if (m_phase == DRAINING) {
        m_width = std::max(m_width - event.value * m_speed * DRAIN_FACTOR, 0.0f);
        if (m_width > 0) return;
        m_phase = GROWING;
        m_isLevelUp = false;
        // The target is read afresh, since setProgress leaves it alone during a level-up.
        m_target = getWidthOfProgress();
    } else {
        m_width = std::min(m_width + event.value * m_speed, m_target);
    }
    // With no progress in the new level the target is zero, and the bar stops right after
    // draining.
    if (m_width < m_target) return;
    if (m_isLevelUp) {
        m_phase = DRAINING;
    } else {
        listenToUpdates(false);
    }
}
