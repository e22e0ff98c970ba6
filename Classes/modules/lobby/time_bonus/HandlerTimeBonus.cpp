/*
 * Keeps the state of the lobby's time bonus and talks to the server about it. A claim or spin is
 * sent only from IDLE and moves m_state on; the matching answer renews the countdown, sets IDLE
 * again and is passed to listeners as an event. After a start or reset, nothing can be requested
 * until the wheel info has arrived.
 */
#include "modules/lobby/time_bonus/HandlerTimeBonus.h"

#include <utility>

#include "net/IMsgMgr.h"
#include "platform/IUiInterface.h"
#include "utils/OnlyOne.h"
#include "utils/SecondsLeft.h"

HandlerTimeBonus* HandlerTimeBonus::getInstance() { return onlyOne<HandlerTimeBonus>(); }

bool HandlerTimeBonus::initialize() {
    subscribe(&HandlerTimeBonus::onTimeBonusInit);
    subscribe(&HandlerTimeBonus::onTimeBonusWheelInfo);
    subscribe(&HandlerTimeBonus::onTimeBonusClaimReturn);
    subscribe(&HandlerTimeBonus::onTimeBonusWheelSpinReturn);
    return true;
}

bool HandlerTimeBonus::reset() {
    m_state = NOT_READY;
    m_isInit = false;
    return true;
}

// The server's number is never counted down itself; the time since it arrived is taken off at each
// call.
int HandlerTimeBonus::getRemainSeconds() const { return getSecondsLeft(m_remainSeconds, m_sinceReceived); }

int HandlerTimeBonus::getFortuneWheelRate(int index) const {
    return index >= 0 && index < getNumFortuneWheelRate() ? m_wheelRates[index] : 0;
}

bool HandlerTimeBonus::claimTimeBonus() { return request(MsgTimeBonusClaim(), CLAIMING); }

bool HandlerTimeBonus::spinFortuneWheel() {
    if (!request(MsgTimeBonusSpinWheel(), SPINNING)) return false;
    // Cleared only once the request is out, so the last prize can't be taken for the new one, and
    // a refused spin leaves it alone.
    m_wheelCoins = 0;
    return true;
}

bool HandlerTimeBonus::request(IMsg&& message, STATE state) {
    // Nothing is sent while another request is open, and a failed send leaves the state at IDLE,
    // so the player can try again.
    if (m_state != IDLE || !IMsgMgr::getInstance()->sendMessage(&message)) return false;
    m_state = state;
    return true;
}

// The seconds and the tick belong together and must change together. The count also selects the
// mode: with a maximum of 4, a count of 3 means the wheel is next.
void HandlerTimeBonus::setCountdown(int claimedCount, int remainSeconds) {
    m_claimedCount = claimedCount;
    m_remainSeconds = remainSeconds;
    m_sinceReceived.reset();
}

void HandlerTimeBonus::onTimeBonusInit(const MsgTimeBonusInit& message) {
    setCountdown(message.claimedCount, message.remainSeconds);
    m_maxClaimCount = message.maxClaimCount;
    m_wheelRates = message.wheelRates;
}

void HandlerTimeBonus::onTimeBonusWheelInfo(const MsgTimeBonusWheelInfo& message) {
    m_bonusCoins = message.bonusCoins;
    if (m_state == NOT_READY) m_state = IDLE;  // a new level tells it too, also while a claim is on its way
    const bool wasInit = std::exchange(m_isInit, true);
    dispatchEvent(
        HandlerTimeBonusEvent(wasInit ? HandlerTimeBonusEvent::BONUS_UPDATE : HandlerTimeBonusEvent::BONUS_INIT));
}

// Support knows these two boxes by their line numbers, which therefore stay.
void HandlerTimeBonus::onTimeBonusClaimReturn(const MsgTimeBonusClaimReturn& message) {
    if (m_state != CLAIMING) showAssertError(__FILE__, __func__, 130);
    setCountdown(message.claimedCount, message.remainSeconds);
    // Set before the event goes out, so that a listener can already send the next request from its
    // handler.
    m_state = IDLE;
    HandlerTimeBonusEvent event(HandlerTimeBonusEvent::BONUS_CLAIM_RETURN);
    event.claim = &message;
    dispatchEvent(event);
}

void HandlerTimeBonus::onTimeBonusWheelSpinReturn(const MsgTimeBonusSpinWheelReturn& message) {
    if (m_state != SPINNING) showAssertError(__FILE__, __func__, 145);
    setCountdown(message.claimedCount, message.remainSeconds);
    m_wheelCoins = message.wheelCoins;
    m_state = IDLE;
    HandlerTimeBonusEvent event(HandlerTimeBonusEvent::BONUS_WHEEL_SPIN_RETURN);
    // Points at the message being handled, so listeners must read it during the dispatch and not
    // keep it.
    event.spin = &message;
    dispatchEvent(event);
}
