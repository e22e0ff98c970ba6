#pragma once

#include "messages/WinLine.h"

// From the server when a spin wins the scatter game.
struct MsgScatterGameInfo : Message<MsgScatterGameInfo, 1160> {
    int32_t themeId = 0;
    int32_t available = 0;
    int32_t spinCount = 0;
    int64_t bet = 0;

    void body(auto& wire) { wire(themeId, available, spinCount, bet); }
};

// Answers MsgScatterGameRequestSpin, once for each grid. MsgScatterGameRewardLineInfo follows the last grid.
struct MsgScatterGameIconInfoRet : Message<MsgScatterGameIconInfoRet, 1161> {
    struct ICON_INFO_tag {
        int8_t mark = 0;  // 1 and 2 mark a special cell
        uint8_t iconId = 0;

        void body(auto& wire) { wire(mark, iconId, reserved<2>()); }
    };

    int8_t result = 1;  // anything but 0 ends the game
    int8_t isLastGrid = 1;
    uint8_t rows = 0;
    uint8_t columns = 0;
    std::vector<ICON_INFO_tag> cells;  // row by row

    void body(auto& wire) { wire(result, isLastGrid, rows, columns, grid(rows, columns, cells)); }
};

// A line that wins, or the end of the lines; MsgScatterGameRewardSummary follows.
struct MsgScatterGameRewardLineInfo : Message<MsgScatterGameRewardLineInfo, 1162>, WinLine {
    using ICON_POS_tag = CellPosition;

    int8_t isEnd = 1;  // 1: the message carries no line

    void body(auto& wire) { bodyAfter(wire, isEnd); }
};

// Closes a scatter spin.
struct MsgScatterGameRewardSummary : Message<MsgScatterGameRewardSummary, 1163> {
    int64_t totalWin = 0;  // of the game so far
    int32_t summaryValue1 = 0;
    int32_t summaryValue2 = 0;
    int32_t summaryValue3 = 0;
    int64_t summaryCoins = 0;

    void body(auto& wire) { wire(totalWin, summaryValue1, summaryValue2, summaryValue3, summaryCoins); }
};

// The player claims the win of the game.
struct MsgScatterGameClaimReward : Message<MsgScatterGameClaimReward, 1164> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgScatterGameClaimReward.
struct MsgScatterGameClaimRewardRet : Message<MsgScatterGameClaimRewardRet, 1165> {
    int8_t result = 1;
    int64_t coins = 0;

    void body(auto& wire) { wire(result, coins); }
};

// The player spins in the scatter game.
struct MsgScatterGameRequestSpin : Message<MsgScatterGameRequestSpin, 1166> {
    int16_t requestType = 5;  // there is no other
    int32_t themeId = 0;

    void body(auto& wire) { wire(requestType, themeId, reserved<4>()); }
};

using ScatterGameMessages = MessageList<MsgScatterGameInfo, MsgScatterGameIconInfoRet, MsgScatterGameRewardLineInfo,
                                        MsgScatterGameRewardSummary, MsgScatterGameClaimReward,
                                        MsgScatterGameClaimRewardRet, MsgScatterGameRequestSpin>;
