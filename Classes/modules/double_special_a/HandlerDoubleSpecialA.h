/*
 * Declares the events and the shared handler through which the game reads and plays the card
 * gamble. The request methods send to the server, the private methods ending in Ret take in its
 * answers, and the getters show what was stored last. The events carry only their id, so a
 * listener must fetch the details from the handler.
 */
#pragma once

#include "messages/CardGambleMessages.h"
#include "net/IMsgHandler.h"

struct HandlerDoubleSpecialAEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string DOUBLE_SPECIA_UPDATE = "DOUBLE_SPECIA_UPDATE";
    inline static const std::string SELECT_CARD_RET = "SELECT_CARD_RET";
    inline static const std::string CLAIM_REWARD_RET = "CLAIM_REWARD_RET";
    inline static const std::string RETRY_RET = "RETRY_RET";
};

// The card gamble that the server offers after a win, and its last answers.
class HandlerDoubleSpecialA : public IMsgHandler {
  public:
    static HandlerDoubleSpecialA* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;
    void resetState();

    bool selectCard(MsgStartDoubleSpecialA::SELECT_TYPE type);
    bool claimRewards();
    bool retry();

    // Only the value 1 counts as an open offer.
    bool isAvailable() const { return m_offer.available == 1; }
    int getGameId() const { return m_offer.gameId; }
    int64_t getBaseCoins() const { return m_offer.baseCoins; }  // the win that it starts from
    int getRetryGems() const { return m_offer.retryGems; }
    // The answers are returned by reference: the next answer of that kind or a reset changes what
    // the caller sees, so copy what must last.
    const MsgStartDoubleSpecialARet& getGuessAnswer() const { return m_guess; }
    const MsgRetryDoubleSpecialARet& getRetryAnswer() const { return m_retry; }
    const MsgClaimDoubleSpecialARet& getClaimAnswer() const { return m_claim; }

  private:
    void onUpdateDoubleSpecialA(const MsgDoubleSpecailA& message);
    void onSelectCardRet(const MsgStartDoubleSpecialARet& message);
    void onClaimRewardsRet(const MsgClaimDoubleSpecialARet& message);
    void onRetryRet(const MsgRetryDoubleSpecialARet& message);
    void onLeaveTheme() { resetState(); }
    void onLeaveVikingTheme() { resetState(); }

    MsgDoubleSpecailA m_offer;
    MsgStartDoubleSpecialARet m_guess;
    MsgRetryDoubleSpecialARet m_retry;
    MsgClaimDoubleSpecialARet m_claim;
};
