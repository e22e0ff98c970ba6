// Tokens that spins of the standard machines win, and the board that three of them open.
#include <algorithm>

#include "messages/MetaGameMessages.h"
#include "server/Crowd.h"
#include "server/machines/SideGames.h"
#include "server/SampleServer.h"

namespace {

constexpr int8_t REFUSED = 1;
constexpr int32_t FULL_PRICE_OF_UNDOING = 10;
constexpr int32_t PERCENT_CHARGED = 80;
// 10 * 80 / 100 = 8 gems.
constexpr int32_t PRICE_OF_UNDOING = FULL_PRICE_OF_UNDOING * PERCENT_CHARGED / 100;
constexpr int MOST_UNDOINGS = 2;

// One for the whole server. Until somebody collects, it names a player from the crowd and a
// made-up win.
struct LastWinner {
    int64_t orvId = getCrowd().front().orvId;
    int64_t coins = 450'000;
};

struct OpenBoard {
    int32_t themeId = 0;
    int64_t bet = 0;
    MetaBoard board = {};
    int undoings = 0;
};

// Tokens are kept by theme, but only one board can be open at a time, whichever theme it belongs
// to.
struct TokenCases {
    std::map<int32_t, std::vector<int64_t>> tokens;  // by theme; they stay until their board has been played
    int tokensEver = 0;
    // Stays set from spin to spin until a token finds a place on the reels.
    bool isTokenDue = false;
    // Set when the spin is drawn and cleared when it is shown, so the message about the token
    // doesn't come before the reels.
    bool hasNewToken = false;
    std::optional<OpenBoard> open;
};

void tellTokens(Player& player, int32_t themeId) {
    const auto& winner = player.server.part<LastWinner>();
    MsgRewardMetaGameInfo info;
    info.themeId = themeId;
    info.maxRatio = MetaBoard::BIG_AWARD;
    info.lastWinnerAccountId = winner.orvId;
    info.lastWinnerCoins = winner.coins;
    info.tokenBets = player.account.part<TokenCases>().tokens[themeId];
    info.allowPlay = std::ssize(info.tokenBets) >= MetaBoard::TOKENS;
    player.send(std::move(info));
}

// In the fixed order the second theme and Age of Steam fill a case at once.
bool isTurnOfToken(Account& account, int32_t themeId) {
    const bool isEager = themeId == 2 || themeId == 44;
    // tokensEver counts over all themes and isn't reset when a board is played, so this help ends
    // with the first full set.
    if (account.luck.isFixed() && isEager && account.part<TokenCases>().tokensEver < MetaBoard::TOKENS) {
        return true;
    }
    return account.luck.strikes("token", MetaBoard::SPINS_A_TOKEN, 10);
}

void drawToken(Player& player, PlayedSpin& spin) {
    auto& cases = player.account.part<TokenCases>();
    auto& tokens = cases.tokens[spin.themeId];
    // Only paid spins on the reels of a standard theme win tokens, and a full case takes no more
    // until its board has been played.
    if (!spin.reels || spin.isFree || !SlotTheme::find(spin.themeId) || std::ssize(tokens) >= MetaBoard::TOKENS) return;
    // Luck is asked first, even if a token is already due, so each spin that gets here counts
    // towards the next one. Swapping the two sides would skip the question on those spins.
    cases.isTokenDue = isTurnOfToken(player.account, spin.themeId) || cases.isTokenDue;
    // If the reels have no room for the token, it stays due and the next spin tries again.
    if (!cases.isTokenDue || !spin.reels->addToken(player.account.luck.dice("place of a token"), spin.lines)) return;
    spin.win += MetaBoard::TOKEN_PAY * spin.bet;
    // The total bet is kept with the token, since openBoard draws the board's bet from these.
    tokens.push_back(spin.totalBet);
    ++cases.tokensEver;
    cases.isTokenDue = false;
    cases.hasNewToken = true;
}

std::vector<MsgSelectBetRet::METAGAME_ICON_INFO_tag> describeCards(const MetaBoard& board) {
    std::vector<MsgSelectBetRet::METAGAME_ICON_INFO_tag> cards;
    for (int id = 0; id < MetaBoard::CARDS; ++id) {
        constexpr int KIND_BIG_AWARD = 9;
        const int value = board.cards[id];
        // Values from 4 up share kind 4, except for the big award: 3 gives kind 3 and 7 gives kind
        // 4.
        const int kind = value == MetaBoard::BIG_AWARD ? KIND_BIG_AWARD : std::min(value, 4);
        cards.push_back({id, value, static_cast<int8_t>(kind)});
    }
    return cards;
}

MetaGameScore describeScore(const MetaBoard& board) {
    return {.multiplier = board.multiplier, .collectMultiplier = board.multiplier, .continueCount = board.runsLeft};
}

OpenBoard* findBoard(Player& player, int32_t themeId) {
    auto& open = player.account.part<TokenCases>().open;
    return open && open->themeId == themeId ? &*open : nullptr;
}

// What it pays. One on which the light has never stopped leaves him his tokens.
int64_t closeBoard(Account& account) {
    auto& cases = account.part<TokenCases>();
    // Taking the board out first means a second call finds none and pays 0.
    const std::optional<OpenBoard> open = std::exchange(cases.open, std::nullopt);
    // The board is gone here as well, but the tokens stay, so he can open a new one with them.
    if (!open || open->board.multiplier == 0) return 0;
    cases.tokens[open->themeId].clear();
    // A bet of 5000 and a multiplier of 12 pay 60'000.
    const int64_t win = open->bet * open->board.multiplier;
    account.coins += win;
    return win;
}

void openBoard(Player& player, MsgSelectBet& request) {
    auto& cases = player.account.part<TokenCases>();
    const auto& tokens = cases.tokens[request.themeId];
    MsgSelectBetRet answer;
    if (request.themeId != player.account.themeId || std::ssize(tokens) < MetaBoard::TOKENS || cases.open) {
        answer.result = REFUSED;
        return player.send(std::move(answer));
    }
    // Each token is as likely as the next to set the bet: with 100, 100 and 500 the board is
    // played for 500 one time in three. The tokens stay in the case until closeBoard clears them.
    cases.open = {request.themeId, tokens[player.account.luck.dice("bet of a board")() % tokens.size()]};
    answer.usedBet = cases.open->bet;
    answer.resetCash = PRICE_OF_UNDOING;
    answer.beforeCash = FULL_PRICE_OF_UNDOING;
    answer.onSalePercent = PERCENT_CHARGED;
    answer.cards = describeCards(cases.open->board);
    player.send(std::move(answer));
}

void runLight(Player& player, MsgPlayerMetaGame& request) {
    OpenBoard* open = findBoard(player, request.themeId);
    MsgPlayerMetaGameRet answer;
    if (!open || !open->board.canRun()) {
        answer.result = REFUSED;
        return player.send(std::move(answer));
    }
    const auto roll = [&](std::mt19937& dice) {
        // Each roll runs the light on a copy, so a result that isn't wanted leaves the open board
        // as it was.
        MetaBoard board = open->board;
        board.run(dice);
        return board;
    };
    const auto wins = [](const MetaBoard& board) { return !board.isBombed && board.cards[board.stopCard] > 2; };
    const auto explodes = [](const MetaBoard& board) { return board.isBombed; };
    // The fixed order alternates a good card with a bomb, so that undoing can be tried twice on
    // one board.
    open->board = player.account.luck.draw<MetaBoard>("board", roll, {wins, explodes, wins, explodes});
    answer.pickedDataId = static_cast<int8_t>(open->board.stopCard);
    answer.score = describeScore(open->board);
    answer.cards = describeCards(open->board);
    player.send(std::move(answer));
}

void undoBomb(Player& player, MsgResetMetaGame& request) {
    enum { TOO_FEW_GEMS = 1, NO_UNDOING_LEFT = 2, NO_BOMB = 3 };
    OpenBoard* open = findBoard(player, request.themeId);
    MsgResetMetaGameRet answer;
    // The order of the checks decides which reason he is told: no bomb, then no undoing left, then
    // too few gems.
    if (!open || !open->board.isBombed) {
        answer.result = NO_BOMB;
    } else if (open->undoings == MOST_UNDOINGS) {
        answer.result = NO_UNDOING_LEFT;
    } else if (player.account.gems < PRICE_OF_UNDOING) {
        answer.result = TOO_FEW_GEMS;
    } else {
        player.account.gems -= PRICE_OF_UNDOING;
        // Counted by board, so one board costs at most 2 * 8 = 16 gems.
        ++open->undoings;
        open->board.undoBomb();
        answer.score = describeScore(open->board);
        updateCoins(player);
    }
    player.send(std::move(answer));
}

void collect(Player& player, MsgEndMetaGame& request) {
    Account& account = player.account;
    const OpenBoard* open = findBoard(player, request.themeId);
    MsgEndMetaGameRet answer;
    if (!open || open->board.multiplier == 0) {
        // With nothing won yet, this drops the board but leaves the tokens. The request is refused
        // all the same.
        closeBoard(account);
        answer.result = REFUSED;
        return player.send(std::move(answer));
    }
    // Bet and multiplier are copied before closeBoard, which empties the optional that open points
    // into.
    answer.awardCoins = open->bet;
    answer.bonusValue = answer.boardValue3 = open->board.multiplier;
    answer.paidCoins = closeBoard(account);
    // During a run of free spins the award also goes into the run's total. The coins themselves
    // were added by closeBoard.
    if (FreeSpinRun& run = account.freeSpins[request.themeId]; run.played > 0) run.win += answer.paidCoins;
    player.server.part<LastWinner>() = {account.orvId, answer.paidCoins};
    player.send(std::move(answer));
    updateCoins(player);
    // Told last, when the case has been emptied and the new winner is in place.
    tellTokens(player, request.themeId);
}

void addMetaGame(SampleServer& server) {
    server.answerPlayer<MsgSelectBet>(openBoard);
    server.answerPlayer<MsgPlayerMetaGame>(runLight);
    server.answerPlayer<MsgResetMetaGame>(undoBomb);
    server.answerPlayer<MsgEndMetaGame>(collect);
    // Without the extra no tokens are drawn, though requests are still answered.
    if (!server.has(EXTRA_META_GAME)) return;
    server.hooks.loggingIn.add(closeBoard);
    // A board left open is paid for what it has reached, but without making him the last winner.
    server.hooks.left.add([](Player& player, int32_t) { closeBoard(player.account); });
    server.hooks.entered.add([](Player& player, int32_t themeId) {
        if (SlotTheme::find(themeId)) tellTokens(player, themeId);
    });
    server.hooks.spinDrawn.add(drawToken);
    server.hooks.spinShown.add([](Player& player, const PlayedSpin& spin) {
        if (std::exchange(player.account.part<TokenCases>().hasNewToken, false)) tellTokens(player, spin.themeId);
    });
}

// Late among the subsystems: boosts have had their say on the reels by then.
const bool registered = SampleServer::addSubsystem("tokens and their board", addMetaGame);

}  // namespace
