// Offers, tasks and a lucky gift. Their words stand in files/earncoin.xml.
#include "server/promotions/EarnCoins.h"

#include <algorithm>

#include "server/economy/Bag.h"
#include "server/SampleServer.h"

namespace {

using Earn = HandlerEarnCoins;
using EarnOffer = MsgEarnCoinsInit::EARN_COIN_ORDER_INFO_tag;
using EarnTask = MsgTaskInfo::TASK_INFO_tag;

// Both the target of the offer below and the room that watchTheme looks at.
constexpr uint8_t THEME_TO_UNLOCK = 3;

// An account's own progress. Offers and tasks go from in progress to ready to over, and are paid
// only on the step from ready to over.
struct Earnings {
    std::vector<EarnOffer> offers = {
        {Earn::TYPE_UPGRADE_ACCOUNT, Earn::STATE_IN_PROGRESS, 0, 1'000'000},
        {Earn::TYPE_VISIT_PAGE, Earn::STATE_IN_PROGRESS, 0, 50'000},
        {Earn::TYPE_UNLOCK_THEME, Earn::STATE_IN_PROGRESS, THEME_TO_UNLOCK, 250'000},
        {Earn::TYPE_RATE_GAME, Earn::STATE_IN_PROGRESS, 0, 100'000},
        {Earn::TYPE_BUY_COINS, Earn::STATE_IN_PROGRESS, 0, 500'000},
        {Earn::TYPE_HOST_OFFERS, Earn::STATE_IN_PROGRESS, 0, 0},  // the host's partners pay by themselves
    };
    std::vector<EarnTask> tasks = {
        {Earn::TYPE_TASK, 1, 0, 1, 5, ITEM_COINS, 750, Earn::STATE_IN_PROGRESS},
        {Earn::TYPE_TASK, 2, 0, 2, 25, ITEM_COINS, 3000, Earn::STATE_IN_PROGRESS},
    };
    FreeGiftsDefine::GIFTS_INFO_Tag gift = {Earn::LUCKY_GIFT_KIND, 7'000'000'001, 0, 77'700};

    // Points into the list, so a change of state through it is kept. A type that is not listed,
    // such as TYPE_TASK, gives null.
    EarnOffer* findOffer(int type) {
        const auto found = std::ranges::find(offers, type, &EarnOffer::offerType);
        return found == offers.end() ? nullptr : &*found;
    }
};

// A type that is not listed is told as over, so the game gets an answer for any number it sends.
void tellOfferState(Player& player, int type) {
    const EarnOffer* offer = player.account.part<Earnings>().findOffer(type);
    MsgEarnCoinsStateAck answer;
    answer.offerType = static_cast<int8_t>(type);
    answer.state = static_cast<int8_t>(offer ? offer->state : uint8_t{Earn::STATE_OVER});
    player.send(std::move(answer));
}

// The offers come last: the game makes its list when they are there.
void greetWithEarnings(Player& player) {
    const Earnings& earnings = player.account.part<Earnings>();
    MsgTaskInfo tasks;
    // A copy, as the message is given away and the account must keep its list.
    tasks.tasks = earnings.tasks;
    player.send(std::move(tasks));
    MsgCollectGiftsInit gifts;
    gifts.gifts = {earnings.gift};
    player.send(std::move(gifts));
    MsgEarnCoinsInit offers;
    offers.offers = earnings.offers;
    player.send(std::move(offers));
}

// Counts the spin for each task of its theme and tells the game after every step, not just at the
// goal.
void countSpin(Player& player, const PlayedSpin& spin) {
    for (EarnTask& task : player.account.part<Earnings>().tasks) {
        // A task that is ready or over is left out, so its progress stands still once the goal is
        // reached.
        if (task.param != spin.themeId || task.state != Earn::STATE_IN_PROGRESS) continue;
        if (++task.progress >= task.target) task.state = Earn::STATE_READY;
        MsgSycTaskData news;
        news.taskId = task.taskId;
        news.progress = task.progress;
        news.state = task.state;
        player.send(std::move(news));
    }
}

// Runs for each player at every tick. That is cheap to repeat: fulfilOffer does nothing once the
// offer has left its first state, so he is told once.
void watchTheme(Player& player) {
    const Room* room = player.server.findRoom(THEME_TO_UNLOCK);
    // Without such a room the offer simply stays in progress.
    if (room && room->isOpenFor(player.account)) fulfilOffer(player, Earn::TYPE_UNLOCK_THEME);
}

// The game asks when it has opened the page.
void takeAsVisit(Player& player, MsgEarnCoinsStateReq& request) {
    EarnOffer* offer = player.account.part<Earnings>().findOffer(request.offerType);
    const bool isPage = request.offerType == Earn::TYPE_VISIT_PAGE || request.offerType == Earn::TYPE_RATE_GAME;
    // Asking counts as the deed for these two types alone, and both are in the list, so the
    // pointer is not null here. For other types the question changes nothing.
    if (isPage && offer->state == Earn::STATE_IN_PROGRESS) offer->state = Earn::STATE_READY;
    tellOfferState(player, request.offerType);
}

// The game adds these coins by itself.
void payOffer(Player& player, MsgEarnCoinsReq& request) {
    EarnOffer* offer = player.account.part<Earnings>().findOffer(request.offerType);
    // An offer that is unknown, unfinished or already paid gets its state as the answer instead of
    // coins.
    if (!offer || offer->state != Earn::STATE_READY) return tellOfferState(player, request.offerType);
    // Closed before it is paid, so a repeated request ends at the check above.
    offer->state = Earn::STATE_OVER;
    player.account.coins += offer->offerCoins;
    MsgEarnCoinsNotify paid;
    paid.offerType = request.offerType;
    paid.awardCoins = paid.offerCoins = offer->offerCoins;
    paid.state = Earn::STATE_OVER;
    paid.targetValue = offer->targetValue;
    player.send(std::move(paid));
}

// The reward is given here, and the answer tells what it is worth in coins.
void payTask(Player& player, MsgGiveTask& request) {
    auto& tasks = player.account.part<Earnings>().tasks;
    const auto task = std::ranges::find(tasks, request.taskId, &EarnTask::taskId);
    MsgGiveTaskRet answer;
    answer.taskId = request.taskId;
    // 0 means paid and 1 refused. The test for the end must come first, because the second half
    // reads the task.
    answer.result = task == tasks.end() || task->state != Earn::STATE_READY;
    if (answer.result == 0) {
        task->state = Earn::STATE_OVER;
        // The message wants coins, so the count is multiplied by the item's worth, while giveItem
        // takes the bare count.
        answer.rewardCoins = task->rewardCount * getItemWorth(task->rewardItemId);
        giveItem(player, task->rewardItemId, static_cast<int32_t>(task->rewardCount));
    }
    player.send(std::move(answer));
}

// Every request is answered as collected, but coins go only with the type and id of the account's
// own gift.
void payGift(Player& player, MsgCollectGiftsReq& request) {
    auto& gift = player.account.part<Earnings>().gift;
    MsgCollectGiftsReturn answer;
    answer.giftType = request.giftType;
    answer.giftId = request.giftId;
    answer.collected = 1;
    if (request.giftType == gift.giftType && request.giftId == gift.giftId) {
        answer.coins = gift.coins;
        // The exchange hands back the old mark while setting the new one, so the balance grows at
        // the first request only.
        if (!std::exchange(gift.collected, 1)) player.account.coins += gift.coins;
        updateCoins(player);
    }
    player.send(std::move(answer));
}

// Requests are answered on every server. Greeting, counting of spins and the watch on the theme
// need EXTRA_GIFTS.
void addEarnCoins(SampleServer& server) {
    server.answerPlayer<MsgEarnCoinsStateReq>(takeAsVisit);
    server.answerPlayer<MsgEarnCoinsReq>(payOffer);
    server.answerPlayer<MsgGiveTask>(payTask);
    server.answerPlayer<MsgCollectGiftsReq>(payGift);
    if (!server.has(EXTRA_GIFTS)) return;
    server.hooks.greet.add(greetWithEarnings);
    server.hooks.spinEnded.add(countSpin);
    // Holds the server by reference, which works because the hook belongs to that same server.
    server.hooks.tick.add([&server] { server.forEachPlayer(watchTheme); });
}

// The variable is there for its initialiser, which enters the subsystem without a call from
// elsewhere.
const bool registered = SampleServer::addSubsystem("earn coins", addEarnCoins);

}  // namespace

// Can be called again and again for the same deed: only an offer in progress changes. Without
// EXTRA_GIFTS the state still moves on, but the player is not told.
void fulfilOffer(Player& player, HandlerEarnCoins::TYPE type) {
    EarnOffer* offer = player.account.part<Earnings>().findOffer(type);
    if (!offer || offer->state != Earn::STATE_IN_PROGRESS) return;
    offer->state = Earn::STATE_READY;
    if (player.server.has(EXTRA_GIFTS)) tellOfferState(player, type);
}
