#pragma once

#include "messages/Cells.h"
#include "net/Message.h"

// The player presses spin. The answer is MsgStartSpinReturn, then a MsgSpinRewardLineReturn for each line that wins and
// one that closes the spin.
struct MsgStartSpin : Message<MsgStartSpin, 1014> {
    int32_t themeId = 0;
    int16_t lines = 0;
    int64_t bet = 0;  // for each line

    void body(auto& wire) { wire(themeId, lines, bet); }
};

// Answers MsgStartSpin.
struct MsgStartSpinReturn : Message<MsgStartSpinReturn, 1015> {
    using ICON_INFO_tag = IconCell;

    uint8_t result = 0;  // anything but 0 ends the spin: no reward lines follow
    int64_t winCoins = 0;
    uint8_t rows = 0;
    uint8_t columns = 0;
    std::vector<ICON_INFO_tag> icons;  // row by row
    uint8_t freeSpinBetMultiple = 0;
    uint8_t nextFreeSpinBetMultiple = 0;

    void body(auto& wire) {
        wire(result, winCoins, rows, columns, grid(rows, columns, icons), freeSpinBetMultiple, nextFreeSpinBetMultiple);
    }
};

// A line that wins, as spins, PvP spins and re-spins send it.
struct RewardLine {
    using LINE_INFO_tag = CellPosition;

    bool isLast = false;  // closes the spin and carries no line
    uint8_t lineId = 0;   // the first pay line is 1
    int64_t lineCoins = 0;
    std::vector<LINE_INFO_tag> cells;

    void body(auto& wire) { wire(oneIsTrue(isLast), lineId, lineCoins, list<uint8_t>(cells)); }
};

// Follows MsgStartSpinReturn.
struct MsgSpinRewardLineReturn : Message<MsgSpinRewardLineReturn, 1016>, RewardLine {};

// Between MsgStartSpinReturn and its reward lines when the win is a big one.
struct MsgBigWin : Message<MsgBigWin, 1023> {
    int32_t themeId = 0;
    int64_t bigWinCoins = 0;

    void body(auto& wire) { wire(themeId, bigWinCoins); }
};

// From the server when the last free spin is played.
struct MsgFreeSpinEnd : Message<MsgFreeSpinEnd, 1025> {
    uint16_t freeSpinsPlayed = 0;
    int64_t freeSpinTotalWin = 0;

    void body(auto& wire) { wire(freeSpinsPlayed, freeSpinTotalWin); }
};

// From the server when the coins don't last for the spin.
struct MsgBrokeProtect : Message<MsgBrokeProtect, 1039> {
    int8_t noticeType = 0;  // 1 coins were granted, 2 not enough coins
    int64_t grantedCoins = 0;

    void body(auto& wire) { wire(noticeType, grantedCoins, reserved<1>()); }
};

// Between MsgStartSpinReturn and its reward lines: the grid to show first when special wilds turn up.
struct MsgSpeciThemeIconInfo : Message<MsgSpeciThemeIconInfo, 1146> {
    int32_t leadValue = 0;
    uint8_t rows = 0;
    uint8_t columns = 0;
    std::vector<IconCell> cells;  // row by row

    void body(auto& wire) { wire(leadValue, rows, columns, grid(rows, columns, cells)); }
};

// Between MsgStartSpinReturn and its reward lines: the cell that a boost replaces.
struct MsgItemSpeciIconInfo : Message<MsgItemSpeciIconInfo, 1147> {
    uint8_t row = 0;
    uint8_t column = 0;
    IconCell replacementCell;
    IconCell secondCell;

    void body(auto& wire) { wire(row, column, replacementCell, secondCell); }
};

// From the server, for free spins.
struct MsgFreeSpinStatus : Message<MsgFreeSpinStatus, 1233> {
    int8_t statusValue = 0;
    int8_t bigWinMultiple = 0;

    void body(auto& wire) { wire(statusValue, bigWinMultiple); }
};

// On entering a theme, one for each reel: the strip it rolls.
struct MsgEnteThemeReel : Message<MsgEnteThemeReel, 1261> {
    int8_t reelType = 0;
    int8_t rollingValue = 0;
    uint8_t reelIndex = 0;
    std::vector<uint8_t> strip;  // icon ids

    void body(auto& wire) { wire(reelType, rollingValue, reelIndex, list<int16_t>(strip)); }
};

// After a spin: where each strip stops.
struct MsgReelStopPos : Message<MsgReelStopPos, 1262> {
    std::vector<int32_t> stopPositions;

    void body(auto& wire) { wire(list<uint8_t>(stopPositions)); }
};

using SpinMessages =
    MessageList<MsgStartSpin, MsgStartSpinReturn, MsgSpinRewardLineReturn, MsgBigWin, MsgFreeSpinEnd, MsgBrokeProtect,
                MsgSpeciThemeIconInfo, MsgItemSpeciIconInfo, MsgFreeSpinStatus, MsgEnteThemeReel, MsgReelStopPos>;
