/*
 * Draws five reels, pays them by ways and plays the two jackpot games. A spin cuts a grid out of
 * the strips and has it evaluated into lines, whose coins stand at the base bet until getWin
 * scales them. The chest game moves on by value, each round giving a new state, and played to its
 * end it also settles the winner of the token game. The measurement runs paid spins, pools, chests
 * and free spins together, to tell how much of the bets comes back.
 */
#include "server/machines/VikingMachine.h"

#include <algorithm>
#include <iterator>
#include <sstream>
#include <utility>

namespace {

using Icons = VikingMachine::Icons;

constexpr int FEWEST_COLUMNS = 3;
// At this bet each grid with a wild would win. The highest of BETS, 100'000, wins with one such
// grid in six.
constexpr int64_t BET_FOR_A_SURE_BONUS = 600'000;  // with a wild on the reels
// Together 30 per mille of each bet: one of 20'000 adds 200, 160, 120 and 120.
constexpr std::array<int64_t, VikingMachine::LEVELS> PER_MILLE_TO_POOLS{10, 8, 6, 6};
// In rising order, as the binary search in afterRound needs it. The first must equal the nextGoal
// that a new ChestGame starts with.
constexpr std::array<int32_t, 6> ROUND_GOALS{600, 1600, 2800, 4200, 5700, 7200};

// Splits at white space, so each piece of a strip's text needs a space at its end, or two codes
// would run into one.
Icons toIcons(const std::string& codes) {
    std::istringstream words(codes);
    return {std::istream_iterator<std::string>(words), {}};
}

// Gives 1 to 4, never 0: even the two smallest chests, 100 and 150, reach the first jackpot goal
// of 250.
int playChestsToTheEnd(std::mt19937& dice) {
    VikingMachine::ChestGame game;
    while (!game.hasEnded) game = game.afterRound(dice);
    return game.getLevel();
}

}  // namespace

const std::array<VikingMachine::Pay, 8> VikingMachine::PAYS{{
    {"M1", {1500, 4000, 10000}},
    {"M2", {1200, 3000, 7500}},
    {"M3", {1000, 2500, 5000}},
    {"F4", {800, 1500, 3000}},
    {"F5", {700, 1500, 3000}},
    {"F6", {600, 1200, 2500}},
    {"F7", {500, 1000, 2000}},
    {"F8", {500, 1000, 2000}},
}};

// The strips are parsed once, at the first call, and the reference stays good afterwards. They
// still hold "AN", which spin replaces.
const Icons& VikingMachine::getStrip(int column) {
    static const Grid strips{
        toIcons("F6 F4 M1 M1 M1 F4 BN F8 F4 F8 F5 F8 F4 F8 BN F8 F5 F7 F5 M1 M1 M1 BN F4 M1 F6 M2 "
                "F6 F7 F6 BN F4 F8 F5 F4 F8 F4 F6 BN F7 F8 F5 F6 F5 F6 F7 BN F8 F4 F8 F7 F8 F6 AN "
                "AN BN AN AN F6 M3 F4 F6 BN F4 F8 F6 M3 F6 F8 F6 BN F7 M3 M2 M3 F4 M2 F4 BN F4"),
        toIcons("F8 F5 F4 AN AN F4 F5 F4 BN M3 F5 F7 M1 M1 M1 M1 AN AN BN F8 F6 F7 F6 F7 M3 F7 M2 "
                "F4 BN F8 F7 F4 F6 WD F5 F8 F5 F7 BN F5 F7 F6 F7 F8 F6 F5 F7 M3 BN F6 M3 F8 M1 WD "
                "WD WD F5 F8 BN F5 F8 F7 F5 F7 F5 M2 F5 F7 BN F8 F7 F8 F4 F5 M1 M1 F5 M2 BN F7"),
        toIcons("F8 F7 F4 F5 F4 M3 F4 F6 F4 BN F8 F7 F8 F4 F6 F8 F6 F8 F5 F7 F4 BN F7 F8 F7 F8 F4 "
                "M3 F5 F7 M2 M1 M1 M1 M1 M1 BN F6 M2 F4 F8 F5 F4 M1 M1 M1 BN M1 AN AN M3 F6 AN AN "
                "WD WD WD WD BN F4 F6 F5 F6 F8 M2 F8 F4 BN F8 F4 F6 F8 M3 F4 F5 F6 F5 F7 BN F6"),
        toIcons("F7 AN AN F5 F7 F6 F7 F5 BN F8 M3 F8 F7 F8 F5 F6 F4 F6 BN F7 M2 F6 F5 F7 F4 F6 F8 "
                "F5 BN F5 F4 F7 F5 F6 F5 F8 M3 WD BN F6 F7 F5 AN AN F6 F7 M2 F7 BN M3 F5 M1 M1 F5 "
                "F7 F4 M1 F4 BN F4 F6 F7 WD WD WD M1 M1 M1 M1 BN F5 F8 M2 F5 F8 F7 F6 F7 BN M3"),
        toIcons("F4 F8 AN AN F8 F6 F4 BN F6 F7 F8 F7 F8 F4 F8 F5 BN F8 F7 F5 F6 F4 F5 F7 F6 BN F6 "
                "F5 F8 M3 F4 M3 F5 M3 BN F4 F5 M1 M1 F6 F4 F7 BN M3 F7 M1 F5 M2 AN AN F7 BN F5 M2 "
                "F5 WD WD WD F6 M2 BN F7 F8 F7 M1 M1 M1 F4 F8 BN F6 F7 F4 F5 F4 F6 F8 F6 BN F6"),
    };
    return strips[column];
}

VikingMachine::Spin VikingMachine::spin(std::mt19937& dice, int64_t bet) {
    std::array<int32_t, COLUMNS> stops{};
    Grid grid;
    for (int column = 0; column < COLUMNS; ++column) {
        const Icons& strip = getStrip(column);
        stops[column] = static_cast<int32_t>(dice() % strip.size());
        for (int row = 0; row < ROWS[column]; ++row) {
            // The strip is a ring: with a stop on its last icon, the rows below go on from index
            // 0.
            const std::string& code = strip[(stops[column] + row) % strip.size()];
            // All "AN" of a column become the same icon, so stacks of them stay stacks, and
            // evaluate never meets the code itself.
            grid[column].push_back(code == "AN" ? REPLACEMENTS[column] : code);
        }
    }
    // The stops are set only now, because evaluate starts from a fresh Spin.
    Spin spin = evaluate(grid);
    spin.stops = stops;
    const bool hasWild = std::ranges::any_of(grid, [](const Icons& icons) { return std::ranges::count(icons, WILD); });
    // The draw lies between 0 and 599'999, so a bet of 20'000 wins once in 30 grids with a wild.
    // Without a wild no number is drawn, which shifts all later luck from the same dice.
    spin.winsBonus = hasWild && static_cast<int64_t>(dice() % BET_FOR_A_SURE_BONUS) < bet;
    return spin;
}

// Gives at most one line for each pay, over as many columns from the left as match. With 1, 2 and
// 2 matching icons and none in the fourth column, M1 has 4 ways over 3 columns: 4 * 1500 = 6000
// coins.
VikingMachine::Spin VikingMachine::evaluate(const Grid& grid) {
    Spin spin;
    spin.grid = grid;
    for (const Pay& pay : PAYS) {
        const auto matches = [&](const std::string& code) { return code == pay.code || code == WILD; };
        int64_t ways = 1;
        int columns = 0;
        // Stops before a column without a match, so ways is never multiplied by zero.
        for (; columns < COLUMNS && std::ranges::any_of(grid[columns], matches); ++columns) {
            ways *= std::ranges::count_if(grid[columns], matches);
        }
        if (columns < FEWEST_COLUMNS) continue;
        Line& line = spin.lines.emplace_back();
        line.coins = ways * pay.coins[columns - FEWEST_COLUMNS];
        for (int i = 0; i < columns; ++i) std::ranges::copy_if(grid[i], std::back_inserter(line.icons[i]), matches);
    }
    // A wild does not stand in for the bonus icon here.
    spin.winsFreeSpins = std::ranges::all_of(grid, [](const Icons& icons) { return std::ranges::count(icons, BONUS); });
    // This line has no coins, so it shows the icons without changing getWin.
    if (spin.winsFreeSpins) spin.lines.emplace_back().icons.fill({BONUS});
    return spin;
}

int64_t VikingMachine::Spin::getWin(int64_t bet) const {
    int64_t coins = 0;
    for (const Line& line : lines) coins += line.coins;
    // Divides first, which is exact for all BETS, being multiples of 5'000. Any other bet would be
    // rounded down to one.
    return coins * (bet / BASE_BET);
}

bool VikingMachine::Spin::shows(const std::string& code, int column) const {
    return std::ranges::count(grid[column], code) > 0;
}

// Both ends can come: 6 to 11 is 6 plus a draw of 0 to 5.
int32_t VikingMachine::Scheme::drawMultiple(std::mt19937& dice) const {
    return lowMultiple + static_cast<int32_t>(dice() % (highMultiple - lowMultiple + 1));
}

void VikingMachine::feedPools(Pools& pools, int64_t bet) {
    for (int i = 0; i < LEVELS; ++i) pools[i] += bet * PER_MILLE_TO_POOLS[i] / 1000;
}

// Leaves this game as it was, so the caller must keep the result.
VikingMachine::ChestGame VikingMachine::ChestGame::afterRound(std::mt19937& dice) const {
    const size_t first = dice() % CHESTS.size();
    // A step of 1 to 11 around the 12 chests never lands on the first again: from 10, a draw of 3
    // leads to (10 + 1 + 3) % 12 = 2.
    const size_t second = (first + 1 + dice() % (CHESTS.size() - 1)) % CHESTS.size();
    ChestGame next = *this;
    next.picks = {CHESTS[first], CHESTS[second]};
    next.total += CHESTS[first] + CHESTS[second];
    // The first goal above the total, so a lucky round skips some: 1700 after the first round
    // makes 2800 the next goal. Exactly 600 passes and asks for 1600.
    const auto goal = std::ranges::upper_bound(ROUND_GOALS, next.total);
    next.hasEnded = next.total < nextGoal || goal == ROUND_GOALS.end();
    next.nextGoal = next.hasEnded ? 0 : *goal;
    return next;
}

// Counts the goals that the total has reached: 2099 gives 1, 2100 gives 2.
int VikingMachine::ChestGame::getLevel() const {
    return static_cast<int>(std::ranges::upper_bound(JACKPOT_GOALS, total) - JACKPOT_GOALS.begin());
}

// Each jackpot is as likely as in the other game, so that the choice costs nothing.
std::vector<int> VikingMachine::drawTokens(std::mt19937& dice) {
    const int winner = playChestsToTheEnd(dice);
    std::vector<int> levels;
    // The winner lies there twice and each other level at most twice, so no level is complete
    // before the last tap.
    for (int level = 1; level <= LEVELS; ++level) levels.insert(levels.end(), level == winner ? 2 : dice() % 3, level);
    std::ranges::shuffle(levels, dice);
    // Added after the shuffle, so that the third token of the winner stays last.
    levels.push_back(winner);
    return levels;
}

// Both spins and bet must be above 0, since the result is divided by them.
double VikingMachine::measureReturn(std::mt19937& dice, int spins, int64_t bet, const Scheme& scheme) {
    Pools pools = FIRST_POOLS;
    int64_t won = 0;
    for (int i = 0; i < spins; ++i) {
        // Fed before the spin, so a jackpot won now includes this bet's share.
        feedPools(pools, bet);
        const Spin paid = spin(dice, bet);
        won += paid.getWin(bet);
        if (paid.winsBonus) {
            const int pool = playChestsToTheEnd(dice) - 1;
            won += std::exchange(pools[pool], FIRST_POOLS[pool]);
        }
        for (int left = paid.winsFreeSpins ? scheme.spins : 0; left > 0; --left) {
            // A free spin costs nothing and feeds no pool. The bet of 0 rules out the chest, while
            // the win below counts at the bet that was paid.
            const Spin free = spin(dice, 0);
            won += free.getWin(bet) * scheme.drawMultiple(dice);
            // Free spins can win more of themselves, which join those still left.
            if (free.winsFreeSpins) left += scheme.spins;
        }
    }
    return static_cast<double>(won) / (static_cast<double>(bet) * spins);
}
