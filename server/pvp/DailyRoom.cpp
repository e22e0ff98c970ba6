// The room of the daily tournament: spins cost coins and win points, and so does its card game.
#include <algorithm>

#include "messages/DailyPvpMessages.h"
#include "server/pvp/DailyMachine.h"
#include "server/pvp/DailyRanks.h"
#include "server/SampleServer.h"
#include "server/Spins.h"

namespace {

constexpr int8_t REFUSED = 1;
constexpr int LINES = SlotTheme::MAX_LINES;
constexpr int16_t CARD_GAME = 4;
constexpr int8_t PICKS = 3;

struct CardGame {
    std::vector<MsgDailyPvpMiniGameInfo::MINIGAME_ICON_INFO_tag> cards;
    int64_t bet = 0;  // of a line
    int8_t picksLeft = PICKS;
    int32_t multiple = 0;
};

// Leaving or logging in again clears only isInRoom. Free spins and an unfinished card game wait
// for the player's return.
struct DailyStay {
    bool isInRoom = false;
    FreeSpinRun freeSpins;
    std::optional<CardGame> cardGame;
};

const std::vector<int64_t>& getDailyBets() { return DailyMachine::getTheme().bets; }

// Serves any message with a result field, where 0 means granted. All other fields keep their
// defaults.
template <class Answer>
void answerWith(Player& player, bool isGranted) {
    Answer answer;
    answer.result = isGranted ? 0 : REFUSED;
    player.send(std::move(answer));
}

void tellRoom(Player& player) {
    MsgDailyPvpRoomInfo info;
    info.themeId = DailyMachine::getTheme().id;
    info.roomValue = 1;
    info.themeResId = static_cast<int16_t>(DailyMachine::getTheme().resId);
    info.miniGameId = CARD_GAME;
    player.send(std::move(info));
}

void joinRoom(Player& player, MsgDailyPvpJoinRoom& request) {
    const SlotTheme& theme = DailyMachine::getTheme();
    auto& stay = player.account.part<DailyStay>();
    // Only the tournament's own theme is accepted, and only while the account's themeId is 0.
    if (request.themeId != theme.id || player.account.themeId != 0)
        return answerWith<MsgDailyPvpJoinRoomRet>(player, false);
    stay.isInRoom = true;
    MsgDailyPvpJoinRoomRet answer;
    answer.roomKey = theme.id;
    answer.minBonusIcons = DailyMachine::MIN_SYMBOLS;
    answer.minScatterIcons = SlotTheme::MIN_SCATTERS;
    answer.roomValue3 = answer.roomValue16 = LINES;
    answer.freeSpinsLeft = stay.freeSpins.left;
    // Free spins left from an earlier stay go on at the bet that won them. Otherwise the first bet
    // of the theme is proposed.
    answer.defaultBet = stay.freeSpins.left > 0 ? stay.freeSpins.bet : getDailyBets().front();
    answer.bets = getDailyBets();
    // Pairs the counts 3, 4 and 5 with the jackpots in the order of the table, the same pairing
    // that DailyMachine::judge uses.
    for (int8_t count = DailyMachine::MIN_SYMBOLS; const int64_t points : DailyMachine::JACKPOTS) {
        answer.jackpotRules.push_back({count++, points});
    }
    for (const SlotTheme::Pay& pay : theme.pays)
        answer.iconRules.push_back({pay.icon, {pay.rates.begin(), pay.rates.end()}});
    player.send(std::move(answer));
    joinDay(player);
}

void leaveRoom(Player& player, MsgDailyPvpLeaveRoom&) {
    player.account.part<DailyStay>().isInRoom = false;
    leaveDay(player);
    answerWith<MsgDailyPvpLeaveRoomRet>(player, true);
}

// --- The card game: the values of three cards, times the bet of a line

void dealCards(Player& player, int64_t bet) {
    constexpr int32_t VALUES[] = {5, 10, 20, 50, 100};
    CardGame& game = player.account.part<DailyStay>().cardGame.emplace();
    game.bet = bet;
    for (int32_t kind = 0; kind < std::ssize(VALUES); ++kind) {
        game.cards.insert(game.cards.end(), std::size(VALUES) - kind, {kind + 1, 0, VALUES[kind]});
    }
    std::ranges::shuffle(game.cards, player.account.luck.dice("cards of the day"));
    MsgDailyPvpMiniGameInfo info;
    info.picksLeft = game.picksLeft;
    info.cards = game.cards;
    player.send(std::move(info));
}

// Only answers whether a game has been dealt. The cards were already sent by dealCards, and
// nothing changes here.
void enterCardGame(Player& player, MsgEnterDailyPvpMiniGame&) {
    answerWith<MsgEnterDailyPvpMiniGameRet>(player, player.account.part<DailyStay>().cardGame.has_value());
}

void pickCard(Player& player, MsgSelectDailyMiniGame& request) {
    auto& game = player.account.part<DailyStay>().cardGame;
    // The conversion turns a negative index into a huge one, so the single comparison with the
    // size refuses both ends. It has to stand before the card is looked at.
    const auto index = static_cast<size_t>(request.cardIndex);
    if (!game || game->picksLeft == 0 || index >= game->cards.size() || game->cards[index].opened) {
        return answerWith<MsgSelectDailyMiniGameRet>(player, false);
    }
    auto& card = game->cards[index];
    card.opened = 1;
    game->multiple += card.cardValue;
    // Points are credited with each card, not at the end of the game. At a bet of 200, the cards
    // 5, 20 and 100 add 1'000, 4'000 and 20'000.
    addToDay(player, card.cardValue * game->bet);
    MsgSelectDailyMiniGameRet answer;
    answer.picksLeft = --game->picksLeft;
    answer.resultValue = card.cardValue;
    answer.baseCoins = game->bet;
    answer.multiple = game->multiple;
    // Reported in whole units, unlike the ranking's hundredths: a multiple of 125 at a bet of 200
    // shows 250.
    answer.totalCoins = game->multiple * game->bet / 100;
    player.send(std::move(answer));
}

// Throws the game away, even with picks left. Nothing is paid here, since pickCard has already
// credited the points. A second request finds no game and is refused.
void endCardGame(Player& player, MsgEndDailyMiniGame&) {
    answerWith<MsgEndDailyMiniGameRet>(
        player, std::exchange(player.account.part<DailyStay>().cardGame, std::nullopt).has_value());
}

// --- Spins

// In the fixed order: a win, the cards, free spins, a jackpot.
DailyMachine::Spin drawDailySpin(Player& player, bool isFree) {
    using Spin = DailyMachine::Spin;
    // A prepared grid goes before luck, but is judged like any other. A prepared spin without a
    // grid falls through to the draw.
    if (const std::optional<NextSpin> next = player.server.takeNextSpin(); next && next->grid) {
        return DailyMachine::judge(*next->grid);
    }
    // All three conditions must match exactly, so a spin that wins both cards and a jackpot fits
    // none of these filters.
    const auto only = [](bool cards, bool freeSpins, bool jackpot) {
        return [=](const Spin& spin) {
            return spin.winsCards == cards && (spin.freeSpins > 0) == freeSpins && (spin.jackpot > 0) == jackpot;
        };
    };
    // The rate is measured against the lines paid for: from once the cost of the spin up to, but
    // not including, five times, where spinInDay would announce a big win.
    const auto win = [=](const Spin& spin) {
        return spin.rate() >= LINES && spin.rate() < 5 * LINES && only(false, false, false)(spin);
    };
    Luck& luck = player.account.luck;
    // The filters for free spins leave out cards, further free spins and jackpots, so a drawn run
    // is not meant to extend itself.
    if (isFree) return luck.draw<Spin>("free spins of the day", DailyMachine::spin, {win, only(false, false, false)});
    return luck.draw<Spin>("spins of the day", DailyMachine::spin,
                           {win, only(true, false, false), only(false, true, false), only(false, false, true)});
}

// The closing message with isLast goes out even when there are no wins, so the list of lines
// always has an end.
void tellLines(Player& player, const SlotTheme::Spin& spin, int64_t bet) {
    for (const auto& win : spin.wins) {
        MsgDailyPvpLineInfo line;
        line.setLine(describe(win, bet));
        player.send(std::move(line));
    }
    MsgDailyPvpLineInfo last;
    last.isLast = true;
    player.send(std::move(last));
}

// Expects run.left to be already reduced by the current spin. At 0 it reports the totals and
// clears the run, so that the next one counts from nothing.
void countFreeSpin(Player& player, FreeSpinRun& run, int64_t points) {
    ++run.played;
    run.win += points;
    if (run.left > 0) return;
    MsgDailyPvpFreeSpinEnd end;
    end.freeSpinCount = static_cast<uint16_t>(run.played);
    end.freeSpinWin = run.win;
    player.send(std::move(end));
    run = {};
}

void spinInDay(Player& player, MsgDailyPvpStartSpin& request) {
    constexpr int64_t BIG_WIN = 5;
    auto& stay = player.account.part<DailyStay>();
    FreeSpinRun& run = stay.freeSpins;
    // Read before the run changes, because the cost, the draw and the counting below all depend on
    // what this spin was at its start.
    const bool isFree = run.left > 0;
    // In a free spin the bet in the request is ignored, so free spins can't be won at a low bet
    // and played at a high one.
    const int64_t bet = isFree ? run.bet : request.bet;
    // The bet must be one of the theme's, which also rules out zero or negative amounts unless the
    // theme lists them.
    if (!stay.isInRoom || !std::ranges::count(getDailyBets(), bet))
        return answerWith<MsgDailyPvpStartSpinRet>(player, false);
    const int64_t cost = isFree ? 0 : bet * LINES;
    if (player.account.coins < cost) {
        answerWith<MsgDailyPvpStartSpinRet>(player, false);
        MsgBrokeProtect notice;
        notice.noticeType = 2;
        return player.send(std::move(notice));
    }
    const DailyMachine::Spin spin = drawDailySpin(player, isFree);
    // The jackpot is a fixed amount that does not grow with the bet. The sum goes to the ranking
    // as points, and the player's coins only ever pay the cost here.
    const int64_t points = spin.rate() * bet + spin.jackpot;
    player.account.coins -= cost;
    updateCoins(player);
    addToDay(player, points, cost);
    // The flag counts as 1, so a free spin uses itself up. A paid spin with scatters goes from 0
    // to 3, a plain free spin from 3 to 2, and one that wins again from 3 to 5.
    run.left += spin.freeSpins - isFree;
    run.bet = bet;

    MsgDailyPvpStartSpinRet result;
    result.rows = SlotTheme::ROWS;
    result.columns = SlotTheme::COLUMNS;
    result.oldIcons = result.realIcons = describe(spin.grid);
    result.winCoins = result.awardPoints = points;
    result.bonusGame = spin.winsCards ? CARD_GAME : 0;
    result.freeSpinsLeft = run.left;
    result.roomValue16 = LINES;
    result.nextBet = bet;
    player.send(std::move(result));
    // Compares with the full price of the bet, not with cost, which is 0 in a free spin and would
    // make every one a big win.
    if (points >= BIG_WIN * bet * LINES) {
        MsgNotifyDailyPvpBigWinInfo bigWin;
        bigWin.bigWinCoins = points;
        player.send(std::move(bigWin));
    }
    if (spin.winsCards) dealCards(player, bet);
    // Comes after the result, so the summary of a finished run follows its last spin. It may clear
    // run, which is why the lines below use the local bet.
    if (isFree) countFreeSpin(player, run, points);
    tellLines(player, spin, bet);
}

void addDailyRoom(SampleServer& server) {
    server.hooks.loggingIn.add([](Account& account) { account.part<DailyStay>().isInRoom = false; });
    server.hooks.greet.add(tellRoom);
    server.answerPlayer<MsgDailyPvpJoinRoom>(joinRoom);
    server.answerPlayer<MsgDailyPvpLeaveRoom>(leaveRoom);
    server.answerPlayer<MsgDailyPvpStartSpin>(spinInDay);
    server.answerPlayer<MsgEnterDailyPvpMiniGame>(enterCardGame);
    server.answerPlayer<MsgSelectDailyMiniGame>(pickCard);
    server.answerPlayer<MsgEndDailyMiniGame>(endCardGame);
}

const bool registered = SampleServer::addSubsystem("daily tournament room", addDailyRoom);

}  // namespace
