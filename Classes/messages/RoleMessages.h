#pragma once

#include "net/Message.h"

// From the server once the login is accepted.
struct MsgInitPlayerInfo : Message<MsgInitPlayerInfo, 1007> {
    int64_t userId = 0;
    int64_t orvId = 0;
    int64_t coins = 0;
    int32_t gems = 0;
    int64_t exp = 0;
    int64_t maxExp = 0;     // where the next level begins
    int64_t preMaxExp = 0;  // where this level began
    int32_t level = 0;
    int32_t flags = 0;

    void body(auto& wire) { wire(userId, orvId, coins, gems, exp, maxExp, preMaxExp, level, flags); }
};

// From the server when coins or gems change.
struct MsgUpdatePlayerInfo : Message<MsgUpdatePlayerInfo, 1010> {
    int64_t coins = 0;
    int32_t gems = 0;

    void body(auto& wire) { wire(coins, gems); }
};

// From the server when experience or level change.
struct MsgNotifyPlayerLevelup : Message<MsgNotifyPlayerLevelup, 1011> {
    int32_t level = 0;
    int64_t exp = 0;
    int64_t maxExp = 0;
    int64_t preMaxExp = 0;
    int64_t addExp = 0;      // just gained, without the buff
    int64_t buffAddExp = 0;  // just gained through the double-experience buff

    void body(auto& wire) { wire(level, exp, maxExp, preMaxExp, addExp, buffAddExp); }
};

// Asks for the game data of another player.
struct MsgPlayerInfoRequest : Message<MsgPlayerInfoRequest, 1040> {
    int64_t orvId = 0;

    void body(auto& wire) { wire(orvId, reserved<4>()); }
};

// Answers MsgPlayerInfoRequest.
struct MsgPlayerInfoResponse : Message<MsgPlayerInfoResponse, 1041> {
    int64_t orvId = 0;
    uint8_t found = 0;  // 1 known; 0 ends the body
    int32_t level = 0;
    int64_t coins = 0;

    void body(auto& wire) {
        wire(orvId, reserved<4>(), found);
        if (found != 0) wire(level, coins);
    }
};

// From the server after the login: what the level information shows.
struct MsgRewardBetInfo : Message<MsgRewardBetInfo, 1063> {
    int64_t maxBet = 0;
    int64_t specialBonus = 0;
    int64_t megaBonusUpto = 0;
    int64_t levelupReward = 0;

    void body(auto& wire) { wire(maxBet, specialBonus, megaBonusUpto, levelupReward); }
};

// From the server: amounts by kind of reward.
struct MsgGameRewardNotify : Message<MsgGameRewardNotify, 1091> {
    struct REWARD_INFO_tag {
        uint32_t value1 = 0;
        uint32_t value2 = 0;

        void body(auto& wire) { wire(value1, value2); }
    };

    int8_t rewardType = 0;
    std::vector<REWARD_INFO_tag> rewards;

    void body(auto& wire) { wire(rewardType, list<uint8_t>(rewards)); }
};

// From the server after a level-up: what the level-up box shows.
struct MsgLevelupRewardInfo : Message<MsgLevelupRewardInfo, 1092> {
    struct LEVELUP_REWARD_ITEM_INFO_tag {
        int32_t itemId = 0;
        int32_t amount = 0;

        void body(auto& wire) { wire(itemId, amount); }
    };

    int64_t award1 = 0;  // the second to fourth card; 0 hides it
    int64_t award2 = 0;
    int64_t award3 = 0;
    int8_t unlockThemeId = 0;  // 0 for none
    std::vector<LEVELUP_REWARD_ITEM_INFO_tag> items;

    void body(auto& wire) { wire(award1, award2, award3, unlockThemeId, list<uint8_t>(items)); }
};

// From the server: the player has bought something.
struct MsgNotifyRechargePlayer : Message<MsgNotifyRechargePlayer, 1148> {
    void body(auto&) {}
};

using RoleMessages = MessageList<MsgInitPlayerInfo, MsgUpdatePlayerInfo, MsgNotifyPlayerLevelup, MsgPlayerInfoRequest,
                                 MsgPlayerInfoResponse, MsgRewardBetInfo, MsgGameRewardNotify, MsgLevelupRewardInfo,
                                 MsgNotifyRechargePlayer>;
