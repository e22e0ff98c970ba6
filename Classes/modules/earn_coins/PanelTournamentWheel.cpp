/*
 * Runs the prize wheel from opening to payout. show opens it, a click asks the server for a spin,
 * and the answer sets m_nCoins and starts the turning. onUpdate moves the wheel until the time is
 * up, then onSpinEnd plays the win and schedules the closing. Each way out goes through hide,
 * which announces coins that are still held in m_nCoins, so the prize isn't lost when the wheel
 * closes early. onReset is the exception and drops them first.
 */
#include "modules/earn_coins/PanelTournamentWheel.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "modules/billboard/HandlerTournament.h"
#include "modules/in_game/effects/NumIncreasingParticle.h"
#include "modules/sound/SoundMgr.h"
#include "platform/LogUtil.h"
#include "ui/Actions.h"
#include "ui/ifPresent.h"
#include "ui/UiAnimationUtil.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

PanelTournamentWheel* PanelTournamentWheel::getInstance() { return onlyOne<PanelTournamentWheel>(); }

// The two action ids stay the same for the wheel's lifetime, so hide can cancel the shine and the
// slide without keeping pointers to them.
PanelTournamentWheel::PanelTournamentWheel()
    : m_shineId(ActionMgr::getInstance()->genId()), m_slideId(ActionMgr::getInstance()->genId()) {
    UiParser::getInstance()->attachFromFile("ui/huds/1280x720/tournament_wheel.xml", this);
}

bool PanelTournamentWheel::postAttachedFromXml() {
    using Self = PanelTournamentWheel;
    bind(m_Panel2, "m_Panel2");
    bind(m_BtnSpin, "m_Panel2/m_BtnSpin");
    bind(m_PicWheel, "m_Panel2/m_PicWheel");
    bind(m_PicClickMe, "m_Panel2/m_PicClickMe");
    bind(m_PicIndicator, "m_Panel2/m_PicIndicator");
    bind(m_PictIndicatorHilight, "m_Panel2/m_PictIndicatorHilight");
    onClick(m_BtnSpin, &Self::onSpinClicked);
    addExcludeSubWndId("m_BtnSpin");
    if (m_BtnSpin)
        SoundMgr::getInstance()->registerUiSfxEvent(ButtonEvent::BUTTON_CLICKED, m_BtnSpin, SoundConfig::SFX_WHEEL_BTN);

    auto* handler = HandlerTournament::getInstance();
    handler->registerEvent(HandlerTournamentEvent::WHEEL_SPIN, this, &Self::onMsgTournamentWheelSpinReturn);
    handler->registerEvent(HandlerTournamentEvent::WHEEL_SPIN_REFUSED, this, &Self::hide);
    handler->registerEvent(HandlerTournamentEvent::REET_GAME_STATE, this, &Self::onReset);
    return SoundPanel::postAttachedFromXml();
}

void PanelTournamentWheel::show() {
    // A second call while the wheel is open must not restart the slide or enable a button that
    // waits for its answer.
    if (getParent()) return;
    if (!m_bigWin) m_bigWin = BigWinParticle::create();
    auto* slide = new ActionMoveTo(m_Panel2, {1280, 72}, {310, 72}, 0.35F, m_slideId);
    slide->setupTweenAndEase(TweenUtil::TWEEN_TYPE_BOUNCE, TweenUtil::EASE_INOUT);
    ActionMgr::getInstance()->runAction(slide, true);
    m_angle = 0;
    showIfPresent(m_PicClickMe, true);
    enableIfPresent(m_BtnSpin, true);
    UiSystem::getInstance()->showModalWindow(this);
    updateUi();
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_WHEEL_ROTATING);
}

void PanelTournamentWheel::hide() {
    auto* system = UiSystem::getInstance();
    // A closing left over from this showing would otherwise shut a wheel opened again within its
    // delay.
    system->unscheduleUpdate(this, &PanelTournamentWheel::onWinShown);
    stopSpin();
    if (system->closeModalWindow(this)) SoundMgr::getInstance()->playDefaultBgm();
    // Has to follow stopSpin, whose redraw starts the shine again.
    ActionMgr::getInstance()->removeActionById(m_shineId);
    ActionMgr::getInstance()->removeActionById(m_slideId);
    announceWin();
    if (m_bigWin) m_bigWin->stop();
    m_bigWin = nullptr;
    removeAllNodes();
}

void PanelTournamentWheel::announceWin() {
    // The amount is zeroed before the box is shown, so a further hide finds nothing to announce.
    if (const int64_t coins = std::exchange(m_nCoins, 0); coins > 0)
        HandlerTournament::getInstance()->showGiftBox(coins, 0);
}

void PanelTournamentWheel::onReset() {
    // Must come before hide, which would announce the coins.
    m_nCoins = 0;
    hide();
}

// The way out when the server never answers. Before he has asked for the spin it would cost him the prize.
bool PanelTournamentWheel::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    // A disabled button means that the spin has been asked for. The key therefore closes the wheel
    // while it waits for the answer or shows the win, but not while it turns. It counts as handled
    // in either case.
    if (!m_isSpinning && m_BtnSpin && !m_BtnSpin->isEnable()) hide();
    return true;
}

// --- Turning

void PanelTournamentWheel::onSpinClicked() {
    HandlerTournament::getInstance()->spinTournamentWheel();
    enableIfPresent(m_BtnSpin, false);
    showIfPresent(m_PicClickMe, false);
}

void PanelTournamentWheel::onMsgTournamentWheelSpinReturn(HandlerTournamentEvent& event) {
    const MsgTournamentWheelSpinRet& result = *event.spin;
    const int slots = HandlerTournament::getInstance()->getWheelSlotNum();
    auto* log = LogUtil::getInstance();
    // Stored before the slot is checked, so that the early hide below still announces the prize.
    m_nCoins = HandlerTournament::getItemCoins(result.itemId, result.amount);
    log->debug("#### PanelTournamentWheel::onMsgTournamentWheelSpinRetur m_nCoins = %lld",
               static_cast<long long>(m_nCoins));
    // With no slots at all this is false, which also keeps the division below from meeting a zero.
    const bool hasSlot = result.slotIndex >= 0 && result.slotIndex < slots;
    if (!hasSlot) log->error("the prize wheel has no slot %d", result.slotIndex);
    // The prize is his all the same, also when he has stopped waiting.
    if (!hasSlot || !getParent()) return hide();

    constexpr float FOUR_TURNS = 1440;
    // Gives -0.4 to 0.4 of a slot, so the wheel rests at varying places but clear of the slot's
    // edges. With 12 slots, index 3 and an offset of 0.2, the target is 1440 + 3.2 * 30 = 1536
    // degrees.
    const float offCenter = static_cast<float>(static_cast<double>(lrand48()) / (1U << 31) * 0.8 - 0.4);
    spin(FOUR_TURNS + (static_cast<float>(result.slotIndex) + offCenter) * 360 / static_cast<float>(slots), 3.5F, 2);
}

void PanelTournamentWheel::spin(float targetAngle, float constantTime, float slowingTime) {
    auto* system = UiSystem::getInstance();
    system->unscheduleUpdate(this, &PanelTournamentWheel::onWinShown);
    system->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelTournamentWheel::onUpdate);
    m_isSpinning = true;
    m_targetAngle = targetAngle;
    m_constantTime = constantTime;
    m_slowingTime = slowingTime;
    m_elapsed = m_angle = 0;
    updateUi();
}

void PanelTournamentWheel::onUpdate(SystemEvent& event) {
    m_elapsed += event.value;
    const float left = m_constantTime + m_slowingTime - m_elapsed;
    if (left <= 0) {
        // A late update may overshoot the time, so the end angle is set exactly instead of
        // computed.
        m_angle = m_targetAngle;
        stopSpin();
        return onSpinEnd();
    }
    // Even speed followed by an even slowing to zero covers the whole way when the speed is 2 /
    // span. For 3.5 and 2 seconds span is 9: at 3.5 seconds both formulas give 7/9, so there is no
    // jump, and one second before the end part is 17/18. A slowing time of zero never reaches the
    // division, as left is then already zero.
    const float span = 2 * m_constantTime + m_slowingTime;
    const float part = m_elapsed <= m_constantTime ? 2 * m_elapsed / span : 1 - left * left / (span * m_slowingTime);
    m_angle = std::max(m_angle, part * m_targetAngle);
    updateUi();
}

void PanelTournamentWheel::stopSpin() {
    // hide calls this whether or not the wheel turns. The exchange keeps the sound and the
    // unregistering to one per spin.
    if (!std::exchange(m_isSpinning, false)) return;
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelTournamentWheel::onUpdate);
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_WHEEL_STOP_RORATE);
    updateUi();
}

void PanelTournamentWheel::onSpinEnd() {
    constexpr float WIN_SECONDS = 7;
    constexpr float UNTIL_HIDDEN = 7.8F;
    if (m_nCoins > 0) {
        if (m_bigWin) m_bigWin->play(this, WIN_SECONDS);
        NumIncreasingParticle::create(this, 0, m_nCoins, WIN_SECONDS, UNTIL_HIDDEN, {0, -220});
        SoundMgr::getInstance()->playSpecialBgm(SoundConfig::SFX_WHEEL_WIN);
    }
    // Also scheduled without coins, so the wheel closes by itself after any finished spin. The
    // effects end a little earlier, at 7 seconds.
    UiSystem::getInstance()->scheduleUpdateOnce(UNTIL_HIDDEN, this, &PanelTournamentWheel::onWinShown);
}

void PanelTournamentWheel::updateUi() {
    if (m_PicWheel) m_PicWheel->setRotation(m_angle * 3.14F / 180);
    auto* actions = ActionMgr::getInstance();
    if (m_isSpinning) {
        actions->removeActionById(m_shineId);
    } else if (m_BtnSpin && !actions->isActionRunning(m_shineId)) {
        actions->runAction(UiAnimationUtil::getShineAction(m_BtnSpin, m_shineId), true);
    }
    // The indicator changes every tenth of a second: at 0.15 seconds the count is 1 and it is lit,
    // at 0.25 it is 2 and it is not.
    const bool isLit = m_isSpinning && static_cast<int>(m_elapsed / 0.1F) % 2 != 0;
    showIfPresent(m_PicIndicator, !isLit);
    showIfPresent(m_PictIndicatorHilight, isLit);
}
