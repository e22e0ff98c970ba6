// Coins, experience and levels.
#include <algorithm>

#include "messages/RoleMessages.h"
#include "server/Greetings.h"
#include "server/Levels.h"
#include "server/SampleServer.h"
#include "server/TimeBonus.h"

namespace {

constexpr int64_t EXP_OF_THE_FIRST_LEVEL = 30'000;

// Sent at login and again whenever addExp raises the level, as all these values depend on it.
void tellWhatTheLevelBrings(Player& player) {
    MsgRewardBetInfo info;
    for (const auto& [id, room] : player.server.getRooms()) {
        if (room.getMaxBet) info.maxBet = std::max(info.maxBet, room.getMaxBet(player.account.level));
    }
    info.specialBonus = getTimeBonus(player.account.level);
    info.megaBonusUpto = getBestWheelBonus(player.account.level);
    // For the next level, in hundredths of a coin: at level 1 it is 100 * 500 = 50000. Widened
    // first, so that the product is made in 64 bits.
    info.levelupReward = 100 * int64_t{getCoinsOfLevel(player.account.level + 1)};
    player.send(std::move(info));
}

}  // namespace

// Level n takes n times n as much as the first one.
int64_t getExpOfLevel(int32_t level) {
    // The sum of the squares from 1 to done, in closed form. Level 1 begins at 0, level 2 at
    // 30000, level 3 at 150000 and level 4 at 30000 * (1 + 4 + 9) = 420000. The division comes
    // last, where it leaves no remainder.
    const int64_t done = level - 1;
    return EXP_OF_THE_FIRST_LEVEL * done * (done + 1) * (2 * done + 1) / 6;
}

void greetWithRole(Player& player) {
    const Account& account = player.account;
    MsgInitPlayerInfo role;
    role.userId = account.userId;
    role.orvId = account.orvId;
    role.coins = account.coins;
    role.gems = account.gems;
    role.exp = account.exp;
    // exp is the total since level 1, so both bounds are totals too: at level 2 they are 30000 and
    // 150000.
    role.preMaxExp = getExpOfLevel(account.level);
    role.maxExp = getExpOfLevel(account.level + 1);
    role.level = account.level;
    player.send(std::move(role));
    tellWhatTheLevelBrings(player);
}

// Only raises the level and tells the client. It doesn't run levelReached; the result lets the
// caller see that there is a new level.
bool addExp(Player& player, int64_t exp, int64_t buffExp) {
    Account& account = player.account;
    const int32_t levelBefore = account.level;
    // One gain can pass several levels, hence the loop: 160000 from nothing leads from level 1 to
    // 3, as level 4 begins at 420000.
    account.exp += exp + buffExp;
    while (account.exp >= getExpOfLevel(account.level + 1)) ++account.level;
    MsgNotifyPlayerLevelup message;
    message.level = account.level;
    message.exp = account.exp;
    message.preMaxExp = getExpOfLevel(account.level);
    message.maxExp = getExpOfLevel(account.level + 1);
    message.addExp = exp;
    message.buffAddExp = buffExp;
    player.send(std::move(message));
    if (account.level > levelBefore) tellWhatTheLevelBrings(player);
    return account.level > levelBefore;
}

void updateCoins(Player& player) {
    MsgUpdatePlayerInfo message;
    message.coins = player.account.coins;
    message.gems = player.account.gems;
    player.send(std::move(message));
}
