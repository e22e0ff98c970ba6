// Purchases for money: the host tells the payment service of an order when the player asks for a pack, and hands in its
// receipt when he has paid; the game server credits it. A real service would have the store confirm the receipt; here
// there is no store.
#include <algorithm>

#include "engine/base/Clock.h"
#include "messages/ItemMessages.h"
#include "messages/MallMessages.h"
#include "messages/RoleMessages.h"
#include "server/economy/Bag.h"
#include "server/economy/Buff.h"
#include "server/economy/Catalogue.h"
#include "server/economy/Stars.h"
#include "server/Levels.h"
#include "server/promotions/EarnCoins.h"
#include "server/SampleWorld.h"
#include "utils/StringUtil.h"

namespace {

// How long a paid order waits before it is credited.
constexpr int64_t DELIVERY_SECONDS = 3;
constexpr int64_t SPECIAL_BONUS_SECONDS = 3600;
constexpr int64_t GRACE_SECONDS = 10;  // for who takes an offer in its last second
const std::vector<MsgChargeGiftInit::FIRST_RECHARGE_AWARD_INFO_Tag> FIRST_GIFT = {{ITEM_COINS, 25'000},
                                                                                  {ITEM_DOUBLE, 10}};

// An order is begun by takeOrder, moves to the undelivered ones with its receipt, and is credited
// by a tick. All of it is kept with the account, so it does not hang on the player's connection.
struct Purchases {
    enum GIFT_STATE : int8_t { NOTHING_BOUGHT, GIFT_READY, GIFT_TAKEN };
    // It brings what was on show when he asked for it, whatever he has bought since.
    struct Order {
        // This and the offer point into lists that last as long as the program and never change,
        // so an order may keep them.
        const Pack* pack;
        const Offer* offer;  // null without one
        int64_t amount;
        int32_t extraGems;
        // The count when the order was made. endOffers compares it with the present one.
        int discountsShown;
        int64_t timePaid = 0;
    };

    std::map<std::string, Order> begun;
    // In the order of payment, so the front is due first.
    std::deque<Order> undelivered;
    GIFT_STATE gift = NOTHING_BOUGHT;
    // Empty until he is first greeted with offers, and 0 once the bonus is used up.
    std::optional<int64_t> specialBonusEnd;
    bool hasRunOut = false;  // of coins: he has a discount
    int discountsShown = 0;  // until now
};

// Of all players: an order is credited once, whoever hands it in again.
struct TakenOrders : std::set<std::string> {};

int64_t now() { return engine::Clock::nowSeconds(); }

void tellGift(Player& player) {
    MsgChargeGiftInit gift;
    gift.giftState = player.account.part<Purchases>().gift;
    gift.awards = FIRST_GIFT;
    player.send(std::move(gift));
}

// The end must be set already. Once it is past or has been put to 0, he is told 0 seconds.
void tellSpecialBonus(Player& player) {
    MsgChargePromotion offer;
    offer.remainSeconds =
        static_cast<int32_t>(std::max<int64_t>(*player.account.part<Purchases>().specialBonusEnd - now(), 0));
    player.send(std::move(offer));
}

void greetWithOffers(Player& player) {
    Purchases& purchases = player.account.part<Purchases>();
    if (purchases.gift != Purchases::NOTHING_BOUGHT) player.send(MsgNotifyRechargePlayer());
    tellGift(player);
    if (!player.server.has(EXTRA_OFFERS)) return;
    // Set a single time, so logging in again does not restart the hour. A used bonus has the value
    // 0, which is not empty, and so does not come back either.
    if (!purchases.specialBonusEnd) purchases.specialBonusEnd = now() + SPECIAL_BONUS_SECONDS;
    tellSpecialBonus(player);
}

// An offer names a pack of the shop, and raises it wherever it is bought.
const Offer* findOffer(const Account& account, const Pack& pack) {
    const Purchases& purchases = account.part<Purchases>();
    // The first entry is for who has no star points; after it the rank is the index. Rank 2 gets
    // rh_coins_2 at 150 percent. The list therefore needs one entry more than there are ranks.
    const Offer& discount = DISCOUNTS[getStarPoints(account) == 0 ? 0 : getStarRank(account)];
    if (purchases.hasRunOut && pack.id == discount.packId) return &discount;
    // Without an end, 0 stands for one long past.
    const bool isOnSale = now() < purchases.specialBonusEnd.value_or(0) + GRACE_SECONDS;
    return isOnSale && pack.id == SPECIAL_BONUS.packId ? &SPECIAL_BONUS : nullptr;
}

// In the order in which the game reckons what it shows.
int64_t getAmount(const Account& account, const Pack& pack, const Offer* offer) {
    // Coins and gems are raised by different star benefits.
    const auto benefit = pack.isCoins ? StarDefine::BT_COINS_PACKAGES : StarDefine::BT_BONUS_GEMS;
    if (offer) {
        // Where each division stands decides how the sum is rounded, so keep the order. Before the
        // star benefit, rh_coins_3 with the special bonus gives 20'000'000 with 40 percent more,
        // so 28'000'000, and twice that is 56'000'000.
        return withStarBenefit(account, benefit, pack.points * (100 + pack.bonusPercent) / 100 * offer->percent) / 100;
    }
    return withStarBenefit(account, benefit, pack.points) * (100 + pack.bonusPercent) / 100;
}

// Fixes amount, gems and offer at this moment. Whatever changes his rank or his offers later
// leaves the order as it is.
Purchases::Order makeOrder(const Account& account, const Pack& pack) {
    const Purchases& purchases = account.part<Purchases>();
    const bool isFirst = purchases.gift == Purchases::NOTHING_BOUGHT;
    const Offer* offer = findOffer(account, pack);
    return {&pack, offer, getAmount(account, pack, offer), pack.freeGems + (isFirst ? FIRST_PURCHASE_GEMS : 0),
            purchases.discountsShown};
}

void credit(Player& player, const Purchases::Order& order) {
    constexpr int32_t PURCHASE = 57;
    const Pack& pack = *order.pack;
    Purchases& purchases = player.account.part<Purchases>();
    MsgChargeNotify notice;
    notice.chargeType = PURCHASE;
    notice.coins = pack.isCoins ? order.amount : 0;
    // Gems may come with coins too: rh_coins_3 as a first purchase brings its 5 and 10 more, so
    // 15.
    notice.gems = static_cast<int32_t>(pack.isCoins ? 0 : order.amount) + order.extraGems;
    player.account.coins += notice.coins;
    player.account.gems += notice.gems;
    updateCoins(player);
    // The first credited order readies the gift, tells him of it and opens auto spin early. Later
    // ones find another state and skip this.
    if (purchases.gift == Purchases::NOTHING_BOUGHT) {
        purchases.gift = Purchases::GIFT_READY;
        player.send(MsgNotifyRechargePlayer());
        tellGift(player);
        openEarly(FEATURE_AUTO_SPIN, player);
    }
    if (pack.isCoins) fulfilOffer(player, HandlerEarnCoins::TYPE_BUY_COINS);
    // The amount was reckoned when the order was made, so the points of this purchase do not raise
    // it.
    addStarPoints(player, pack.starPoints);
    addBuffMinutes(player, pack.buffMinutes);
    player.send(std::move(notice));
}

// An order waits with the account until a tick visits its player and the delay is over. It leaves
// the queue after it has been credited.
void deliverOrders(Player& player) {
    auto& orders = player.account.part<Purchases>().undelivered;
    for (; !orders.empty() && now() >= orders.front().timePaid + DELIVERY_SECONDS; orders.pop_front()) {
        credit(player, orders.front());
    }
}

void giveFirstGift(Player& player, MsgChargeGiftReq& /*request*/) {
    Purchases& purchases = player.account.part<Purchases>();
    MsgChargeGiftAck answer;
    // 0 grants the gift, 1 refuses it: either nothing has been bought yet or the gift was taken
    // before.
    answer.result = purchases.gift == Purchases::GIFT_READY ? 0 : 1;
    if (answer.result == 0) {
        // The state changes before the items are given, so a second request gets nothing.
        purchases.gift = Purchases::GIFT_TAKEN;
        for (const auto& award : FIRST_GIFT) giveItem(player, award.itemId, award.amount);
    }
    player.send(std::move(answer));
}

void tellBuffOfPacks(Player& player, MsgQueryDoubleBuffCfg& /*request*/) {
    MsgQueryDoubleBuffRet answer;
    for (const Pack& pack : getPacks()) {
        // Packs are told by their points without any bonus, and the minutes as seconds: 15 become
        // 900.
        if (pack.isCoins) answer.cfgs.push_back({pack.points, pack.buffMinutes * 60});
    }
    player.send(std::move(answer));
}

void addPurchases(SampleServer& server) {
    server.hooks.greet.add(greetWithOffers);
    server.answerPlayer<MsgChargeGiftReq>(giveFirstGift);
    server.answerPlayer<MsgQueryDoubleBuffCfg>(tellBuffOfPacks);
    server.hooks.outOfCoins.add([](Player& player, int64_t /*missing*/) {
        // Without the extra this stays false, and findOffer then gives no discount.
        player.account.part<Purchases>().hasRunOut = player.server.has(EXTRA_OFFERS);
    });
    server.hooks.tick.add([&server] { server.forEachPlayer(deliverOrders); });
}

// Null when no account has that number; each caller checks it.
const Account* findCustomer(SampleServer& server, const std::string& orvIdText) {
    long long orvId = 0;
    StringUtil::str2int64(orvId, orvIdText);
    return server.findAccount(orvId);
}

std::string takeOrder(SampleServer& server, std::map<std::string, std::string> query) {
    // Taken before the account is looked up and held to the end, because the ticks of the server
    // work on the same purchases.
    const auto guard = server.lock();
    const Account* account = findCustomer(server, query["orvid"]);
    const Pack* pack = findPack(query["pc_id"]);
    if (!account || !pack) return "refused";
    // If the order number is known already, the first order stays and the new one is dropped. The
    // query is a copy, so reading a key that is absent just adds an empty text to it.
    account->part<Purchases>().begun.emplace(query["order"], makeOrder(*account, *pack));
    return "taken";
}

// With that, the offers that he had seen when he asked are used up. A discount that was shown since is on show still.
void endOffers(SampleServer& server, const Account& account, const Purchases::Order& order) {
    Purchases& purchases = account.part<Purchases>();
    // If he asked when the count was 1 and the discount has been shown again since, the count is 2
    // and the discount stays.
    if (order.discountsShown == purchases.discountsShown) purchases.hasRunOut = false;
    // Compared by address, which works because findOffer hands out the one shared object.
    if (order.offer != &SPECIAL_BONUS) return;
    // Not emptied but put to 0, as the next greeting would start a new hour for an empty one.
    purchases.specialBonusEnd = 0;
    server.forEachPlayer([&](Player& player) {
        // If his account has no player at the moment, nobody is told, and the next greeting does
        // it.
        if (&player.account == &account) tellSpecialBonus(player);
    });
}

std::string takeReceipt(SampleServer& server, std::map<std::string, std::string> query) {
    const auto guard = server.lock();
    const Account* account = findCustomer(server, query["orvid"]);
    const Pack* pack = findPack(query["pc_id"]);
    if (!account || !pack || query["order"].empty()) return "refused";
    // Just the first receipt of an order number gets in here. A repeated one is answered with
    // "taken" as well, but credits nothing.
    if (server.part<TakenOrders>().insert(query["order"]).second) {
        Purchases& purchases = account->part<Purchases>();
        // Takes the order out of those begun. Its pack counts then, not the one named in the
        // receipt. If no such order is known, one is made at the present terms.
        const auto begun = purchases.begun.extract(query["order"]);
        Purchases::Order order = begun ? begun.mapped() : makeOrder(*account, *pack);
        order.timePaid = now();
        // Comes after the order was made, since makeOrder must still find the offers that this
        // call ends.
        endOffers(server, *account, order);
        purchases.undelivered.push_back(order);
    }
    return "taken";
}

void addPaymentService(SampleWorld& world) {
    world.web.answer("/api/order",
                     [&server = world.server](auto& request) { return takeOrder(server, request.query); });
    world.web.answer("/api/receipt",
                     [&server = world.server](auto& request) { return takeReceipt(server, request.query); });
}

const bool registered =
    SampleServer::addSubsystem("purchases", addPurchases) && SampleWorld::addPages("payments", addPaymentService);

}  // namespace

// The page of discounts calls this from another file, without holding the lock, which is taken
// here. Unlike outOfCoins, it also counts the showing, so a discount seen after an order was begun
// outlives that order.
void noteDiscountShown(SampleServer& server, std::map<std::string, std::string> query) {
    const auto guard = server.lock();
    const Account* account = findCustomer(server, query["orvid"]);
    if (!account) return;
    Purchases& purchases = account->part<Purchases>();
    purchases.hasRunOut = server.has(EXTRA_OFFERS);
    ++purchases.discountsShown;
}
