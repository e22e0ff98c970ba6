#pragma once

#include "net/Message.h"

// Nobody takes it; MsgDailyGiftInitEx came in its place.
struct MsgDailyGiftInit : Message<MsgDailyGiftInit, 1069> {
    struct _ST_GIFT_INFO {
        int32_t itemId = 0;
        int32_t amount = 0;

        void body(auto& wire) { wire(itemId, amount); }
    };
    struct _ST_DAILY_GIFT {
        uint8_t day = 0;
        std::vector<_ST_GIFT_INFO> gifts;

        void body(auto& wire) { wire(day, list<uint8_t>(gifts)); }
    };

    int8_t claimedToday = 0;
    std::vector<_ST_DAILY_GIFT> days;

    void body(auto& wire) { wire(claimedToday, list<uint8_t>(days)); }
};

// The player claims the daily gift.
struct MsgGiftReq : Message<MsgGiftReq, 1093> {
    int8_t giftKind = 1;

    void body(auto& wire) { wire(giftKind); }
};

// Answers MsgGiftReq.
struct MsgGiftAck : Message<MsgGiftAck, 1094> {
    int8_t result = 0;  // 0 claimed

    void body(auto& wire) { wire(result); }
};

// From the server after the login: the gifts of the seven-day cycle.
struct MsgDailyGiftInitEx : Message<MsgDailyGiftInitEx, 1130> {
    using _ST_GIFT_INFO = MsgDailyGiftInit::_ST_GIFT_INFO;
    using _ST_DAILY_GIFT = MsgDailyGiftInit::_ST_DAILY_GIFT;

    int8_t claimedToday = 0;
    int8_t loginDay = 0;  // in the cycle
    std::vector<_ST_DAILY_GIFT> days;

    static Rtti* __RttiData() {
        static Rtti rtti("MSG_DAILYGIFT_INIT_EX", IMsg::__RttiData());
        return &rtti;
    }
    Rtti* getRtti() const override { return __RttiData(); }

    void body(auto& wire) { wire(claimedToday, loginDay, list<uint8_t>(days)); }
};

// From the server: a push reward.
struct MsgNotifyPushRewardInfo : Message<MsgNotifyPushRewardInfo, 1167> {
    int8_t rewardType = 0;
    int32_t rewardValue = 0;
    int64_t rewardCoins = 0;

    void body(auto& wire) { wire(rewardType, rewardValue, rewardCoins); }
};

// The player closes the box that showed a MsgNotifyPushRewardInfo; its values go back.
struct MsgGivePushRewardInfo : Message<MsgGivePushRewardInfo, 1171> {
    int8_t rewardType = 0;
    int32_t rewardValue = 0;
    int64_t rewardCoins = 0;

    void body(auto& wire) { wire(rewardType, rewardValue, rewardCoins); }
};

// Answers MsgGivePushRewardInfo.
struct MsgGivePushRewardInfoRet : Message<MsgGivePushRewardInfoRet, 1172> {
    int8_t result = 0;  // 0 success

    void body(auto& wire) { wire(result); }
};

// From the server: what a new player gets for logging in on a platform.
struct MsgLoginTypeGift : Message<MsgLoginTypeGift, 1257> {
    int32_t loginType = 0;  // LOGIN_PLATFORM
    int64_t giftCoins = 0;

    void body(auto& wire) { wire(loginType, giftCoins); }
};

// The player takes the gift of a MsgLoginTypeGift.
struct MsgGiveTypeGift : Message<MsgGiveTypeGift, 1258> {
    int32_t loginType = 0;

    void body(auto& wire) { wire(loginType); }
};

// Answers MsgGiveTypeGift.
struct MsgGiveTypeGiftRet : Message<MsgGiveTypeGiftRet, 1259> {
    int32_t result = 0;  // 0 success
    int32_t loginType = 0;
    int64_t giftCoins = 0;

    void body(auto& wire) { wire(result, loginType, giftCoins); }
};

using GiftMessages =
    MessageList<MsgDailyGiftInit, MsgGiftReq, MsgGiftAck, MsgDailyGiftInitEx, MsgNotifyPushRewardInfo,
                MsgGivePushRewardInfo, MsgGivePushRewardInfoRet, MsgLoginTypeGift, MsgGiveTypeGift, MsgGiveTypeGiftRet>;
