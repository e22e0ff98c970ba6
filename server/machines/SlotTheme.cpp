/*
 * Rolls five strips into a window, judges what it shows, and simulates long runs to measure what a
 * machine returns. A spin goes from roll through lineUpBonusSymbols and perhaps spreadWilds to
 * judge, which fills the wins that addToken later reads. Rates are in bets of a line, while the
 * side games answer in whole bets and are multiplied by the lines. Randomness comes from the
 * caller's generator, so the order of draws is part of the result.
 */
#include "server/machines/SlotTheme.h"

#include <algorithm>
#include <numeric>
#include <ranges>

#include "server/machines/SideGames.h"
#include "server/machines/SpecialTheme.h"

namespace {

constexpr uint32_t SPINS_A_SPECIAL_WILD = 60;
constexpr uint32_t ICONS_A_SCATTER_WILD = 30;
constexpr size_t BETS_AT_THE_START = 3;
constexpr uint8_t BEST_ICON = 10;  // a pay table has ten places, so wilds have no pays of their own

// The row that each pay line crosses on each reel.
constexpr const char* LINES[SlotTheme::MAX_LINES] = {
    "11111", "00000", "22222", "01210", "21012", "10001", "12221", "00122", "22100", "12101", "10121", "01110", "21112",
    "01010", "21212", "11011", "11211", "00200", "22022", "02220", "20002", "12021", "10201", "02020", "20202",
};

// Each gives back between 90 and 97 % of what is bet: `slot_returns` measures it.
const std::vector<SlotTheme> MACHINES = {
    {.id = 1,
     .resId = 1,
     .levelLimit = 1,
     .bets = {100, 200, 500, 1000, 2000, 5000, 10000},
     .freeSpins = 8,
     .scatterSpins = 0,
     .specialWildBet = 0,
     .pays =
         {
             {1, {0, 0, 12, 40, 120}},
             {2, {0, 0, 12, 40, 120}},
             {3, {0, 0, 15, 50, 150}},
             {4, {0, 0, 15, 50, 150}},
             {5, {0, 0, 18, 60, 200}},
             {6, {0, 0, 30, 100, 400}},
             {7, {0, 0, 40, 150, 500}},
             {8, {0, 0, 50, 200, 800}},
             {9, {0, 5, 80, 300, 1200}},
             {10, {0, 10, 120, 500, 2500}},
         },
     .strips = {{
         {3, 9, 8, 6, 4, 12, 1, 5,  10, 4, 11, 13, 9, 1, 2, 3, 4, 2, 1,
          5, 3, 1, 7, 8, 6,  1, 12, 7,  2, 13, 4,  3, 7, 8, 3, 2, 6, 5},
         {2, 11, 1, 8, 2, 6, 10, 1, 12, 5, 10, 6, 4, 5, 3, 7, 4, 13, 6,
          2, 3,  5, 1, 8, 4, 2,  7, 9,  1, 4,  3, 9, 1, 3, 2, 5, 7},
         {6, 4,  8, 3, 14, 4, 6, 1,  12, 7, 9,  1, 13, 5,  2, 3, 1, 5, 8, 9,
          7, 11, 3, 6, 14, 2, 1, 10, 2,  7, 12, 3, 4,  13, 5, 3, 8, 1, 4, 2},
         {4, 3, 1, 2,  14, 6, 8,  11, 7, 9, 1, 12, 7, 3, 4, 1, 7, 2, 13, 10,
          6, 2, 5, 14, 1,  3, 10, 4,  8, 9, 5, 4,  3, 5, 2, 1, 5, 6, 2},
         {2, 4, 3, 1,  14, 4, 3, 8, 1, 9, 12, 8, 2,  1, 7, 6, 5, 2,  13, 1,
          7, 9, 3, 14, 6,  2, 4, 5, 1, 3, 7,  6, 12, 4, 8, 3, 5, 10, 11},
     }}},
    {.id = 2,
     .resId = 2,
     .levelLimit = 1,
     .bets = {100, 200, 500, 1000, 2000, 5000, 10000, 20000},
     .freeSpins = 0,
     .scatterSpins = 3,
     .specialWildBet = 500,
     .pays =
         {
             {1, {0, 0, 10, 30, 100}},
             {2, {0, 0, 10, 30, 100}},
             {3, {0, 0, 12, 40, 120}},
             {4, {0, 0, 12, 40, 120}},
             {5, {0, 0, 15, 60, 200}},
             {6, {0, 0, 30, 125, 500}},
             {7, {0, 0, 35, 175, 700}},
             {8, {0, 0, 50, 250, 1200}},
             {9, {0, 5, 100, 500, 2500}},
             {10, {0, 12, 150, 900, 5000}},
         },
     .strips = {{
         {1, 4, 5, 1, 3, 12, 2,  9, 11, 8,  9, 13, 1, 7, 6,  1, 10, 2, 3, 5,
          8, 4, 1, 7, 2, 6,  12, 5, 2,  13, 4, 5,  3, 4, 10, 6, 7,  2, 3},
         {7, 3, 10, 4, 2, 1, 11, 3, 2, 4, 7, 8, 1, 12, 5, 7, 6, 13,
          2, 8, 4,  2, 9, 5, 6,  3, 4, 9, 1, 6, 3, 8,  1, 3, 5, 1},
         {9, 3,  1,  8, 14, 6, 3, 4,  12, 7,  3, 2, 13, 5, 6, 1, 5, 2,  7, 4, 5,
          1, 10, 14, 8, 9,  4, 7, 11, 5,  12, 2, 6, 13, 3, 2, 4, 1, 10, 2, 1},
         {3,  2, 6, 10, 14, 2, 6, 4, 3, 7,  8, 1, 9, 8, 1, 3, 12, 5, 7,
          13, 4, 1, 7,  14, 8, 9, 4, 1, 11, 5, 2, 3, 6, 1, 5, 3,  2, 4},
         {3, 5, 7, 1,  14, 6, 2,  3, 6, 8, 12, 5, 11, 4, 2, 1, 7, 2, 13, 1,
          9, 2, 7, 14, 1,  8, 10, 5, 4, 2, 10, 4, 12, 3, 5, 9, 3, 4, 6,  1},
     }},
     .miniGameId = SlotTheme::PAIR_GAME},
};

// A reel with the icon in two rows counts once, so two scatters on the same reel don't help to
// reach MIN_SCATTERS.
int countColumnsWith(const SlotTheme::Grid& grid, uint8_t icon) {
    int columns = 0;
    for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
        columns += std::any_of(grid.begin(), grid.end(), [&](const auto& row) { return row[column] == icon; });
    }
    return columns;
}

std::vector<SlotTheme::Cell> findOnLine(const SlotTheme::Grid& grid, int line, uint8_t icon) {
    std::vector<SlotTheme::Cell> cells;
    for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
        const int row = SlotTheme::rowOfLine(line, column);
        if (grid[row][column] == icon) cells.push_back({row, column});
    }
    return cells;
}

// The first line with enough symbols is taken, so a spin has at most one jackpot win. Its rate is
// 0, and measureReturn adds the prize separately.
std::optional<SlotTheme::LineWin> findJackpotLine(const SlotTheme::Grid& grid, int lines) {
    for (int line = 0; line < std::min(lines, SlotTheme::MAX_LINES); ++line) {
        auto cells = findOnLine(grid, line, SlotTheme::JACKPOT);
        if (std::ssize(cells) < SlotTheme::JACKPOT_SYMBOLS) continue;
        return SlotTheme::LineWin{line, SlotTheme::JACKPOT_SYMBOLS, 0, std::move(cells)};
    }
    return std::nullopt;
}

// It pays the bet back. Of several lines, one that shows no other win.
std::optional<SlotTheme::LineWin> findBonusLine(const SlotTheme::Spin& spin, int lines) {
    std::optional<SlotTheme::LineWin> win;
    for (int line = 0; line < std::min(lines, SlotTheme::MAX_LINES); ++line) {
        auto cells = findOnLine(spin.grid, line, SlotTheme::BONUS);
        if (std::ssize(cells) < SlotTheme::MIN_BONUS_SYMBOLS) continue;
        // The braces are evaluated from left to right, so size is read before cells is moved away.
        // The rate is the number of lines, as 25 lines at one line bet make the whole bet.
        win = {line, static_cast<int>(cells.size()), lines, std::move(cells)};
        // A line that already shows a win is kept as a fallback while the search goes on, so the
        // last bonus line is taken when none is free.
        if (std::ranges::count(spin.wins, line, &SlotTheme::LineWin::line) == 0) break;
    }
    return win;
}

// Enough bonus symbols always land on one of the lines, so that the game is as likely on few lines as on all.
void lineUpBonusSymbols(SlotTheme::Grid& grid, int lines) {
    if (countColumnsWith(grid, SlotTheme::BONUS) < SlotTheme::MIN_BONUS_SYMBOLS) return;
    const int closest = std::ranges::max(std::views::iota(0, std::clamp(lines, 1, SlotTheme::MAX_LINES)), {},
                                         [&](int line) { return findOnLine(grid, line, SlotTheme::BONUS).size(); });
    for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
        for (auto& row : grid) {
            // The swap stays inside the column, so a reel keeps its three symbols and just their
            // order changes. If both cells hold the bonus symbol, nothing changes.
            if (row[column] == SlotTheme::BONUS)
                std::swap(row[column], grid[SlotTheme::rowOfLine(closest, column)][column]);
        }
    }
}

// Times the whole bet, for a player who finds every pair and undoes no bomb.
int playBonusGame(std::mt19937& random, int32_t miniGameId) {
    if (miniGameId == SlotTheme::PAIR_GAME) return std::accumulate(RATES_OF_PAIRS.begin(), RATES_OF_PAIRS.end(), 0);
    const std::vector<int> rates = rollCrates(random);
    return std::accumulate(rates.begin(), rates.end(), 0);
}

int playMetaBoard(std::mt19937& random) {
    // canRun turns false after five wins or at the first bomb, which nobody undoes here, so the
    // halved multiplier is final.
    MetaBoard board;
    while (board.canRun()) board.run(random);
    return board.multiplier;
}

// A reel with a wild turns wild from top to bottom.
void spreadWilds(SlotTheme::Grid& grid) {
    for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
        if (std::none_of(grid.begin(), grid.end(), [&](const auto& row) { return row[column] == SlotTheme::WILD; })) {
            continue;
        }
        for (auto& row : grid) row[column] = SlotTheme::WILD;
    }
}

}  // namespace

const std::vector<SlotTheme>& SlotTheme::all() {
    // Built on the first call and kept for the program's life, so the pointers that find returns
    // stay valid.
    static const std::vector<SlotTheme> themes = [] {
        std::vector<SlotTheme> all = MACHINES;
        SlotTheme pearls = *std::ranges::find(MACHINES, 1, &SlotTheme::id);  // the same reels, with other symbols
        pearls.id = 3;
        pearls.resId = 34;  // the one that ships with the game
        pearls.levelLimit = 5;
        pearls.gemPrice = 50;
        all.push_back(std::move(pearls));
        return all;
    }();
    return themes;
}

const SlotTheme* SlotTheme::find(int32_t id) {
    if (id == SpecialTheme::AGE_OF_STEAM) return &SpecialTheme::get(SpecialTheme::AGE_OF_STEAM).main;
    const auto found = std::find_if(all().begin(), all().end(), [&](const SlotTheme& theme) { return theme.id == id; });
    return found == all().end() ? nullptr : &*found;
}

int SlotTheme::rowOfLine(int line, int column) { return LINES[line][column] - '0'; }

int64_t SlotTheme::Spin::rate() const {
    return std::accumulate(wins.begin(), wins.end(), int64_t{0},
                           [](int64_t sum, const LineWin& win) { return sum + win.rate; });
}

bool SlotTheme::Spin::addToken(std::mt19937& random, int lines) {
    if (firstGrid || boost || freeSpins > 0 || scatterSpins > 0 || bonusGames > 0 || isJackpot) return false;
    const int line = static_cast<int>(random() % static_cast<uint32_t>(lines));
    int column = static_cast<int>(random() % COLUMNS);
    for (const LineWin& win : wins) {
        if (win.line == line || !win.cells.empty()) return false;
        // Runs count from the left, so moving past the longest one keeps clear of their icons:
        // with a win of three and column 1 drawn, the token goes to column 3. A run of five leaves
        // no place.
        column = std::max(column, win.count);
    }
    // WILD is the lowest of the special symbols, so one comparison spares wilds, scatters, bonus
    // symbols and jackpots.
    if (column == COLUMNS || grid[rowOfLine(line, column)][column] >= WILD) return false;
    grid[rowOfLine(line, column)][column] = TOKEN;
    wins.push_back({line, 1, MetaBoard::TOKEN_PAY, {{rowOfLine(line, column), column}}});
    return true;
}

std::vector<int64_t> SlotTheme::betsAt(int32_t level) const {
    // Three bets at level 1 and one more per level, so a machine with seven has them all open from
    // level 5 on. The max lets a level below 1 count as 1.
    const size_t count = std::min(bets.size(), BETS_AT_THE_START + std::max(level - 1, 0));
    return {bets.begin(), bets.begin() + static_cast<std::ptrdiff_t>(count)};
}

SlotTheme::Grid SlotTheme::roll(std::mt19937& random) const {
    Grid grid{};
    for (int column = 0; column < COLUMNS; ++column) {
        const auto& strip = strips[column];
        const size_t stop = random() % strip.size();
        // The strip is a ring: on one of 38 symbols, stop 37 shows numbers 37, 0 and 1. It must
        // not be empty, as its size is a divisor.
        for (int row = 0; row < ROWS; ++row) grid[row][column] = strip[(stop + row) % strip.size()];
    }
    return grid;
}

SlotTheme::Spin SlotTheme::spin(std::mt19937& random, int lines, int64_t bet) const {
    Spin spin;
    spin.grid = roll(random);
    lineUpBonusSymbols(spin.grid, lines);
    if (specialWildBet > 0 && bet >= specialWildBet && random() % SPINS_A_SPECIAL_WILD == 0) {
        const Grid first = spin.grid;
        spreadWilds(spin.grid);
        // If the spread changed nothing, firstGrid stays empty and the spin counts as an ordinary
        // one, for instance in addToken.
        if (spin.grid != first) spin.firstGrid = first;
    }
    judge(spin, lines);
    return spin;
}

// The order matters: evaluate replaces the list of wins, and findBonusLine must see the line wins
// and the jackpot to prefer a line without them. Without enough scatters the spin counts stay as
// they came, so those that NextSpin has set survive.
void SlotTheme::judge(Spin& spin, int lines) const {
    spin.wins = evaluate(spin.grid, lines);
    if (countColumnsWith(spin.grid, SCATTER) >= MIN_SCATTERS) {
        spin.freeSpins = freeSpins;
        spin.scatterSpins = scatterSpins;
    }
    if (const auto jackpot = findJackpotLine(spin.grid, lines)) {
        spin.wins.push_back(*jackpot);
        spin.isJackpot = true;
    }
    if (const auto bonus = findBonusLine(spin, lines)) {
        spin.wins.push_back(*bonus);
        spin.bonusGames = 1;
    }
}

std::vector<SlotTheme::ScatterSpin> SlotTheme::playScatterGame(std::mt19937& random, int spins) const {
    // At least one spin, so that callers can take the last one without a check.
    std::vector<ScatterSpin> played(static_cast<size_t>(std::max(spins, 1)));
    std::array<std::array<bool, COLUMNS>, ROWS> stays{};
    for (ScatterSpin& spin : played) {
        spin.grid = roll(random);
        for (int cell = 0; cell < ROWS * COLUMNS; ++cell) {
            const int row = cell / COLUMNS;
            const int column = cell % COLUMNS;
            const bool isNew = !stays[row][column] && random() % ICONS_A_SCATTER_WILD == 0;
            // Set before stays is updated, or a new wild would be marked 2 at once. A cell that
            // turns wild in the second spin has mark 1 there and 2 in the spins after it.
            spin.marks[row][column] = stays[row][column] ? 2 : isNew ? 1 : 0;
            stays[row][column] |= isNew;
            if (stays[row][column]) spin.grid[row][column] = WILD;
        }
    }
    return played;
}

int SlotTheme::getFreeSpinMultiple(int played) const {
    // With {2, 2, 3, 3, 4, 5}, 0 played gives 2, 4 played give 4, and 5 or more give 5. An empty
    // list means no multiple.
    return freeSpinMultiples.empty() ? 1 : freeSpinMultiples[std::min<size_t>(played, freeSpinMultiples.size() - 1)];
}

// With 0, 30 or 60 spins before it, a spin brings a token worth 5 line bets. The one with 89
// before it completes 90 and plays the board, whose multiplier is in whole bets.
int64_t SlotTheme::playTokens(std::mt19937& random, int spinsBefore) {
    const bool fillsCase = (spinsBefore + 1) % (MetaBoard::SPINS_A_TOKEN * MetaBoard::TOKENS) == 0;
    return (spinsBefore % MetaBoard::SPINS_A_TOKEN == 0 ? MetaBoard::TOKEN_PAY : 0) +
           (fillsCase ? MAX_LINES * playMetaBoard(random) : 0);
}

double SlotTheme::measureReturn(std::mt19937& random, int spins, int64_t bet) const {
    int64_t won = 0;
    for (int paid = 0; paid < spins; ++paid) {
        won += playTokens(random, paid);
        for (int left = 1; left > 0; --left) {
            const Spin result = spin(random, MAX_LINES, bet);
            // The jackpot line has rate 0, so its 25 * 40 = 1000 line bets are added here.
            won += result.rate() + (result.isJackpot ? MAX_LINES * JACKPOT_MULTIPLE : 0);
            left += result.freeSpins;
            if (result.bonusGames > 0) won += MAX_LINES * playBonusGame(random, miniGameId);
            if (result.scatterSpins == 0) continue;
            for (const LineWin& win : evaluate(playScatterGame(random, result.scatterSpins).back().grid, MAX_LINES)) {
                won += win.rate;
            }
        }
    }
    // 2375 line bets won in 100 spins are 2375 / (100 * 25) = 0.95.
    return static_cast<double>(won) / (static_cast<double>(spins) * MAX_LINES);
}

int64_t SlotTheme::rateOf(uint8_t icon, int count) const {
    const auto pay = std::find_if(pays.begin(), pays.end(), [&](const Pay& pay) { return pay.icon == icon; });
    // Index 0 stands for one icon. Wilds and special symbols have no entry and give 0, as does a
    // count of 0, which is tested before the index is formed.
    return pay == pays.end() || count == 0 ? 0 : pay->rates[count - 1];
}

// Equal icons from the left, for which wilds stand in; a run of wilds pays as the best icon when that is more.
std::vector<SlotTheme::LineWin> SlotTheme::evaluate(const Grid& grid, int lines) const {
    std::vector<LineWin> wins;
    for (int line = 0; line < std::min(lines, MAX_LINES); ++line) {
        uint8_t icon = WILD;
        int wilds = 0;
        int count = 0;
        for (; count < COLUMNS; ++count) {
            const uint8_t cell = grid[rowOfLine(line, count)][count];
            if (icon == WILD && cell == WILD) ++wilds;
            if (icon == WILD) icon = cell;
            if (cell != icon && cell != WILD) break;
        }
        const int64_t asIcon = rateOf(icon, count);
        // On machine 1, a line of 11, 11, 11, 1, 5 is four of icon 1 for 40, or three wilds for
        // 120 as icon 10, so it pays 120 with a count of 3. On equal rates the count of the icon
        // is kept.
        const int64_t asWilds = rateOf(BEST_ICON, wilds);
        if (std::max(asIcon, asWilds) > 0) {
            wins.push_back({line, asWilds > asIcon ? wilds : count, std::max(asIcon, asWilds)});
        }
    }
    return wins;
}
