/*
 * Moves a window in a straight horizontal line within 0.3 seconds and swaps the two handle
 * pictures once the end is reached.
 */
#include "modules/newTournaments/room/TournamentsUIOpenOrCloseATL.h"

#include <algorithm>
#include <cmath>

#include "ui/ifPresent.h"

TimeLine* TournamentsUIOpenOrCloseATL::createATL(const INFO_tag& info, const std::string& name) {
    return new TournamentsUIOpenOrCloseATL(info, name);
}

bool TournamentsUIOpenOrCloseATL::onInternalUpdate(float dt) {
    constexpr float SECONDS = 0.3F;
    m_elapsed += dt;
    // Halfway in time, at 0.15 s, x is midway. The cap keeps a long frame from overshooting: 0.5 s
    // still gives to.x.
    const float x = std::lerp(m_info.from.x, m_info.to.x, std::min(m_elapsed / SECONDS, 1.0F));
    if (m_info.window) m_info.window->setPosition(x, m_info.from.y);
    return m_elapsed < SECONDS;
}

void TournamentsUIOpenOrCloseATL::showAt(const Point& position, bool isOpen) const {
    showIfPresent(m_info.openPicture.get(), isOpen);
    showIfPresent(m_info.closedPicture.get(), !isOpen);
    if (m_info.window) m_info.window->setPosition(position);
}
