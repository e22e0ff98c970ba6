/*
 * Leads from the lobby to the ranking challenges, the PvP rooms and the timed tournaments, and
 * zooms itself in and out. Attaching binds the children, fills the daily icon and then listens;
 * the events later run the same setters again to keep lock, pool and logo current. Both zooms use
 * one action id, so while either runs a new one is refused.
 */
#include "modules/lobby/tournaments/PanelTournamentMenu.h"

#include "modules/billboard/PanelBillboard.h"
#include "modules/billboard/RankingAward.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/loading/PreLoadingMgr.h"
#include "modules/loading/UpdateMgr.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/tournaments/FunctionEnterIcon.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/pvp/MsgBoxPvpIntroduction.h"
#include "modules/newTournaments/lobby/PanelTournmentsList.h"
#include "ui/Actions.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelTournamentMenu, PanelParser>("PanelTournamentMenu");

namespace {

constexpr float SMALLEST_SCALE = 0.3f;
constexpr float ZOOM_SECONDS = 0.2f;

}  // namespace

bool PanelTournamentMenu::postAttachedFromXml() {
    Button* challenges = nullptr;
    bind(challenges, "m_BtnWeeklyChallenge");
    bind(m_PicEventLogo, "m_BtnWeeklyChallenge/m_PicEventLogo");
    bind(m_BtnPvp, "m_BtnTournaments");
    bind(m_PanelPvpLock, "m_PanelPvpLock");
    if (bind(m_PanelCaseAction, "m_PanelPvpLock/m_PanelCaseOther/m_PanelCaseAction")) {
        // Parks the case at its hidden x and keeps the y of the layout. isShowingPvpCase()
        // measures against the same x.
        m_PanelCaseAction->setPosition(LobbyCard::CASE_HIDDEN_X, m_PanelCaseAction->getPosition().y);
    }
    onClick(challenges, &PanelTournamentMenu::onWeeklyChallenge);
    onClick(m_BtnPvp, &PanelTournamentMenu::onPvp);
    // The daily icon is required: the setters and listeners below use it without a null check, so
    // attaching fails before any of them is registered.
    if (!bind(m_PanelDailyPvpIcon, "m_PanelDailyPvpIcon")) return false;
    bindDailyPvpIcon();
    listen();
    setRankAwardEventsLogo();
    return true;
}

void PanelTournamentMenu::bindDailyPvpIcon() {
    m_PanelDailyPvpIcon->registerEvent(FunctionEnterIconEvent::ICON_CLICKED, this,
                                       &PanelTournamentMenu::onTimedTournaments);
    m_PanelDailyPvpIcon->setShowValueState(false);
    m_PanelDailyPvpIcon->setIconType(FunctionEnterIcon::ICON_DAILY_PVP);
    m_PanelDailyPvpIcon->setBtnForceTouchEvent(true);
    // Stores the lock flag, as setShowValueState() above stored the value flag, so both have to
    // come before updateIcon().
    setDailyPvpUnlockState();
    m_PanelDailyPvpIcon->updateIcon();
    // The pool and the level are read once here, as their events may have come before this panel
    // listened.
    setDailyPvpTotalPool();
    setDailyPvpLockCase();
}

void PanelTournamentMenu::listen() {
    using Menu = PanelTournamentMenu;
    PreLoadingMgr::getInstance()->registerEvent(PreLoadingMgrEvent::LOADING_PROGRESS, this, &Menu::onLoadingProgress);
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::UPDATE_UNLOCK_INFO, this,
                                              &Menu::setDailyPvpUnlockState);
    auto* events = HandlerEventsModule::getInstance();
    // The logo is chosen again both when the state of the ranking events changes and when an
    // event's details arrive.
    events->registerEvent(HandlerEventsModuleEvent::UPDATE_RANKING_AWARD_EVNETS_STATE, this,
                          &Menu::setRankAwardEventsLogo);
    events->registerEvent(HandlerEventsModuleEvent::RET_EVENT_DETAIL_INFO, this, &Menu::setRankAwardEventsLogo);
    auto* daily = HandlerDailyPvp::getInstance();
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_INIT_INFO, this, &Menu::setDailyPvpLockCase);
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_TOTAL_POOL, this, &Menu::setDailyPvpTotalPool);
}

// --- What it shows

bool PanelTournamentMenu::isPvpOpen() {
    constexpr int FEATURE_PVP = 6;
    return HandlerMise::getInstance()->getUnlockStateFromType(FEATURE_PVP);
}

// The case counts as showing as soon as it has moved right of its hidden x, so also while it is
// still sliding. Without the panel the answer is false.
bool PanelTournamentMenu::isShowingPvpCase() const {
    return m_PanelCaseAction && m_PanelCaseAction->getPosition().x > LobbyCard::CASE_HIDDEN_X;
}

// The text is kept current even while its panel is hidden; the panel comes up when the loading
// progress reaches 1.
void PanelTournamentMenu::setDailyPvpTotalPool() {
    m_PanelDailyPvpIcon->setShowValue(HandlerDailyPvp::getInstance()->getTotalPool());
}

// Two separate gates: the PvP button follows the unlock state of its feature, the daily icon
// follows UpdateMgr. Enabling and shining work at once, but the lock flag waits for the icon's
// next updateIcon().
void PanelTournamentMenu::setDailyPvpUnlockState() {
    const bool isOpen = UpdateMgr::getInstance()->isOpenDailyPvpFun();
    showIfPresent(m_PanelPvpLock, false);
    if (m_BtnPvp) m_BtnPvp->setEnable(isPvpOpen());
    m_PanelDailyPvpIcon->setLockState(false);
    m_PanelDailyPvpIcon->setEnable(isOpen);
    m_PanelDailyPvpIcon->setShineActionState(isOpen);
}

void PanelTournamentMenu::setDailyPvpLockCase() {
    m_PanelDailyPvpIcon->setLockCase(locateGetTranslation("Need Level"),
                                     formatText("%d", HandlerDailyPvp::getInstance()->getUnlockLevel()));
}

void PanelTournamentMenu::setRankAwardEventsLogo() {
    if (m_PicEventLogo) m_PicEventLogo->setPieceInfo(getRankingAwardLogo());
}

void PanelTournamentMenu::onLoadingProgress(PreLoadingMgrEvent& event) {
    // Progress that is not about the daily packages must not move this icon's bar.
    if (event.daily) m_PanelDailyPvpIcon->setLoadingProgress(event.progress);
}

// --- Where it leads

void PanelTournamentMenu::onWeeklyChallenge() { PanelBillboard::getInstance()->show(); }

void PanelTournamentMenu::onPvp() {
    // Asked again because the button's enabled state is only as fresh as the last
    // setDailyPvpUnlockState().
    if (!isPvpOpen()) return;
    PanelLobby::getInstance()->showPvpEntrance();
    // The introduction is shown after the entrance has been opened, and only while its setting is
    // on.
    if (GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_SHOW_PVP_INTRODUCTION)) {
        MsgBoxPvpIntroduction::getInstance()->show();
    }
}

void PanelTournamentMenu::onTimedTournaments() { PanelTournmentsList::getInstance()->show(); }

// --- Coming and going

void PanelTournamentMenu::animIn() {
    // A call during animOut() is dropped too, and the panel then ends hidden. A caller that must
    // have it shown has to wait or call stopAnim() first.
    if (isRunningAnim()) return;
    setVisible(true);
    // The starting values are set right away, because the zoom itself begins only after the delay
    // and the panel would otherwise stand there in full size. The whole entry takes 0.4 seconds.
    setScale(SMALLEST_SCALE);
    setAlpha(0);
    auto* grow = new ActionScaleTo(this, SMALLEST_SCALE, 1, ZOOM_SECONDS);
    // The back ease overshoots full size a little before it settles at 1.
    grow->setupTweenAndEase(TweenUtil::TWEEN_TYPE_BACK, TweenUtil::EASE_OUT);
    auto* zoom = new ActionCombine;
    zoom->addAction(grow);
    zoom->addAction(new ActionAlphaTo(this, 0, 1, ZOOM_SECONDS));
    auto* anim = new ActionSequeue(m_animId);
    anim->addAction(new ActionDelay(ZOOM_SECONDS));  // the themes leave first
    anim->addAction(zoom);
    ActionMgr::getInstance()->runAction(anim, true);
}

void PanelTournamentMenu::animOut() {
    if (isRunningAnim()) return;
    auto* zoom = new ActionCombine;
    zoom->addAction(new ActionScaleTo(this, 1, SMALLEST_SCALE, ZOOM_SECONDS));
    zoom->addAction(new ActionAlphaTo(this, 1, 0, ZOOM_SECONDS));
    auto* anim = new ActionSequeue(m_animId);
    anim->addAction(zoom);
    // Hiding waits in the sequence behind the combined zoom, so the panel stays visible for the
    // 0.2 seconds of fading.
    anim->addAction(new ActionCallback(this, &PanelTournamentMenu::onFadedOut));
    ActionMgr::getInstance()->runAction(anim, true);
}

// The action may be cut off halfway, so scale and alpha are put to their full values. Visibility
// is left as it is.
void PanelTournamentMenu::stopAnim() {
    ActionMgr::getInstance()->removeActionById(m_animId);
    setScale(1);
    setAlpha(1);
}
