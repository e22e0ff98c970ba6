// Items, and what a player holds of them.
#include "server/economy/Bag.h"

#include <algorithm>

#include "messages/ItemMessages.h"
#include "modules/item/ItemConfig.h"
#include "server/economy/Buff.h"
#include "server/economy/Stars.h"
#include "server/SampleServer.h"

namespace {

using Item = MsgItemConifg::_ST_MSG_ITEM_CONFIG_INFO;

constexpr int64_t HUNDREDTHS = 100;
// The last number is what getItemWorth returns, and its meaning depends on the type: the factor of
// a multiplier, hundredths for a coin, minutes for the tonic.
const std::vector<Item> ITEMS = {
    {ITEM_DOUBLE, ItemConfig::IT_MULTIPLIER_BOOST, 2},
    {ITEM_COINS, ItemConfig::IT_COINS, HUNDREDTHS},
    {ITEM_FIVEFOLD, ItemConfig::IT_MULTIPLIER_BOOST, 5},
    {ITEM_SURE_DOUBLE, ItemConfig::IT_MULTIPLIER_BOOST_12, 2},
    {ITEM_EXTRA_WILD, ItemConfig::IT_BOOST_7, 1},
    {ITEM_EXTRA_SCATTER, ItemConfig::IT_BOOST_8, 1},
    {ITEM_TOP_SYMBOL, ItemConfig::IT_BOOST_9, 1},
    {ITEM_EXP_TONIC, ItemConfig::IT_INSTANT_EFFECT, 10},  // minutes of the buff
    {ITEM_EXP, ItemConfig::IT_EXP, 1},
    {ITEM_STAR_POINTS, ItemConfig::IT_STAR_EXP, 1},
    {ITEM_BUFF_MINUTES, ItemConfig::IT_MINUTES, 1},
};

struct Bag {
    std::map<int32_t, int32_t> counts;
};

// An unknown id gives a default Item and no error.
Item findItem(int32_t itemId) {
    const auto found = std::ranges::find(ITEMS, itemId, &Item::itemId);
    return found == ITEMS.end() ? Item() : *found;
}

// The only place where the counts change, so the client hears of each change. It checks nothing:
// that enough is there is for takeItem to see to.
void changeBag(Player& player, int32_t itemId, int32_t change) {
    player.account.part<Bag>().counts[itemId] += change;
    MsgBagDataUpdate update;
    // 1 is for added and 2 for taken, and the amount has no sign: a change of -2 is sent as
    // operation 2 with amount 2.
    update.operation = change > 0 ? 1 : 2;
    update.itemId = itemId;
    update.amount = std::abs(change);
    player.send(std::move(update));
}

// Before all that names an item.
void greetWithItems(Player& player) {
    MsgItemConifg config;
    config.items = ITEMS;
    player.send(std::move(config));
    MsgBagDataInit bag;
    // An item that was used up keeps its entry and is sent with a count of 0.
    for (const auto& [itemId, count] : player.account.part<Bag>().counts) bag.items.push_back({itemId, count});
    player.send(std::move(bag));
}

void addBag(SampleServer& server) { server.hooks.greetFirst.add(greetWithItems); }

const bool registered = SampleServer::addSubsystem("bag", addBag);

}  // namespace

int32_t getItemType(int32_t itemId) { return findItem(itemId).itemType; }

int32_t getItemWorth(int32_t itemId) { return findItem(itemId).itemParam; }

// The type decides where it goes: coins, experience, star points and minutes are credited at once,
// and all else, the tonic too, lies in the bag.
void giveItem(Player& player, int32_t itemId, int32_t count) {
    if (count <= 0) return;
    // Widened before the multiplication, so that it can't overflow. Three ITEM_COINS are 300
    // hundredths.
    const int64_t worth = int64_t{getItemWorth(itemId)} * count;
    switch (getItemType(itemId)) {
        case ItemConfig::IT_COINS:
            player.account.coins += worth;
            return updateCoins(player);
        case ItemConfig::IT_EXP: {
            // Kept before addExp changes the level, because the hook is given the old one.
            const int32_t levelBefore = player.account.level;
            if (addExp(player, worth * HUNDREDTHS)) player.server.hooks.levelReached(player, levelBefore);
            return;
        }
        case ItemConfig::IT_STAR_EXP:
            // Passes the count and not the worth. Both are the same while ITEMS has a worth of 1
            // for these two types; another number there would have no effect.
            return addStarPoints(player, count);
        case ItemConfig::IT_MINUTES:
            return addBuffMinutes(player, count);
        default:
            return changeBag(player, itemId, count);
    }
}

// Checks before it takes, so a count never falls below zero. Zero or less is refused as well.
bool takeItem(Player& player, int32_t itemId, int32_t count) {
    if (count <= 0 || countItem(player.account, itemId) < count) return false;
    changeBag(player, itemId, -count);
    return true;
}

int32_t countItem(const Account& account, int32_t itemId) {
    const auto& counts = account.part<Bag>().counts;
    const auto found = counts.find(itemId);
    return found == counts.end() ? 0 : found->second;
}
