#include "modules/lobby/time_bonus/HandlerTimeBonus.h"

#include "utils/OnlyOne.h"

HandlerTimeBonus* HandlerTimeBonus::getInstance() { return onlyOne<HandlerTimeBonus>(); }

bool HandlerTimeBonus::initialize() { return true; }

bool HandlerTimeBonus::reset() {
    m_state = NOT_READY;
    m_isInit = false;
    return true;
}

int HandlerTimeBonus::getRemainSeconds() const {
    return std::max(m_remainSeconds - static_cast<int>(m_sinceReceived.getPassedSeconds()), 0);
}
