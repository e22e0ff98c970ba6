#include "modules/boost/HandlerAutoGrowingCoin.h"

#include <algorithm>

#include "modules/in_game/timeline/HeldCoins.h"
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
    return std::max(std::max(m_step.remainSeconds, 0) - static_cast<int>(m_sinceStep.getPassedSeconds()), 0);
}

void HandlerAutoGrowingCoin::notifyCoinAutoRecover(const MsgCoinAutoRecoverNotify& message) {
    m_step = message;
    m_sinceStep.reset();
    if (message.autoRecoverCoins != 0) holdMoreCoins(message.autoRecoverCoins);
    dispatchEvent(HandlerAutoGrowingCoinEvent(HandlerAutoGrowingCoinEvent::AUTO_COIN_RECOVER_NOTIFY));
}
