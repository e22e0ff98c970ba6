/*
 * Slides a panel up and down at the bottom edge of the screen, by its button, by a swipe or by a
 * call, and fills it with the player's friends. All these ways meet in slideTo, which starts
 * m_slide; onUpdate then moves the window step by step, and settle ends the slide and only there
 * changes m_state. The touch handlers and onFingerLifted share m_isTouched, so that one touch
 * slides the bar once at most. m_SocietyFunctionBar must be bound before the bar is placed, since
 * getY reads its size.
 */
#include "modules/lobby/social/PanelSocietyBar.h"

#include <cmath>
#include <utility>

#include "modules/lobby/account/MsgBoxLoginPlatform.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/social/PanelFriendBar.h"
#include "modules/lobby/social/PanelLeaderBoard.h"
#include "modules/lobby/social/SocietyFunctionBar.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundMgr.h"
#include "platform/LogUtil.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"

static constexpr float SHORTEST_SWIPE = 25;

// The pointer doesn't own the bar. Once it is empty the next call makes a new bar, which has to be
// initialized again.
PanelSocietyBar* PanelSocietyBar::getInstance() {
    static LivePtr<PanelSocietyBar> instance;
    if (!instance) instance = new PanelSocietyBar;  // the lobby's scene owns it
    return instance.get();
}

// The leaderboard isn't a child of this window, so it has to be deleted by hand. Without a board
// this deletes null, which does nothing.
PanelSocietyBar::~PanelSocietyBar() { delete m_leaderBoard.get(); }

bool PanelSocietyBar::initialize() {
    // A bound function bar means the layout is already attached, so a second call doesn't attach
    // it twice.
    return m_SocietyFunctionBar || UiParser::getInstance()->attachFromFile("ui/huds/1280x720/PanelSocialBar.xml", this);
}

bool PanelSocietyBar::postAttachedFromXml() {
    // Nothing works without this part: getY reads it with no check of its own, so a failed bind
    // stops here, before settle is reached.
    if (!bind(m_SocietyFunctionBar, "m_SocietyFunctionBar")) return false;
    m_SocietyFunctionBar->setParentWindow(this);
    Button* slide = nullptr;
    bind(slide, "m_SocietyFunctionBar/m_BtnSlideUp");
    bind(m_PicUp, "m_SocietyFunctionBar/m_BtnSlideUp/m_PicUp");
    bind(m_PicDown, "m_SocietyFunctionBar/m_BtnSlideUp/m_PicDown");
    onClick(slide, &PanelSocietyBar::onSlideButton);
    bindInfoBar();
    listen();
    // The events tell only of later changes, so the present state is read once by hand.
    choosePanel();
    updateFriends();
    CoordinateUtil::centerWindow(this);
    // settle keeps x and sets y, so it comes after the centering, and after the arrows are bound,
    // which it shows or hides.
    settle(CLOSED);
    addExcludeSubWndId("m_Panel_TimeBonus");  // these two have sounds of their own
    addExcludeSubWndId("m_BtnSlideUp");
    return SoundPanel::postAttachedFromXml();
}

void PanelSocietyBar::bindInfoBar() {
    constexpr int CARDS = 7;
    bind(m_PanelNoFriend, "m_PanelInfoBar/m_PanelNoFriend");
    bind(m_PanelOwnFriend, "m_PanelInfoBar/m_PanelOwnFriend");
    // The cards must exist before updateFriends fills them. Without the row m_PanelFriendBar stays
    // null and updateFriends does nothing.
    if (bind(m_PanelFriendBar, "m_PanelInfoBar/m_PanelOwnFriend/m_PanelFriendBar")) {
        m_PanelFriendBar->initFriendCardList(CARDS);
    }
    Button *facebook = nullptr, *leaderBoard = nullptr;
    bind(facebook, "m_PanelInfoBar/m_PanelNoFriend/m_BtnLoginFb");
    bind(leaderBoard, "m_PanelInfoBar/m_PanelOtherOper/m_BtnLeaderBoard");
    onClick(facebook, &PanelSocietyBar::onLoginWithFacebook);
    onClick(leaderBoard, &PanelSocietyBar::onLeaderBoard);
}

void PanelSocietyBar::listen() {
    using Bar = PanelSocietyBar;
    auto* friends = HandlerFriends::getInstance();
    friends->registerEvent(HandlerFriendsEvent::FB_FRIEND_INFO_RET, this, &Bar::onPlatformFriends);
    friends->registerEvent(HandlerRoleEvent::FRIENDS_LIST_UPDATE, this, &Bar::updateFriends);
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INITIALIZED, this, &Bar::choosePanel);
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::RESET_GAME, this, &Bar::onResetGame);
    UiSystem::getInstance()->registerEvent(TouchEvent::TOUCH_EVENT_END, this, &Bar::onFingerLifted);
}

void PanelSocietyBar::forceUpdateFunctionBarUi() {
    if (m_SocietyFunctionBar) m_SocietyFunctionBar->updateUi();
}

void PanelSocietyBar::changeTournamentBtnState(bool showsTournaments) {
    if (m_SocietyFunctionBar) m_SocietyFunctionBar->changeTournamentBtnState(showsTournaments);
}

void PanelSocietyBar::resetQvaPromtoinTip() {
    if (m_SocietyFunctionBar) m_SocietyFunctionBar->resetQvaPromotoinTip();
}

// --- Friends and leaderboards

void PanelSocietyBar::choosePanel() {
    // The platform of the last login decides, not the number of friends: a Facebook player with
    // none still gets the friends' panel.
    const bool hasFriends = HandlerRole::getInstance()->getLastLoginPlatform() == LOGIN_PLATFORM_FACEBOOK;
    showIfPresent(m_PanelOwnFriend, hasFriends);
    showIfPresent(m_PanelNoFriend, !hasFriends);
}

void PanelSocietyBar::onPlatformFriends() {
    HandlerFriends::getInstance()->fillFbFriendInfo();
    updateFriends();
}

void PanelSocietyBar::updateFriends() {
    if (!m_PanelFriendBar) return;
    m_PanelFriendBar->setFriendCardData(HandlerFriends::FRIENDS, HandlerFriends::getInstance()->getFriendNum());
}

void PanelSocietyBar::onLoginWithFacebook() {
    MsgBoxLoginPlatform::getInstance()->connectFacebook(IBindHandler::FROM_SOCIETY_BAR);
}

void PanelSocietyBar::onLeaderBoard() {
    // Built at the first press and kept, so later presses only show it again.
    if (!m_leaderBoard) {
        m_leaderBoard = new PanelLeaderBoard(this);
        UiParser::getInstance()->attachFromFile("ui/huds/1280x720/leaderboard.xml", m_leaderBoard.get());
    }
    m_leaderBoard->show();
}

// The next player has other friends, and another place among the best.
void PanelSocietyBar::onResetGame() {
    if (m_leaderBoard) m_leaderBoard->close();
    delete m_leaderBoard.get();
    updateFriends();
    // Puts the bar down at once, without sound, and ends a slide that may be under way.
    settle(CLOSED);
}

// --- Sliding

float PanelSocietyBar::getY(SOCIETY_STATE state) const {
    // Closed, just the function bar stays in sight. On a screen 720 high, with that bar at 0 and
    // 90 high, y is 630; a whole panel 300 high opens at 420.
    const float closedHeight = m_SocietyFunctionBar->getPosition().y + m_SocietyFunctionBar->getSize().height;
    return UiSystem::getInstance()->getDeviceScreenSize().height - (state == OPEN ? getSize().height : closedHeight);
}

void PanelSocietyBar::openSocietyBar() { slideTo(OPEN); }
void PanelSocietyBar::closeSocietyBar() { slideTo(CLOSED); }
void PanelSocietyBar::onSlideButton() { slideTo(m_state == OPEN ? CLOSED : OPEN); }

void PanelSocietyBar::slideTo(SOCIETY_STATE state) {
    // m_state holds the old state until settle, so during a slide a call for the state being left
    // does nothing, while one for the destination starts again from the present place.
    if (state == m_state || !m_SocietyFunctionBar) return;
    SoundMgr::getInstance()->playSfx(state == OPEN ? SoundConfig::SFX_FB_BAR_OPEN : SoundConfig::SFX_FB_BAR_CLOSED);
    m_destination = state;
    m_slide.start(getPosition().y, getY(state));
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelSocietyBar::onUpdate);
}

void PanelSocietyBar::onUpdate(SystemEvent& event) {
    setPosition(getPosition().x, m_slide.advance(event.value));
    // settle sets the exact end position, so what the last step leaves over doesn't matter.
    if (!m_slide.isRunning()) settle(m_destination);
}

void PanelSocietyBar::settle(SOCIETY_STATE state) {
    // Ends the updates first. They are needed only during a slide, and slideTo registers them
    // anew.
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelSocietyBar::onUpdate);
    m_slide.stop();
    m_state = state;
    setPosition(getPosition().x, getY(state));
    PanelLobby::getInstance()->setPanelShadeState(state == OPEN);
    showIfPresent(m_PicDown, state == OPEN);
    showIfPresent(m_PicUp, state == CLOSED);
}

void PanelSocietyBar::setParentShadePanel(Panel* shade) {
    if (m_SocietyFunctionBar) m_SocietyFunctionBar->setParentShade(shade);
}

// --- Swiping. The bar moves under the finger, so its place on the screen counts.

bool PanelSocietyBar::onPreTouchBegin(const Point& /*point*/) {
    UiSystem::getInstance()->releaseMouseEvent(this);
    m_isTouched = true;
    m_isDragging = false;
    m_touchStart = UiSystem::getInstance()->getCurrentMousePos();
    return true;
}

bool PanelSocietyBar::onPreTouchMove(const Point& /*point*/) {
    auto* system = UiSystem::getInstance();
    // Only the height counts: from y 600 to 574 is 26, which makes a drag. The capture then keeps
    // the finger's moves with the bar.
    if (m_isTouched && std::abs(system->getCurrentMousePos().y - m_touchStart.y) > SHORTEST_SWIPE) {
        m_isDragging = true;
        system->captureMouseEvent(this);
    }
    return !m_isDragging;
}

bool PanelSocietyBar::onPreTouchEnd(const Point& /*point*/) {
    LogUtil::getInstance()->debug("########PanelSocietyBar::onPreTouchEnd");
    return endSwipe();
}

// Reached from a touch's end, its cancelling and onFingerLifted. The first to come takes
// m_isTouched, so the others can't slide the bar again.
bool PanelSocietyBar::endSwipe() {
    UiSystem::getInstance()->releaseMouseEvent(this);
    const float down = UiSystem::getInstance()->getCurrentMousePos().y - m_touchStart.y;
    // From y 600 to 560 down is -40, which opens the bar; 600 to 610 is too short and does
    // nothing. A swipe during a slide is dropped.
    if (std::exchange(m_isTouched, false) && !m_slide.isRunning() && std::abs(down) >= SHORTEST_SWIPE) {
        slideTo(down > 0 ? CLOSED : OPEN);
    }
    return !std::exchange(m_isDragging, false);
}

// A flick leaves the bar before the bar has seen it move, and a friend's card keeps the finger to itself: sideways it
// drags the row.
void PanelSocietyBar::onFingerLifted() {
    const Point way = UiSystem::getInstance()->getCurrentMousePos() - m_touchStart;
    // Clearing the mark here also keeps a later endSwipe for the same touch from sliding the bar.
    if (std::abs(way.x) > std::abs(way.y)) m_isTouched = false;
    if (m_isTouched) endSwipe();
}
