/*
 * Hands out free coins in a cycle of five steps: four plain claims, then one spin of the wheel,
 * with a wait after each. The state lies in the account as a Cycle, and both request handlers ask
 * it first whether the step is due. What it grants then goes through one function that credits the
 * coins and answers. A greeting sends the state of the cycle and the bonus, and a level reached
 * sends the bonus again.
 */
#include "server/TimeBonus.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "messages/TimeBonusMessages.h"
#include "server/economy/Events.h"
#include "server/SampleServer.h"

namespace {

constexpr int8_t REFUSED = 1;
constexpr uint8_t CLAIMS_A_CYCLE = 5;
constexpr int64_t WAIT_MILLISECONDS = 20'000;  // so that the wheel comes within two minutes
// Factors on the time bonus. The client gets them in this order and is told the winning sector by
// its index.
constexpr uint16_t WHEEL_RATES[] = {2, 10, 3, 6, 25, 4, 8, 5};

struct Cycle {
    uint8_t claimed = 0;
    int64_t dueAt = 0;

    int32_t getRemainSeconds() const {
        // Adding 999 rounds up: with 1 ms left it says 1 second, so 0 means that the claim is
        // really due.
        return static_cast<int32_t>((std::max<int64_t>(dueAt - engine::Clock::nowMilliseconds(), 0) + 999) / 1000);
    }
    bool claim(bool byWheel) {
        // The wheel is due only at claimed == 4 and a plain claim only below that, so a request of
        // the wrong kind changes nothing.
        if (getRemainSeconds() > 0 || byWheel != (claimed == CLAIMS_A_CYCLE - 1)) return false;
        // After the wheel (4 + 1) % 5 is 0, and the cycle begins again.
        claimed = (claimed + 1) % CLAIMS_A_CYCLE;
        dueAt = engine::Clock::nowMilliseconds() + WAIT_MILLISECONDS;
        return true;
    }
};

void tellBonus(Player& player) {
    MsgTimeBonusWheelInfo info;
    info.bonusCoins = getTimeBonus(player.account.level);
    player.send(std::move(info));
}

void greet(Player& player) {
    const Cycle& cycle = player.account.part<Cycle>();
    MsgTimeBonusInit init;
    init.claimedCount = cycle.claimed;
    init.maxClaimCount = CLAIMS_A_CYCLE;
    init.remainSeconds = cycle.getRemainSeconds();
    init.wheelRates.assign(std::begin(WHEEL_RATES), std::end(WHEEL_RATES));
    player.send(std::move(init));
    tellBonus(player);
}

// The game credits the coins by itself, so the balance follows every answer, also a refusal.
template <class Answer>
void pay(Player& player, Answer& answer, int64_t coins) {
    const Cycle& cycle = player.account.part<Cycle>();
    player.account.coins += withEvent(player.account, HandlerEventsModule::ET_COUNTDOWN_AWARD, coins);
    // Read after the claim, so the answer tells the new count and the new wait.
    answer.claimedCount = cycle.claimed;
    answer.remainSeconds = cycle.getRemainSeconds();
    player.send(std::move(answer));
    updateCoins(player);
}

void claim(Player& player, MsgTimeBonusClaim& /*request*/) {
    MsgTimeBonusClaimReturn answer;
    if (player.account.part<Cycle>().claim(false)) {
        answer.coins = getTimeBonus(player.account.level);
    } else {
        answer.result = REFUSED;
    }
    pay(player, answer, answer.coins);
}

void spinWheel(Player& player, MsgTimeBonusSpinWheel& /*request*/) {
    MsgTimeBonusSpinWheelReturn answer;
    if (player.account.part<Cycle>().claim(true)) {
        const size_t sector = player.account.luck.dice("fortune wheel")() % std::size(WHEEL_RATES);
        answer.slotIndex = static_cast<int8_t>(sector);
        // At level 10 the bonus is 20,000 + 50,000 = 70,000, and sector 4 with its factor of 25
        // makes 1,750,000 of it.
        answer.wheelCoins = getTimeBonus(player.account.level) * WHEEL_RATES[sector];
    } else {
        answer.result = REFUSED;
    }
    pay(player, answer, answer.wheelCoins);
}

void addTimeBonus(SampleServer& server) {
    server.hooks.greet.add(greet);
    server.hooks.levelReached.add([](Player& player, int32_t) { tellBonus(player); });
    server.answerPlayer<MsgTimeBonusClaim>(claim);
    server.answerPlayer<MsgTimeBonusSpinWheel>(spinWheel);
}

// Set while the program starts, which is what adds the subsystem; nothing reads the value.
const bool registered = SampleServer::addSubsystem("time bonus", addTimeBonus);

}  // namespace

int64_t getTimeBonus(int32_t level) { return 20'000 + 5'000 * int64_t{level}; }
int64_t getBestWheelBonus(int32_t level) { return getTimeBonus(level) * std::ranges::max(WHEEL_RATES); }
