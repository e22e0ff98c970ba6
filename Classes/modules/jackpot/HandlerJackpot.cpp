/*
 * Turns the server's jackpot messages into stored values and tells the panels about them through
 * events. Theme values pass through update into one map, and the getters read that map. The
 * player's own reward goes to the free spins or to the coins held back, while a win announced to
 * everybody is stored and shown as a system notice. The handlers that dispatch an event store
 * first, so a listener that reads back through the getters finds the new values.
 */
#include "modules/jackpot/HandlerJackpot.h"

#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/HandlerRole.h"
#include "modules/system_notice/PanelSystemNotice.h"
#include "platform/LogUtil.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

HandlerJackpot* HandlerJackpot::getInstance() { return onlyOne<HandlerJackpot>(); }

bool HandlerJackpot::initialize() {
    subscribe(&HandlerJackpot::onJackpotUpdate);
    subscribe(&HandlerJackpot::onThemeJackpotList);
    subscribe(&HandlerJackpot::onReceiveJackpotOpenState);
    subscribe(&HandlerJackpot::onJackpotReward);
    subscribe(&HandlerJackpot::onCastJackpotReward);
    return true;
}

bool HandlerJackpot::reset() {
    m_themes.clear();
    m_isNewRuleOpen = false;
    m_jackpotRewardCoins = 0;
    return true;
}

// The pointer leads into the map. It stays good while other themes are added, but not after reset
// has cleared them.
const HandlerJackpot::THEME_JACKPOT_tag* HandlerJackpot::getThemeJackpotInfo(int themeId) const {
    auto found = m_themes.find(themeId);
    return found == m_themes.end() ? nullptr : &found->second;
}

// 0 stands for an unknown theme as well as for an empty jackpot; getThemeJackpotInfo tells them
// apart.
int64_t HandlerJackpot::getThemeJackpotFromThemeId(int themeId) const {
    auto* theme = getThemeJackpotInfo(themeId);
    return theme ? theme->jackpot : 0;
}

int64_t HandlerJackpot::getThemeLastJackpotRewardFromThemeId(int themeId) const {
    auto* theme = getThemeJackpotInfo(themeId);
    return theme ? theme->lastReward : 0;
}

// A theme's first value is also its previous one, so there is nothing to count up yet. With 500
// and then 620 the entry holds 500/500 and then 500/620; the same 620 once more makes it 620/620.
HandlerJackpot::THEME_JACKPOT_tag& HandlerJackpot::update(int themeId, int64_t jackpot) {
    // The insert leaves an entry that exists already untouched and returns it.
    auto [found, isNew] = m_themes.insert({themeId, {themeId, jackpot, jackpot, 0}});
    auto& theme = found->second;
    if (!isNew) theme.previousJackpot = theme.jackpot;
    theme.jackpot = jackpot;
    return theme;
}

void HandlerJackpot::onJackpotUpdate(const MsgJackpotUpdate& message) {
    update(message.themeId, message.jackpotCoins).lastReward = message.lastJackpotReward;
    // The event names the owner and not the theme, so listeners look up the theme that they show.
    dispatchEvent(HandlerJackpotEvent(HandlerJackpotEvent::UPDATE_SPECIFIC_THEME_JACKPOT, message.jackpotOwnerId));
}

void HandlerJackpot::onThemeJackpotList(const MsgThemeJackpotList& message) {
    for (auto& theme : message.jackpots) {
        // The cast makes the argument fit %lld, as int64_t is plain long on some platforms.
        LogUtil::getInstance()->debug("HandlerJackpot::onThemeJackpotList themeId =%d, nJackpot =%lld", theme.themeId,
                                      static_cast<long long>(theme.jackpotCoins));
        update(theme.themeId, theme.jackpotCoins);
    }
    // Sent once, after the whole list is in. The list leaves lastReward as it was, which is 0 for
    // a new theme.
    dispatchEvent(HandlerJackpotEvent(HandlerJackpotEvent::UPDATE_THEME_JACKPOT_LIST));
}

void HandlerJackpot::onReceiveJackpotOpenState(const MsgIsNewJackpot& message) {
    m_isNewRuleOpen = message.newRuleOpen != 0;
}

// It is counted up with the spin's win, so it is credited and held back like that.
void HandlerJackpot::onJackpotReward(const MsgJackpotReward& message) {
    m_jackpotRewardCoins = message.jackpotCoins;
    auto* freeSpins = HandlerFreeSpinControl::getInstance();
    // The return keeps the same coins from being held a second time below.
    if (freeSpins->isFreeSpining()) return freeSpins->addJackpotCoins(message.jackpotCoins);
    holdMoreCoins(message.jackpotCoins);
}

void HandlerJackpot::onCastJackpotReward(const MsgCastJackpotReward& message) {
    // Stored before the event goes out, because PanelJackpotBBS reads it back while it handles
    // that event.
    m_castReward = message;
    dispatchEvent(HandlerJackpotEvent(HandlerJackpotEvent::UPDATE_JACKPOT_LAST_OWNNER_COINS));
    // Without a winner, or in a pvp room, there is no notice, but the event above has gone out
    // anyway.
    if (message.winnerAccountId < 1 || HandlerPvp::getInstance()->isInPvpRoom()) return;
    const int resId = HandlerLobby::getInstance()->getThemeResId(message.themeId);
    PanelSystemNotice::getInstance()->addSystemNotice(
        formatTranslated("%s won a $%s Coin jackpot in %s! Unbelievable!", message.winnerName,
                         CoinsUtil::formatMoney(message.jackpotCoins, 2, 0),
                         HandlerTheme::getInstance()->getThemeNameFromId(resId)),
        1);
}
