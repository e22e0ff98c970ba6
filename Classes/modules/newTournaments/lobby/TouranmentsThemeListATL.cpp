/*
 * Moves the drawer's handle and clips its panel to match, then puts both handles back on their
 * resting places and shows the one for the next move.
 */
#include "modules/newTournaments/lobby/TouranmentsThemeListATL.h"

#include <algorithm>
#include <cmath>

#include "custom_controls/ClipPanel.h"

bool TouranmentsThemeListATL::onInternalUpdate(float dt) {
    constexpr float SECONDS = 0.3F;
    m_elapsed += dt;
    // Halfway, after 0.15 s, a drawer going from 150 to 350 is 250 wide. The cap at 1 keeps a late
    // frame from overshooting.
    const float x = std::lerp(m_info.from.width, m_info.to.width, std::min(m_elapsed / SECONDS, 1.0F));
    IWindow* handle = m_info.isShrinking ? m_info.shrink : m_info.stretch;
    handle->setPosition(x - m_info.shrink->getSize().width, m_info.shrinkBase.y);
    m_info.panel->setClipRect(false, {0, 0, x - 2, m_info.from.height});
    return m_elapsed < SECONDS;
}

void TouranmentsThemeListATL::onEnd() {
    showButton(!m_info.isShrinking);
    m_info.stretch->setPosition(m_info.stretchBase);
    m_info.shrink->setPosition(m_info.shrinkBase);
}

void TouranmentsThemeListATL::showButton(bool shrink) const {
    m_info.shrink->setVisible(shrink);
    m_info.stretch->setVisible(!shrink);
}
