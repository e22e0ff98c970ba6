/*
 * Builds the spin that a test ordered by copying its fields and then settling the wins: a jackpot
 * is judged by the theme, a fixed win is written directly, and otherwise the grid is evaluated.
 */
#include "server/machines/NextSpin.h"

#include <algorithm>

namespace {

// The first two reels share no icon, so no run gets past one icon.
constexpr SlotTheme::Grid LOSING_GRID = {{{1, 4, 1, 1, 1}, {2, 5, 2, 2, 2}, {3, 6, 3, 3, 3}}};
constexpr SlotTheme::Grid WINNING_GRID = {{{1, 4, 1, 1, 1}, {10, 10, 10, 10, 10}, {3, 6, 3, 3, 3}}};

}  // namespace

SlotTheme::Spin NextSpin::play(const SlotTheme& theme, int lines) const {
    SlotTheme::Spin spin;
    spin.grid = grid.value_or(winTimesBet > 0 ? WINNING_GRID : LOSING_GRID);
    spin.firstGrid = firstGrid;
    spin.boost = boost;
    spin.freeSpins = freeSpins;
    spin.scatterSpins = scatterSpins;
    spin.bonusGames = bonusGames;
    if (isJackpot) {
        std::fill_n(spin.grid[1].rbegin(), SlotTheme::JACKPOT_SYMBOLS, SlotTheme::JACKPOT);
        theme.judge(spin, lines);
    } else if (winTimesBet > 0) {
        // Rates are in line bets, so 25 times the whole bet on 20 lines is 500.
        spin.wins = {{.line = 0, .count = SlotTheme::COLUMNS, .rate = int64_t{winTimesBet} * lines}};
    } else {
        spin.wins = theme.evaluate(spin.grid, lines);
    }
    return spin;
}
