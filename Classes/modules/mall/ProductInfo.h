/*
 * Wraps one record of the shop with the moment it was taken over, so that relative times in it can
 * be turned into the seconds still left. Price and count are read through it because both depend
 * on whether the promotion is running.
 */
#pragma once

#include "messages/MallMessages.h"
#include "utils/Tick.h"

// A product of the boost shop. Its times count from when it is made.
class ProductInfo {
  public:
    enum CURRENCY { CURRENCY_COINS = 0, CURRENCY_CASH = 1 };
    // Filled step by step: the fields on the end keep their defaults until the promotion has
    // started, and the last two also when isEndLimited is false.
    struct PROMOTION_INFO_tag {
        bool hasPromotion = false;
        bool isStarted = false;
        int secondsToStart = 0;
        bool hasEnd = false;
        bool isEndLimited = false;
        int secondsToEnd = 0;
        bool isEnded = false;
    };

    explicit ProductInfo(const MsgMarketInfoRet::MARKET_INFO_tag& record) : m_record(record) {}
    ProductInfo(const ProductInfo&) = default;
    ProductInfo& operator=(const ProductInfo&) = default;
    virtual ~ProductInfo() = default;

    const MsgMarketInfoRet::MARKET_INFO_tag& getRecord() const { return m_record; }
    bool isOnSale() const;
    bool willBeOffSale(int& secondsLeft) const;
    bool isOnPromotion() const;
    void getPromotionInfo(PROMOTION_INFO_tag& info) const;
    // As of now.
    int64_t getPrice() const { return isOnPromotion() ? m_record.promotionPrice : m_record.price; }
    int64_t getCount() const;

  private:
    int getSecondsLeft(int seconds) const;

    MsgMarketInfoRet::MARKET_INFO_tag m_record;
    Tick m_sinceReceived;
};
