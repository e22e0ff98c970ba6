/*
 * Runs the buttons and badges that stay in sight when the social bar is closed. Once the layout is
 * attached it binds its children, registers with the handlers that hold the numbers, and reads
 * each number once; after that their events call the same update methods. The two view buttons
 * share m_isBusy: a press sets it, and changeTournamentBtnState, called from outside when the view
 * has changed, clears it. Touches on the lobby's shade also come here and are passed on to the
 * parent bar as a wish to close.
 */
#include "modules/lobby/social/SocietyFunctionBar.h"

#include <utility>

#include "modules/billboard/HandlerTournament.h"
#include "modules/billboard/RankingAward.h"
#include "modules/earn_coins/HandlerEarnCoins.h"
#include "modules/earn_coins/MsgBoxMixedBonus.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/game_events/HandlerQvaPromotion.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/social/PanelSocietyBar.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/time_bonus/PanelTimeBonus.h"
#include "modules/lobby/time_bonus/PictureSmallWheel.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/NotificationMgr.h"
#include "platform/ISystemUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"

// Makes the class known under this name at program start, before a layout that uses the name can
// be parsed.
static const bool registered = registerWindow<SocietyFunctionBar, PanelParser>("SocietyFunctionBar");

const uint32_t SocietyFunctionBar::NORMAL_EARNCOIN_ACTION = ActionMgr::getInstance()->genId();

// A count of 3 shows the badge with "3". Zero hides it, though its text is still set.
static void showCount(Label* badge, int count) {
    showIfPresent(badge, count > 0);
    setTextIfPresent(badge, std::to_string(count));
}

bool SocietyFunctionBar::postAttachedFromXml() {
    bind(m_BtnTournaments, "m_BtnTournaments");
    bind(m_PicNew, "m_BtnTournaments/m_PicNew");
    bind(m_BtnBack, "m_BtnBack");
    onClick(m_BtnTournaments, &SocietyFunctionBar::onTournaments);
    onClick(m_BtnBack, &SocietyFunctionBar::onBack);
    bindTimeBonus();
    bindCoinButtons();
    listen();
    // Starts with the way to the tournaments shown, the way back hidden, and m_isBusy cleared.
    changeTournamentBtnState(true);
    updateTournamentLogo();
    // The events report only changes, so what the handlers already know is fetched here.
    updateEarnCoins();
    updateQvaPromotion();
    return true;
}

void SocietyFunctionBar::bindTimeBonus() {
    Picture* tip = nullptr;
    PictureSmallWheel* wheel = nullptr;
    PanelTimeBonus* timeBonus = nullptr;
    // Tip and wheel are bound first because setWheelTip takes the pointers as they are at that
    // moment.
    bind(tip, "m_Pic_WheelTip");
    bind(wheel, "m_Pic_WheelTip/m_Pic_Wheel");
    if (bind(timeBonus, "m_Panel_TimeBonus")) timeBonus->setWheelTip(tip, wheel);
}

void SocietyFunctionBar::bindCoinButtons() {
    Button* offers = nullptr;
    Label* comingSoon = nullptr;
    bind(offers, "m_BtnCoinFram");
    // The label's path runs through the offers button, so where the label is found the button is
    // there to remove it from.
    if (bind(comingSoon, "m_BtnCoinFram/m_Lb_comingsoon")) offers->removeChild(comingSoon, true);
    bind(m_BtnEarnCoins, "m_BtnEarnCoins");
    bind(m_LbEarnCoinsNum, "m_BtnEarnCoins/m_LbEarnCoinsNum");
    bind(m_BtnQvapromotion, "m_BtnQvapromotion");
    bind(m_LbQvapromotionNum, "m_BtnQvapromotion/m_LbQvapromotionNum");
    onClick(offers, &SocietyFunctionBar::onOffers);
    onClick(m_BtnEarnCoins, &SocietyFunctionBar::onEarnCoins);
    onClick(m_BtnQvapromotion, &SocietyFunctionBar::onQvaPromotion);
}

void SocietyFunctionBar::listen() {
    using Bar = SocietyFunctionBar;
    auto* events = HandlerEventsModule::getInstance();
    events->registerEvent(HandlerEventsModuleEvent::UPDATE_RANKING_AWARD_EVNETS_STATE, this,
                          &Bar::updateTournamentLogo);
    events->registerEvent(HandlerEventsModuleEvent::RET_EVENT_DETAIL_INFO, this, &Bar::updateTournamentLogo);
    HandlerEarnCoins::getInstance()->registerEvent(HandlerEarnCoinsEvent::UPDATE_CAN_RECEIVE_NUM, this,
                                                   &Bar::updateEarnCoins);
    // Gifts from tournaments are added into the same badge as the other coins, so their arrival
    // has to refresh it too.
    HandlerTournament::getInstance()->registerEvent(HandlerTournamentEvent::GIFT_INFO_RET, this, &Bar::updateEarnCoins);
    auto* promotion = HandlerQvaPromotion::getInstance();
    promotion->registerEvent(HandlerQvaPromotionEvent::GET_QVA_PROMOTION_INFO, this, &Bar::updateQvaPromotion);
    promotion->registerEvent(HandlerQvaPromotionEvent::UPDATE_QVA_PROMOTION_SERVER_INFO, this,
                             &Bar::updateQvaPromotion);
    // What the player before had is not the new one's.
    HandlerLobby::getInstance()->registerEvent(HandlerLobbyEvent::THEME_LIST_UPDATE, this, &Bar::updateEarnCoins);
    HandlerLobby::getInstance()->registerEvent(HandlerLobbyEvent::THEME_LIST_UPDATE, this, &Bar::updateTournamentLogo);
}

// --- The lobby's shade

void SocietyFunctionBar::setParentShade(Panel* shade) {
    // Without a shade there is nothing to listen to, and the bar closes by its other ways.
    if (!shade) return;
    shade->registerEvent(TouchEvent::TOUCH_EVENT_BEGIN, this, &SocietyFunctionBar::onShadeTouched);
    shade->registerEvent(TouchEvent::TOUCH_EVENT_END, this, &SocietyFunctionBar::onShadeReleased);
    // A cancelled touch must give back the capture as well, or the shade would go on holding the
    // touches.
    shade->registerEvent(TouchEvent::TOUCH_EVENT_CANCELLED, this, &SocietyFunctionBar::onShadeReleased);
}

// It keeps the touch, which would otherwise end on a theme.
void SocietyFunctionBar::onShadeTouched(IEvent& event) {
    // The dispatcher is the shade itself, since this handler is registered on nothing else; the
    // cast relies on that.
    UiSystem::getInstance()->captureMouseEvent(static_cast<IWindow*>(event.getEventDispatcher()));
    if (m_parentWindow) m_parentWindow->closeSocietyBar();
}

void SocietyFunctionBar::onShadeReleased(IEvent& event) {
    UiSystem::getInstance()->releaseMouseEvent(static_cast<IWindow*>(event.getEventDispatcher()));
}

// --- To the tournaments and back

void SocietyFunctionBar::updateUi() {
    const auto* lobby = PanelLobby::getInstance();
    // On page 2 of the theme menu the tournaments button shows; on page 0 of it, the back button.
    // In the tournament menu neither shows, and in other views the back button does. m_isBusy is
    // left alone.
    const bool showsThemes = lobby->getViewState() == PanelLobby::VIEW_THEME_MENU && lobby->getCurPageIndex() > 0;
    showViewButtons(showsThemes, !showsThemes && lobby->getViewState() != PanelLobby::VIEW_TOURNAMENT_MENU);
}

// Shows just one of the two buttons and lets them be pressed again. It has to be called after each
// page turn, or m_isBusy keeps both dead.
void SocietyFunctionBar::changeTournamentBtnState(bool showsTournaments) {
    showViewButtons(showsTournaments, !showsTournaments);
    m_isBusy = false;
}

void SocietyFunctionBar::showViewButtons(bool tournaments, bool back) {
    showIfPresent(m_BtnTournaments, tournaments);
    showIfPresent(m_BtnBack, back);
}

void SocietyFunctionBar::updateTournamentLogo() {
    const std::string logo = getRankingAwardLogo();
    // With no ranking award logo the picture falls back to a fixed piece.
    if (m_PicNew) m_PicNew->setPieceInfo(logo.empty() ? "daily_pvp_icon14" : logo);
}

void SocietyFunctionBar::onTournaments() {
    // The exchange lets only the first press through; a second one while the page turns finds true
    // and does nothing.
    if (!std::exchange(m_isBusy, true)) PanelLobby::getInstance()->toggleViewAnim();
}

void SocietyFunctionBar::onBack() {
    if (m_isBusy) return;
    auto* lobby = PanelLobby::getInstance();
    // This way back leaves m_isBusy as it was, so the buttons stay usable without a call to
    // changeTournamentBtnState.
    if (lobby->getViewState() == PanelLobby::VIEW_PVP_ENTRANCE) return lobby->showThemeMenu();
    // Set before the call, so that a changeTournamentBtnState made during it would not be undone
    // afterwards.
    m_isBusy = true;
    lobby->showFirstPageThemeIcon();
}

// --- More coins

void SocietyFunctionBar::updateEarnCoins() {
    // Two rewards to collect and one gift to claim make 3; the button shines as long as the sum is
    // above zero.
    const int count = HandlerEarnCoins::getInstance()->getCanReceiveEarnCoinsNum() +
                      HandlerTournament::getInstance()->getCanClaimGiftNum();
    showCount(m_LbEarnCoinsNum, count);
    m_earnCoinsShine.set(m_BtnEarnCoins, count > 0);
}

void SocietyFunctionBar::updateQvaPromotion() {
    const auto* promotion = HandlerQvaPromotion::getInstance();
    // Both must hold: the platform supports promotions and this one isn't closed. Otherwise the
    // button is disabled and the count is taken as 0, which hides the badge.
    const bool isOpen = ISystemUtil::getInstance()->isPromotionSupported() && !promotion->isClosedAction();
    enableIfPresent(m_BtnQvapromotion, isOpen);
    showCount(m_LbQvapromotionNum, isOpen ? static_cast<int>(promotion->getQvaPromotionInfo().size()) : 0);
}

// Hides the badge only; the next updateQvaPromotion brings it back if there is still something to
// count.
void SocietyFunctionBar::resetQvaPromotoinTip() { showIfPresent(m_LbQvapromotionNum, false); }

void SocietyFunctionBar::onEarnCoins() { MsgBoxMixedBonus::getInstance()->showMsgBoxMixedBonus(0); }
void SocietyFunctionBar::onOffers() { HandlerMise::getInstance()->getOfferState(); }
void SocietyFunctionBar::onQvaPromotion() { NotificationMgr::getInstance()->addQvaPromotion(); }
