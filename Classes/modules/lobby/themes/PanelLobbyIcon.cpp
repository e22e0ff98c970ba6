/*
 * Draws one place of the theme list on a card. setThemeIconInfo is the entry point: it clears what
 * the card showed before, looks the place up, and then chooses between the unlocked, the locked
 * and the coming-soon look before adding event and badge. The other public methods change single
 * parts later, for downloads, jackpots and countdowns, and rely on the theme id stored by that
 * call. A click is only passed on as an event, so what it leads to is decided by the listener.
 */
#include "modules/lobby/themes/PanelLobbyIcon.h"

#include "custom_controls/TouchableButton.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/mise/HandlerMise.h"
#include "ui/Actions.h"
#include "ui/controls/Picture.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/registerWindow.h"
#include "ui/UiResMgr.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/Saturated.h"
#include "utils/StringUtil.h"
#include "utils/TimeUtil.h"

static const bool registered = registerWindow<PanelLobbyIcon, PanelParser>("PanelLobbyIcon");

namespace {

constexpr const char* COMING_SOON_STYLE = "bs_slots_lobby_icon_comming";
constexpr const char* NO_JACKPOT = "---";
constexpr int FEATURE_JACKPOT = 5;
constexpr int FIRST_THEME = 1;  // its bar shows only while it is fetched

// A card without a theme has id 0 and thus no pool. Testing that first also spares the handler a
// question about a theme that doesn't exist.
bool hasJackpot(int themeId) {
    return themeId > 0 && !HandlerLobby::getInstance()->isFeature(themeId, MsgThemeFeatureInfo::TF_NO_JACKPOT);
}

std::string formatJackpot(int64_t pool) { return "$" + CoinsUtil::formatMoney(pool, 2, 0, 0, true, false, 2); }

}  // namespace

bool PanelLobbyIcon::postAttachedFromXml() {
    LobbyCard::postAttachedFromXml();
    bind(m_PanelJackpot, "m_BtnIcon/m_PanelJackpot");
    bind(m_LbJackpot, "m_BtnIcon/m_PanelJackpot/m_LbJackpot");
    bind(m_PanelCaseFbLogin, "m_BtnIcon/m_PanelLock/m_PanelCaseFbLogin");
    bind(m_PanelCashUnlock, "m_BtnIcon/m_PanelCashUnlock");
    bind(m_LblCashUnlock, "m_BtnIcon/m_PanelCashUnlock/m_LblCashUnlock");
    bind(m_PicUnlock, "m_BtnIcon/m_PicUnlock");
    bind(m_PicRecommendBg, "m_PicRecommendBg");
    bind(m_PicCountdown, "m_BtnIcon/m_PicCountdown");
    bind(m_LbCountDown, "m_BtnIcon/m_PicCountdown/m_LbCountDown");
    bind(m_PicEventLogo, "m_BtnIcon/m_PicEventLogo");
    // Hidden until showBadge finds something to show.
    if (bind(m_PicFeature, "m_BtnIcon/m_PicFeature")) m_PicFeature->setVisible(false);
    return true;
}

// The cast relies on the root of the layout being a PanelLobbyIcon, like the card that is copied.
PanelLobbyIcon* PanelLobbyIcon::clone() const { return static_cast<PanelLobbyIcon*>(createCopy()); }

void PanelLobbyIcon::onIconClicked() { dispatchEvent(PanelLobbyIconEvent(PanelLobbyIconEvent::ICON_CLICKED)); }

// Cards are used again for other places, so everything remembered about the old one is reset
// first. If the place isn't found, the theme id stays 0 and the card no longer answers to its
// former theme.
bool PanelLobbyIcon::setThemeIconInfo(int lobbyThemeId) {
    m_lobbyThemeId = lobbyThemeId;
    m_themeId = 0;
    m_isShortcut = m_isEventTheme = false;
    hideUnlockCase();
    // Only showLocked turns this panel on again, and only for a usable price, so the other paths
    // can rely on it being hidden.
    m_PanelCashUnlock->setVisible(false);
    if (lobbyThemeId == 0) {
        showComingSoon();
        return true;
    }
    auto* lobby = HandlerLobby::getInstance();
    const auto* theme = lobby->getThemeInfoSynthesizeFromLobbyThemeId(lobbyThemeId);
    if (!theme) return false;
    m_themeId = theme->themeId;
    m_isShortcut = theme->isShortcut;
    m_isEventTheme = HandlerEventsModule::getInstance()->isAboutThemeEvent(m_themeId);

    // The number is padded to two digits: resource 7 gives bs_slots_lobby_icon07. A theme whose
    // picture isn't among the loaded styles gets the coming-soon picture instead.
    const std::string card = formatText("bs_slots_lobby_icon%02d", theme->resId);
    m_BtnIcon->setBgStyle(UiResMgr::getInstance()->hasGraphicsStyle(card) ? card : COMING_SOON_STYLE);
    // Reads m_themeId, so it must come after the assignment above.
    setThemeJackpot();
    if (lobby->isUnlocked(m_themeId)) {
        showUnlocked(*theme);
    } else {
        showLocked(*theme);
    }
    m_PbrDownloadProgress->setProgress(0, 100);
    showEvent();
    m_PicRecommendBg->setVisible(m_isShortcut);
    showBadge();
    return true;
}

// Hides by hand whatever the paths for real themes would have set, because setThemeIconInfo
// returns right after this call. The jackpot panel may stay visible, with dashes for a value.
void PanelLobbyIcon::showComingSoon() {
    m_BtnIcon->setBgStyle(COMING_SOON_STYLE);
    m_LbJackpot->setText(NO_JACKPOT);
    for (IWindow* window :
         std::initializer_list<IWindow*>{m_PbrDownloadProgress, m_PanelLock, m_PicUnlock, m_PicRecommendBg,
                                         m_PicEventLogo, m_PicCountdown, m_PicFeature}) {
        window->setVisible(false);
    }
    updateJackpotVisibility();
}

void PanelLobbyIcon::showUnlocked(const HandlerLobby::THEME_INFO_SYNTHESIZE_tag& theme) {
    const bool isReady = ThemeResMgr::checkThemeResUpToDate(theme.resId);
    m_PanelLock->setVisible(false);
    // A theme that still has to be fetched shows the bar in place of the jackpot. Theme 1 shows
    // neither at first; its bar appears once setLoadingProgress reports a value below 1.
    m_PbrDownloadProgress->setVisible(!isReady && m_themeId > FIRST_THEME);
    m_PanelJackpot->setVisible(false);
    if (isReady) updateJackpotVisibility();
    // Marks a theme that is open but was never entered. The shortcut goes without the mark, so it
    // appears once per theme.
    m_PicUnlock->setVisible(!theme.isEntered() && !m_isShortcut);
}

void PanelLobbyIcon::showLocked(const HandlerLobby::THEME_INFO_SYNTHESIZE_tag& theme) {
    const bool byFacebook = theme.lockType == HandlerLobby::LOCKED_BY_FACEBOOK;
    updateJackpotVisibility();
    m_PbrDownloadProgress->setVisible(false);
    m_PicUnlock->setVisible(false);
    m_PanelLock->setVisible(true);
    m_PanelCaseFbLogin->setVisible(byFacebook);
    m_PanelCaseOther->setVisible(!byFacebook);
    // A Facebook lock has neither a level nor a gem price to show.
    if (byFacebook) return;
    m_LbCaseValue->setInt(theme.levelLimit);
    const auto* price = HandlerLobby::getInstance()->getUnlockThemeCashInfo(m_themeId);
    // Without a usable price the gem panel stays hidden, as setThemeIconInfo left it.
    if (!price || !price->isUnlockable) return;
    m_PanelCashUnlock->setVisible(true);
    m_LblCashUnlock->setText(formatText("x%d", price->gemPrice));
}

// The event for all themes is drawn first and the theme's own event second, so the logo of the
// latter wins when both are running.
void PanelLobbyIcon::showEvent() {
    const auto* events = HandlerEventsModule::getInstance();
    const bool everyTheme = events->isStartOtherEvent(HandlerEventsModule::ET_ALL_THEME_EXP);
    m_PicEventLogo->setVisible(everyTheme);
    if (everyTheme) m_PicEventLogo->setPieceInfo("slots_lobby_xp_2x");
    m_PicCountdown->setVisible(false);
    m_LbCountDown->setText("");
    // The card may now show another event, whose start has to be checked afresh.
    m_isCountdownStarted = false;
    const auto* event = events->getAboutThemeEvent(m_themeId);
    if (!event || !events->isStartAboutThemeEvent(m_themeId)) return;
    m_PicEventLogo->setVisible(true);
    m_PicEventLogo->setPieceInfo(
        HandlerEventsModule::getThemeEventLogo(event->type, events->getEventsBenefitFromType(event->type, m_themeId)));
    // The countdown belongs to the shortcut alone, and PanelThemeMenu also passes the ticks only
    // to shortcuts.
    m_PicCountdown->setVisible(m_isShortcut);
}

void PanelLobbyIcon::showBadge() {
    const auto* append = HandlerLobby::getInstance()->getThemeAppendInfo(m_themeId);
    // Type 0 means no badge, just like a missing record. Type 3 would show slots_lobby_append3.
    const bool hasBadge = append && append->appendType != 0;
    m_PicFeature->setVisible(hasBadge);
    if (hasBadge) m_PicFeature->setPieceInfo(formatText("slots_lobby_append%d", append->appendType));
}

void PanelLobbyIcon::updateJackpotVisibility() {
    m_PanelJackpot->setVisible(HandlerMise::getInstance()->getUnlockStateFromType(FEATURE_JACKPOT));
}

void PanelLobbyIcon::setLoadingProgress(float progress) {
    if (m_themeId == HandlerLobby::DEFAULT_THEME_ID) return;
    showDownloadProgress(progress);
    // Hides the jackpot on each report below 1, so it doesn't share the card with the bar. At 1 it
    // comes back if the feature is unlocked.
    m_PanelJackpot->setVisible(false);
    if (progress >= 1) updateJackpotVisibility();
}

// --- The jackpot

void PanelLobbyIcon::setThemeJackpot() {
    m_LbJackpot->setText(hasJackpot(m_themeId)
                             ? formatJackpot(HandlerJackpot::getInstance()->getThemeJackpotFromThemeId(m_themeId))
                             : NO_JACKPOT);
}

void PanelLobbyIcon::countUpJackpot() {
    constexpr float SECONDS = 1;
    const auto* pool = HandlerJackpot::getInstance()->getThemeJackpotInfo(m_themeId);
    // With no pool, or one that hasn't moved, there is nothing to count, so the text is set at
    // once.
    if (!hasJackpot(m_themeId) || !pool || pool->jackpot == pool->previousJackpot) return setThemeJackpot();
    // Kept in a member because the action calls setJackpotProgress again and again, and each step
    // starts from this same value.
    m_previousJackpot = pool->previousJackpot;
    ActionMgr::getInstance()->runAction(new ActionLerp(this, &PanelLobbyIcon::setJackpotProgress, 0, 1, SECONDS), true);
}

void PanelLobbyIcon::setJackpotProgress(float progress) {
    const int64_t pool = HandlerJackpot::getInstance()->getThemeJackpotFromThemeId(m_themeId);
    // The last step shows the pool itself, so rounding in the steps before can't leave a wrong
    // final amount.
    if (progress >= 1 || !hasJackpot(m_themeId)) return setThemeJackpot();
    // From 1000 to 1500 at progress 0.5, the difference is 500, the grown part 250 and the amount
    // shown 1250. The pool is read anew at each step, so a change on the way moves the target. The
    // saturated helpers keep huge pools from overflowing.
    const int64_t grown = saturatedProduct(saturatedDifference(pool, m_previousJackpot), progress);
    m_LbJackpot->setText(formatJackpot(saturatedSum(m_previousJackpot, grown)));
}

// --- The event

void PanelLobbyIcon::updateEventCountDown() {
    const auto* events = HandlerEventsModule::getInstance();
    const auto* event = events->getAboutThemeEvent(m_themeId);
    if (!event) return;
    // Until the event starts, the text stays empty. Once it has been seen running, the start is no
    // longer checked and only the time to the end counts.
    if (!m_isCountdownStarted && events->getAboutThemeEventStartSeconds(m_themeId, event->type) > 0) return;
    m_isCountdownStarted = true;
    int days = 0, hours = 0, minutes = 0, seconds = 0;
    TimeUtil::getTimeInfo(days, hours, minutes, seconds, events->getAboutThemeEventEndSeconds(m_themeId, event->type),
                          1);
    std::string text;
    StringUtil::formatCountDownTime(text, days, hours, minutes, seconds, false);
    m_LbCountDown->setText(text);
}
