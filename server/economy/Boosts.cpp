// The boost that a player has chosen, and what it does to his spins.
#include <algorithm>

#include "messages/ItemMessages.h"
#include "messages/ThemeMessages.h"
#include "modules/item/ItemConfig.h"
#include "server/economy/Bag.h"
#include "server/economy/Buff.h"
#include "server/SampleServer.h"

namespace {

constexpr int32_t THEME_OF_DEAR_BOOSTS = 2;
constexpr uint8_t TOP_SYMBOL = 10;
// The boosts that put a symbol on the reels. One that isn't in here multiplies the win.
const std::map<int32_t, uint8_t> SYMBOLS_OF_BOOSTS = {
    {ITEM_EXTRA_WILD, SlotTheme::WILD}, {ITEM_EXTRA_SCATTER, SlotTheme::SCATTER}, {ITEM_TOP_SYMBOL, TOP_SYMBOL}};

// What the player has chosen; 0 is no boost. The item itself stays in the bag until a spin uses
// it.
struct Boost {
    int32_t itemId = 0;
};

// How many items one boosted spin takes.
int8_t getSpinCost(int32_t themeId) { return themeId == THEME_OF_DEAR_BOOSTS ? 2 : 1; }

void tellSpinCosts(Player& player, int32_t themeId) {
    MsgBoostConsumeInfo info;
    for (const int8_t type : {ItemConfig::IT_MULTIPLIER_BOOST, ItemConfig::IT_BOOST_7, ItemConfig::IT_BOOST_8,
                              ItemConfig::IT_BOOST_9, ItemConfig::IT_MULTIPLIER_BOOST_12}) {
        info.consumes.push_back({type, getSpinCost(themeId)});
    }
    player.send(std::move(info));
}

// A tonic is taken and works at once. A boost is only chosen here: boostSpin takes it, and only
// for a spin that it has changed.
bool use(Player& player, int32_t itemId) {
    Account& account = player.account;
    if (ItemConfig::isInstantEffectItemType(getItemType(itemId))) {
        if (!takeItem(player, itemId, 1)) return false;
        addBuffMinutes(player, getItemWorth(itemId));
        return true;
    }
    // Only the standard machines let their symbols be changed.
    const bool isStandard = std::ranges::count(SlotTheme::all(), account.themeId, &SlotTheme::id) > 0;
    // A multiplier fits every machine, but the player must be at one, which a themeId other than 0
    // says.
    const bool fits = SYMBOLS_OF_BOOSTS.contains(itemId) ? isStandard : account.themeId != 0;
    // One item isn't enough where a spin costs two.
    if (!fits || countItem(account, itemId) < getSpinCost(account.themeId)) return false;
    account.part<Boost>().itemId = itemId;
    return true;
}

void cancel(Player& player) {
    player.account.part<Boost>().itemId = 0;
    player.send(MsgBoostCancelAck());
}

// One of the plain symbols, on a reel that doesn't show the new one yet. False when there is none.
bool changeSymbol(Player& player, PlayedSpin& played, uint8_t symbol) {
    SlotTheme::Spin& spin = *played.reels;
    std::vector<SlotTheme::Boost> places;
    for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
        // A reel that shows the symbol in any row is left out as a whole.
        if (std::ranges::any_of(spin.grid, [&](const auto& row) { return row[column] == symbol; })) continue;
        for (int row = 0; row < SlotTheme::ROWS; ++row) {
            if (spin.grid[row][column] < TOP_SYMBOL) places.push_back({row, column, spin.grid[row][column], symbol});
        }
    }
    if (places.empty()) return false;
    const SlotTheme& theme = *SlotTheme::find(played.themeId);
    // Tries a place on a copy and has the theme judge it anew, so the spin itself stays as drawn
    // until a place is chosen.
    const auto boosted = [&](const SlotTheme::Boost& place) {
        SlotTheme::Spin changed = spin;
        changed.boost = place;
        changed.grid[place.row][place.column] = symbol;
        theme.judge(changed, played.lines);
        return changed;
    };
    // It never spoils a win.
    std::erase_if(places, [&](const SlotTheme::Boost& place) { return boosted(place).rate() < spin.rate(); });
    // Asked again, since the filter may have removed the last place and the remainder below would
    // divide by zero.
    if (places.empty()) return false;
    spin = boosted(places[player.account.luck.dice("boosts")() % places.size()]);
    // The win was reckoned from the old reels, so it has to follow the new rate.
    played.win = spin.rate() * played.bet;
    return true;
}

// Runs when a spin is drawn. Each early return comes before takeItem, so a spin that the boost
// didn't change costs nothing.
void boostSpin(Player& player, PlayedSpin& spin) {
    const int32_t itemId = player.account.part<Boost>().itemId;
    if (itemId == 0 || spin.isFree) return;
    if (const auto symbol = SYMBOLS_OF_BOOSTS.find(itemId); symbol != SYMBOLS_OF_BOOSTS.end()) {
        if (!spin.reels || !changeSymbol(player, spin, symbol->second)) return;
    } else {
        // This one isn't used up by a spin without a win. The other multipliers are, although they
        // multiply zero.
        if (itemId == ITEM_SURE_DOUBLE && spin.win == 0) return;
        // With ITEM_FIVEFOLD a win of 300 becomes 1500.
        spin.win *= getItemWorth(itemId);
    }
    takeItem(player, itemId, getSpinCost(spin.themeId));
}

// It ends when it is used up, and when free spins begin.
void reviewBoost(Player& player, const PlayedSpin& spin) {
    const int32_t itemId = player.account.part<Boost>().itemId;
    if (itemId == 0) return;
    // Where a spin costs two, a single item left over ends the boost too.
    if (countItem(player.account, itemId) < getSpinCost(spin.themeId) ||
        player.account.freeSpins[spin.themeId].left > 0) {
        cancel(player);
    }
}

void addBoosts(SampleServer& server) {
    // The choice doesn't outlast a login.
    server.hooks.loggingIn.add([](Account& account) { account.part<Boost>().itemId = 0; });
    server.hooks.entered.add(tellSpinCosts);
    // Cleared without a message, unlike in cancel.
    server.hooks.left.add([](Player& player, int32_t /*themeId*/) { player.account.part<Boost>().itemId = 0; });
    server.hooks.spinDrawn.add(boostSpin);
    server.hooks.spinEnded.add(reviewBoost);
    server.answerPlayer<MsgItemUseReq>([](Player& player, MsgItemUseReq& request) {
        MsgItemUseAck answer;
        // The client reads 0 as done and 1 as refused.
        answer.result = use(player, request.itemId) ? 0 : 1;
        player.send(std::move(answer));
    });
    server.answerPlayer<MsgBoostCancelReq>([](Player& player, MsgBoostCancelReq&) { cancel(player); });
}

const bool registered = SampleServer::addSubsystem("boosts", addBoosts);

}  // namespace
