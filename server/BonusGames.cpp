// What all bonus games have in common: they are won, entered, played step by step and left.
#include "server/BonusGames.h"

#include <algorithm>

#include "server/SampleServer.h"

namespace {

// Belongs to the server and is filled by addBonusGame; a theme that is added twice keeps the later
// kind.
struct BonusGameKinds {
    std::map<int32_t, BonusGameKind> byTheme;
};

// While there is one, its queue stands in for those of the themes, and addScore for the payment in
// coins.
struct Contest {
    int32_t themeId;
    std::function<void(Player&, int64_t)> addScore;
    std::deque<WonBonusGame> waiting = {};
};

// Belongs to the account. Games waiting by theme outlast a logout, while the running game and the
// contest are ended by the settle function in addBonusGames.
struct PlayersBonusGames {
    std::map<int32_t, std::deque<WonBonusGame>> waiting;  // by theme
    std::unique_ptr<BonusGame> running;
    std::optional<Contest> contest;

    // In a contest the theme asked for doesn't matter. Otherwise a theme without games gets an
    // empty queue.
    std::deque<WonBonusGame>& getWaiting(int32_t themeId) { return contest ? contest->waiting : waiting[themeId]; }
};

// Takes the game out before settling it, so none is running afterwards. The sum is only returned:
// leaveBonusGame pays it with a message, settle adds it silently.
int64_t endRunningGame(Account& account) {
    const std::unique_ptr<BonusGame> game = std::move(account.part<PlayersBonusGames>().running);
    return game ? game->settle(account) : 0;
}

void enterBonusGame(Player& player, MsgMiniGameEnterRequest& request) {
    constexpr int8_t NO_GAME_LEFT = 1;
    auto& games = player.account.part<PlayersBonusGames>();
    const auto& kinds = player.server.part<BonusGameKinds>().byTheme;
    const auto kind = kinds.find(request.themeId);
    MsgMiniGameEnterResponse answer;
    if (kind != kinds.end()) answer.miniGameType = kind->second.type;
    // Outside a contest he can only enter games of the room he is in.
    const int32_t themeId = games.contest ? games.contest->themeId : player.account.themeId;
    auto& waiting = games.getWaiting(themeId);
    // Must come before front(), which needs a game in the queue. A running game also refuses, or
    // the new one would replace it unsettled.
    if (kind == kinds.end() || games.running || request.themeId != themeId || waiting.empty()) {
        answer.result = NO_GAME_LEFT;
        return player.send(std::move(answer));
    }
    games.running = kind->second.create(player, waiting.front());
    waiting.pop_front();
    answer.bet = games.running->getBet();
    player.send(std::move(answer));
    // Only after the response, so that whatever the game sends at its start follows the news that
    // he is in.
    games.running->begin(player);
}

template <class Answer>
void refuseStepWith(Player& player) {
    Answer answer;
    answer.result = 1;
    player.send(std::move(answer));
}

// A step without a running game is refused with the message type that belongs to its request.
void playBonusGame(Player& player, MsgMiniGameStageRequest& request) {
    if (const auto& game = player.account.part<PlayersBonusGames>().running) return game->play(player, request);
    switch (request.requestType) {
        case MsgMiniGameStageRequest::RT_STAGE:
            return refuseStepWith<MsgMiniGameStageResponse>(player);
        case MsgMiniGameStageRequest::RT_RESPIN:
            return refuseStepWith<MsgMiniGameRespinSpinResult>(player);
        case MsgMiniGameStageRequest::RT_FIND_PAIR:
            return refuseStepWith<MsgFindPairMiniGameAck>(player);
        case MsgMiniGameStageRequest::RT_AGE_OF_STEAM:
            return refuseStepWith<MsgMiniGameChoiceBetReturn>(player);
        default:
            refuseStepWith<MsgMiniGameStartSpinReturn>(player);
            MsgMiniGameSpinRewardLineReturn end;
            end.isLast = true;
            player.send(std::move(end));
    }
}

void leaveBonusGame(Player& player, MsgMiniGameLeaveRequest& request) {
    // Paid before updateCoins, so that the coins there include it. In a contest payBonusWin turns
    // it into score.
    if (const int64_t unpaid = endRunningGame(player.account); unpaid > 0) payBonusWin(player, unpaid);
    updateCoins(player);
    MsgMiniGameLeaveResponse answer;
    answer.themeId = request.themeId;
    // The game just left was taken from the queue on entering, so this counts what remains.
    answer.bonusGameCount = countBonusGames(player.account, request.themeId);
    player.send(std::move(answer));
}

void addBonusGames(SampleServer& server) {
    const auto settle = [](Account& account) {
        // The contest goes first and drops its running game. The other way round, winnings meant
        // as score would be added as coins.
        endBonusContest(account);
        account.coins += endRunningGame(account);
    };
    server.hooks.loggingIn.add(settle);
    server.hooks.left.add([settle](Player& player, int32_t) { settle(player.account); });
    server.answerPlayer<MsgMiniGameEnterRequest>(enterBonusGame);
    server.answerPlayer<MsgMiniGameStageRequest>(playBonusGame);
    server.answerPlayer<MsgMiniGameLeaveRequest>(leaveBonusGame);
}

// Initialising this constant does the registering; nothing reads its value.
const bool registered = SampleServer::addSubsystem("bonus games", addBonusGames);

}  // namespace

void addBonusGame(SampleServer& server, int32_t themeId, BonusGameKind kind) {
    server.part<BonusGameKinds>().byTheme[themeId] = std::move(kind);
}

void awardBonusGame(Account& account, const WonBonusGame& game) {
    account.part<PlayersBonusGames>().getWaiting(game.themeId).push_back(game);
}

uint8_t countBonusGames(const Account& account, int32_t themeId) {
    // Without the limit, 300 waiting games would be told as 44 instead of 255.
    return static_cast<uint8_t>(
        std::min<size_t>(account.part<PlayersBonusGames>().getWaiting(themeId).size(), UINT8_MAX));
}

void payBonusWin(Player& player, int64_t coins) {
    Account& account = player.account;
    if (const auto& contest = account.part<PlayersBonusGames>().contest) return contest->addScore(player, coins);
    account.coins += coins;
    // The coins are already in the account; the run only keeps the sum of what its spins have
    // brought.
    if (FreeSpinRun& run = account.freeSpins[account.themeId]; run.played > 0) run.win += coins;
    MsgMiniGameReward reward;
    reward.rewardValue = account.themeId;
    reward.rewardCoins = coins;
    player.send(std::move(reward));
}

void beginBonusContest(Account& account, int32_t themeId, std::function<void(Player&, int64_t)> addScore) {
    // Starts with an empty queue. The themes' own queues stay untouched and count again once the
    // contest is over.
    account.part<PlayersBonusGames>().contest = {themeId, std::move(addScore)};
}

void endBonusContest(Account& account) {
    auto& games = account.part<PlayersBonusGames>();
    // Without a contest the running game belongs to a theme and must go on. In one it is dropped
    // without settle, so its unpaid rest is lost.
    if (std::exchange(games.contest, std::nullopt)) games.running.reset();
}
