/*
 * Tells the player that the coin insurance has begun or ended, and has the top bar count its
 * coins. updateUi takes the notices of HandlerAutoGrowingCoin. A start waits three seconds, slides
 * the panel in and lets a timer slide it away; then a coin flies to the bar, and onCoinLanded
 * moves m_showState from starting to renewing. From then on the bar counts up granted coins, and
 * its button can open the panel. The three views share one panel, and m_showState decides whether
 * a slide away ends with the coin's flight.
 */
#include "modules/top_bar/PanelInsurance.h"

#include "modules/boost/HandlerAutoGrowingCoin.h"
#include "modules/mall/PanelMall.h"
#include "modules/role/HandlerRole.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "modules/top_bar/TopPaletteParts.h"
#include "platform/LogUtil.h"
#include "ui/Actions.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelInsurance, PanelParser>("PanelInsurance");

// Drawn once for the class, so that running slides can be looked up and stopped by id.
const uint32_t PanelInsurance::ADD_COINS_PIC_COMBINE_ACT_ID = ActionMgr::getInstance()->genId();
const uint32_t PanelInsurance::ADD_COINS_PIC_SCALE_ACT_ID = ActionMgr::getInstance()->genId();
const uint32_t PanelInsurance::ADD_COINS_PIC_MOVE_ACT_ID = ActionMgr::getInstance()->genId();
const uint32_t PanelInsurance::PANEL_SHOWING_ACT_ID = ActionMgr::getInstance()->genId();
const uint32_t PanelInsurance::PANEL_HID_ACT_ID = ActionMgr::getInstance()->genId();

namespace {

constexpr float NOTICE_STEP_SECONDS = 0.3f;
constexpr float NOTICE_PAUSE_SECONDS = 3;

}  // namespace

bool PanelInsurance::postAttachedFromXml() {
    bind(m_PanelRenewStart, "m_PanelRenewStart");
    bind(m_LbRenewStartDes, "m_PanelRenewStart/m_LbRenewStartDes");
    Picture* coin = nullptr;
    // Kept because the coin leaves this panel to fly, and putCoinBack has to find its place again.
    if (bind(coin, "m_PanelRenewStart/m_PicAddCoins")) m_coinPosition = coin->getPosition();
    m_PicAddCoins = coin;
    bind(m_PanelRenewing, "m_PanelRenewing");
    bind(m_LbRenewingDes, "m_PanelRenewing/m_LbRenewingDes");
    bind(m_LbCurStarLv, "m_PanelRenewing/m_LbCurStarLv");
    bind(m_LbCurLimit, "m_PanelRenewing/m_LbCurLimit");
    bind(m_LbNextStarLv, "m_PanelRenewing/m_LbNextStarLv");
    bind(m_LbNextLimit, "m_PanelRenewing/m_LbNextLimit");
    bind(m_PanelOverRenew, "m_PanelOverRenew");
    bind(m_LbOverRenewDes, "m_PanelOverRenew/m_LbOverRenewDes");
    for (const char* path : {"m_PanelRenewStart/m_BtnRenewStartBuyCoins", "m_PanelOverRenew/m_BtnOverRenewBuyCoins"}) {
        Button* button = nullptr;
        bind(button, path);
        onClick(button, &PanelInsurance::onBuyCoins);
    }
    m_shownPosition = getPosition();
    // Above the screen: shown at y 70 with a height of 200, the panel hides at -230. isShowing
    // tests y > 0, so the layout has to place the panel at a y above 0.
    m_hiddenPosition = m_shownPosition - Point{0, getSize().height + 100};
    auto* insurance = HandlerAutoGrowingCoin::getInstance();
    insurance->registerEvent(HandlerAutoGrowingCoinEvent::AUTO_COIN_RECOVER_NOTIFY, this, &PanelInsurance::updateUi);
    insurance->registerEvent(HandlerAutoGrowingCoinEvent::CLEARN_AUTO_GROW_COINS_STATE, this,
                             &PanelInsurance::onCleared);
    close();
    return true;
}

void PanelInsurance::onBuyCoins() { PanelMall::getInstance()->openRechargeCoinPage(); }

// --- The server's notices

void PanelInsurance::updateUi() {
    const auto* insurance = HandlerAutoGrowingCoin::getInstance();
    // initInsurance comes here too, without an event. A type that has no case just releases the
    // coins held back.
    switch (insurance->getNotifyType()) {
        case HandlerAutoGrowingCoin::NT_STARTED:
            onStarted();
            break;
        case HandlerAutoGrowingCoin::NT_GRANTED:
            m_isNoticeEnd = false;
            // Outside the renewing state the bar isn't asked to count, so the coins are shown at
            // once.
            if (m_showState != SAS_RENEWING) break;
            showView(m_PanelRenewing);
            return PanelTopPalette::getInstance()->growingCoinsAction();
        case HandlerAutoGrowingCoin::NT_OVER:
            onOver();
            break;
    }
    // Coins that the top bar doesn't count up would be held back for good.
    HandlerRole::getInstance()->decAddCoinsForDisplay(insurance->getAutoRecoverValue());
    HandlerRole::getInstance()->notifyCoinsUpdate();
}

void PanelInsurance::onStarted() {
    m_bIsInit = m_isNoticeEnd = false;
    m_showState = SAS_STARTING;
    // Has to come before the scheduling, since it cancels a pending onStartDue.
    snapHidden();
    UiSystem::getInstance()->scheduleUpdateOnce(NOTICE_PAUSE_SECONDS, this, &PanelInsurance::onStartDue);
}

void PanelInsurance::onStartDue(SystemEvent& /*event*/) {
    showView(m_PanelRenewStart);
    // slideOut refuses while a slide runs, so leftovers are stopped first.
    panelReset();
    slideOut(true);
}

void PanelInsurance::onOver() {
    auto* log = LogUtil::getInstance();
    UiSystem::getInstance()->unscheduleUpdate(this, &PanelInsurance::onStartDue);
    if (m_bIsInit) log->debug("#####PanelInsurance::updateUi renew over but m_bIsInit = true");
    if (m_bStartGrowActShowed) log->debug("#####PanelInsurance::updateUi renew over but m_bStartGrowActShowed = true");
    log->debug("#####PanelInsurance::updateUi renew over");
    m_isNoticeEnd = true;
    // The end is shown if the start notice got through, or if none came since the login. A start
    // that was still waiting has been cancelled above; one still on screen plays on.
    if (m_bStartGrowActShowed || m_bIsInit) {
        m_bStartGrowActShowed = m_bIsInit = false;
        // Must not stay at SAS_STARTING, or slideAway would send the coin off again.
        m_showState = SAS_NONE;
        snapHidden();
        showView(m_PanelOverRenew);
        slideOut(true);
    }
    PanelTopPalette::getInstance()->endGrowCoinsAction(false);
}

void PanelInsurance::onCleared() {
    m_bStartGrowActShowed = false;
    m_bIsInit = m_isNoticeEnd = true;
    m_showState = SAS_NONE;
    snapHidden();
    PanelTopPalette::getInstance()->endGrowCoinsAction(true);
}

// --- Sliding

void PanelInsurance::close() {
    snapHidden();
    // Closing the start notice early skips the coin's flight, but the state must still move on, or
    // the insurance button in the bar would not react.
    if (m_showState == SAS_STARTING) beginRenewing();
}

void PanelInsurance::snapHidden() {
    UiSystem::getInstance()->unscheduleUpdate(this, &PanelInsurance::onStartDue);
    panelReset();
    setPosition(m_hiddenPosition);
}

// Leaves the panel where it stands; snapHidden also moves it away. The coin is fetched back here
// because a stopped sequence doesn't reach onCoinLanded.
void PanelInsurance::panelReset() {
    for (const uint32_t id : {PANEL_SHOWING_ACT_ID, PANEL_HID_ACT_ID}) ActionMgr::getInstance()->removeActionById(id);
    UiSystem::getInstance()->unscheduleUpdate(this, &PanelInsurance::onTimeOver);
    putCoinBack();
}

void PanelInsurance::slideOut(bool show) {
    const auto* actions = ActionMgr::getInstance();
    // A request that changes nothing or comes during a slide is dropped, not queued.
    if (show == isShowing() || actions->isActionRunning(PANEL_SHOWING_ACT_ID) ||
        actions->isActionRunning(PANEL_HID_ACT_ID)) {
        return;
    }
    // A slide by hand must not be followed by an old timer.
    UiSystem::getInstance()->unscheduleUpdate(this, &PanelInsurance::onTimeOver);
    show ? slideIn() : slideAway();
}

void PanelInsurance::slideIn() {
    auto* slide = new ActionMoveTo(this, m_hiddenPosition, m_shownPosition, NOTICE_STEP_SECONDS, PANEL_SHOWING_ACT_ID);
    slide->setupTweenAndEase(TweenUtil::TWEEN_TYPE_CIRCULAR, TweenUtil::EASE_OUT);
    ActionMgr::getInstance()->runAction(slide, true);
    // Counted from the start of the slide, so the panel rests for about 3 - 0.3 = 2.7 seconds.
    UiSystem::getInstance()->scheduleUpdateOnce(NOTICE_PAUSE_SECONDS, this, &PanelInsurance::onTimeOver);
}

// The first notice leaves its coin behind, which then flies into the top bar.
void PanelInsurance::slideAway() {
    auto* slide = new ActionMoveTo(this, m_shownPosition, m_hiddenPosition, NOTICE_STEP_SECONDS);
    slide->setupTweenAndEase(TweenUtil::TWEEN_TYPE_CIRCULAR, TweenUtil::EASE_IN);
    // The id sits on the whole sequence, so slideOut also refuses while the coin flies.
    auto* sequence = new ActionSequeue(PANEL_HID_ACT_ID);
    sequence->addAction(slide);
    if (m_showState == SAS_STARTING) {
        if (m_PicAddCoins && getParent()) {  // not every scene shows the notice
            // Moved before createCoinFlight, which reads the coin's screen position at once.
            // Slide, delay and flight take 0.9 seconds together.
            CoordinateUtil::shiftLayer(m_PicAddCoins.get(), UiSystem::getInstance()->getCurrentScreen());
            sequence->addAction(new ActionDelay(NOTICE_STEP_SECONDS));
            sequence->addAction(createCoinFlight());
        }
        // Added even without a coin, as the state has to reach renewing either way.
        sequence->addAction(new ActionCallback(this, &PanelInsurance::onCoinLanded));
    }
    ActionMgr::getInstance()->runAction(sequence, true);
}

IAction* PanelInsurance::createCoinFlight() const {
    Picture* coin = m_PicAddCoins.get();
    // Read when the slide away begins, about 0.6 seconds before the coin takes off.
    const Point target = PanelTopPalette::getInstance()->getPicCoinScreenPos();
    auto* flight = new ActionCombine(ADD_COINS_PIC_COMBINE_ACT_ID);
    flight->addAction(
        new ActionMoveTo(coin, coin->getScreenPosition(), target, NOTICE_STEP_SECONDS, ADD_COINS_PIC_MOVE_ACT_ID));
    flight->addAction(new ActionScaleTo(coin, 1, 0.72f, NOTICE_STEP_SECONDS, ADD_COINS_PIC_SCALE_ACT_ID));
    flight->addAction(new ActionAlphaTo(coin, 1, 0.2f, NOTICE_STEP_SECONDS));
    return flight;
}

void PanelInsurance::onCoinLanded(ActionEvent& /*event*/) {
    putCoinBack();
    beginRenewing();
    // An end that came during the flight has set m_isNoticeEnd, and then the bar must not start
    // counting.
    if (!m_isNoticeEnd) PanelTopPalette::getInstance()->startGrowCoinsAction();
}

void PanelInsurance::beginRenewing() {
    m_showState = SAS_RENEWING;
    m_bStartGrowActShowed = true;
    showView(m_PanelRenewing);
}

void PanelInsurance::putCoinBack() {
    // The coin may be gone if it was destroyed together with the screen it flew over.
    if (!m_PicAddCoins || !m_PanelRenewStart) return;
    m_PanelRenewStart->addChild(m_PicAddCoins.get());
    m_PicAddCoins->setScale(1);
    m_PicAddCoins->setAlpha(1);
    m_PicAddCoins->setPosition(m_coinPosition);
}

// --- Texts

void PanelInsurance::showView(const Panel* view) {
    // One view shows at a time, but the texts of all three are refreshed.
    for (Panel* panel : {m_PanelRenewStart, m_PanelRenewing, m_PanelOverRenew}) showIfPresent(panel, panel == view);
    const auto& info = HandlerAutoGrowingCoin::getInstance()->getCoinAutoRecoverInfo();
    const std::string limit = top_palette::formatCoins(info.curLimit);
    const std::string tooFew = formatTranslated("You have fewer than %s Coins left!", limit);
    setTextIfPresent(m_LbRenewStartDes, tooFew);
    setTextIfPresent(m_LbRenewingDes, tooFew);
    setTextIfPresent(m_LbCurStarLv, std::to_string(info.curStarLevel));
    setTextIfPresent(m_LbCurLimit, limit);
    setTextIfPresent(m_LbNextStarLv, std::to_string(info.nextStarLevel));
    setTextIfPresent(m_LbNextLimit, top_palette::formatCoins(info.nextLimit));
    setTextIfPresent(m_LbOverRenewDes,
                     formatTranslated("You now have %s Coins. Good luck on \nyour next spin!", limit));
}
