#include "modules/in_game/HandlerNewRolling.h"

#include "utils/OnlyOne.h"

HandlerNewRolling* HandlerNewRolling::getInstance() { return onlyOne<HandlerNewRolling>(); }

bool HandlerNewRolling::initialize() { return true; }

bool HandlerNewRolling::reset() {
    m_strips.clear();
    m_stopPositions.clear();
    m_resultIcons.clear();
    m_curReelType = RT_MAIN;
    m_curThemeId = 0;
    m_nearWin1 = m_nearWin2 = false;
    return true;
}

bool HandlerNewRolling::getRollerIcon(RollerIcons& icons) const {
    return getRollerIconFromReelType(icons, m_curReelType);
}

bool HandlerNewRolling::getRollerIconFromReelType(RollerIcons& icons, int reelType) const {
    auto found = m_strips.find(reelType);
    if (found == m_strips.end()) return false;
    icons = found->second;
    return true;
}
