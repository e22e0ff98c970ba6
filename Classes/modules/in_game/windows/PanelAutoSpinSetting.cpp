/*
 * Runs a panel that slides in from the right edge and offers automatic, endless and quick spins.
 * After getInstance(), initialize() attaches the layout, which binds the buttons and works out the
 * open and closed positions. Clicks leave as events, except that a locked endless spin brings up
 * the recharge award. Opening and closing both go through slide(), which lets one direction
 * replace the other.
 */
#include "modules/in_game/windows/PanelAutoSpinSetting.h"

#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/rewards/MsgBoxFirstRechargeAward.h"
#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/controls/ToggleButton.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"

namespace {

constexpr float SLIDE_TIME = 0.5f;
constexpr int FEATURE_AUTO_SPIN = 1;

bool isUnlocked() { return HandlerMise::getInstance()->getUnlockStateFromType(FEATURE_AUTO_SPIN); }

}  // namespace

// Each direction has an id of its own, so slide() can stop the one and leave the other running.
PanelAutoSpinSetting::PanelAutoSpinSetting()
    : m_openActionId(ActionMgr::getInstance()->genId()), m_closeActionId(ActionMgr::getInstance()->genId()) {}

PanelAutoSpinSetting* PanelAutoSpinSetting::getInstance() {
    static LivePtr<PanelAutoSpinSetting> instance;
    // When the scene destroys the panel the pointer reads as null, and the next call makes a new
    // one. That one needs initialize() again.
    if (!instance) instance = new PanelAutoSpinSetting;  // its scene owns it
    return instance.get();
}

bool PanelAutoSpinSetting::initialize() {
    // A bound button shows that the layout is in place, so a repeated call doesn't subscribe or
    // attach twice.
    if (m_BtnAutoSpins) return true;
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::UPDATE_UNLOCK_INFO, this,
                                              &PanelAutoSpinSetting::setAutoSpinBtnState);
    return UiParser::getInstance()->attachFromFile("ui/huds/1280x720/AutoSpinPanel.xml", this);
}

bool PanelAutoSpinSetting::postAttachedFromXml() {
    SoundPanel::postAttachedFromXml();
    bind(m_BtnAutoSpins, "m_BtnAutoSpins");
    bind(m_BtnLimitlessSpin, "m_BtnLimitlessSpin");
    bind(m_PicAutoLock, "m_BtnLimitlessSpin/m_PicAutoLock");
    bind(m_TogBtnQuickSpin, "m_TogBtnQuickSpin");
    // These three are required. The picture of the lock may be missing, and setAutoSpinBtnState()
    // checks for that.
    if (!m_BtnAutoSpins || !m_BtnLimitlessSpin || !m_TogBtnQuickSpin) return false;

    m_BtnLimitlessSpin->setWindowState(WINDOW_STATE_TOUCH_CHILDREN, true);
    onClick(m_BtnAutoSpins, &PanelAutoSpinSetting::onAutoSpins);
    onClick(m_BtnLimitlessSpin, &PanelAutoSpinSetting::onLimitlessSpin);
    m_TogBtnQuickSpin->registerEvent(ButtonEvent::BUTTON_CHECKED, this, &PanelAutoSpinSetting::onQuickSpin);
    setAutoSpinBtnState();

    // Centering is done for the sake of y; x is replaced below.
    CoordinateUtil::centerWindow(this);
    const float width = UiSystem::getInstance()->getDesignScreenSize().width;
    const float y = getPosition().y;
    m_openPosition = {width - getSize().width, y};
    // Closed, the panel leaves its button in view, flush with the screen's edge. With a screen
    // 1280 wide, a panel of 300 and a button 60 wide at x 10, open is 980 and closed is 1210.
    m_closedPosition = {width - m_BtnAutoSpins->getPosition().x - m_BtnAutoSpins->getSize().width, y};
    setPosition(m_closedPosition);
    return true;
}

void PanelAutoSpinSetting::onAutoSpins() {
    dispatchEvent(PanelAutoSpinSetingEvent(PanelAutoSpinSetingEvent::BTN_AUTO_SPIN_CLICKED));
}

void PanelAutoSpinSetting::onQuickSpin() {
    // Nothing is closed or reported unless the toggle now reads as checked.
    if (!isQuickSpin()) return;
    closePanel();
    dispatchEvent(PanelAutoSpinSetingEvent(PanelAutoSpinSetingEvent::BTN_QUICK_SPIN_CHECKED));
}

void PanelAutoSpinSetting::onLimitlessSpin() {
    if (isUnlocked()) {
        dispatchEvent(PanelAutoSpinSetingEvent(PanelAutoSpinSetingEvent::MENU_AUTO_SPIN_SELECTED));
    } else {
        closePanel();
        auto* gift = MsgBoxFirstRechargeAward::getInstance();
        gift->setupUi();
        gift->show();
    }
}

void PanelAutoSpinSetting::onPostTouchEnd(const Point& /*point*/, IWindow* /*touched*/) {
    dispatchEvent(PanelAutoSpinSetingEvent(PanelAutoSpinSetingEvent::PANEL_POST_TOUCH_END));
}

bool PanelAutoSpinSetting::isQuickSpin() const { return m_TogBtnQuickSpin && m_TogBtnQuickSpin->isChecked(); }

void PanelAutoSpinSetting::setAutoSpinEnable(bool enable) {
    if (m_BtnAutoSpins) m_BtnAutoSpins->setEnable(enable);
}

void PanelAutoSpinSetting::setAutoSpinBtnState() {
    if (m_PicAutoLock) m_PicAutoLock->setVisible(!isUnlocked());
}

bool PanelAutoSpinSetting::isPanelOpen() const {
    // Judged by the middle of the panel: in the example above it lies at 1130 when open and at
    // 1360 when closed. During a slide the answer changes as the middle crosses the edge, not at
    // the end.
    return getPosition().x + getSize().width / 2 < UiSystem::getInstance()->getDesignScreenSize().width;
}

void PanelAutoSpinSetting::openPanel() {
    if (!isPanelOpen()) slide(m_openActionId, m_closeActionId, m_openPosition);
}

void PanelAutoSpinSetting::closePanel() {
    if (isPanelOpen()) slide(m_closeActionId, m_openActionId, m_closedPosition);
}

void PanelAutoSpinSetting::togglePanel() { isPanelOpen() ? closePanel() : openPanel(); }

void PanelAutoSpinSetting::slide(uint32_t id, uint32_t oppositeId, const Point& target) {
    auto* actions = ActionMgr::getInstance();
    // The opposite slide goes first, or two moves would pull at the same position.
    actions->removeActionById(oppositeId);
    // A slide already under way in this direction is left to finish instead of starting over.
    if (actions->isActionRunning(id)) return;
    // Starts from where the panel is now, so a reversed slide doesn't jump. It takes the full time
    // however short the way.
    auto* move = new ActionMoveTo(this, getPosition(), target, SLIDE_TIME, id);
    move->setupTweenAndEase(TweenUtil::TWEEN_TYPE_CIRCULAR, TweenUtil::EASE_OUT);
    actions->runAction(move, true);
}
