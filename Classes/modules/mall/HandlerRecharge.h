#pragma once

#include "net/IMsgHandler.h"

struct HandlerRechargeEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string SPECIAL_BONUS_ORDER_INFO = "SPECIAL_BONUS_ORDER_INFO";
    inline static const std::string BANKRUPT_PROMOTION_INFO = "BANKRUPT_PROMOTION_INFO";
};

// Purchases for real money, through the host's billing. No offer is known.
class HandlerRecharge : public IMsgHandler {
  public:
    static HandlerRecharge* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool requestBilling(const std::string& productId);
    bool requestBillingBankruptPromotion(const std::string& productId) { return requestBilling(productId); }
    bool isPurchasePending() const { return m_isPurchasePending; }

    // False, with the outputs untouched, when there is no such offer.
    bool getSpecialBonus(std::string& /*productId*/, int64_t& /*coins*/, float& /*price*/) const { return false; }
    bool getBankruptPromotion(std::string& /*productId*/, int64_t& /*coins*/, float& /*price*/) const { return false; }
    bool isBankruptRecharge() const { return false; }

  private:
    bool m_isPurchasePending = false;
};
