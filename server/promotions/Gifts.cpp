// What a player gets for nothing: the daily gift, a present for playing, help without coins, and what his plant bears.
#include "server/promotions/Gifts.h"

#include <array>

#include "engine/base/Clock.h"
#include "messages/GiftMessages.h"
#include "messages/PlantMessages.h"
#include "server/economy/Bag.h"
#include "server/economy/Stars.h"
#include "server/SampleServer.h"

namespace {

// The result in the answer when a daily gift, a present or a harvest is refused.
constexpr int8_t NO_GIFT = 1;

// ---- the daily gift ----

using DayGift = MsgDailyGiftInitEx::_ST_GIFT_INFO;

// Day 1 stands at index 0. The amounts count items, not coins of the balance: a coin item has a
// worth of its own.
constexpr std::array<DayGift, 7> WEEK_OF_GIFTS = {{{ITEM_COINS, 1000},
                                                   {ITEM_COINS, 1500},
                                                   {ITEM_DOUBLE, 10},
                                                   {ITEM_COINS, 3000},
                                                   {ITEM_EXTRA_WILD, 10},
                                                   {ITEM_COINS, 7500},
                                                   {ITEM_COINS, 25000}}};

// Days are whole numbers counted by the clock, so yesterday is today - 1. The greeting alone sets
// today, and a claim goes by that value.
struct GiftWeek {
    int64_t lastClaim = 0;  // a day
    int claimed = 0;        // in a row, of this week
    // He gets what he was shown at the login, though midnight may pass or his star rank rise before he takes it.
    int64_t today = 0;
    // Holds the plain amounts until the greeting puts in those of the player's rank.
    std::array<DayGift, 7> shown = WEEK_OF_GIFTS;

    // Also true before the first greeting, when both are 0, so a request that comes without one is
    // refused.
    bool isClaimedToday() const { return lastClaim == today; }
    // A day that was missed begins the week anew, like its end.
    int getNextDay() const {
        if (isClaimedToday()) return claimed + 1;
        // After 3 claims, the last of them yesterday, this gives 3 % 7 + 1 = 4; after 7 it gives 1
        // again.
        return lastClaim == today - 1 ? claimed % std::ssize(WEEK_OF_GIFTS) + 1 : 1;
    }
};

// The day must be 1 to 7. Only coins grow with the star rank; other items keep their amount.
DayGift getDayGift(const Account& account, int day) {
    DayGift gift = WEEK_OF_GIFTS[day - 1];
    if (gift.itemId == ITEM_COINS) {
        gift.amount = static_cast<int32_t>(withStarBenefit(account, StarDefine::BT_DAILY_GIFT, gift.amount));
    }
    return gift;
}

void greetWithDailyGift(Player& player) {
    GiftWeek& week = player.account.part<GiftWeek>();
    // Must come before the lines below, which compare the last claim with it.
    week.today = engine::Clock::nowSeconds() / (24 * 3600);
    MsgDailyGiftInitEx info;
    info.claimedToday = week.isClaimedToday();
    info.loginDay = static_cast<int8_t>(week.getNextDay());
    for (uint8_t day = 1; day <= WEEK_OF_GIFTS.size(); ++day) {
        week.shown[day - 1] = getDayGift(player.account, day);
        info.days.push_back({day, {week.shown[day - 1]}});
    }
    player.send(std::move(info));
}

void giveDailyGift(Player& player, MsgGiftReq& /*request*/) {
    GiftWeek& week = player.account.part<GiftWeek>();
    MsgGiftAck answer;
    if (week.isClaimedToday()) {
        answer.result = NO_GIFT;
    } else {
        // The day is worked out before lastClaim changes, since getNextDay would otherwise take
        // today's gift as claimed. With 2 claims up to yesterday it gives 3, and index 2 holds the
        // 10 of ITEM_DOUBLE.
        week.claimed = week.getNextDay();
        week.lastClaim = week.today;
        const DayGift& gift = week.shown[week.claimed - 1];
        giveItem(player, gift.itemId, gift.amount);
    }
    player.send(std::move(answer));
}

// ---- the push award ----

constexpr int32_t PRESENT_COINS = 2000;

// Moves only forward, so an account gets this present once.
struct Present {
    enum { NOT_YET, OFFERED, CLAIMED } state = NOT_YET;
};

// Serves both the greeting and the moment of the offer, so a present not yet taken is announced
// again at each login.
void tellOfPresent(Player& player) {
    if (player.account.part<Present>().state != Present::OFFERED) return;
    MsgNotifyPushRewardInfo reward;
    reward.rewardValue = ITEM_COINS;
    reward.rewardCoins = PRESENT_COINS;
    player.send(std::move(reward));
}

// Runs when a player leaves a machine. Below the least level the state stays as it is, and the
// next time he leaves tries again.
void offerPresent(Player& player, int32_t /*themeId*/) {
    constexpr int32_t LEAST_LEVEL = 3;
    auto& state = player.account.part<Present>().state;
    if (state != Present::NOT_YET || player.account.level < LEAST_LEVEL) return;
    // Set first, because tellOfPresent is silent in any other state.
    state = Present::OFFERED;
    tellOfPresent(player);
}

void givePresent(Player& player, MsgGivePushRewardInfo& /*request*/) {
    auto& state = player.account.part<Present>().state;
    MsgGivePushRewardInfoRet answer;
    if (state == Present::OFFERED) {
        // Changed before the coins are given, so a second request finds nothing offered.
        state = Present::CLAIMED;
        giveItem(player, ITEM_COINS, PRESENT_COINS);
    } else {
        answer.result = NO_GIFT;
    }
    player.send(std::move(answer));
}

// ---- the plant ----

constexpr int32_t PLANT_ID = 1, PLANT_COINS = 100, SECONDS_TO_GROW = 4 * 3600;

// The time starts at 0, long past, so the first harvest waits for nobody.
struct Plant {
    int64_t ripeTime = 0;

    int32_t getSecondsLeft() const {
        // Never below 0, however long the plant has been ripe. The cast loses nothing, as harvest
        // sets the time at most 4 hours ahead.
        return static_cast<int32_t>(std::max<int64_t>(ripeTime - engine::Clock::nowSeconds(), 0));
    }
};

void greetWithPlant(Player& player) {
    MsgPlantInit init;
    init.plants = {{PLANT_ID, 0, PLANT_COINS, player.account.part<Plant>().getSecondsLeft()}};
    player.send(std::move(init));
}

// Ripeness is judged by the server's clock at the request, whatever the game has counted down.
void harvest(Player& player, MsgPlantHarvest& request) {
    Plant& plant = player.account.part<Plant>();
    MsgPlantHarvestReturn answer;
    answer.plantId = request.plantId;
    if (request.plantId == PLANT_ID && plant.getSecondsLeft() == 0) {
        plant.ripeTime = engine::Clock::nowSeconds() + SECONDS_TO_GROW;
        // The answer tells the coins, 100 times the worth of one coin item, while giveItem takes
        // the 100 items themselves.
        answer.coins = int64_t{PLANT_COINS} * getItemWorth(ITEM_COINS);
        giveItem(player, ITEM_COINS, PLANT_COINS);
    } else {
        answer.result = NO_GIFT;
    }
    // Read after the harvest, so it tells the full 14'400 seconds after a success and the time
    // still to wait after a refusal.
    answer.remainSeconds = plant.getSecondsLeft();
    player.send(std::move(answer));
}

// The three requests are answered on every server, but greetings and the offer of a present need
// EXTRA_GIFTS.
void addGifts(SampleServer& server) {
    server.answerPlayer<MsgGiftReq>(giveDailyGift);
    server.answerPlayer<MsgGivePushRewardInfo>(givePresent);
    server.answerPlayer<MsgPlantHarvest>(harvest);
    if (!server.has(EXTRA_GIFTS)) return;
    server.hooks.greet.add(greetWithDailyGift);
    server.hooks.greet.add(tellOfPresent);
    server.hooks.greet.add(greetWithPlant);
    server.hooks.left.add(offerPresent);
}

const bool registered = SampleServer::addSubsystem("gifts", addGifts);

}  // namespace

// Returns the coins it has added, or 0 when he gets none, so the caller can tell the two apart.
int64_t helpIfBankrupt(Player& player) {
    constexpr int64_t NEXT_TO_NONE = 50'000, HELP = 250'000, SECONDS_BETWEEN = 600;
    struct Help {
        int64_t nextTime = 0;
    };
    // A reference into the account, so the new time set below is remembered. It starts at 0, and
    // the first help comes at once.
    int64_t& nextTime = player.account.part<Help>().nextTime;
    if (!player.server.has(EXTRA_OFFERS) || player.account.coins >= NEXT_TO_NONE ||
        engine::Clock::nowSeconds() < nextTime) {
        return 0;
    }
    // With 49'999 coins he now gets 250'000, and then nothing for 600 seconds, even if he loses
    // them sooner.
    nextTime = engine::Clock::nowSeconds() + SECONDS_BETWEEN;
    player.account.coins += HELP;
    updateCoins(player);
    return HELP;
}
