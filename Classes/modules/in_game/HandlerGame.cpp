#include "modules/in_game/HandlerGame.h"

#include "utils/OnlyOne.h"

HandlerGame* HandlerGame::getInstance() { return onlyOne<HandlerGame>(); }

bool HandlerGame::initialize() { return true; }

bool HandlerGame::reset() {
    m_state = IDLE;
    m_spinOperateId = 0;
    return true;
}

const IconCell& HandlerGame::getIconInfo(int row, int column) const {
    static const IconCell ordinary{.extra = 0, .iconId = 1};
    size_t cell = static_cast<size_t>(row * GameDefine::COLUMNS + column);
    return cell < m_iconInfoList.size() ? m_iconInfoList[cell] : ordinary;
}

void HandlerGame::resetWildSpeciData() {
    m_wildSpeci = false;
    m_wildSpecialIconInfos.clear();
}
