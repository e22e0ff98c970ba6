/*
 * Runs the lobby's time bonus from countdown to landed coins. m_claimState decides what is seen:
 * while it is IDLE, the remaining seconds choose between the countdown and a button, and the other
 * two states pin the pressed button until endClaim(). A one-second timer runs only in the lobby
 * scene with an initialised bonus; it repaints the panel and raises or sinks the wheel's tip. A
 * coin claim is paid out on screen at once and closed after the server's answer, while a wheel
 * claim waits for the wheel panel's events.
 */
#include "modules/lobby/time_bonus/PanelTimeBonus.h"

#include <utility>

#include "custom_controls/LabelBMFont.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/in_game/effects/CoinParticle.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/time_bonus/BonusEvent.h"
#include "modules/lobby/time_bonus/HandlerTimeBonus.h"
#include "modules/lobby/time_bonus/PanelFortuneWheel.h"
#include "modules/lobby/time_bonus/PictureSmallWheel.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "platform/LogUtil.h"
#include "ui/Actions.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiAnimationUtil.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/TimeUtil.h"

static const bool registered = registerWindow<PanelTimeBonus, PanelParser>("PanelTimeBonus");

// Neither the flying label nor the wheel panel is a child of this panel, so destroying the panel
// would not take them along.
PanelTimeBonus::~PanelTimeBonus() {
    delete m_LblFlyHint.get();
    delete m_fortuneWheel.get();
}

bool PanelTimeBonus::postAttachedFromXml() {
    bind(m_Btn_NormalBonus, "m_Btn_NormalBonus");
    bind(m_Pic_Coins, "m_Btn_NormalBonus/m_Pic_Coins");
    bind(m_Lbl_Bonus, "m_Btn_NormalBonus/m_Lbl_Bonus");
    bind(m_Btn_MegaBonus, "m_Btn_MegaBonus");
    bind(m_Pic_CountDown, "m_Pic_CountDown");
    bind(m_LblRemainTime, "m_Pic_CountDown/m_LblRemainTime");
    bind(m_PicProgress, "m_Pic_CountDown/m_PicProgress");
    // Binds m_Lbl_Progress0 to m_Lbl_Progress4.
    for (size_t i = 0; i < m_Lbl_Progress.size(); ++i) {
        bind(m_Lbl_Progress[i], "m_Pic_CountDown/m_PicProgress/" + formatText("m_Lbl_Progress%d", i));
    }
    LabelBMFont* hint = nullptr;
    if (bind(hint, "m_LblFlyHint")) {
        hint->setFontName("fonts/bonus_num.fnt");
        // The label is detached but kept alive, because raiseAmount() puts it into the particle
        // layer for each flight.
        removeChild(hint, false);
    }
    m_LblFlyHint = hint;
    onClick(m_Btn_NormalBonus, &PanelTimeBonus::onNormalBonus);
    onClick(m_Btn_MegaBonus, &PanelTimeBonus::onMegaBonus);
    listen();
    // The init event may have come before this panel listened, so the present state is read once
    // here.
    checkActionAndTimer();
    return true;
}

void PanelTimeBonus::listen() {
    using Bonus = PanelTimeBonus;
    auto* bonus = HandlerTimeBonus::getInstance();
    bonus->registerEvent(HandlerTimeBonusEvent::BONUS_INIT, this, &Bonus::onBonusInit);
    bonus->registerEvent(HandlerTimeBonusEvent::BONUS_UPDATE, this, &Bonus::checkActionAndTimer);
    bonus->registerEvent(HandlerTimeBonusEvent::BONUS_CLAIM_RETURN, this, &Bonus::onClaimReturn);
    bonus->registerEvent(HandlerTimeBonusEvent::BONUS_WHEEL_SPIN_RETURN, this, &Bonus::updateUi);
    HandlerEventsModule::getInstance()->registerEvent(HandlerEventsModuleEvent::UPDATE_COUNTDOWN_AWARD_EVNETS_STATE,
                                                      this, &Bonus::updateUi);
    SceneMgr::getInstance()->registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this, &Bonus::onSceneTransitionEnd);
}

void PanelTimeBonus::setWheelTip(Picture* tip, PictureSmallWheel* wheel) {
    m_Pic_WheelTip = tip;
    m_Pic_Wheel = wheel;
    // The place from the layout is kept because showWheelTip() moves the tip away from it and
    // needs it as the goal of the next rise.
    if (tip) m_tipPlace = tip->getPosition();
    showIfPresent(tip, false);
}

// --- What it shows

// A claim that the last connection left open will get no answer.
void PanelTimeBonus::onBonusInit() {
    endClaim();
    checkActionAndTimer();
}

void PanelTimeBonus::onSceneTransitionEnd() {
    LogUtil::getInstance()->debug("PanelTimeBonus::SCENE_TRANSITION_END");
    checkActionAndTimer();
}

// Called on each change of scene or bonus, so it must bear repetition: a running timer is left
// alone, and a stopped one is set to 0 so that the next visit to the lobby starts a new one. A
// nonzero m_timer also tells updateUi() and turnSmallWheel() that the panel is being seen.
void PanelTimeBonus::checkActionAndTimer() {
    auto* timers = TimerDispatcher::getInstance();
    const bool isSeen =
        SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOBBY && HandlerTimeBonus::getInstance()->isInit();
    if (!isSeen) {
        timers->unScheduleTimerFunction(std::exchange(m_timer, 0));
    } else if (!m_timer) {
        m_timer = timers->scheduleTimerFunction(this, &PanelTimeBonus::onTick, 1);
    }
    // Comes after the timer is settled, because turnSmallWheel() and updateUi() both read m_timer.
    turnSmallWheel(m_isTipUp);
    updateUi();
}

void PanelTimeBonus::onTick(const TimerDispatcher::TIMER_INFO* /*info*/) {
    updateUi();
    // showWheelTip() returns early while the answer stays the same, so asking each second does not
    // restart the movement.
    showWheelTip(isDue() && HandlerTimeBonus::getInstance()->isFortuneWheelMode());
}

// Zero or a negative remainder counts as due, 1 does not yet. Before the bonus is initialised
// nothing is due.
bool PanelTimeBonus::isDue() const {
    const auto* bonus = HandlerTimeBonus::getInstance();
    return bonus->isInit() && bonus->getRemainSeconds() < 1;
}

// Shows at most one of the mega button, the normal button and the countdown. With 30 seconds left
// and IDLE it is the countdown; at 0 it is one of the buttons, by the wheel mode. During a claim
// isOffered is false, so the state alone keeps the pressed button up, even when the handler
// already counts towards the next bonus. Before initialisation an idle panel shows none of them.
void PanelTimeBonus::updateUi() {
    const auto* bonus = HandlerTimeBonus::getInstance();
    const bool isOffered = m_claimState == IDLE && isDue();
    const bool offersWheel = isOffered && bonus->isFortuneWheelMode();
    const bool offersCoins = isOffered && !offersWheel;
    showIfPresent(m_Btn_MegaBonus, offersWheel || m_claimState == WHEEL_OPEN);
    showIfPresent(m_Btn_NormalBonus, offersCoins || m_claimState == CLAIMING);
    showIfPresent(m_Pic_CountDown, m_claimState == IDLE && !isOffered && bonus->isInit());
    // A button shines only while it can be pressed and the lobby is seen, so the shine ends with
    // the press though the button stays.
    m_megaShine.set(m_Btn_MegaBonus, offersWheel && m_timer);
    m_normalShine.set(m_Btn_NormalBonus, offersCoins && m_timer);
    // Written only while the coins are on offer, so the button keeps the claimed amount during
    // CLAIMING.
    if (offersCoins) setTextIfPresent(m_Lbl_Bonus, BonusEvent::describe(bonus->getTimeBonus(), 0));
    updateCountdown();
}

// With 2 bonuses claimed, label 0 is grey, labels 1 to 4 are white and the picture is
// slots_lobby_loading3. The highest numbered picture is 5, reached at 4 claimed.
void PanelTimeBonus::updateCountdown() {
    const auto* bonus = HandlerTimeBonus::getInstance();
    int hours, minutes, seconds;
    TimeUtil::getTimeInfo(hours, minutes, seconds, bonus->getRemainSeconds());
    setTextIfPresent(m_LblRemainTime, formatText("%02d:%02d:%02d", hours, minutes, seconds));
    const int claimed = bonus->getClaimedCount();
    for (int i = 0; i < std::ssize(m_Lbl_Progress); ++i) {
        if (m_Lbl_Progress[i]) m_Lbl_Progress[i]->setColorStyle(i + 1 < claimed ? "cs_Grey" : "cs_White");
    }
    if (!m_PicProgress) return;
    m_PicProgress->setPieceInfo(claimed < std::ssize(m_Lbl_Progress) ? formatText("slots_lobby_loading%d", claimed + 1)
                                                                     : "");
}

// Without a tip m_isTipUp is never set, so the small wheel is not started either.
void PanelTimeBonus::showWheelTip(bool isUp) {
    constexpr float SUNKEN = 90;
    constexpr float SECONDS = 0.5f;
    if (!m_Pic_WheelTip || std::exchange(m_isTipUp, isUp) == isUp) return;
    // The small wheel rests while the tip moves; onWheelTipMoved() starts it again if the tip has
    // come up.
    turnSmallWheel(false);
    const Point hidden = m_tipPlace + Point{0, SUNKEN};
    // A rise starts from the hidden place, but a sinking starts from wherever the tip is now, so
    // it does not jump when a rise is cut short.
    const Point from = isUp ? hidden : m_Pic_WheelTip->getPosition();
    m_Pic_WheelTip->setPosition(from);
    m_Pic_WheelTip->setVisible(true);
    auto* move = new ActionSequeue(m_tipActionId);
    move->addAction(new ActionMoveTo(m_Pic_WheelTip, from, isUp ? m_tipPlace : hidden, SECONDS));
    move->addAction(new ActionCallback(this, &PanelTimeBonus::onWheelTipMoved));
    // Both directions share one action id. The earlier movement has to go first, or two actions
    // would set the position of the same picture.
    ActionMgr::getInstance()->removeActionById(m_tipActionId);
    ActionMgr::getInstance()->runAction(move, true);
}

// Ends both directions: m_isTipUp holds the last wish, so a sunken tip is hidden and a raised one
// gets its turning wheel.
void PanelTimeBonus::onWheelTipMoved(ActionEvent& /*event*/) {
    m_Pic_WheelTip->setVisible(m_isTipUp);
    turnSmallWheel(m_isTipUp);
}

void PanelTimeBonus::turnSmallWheel(bool turns) {
    constexpr float DEGREES_A_SECOND = 90;
    if (m_Pic_Wheel) (turns && m_timer) ? m_Pic_Wheel->spin(DEGREES_A_SECOND) : m_Pic_Wheel->stopSpin();
}

// --- Claiming

// The coins fly at once; what the server says about them comes with its next word on the player's coins.
void PanelTimeBonus::onNormalBonus() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_CLAIM_BTN);
    auto* bonus = HandlerTimeBonus::getInstance();
    // The request stands last in the condition, so it is sent only for a due bonus with no claim
    // open. If it is refused, the state stays IDLE and the button can be pressed again.
    if (!isDue() || m_claimState != IDLE || !bonus->claimTimeBonus()) return;
    m_claimState = CLAIMING;
    // Has to come before flyCoins(), which takes the same amount off again when the coins cannot
    // fly.
    HandlerRole::getInstance()->setAddCoinsForDisplay(bonus->getTimeBonus());
    flyCoins(m_Pic_Coins ? static_cast<IWindow*>(m_Pic_Coins) : this, bonus->getTimeBonus());
    raiseAmount(bonus->getTimeBonus());
    updateUi();
}

// The event must carry a claim. Only a result of 0 with coins, in an initialised lobby, keeps the
// button up until the coins have landed; otherwise the panel goes back to IDLE at once.
void PanelTimeBonus::onClaimReturn(HandlerTimeBonusEvent& event) {
    const bool isShown =
        event.claim->result == 0 && event.claim->coins > 0 && PanelLobby::getInstance()->isInitialized();
    isShown ? endClaimSoon() : endClaim();
    updateUi();
}

void PanelTimeBonus::onMegaBonus() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_CLAIM_BTN);
    if (!isDue() || !HandlerTimeBonus::getInstance()->isFortuneWheelMode()) return;
    // Keeps the mega button visible behind the wheel until one of the two events below, or a new
    // BONUS_INIT, leads to endClaim().
    m_claimState = WHEEL_OPEN;
    m_fortuneWheel = PanelFortuneWheel::getInstance();
    m_fortuneWheel->registerEvent(PanelFortuneWheelEvent::CLAIM_WHEEL_BONUS, this, &PanelTimeBonus::onWheelClaimed);
    m_fortuneWheel->registerEvent(PanelFortuneWheelEvent::CLOSED_UNCLAIMED, this, &PanelTimeBonus::endClaim);
    m_fortuneWheel->show();
    updateUi();
}

// The held coins already contain an event's multiplier, while raiseAmount() multiplies by itself
// and so is given the server's plain bonus.
void PanelTimeBonus::onWheelClaimed() {
    flyCoins(this, m_fortuneWheel->getHeldCoins());
    raiseAmount(HandlerTimeBonus::getInstance()->getFortuneWheelBonus());
    endClaimSoon();
}

void PanelTimeBonus::flyCoins(const IWindow* from, int64_t coins) {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_COINS_FLY);
    const Point to = PanelTopPalette::getInstance()->getPicCoinCenterPos();
    // The particle lives in scene coordinates, so both ends of the flight are converted from the
    // UI's.
    if (FlyCoinParticle::create(CoordinateUtil::uiPosition2ScenePosition(from->getScreenPositionCenter()),
                                CoordinateUtil::uiPosition2ScenePosition(to), coins,
                                UiSystem::getInstance()->getParticleLayer())) {
        return;
    }
    // No particle was made, so the amount set aside for display is taken off here and the coin
    // display is told.
    HandlerRole::getInstance()->decAddCoinsForDisplay(coins);
    HandlerRole::getInstance()->notifyCoinsUpdate();
}

void PanelTimeBonus::raiseAmount(int64_t coins) {
    constexpr float RISE = -130;
    LabelBMFont* hint = m_LblFlyHint.get();
    if (!hint) return;
    // An earlier flight may still be running or have left the label scaled and faded, so it is
    // dropped and both values are reset.
    ActionMgr::getInstance()->removeActionById(m_hintActionId);
    hint->setScale(1);
    hint->setAlpha(1);
    UiSystem::getInstance()->getParticleLayer()->addChild(hint);
    hint->setText(
        formatTranslated("+ %s", CoinsUtil::formatMoney(BonusEvent::multiply(coins), 2, 2, 0, true, false, 2)));
    // Done after setText(), since the label's centre depends on the size of its text.
    CoordinateUtil::alignCenterPoint(hint, this);
    auto* flight = UiAnimationUtil::getFlyLabelAction(hint, RISE, m_hintActionId);
    flight->addAction(new ActionCallback(this, &PanelTimeBonus::onAmountRisen));
    ActionMgr::getInstance()->runAction(flight, true);
}

void PanelTimeBonus::onAmountRisen(ActionEvent& /*event*/) {
    // Detached without being deleted; the next claim uses the same label.
    UiSystem::getInstance()->getParticleLayer()->removeChild(m_LblFlyHint.get(), false);
}

// The claim state outlives the answer by 2.5 seconds, so the countdown does not replace the button
// while coins are still flying.
void PanelTimeBonus::endClaimSoon() {
    constexpr float UNTIL_COINS_HAVE_LANDED = 2.5f;
    UiSystem::getInstance()->scheduleUpdateOnce(UNTIL_COINS_HAVE_LANDED, this, &PanelTimeBonus::onClaimShown);
}

void PanelTimeBonus::endClaim() {
    // A pending onClaimShown() must not survive: if BONUS_INIT ended a claim one second into the
    // wait, the old call could otherwise end a claim begun just afterwards.
    UiSystem::getInstance()->unscheduleUpdate(this, &PanelTimeBonus::onClaimShown);
    m_claimState = IDLE;
    updateUi();
}
