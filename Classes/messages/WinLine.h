#pragma once

#include "messages/SpinMessages.h"

// A line that wins in the daily tournament, a bonus spin or the scatter game, after the byte that says whether there
// is one.
struct WinLine {
    int8_t lineId = 0;  // the first pay line is 1
    int64_t lineWin = 0;
    std::vector<CellPosition> positions;

    void setLine(const RewardLine& line) { *this = {static_cast<int8_t>(line.lineId), line.lineCoins, line.cells}; }
    RewardLine getLine() const { return {false, static_cast<uint8_t>(lineId), lineWin, positions}; }

  protected:
    void bodyAfter(auto& wire, auto&& closes) { wire(closes, lineId, lineWin, list<uint8_t>(positions)); }
};
