/*
 * Builds the tournament's reel strips once and judges grids rolled from them. A spin rolls a grid
 * and hands it to judge, which also accepts a grid chosen elsewhere, so both kinds follow the same
 * rules. Judging adds line wins for bonus and jackpot symbols to the theme's ordinary wins, then
 * counts scatters over the whole grid. The theme is a changed copy, so the standard one keeps its
 * strips.
 */
#include "server/pvp/DailyMachine.h"

#include <algorithm>

const SlotTheme& DailyMachine::getTheme() {
    static const SlotTheme theme = [] {
        constexpr int THEME = 2;
        constexpr size_t APART = 5;
        SlotTheme made = *SlotTheme::find(THEME);
        for (auto& strip : made.strips) {
            std::erase_if(strip, [](uint8_t icon) { return icon >= BONUS; });
            bool isBonus = true;
            // The strip grows with each insertion, so its size is read anew each time. Bonus lands
            // at 2, jackpot at 8, bonus at 14, with five ordinary icons between them.
            for (size_t place = 2; place < strip.size(); place += APART + 1, isBonus = !isBonus) {
                strip.insert(strip.begin() + static_cast<ptrdiff_t>(place), isBonus ? BONUS : JACKPOT);
            }
        }
        return made;
    }();
    return theme;
}

DailyMachine::Spin DailyMachine::spin(std::mt19937& dice) { return judge(getTheme().roll(dice)); }

DailyMachine::Spin DailyMachine::judge(const SlotTheme::Grid& grid) {
    const auto iconOf = [&](int line, int column) { return grid[SlotTheme::rowOfLine(line, column)][column]; };
    Spin spin;
    spin.grid = grid;
    spin.wins = getTheme().evaluate(grid, SlotTheme::MAX_LINES);
    // Entries without pay go first, because the loop below adds its own with rate 0, which mark a
    // line without raising the total rate.
    std::erase_if(spin.wins, [](const auto& win) { return win.rate == 0; });
    for (int line = 0; line < SlotTheme::MAX_LINES; ++line) {
        const uint8_t icon = iconOf(line, 0);
        int count = 1;
        while (count < SlotTheme::COLUMNS && iconOf(line, count) == icon) ++count;
        if (icon < BONUS || count < MIN_SYMBOLS) continue;
        spin.wins.push_back({line, count, 0});
        if (icon == BONUS) spin.winsCards = true;
        // Three symbols take index 0, which is 250'000, and five take index 2. Several jackpot
        // lines pay the highest amount, not the sum.
        if (icon == JACKPOT) spin.jackpot = std::max(spin.jackpot, JACKPOTS[count - MIN_SYMBOLS]);
    }
    int scatters = 0;
    for (const auto& row : grid) scatters += static_cast<int>(std::ranges::count(row, SlotTheme::SCATTER));
    if (scatters >= SlotTheme::MIN_SCATTERS) spin.freeSpins = FREE_SPINS;
    return spin;
}
