// A run of extra spins that scatters win. One request plays all of them, one claim pays them.
#include "messages/ScatterGameMessages.h"

#include "server/SampleServer.h"
#include "server/Spins.h"

namespace {

constexpr int8_t REFUSED = 1;

void sendGrids(Player& player, const std::vector<SlotTheme::ScatterSpin>& spins) {
    for (const auto& spin : spins) {
        MsgScatterGameIconInfoRet grid;
        grid.result = 0;
        // Compares addresses, not contents, so that an equal grid earlier in the run does not pass
        // for the last one. For this the loop must go by reference.
        grid.isLastGrid = &spin == &spins.back();
        grid.rows = SlotTheme::ROWS;
        grid.columns = SlotTheme::COLUMNS;
        for (int row = 0; row < SlotTheme::ROWS; ++row) {
            for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
                grid.cells.push_back({spin.marks[row][column], spin.grid[row][column]});
            }
        }
        player.send(std::move(grid));
    }
}

void sendLine(Player& player, const SlotTheme::LineWin& win, int64_t bet) {
    MsgScatterGameRewardLineInfo line;
    // Has to be cleared, because play() sends an untouched message of this type to close the list.
    line.isEnd = 0;
    line.setLine(describe(win, bet));
    player.send(std::move(line));
}

// Only the last grid pays, on all 25 lines, whatever number the player had chosen. Rates of 10 and
// 5 at a line bet of 20 make a win of 300. The caller must have checked that spins are left, as
// spins.back() needs at least one grid.
void play(Player& player, const SlotTheme& theme, std::mt19937& random) {
    ScatterGame& game = player.account.scatterGame;
    const auto spins = theme.playScatterGame(random, game.spins);
    sendGrids(player, spins);
    int64_t win = 0;
    for (const auto& line : theme.evaluate(spins.back().grid, SlotTheme::MAX_LINES)) {
        win += line.rate * game.bet;
        sendLine(player, line, game.bet);
    }
    player.send(MsgScatterGameRewardLineInfo());  // the end of the lines
    MsgScatterGameRewardSummary summary;
    summary.totalWin = win;
    player.send(std::move(summary));
    // With no spins left a repeated request is turned down. The coins are not added here but wait
    // in unclaimedWin, where even a win of 0 is stored so that the claim finds something to
    // answer.
    game.spins = 0;
    game.unclaimedWin = win;
}

void announceScatterGame(Player& player) {
    const ScatterGame& game = player.account.scatterGame;
    MsgScatterGameInfo info;
    info.themeId = game.themeId;
    info.available = 1;
    info.spinCount = game.spins;
    info.bet = game.bet;
    player.send(std::move(info));
}

// Whoever goes away before the claim still gets the coins.
void payUnclaimedScatterGame(Account& account) {
    // Emptying the field makes the payment happen once: the claim, leaving the theme and the next
    // login may all come here, and whoever comes later adds 0.
    account.coins += account.scatterGame.unclaimedWin.value_or(0);
    account.scatterGame.unclaimedWin.reset();
}

void addScatterGame(SampleServer& server) {
    server.hooks.loggingIn.add(payUnclaimedScatterGame);
    server.hooks.left.add([](Player& player, int32_t) { payUnclaimedScatterGame(player.account); });
    server.hooks.entered.add([](Player& player, int32_t themeId) {
        const ScatterGame& game = player.account.scatterGame;
        // A game that was won but not yet played is announced again when the player comes back to
        // its theme. Once played, spins is 0 and nothing is said.
        if (game.spins > 0 && game.themeId == themeId) announceScatterGame(player);
    });

    server.answerPlayer<MsgScatterGameRequestSpin>([](Player& player, MsgScatterGameRequestSpin& request) {
        const ScatterGame& game = player.account.scatterGame;
        const SlotTheme* theme = SlotTheme::find(request.themeId);
        if (theme && request.themeId == game.themeId && game.spins > 0) {
            play(player, *theme, player.account.luck.dice("scatter game"));
        } else {
            player.send(MsgScatterGameIconInfoRet());
        }
    });

    server.answerPlayer<MsgScatterGameClaimReward>([](Player& player, MsgScatterGameClaimReward& request) {
        const ScatterGame& game = player.account.scatterGame;
        MsgScatterGameClaimRewardRet answer;
        // Asks whether there is a win, not whether it is above 0, so a run without luck can be
        // claimed too.
        if (request.themeId == game.themeId && game.unclaimedWin) {
            answer.result = 0;
            // Copied first, since paying empties the field.
            answer.coins = *game.unclaimedWin;
            payUnclaimedScatterGame(player.account);
        } else {
            answer.result = REFUSED;
        }
        player.send(std::move(answer));
    });
}

const bool registered = SampleServer::addSubsystem("scatter game", addScatterGame);

}  // namespace

// The new game replaces the whole record, so a win that still waits in it is paid out first or it
// would be lost.
void awardScatterGame(Player& player, const SlotTheme& theme, int spins, int64_t bet) {
    payUnclaimedScatterGame(player.account);
    player.account.scatterGame = {.themeId = theme.id, .spins = spins, .bet = bet, .unclaimedWin = {}};
    announceScatterGame(player);
}
