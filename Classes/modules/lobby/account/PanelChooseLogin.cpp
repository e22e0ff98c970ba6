/*
 * Slides a login drawer in and out at the edge of the lobby and reports the outcome of an account
 * binding in a message box. The last login platform decides whether the drawer is shown and with
 * which buttons. Touches and the handle both end in startSlide, which moves the panel on each
 * HIGH_FREQ_UPDATE until onUpdate flips m_isOpen. setBasePose has to run before the first slide,
 * because it works out the two positions between which the drawer moves.
 */
#include "modules/lobby/account/PanelChooseLogin.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/ReelHarbor.h"
#include "modules/lobby/account/HandlerBind.h"
#include "modules/lobby/account/MsgBoxLoginPlatform.h"
#include "modules/lobby/account/MsgBoxWelcomeBack.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "modules/role/HandlerRole.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

// Initialising this constant is what registers the class under its name; nothing needs to read the
// value.
static const bool registered = registerWindow<PanelChooseLogin, PanelParser>("PanelChooseLogin");

bool PanelChooseLogin::postAttachedFromXml() {
    bind(m_BtnLoginOther, "m_BtnLoginOther");
    bind(m_BtnLoginWithFacebook, "m_BtnLoginWithFacebook");
    bind(m_BtnLoginStart, "m_BtnLoginStart");
    onClick(m_BtnLoginOther, &PanelChooseLogin::onLogin);
    onClick(m_BtnLoginWithFacebook, &PanelChooseLogin::onLogin);
    onClick(m_BtnLoginStart, &PanelChooseLogin::onHandle);
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INITIALIZED, this, &PanelChooseLogin::updateUi);
    HandlerBind::getInstance()->registerEvent(HandlerBindEvent::PLATFORM_BIND_RESULT, this,
                                              &PanelChooseLogin::onBindResult);
    return SoundPanel::postAttachedFromXml();
}

void PanelChooseLogin::updateUi() {
    const LOGIN_PLATFORM platform = HandlerRole::getInstance()->getLastLoginPlatform();
    // A platform outside this range leaves the panel as it is. Within it, a guest sees both login
    // buttons, a Facebook player sees no panel, and the others see only the Facebook button.
    if (platform < LOGIN_PLATFORM_FACEBOOK || platform > LOGIN_PLATFORM_GUEST) return;
    setLoginWithFbBtnVisible(platform != LOGIN_PLATFORM_FACEBOOK);
    setLoginWithOtherBtnVisible(platform == LOGIN_PLATFORM_GUEST);
    platform == LOGIN_PLATFORM_FACEBOOK ? hideChooseLoginPanel() : showChooseLoginPanel();
}

void PanelChooseLogin::setLoginWithFbBtnVisible(bool isVisible) { showIfPresent(m_BtnLoginWithFacebook, isVisible); }
void PanelChooseLogin::setLoginWithOtherBtnVisible(bool isVisible) { showIfPresent(m_BtnLoginOther, isVisible); }

// --- Open and closed

void PanelChooseLogin::adjustPosition() {
    setBasePose(getPosition().x, getPosition().y);
    updateUi();
}

// Closed, only the handle is left on the screen.
void PanelChooseLogin::setBasePose(float x, float y) {
    m_openPosition = {x, y};
    // The drawer must stand at its open position before getScreenPosition is read below, or the
    // offset between panel and screen coordinates would be wrong.
    open();
    const auto* system = UiSystem::getInstance();
    const float designWidth = system->getDesignScreenSize().width;
    const float visibleWidth = std::min(system->getWindowSize().width / system->getScale(), designWidth);
    const float handleEnd = m_BtnLoginStart ? m_BtnLoginStart->getPosition().x + m_BtnLoginStart->getSize().width : 0;
    // Puts the handle's right end on the visible right edge, also when the window shows only the
    // middle of the design width. With a design width of 1280, 1000 of it visible, x and the
    // screen position both 900 and handleEnd 40, this gives 900 + 1000 + 140 - 940 = 1100, so the
    // handle ends at 1140, where the visible part ends.
    m_closedX = x + visibleWidth + (designWidth - visibleWidth) / 2 - (getScreenPosition().x + handleEnd);
}

void PanelChooseLogin::showChooseLoginPanel() {
    open();
    setVisible(true);
}

void PanelChooseLogin::open() {
    // Opening at once cuts off a slide under way, so its updates must stop too, or onUpdate would
    // go on moving the panel and flip m_isOpen.
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelChooseLogin::onUpdate);
    m_slide.stop();
    m_isOpen = true;
    setPosition(m_openPosition);
}

void PanelChooseLogin::startSlide() {
    // A touch can ask for the slide twice, from onHandle and from onPostTouchEnd; the second call
    // ends here.
    if (m_slide.isRunning()) return;
    m_slide.start(getPosition().x, m_isOpen ? m_closedX : m_openPosition.x);
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelChooseLogin::onUpdate);
}

void PanelChooseLogin::onUpdate(SystemEvent& event) {
    setPosition(m_slide.advance(event.value), m_openPosition.y);
    if (m_slide.isRunning()) return;
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelChooseLogin::onUpdate);
    // m_isOpen changes only when the slide has arrived, so during it the flag still names the side
    // it came from.
    m_isOpen = !m_isOpen;
}

// --- The finger. The drawer moves under it, so its place on the screen counts.

void PanelChooseLogin::onPostTouchBegin(const Point& /*point*/, IWindow* touched) {
    UiSystem::getInstance()->captureMouseEvent(touched);
    m_touchStartX = UiSystem::getInstance()->getCurrentMousePos().x;
    m_isPressed = true;
    m_isDragged = false;
}

void PanelChooseLogin::onPostTouchMove(const Point& /*point*/, IWindow* /*touched*/) {
    constexpr float SHORTEST_DRAG = 15;
    if (std::abs(UiSystem::getInstance()->getCurrentMousePos().x - m_touchStartX) > SHORTEST_DRAG) m_isDragged = true;
}

void PanelChooseLogin::onPostTouchEnd(const Point& /*point*/, IWindow* touched) {
    UiSystem::getInstance()->releaseMouseEvent(touched);
    const bool wentRight = UiSystem::getInstance()->getCurrentMousePos().x > m_touchStartX;
    // An open drawer closes on a move to the right, a closed one opens on anything else, a plain
    // tap included. exchange clears the press, so one touch can't count twice.
    if (std::exchange(m_isPressed, false) && wentRight == m_isOpen) startSlide();
}

void PanelChooseLogin::onPostTouchCancelled(const Point& /*point*/, IWindow* touched) {
    UiSystem::getInstance()->releaseMouseEvent(touched);
    m_isPressed = false;
}

void PanelChooseLogin::onHandle() {
    // Needs m_isPressed, which onPostTouchEnd clears, so a click counts only while the touch is
    // still open. A drag of more than 15 is left to onPostTouchEnd, which looks at its direction.
    if (m_isPressed && !m_isDragged) startSlide();
}

// --- Accounts

void PanelChooseLogin::onLogin() {
    startSlide();
    MsgBoxLoginPlatform::getInstance()->offerAnotherAccount();
}

void PanelChooseLogin::onBindResult(HandlerBindEvent& event) {
    const std::string platform = PlatformUtil::getPlatformName(event.platform);
    if (event.result == HandlerBindEvent::BOUND) {
        auto* box = MsgBoxCommon::getInstance();
        box->setupUi(formatTranslated("Congratulations! You have upgraded your account to %s account!", platform),
                     locateGetTranslation("Upgrade Account Successfully!"), MsgBoxCommon::FLAG_OK,
                     MsgBoxCommon::STR_YES, locateGetTranslation("Play Slots"));
        box->show();
    } else if (event.result >= HandlerBindEvent::LINKED_1) {
        // Kept for onWelcomeBack, since the box's event doesn't tell which platform was meant.
        m_linkedPlatform = event.platform;
        auto* box = MsgBoxWelcomeBack::getInstance();
        box->setupUi(platform, event.linkedLevel, event.linkedThemes);
        box->show(this, &PanelChooseLogin::onWelcomeBack);
    } else if (event.result != HandlerBindEvent::CANCELLED) {
        auto* box = MsgBoxError::getInstance();
        box->setupUi(locateGetTranslation("Upgrade Account Failed!"), formatTranslated("Error #:%d", event.errorCode),
                     formatTranslated("Something went wrong and we couldn't connect to your %s account. Try again to "
                                      "get your $300 Coin reward! (Result: %d)",
                                      platform, event.result));
        box->show();
    }
    updateUi();
}

void PanelChooseLogin::onWelcomeBack(MsgBoxEvent& event) {
    // Any other way out of the box changes nothing, and the player goes on with his present
    // account.
    if (event.getButtonType() == MsgBoxWelcomeBack::BUTTON_SIGN_IN) ReelHarbor::restartGame(m_linkedPlatform, false);
}
