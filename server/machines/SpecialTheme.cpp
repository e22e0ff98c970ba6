/*
 * Builds the three special machines with a second set of strips for free spins, and plays their
 * features. spin picks the strips, pays by the table in main and decides which feature starts;
 * countFreeGames then turns the grid into a number of games. FreeGames keeps its notes and locked
 * reels from one next to another, while SteamPicks hands out prizes shuffled beforehand.
 * measureReturn runs the same path with the side games played out, and counts in bets of a line.
 */
#include "server/machines/SpecialTheme.h"

#include <algorithm>

namespace {

using Strips = std::array<std::vector<uint8_t>, SlotTheme::COLUMNS>;

constexpr int STEAM_FREE_SPINS = 6;
constexpr int STEAM_SCATTER_SPINS = 4;
constexpr uint32_t STEAM_FEATURES_A_SCATTER_GAME = 3;  // the others are free spins
constexpr int MEOWING_GAMES = 10;

SpecialTheme makeTheme(int32_t id, const std::vector<SlotTheme::Pay>& pays, const Strips& main, const Strips& free) {
    // The empty braces set numbers not named below to 0, so freeSpins, scatterSpins and
    // specialWildBet stay 0; SpecialTheme::spin decides the features instead.
    SlotTheme machine{};
    machine.id = machine.resId = machine.miniGameId = id;
    machine.levelLimit = 1;
    machine.bets = {100, 200, 500, 1000, 2000, 5000, 10000};
    machine.pays = pays;
    // Two copies of one machine, which differ in their strips alone, so main can evaluate a grid
    // from the free strips as well.
    SpecialTheme theme{machine, machine};
    theme.main.strips = main;
    theme.free.strips = free;
    return theme;
}

// Scatters are on the first three reels, bonus symbols on the last three.
SpecialTheme makeAgeOfSteam() {
    const Strips main = {{
        {4, 14, 2, 4, 1, 3, 7, 1, 8, 3, 12, 4, 3, 2,  1, 5, 2, 6, 10, 2, 6,  10, 7, 8, 5, 3, 2,  9,  12, 5,
         6, 7,  5, 3, 8, 2, 3, 9, 1, 6, 4,  8, 1, 12, 2, 1, 4, 7, 5,  4, 12, 5,  1, 3, 9, 1, 10, 12, 6,  2},
        {5, 1, 6,  2, 1, 12, 2, 1, 10, 8, 1,  2, 5, 1,  2, 3, 1,  2, 3, 4, 14, 7, 4,  3, 7, 12, 5, 2, 12, 7,
         4, 9, 12, 4, 3, 11, 8, 6, 7,  8, 11, 4, 9, 11, 6, 3, 11, 6, 3, 8, 6,  5, 10, 9, 5, 10, 2, 5, 12, 4},
        {5, 4,  9,  6, 13, 5,  2,  6, 11, 2,  1,  12, 2, 1,  6, 3, 7, 8,  4, 3,  10, 4, 14, 7, 13, 6, 12, 1, 4, 9,
         2, 12, 11, 5, 7,  12, 10, 2, 5,  10, 11, 13, 3, 11, 8, 3, 4, 12, 1, 13, 9,  1, 13, 6, 8,  5, 2,  7, 8, 3},
        {5,  10, 9, 4, 10, 7, 8,  13, 5,  1, 13, 11, 5, 7, 2, 14, 7, 4,  11, 2, 10, 9, 4, 6, 1, 8, 6, 5, 8, 4,
         11, 13, 2, 8, 7,  2, 11, 3,  13, 2, 3,  4,  6, 3, 1, 6,  3, 13, 6,  3, 1,  2, 5, 1, 9, 5, 1, 2, 4, 3},
        {8, 6, 13, 7, 10, 2, 13, 5, 2, 6, 8,  2, 4, 6, 9, 13, 7, 3, 13, 4, 3, 1, 4,  5,  1, 9, 2,  14, 5, 10,
         1, 3, 5,  1, 3,  8, 7,  2, 6, 4, 11, 5, 4, 2, 1, 11, 2, 3, 5,  1, 6, 8, 13, 11, 9, 4, 11, 10, 3, 7},
    }};
    // Scatters remain on the first three reels, but there are no bonus or jackpot symbols: a free
    // spin can bring more free spins and no bonus game.
    const Strips free = {{
        {4, 2, 6, 8,  12, 1, 7, 5, 9, 2, 3, 6, 5,  3, 1, 4, 8, 7, 12, 10, 7, 1, 3, 7, 2, 1, 4, 2, 12, 4,
         2, 3, 4, 10, 9,  5, 6, 1, 5, 6, 4, 2, 10, 3, 1, 4, 3, 5, 6,  3,  2, 1, 8, 2, 1, 5, 9, 1, 5,  8},
        {9, 7, 11, 3, 12, 9,  6,  1, 11, 3, 8, 5, 3, 6, 5,  2,  10, 5, 4, 8, 1, 6, 9, 11, 2, 10, 5, 8, 3, 2,
         4, 3, 7,  4, 3,  10, 11, 1, 4,  8, 6, 2, 1, 6, 12, 11, 7,  4, 1, 2, 5, 1, 2, 12, 1, 2,  7, 5, 1, 4},
        {8, 1, 10, 5,  4, 1, 12, 5, 1, 12, 3, 4, 2,  9, 8, 2, 1, 10, 4, 6, 10, 1, 4, 2, 1, 3, 11, 12, 3, 11,
         4, 1, 7,  11, 6, 8, 2,  3, 7, 2,  5, 7, 11, 5, 3, 8, 6, 1,  7, 9, 2,  5, 4, 2, 6, 3, 5,  11, 6, 9},
        {3, 5, 2, 6,  1, 10, 9, 5, 6, 11, 3, 7, 10, 3,  8, 6, 3, 4, 5, 10, 2, 5, 8, 1, 2, 8, 11, 4, 2, 3,
         7, 1, 9, 11, 1, 2,  8, 1, 7, 4,  2, 1, 4,  11, 5, 4, 9, 1, 6, 11, 5, 3, 1, 7, 2, 3, 4,  2, 6, 4},
        {4, 10, 5, 6, 9, 1, 8, 7, 11, 8, 6, 1, 7, 6, 1, 5, 9, 10, 5, 1, 2, 3, 4, 1, 11, 2,  7, 8, 11, 2,
         3, 10, 2, 3, 6, 4, 3, 2, 4,  3, 8, 4, 2, 1, 3, 9, 5, 11, 2, 7, 3, 5, 4, 2, 1,  11, 5, 4, 1,  6},
    }};
    SpecialTheme theme = makeTheme(SpecialTheme::AGE_OF_STEAM,
                                   {{1, {0, 0, 7, 20, 75}},
                                    {2, {0, 0, 7, 20, 75}},
                                    {3, {0, 0, 12, 30, 110}},
                                    {4, {0, 0, 12, 30, 110}},
                                    {5, {0, 0, 15, 45, 145}},
                                    {6, {0, 0, 20, 75, 220}},
                                    {7, {0, 0, 30, 90, 290}},
                                    {8, {0, 0, 35, 120, 450}},
                                    {9, {0, 0, 45, 180, 750}},
                                    {10, {0, 0, 75, 290, 1450}}},
                                   main, free);
    // Read from main by getFreeSpinMultiple. Six spins use up the list; those won on top of them
    // stay at 5.
    theme.main.freeSpinMultiples = {2, 2, 3, 3, 4, 5};
    return theme;
}

// The free games have notes, and no cats on the first reel.
SpecialTheme makeNewMeowing() {
    // Bonus symbols are on the three inner reels, hence the run that starts at column 1 in spin.
    const Strips main = {{
        {1, 6, 7, 8, 6, 14, 1, 2, 5, 8, 10, 3, 4, 7, 2, 4, 8, 2,  3, 1, 7, 9, 3, 5, 2, 4, 5, 8, 4,  9,
         5, 4, 3, 6, 4, 2,  7, 1, 6, 3, 1,  5, 3, 1, 2, 3, 4, 10, 2, 1, 5, 6, 1, 5, 9, 3, 2, 1, 10, 2},
        {2, 10, 4, 8,  2,  3, 7, 2, 3, 6, 1,  3, 6, 7,  1, 9, 2, 1, 5, 14, 6, 5, 11, 7, 10, 11, 3, 5, 13, 9,
         1, 2,  6, 11, 10, 4, 3, 8, 2, 4, 11, 3, 4, 13, 2, 4, 1, 9, 8, 1,  6, 4, 13, 5, 8,  13, 5, 7, 13, 5},
        {8, 1, 4, 13, 5,  4, 11, 8,  2, 6, 9,  10, 1, 5, 3,  2, 7, 11, 2, 7, 14, 9, 3, 1,  8, 4, 6, 5, 13, 11,
         8, 2, 3, 1,  11, 4, 1,  13, 5, 1, 10, 13, 2, 9, 10, 3, 6, 7,  2, 6, 5,  3, 7, 13, 5, 4, 3, 6, 4,  2},
        {5,  11, 2,  7, 11, 9,  7, 10, 5,  4, 1, 3,  8, 6, 2, 14, 6, 5, 13, 6, 1,  13, 6, 1, 7,  2, 1, 8, 4, 1,
         11, 2,  13, 4, 2,  13, 4, 3,  11, 4, 2, 13, 5, 4, 8, 5,  1, 9, 5,  3, 10, 6,  3, 8, 10, 3, 9, 7, 3, 2},
        {3, 11, 6, 3, 2, 10, 11, 2,  1, 8, 5, 1, 4,  5, 1, 4, 6, 1, 2, 8, 10, 2, 3, 5, 7, 4,  3, 1, 4, 3,
         7, 10, 3, 2, 9, 4,  3,  11, 5, 9, 2, 7, 14, 2, 7, 8, 2, 1, 6, 9, 1,  4, 6, 1, 5, 11, 6, 5, 8, 4},
    }};
    const Strips free = {{
        {3, 5, 4, 16, 1, 2, 4, 1, 5, 4, 7, 5, 2, 1, 6, 3, 5, 6, 3, 5, 1, 3, 5, 16, 3, 5, 2,  6, 7, 3,
         2, 7, 4, 6,  7, 4, 2, 7, 1, 2, 7, 1, 6, 7, 4, 6, 7, 3, 6, 1, 4, 3, 2, 6,  1, 2, 16, 1, 4, 2},
        {10, 4,  16, 9, 8,  1,  4, 3, 6, 8, 5, 9, 2, 5, 10, 2, 8,  5, 1, 2, 5,  6,  1, 5, 7, 16, 5, 8, 11, 3,
         7,  11, 1,  7, 11, 10, 1, 4, 2, 3, 4, 2, 3, 4, 9,  6, 16, 7, 9, 2, 11, 10, 1, 3, 4, 1,  6, 3, 2,  6},
        {2, 4, 3, 1, 2, 3, 1, 7, 11, 16, 7,  10, 16, 3, 5, 2,  3,  9, 16, 8, 6, 4, 11, 5, 10, 1, 5, 10, 6, 4,
         1, 2, 4, 1, 9, 4, 7, 3, 8,  9,  11, 8,  2,  5, 1, 11, 10, 8, 4,  6, 3, 7, 2,  9, 1,  6, 5, 2,  6, 5},
        {5,  4,  6, 5, 3, 9,  11, 2, 6, 7, 2, 10, 7, 2, 9, 1, 16, 9, 3, 5, 4,  10, 8, 1, 2, 10, 1, 16, 4, 5,
         16, 11, 5, 6, 1, 11, 3,  1, 8, 3, 4, 8,  5, 9, 1, 3, 7,  2, 3, 7, 11, 4,  2, 6, 4, 2,  6, 10, 1, 8},
        {3, 9, 1,  11, 7, 8, 1, 3, 5, 9,  7, 3, 4,  2, 10, 5, 4, 1, 16, 4, 2, 3, 8,  5, 6, 3,  4, 11, 6,  1,
         4, 6, 10, 2,  6, 8, 2, 5, 7, 11, 5, 2, 11, 1, 9,  5, 1, 2, 6,  4, 1, 7, 16, 3, 2, 10, 8, 9,  10, 16},
    }};
    return makeTheme(SpecialTheme::NEW_MEOWING,
                     {{1, {0, 0, 6, 19, 60}},
                      {2, {0, 0, 6, 19, 60}},
                      {3, {0, 0, 10, 25, 95}},
                      {4, {0, 0, 10, 25, 95}},
                      {5, {0, 0, 12, 40, 125}},
                      {6, {0, 0, 19, 60, 190}},
                      {7, {0, 0, 25, 75, 250}},
                      {8, {0, 0, 30, 100, 380}},
                      {9, {0, 0, 40, 150, 600}},
                      {10, {0, 0, 60, 250, 1250}}},
                     main, free);
}

// Wilds come in stacks of three, on the inner reels.
SpecialTheme makeZeus() {
    // Bonus symbols are on all five reels and wilds on the inner three, so countZeusReels can
    // reach five.
    const Strips main = {{
        {7, 3, 2, 8,  3, 1, 6,  3, 10, 5, 2, 10, 4, 1,  6, 4, 1, 8, 4, 1, 5,  6, 7, 8, 3, 1, 8,  3, 14, 9,
         3, 5, 4, 13, 1, 7, 13, 2, 1,  4, 2, 6,  4, 13, 1, 2, 5, 9, 2, 5, 10, 9, 2, 5, 3, 6, 13, 7, 4,  2},
        {5, 13, 9,  8, 10, 1, 13, 2,  11, 11, 11, 1, 4,  7, 1, 4, 8, 2, 5, 11, 11, 11, 2, 4, 6, 2, 5, 6, 4, 3,
         6, 7,  10, 6, 1,  5, 3,  14, 9,  3,  5,  6, 10, 7, 4, 1, 3, 4, 1, 3,  8,  9,  2, 8, 5, 2, 7, 1, 3, 2},
        {9,  7,  1,  8, 4, 1,  2, 8,  3,  7, 8, 1,  2, 9, 3, 2, 7, 4, 2, 6, 11, 11, 11, 4, 6, 5, 8,  4, 6, 9,
         11, 11, 11, 6, 2, 10, 5, 13, 10, 5, 1, 13, 5, 3, 1, 5, 3, 2, 4, 6, 2,  4,  5,  3, 7, 1, 14, 3, 1, 10},
        {4,  5,  1, 2, 5, 1, 10, 5, 2, 9, 6, 11, 11, 11, 1, 2, 7, 1, 6, 4, 10, 6, 2, 1, 6,  2, 8, 5,  2, 11,
         11, 11, 4, 2, 5, 4, 13, 9, 4, 8, 1, 7,  6,  10, 3, 8, 4, 3, 7, 8, 3,  7, 5, 3, 14, 1, 3, 13, 9, 3},
        {6, 2, 10, 7, 4, 2, 6, 4, 2, 7, 4, 1, 2, 4, 9, 8, 4, 13, 5, 4, 3,  7, 2, 5,  10, 1, 5,  3, 4, 5,
         3, 1, 14, 3, 1, 9, 3, 7, 2, 5, 1, 6, 8, 1, 5, 3, 1, 10, 8, 2, 13, 6, 2, 13, 6,  8, 13, 1, 9, 3},
    }};
    // No bonus symbols here, and the first and last reels have no wilds, so at most the three
    // inner reels can lock.
    const Strips free = {{
        {6, 4,  1, 3, 4, 7, 3,  6, 1, 3, 6, 1, 4, 9, 3, 5, 2, 3, 5, 8, 3, 2, 8, 4, 1, 3, 2, 1,  5, 3,
         8, 10, 9, 8, 2, 1, 10, 2, 4, 9, 2, 5, 4, 2, 5, 6, 1, 4, 7, 1, 5, 7, 1, 5, 4, 2, 6, 10, 2, 7},
        {2, 1, 6,  2,  10, 6, 2, 1, 4, 8, 1, 5, 11, 11, 11, 10, 7, 9, 5, 7, 10, 1, 3, 2, 6, 3, 2, 6, 3, 5,
         8, 1, 11, 11, 11, 4, 1, 6, 4, 1, 9, 4, 5,  7,  2,  4,  8, 2, 4, 3, 5,  9, 3, 1, 2, 3, 8, 5, 3, 7},
        {10, 2,  3,  4,  8, 6, 1, 3, 2, 1, 7,  9, 1, 6, 5, 8, 6, 10, 8, 6, 11, 11, 11, 8, 2, 5, 1, 2, 3, 1,
         2,  11, 11, 11, 4, 6, 9, 4, 5, 9, 10, 3, 7, 2, 5, 7, 2, 5,  7, 3, 4,  1,  3,  2, 5, 1, 4, 3, 1, 4},
        {1, 8, 3, 1,  9,  3,  8, 4, 2, 3, 4, 2, 5, 4,  2,  1,  4, 2, 1, 8,  2, 5, 8, 6, 10, 1, 5, 4,  3, 6,
         5, 3, 6, 11, 11, 11, 1, 9, 3, 7, 6, 1, 7, 11, 11, 11, 5, 7, 1, 10, 2, 3, 9, 5, 7,  2, 4, 10, 2, 6},
        {4, 1, 8, 2, 6, 5, 3, 6, 1, 4, 3, 2, 6, 3, 2, 5, 10, 2, 5, 4, 2, 7, 4, 10, 7, 4, 6, 3, 10, 4,
         1, 9, 5, 3, 7, 5, 2, 7, 1, 9, 2, 4, 1, 8, 4, 1, 3,  2, 1, 3, 2, 1, 8, 6,  9, 1, 5, 3, 8,  5},
    }};
    return makeTheme(SpecialTheme::ZEUS,
                     {{1, {0, 0, 4, 11, 35}},
                      {2, {0, 0, 4, 11, 35}},
                      {3, {0, 0, 6, 14, 55}},
                      {4, {0, 0, 6, 14, 55}},
                      {5, {0, 0, 7, 20, 70}},
                      {6, {0, 0, 11, 35, 105}},
                      {7, {0, 0, 14, 45, 140}},
                      {8, {0, 0, 18, 55, 210}},
                      {9, {0, 0, 20, 85, 360}},
                      {10, {0, 0, 35, 140, 700}}},
                     main, free);
}

// The symbol may stand in any row of a reel, so no pay line is needed. firstColumn plus
// FEATURE_REELS must stay within the five columns, as hasSymbol doesn't check.
bool hasRun(const SlotTheme::Grid& grid, int firstColumn, uint8_t symbol) {
    for (int column = firstColumn; column < firstColumn + SpecialTheme::FEATURE_REELS; ++column) {
        if (!SpecialTheme::hasSymbol(grid, column, symbol)) return false;
    }
    return true;
}

int countZeusReels(const SlotTheme::Grid& grid) {
    int reels = 0;
    // Counting stops at the first reel with neither symbol: bonus symbols on reels 1, 2 and 4 give
    // 2. The bound is tested first, so hasSymbol isn't asked for a sixth reel.
    while (reels < SlotTheme::COLUMNS && (SpecialTheme::hasSymbol(grid, reels, SlotTheme::BONUS) ||
                                          SpecialTheme::hasSymbol(grid, reels, SlotTheme::WILD))) {
        ++reels;
    }
    return reels;
}

// Times the bet of a line.
int64_t playOutBonusGame(const SpecialTheme& theme, const SlotTheme::Grid& grid, std::mt19937& random) {
    if (theme.main.id != SpecialTheme::AGE_OF_STEAM) {
        // These games pay in line bets already, while the picks below are in whole bets and need
        // the factor of lines.
        return FreeGames{&theme, SlotTheme::MAX_LINES, theme.countFreeGames(grid)}.playOut(random);
    }
    SteamPicks picks(random);
    while (picks.picked < SteamPicks::PICKS) picks.pick();
    return picks.rate() * SlotTheme::MAX_LINES;
}

}  // namespace

const std::vector<SpecialTheme>& SpecialTheme::all() {
    static const std::vector<SpecialTheme> themes = {makeAgeOfSteam(), makeNewMeowing(), makeZeus()};
    return themes;
}

bool SpecialTheme::hasSymbol(const SlotTheme::Grid& grid, int column, uint8_t symbol) {
    return std::ranges::any_of(grid, [&](const auto& row) { return row[column] == symbol; });
}

SlotTheme::Spin SpecialTheme::spin(std::mt19937& random, int lines, bool isFree) const {
    SlotTheme::Spin spin;
    spin.grid = (isFree ? free : main).roll(random);
    spin.wins = main.evaluate(spin.grid, lines);
    if (main.id == ZEUS) {
        spin.bonusGames = countZeusReels(spin.grid) >= FEATURE_REELS;
    } else {
        // The run starts where the strips have their bonus symbols: at the third reel for Age of
        // Steam, at the second for New Meowing.
        spin.bonusGames = hasRun(spin.grid, main.id == AGE_OF_STEAM ? 2 : 1, SlotTheme::BONUS);
    }
    // The other two machines leave here, as their first reel has no scatter.
    if (!hasRun(spin.grid, 0, SlotTheme::SCATTER)) return spin;
    // One in three scatter wins on paid spins is a scatter game of 4 spins, and the others bring 6
    // free spins. A free spin skips the draw and adds 6 more, so a scatter game can't start within
    // free spins.
    if (!isFree && random() % STEAM_FEATURES_A_SCATTER_GAME == 0) {
        spin.scatterSpins = STEAM_SCATTER_SPINS;
    } else {
        spin.freeSpins = STEAM_FREE_SPINS;
    }
    return spin;
}

int SpecialTheme::countFreeGames(const SlotTheme::Grid& grid) const {
    // ZEUS_GAMES is indexed by the number of reels in the run. A grid with a shorter run than the
    // feature needs counts as FEATURE_REELS. Other machines get 10 games whatever the grid shows.
    return main.id == ZEUS ? ZEUS_GAMES[std::max(countZeusReels(grid), FEATURE_REELS)] : MEOWING_GAMES;
}

double SpecialTheme::measureReturn(std::mt19937& random, int spins) const {
    constexpr int LINES = SlotTheme::MAX_LINES;
    int64_t won = 0;
    for (int paid = 0; paid < spins; ++paid) {
        if (main.id == AGE_OF_STEAM) won += SlotTheme::playTokens(random, paid);
        // freePlayed is -1 for the paid spin and then the number of free spins before the current
        // one. If the paid spin wins 6, left goes to 7 and then 6; the first free spin runs with
        // freePlayed 0 and multiple 2, the sixth with 5 and multiple 5.
        for (int left = 1, freePlayed = -1; left > 0; --left, ++freePlayed) {
            const SlotTheme::Spin result = spin(random, LINES, freePlayed >= 0);
            // The multiple applies to the line wins of the spin itself; bonus and scatter games
            // are added below at their plain rate.
            won += result.rate() * (freePlayed >= 0 ? main.getFreeSpinMultiple(freePlayed) : 1);
            left += result.freeSpins;
            if (result.bonusGames > 0) won += playOutBonusGame(*this, result.grid, random);
            if (result.scatterSpins == 0) continue;
            for (const auto& win :
                 main.evaluate(main.playScatterGame(random, result.scatterSpins).back().grid, LINES)) {
                won += win.rate;
            }
        }
    }
    return static_cast<double>(won) / (static_cast<double>(spins) * LINES);
}

// --- The bonus games

SteamPicks::SteamPicks(std::mt19937& random) { std::ranges::shuffle(prizes, random); }

int SteamPicks::pick() {
    // picked is both the count and the next index, so it must stay below the number of prizes;
    // playOutBonusGame stops at PICKS.
    const int prize = prizes[picked++];
    sum += prize;
    multiplier += prize == MULTIPLIER;
    return prize;
}

// A cat or a reel that turns wild does so for this spin already.
void FreeGames::next(std::mt19937& random) {
    --left;
    spin.grid = theme->free.roll(random);
    for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
        for (auto& row : spin.grid) {
            // A reel locked by an earlier spin is filled first, so that its covered symbols bring
            // no notes.
            if (isLocked[column]) row[column] = SlotTheme::WILD;
            // Counting stops once there are notes for the last cat, which keeps notes /
            // NOTES_A_CAT from going above CATS.
            if (row[column] != SpecialTheme::NOTE || notes == CATS * NOTES_A_CAT) continue;
            // The first cat is complete at exactly NOTES_A_CAT notes, which fails the test for
            // more, so it adds no games. At twice that number and each further multiple, left
            // grows by GAMES_A_LATER_CAT.
            if (++notes > NOTES_A_CAT && notes % NOTES_A_CAT == 0) left += GAMES_A_LATER_CAT;
        }
        // Checked after the fill above, so a locked reel finds its own wilds and stays locked. A
        // reel with a new wild locks now and pays as wild in this spin, although spin.grid still
        // shows what it landed on.
        isLocked[column] =
            theme->main.id == SpecialTheme::ZEUS && SpecialTheme::hasSymbol(spin.grid, column, SlotTheme::WILD);
    }
    // The wins are evaluated on a copy, so spin.grid keeps cats and newly locked reels as they
    // landed.
    SlotTheme::Grid paying = spin.grid;
    for (auto& row : paying) {
        for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
            // Cats turn wild from FIRST_CAT downwards, one for each NOTES_A_CAT notes. With two
            // cats complete the range is FIRST_CAT - 1 to FIRST_CAT; with none it is empty,
            // because an icon can't be both at most FIRST_CAT and above it.
            const bool isWildCat = row[column] <= FIRST_CAT && row[column] > FIRST_CAT - notes / NOTES_A_CAT;
            if (isLocked[column] || isWildCat) row[column] = SlotTheme::WILD;
        }
    }
    spin.wins = theme->main.evaluate(paying, lines);
}

int64_t FreeGames::playOut(std::mt19937& random) {
    int64_t won = 0;
    // left is read anew each time, since next can raise it. The cap on notes bounds that, so the
    // loop ends.
    while (left > 0) {
        next(random);
        won += spin.rate();
    }
    return won;
}

// Right after next, this includes the reels which that spin locked.
int FreeGames::countLockedReels() const { return static_cast<int>(std::ranges::count(isLocked, true)); }
