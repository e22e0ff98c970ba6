#include "modules/daily_pvp/HandlerDailyPvp.h"

#include <algorithm>

#include "utils/OnlyOne.h"

HandlerDailyPvp* HandlerDailyPvp::getInstance() { return onlyOne<HandlerDailyPvp>(); }

bool HandlerDailyPvp::initialize() { return true; }

bool HandlerDailyPvp::reset() {
    m_isNoticeShown = false;
    dispatchEvent(HandlerDailyPvpEvent(HandlerDailyPvpEvent::DAILY_PVP_RESET));
    return true;
}

int64_t HandlerDailyPvp::getBetCoins(int index) const {
    return index >= 0 && index < getNumBetIndex() ? m_bets[index] : 0;
}

int HandlerDailyPvp::getDefaultBetIndex() const {
    auto found = std::find(m_bets.begin(), m_bets.end(), m_defaultBet);
    return found == m_bets.end() ? 0 : static_cast<int>(found - m_bets.begin());
}

void HandlerDailyPvp::decAddCoinsForDisplay(int64_t points) {
    m_pointsToDisplay = std::max<int64_t>(m_pointsToDisplay - points, 0);
}

void HandlerDailyPvp::updateDialyPvpPoinsPlay() {
    dispatchEvent(HandlerDailyPvpEvent(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_DISPLAY_POINTS));
}
