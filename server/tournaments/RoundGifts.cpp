/*
 * Rewards players for finished tournament rounds with a ladder of gifts that ends in a prize
 * wheel. Rounds are counted on the account, and each step is claimed in turn once enough of them
 * are finished. Claiming the last step merely allows one turn of the wheel; the turn itself draws
 * the prize and completes the ladder. The coins are booked at once, but a tick reports the balance
 * only after the wheel has stopped.
 */
#include "server/tournaments/RoundGifts.h"

#include "engine/base/Clock.h"
#include "messages/TournamentMessages.h"
#include "server/economy/Bag.h"
#include "server/SampleServer.h"

namespace {

struct RoundGift {
    int32_t rounds;
    int32_t coins;  // whole ones
    int16_t boosts;
};
// The last step has no gift of its own, because it opens the wheel.
constexpr RoundGift ROUND_GIFTS[] = {{1, 500, 0}, {2, 1000, 2}, {3, 2000, 3}, {4, 4000, 5}, {5, 0, 0}};
constexpr int WHEEL_STEP = std::size(ROUND_GIFTS) - 1;
// As the disc is painted.
constexpr int32_t WHEEL_COINS[] = {50000, 3000,  8000, 4000, 15000, 2500,  6000, 10000,
                                   3500,  25000, 5000, 7500, 2000,  12000, 4500};
constexpr int64_t WHEEL_SECONDS = 6;  // until it stops
constexpr int8_t NO_GIFT = 1;

struct FinishedRounds {
    int32_t count = 0;
    // Also the index of the next step to claim; one past WHEEL_STEP means that the ladder is done.
    int claimedSteps = 0;
    bool isAtTheWheel = false;  // its step counts as claimed when it has turned, so that a closed wheel isn't lost
    std::optional<int64_t> wheelStops;
};

int32_t getFinishedRounds(const Account& account) {
    // With fixed luck the head start of 5 rounds opens every step at once.
    const int32_t headStart = account.luck.isFixed() ? ROUND_GIFTS[WHEEL_STEP].rounds : 0;
    return headStart + account.part<FinishedRounds>().count;
}

void tellRoundGifts(Player& player) {
    MsgTournamentGiftInfoRet answer;
    answer.roundsPlayed = getFinishedRounds(player.account);
    for (int16_t step = 0; step <= WHEEL_STEP; ++step) {
        const bool isClaimed = step < player.account.part<FinishedRounds>().claimedSteps;
        // Gift ids count from 1, steps from 0.
        answer.gifts.push_back({static_cast<int16_t>(step + 1), isClaimed, ROUND_GIFTS[step].rounds,
                                int64_t{ROUND_GIFTS[step].coins} * getItemWorth(ITEM_COINS)});
    }
    player.send(std::move(answer));
}

void claimRoundGift(Player& player, MsgTournamentGift& request) {
    auto& rounds = player.account.part<FinishedRounds>();
    const int step = rounds.claimedSteps;
    MsgTournamentGiftRet answer;
    // Steps can't be skipped: after two claims only gift 3 is accepted, and only with 3 rounds
    // finished. The first test has to stay first, as it keeps the index within ROUND_GIFTS.
    if (step > WHEEL_STEP || request.giftId != step + 1 ||
        getFinishedRounds(player.account) < ROUND_GIFTS[step].rounds) {
        answer.result = NO_GIFT;
    } else if (step == WHEEL_STEP) {
        // claimedSteps stays as it is, so the step can be asked for again until the wheel has
        // turned.
        rounds.isAtTheWheel = true;
        answer.wheelSpins = 1;
    } else {
        const RoundGift& gift = ROUND_GIFTS[rounds.claimedSteps++];
        giveItem(player, ITEM_COINS, gift.coins);
        if (gift.boosts > 0) giveItem(player, ITEM_DOUBLE, gift.boosts);
        // giveItem takes whole coins, while the answer shows them multiplied by their worth.
        answer.coins = int64_t{gift.coins} * getItemWorth(ITEM_COINS);
        answer.boosts = gift.boosts;
    }
    player.send(std::move(answer));
}

void spinPrizeWheel(Player& player, MsgTournamentWheelSpin&) {
    auto& rounds = player.account.part<FinishedRounds>();
    MsgTournamentWheelSpinRet answer;
    // Reads and clears the permission in one step, so a second request without a new claim gets no
    // prize.
    if (!std::exchange(rounds.isAtTheWheel, false)) {
        answer.result = NO_GIFT;
        return player.send(std::move(answer));
    }
    ++rounds.claimedSteps;
    answer.slotIndex = static_cast<int32_t>(player.account.luck.dice("prize wheel")() % std::size(WHEEL_COINS));
    answer.itemId = ITEM_COINS;
    answer.amount = WHEEL_COINS[answer.slotIndex];
    player.account.coins += int64_t{answer.amount} * getItemWorth(ITEM_COINS);
    // The coins are already in the account; this only sets when the client hears of the new
    // balance.
    rounds.wheelStops = engine::Clock::nowSeconds() + WHEEL_SECONDS;
    player.send(std::move(answer));
    tellRoundGifts(player);
}

// The new balance would give the prize away while the wheel turns.
void tellPrizeWhenTheWheelStops(Player& player) {
    auto& stops = player.account.part<FinishedRounds>().wheelStops;
    if (!stops || engine::Clock::nowSeconds() < *stops) return;
    // Cleared so that the balance is sent once and not on every later tick.
    stops.reset();
    updateCoins(player);
}

void addRoundGifts(SampleServer& server) {
    server.answerPlayer<MsgTournamentGiftInfo>([](Player& player, auto&) { tellRoundGifts(player); });
    server.answerPlayer<MsgTournamentGift>(claimRoundGift);
    server.answerPlayer<MsgTournamentWheelSpin>(spinPrizeWheel);
    server.hooks.tick.add([&server] { server.forEachPlayer(tellPrizeWhenTheWheelStops); });
}

const bool registered = SampleServer::addSubsystem("round gifts", addRoundGifts);

}  // namespace

// To be called once for each round an account finishes.
void countFinishedRound(Account& account) { ++account.part<FinishedRounds>().count; }
