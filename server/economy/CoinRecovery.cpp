// The coin insurance: who has fewer coins than his star rank insures gets them back, step by step.
#include <algorithm>

#include "engine/base/Clock.h"
#include "messages/NoticeMessages.h"
#include "server/economy/Stars.h"
#include "server/SampleServer.h"

namespace {

enum NOTICE : int8_t { STARTED = 1, GRANTED = 2, OVER = 3 };
// By star rank, from rank 1 on, and in hundredths like the coins of the account: 100'000 insures
// 1,000 coins.
constexpr std::array<int64_t, StarDefine::MAX_RANK> INSURED_COINS = {100'000, 200'000, 500'000, 1'000'000, 2'000'000};
constexpr int64_t STEPS = 5;
constexpr int32_t STEP_SECONDS = 20;

struct Recovery {
    int32_t toldRank = 0;  // 0 until he is greeted
    // Empty while no recovery is under way.
    std::optional<int64_t> nextStep;
};

// The rank less one is the index, so getStarRank must stay between 1 and MAX_RANK.
int64_t getInsuredCoins(const Account& account) { return INSURED_COINS[getStarRank(account) - 1]; }

int64_t getMissingCoins(const Account& account) {
    return std::max<int64_t>(getInsuredCoins(account) - account.coins, 0);
}

// A fifth of the insured sum, or the rest if that is less. At rank 1 with 50'000 left, 50'000 are
// missing, and the steps are 20'000, 20'000 and 10'000.
int64_t getNextStep(const Account& account) {
    return std::min(getMissingCoins(account), getInsuredCoins(account) / STEPS);
}

void tellLimits(Player& player) {
    MsgCoinAutoRecoverInit limits;
    // Noting the rank here also marks him as greeted, which lets recover begin.
    limits.curStarLevel = player.account.part<Recovery>().toldRank = getStarRank(player.account);
    limits.curLimit = getInsuredCoins(player.account);
    // At the highest rank the next level is the present one, which keeps the index below within
    // the array.
    limits.nextStarLevel = std::min(limits.curStarLevel + 1, StarDefine::MAX_RANK);
    limits.nextLimit = INSURED_COINS[limits.nextStarLevel - 1];
    player.send(std::move(limits));
}

// The game adds the coins itself.
void step(Player& player, NOTICE notice, int64_t coins) {
    // The coins are credited first, so that getNextStep below announces the step after this one.
    player.account.coins += coins;
    player.account.part<Recovery>().nextStep =
        notice == OVER ? std::nullopt : std::optional(engine::Clock::nowSeconds() + STEP_SECONDS);
    MsgCoinAutoRecoverNotify message;
    message.notifyType = notice;
    message.autoRecoverCoins = coins;
    message.remainCoin = getNextStep(player.account);
    // After the last grant nothing remains and 0 seconds are told; the next tick then finds
    // nothing missing and sends OVER.
    message.remainSeconds = message.remainCoin > 0 ? STEP_SECONDS : 0;
    player.send(std::move(message));
}

// Runs at each tick and sends at most one notice: STARTED when coins are first missing, GRANTED
// when a step is due, OVER once nothing is missing, even if he won the coins himself.
void recover(Player& player) {
    const Recovery& recovery = player.account.part<Recovery>();
    if (recovery.toldRank == 0) return;
    // A new rank insures another sum, so he hears the limits before any step that is reckoned from
    // them.
    if (recovery.toldRank != getStarRank(player.account)) tellLimits(player);
    const int64_t missing = getMissingCoins(player.account);
    if (!recovery.nextStep) {
        if (missing > 0) step(player, STARTED, 0);
    } else if (missing == 0) {
        step(player, OVER, 0);
    } else if (engine::Clock::nowSeconds() >= *recovery.nextStep) {
        step(player, GRANTED, getNextStep(player.account));
    }
}

void addCoinRecovery(SampleServer& server) {
    if (!server.has(EXTRA_COIN_RECOVERY)) return;
    // A new login starts afresh: with a told rank of 0, ticks pass him over until the greeting has
    // told him the limits.
    server.hooks.loggingIn.add([](Account& account) { account.part<Recovery>() = {}; });
    server.hooks.greet.add(tellLimits);
    server.hooks.tick.add([&server] { server.forEachPlayer(recover); });
}

const bool registered = SampleServer::addSubsystem("coin recovery", addCoinRecovery);

}  // namespace
