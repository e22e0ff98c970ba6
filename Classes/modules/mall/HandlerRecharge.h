#pragma once

#include <vector>

#include "net/IMsgHandler.h"

class JsonValue;
class LoadDataEvent;
struct MsgBillingResponse;

struct HandlerRechargeEvent : IEvent {
    using IEvent::IEvent;
    int resultType = 0;  // with BILLING_RESPONSE, like the text
    std::string text;
    int restoreState = 0;  // with UPDATE_RESTORE_STATE

    inline static const std::string BILLING_RESPONSE = "BILLING_RESPONSE";
    inline static const std::string RECEIVE_RECHARGE_ORDER_INFO = "RECEIVE_RECHARGE_ORDER_INFO";
    inline static const std::string SPECIAL_BONUS_ORDER_INFO = "SPECIAL_BONUS_ORDER_INFO";
    inline static const std::string BANKRUPT_PROMOTION_INFO = "BANKRUPT_PROMOTION_INFO";
    inline static const std::string UPDATE_RESTORE_STATE = "UPDATE_RESTORE_STATE";
};

// A pack that brings more to a player who has run out of coins.
struct BANKRUPT_PROMOTION_tag {
    uint32_t starRank = 0;
    std::string productId;
    int64_t rate = 0;  // in ten-thousandths
};

// Purchases for real money: the packs and the offers on them, and the host's billing. The game server credits what is
// bought. Every load ends with its event, also one that failed.
class HandlerRecharge : public IMsgHandler {
  public:
    inline static const std::string PC_TYPE_CASH = "1";
    inline static const std::string PC_TYPE_COIN = "2";

    struct RECHARGE_ORDER_INFO_tag {
        std::string productId;
        std::string name;
        int64_t points = 0;  // coins or gems
        std::string type;
        std::string flag;
        int creditRate = 0;  // star points
        float price = 0;     // in dollars
        std::string priceTable;
        std::string memo;
        int freePoints = 0;
        std::string selected;

        std::string getBonusText() const;  // "50%"; empty without a bonus
        int getBonusPercent() const;
        // For this player, by his star rank: without and with the bonus.
        int64_t getBaseAmount() const;
        int64_t getTotalAmount() const;
    };
    struct PROMOTION_INFO_tag {
        std::string id;
        std::string gameId;
        std::string productId;  // "0" every pack
        int64_t start = 0;      // seconds since 1970
        int64_t end = 0;
        std::string target;  // "0" everybody, "1" who has bought before, "2" who has not
        std::string items;   // "15:2,17:3"
        int64_t coins = 0;
        int64_t gems = 0;
    };
    using Packs = std::vector<RECHARGE_ORDER_INFO_tag>;

    static HandlerRecharge* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // Each is ignored while it loads. An offer needs the packs, so its event waits for them.
    void loadProductionList();
    void loadSpecialBonus();
    void loadBankrupcyprotectpPromotion();
    void getRestoreState();

    const Packs& getRechargeOrderInfo() const { return m_packs; }
    Packs getRechargeOrderInfoByPcType(const std::string& type) const;
    int getSelectedOrderIndex() const;  // −1 when none is, like the next
    int getSelectedOrderIndexByPcType(const std::string& type) const;

    const std::vector<PROMOTION_INFO_tag>& getPromotionInfo() const { return m_promotions; }
    // What the promotions that run give with a pack.
    int64_t getPromotionFreeCash(const std::string& productId) const;
    int64_t getPromotion2xBuffMinute(const std::string& productId) const;

    // False, with the outputs untouched, when there is no such offer.
    bool getSpecialBonus(std::string& productId, int64_t& coins, float& price) const;
    bool getBankruptPromotion(std::string& productId, int64_t& coins, float& price) const;
    bool isBankruptRecharge() const { return !m_discounts.empty(); }

    // A host without billing gets its web page opened instead, as the shop does.
    bool requestBilling(const std::string& productId);
    bool requestBillingBankruptPromotion(const std::string& productId) { return requestBilling(productId); }

  private:
    void load(const std::string& url, void (HandlerRecharge::*onAnswer)(LoadDataEvent&));
    void onProductionList(LoadDataEvent& event);
    bool readPacks(const LoadDataEvent& event);
    void onPromotions(LoadDataEvent& event);
    void readPromotions(const JsonValue& answer);
    void endProductionList();
    void onSpecialBonus(LoadDataEvent& event);
    void onBankruptPromotions(LoadDataEvent& event);
    void onRestoreState(LoadDataEvent& event);
    void onBillingResponse(const MsgBillingResponse& message);

    std::vector<const PROMOTION_INFO_tag*> getRunningPromotions(const std::string& productId) const;
    bool getOffer(const std::string& packId, int64_t rate, std::string& productId, int64_t& coins, float& price) const;

    Packs m_packs;
    std::vector<PROMOTION_INFO_tag> m_promotions;
    std::string m_specialBonusProductId;
    int64_t m_specialBonusRate = 0;  // in ten-thousandths
    std::vector<BANKRUPT_PROMOTION_tag> m_discounts;
    bool m_isLoadingPacks = false;  // or their promotions
    bool m_isLoadingSpecialBonus = false;
    bool m_isLoadingDiscounts = false;
};
