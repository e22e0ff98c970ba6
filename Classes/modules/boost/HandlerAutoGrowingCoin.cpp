/*
 * Keeps the last step of the coin refill and tells listeners when it changes. Each message
 * replaces the whole step and restarts the clock that getRemainSec counts from.
 */
#include "modules/boost/HandlerAutoGrowingCoin.h"

#include "modules/in_game/timeline/HeldCoins.h"
#include "utils/OnlyOne.h"
#include "utils/SecondsLeft.h"

HandlerAutoGrowingCoin* HandlerAutoGrowingCoin::getInstance() { return onlyOne<HandlerAutoGrowingCoin>(); }

bool HandlerAutoGrowingCoin::initialize() {
    subscribe(&HandlerAutoGrowingCoin::initCoinAutoRecover);
    subscribe(&HandlerAutoGrowingCoin::notifyCoinAutoRecover);
    return true;
}

bool HandlerAutoGrowingCoin::reset() {
    // Cleared before the event, so listeners that read the getters find no old step.
    m_step = {};
    dispatchEvent(HandlerAutoGrowingCoinEvent(HandlerAutoGrowingCoinEvent::CLEARN_AUTO_GROW_COINS_STATE));
    return true;
}

int HandlerAutoGrowingCoin::getRemainSec() const { return getSecondsLeft(m_step.remainSeconds, m_sinceStep); }

void HandlerAutoGrowingCoin::notifyCoinAutoRecover(const MsgCoinAutoRecoverNotify& message) {
    m_step = message;
    // The seconds in the message count from its arrival; with the old clock they would seem partly
    // used up.
    m_sinceStep.reset();
    // Done before the dispatch, so the coins are already held when listeners react.
    if (message.autoRecoverCoins != 0) holdMoreCoins(message.autoRecoverCoins);
    dispatchEvent(HandlerAutoGrowingCoinEvent(HandlerAutoGrowingCoinEvent::AUTO_COIN_RECOVER_NOTIFY));
}
