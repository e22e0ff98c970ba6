#include <algorithm>

#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "server/SampleServer.h"
#include "server/SlotTheme.h"
#include "server/Subsystems.h"

namespace {

constexpr uint8_t NOT_POSSIBLE = 1;
constexpr uint8_t OUT_OF_COINS = 3;
constexpr int8_t NOT_ENOUGH_COINS = 2;
constexpr int64_t BIG_WIN = 5;                    // times the whole bet
constexpr int8_t BIG_WIN_OF_ALL_FREE_SPINS = 10;  // the same for their sum

void refuse(Player& player, uint8_t result) {
    MsgStartSpinReturn refusal;
    refusal.result = result;
    player.send(std::move(refusal));
    if (result != OUT_OF_COINS) return;
    MsgBrokeProtect notice;
    notice.noticeType = NOT_ENOUGH_COINS;
    player.send(std::move(notice));
}

std::vector<IconCell> describe(const SlotTheme::Grid& grid) {
    std::vector<IconCell> cells;
    for (const auto& row : grid) {
        for (const uint8_t icon : row) cells.push_back({0, icon});
    }
    return cells;
}

MsgSpinRewardLineReturn describe(const SlotTheme::LineWin& win, int64_t bet) {
    MsgSpinRewardLineReturn line;
    line.lineId = static_cast<uint8_t>(win.line + 1);
    line.lineCoins = win.rate * bet;
    for (int column = 0; column < win.count; ++column) {
        line.cells.push_back(
            {static_cast<uint8_t>(SlotTheme::rowOfLine(win.line, column)), static_cast<uint8_t>(column)});
    }
    return line;
}

void sendThemeInfo(Player& player, const SlotTheme& theme, int lines, int64_t bet, int bonusGames) {
    MsgSyncThemeInfo info;
    info.themeId = theme.id;
    info.defaultLines = static_cast<int16_t>(lines);
    info.defaultBet = bet;
    info.freeCount = player.account.freeSpins[theme.id].left;
    info.bonusGameCount = static_cast<uint8_t>(bonusGames);
    player.send(std::move(info));
}

// What the reels show, and what turns it into the grid that pays.
void sendResult(Player& player, const SlotTheme& theme, const SlotTheme::Spin& spin, int64_t win, int64_t totalBet) {
    MsgStartSpinReturn result;
    result.winCoins = win;
    result.rows = SlotTheme::ROWS;
    result.columns = SlotTheme::COLUMNS;
    result.icons = describe(spin.grid);
    player.send(std::move(result));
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
void play(Player& player, const SlotTheme& theme, const SlotTheme::Spin& spin, int lines, int64_t bet, int bonusGames) {
    Account& account = player.account;
    FreeSpinRun& run = account.freeSpins[theme.id];
    const bool isFree = run.left > 0;
    const int64_t totalBet = lines * bet;
    const int64_t win = spin.rate() * bet;
    bool isNewLevel = false;
    if (isFree) {
        --run.left;
        ++run.played;
        run.win += win;
    } else {
        account.coins -= totalBet;
        isNewLevel = addExp(player, totalBet);
    }
    if (spin.freeSpins > 0) {
        run.left += spin.freeSpins;
        run.lines = lines;
        run.bet = bet;
    }

    if (isFree || run.left > 0) {
        MsgFreeSpinStatus status;
        status.bigWinMultiple = BIG_WIN_OF_ALL_FREE_SPINS;
        player.send(std::move(status));
    }
    sendThemeInfo(player, theme, lines, bet, bonusGames);
    updateCoins(player);  // without the win, which the game adds itself
    account.coins += win;
    sendResult(player, theme, spin, win, totalBet);
    if (isFree && run.left == 0) {
        MsgFreeSpinEnd end;
        end.freeSpinsPlayed = static_cast<uint16_t>(run.played);
        end.freeSpinTotalWin = run.win;
        player.send(std::move(end));
        run = {};
    }
    if (spin.scatterSpins > 0) awardScatterGame(player, theme, spin.scatterSpins, bet);
    for (const auto& line : spin.wins) player.send(describe(line, bet));
    MsgSpinRewardLineReturn end;
    end.isLast = true;
    player.send(std::move(end));

    if (isNewLevel) {
        MsgLevelUpUpdateBetInfo bets;
        bets.bets = theme.betsAt(account.level);
        player.send(std::move(bets));
        openThemesOfLevel(player);
    }
}

bool isPossible(const SlotTheme& theme, const Account& account, const MsgStartSpin& request) {
    const std::vector<int64_t> bets = theme.betsAt(account.level);
    return request.lines >= 1 && request.lines <= SlotTheme::MAX_LINES &&
           std::find(bets.begin(), bets.end(), request.bet) != bets.end();
}

}  // namespace

void addSpins(SampleServer& server) {
    server.answerPlayer<MsgStartSpin>([&server](Player& player, MsgStartSpin& request) {
        const Account& account = player.account;
        const SlotTheme* theme = SlotTheme::find(request.themeId);
        if (!theme || request.themeId != account.themeId) return refuse(player, NOT_POSSIBLE);
        int lines = request.lines;
        int64_t bet = request.bet;
        if (const auto run = account.freeSpins.find(theme->id);
            run != account.freeSpins.end() && run->second.left > 0) {
            lines = run->second.lines;
            bet = run->second.bet;
        } else if (!isPossible(*theme, account, request)) {
            return refuse(player, NOT_POSSIBLE);
        } else if (account.coins < lines * bet) {
            return refuse(player, OUT_OF_COINS);
        }
        const std::optional<NextSpin> next = server.takeNextSpin();
        if (next && next->refusal != 0) return refuse(player, next->refusal);
        play(player, *theme, next ? next->play(*theme, lines) : theme->spin(server.random(), lines, bet), lines, bet,
             next ? next->bonusGames : 0);
    });
}
