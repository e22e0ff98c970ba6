// The lobby's list of themes, and the doors of their rooms.
#include <utility>

#include "messages/ThemeMessages.h"
#include "server/economy/Events.h"
#include "server/Greetings.h"
#include "server/SampleServer.h"
#include "server/Spins.h"

namespace {

constexpr int8_t REFUSED = 1;
constexpr int32_t ENTERED_BEFORE = 256;
constexpr int32_t UNLOCKED = 512;

void tellUnlocked(Player& player, int32_t themeId) {
    MsgUnlockTheme unlock;
    unlock.themeId = themeId;
    player.send(std::move(unlock));
}

// The theme opens, if it does, before the answer tells so.
int8_t sellTheme(Player& player, int32_t themeId) {
    enum { SOLD = 0, TOO_FEW_GEMS = 2, NOT_FOR_SALE = 3 };
    const Room* room = player.server.findRoom(themeId);
    // A price of 0 means that gems cannot buy the theme. One that is already open, by level or by
    // an earlier purchase, is refused as well, so that nobody pays for nothing.
    if (!room || room->gemPrice == 0 || room->isOpenFor(player.account)) return NOT_FOR_SALE;
    // Having exactly the price is enough and leaves 0 gems.
    if (player.account.gems < room->gemPrice) return TOO_FEW_GEMS;
    player.account.gems -= room->gemPrice;
    player.account.boughtThemes.insert(themeId);
    updateCoins(player);
    tellUnlocked(player, themeId);
    return SOLD;
}

void openThemesOfLevel(Player& player, int32_t levelBefore) {
    for (const auto& [id, room] : player.server.getRooms()) {
        // The account already has its new level, so isOpenFor() cannot tell how things stood
        // before and the old level is compared here. Going from 4 to 6 reports themes of level 5
        // and 6, but none that were bought earlier.
        const bool wasOpen = room.levelLimit <= levelBefore || player.account.boughtThemes.contains(id);
        if (!wasOpen && room.isOpenFor(player.account)) tellUnlocked(player, id);
    }
}

void greetWithThemeExtras(Player& player) {
    MsgThemeAppendInfo appends;
    MsgUnlockCashInfo prices;
    for (const auto& [id, room] : player.server.getRooms()) {
        appends.appends[id] = {id, room.badge, room.hasIntroduction, room.gamePlay};
        if (room.gemPrice > 0) prices.themes.push_back({id, room.gemPrice});
    }
    player.send(MsgRecommendThemeInfo());
    player.send(std::move(appends));
    player.send(MsgThemeFeatureInfo());
    player.send(std::move(prices));
}

void addThemes(SampleServer& server) {
    server.hooks.greetBeforeRole.add(greetWithThemeExtras);
    server.hooks.levelReached.add(openThemesOfLevel);

    server.answerPlayer<MsgEnterTheme>([](Player& player, MsgEnterTheme& enter) {
        const Room* room = player.server.findRoom(enter.themeId);
        // letIn() has to come last, because it already moves the player. A room that cannot be
        // described is refused while he still is where he was.
        if (!room || !room->describe || !letIn(player, enter.themeId)) {
            MsgEnterThemeReturn refusal;
            refusal.themeId = enter.themeId;
            refusal.result = REFUSED;
            player.send(std::move(refusal));
            return;
        }
        room->describe(player);
        // Called after the description, so that what the hooks send, such as a scatter game still
        // to be played, reaches a client that has been told of the room.
        player.server.hooks.entered(player, enter.themeId);
    });

    server.answerPlayer<MsgLeaveTheme>([](Player& player, MsgLeaveTheme& leave) {
        // Kept in a variable because letOut() clears themeId, while the answer has to go out
        // before the coins that letOut() sends.
        const bool isThere = player.account.themeId == leave.themeId;
        MsgLeaveThemeReturn answer;
        answer.themeId = leave.themeId;
        answer.result = isThere ? 0 : REFUSED;
        player.send(std::move(answer));
        if (isThere) letOut(player);
    });

    server.answerPlayer<MsgStartSpin>([](Player& player, MsgStartSpin& request) {
        const Room* room = player.server.findRoom(request.themeId);
        // A spin counts only in the room the player is in, so a request that arrives after he has
        // left is refused.
        if (!room || !room->spin || request.themeId != player.account.themeId) {
            return refuseSpin(player, SPIN_NOT_POSSIBLE);
        }
        room->spin(player, request);
    });

    server.answerPlayer<MsgCashUnlockTheme>([](Player& player, MsgCashUnlockTheme& wish) {
        MsgCashUnlockThemeRet answer;
        answer.result = sellTheme(player, wish.themeId);
        player.send(std::move(answer));
    });
}

const bool registered = SampleServer::addSubsystem("themes", addThemes);

}  // namespace

// Knows level and purchase only. A theme opened by an event is let through in letIn(), but is not
// marked as unlocked in the list and can still be bought.
bool Room::isOpenFor(const Account& account) const {
    return account.level >= levelLimit || account.boughtThemes.contains(themeId);
}

// A refusal changes nothing. Otherwise the old room is left before the new number is set, since
// letOut() hands the current number to the hooks and then clears it.
bool letIn(Player& player, int32_t themeId) {
    const Room* room = player.server.findRoom(themeId);
    if (!room || !(room->isOpenFor(player.account) || isOpenedByEvent(player.account, themeId))) return false;
    if (player.account.themeId != 0) letOut(player);  // the game goes to the lobby even when its leave is refused
    player.account.themeId = player.account.lastThemeId = themeId;
    // insert() reports true only for a number that was not there yet, so the message is sent at
    // the first visit alone.
    if (player.account.enteredThemes.insert(themeId).second) {
        MsgThemeEnterInfoUpdate visit;
        visit.themeId = themeId;
        player.send(std::move(visit));
    }
    return true;
}

void letOut(Player& player) {
    // The hooks get the old number while the account already says 0, the lobby. They run before
    // updateCoins() because they may add coins, as an unclaimed scatter win does without telling
    // the player.
    player.server.hooks.left(player, std::exchange(player.account.themeId, 0));
    // What free spins have won so far is told when they end, and this player may have left before.
    updateCoins(player);
}

void greetWithThemeList(Player& player) {
    MsgThemeList list;
    list.lastEnterThemeId = player.account.lastThemeId;
    for (const auto& [id, room] : player.server.getRooms()) {
        MsgThemeList::THEME_INFO_tag info;
        info.themeId = id;
        info.miniGameId = room.miniGameId;
        info.resId = room.resId;
        info.levelLimit = room.levelLimit;
        // The two bits are independent: open and visited gives 768, while a theme visited during
        // an event may have 256 alone.
        if (room.isOpenFor(player.account)) info.stateBits |= UNLOCKED;
        if (player.account.enteredThemes.contains(id)) info.stateBits |= ENTERED_BEFORE;
        list.themes.push_back(info);
    }
    player.send(std::move(list));
}
