#pragma once

#include "net/Message.h"

// The state of an offer, everywhere in this family: 0 open, 1 done, 2 its reward can be claimed.

// The player claims an offer.
struct MsgEarnCoinsReq : Message<MsgEarnCoinsReq, 1060> {
    int8_t offerType = 0;

    void body(auto& wire) { wire(offerType); }
};

// From the server when an offer has paid, also as the answer to MsgEarnCoinsReq.
struct MsgEarnCoinsNotify : Message<MsgEarnCoinsNotify, 1061> {
    int8_t offerType = 0;
    int64_t awardCoins = 0;  // just paid
    int8_t state = 0;
    uint8_t targetValue = 0;  // for the offer's title: a level, a theme
    int64_t offerCoins = 0;   // what the offer pays now

    void body(auto& wire) { wire(offerType, reserved<1>(), awardCoins, state, targetValue, offerCoins); }
};

// The player collects a gift.
struct MsgCollectGiftsReq : Message<MsgCollectGiftsReq, 1065> {
    int8_t giftType = 0;
    int64_t giftId = 0;

    void body(auto& wire) { wire(giftType, giftId); }
};

// Answers MsgCollectGiftsReq.
struct MsgCollectGiftsReturn : Message<MsgCollectGiftsReturn, 1066> {
    int8_t giftType = 0;
    int64_t giftId = 0;
    int8_t collected = 0;  // 0: it still can be
    int64_t coins = 0;

    void body(auto& wire) { wire(giftType, giftId, collected, coins); }
};

struct FreeGiftsDefine {
    struct GIFTS_INFO_Tag {
        int8_t giftType = 0;
        int64_t giftId = 0;
        int8_t collected = 0;
        int64_t coins = 0;

        void body(auto& wire) { wire(giftType, giftId, collected, coins); }
    };
};

// From the server: the gifts to collect.
struct MsgCollectGiftsInit : Message<MsgCollectGiftsInit, 1067> {
    std::vector<FreeGiftsDefine::GIFTS_INFO_Tag> gifts;

    void body(auto& wire) { wire(list<uint8_t>(gifts)); }
};

// From the server when gifts change.
struct MsgCollectGiftsUpdate : Message<MsgCollectGiftsUpdate, 1068> {
    std::vector<FreeGiftsDefine::GIFTS_INFO_Tag> gifts;

    void body(auto& wire) { wire(list<uint8_t>(gifts)); }
};

// Asks how an offer stands.
struct MsgEarnCoinsStateReq : Message<MsgEarnCoinsStateReq, 1089> {
    int8_t offerType = 0;

    void body(auto& wire) { wire(offerType); }
};

// Answers MsgEarnCoinsStateReq.
struct MsgEarnCoinsStateAck : Message<MsgEarnCoinsStateAck, 1090> {
    int8_t offerType = 0;
    int8_t state = 0;

    void body(auto& wire) { wire(offerType, state); }
};

// From the server after the login: the offers.
struct MsgEarnCoinsInit : Message<MsgEarnCoinsInit, 1103> {
    struct EARN_COIN_ORDER_INFO_tag {
        uint8_t offerType = 0;
        uint8_t state = 0;
        uint8_t targetValue = 0;
        int64_t offerCoins = 0;

        void body(auto& wire) { wire(offerType, state, targetValue, offerCoins); }
    };

    std::vector<EARN_COIN_ORDER_INFO_tag> offers;

    void body(auto& wire) { wire(list<uint8_t>(offers)); }
};

// From the server: the tasks.
struct MsgTaskInfo : Message<MsgTaskInfo, 1137> {
    struct TASK_INFO_tag {
        int32_t taskType = 0;
        int32_t taskId = 0;
        int32_t progress = 0;
        int32_t param = 0;  // for the task's title: a theme, a number
        int32_t target = 0;
        int32_t rewardItemId = 0;
        int64_t rewardCount = 0;  // pieces of the item
        uint8_t state = 0;

        void body(auto& wire) { wire(taskType, taskId, progress, param, target, rewardItemId, rewardCount, state); }
    };

    std::vector<TASK_INFO_tag> tasks;

    void body(auto& wire) { wire(list<uint8_t>(tasks)); }
};

// From the server when a task moves on.
struct MsgSycTaskData : Message<MsgSycTaskData, 1138> {
    int32_t taskId = 0;
    int32_t progress = 0;
    uint8_t state = 0;

    void body(auto& wire) { wire(taskId, progress, state); }
};

// The player claims the reward of a task.
struct MsgGiveTask : Message<MsgGiveTask, 1139> {
    int32_t taskId = 0;

    void body(auto& wire) { wire(taskId); }
};

// Answers MsgGiveTask.
struct MsgGiveTaskRet : Message<MsgGiveTaskRet, 1140> {
    int8_t result = 0;  // 0 success
    int32_t taskId = 0;
    int32_t taskValue = 0;
    int64_t rewardCoins = 0;

    void body(auto& wire) { wire(result, taskId, taskValue, rewardCoins); }
};

using EarnCoinsMessages =
    MessageList<MsgEarnCoinsReq, MsgEarnCoinsNotify, MsgCollectGiftsReq, MsgCollectGiftsReturn, MsgCollectGiftsInit,
                MsgCollectGiftsUpdate, MsgEarnCoinsStateReq, MsgEarnCoinsStateAck, MsgEarnCoinsInit, MsgTaskInfo,
                MsgSycTaskData, MsgGiveTask, MsgGiveTaskRet>;
