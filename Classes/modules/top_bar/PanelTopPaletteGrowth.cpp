// How the top bar shows the coins of the insurance: those that come, the time until then, and each step's flight.
#include "modules/boost/HandlerAutoGrowingCoin.h"
#include "modules/top_bar/PanelInsurance.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "modules/top_bar/TopPaletteParts.h"
#include "platform/LogUtil.h"
#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "utils/Localization.h"
#include "utils/Saturated.h"
#include "utils/TimeUtil.h"

using namespace top_palette;

const uint32_t PanelTopPalette::GROW_COIN_ADD_COINS_ACT = ActionMgr::getInstance()->genId();
const uint32_t PanelTopPalette::COIN_GROWING_ACT = ActionMgr::getInstance()->genId();
const uint32_t PanelTopPalette::INSURANCE_BTN_SHINE_ACTION = ActionMgr::getInstance()->genId();

namespace {

// The count has an id apart from the flight's, so endGrowCoinsAction can remove the flight without
// stopping a count that is under way.
const uint32_t COUNT_ACT = ActionMgr::getInstance()->genId();

}  // namespace

// Prepares the display before any step has come: the total is shown even when it is zero, and the
// label that flies stays hidden until flyGrownCoins places it.
void PanelTopPalette::startGrowCoinsAction() {
    if (const auto shake = MovieClipParticle::create("movie_clips/lobby_sfx_6.xml", 0.8f)) {
        shake->bindToWindow(m_PicGrowing, EFFECT_UPDATED, COIN_GROWING_ACT);
        shake->play(0, true);
    }
    showGrowing();
    setRemainCoins(false);
    show(m_LbGrowActCoins, false);
}

void PanelTopPalette::detectionGrowingCoinsState() {
    // Nothing is restored without an insurance window or once its notice has ended. Otherwise the
    // display is rebuilt, and the flying label shows only if a step is still in the air.
    if (!m_PanelInsurance || m_PanelInsurance->isNoticeEnd()) return;
    showGrowing();
    setRemainCoins(false);
    show(m_LbGrowActCoins, m_bGrowCoinsAct);
}

// Start, scene change and every step with or without coins come through here, so it has to bear
// repetition: effects are created only while their pointers are null, which endGrowCoinsAction
// makes them again, and the timer is replaced.
void PanelTopPalette::showGrowing() {
    if (!m_insuranceShine && (m_insuranceShine = MovieClipParticle::create("movie_clips/lobby_sfx_7.xml"))) {
        m_insuranceShine->setBlendFunc(BLEND_ADDITIVE);
        m_insuranceShine->bindToWindow(m_BtnInsurance, EFFECT_UPDATED, INSURANCE_BTN_SHINE_ACTION);
        m_insuranceShine->play(0, true);
    }
    if (!m_growingEffect && (m_growingEffect = MovieClipParticle::create("movie_clips/lobby_sfx_5.xml"))) {
        m_growingEffect->bindToWindow(m_PicGrowing, EFFECT_UPDATED, COIN_GROWING_ACT, {10, -10});
        m_growingEffect->play(0, true);
    }
    show(m_BtnInsurance, true);
    show(m_PanelCountDown, true);
    auto* timers = TimerDispatcher::getInstance();
    timers->unScheduleTimerFunction(m_countDownTimer);
    m_countDownTimer = timers->scheduleTimerFunction(this, &PanelTopPalette::onCountDownTick, 1);
    // The first text is set at once, or the label would keep its old time for a second. The
    // handler doesn't use its argument, so null will do.
    onCountDownTick(nullptr);
}

void PanelTopPalette::setRemainCoins(bool hideNone) {
    const int64_t remain = HandlerAutoGrowingCoin::getInstance()->getRemainCoin();
    setText(m_LaGrowTotalCoins, formatTranslated("+ %s", formatCoins(remain)));
    show(m_LaGrowTotalCoins, remain > 0 || !hideNone);
}

void PanelTopPalette::onCountDownTick(const TimerDispatcher::TIMER_INFO* /*info*/) {
    const int remain = HandlerAutoGrowingCoin::getInstance()->getRemainSec();
    // Only the panel is hidden at zero. The timer keeps ticking, and showGrowing makes the panel
    // visible again for the next wait.
    if (remain < 1) {
        show(m_PanelCountDown, false);
        return;
    }
    int hours, minutes, seconds;
    TimeUtil::getTimeInfo(hours, minutes, seconds, remain);
    setText(m_LbCountDown, formatText("%02d:%02d:%02d", hours, minutes, seconds));
}

void PanelTopPalette::growingCoinsAction() {
    showGrowing();
    setRemainCoins(true);
    const int64_t granted = HandlerAutoGrowingCoin::getInstance()->getAutoRecoverValue();
    if (granted <= 0) return;
    // This must come before the two amounts are overwritten, since it hands out what is left of
    // the old step. If that was fully counted, the difference is zero.
    countGrownCoins(1);  // on a slow line the step before may still be on its way
    m_bGrowCoinsAct = true;
    m_grownCoins = granted;
    m_countedCoins = 0;
    setText(m_LbGrowActCoins, formatCoins(granted));
    flyGrownCoins();
}

void PanelTopPalette::flyGrownCoins() {
    if (!m_LbGrowActCoins || !m_LaGrowTotalCoins || !m_LblCoins) {
        // Without the labels there is no flight to wait for, so the coins are counted at once. The
        // flag is cleared first, or an end that was requested would be put off again.
        m_bGrowCoinsAct = false;
        countGrownCoins(1);
        return;
    }
    auto* actions = ActionMgr::getInstance();
    actions->removeActionById(GROW_COIN_ADD_COINS_ACT);
    // A count left over from the step before would apply its progress to the new amount and show
    // those coins before they land.
    actions->removeActionById(COUNT_ACT);
    const Point from = m_LaGrowTotalCoins->getPosition() + Point{m_LaGrowTotalCoins->getSize().width, 0};
    // The flight ends 30 short of the label's right edge: a label at 100 with a width of 150 gives
    // 220.
    const Point to = m_LblCoins->getPosition() + Point{m_LblCoins->getSize().width - 30, 0};
    m_LbGrowActCoins->setPosition(from);
    m_LbGrowActCoins->setVisible(true);
    auto* flight = new ActionSequeue(GROW_COIN_ADD_COINS_ACT);
    flight->addAction(new ActionDelay(0.3f));
    flight->addAction(new ActionMoveTo(m_LbGrowActCoins, from, to, 0.5f));
    flight->addAction(new ActionCallback(this, &PanelTopPalette::onGrownCoinsLanded));
    actions->runAction(flight, true);
}

// The count is no part of the flight: it goes on when the display ends, or coins would stay held back.
void PanelTopPalette::onGrownCoinsLanded(ActionEvent& /*event*/) {
    show(m_LbGrowActCoins, false);
    // From here on an end no longer has to wait: a requested one is carried out at the first call
    // of countGrownCoins, while the count itself runs on.
    m_bGrowCoinsAct = false;
    ActionMgr::getInstance()->runAction(new ActionLerp(this, &PanelTopPalette::countGrownCoins, 0, 1, 1, COUNT_ACT),
                                        true);
}

void PanelTopPalette::countGrownCoins(float progress) {
    // The last step has to bring the very last coin, which a float can't hold.
    const int64_t counted = progress >= 1 ? m_grownCoins : saturatedProduct(m_grownCoins, progress);
    auto* role = HandlerRole::getInstance();
    // Only the difference to the last call is passed on. Of 1,000 coins, progress 0.25 passes 250,
    // and 0.5 then passes another 250.
    role->decAddCoinsForDisplay(counted - m_countedCoins);
    m_countedCoins = counted;
    role->notifyCoinsUpdate();
    if (!m_isGrowEndRequested) return;
    // Cleared before the call, because endGrowCoinsAction sets it again if a step is still flying.
    m_isGrowEndRequested = false;
    endGrowCoinsAction(false);
}

// Takes the display down. A step in flight postpones this unless forced; a forced end removes the
// flight, and with it the landing that would have started the count.
void PanelTopPalette::endGrowCoinsAction(bool force) {
    if (m_bGrowCoinsAct) {
        LogUtil::getInstance()->debug("#####PanelTopPalette::endGrowCoinsAction m_bGrowCoinsAct = true");
        if (!force) {
            m_isGrowEndRequested = true;
            return;
        }
    }
    for (IWindow* window :
         std::initializer_list<IWindow*>{m_PanelCountDown, m_LbGrowActCoins, m_LaGrowTotalCoins, m_BtnInsurance}) {
        show(window, false);
    }
    for (auto* effect : {&m_insuranceShine, &m_growingEffect}) {
        if (*effect) (*effect)->bindToWindow(nullptr);
        *effect = nullptr;
    }
    TimerDispatcher::getInstance()->unScheduleTimerFunction(m_countDownTimer);
    ActionMgr::getInstance()->removeActionById(GROW_COIN_ADD_COINS_ACT);
    // Reset before countGrownCoins below, which would otherwise call this method a second time.
    m_isGrowEndRequested = false;
    if (!m_bGrowCoinsAct) return;
    m_bGrowCoinsAct = false;
    // The flight can't land any more, so its coins are counted in one go.
    countGrownCoins(1);
}
