#pragma once

#include "net/Message.h"

// Asks for a part of a ranking.
struct MsgQueryRankListInfo : Message<MsgQueryRankListInfo, 1028> {
    // 1 levels, 2 coins (leaderboards); experience and coins of the week 4 and 5, the hour 6 and 7, the day 8 and 9
    uint8_t rankType = 0;
    int16_t startIndex = 0;
    int16_t count = 0;

    void body(auto& wire) { wire(rankType, startIndex, count); }
};

// Answers MsgQueryRankListInfo, in one or more parts.
struct MsgRankListInfoReturn : Message<MsgRankListInfoReturn, 1029> {
    struct RANK_INFO_tag {
        uint16_t rank = 0;
        int64_t orvId = 0;
        int64_t coins = 0;
        int64_t exp = 0;  // in hundredths
        int32_t level = 0;
        int32_t rankValue = 0;
        std::string name;  // of at most 31 bytes: the last of its field never counts

        void body(auto& wire) {
            wire(rank, orvId, coins, exp, level, rankValue, chars<32>(name));
            if (wire.READING) name.resize(utf8::cut(name, 31).size());
        }
    };

    uint8_t status = 0;  // 2 the last part; above 2 the request was ignored
    uint8_t rankType = 0;
    int32_t rankSize = 0;              // of the whole ranking
    std::vector<RANK_INFO_tag> ranks;  // the player's own entry comes first

    void body(auto& wire) { wire(status, rankType, rankSize, reserved<2>(), list<uint16_t>(ranks)); }
};

// Nobody takes it.
struct MsgRankListReward : Message<MsgRankListReward, 1085> {
    struct ITEM_INFO_tag {
        int8_t byte0 = 0;
        int8_t byte1 = 0;
        int32_t itemId = 0;
        int32_t amount = 0;

        void body(auto& wire) { wire(byte0, byte1, itemId, amount); }
    };

    std::vector<ITEM_INFO_tag> rewards;

    void body(auto& wire) { wire(list<uint8_t>(rewards)); }
};

// Nobody takes it.
struct MsgRewardNotify : Message<MsgRewardNotify, 1086> {
    int8_t rewardType = 0;
    int32_t value1 = 0;
    int32_t value2 = 0;

    void body(auto& wire) { wire(rewardType, value1, value2); }
};

// From the server: when the ranking challenges end.
struct MsgRewardCycle : Message<MsgRewardCycle, 1087> {
    int32_t weeklyEndTime = 0;    // server time in seconds
    int32_t dailyEndSeconds = 0;  // from arrival on
    int32_t hourlyEndSeconds = 0;

    void body(auto& wire) { wire(reserved<4>(), weeklyEndTime, reserved<4>(), dailyEndSeconds, hourlyEndSeconds); }
};

// From the server: what a ranking challenge pays. A long list comes in several messages.
struct MsgNewRankLrewardConfig : Message<MsgNewRankLrewardConfig, 1183> {
    struct NEW_RANKREWARD_CONFIG_tag {
        uint8_t rankTo = 0;  // the step begins behind the one before
        int32_t itemId = 0;
        int32_t itemCount = 0;

        void body(auto& wire) { wire(rankTo, reserved<1>(), itemId, itemCount); }
    };

    std::vector<NEW_RANKREWARD_CONFIG_tag> rules;  // in rank order
    int32_t rankType = 0;                          // as in MsgQueryRankListInfo

    void body(auto& wire) { wire(list<uint8_t>(rules), rankType); }
};

// From the server: what the player has won in ranking challenges.
struct MsgGiveReward : Message<MsgGiveReward, 1184> {
    struct RANK_REWARD_INFO_tag {
        int32_t rankType = 0;
        int32_t rank = 0;
        int32_t itemId = 0;
        int32_t itemCount = 0;

        void body(auto& wire) { wire(rankType, rank, itemId, itemCount); }
    };

    int32_t result = 0;       // only 1 brings rewards
    int32_t rewardCount = 0;  // travels alone with any other result
    std::vector<RANK_REWARD_INFO_tag> rewards;

    void body(auto& wire) {
        wire(result);
        if (result == 1) {
            wire(list<int32_t>(rewards));
            rewardCount = static_cast<int32_t>(rewards.size());
        } else {
            wire(rewardCount);
        }
    }
};

// The player closes the box that showed a MsgGiveReward.
struct MsgGiveRewardRequest : Message<MsgGiveRewardRequest, 1185> {
    int32_t requestValue = 1;

    void body(auto& wire) { wire(requestValue); }
};

using RankMessages = MessageList<MsgQueryRankListInfo, MsgRankListInfoReturn, MsgRankListReward, MsgRewardNotify,
                                 MsgRewardCycle, MsgNewRankLrewardConfig, MsgGiveReward, MsgGiveRewardRequest>;
