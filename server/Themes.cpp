#include "messages/ThemeMessages.h"

#include "messages/SpinMessages.h"
#include "server/SampleServer.h"
#include "server/SlotTheme.h"
#include "server/Subsystems.h"

namespace {

constexpr int8_t REFUSED = 1;
constexpr int32_t ENTERED_BEFORE = 256;
constexpr int32_t UNLOCKED = 512;
constexpr uint8_t BADGE_SPECIAL_WILDS = 4;

// Themes that the lobby shows and nobody has built a machine for.
constexpr struct {
    int32_t id;
    int32_t levelLimit;
} CLOSED_THEMES[] = {{4, 50}, {5, 55}, {6, 60}, {7, 65}, {8, 70}, {9, 75}, {43, 80}, {44, 85}, {45, 90}, {46, 95}};

bool isOpen(const SlotTheme& theme, const Account& account) {
    return account.level >= theme.levelLimit || account.boughtThemes.contains(theme.id);
}

// The theme opens, if it does, before the answer tells so.
int8_t sellTheme(Player& player, int32_t themeId) {
    enum { SOLD = 0, TOO_FEW_GEMS = 2, NOT_FOR_SALE = 3 };
    const SlotTheme* theme = SlotTheme::find(themeId);
    if (!theme || theme->gemPrice == 0 || isOpen(*theme, player.account)) return NOT_FOR_SALE;
    if (player.account.gems < theme->gemPrice) return TOO_FEW_GEMS;
    player.account.gems -= theme->gemPrice;
    player.account.boughtThemes.insert(themeId);
    updateCoins(player);
    MsgUnlockTheme unlock;
    unlock.themeId = themeId;
    player.send(std::move(unlock));
    return SOLD;
}

MsgEnterThemeReturn describe(const SlotTheme& theme, const Account& account) {
    MsgEnterThemeReturn answer;
    answer.themeId = theme.id;
    answer.unlockLevel = theme.levelLimit;
    answer.maxLines = SlotTheme::MAX_LINES;
    answer.defaultLines = SlotTheme::MAX_LINES;
    answer.defaultBet = theme.bets.front();
    answer.bets = theme.betsAt(account.level);
    answer.specialWildBaseBet = theme.specialWildBet;
    if (const auto run = account.freeSpins.find(theme.id); run != account.freeSpins.end() && run->second.left > 0) {
        answer.defaultLines = static_cast<int16_t>(run->second.lines);
        answer.defaultBet = run->second.bet;
        answer.freeCount = run->second.left;
    }
    for (const SlotTheme::Pay& pay : theme.pays) {
        answer.icons.push_back({pay.icon, {pay.rates.begin(), pay.rates.end()}});
    }
    return answer;
}

void sendStrips(Player& player, const SlotTheme& theme) {
    for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
        MsgEnteThemeReel reel;
        reel.reelType = 1;
        reel.reelIndex = static_cast<uint8_t>(column + 1);
        reel.strip = theme.strips[column];
        player.send(std::move(reel));
    }
}

}  // namespace

void addThemes(SampleServer& server) {
    server.answerPlayer<MsgEnterTheme>([](Player& player, MsgEnterTheme& enter) {
        const SlotTheme* theme = SlotTheme::find(enter.themeId);
        if (!theme || !isOpen(*theme, player.account)) {
            MsgEnterThemeReturn refusal;
            refusal.themeId = enter.themeId;
            refusal.result = REFUSED;
            player.send(std::move(refusal));
            return;
        }
        player.account.themeId = theme->id;
        player.account.lastThemeId = theme->id;
        if (player.account.enteredThemes.insert(theme->id).second) {
            MsgThemeEnterInfoUpdate visit;
            visit.themeId = theme->id;
            player.send(std::move(visit));
        }
        // The room is built when the answer arrives, with the strips and the pay table that are there by then.
        sendStrips(player, *theme);
        player.send(MsgThemSpcialIconInfo());
        player.send(describe(*theme, player.account));
        const ScatterGame& scatterGame = player.account.scatterGame;
        if (scatterGame.spins > 0 && scatterGame.themeId == theme->id) announceScatterGame(player);
    });

    server.answerPlayer<MsgLeaveTheme>([](Player& player, MsgLeaveTheme& leave) {
        MsgLeaveThemeReturn answer;
        answer.themeId = leave.themeId;
        answer.result = player.account.themeId == leave.themeId ? 0 : REFUSED;
        const bool hasLeft = answer.result == 0;
        player.send(std::move(answer));
        if (!hasLeft) return;
        player.account.themeId = 0;
        // What free spins have won so far is told when they end, and this player may have left before.
        payUnclaimedScatterGame(player.account);
        updateCoins(player);
    });

    server.answerPlayer<MsgCashUnlockTheme>([](Player& player, MsgCashUnlockTheme& wish) {
        MsgCashUnlockThemeRet answer;
        answer.result = sellTheme(player, wish.themeId);
        player.send(std::move(answer));
    });
}

void openThemesOfLevel(Player& player) {
    for (const SlotTheme& theme : SlotTheme::all()) {
        if (theme.levelLimit != player.account.level || player.account.boughtThemes.contains(theme.id)) continue;
        MsgUnlockTheme unlock;
        unlock.themeId = theme.id;
        player.send(std::move(unlock));
    }
}

void greetWithThemeExtras(Player& player) {
    player.send(MsgRecommendThemeInfo());
    MsgThemeAppendInfo appends;
    for (const SlotTheme& theme : SlotTheme::all()) {
        appends.appends[theme.id].themeId = theme.id;
        if (theme.specialWildBet > 0) appends.appends[theme.id].badge = BADGE_SPECIAL_WILDS;
    }
    player.send(std::move(appends));
    player.send(MsgThemeFeatureInfo());
    MsgUnlockCashInfo prices;
    for (const SlotTheme& theme : SlotTheme::all()) {
        if (theme.gemPrice > 0) prices.themes.push_back({theme.id, theme.gemPrice});
    }
    player.send(std::move(prices));
}

void greetWithThemeList(Player& player) {
    MsgThemeList list;
    list.lastEnterThemeId = player.account.lastThemeId;
    for (const SlotTheme& theme : SlotTheme::all()) {
        MsgThemeList::THEME_INFO_tag info;
        info.themeId = theme.id;
        info.resId = theme.resId;
        info.levelLimit = theme.levelLimit;
        if (isOpen(theme, player.account)) info.stateBits |= UNLOCKED;
        if (player.account.enteredThemes.contains(theme.id)) info.stateBits |= ENTERED_BEFORE;
        list.themes.push_back(info);
    }
    for (const auto& theme : CLOSED_THEMES) {
        MsgThemeList::THEME_INFO_tag info;
        info.themeId = info.resId = theme.id;
        info.levelLimit = theme.levelLimit;
        list.themes.push_back(info);
    }
    player.send(std::move(list));
}
