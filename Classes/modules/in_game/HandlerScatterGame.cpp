#include "modules/in_game/HandlerScatterGame.h"

#include "utils/OnlyOne.h"

HandlerScatterGame* HandlerScatterGame::getInstance() { return onlyOne<HandlerScatterGame>(); }

bool HandlerScatterGame::initialize() { return true; }

bool HandlerScatterGame::reset() {
    m_netState = NS_IDLE;
    m_gameAvailable = m_hasResult = m_claimed = false;
    m_themeId = m_spinCount = 0;
    m_bet = 0;
    m_spinResult = {};
    return true;
}
