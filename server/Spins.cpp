#include <algorithm>

#include "messages/RoleMessages.h"
#include "messages/SpinMessages.h"
#include "server/SampleServer.h"
#include "server/SlotTheme.h"
#include "server/Subsystems.h"

namespace {

constexpr uint8_t NOT_POSSIBLE = 1;
constexpr uint8_t OUT_OF_COINS = 3;
constexpr int8_t NOT_ENOUGH_COINS = 2;

void refuse(Player& player, uint8_t result) {
    MsgStartSpinReturn refusal;
    refusal.result = result;
    player.send(std::move(refusal));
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

// The order counts: free spins left (MsgSyncThemeInfo) are told before the result, everything that belongs to the
// result between it and its lines, and the closing line ends the spin.
void spin(Player& player, const SlotTheme& theme, const MsgStartSpin& request, std::mt19937& random) {
    Account& account = player.account;
    account.coins -= request.lines * request.bet;
    // The game adds the win itself, so it is told the coins without it.
    MsgUpdatePlayerInfo coins;
    coins.coins = account.coins;
    coins.gems = account.gems;
    player.send(std::move(coins));

    const SlotTheme::Grid grid = theme.spin(random);
    const auto wins = theme.evaluate(grid, request.lines);
    MsgStartSpinReturn result;
    for (const auto& win : wins) result.winCoins += win.rate * request.bet;
    result.rows = SlotTheme::ROWS;
    result.columns = SlotTheme::COLUMNS;
    for (const auto& row : grid) {
        for (const uint8_t icon : row) result.icons.push_back({0, icon});
    }
    account.coins += result.winCoins;
    player.send(std::move(result));

    for (const auto& win : wins) player.send(describe(win, request.bet));
    MsgSpinRewardLineReturn end;
    end.isLast = true;
    player.send(std::move(end));
}

}  // namespace

void addSpins(SampleServer& server) {
    server.answerPlayer<MsgStartSpin>([&server](Player& player, MsgStartSpin& request) {
        const SlotTheme* theme = SlotTheme::find(request.themeId);
        if (!theme || request.themeId != player.account.themeId || request.lines < 1 ||
            request.lines > SlotTheme::MAX_LINES ||
            std::count(theme->bets.begin(), theme->bets.end(), request.bet) == 0) {
            refuse(player, NOT_POSSIBLE);
        } else if (player.account.coins < request.lines * request.bet) {
            refuse(player, OUT_OF_COINS);
            MsgBrokeProtect notice;
            notice.noticeType = NOT_ENOUGH_COINS;
            player.send(std::move(notice));
        } else {
            spin(player, *theme, request, server.random());
        }
    });
}
