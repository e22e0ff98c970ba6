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
        if (!theme || player.account.level < theme->levelLimit) {
            MsgEnterThemeReturn refusal;
            refusal.themeId = enter.themeId;
            refusal.result = REFUSED;
            player.send(std::move(refusal));
            return;
        }
        player.account.themeId = theme->id;
        player.account.lastThemeId = theme->id;
        player.account.enteredThemes.insert(theme->id);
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
    player.send(MsgUnlockCashInfo());
}

void greetWithThemeList(Player& player) {
    MsgThemeList list;
    list.lastEnterThemeId = player.account.lastThemeId;
    for (const SlotTheme& theme : SlotTheme::all()) {
        MsgThemeList::THEME_INFO_tag info;
        info.themeId = theme.id;
        info.resId = theme.resId;
        info.levelLimit = theme.levelLimit;
        if (player.account.level >= theme.levelLimit) info.stateBits |= UNLOCKED;
        if (player.account.enteredThemes.contains(theme.id)) info.stateBits |= ENTERED_BEFORE;
        list.themes.push_back(info);
    }
    player.send(std::move(list));
}
