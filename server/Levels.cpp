// What a new level opens, and what it pays.
#include "server/Levels.h"

#include <algorithm>
#include <map>
#include <set>

#include "messages/NoticeMessages.h"
#include "messages/RoleMessages.h"
#include "server/economy/Bag.h"
#include "server/SampleServer.h"
#include "server/TimeBonus.h"

namespace {

// A feature needs its line here: isOpen looks it up with at(), which throws for one that is
// missing.
const std::map<Feature, int32_t> LEVELS_OF_FEATURES = {{FEATURE_AUTO_SPIN, 2}, {FEATURE_JACKPOTS, 3}, {FEATURE_PVP, 4}};

// A type of its own, because Parts keeps one object for each type; a bare std::set<Feature> would
// be shared with whoever else asked for that.
struct EarlyFeatures : std::set<Feature> {};

void tellFeatures(Player& player) {
    MsgUnlockInfo info;
    for (const auto& [feature, level] : LEVELS_OF_FEATURES) {
        info.unlocks.push_back({static_cast<uint8_t>(feature), isOpen(feature, player)});
    }
    player.send(std::move(info));
}

// Of the rooms whose bets grow with the level.
int64_t getHighestBet(const SampleServer& server, int32_t level) {
    // Stays 0 when no room has a getMaxBet; calling an empty one would throw.
    int64_t highest = 0;
    for (const auto& [id, room] : server.getRooms()) {
        if (room.getMaxBet) highest = std::max(highest, room.getMaxBet(level));
    }
    return highest;
}

// Pays for every level passed, not just the last. From level 4 to 6 that is 1250 + 1500 = 2750
// coins, and 10 gems for level 5.
void rewardLevels(Player& player, int32_t levelBefore) {
    constexpr int32_t LEVELS_BETWEEN_GEMS = 5, GEMS = 10, HUNDREDTHS = 100;
    Account& account = player.account;
    int32_t coins = 0, gems = 0;
    for (int32_t level = levelBefore + 1; level <= account.level; ++level) {
        coins += getCoinsOfLevel(level);
        if (level % LEVELS_BETWEEN_GEMS == 0) gems += GEMS;
    }
    account.gems += gems;
    giveItem(player, ITEM_COINS, coins);

    MsgLevelupRewardInfo reward;
    reward.items = {{ITEM_COINS, coins}};
    const int64_t highestBet = getHighestBet(player.server, account.level);
    // The awards for the bet and the time bonus are filled in only when the new levels raised
    // them; otherwise the fields keep what the message starts with.
    if (highestBet > getHighestBet(player.server, levelBefore)) reward.award1 = highestBet;
    // The account counts whole gems, the message hundredths: 10 gems go out as 1000.
    reward.award2 = gems * HUNDREDTHS;
    if (getTimeBonus(account.level) > getTimeBonus(levelBefore)) reward.award3 = getTimeBonus(account.level);
    for (const auto& [id, room] : player.server.getRooms()) {
        // A bought theme was open before its level, so reaching that level doesn't announce it
        // again. When several rooms open at once, each overwrites the one before and the last in
        // the order of getRooms stays.
        const bool wasOpen = room.levelLimit <= levelBefore || account.boughtThemes.contains(id);
        if (!wasOpen && room.isOpenFor(account)) reward.unlockThemeId = static_cast<int8_t>(id);
    }
    player.send(std::move(reward));
    tellFeatures(player);
}

void addLevels(SampleServer& server) {
    server.hooks.greetBeforeThemeList.add(tellFeatures);
    if (server.has(EXTRA_LEVEL_REWARDS)) server.hooks.levelReached.add(rewardLevels);
}

// By this name it is heard after the themes: the box shows the one that was opened last.
const bool registered = SampleServer::addSubsystem("unlocks and level rewards", addLevels);

}  // namespace

int32_t getCoinsOfLevel(int32_t level) { return 250 * level; }

// Without EXTRA_LEVEL_REWARDS everything is open, and the levels aren't looked at. With it, either
// the level or an earlier openEarly will do.
bool isOpen(Feature feature, const Player& player) {
    return !player.server.has(EXTRA_LEVEL_REWARDS) || player.account.level >= LEVELS_OF_FEATURES.at(feature) ||
           player.account.part<EarlyFeatures>().contains(feature);
}

// The client is sent the whole list again, not just the change. Opening a feature twice leaves the
// set as it is.
void openEarly(Feature feature, Player& player) {
    player.account.part<EarlyFeatures>().insert(feature);
    tellFeatures(player);
}
