#include "modules/boost/HandlerAutoGrowingCoin.h"

#include <algorithm>

#include "modules/role/HandlerRole.h"
#include "utils/OnlyOne.h"

HandlerAutoGrowingCoin* HandlerAutoGrowingCoin::getInstance() { return onlyOne<HandlerAutoGrowingCoin>(); }

bool HandlerAutoGrowingCoin::initialize() {
    subscribe(&HandlerAutoGrowingCoin::initCoinAutoRecover);
    subscribe(&HandlerAutoGrowingCoin::notifyCoinAutoRecover);
    return true;
}

bool HandlerAutoGrowingCoin::reset() {
    m_step = {};
    dispatchEvent(HandlerAutoGrowingCoinEvent(HandlerAutoGrowingCoinEvent::CLEARN_AUTO_GROW_COINS_STATE));
    return true;
}

int HandlerAutoGrowingCoin::getRemainSec() const {
    return std::max(m_step.remainSeconds - static_cast<int>(m_sinceStep.getPassedSeconds()), 0);
}

void HandlerAutoGrowingCoin::notifyCoinAutoRecover(const MsgCoinAutoRecoverNotify& message) {
    m_step = message;
    m_sinceStep.reset();
    // A notice without coins must not give away a win that the reels have yet to show.
    if (message.autoRecoverCoins != 0) HandlerRole::getInstance()->setAddCoinsForDisplay(message.autoRecoverCoins);
    dispatchEvent(HandlerAutoGrowingCoinEvent(HandlerAutoGrowingCoinEvent::AUTO_COIN_RECOVER_NOTIFY));
}
