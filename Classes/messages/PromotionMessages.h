#pragma once

#include "net/Message.h"

// The player opens the window with the studio's other games.
struct MsgOpenPushWindow : Message<MsgOpenPushWindow, 1228> {
    void body(auto&) {}
};

// From the server: whether the promotion may show itself.
struct MsgQvaPushInfo : Message<MsgQvaPushInfo, 1229> {
    int8_t pushValue = 0;
    bool showPush = false;
    uint8_t pushState = 0;

    void body(auto& wire) { wire(pushValue, showPush, pushState); }
};

// From the server: the games whose reward the player has had.
struct MsgQvaPushAwardInfo : Message<MsgQvaPushAwardInfo, 1230> {
    std::vector<uint8_t> awardEntries;

    void body(auto& wire) { wire(list<uint8_t>(awardEntries)); }
};

// Claims the reward for one of the games.
struct MsgGiveQvaPushReward : Message<MsgGiveQvaPushReward, 1231> {
    int32_t entryId = 0;

    void body(auto& wire) { wire(entryId); }
};

// Answers MsgGiveQvaPushReward.
struct MsgGiveQvaPushRewardRet : Message<MsgGiveQvaPushRewardRet, 1232> {
    int8_t result = 0;  // 0 success
    uint8_t entryId = 0;
    int64_t coins = 0;

    void body(auto& wire) { wire(result, entryId, coins); }
};

using PromotionMessages =
    MessageList<MsgOpenPushWindow, MsgQvaPushInfo, MsgQvaPushAwardInfo, MsgGiveQvaPushReward, MsgGiveQvaPushRewardRet>;
