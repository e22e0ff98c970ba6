#pragma once

#include "net/Message.h"

// From the server when a purchase, or a present of coins or gems, has been credited.
struct MsgChargeNotify : Message<MsgChargeNotify, 1062> {
    int64_t coins = 0;
    int32_t chargeType = 0;  // 57 a purchase
    int32_t gems = 0;

    void body(auto& wire) { wire(coins, chargeType, gems); }
};

// From the server: the gift for the first purchase.
struct MsgChargeGiftInit : Message<MsgChargeGiftInit, 1076> {
    struct FIRST_RECHARGE_AWARD_INFO_Tag {
        int32_t itemId = 0;
        int32_t amount = 0;

        void body(auto& wire) { wire(itemId, amount); }
    };

    int8_t giftState = 0;  // 0 nothing bought yet, 1 to be received, 2 received
    std::vector<FIRST_RECHARGE_AWARD_INFO_Tag> awards;

    void body(auto& wire) { wire(giftState, list<uint8_t>(awards)); }
};

// The player receives the gift for the first purchase.
struct MsgChargeGiftReq : Message<MsgChargeGiftReq, 1077> {
    void body(auto&) {}
};

// Answers MsgChargeGiftReq.
struct MsgChargeGiftAck : Message<MsgChargeGiftAck, 1078> {
    int8_t result = 0;  // 0 received

    void body(auto& wire) { wire(result); }
};

// From the server: a special offer begins or ends.
struct MsgChargePromotion : Message<MsgChargePromotion, 1102> {
    int32_t remainSeconds = 0;  // 0 or less: it is over

    void body(auto& wire) { wire(remainSeconds); }
};

// Asks for the boosts on sale.
struct MsgRequestMarketInfo : Message<MsgRequestMarketInfo, 1142> {
    void body(auto&) {}
};

// Answers MsgRequestMarketInfo, in one or more messages.
struct MsgMarketInfoRet : Message<MsgMarketInfoRet, 1143> {
    enum HOT_TYPE : uint8_t { HT_HOT = 1 };  // 2 to 6 only choose another flag for the entry

    struct MARKET_INFO_tag {
        int32_t productId = 0;
        int32_t itemId = 0;
        int32_t itemCount = 0;
        int8_t currency = 0;  // 0 coins, anything else gems
        int64_t price = 0;
        int64_t promotionPrice = 0;
        int32_t promotionExtraCount = 0;
        uint8_t hotType = 0;  // HOT_TYPE
        // Seconds from arrival on.
        int32_t offSaleSeconds = 0;         // 0 never
        int32_t promotionStartSeconds = 0;  // 0 it runs, -1 there is none
        int32_t promotionEndSeconds = 0;    // 0 or -1 never

        void body(auto& wire) {
            wire(productId, itemId, itemCount, currency, price, promotionPrice, promotionExtraCount, hotType,
                 offSaleSeconds, promotionStartSeconds, promotionEndSeconds);
        }
    };

    int8_t isLast = 1;  // 1 completes the list
    std::vector<MARKET_INFO_tag> products;

    void body(auto& wire) { wire(isLast, list<int32_t>(products)); }
};

// The player buys a boost.
struct MsgRequestBuy : Message<MsgRequestBuy, 1144> {
    int32_t productId = 0;

    void body(auto& wire) { wire(productId); }
};

// Answers MsgRequestBuy.
struct MsgRequestBuyRet : Message<MsgRequestBuyRet, 1145> {
    int8_t result = 4;  // 0 bought, 1 no longer on sale, 2 too few coins, 3 too few gems, anything else failed
    int32_t itemId = 0;
    int32_t boughtCount = 0;
    int32_t buyValue3 = 0;
    int32_t buyValue4 = 0;

    void body(auto& wire) { wire(result, itemId, boughtCount, buyValue3, buyValue4); }
};

using MallMessages =
    MessageList<MsgChargeNotify, MsgChargeGiftInit, MsgChargeGiftReq, MsgChargeGiftAck, MsgChargePromotion,
                MsgRequestMarketInfo, MsgMarketInfoRet, MsgRequestBuy, MsgRequestBuyRet>;
