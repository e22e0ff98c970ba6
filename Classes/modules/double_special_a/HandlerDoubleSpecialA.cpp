/*
 * Keeps the client's state of the card gamble and its link to the server. Requests go out with the
 * game id of the stored offer; each answer comes back through a subscribed method, which stores it
 * first and then raises an event that holds no data. Listeners read the details through the
 * getters. Leaving the theme or the Viking game wipes everything.
 */
#include "modules/double_special_a/HandlerDoubleSpecialA.h"

#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "utils/OnlyOne.h"

HandlerDoubleSpecialA* HandlerDoubleSpecialA::getInstance() { return onlyOne<HandlerDoubleSpecialA>(); }

bool HandlerDoubleSpecialA::initialize() {
    subscribe(&HandlerDoubleSpecialA::onUpdateDoubleSpecialA);
    subscribe(&HandlerDoubleSpecialA::onSelectCardRet);
    subscribe(&HandlerDoubleSpecialA::onClaimRewardsRet);
    subscribe(&HandlerDoubleSpecialA::onRetryRet);
    HandlerTheme::getInstance()->registerEvent(HandlerThemeEvent::LEAVE_THE_THEME, this,
                                               &HandlerDoubleSpecialA::onLeaveTheme);
    HandlerViking::getInstance()->registerEvent(HandlerVikingEvent::LEAVE_VIKING_GAME, this,
                                                &HandlerDoubleSpecialA::onLeaveVikingTheme);
    return true;
}

bool HandlerDoubleSpecialA::reset() {
    resetState();
    return true;
}

// Puts all four messages back to their defaults, so neither an old offer nor an old answer can be
// read in the next game.
void HandlerDoubleSpecialA::resetState() {
    m_offer = {};
    m_guess = {};
    m_retry = {};
    m_claim = {};
}

// True means only that the request was handed over for sending; the outcome comes later through
// onSelectCardRet. The game id is that of the stored offer, so call this before a reset clears it.
bool HandlerDoubleSpecialA::selectCard(MsgStartDoubleSpecialA::SELECT_TYPE type) {
    MsgStartDoubleSpecialA request;
    request.gameId = m_offer.gameId;
    request.selectType = type;
    IMsgMgr::getInstance()->sendMessage(&request);
    return true;
}

bool HandlerDoubleSpecialA::claimRewards() {
    MsgClaimDoubleSpecialA request;
    request.gameId = m_offer.gameId;
    IMsgMgr::getInstance()->sendMessage(&request);
    return true;
}

bool HandlerDoubleSpecialA::retry() {
    MsgRetryDoubleSpecialA request;
    request.gameId = m_offer.gameId;
    IMsgMgr::getInstance()->sendMessage(&request);
    return true;
}

void HandlerDoubleSpecialA::onUpdateDoubleSpecialA(const MsgDoubleSpecailA& message) {
    m_offer = message;
    dispatchEvent(HandlerDoubleSpecialAEvent(HandlerDoubleSpecialAEvent::DOUBLE_SPECIA_UPDATE));
}

void HandlerDoubleSpecialA::onSelectCardRet(const MsgStartDoubleSpecialARet& message) {
    m_guess = message;
    // The answer carries its own retry price. Copied into the offer before the event goes out, it
    // is what getRetryGems returns to the listeners.
    m_offer.retryGems = message.retryGems;
    dispatchEvent(HandlerDoubleSpecialAEvent(HandlerDoubleSpecialAEvent::SELECT_CARD_RET));
}

// The coins come with the server's next word on the role.
void HandlerDoubleSpecialA::onClaimRewardsRet(const MsgClaimDoubleSpecialARet& message) {
    m_claim = message;
    dispatchEvent(HandlerDoubleSpecialAEvent(HandlerDoubleSpecialAEvent::CLAIM_REWARD_RET));
}

void HandlerDoubleSpecialA::onRetryRet(const MsgRetryDoubleSpecialARet& message) {
    m_retry = message;
    dispatchEvent(HandlerDoubleSpecialAEvent(HandlerDoubleSpecialAEvent::RETRY_RET));
}
