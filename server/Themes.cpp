#include "messages/ThemeMessages.h"

#include "server/SampleServer.h"
#include "server/SlotTheme.h"
#include "server/Subsystems.h"

namespace {

constexpr int8_t REFUSED = 1;
constexpr int32_t ENTERED_BEFORE = 256;
constexpr int32_t UNLOCKED = 512;

MsgEnterThemeReturn describe(const SlotTheme& theme) {
    MsgEnterThemeReturn answer;
    answer.themeId = theme.id;
    answer.unlockLevel = theme.levelLimit;
    answer.maxLines = SlotTheme::MAX_LINES;
    answer.defaultLines = SlotTheme::MAX_LINES;
    answer.defaultBet = theme.bets.front();
    answer.bets = theme.bets;
    for (const SlotTheme::Pay& pay : theme.pays) {
        answer.icons.push_back({pay.icon, {pay.rates.begin(), pay.rates.end()}});
    }
    return answer;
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
        player.send(MsgThemSpcialIconInfo());  // the pay table is filled when the next one arrives
        player.send(describe(*theme));
    });

    server.answerPlayer<MsgLeaveTheme>([](Player& player, MsgLeaveTheme& leave) {
        MsgLeaveThemeReturn answer;
        answer.themeId = leave.themeId;
        answer.result = player.account.themeId == leave.themeId ? 0 : REFUSED;
        if (answer.result == 0) player.account.themeId = 0;
        player.send(std::move(answer));
    });
}

void greetWithThemeExtras(Player& player) {
    player.send(MsgRecommendThemeInfo());
    MsgThemeAppendInfo appends;
    for (const SlotTheme& theme : SlotTheme::all()) appends.appends[theme.id].themeId = theme.id;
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
