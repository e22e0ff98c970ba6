#pragma once

#include "net/Message.h"

// To the host's billing: the player buys a product.
struct MsgBillingRequest : Message<MsgBillingRequest, 10015> {
    std::string productId;

    void body(auto& wire) { wire(productId); }
};

// The host's billing answers MsgBillingRequest, or reports on an earlier order.
struct MsgBillingResponse : Message<MsgBillingResponse, 10016> {
    // 0 success; 3 an earlier order was delivered, 4 it failed, 5 it was for the same item; 7 cancelled by the player;
    // anything else failed
    int32_t resultType = 0;
    std::string text;

    void body(auto& wire) { wire(resultType, text); }
};

// To the host's billing: restore purchases.
struct MsgRestore : Message<MsgRestore, 10033> {
    void body(auto&) {}
};

// To the host: show its offers.
struct MsgShowOffers : Message<MsgShowOffers, 10034> {
    void body(auto&) {}
};

// To the host: open its purchase page on the web.
struct MsgNativeWebRechage : Message<MsgNativeWebRechage, 10047> {
    enum PAGE_TYPE : int32_t { PT_COINS = 0, PT_GEMS = 1 };

    std::string accountId;  // in digits
    std::string userId;     // in digits
    std::string accessToken;
    std::string gameId;
    int32_t pageType = PT_COINS;

    void body(auto& wire) { wire(accountId, userId, accessToken, gameId, pageType); }
};

using HostBillingMessages =
    MessageList<MsgBillingRequest, MsgBillingResponse, MsgRestore, MsgShowOffers, MsgNativeWebRechage>;
