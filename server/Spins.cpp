/*
 * Takes a spin on a machine with pay lines from the request to its last message. spinMachine()
 * settles whether it is free or paid and refuses what cannot be played; then a prepared spin or
 * the caller's draw function supplies the result, and play() books it and tells the player. For
 * standard machines that function is draw(), which follows the player's luck. The account's run of
 * free spins for the theme links one spin to the next: while spins are left in it, it sets lines
 * and bet, and nothing is charged.
 */
#include "server/Spins.h"

#include <algorithm>

#include "messages/ThemeMessages.h"
#include "server/BonusGames.h"
#include "server/economy/Jackpots.h"
#include "server/promotions/Gifts.h"
#include "server/SampleServer.h"

namespace {

constexpr int8_t COINS_GRANTED = 1;
constexpr int8_t NOT_ENOUGH_COINS = 2;
constexpr int64_t BIG_WIN = 5;                    // times the whole bet
constexpr int8_t BIG_WIN_OF_ALL_FREE_SPINS = 10;  // the same for their sum

void sendThemeInfo(Player& player, const SlotTheme& theme, int lines, int64_t bet) {
    MsgSyncThemeInfo info;
    info.themeId = theme.id;
    info.defaultLines = static_cast<int16_t>(lines);
    info.defaultBet = bet;
    info.freeCount = player.account.freeSpins[theme.id].left;
    info.bonusGameCount = countBonusGames(player.account, theme.id);
    player.send(std::move(info));
}

// What the reels show, and what turns it into the grid that pays.
void sendResult(Player& player, const SlotTheme& theme, const SlotTheme::Spin& spin, int64_t win, int64_t totalBet) {
    MsgStartSpinReturn result;
    result.winCoins = win;
    result.rows = SlotTheme::ROWS;
    result.columns = SlotTheme::COLUMNS;
    result.icons = describe(spin.grid);
    if (const FreeSpinRun& run = player.account.freeSpins[theme.id]; !theme.freeSpinMultiples.empty()) {
        // play() has already counted this spin, so the multiple it was paid with stands one place
        // back. After the second free spin played is 2: the spin shown used multiple 1, the next
        // will use multiple 2. This is why the run may be reset only after the result is sent.
        result.freeSpinBetMultiple =
            static_cast<uint8_t>(run.played > 0 ? theme.getFreeSpinMultiple(run.played - 1) : 0);
        result.nextFreeSpinBetMultiple = static_cast<uint8_t>(theme.getFreeSpinMultiple(run.played));
    }
    player.send(std::move(result));
    // Measured against the whole bet, for free spins too: 25 lines at 10 cost 250, so a big win
    // starts at 1250.
    if (win >= BIG_WIN * totalBet) {
        MsgBigWin bigWin;
        bigWin.themeId = theme.id;
        bigWin.bigWinCoins = win;
        player.send(std::move(bigWin));
    }
    if (spin.firstGrid) {
        MsgSpeciThemeIconInfo first;
        first.rows = SlotTheme::ROWS;
        first.columns = SlotTheme::COLUMNS;
        first.cells = describe(*spin.firstGrid);
        player.send(std::move(first));
    }
    if (spin.boost) {
        MsgItemSpeciIconInfo boost;
        boost.row = static_cast<uint8_t>(spin.boost->row);
        boost.column = static_cast<uint8_t>(spin.boost->column);
        boost.replacementCell = {0, spin.boost->before};
        boost.secondCell = {0, spin.boost->after};
        player.send(std::move(boost));
    }
}

// The order counts: free spins left are told before the result, everything that belongs to the result between it and
// its lines, and the closing line ends the spin.
void play(Player& player, const SlotTheme& theme, SlotTheme::Spin spin, int lines, int64_t bet) {
    Account& account = player.account;
    FreeSpinRun& run = account.freeSpins[theme.id];
    const bool isFree = run.left > 0;
    const int64_t totalBet = lines * bet;
    const int32_t levelBefore = account.level;
    // The multiple goes into the lines themselves, before the win is summed up, so that the lines
    // sent at the end show the same coins that are paid. It is looked up before played is counted
    // on.
    for (SlotTheme::LineWin& line : spin.wins) line.rate *= isFree ? theme.getFreeSpinMultiple(run.played) : 1;
    PlayedSpin played{theme.id, lines, bet, totalBet, isFree, isFree ? 0 : totalBet, 0, spin.rate() * bet, &spin};
    player.server.hooks.spinDrawn(player, played);
    // Read after the hook, so that what the hook leaves in played is what gets paid.
    const int64_t win = played.win;
    if (isFree) {
        --run.left;
        ++run.played;
        run.win += win;
    } else {
        account.coins -= totalBet;
        addExp(player, played.exp, played.buffExp);
    }
    // Comes after this spin has been taken off. If the last free spin wins 10 more, left goes from
    // 1 to 0 to 10, and the run continues with its sum and its count instead of ending below.
    if (spin.freeSpins > 0) {
        run.left += spin.freeSpins;
        run.lines = lines;
        run.bet = bet;
    }
    for (int game = 0; game < spin.bonusGames; ++game) awardBonusGame(account, {theme.id, lines, bet});

    // The second half covers the paid spin that has just won free ones, the first half the last
    // free spin, when left is already 0.
    if (isFree || run.left > 0) {
        MsgFreeSpinStatus status;
        status.bigWinMultiple = BIG_WIN_OF_ALL_FREE_SPINS;
        player.send(std::move(status));
    }
    sendThemeInfo(player, theme, lines, bet);
    updateCoins(player);  // without the win, which the game adds itself
    account.coins += win;
    sendResult(player, theme, spin, win, totalBet);
    if (spin.isJackpot) {
        const int64_t jackpot = winJackpot(player, SlotTheme::JACKPOT_MULTIPLE * totalBet);
        // The jackpot is not part of win, so the sum of the run needs it separately, and before
        // the end of the run reports that sum.
        if (isFree) run.win += jackpot;
    }
    if (isFree && run.left == 0) {
        MsgFreeSpinEnd end;
        end.freeSpinsPlayed = static_cast<uint16_t>(run.played);
        end.freeSpinTotalWin = run.win;
        player.send(std::move(end));
        // The next run must start with the first multiple and a sum of 0.
        run = {};
    }
    if (spin.scatterSpins > 0) awardScatterGame(player, theme, spin.scatterSpins, bet);
    player.server.hooks.spinShown(player, played);
    for (const auto& line : spin.wins) player.send(describe(line, bet));
    MsgSpinRewardLineReturn end;
    end.isLast = true;
    player.send(std::move(end));
    player.server.hooks.spinEnded(player, played);

    // addExp() may have raised the level above, but the news waits until the closing line has
    // ended the spin. The hook gets the old level because one spin can pass several.
    if (account.level > levelBefore) {
        MsgLevelUpUpdateBetInfo bets;
        bets.bets = theme.betsAt(account.level);
        player.send(std::move(bets));
        player.server.hooks.levelReached(player, levelBefore);
    }
}

// The bet must be one that the player's level offers, so a request cannot name an amount of its
// own. Free spins skip this check, since their lines and bet come from the run.
bool isPossible(const SlotTheme& theme, const Account& account, const MsgStartSpin& request) {
    const std::vector<int64_t> bets = theme.betsAt(account.level);
    return request.lines >= 1 && request.lines <= SlotTheme::MAX_LINES &&
           std::find(bets.begin(), bets.end(), request.bet) != bets.end();
}

// In the fixed order of luck a player soon sees all that a machine has.
SlotTheme::Spin draw(Player& player, const SlotTheme& theme, int lines, int64_t bet, bool isFree) {
    using Spin = SlotTheme::Spin;
    const auto hasScatters = [](const Spin& spin) { return spin.freeSpins > 0 || spin.scatterSpins > 0; };
    // Both limits are included. Scatters and changed grids are kept out, so that these wishes
    // stand for plain spins and the special ones come only where they are asked for.
    const auto wins = [=](int64_t least, int64_t most) {
        return [=](const Spin& spin) {
            return spin.rate() >= least && spin.rate() <= most && !hasScatters(spin) && !spin.firstGrid;
        };
    };
    const auto nothing = wins(0, 0);
    // Rates count in bets of one line, so the limit grows with the lines: with 25 lines a small
    // win has a rate of 1 to 124, and 125 is five times the whole bet.
    const auto smallWin = wins(1, BIG_WIN * lines - 1);
    const auto bigWin = wins(BIG_WIN * lines, INT64_MAX);
    const std::string name = std::to_string(theme.id);
    Luck& luck = player.account.luck;
    const bool hasJackpot = canWinJackpots(player);
    // strikes() stands last in the condition, so it is not asked for free spins or for players who
    // cannot win jackpots.
    if (hasJackpot && luck.isFixed() && !isFree && luck.strikes("turn of jackpot " + name, 300, 14)) {
        return luck.draw<Spin>("jackpot " + name, [&](std::mt19937& dice) { return theme.spin(dice, lines, bet); },
                               {[=](const Spin& spin) { return spin.isJackpot && nothing(spin); }});
    }
    // With fixed luck a jackpot comes by its own turn above, so one that turns up by the way is
    // refused.
    const auto isUnwanted = [&](const Spin& spin) { return spin.isJackpot && (!hasJackpot || luck.isFixed()); };
    const bool hasBonusGames = player.server.has(EXTRA_BONUS_GAMES);
    if (hasBonusGames && luck.isFixed() && !isFree && luck.strikes("turn of bonus game " + name, 50, 6)) {
        // Uses theme.spin() directly, because roll() below would throw away the very spins wanted
        // here.
        return luck.draw<Spin>("bonus game " + name, [&](std::mt19937& dice) { return theme.spin(dice, lines, bet); },
                               {[=](const Spin& spin) { return spin.bonusGames > 0 && !hasScatters(spin); }});
    }
    const auto roll = [&](std::mt19937& dice) {
        Spin spin = theme.spin(dice, lines, bet);
        // The whole spin is drawn again rather than robbed of its bonus or jackpot, so that the
        // grid still matches what it pays.
        while (isUnwanted(spin) || (spin.bonusGames > 0 && (!hasBonusGames || luck.isFixed()))) {
            spin = theme.spin(dice, lines, bet);
        }
        return spin;
    };
    // Neither wish admits scatters, so a run that follows them does not keep prolonging itself.
    if (isFree) return luck.draw<Spin>("free spins of theme " + name, roll, {smallWin, nothing});
    Luck::Wishes<Spin> wishes = {smallWin, nothing, bigWin, nothing, hasScatters, nothing, smallWin, nothing};
    // From this bet on the second wish becomes a spin whose grid changes before it pays, which the
    // plain wishes exclude.
    if (theme.specialWildBet > 0 && bet >= theme.specialWildBet) {
        wishes[1] = [=](const Spin& spin) { return spin.firstGrid && !hasScatters(spin); };
    }
    return luck.draw("spins of theme " + name, roll, wishes);
}

}  // namespace

void refuseSpin(Player& player, uint8_t result, int64_t missingCoins) {
    MsgStartSpinReturn refusal;
    refusal.result = result;
    player.send(std::move(refusal));
    // The refusal goes out first. missingCoins matters for this result alone.
    if (result == SPIN_OUT_OF_COINS) tellOutOfCoins(player, missingCoins);
}

void tellOutOfCoins(Player& player, int64_t missingCoins) {
    MsgBrokeProtect notice;
    // The help is given before the notice is filled in, because the amount decides which of the
    // two notices it is. The hook below is called in both cases.
    notice.grantedCoins = helpIfBankrupt(player);
    notice.noticeType = notice.grantedCoins > 0 ? COINS_GRANTED : NOT_ENOUGH_COINS;
    player.send(std::move(notice));
    player.server.hooks.outOfCoins(player, missingCoins);
}

// Cells go row by row, so row 1, column 2 is found at index 7.
std::vector<IconCell> describe(const SlotTheme::Grid& grid) {
    std::vector<IconCell> cells;
    for (const auto& row : grid) {
        for (const uint8_t icon : row) cells.push_back({0, icon});
    }
    return cells;
}

// Lines count from 0 here and from 1 in the message. A win that names its cells is shown with
// exactly those; otherwise the first count columns along the line are marked, so a count of 3
// gives columns 0 to 2. The coins are rate times line bet: 20 at a bet of 50 is 1000.
MsgSpinRewardLineReturn describe(const SlotTheme::LineWin& win, int64_t bet) {
    MsgSpinRewardLineReturn line;
    line.lineId = static_cast<uint8_t>(win.line + 1);
    line.lineCoins = win.rate * bet;
    for (const SlotTheme::Cell& cell : win.cells) {
        line.cells.push_back({static_cast<uint8_t>(cell.row), static_cast<uint8_t>(cell.column)});
    }
    for (int column = 0; win.cells.empty() && column < win.count; ++column) {
        line.cells.push_back(
            {static_cast<uint8_t>(SlotTheme::rowOfLine(win.line, column)), static_cast<uint8_t>(column)});
    }
    return line;
}

void spinStandardMachine(Player& player, const SlotTheme& theme, const MsgStartSpin& request) {
    // Capturing by reference is fine here, as the function is used before spinMachine() returns.
    spinMachine(player, theme, request,
                [&](int lines, int64_t bet, bool isFree) { return draw(player, theme, lines, bet, isFree); });
}

void spinMachine(Player& player, const SlotTheme& theme, const MsgStartSpin& request, const DrawSpin& drawSpin) {
    Account& account = player.account;
    const FreeSpinRun& run = account.freeSpins[theme.id];
    const bool isFree = run.left > 0;
    const int lines = isFree ? run.lines : request.lines;
    const int64_t bet = isFree ? run.bet : request.bet;
    if (!isFree && !isPossible(theme, account, request)) return refuseSpin(player, SPIN_NOT_POSSIBLE);
    if (!isFree && account.coins < lines * bet) {
        // Tells what is lacking, not the price: 25 lines at 100 with 2000 coins in hand lack 500.
        return refuseSpin(player, SPIN_OUT_OF_COINS, lines * bet - account.coins);
    }
    // Taken only after the checks, so that a spin refused for its bet or for lack of coins does
    // not use up a prepared one.
    const std::optional<NextSpin> next = player.server.takeNextSpin();
    if (next && next->refusal != 0) return refuseSpin(player, next->refusal, lines * bet);
    play(player, theme, next ? next->play(theme, lines) : drawSpin(lines, bet, isFree), lines, bet);
}
