#pragma once

#include "net/Message.h"

// From the server when the jackpot of a theme grows or is won.
struct MsgJackpotUpdate : Message<MsgJackpotUpdate, 1082> {
    int32_t themeId = 0;
    int64_t jackpotCoins = 0;
    int64_t jackpotOwnerId = 0;  // who won it last; 0 for nobody
    int64_t lastJackpotReward = 0;

    void body(auto& wire) { wire(themeId, jackpotCoins, jackpotOwnerId, lastJackpotReward); }
};

// From the server after the login.
struct MsgThemeJackpotList : Message<MsgThemeJackpotList, 1083> {
    struct THEME_JACKPOT_INFO_tag {
        int32_t themeId = 0;
        int64_t jackpotCoins = 0;

        void body(auto& wire) { wire(themeId, jackpotCoins); }
    };

    std::vector<THEME_JACKPOT_INFO_tag> jackpots;

    void body(auto& wire) { wire(list<int32_t>(jackpots)); }
};

// From the server: which of the two jackpot rules holds.
struct MsgIsNewJackpot : Message<MsgIsNewJackpot, 1180> {
    int8_t newRuleOpen = 0;

    void body(auto& wire) { wire(newRuleOpen); }
};

// Between a spin's answer and its reward lines: the player has won the jackpot.
struct MsgJackpotReward : Message<MsgJackpotReward, 1181> {
    int64_t jackpotCoins = 0;

    void body(auto& wire) { wire(jackpotCoins); }
};

// From the server to everybody: somebody has won a jackpot.
struct MsgCastJackpotReward : Message<MsgCastJackpotReward, 1182> {
    int32_t themeId = 0;
    int64_t winnerAccountId = 0;
    int64_t jackpotCoins = 0;
    std::string winnerName;

    void body(auto& wire) { wire(themeId, winnerAccountId, jackpotCoins, chars<32>(winnerName)); }
};

using JackpotMessages =
    MessageList<MsgJackpotUpdate, MsgThemeJackpotList, MsgIsNewJackpot, MsgJackpotReward, MsgCastJackpotReward>;
