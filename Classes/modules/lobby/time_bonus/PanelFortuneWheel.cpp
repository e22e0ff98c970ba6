/*
 * Lets the player spin a wheel for the last bonus of a cycle and claim the prize. onSpin asks the
 * server, onSpinReturn turns the returned slot into a target angle, and onUpdate moves the wheel
 * there, showing the rate at the indicator on the way. The prize comes from the server; the rates
 * passing by only feed the display until the stop. The flags m_isAsking, m_isSpinning, m_isStopped
 * and m_isClaimable tell the phases apart, and updateUi derives all buttons and labels from them,
 * so it has to run after each change.
 */
#include "modules/lobby/time_bonus/PanelFortuneWheel.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>
#include <utility>

#include "modules/game_events/HandlerEventsModule.h"
#include "modules/lobby/time_bonus/BonusEvent.h"
#include "modules/lobby/time_bonus/HandlerTimeBonus.h"
#include "modules/lobby/time_bonus/PictureSmallWheel.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/Saturated.h"

static constexpr float FULL_TURN = 360;

PanelFortuneWheel* PanelFortuneWheel::getInstance() {
    static LivePtr<PanelFortuneWheel> instance;
    // Asked on each call, so a new panel is built whenever the pointer no longer holds one.
    if (!instance) {
        instance = new PanelFortuneWheel;
        UiParser::getInstance()->attachFromFile("ui/huds/1280x720/fortune_wheel.xml", instance.get());
    }
    return instance.get();
}

bool PanelFortuneWheel::postAttachedFromXml() {
    using Wheel = PanelFortuneWheel;
    const std::string claim = "m_Panel2/m_Panel3/m_Btn_Claim";
    bind(m_BtnSpin, "m_Panel2/m_BtnSpin");
    bind(m_Pic_Indicator, "m_Panel2/m_Pic_Indicator");
    bind(m_Pict_IndicatorHilight, "m_Panel2/m_Pict_IndicatorHilight");
    bind(m_PicClickMe, "m_Panel2/m_PicClickMe");
    bind(m_PicWheel, "m_Panel2/m_PicWheel");
    bind(m_Lbl_BonusBase, "m_Panel2/m_Panel3/m_Lbl_BonusBase");
    bind(m_Lbl_BonusRate, "m_Panel2/m_Panel3/m_Lbl_BonusRate");
    bind(m_Btn_Claim, claim);
    bind(m_Lbl_TagYourTotal, claim + "/m_Lbl_TagYourTotal");
    bind(m_Lbl_TagClaim, claim + "/m_Lbl_TagClaim");
    bind(m_Lbl_TotalBonus, claim + "/m_Lbl_TotalBonus");
    onClick(m_BtnSpin, &Wheel::onSpin);
    onClick(m_Btn_Claim, &Wheel::onClaim);
    HandlerTimeBonus::getInstance()->registerEvent(HandlerTimeBonusEvent::BONUS_WHEEL_SPIN_RETURN, this,
                                                   &Wheel::onSpinReturn);
    HandlerEventsModule::getInstance()->registerEvent(HandlerEventsModuleEvent::UPDATE_COUNTDOWN_AWARD_EVNETS_STATE,
                                                      this, &Wheel::updateUi);
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::RESET_GAME, this, &Wheel::onResetGame);
    addExcludeSubWndId("m_BtnSpin");  // it has a sound of its own
    return SoundPanel::postAttachedFromXml();
}

void PanelFortuneWheel::show() {
    UiSystem::getInstance()->showModalWindow(this);
    // m_isAsking is left out on purpose of this list: while a request is still open, a reopened
    // wheel must keep its spin button locked.
    m_isStopped = m_isClaimable = false;
    m_serverBonus = m_heldCoins = m_prize = 0;
    m_rate = 0;
    m_angle = 0;
    readRates();
    writeRatesOnWheel();
    updateUi();
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_WHEEL_ROTATING);
}

void PanelFortuneWheel::hide() {
    const bool wasShown = UiSystem::getInstance()->closeModalWindow(this);
    // Also ends a spin that is under way, so that no more updates reach a closed wheel.
    stopSpin();
    if (wasShown) SoundMgr::getInstance()->playDefaultBgm();
}

void PanelFortuneWheel::onResetGame() {
    // Without this the spin button would stay locked after a reset, since the answer that normally
    // clears the flag may not come any more.
    m_isAsking = false;
    hide();
}

void PanelFortuneWheel::readRates() {
    const auto* bonus = HandlerTimeBonus::getInstance();
    // The lower bound of 1 avoids a division by zero while the server has sent no rates. Eight
    // rates give sectors of 45 degrees.
    m_sectorAngle = FULL_TURN / static_cast<float>(std::max(bonus->getNumFortuneWheelRate(), 1));
    m_base = bonus->getFortuneWheelBase();
}

// The wheel turns to the left, so that its sectors follow each other clockwise from the top.
void PanelFortuneWheel::writeRatesOnWheel() {
    constexpr Size SIZE{116, 64};
    if (!m_PicWheel) return;
    // The wheel is written anew at each show; without this the labels would pile up.
    m_PicWheel->removeAllChildren(true);
    const auto* bonus = HandlerTimeBonus::getInstance();
    const float radius = m_PicWheel->getSize().width / 2;
    for (int i = 0; i < bonus->getNumFortuneWheelRate(); ++i) {
        const float angle = static_cast<float>(i) * m_sectorAngle * std::numbers::pi_v<float> / 180;
        // Rate 0 stands at the top. With 8 rates, rate 2 has an angle of 90 degrees and sits on
        // the right, at 0.7 of the radius from the hub.
        const Point center = Point{radius, radius} + Point{std::sin(angle), -std::cos(angle)} * (radius * 0.7f);
        auto* rate = new Label(m_PicWheel);
        rate->setSize(SIZE);
        rate->setPosition(center.x - SIZE.width / 2, center.y - SIZE.height / 2);
        rate->setRotation(-angle);
        rate->setFontSize(50);
        rate->setColorStyle("cs_cream");
        rate->setLabelState(Label::LABEL_STATE_CENTER | Label::LABEL_STATE_BOLD, true);
        rate->setText(formatText("%d×", bonus->getFortuneWheelRate(i)));
    }
}

void PanelFortuneWheel::updateUi() {
    constexpr float BLINK_SECONDS = 0.1f;
    const auto* bonus = HandlerTimeBonus::getInstance();
    setTextIfPresent(m_Lbl_BonusRate, std::to_string(m_rate));
    setTextIfPresent(m_Lbl_BonusBase, BonusEvent::describe(m_base, 2));
    setTextIfPresent(m_Lbl_TotalBonus, CoinsUtil::formatMoney(BonusEvent::multiply(m_prize), 2, 2, 0, true, false, 2));
    if (m_PicWheel) m_PicWheel->setRotation(PictureSmallWheel::toRadians(m_angle));

    const bool isShown = getParent() != nullptr;
    // A prize not yet claimed also locks the button, since a second spin would write over it.
    const bool canSpin =
        !m_isAsking && !m_isSpinning && !m_isClaimable && bonus->isFortuneWheelMode() && bonus->getRemainSeconds() < 1;
    enableIfPresent(m_BtnSpin, canSpin);
    showIfPresent(m_PicClickMe, canSpin);
    m_spinShine.set(m_BtnSpin, canSpin && isShown);

    showIfPresent(m_Lbl_TagYourTotal, !m_isStopped);
    showIfPresent(m_Lbl_TagClaim, m_isStopped);
    m_claimShine.set(m_Btn_Claim, m_isStopped && isShown);
    if (m_Btn_Claim) m_Btn_Claim->setWindowState(WINDOW_STATE_VIRTUAL, !m_isStopped);

    // The two indicator pictures take turns every 0.1 seconds: at 0.05 seconds the plain one
    // shows, at 0.15 the lit one. Without a spin it is always the plain one.
    const bool isLit = m_isSpinning && static_cast<int>(m_elapsed / BLINK_SECONDS) % 2 == 1;
    showIfPresent(m_Pic_Indicator, !isLit);
    showIfPresent(m_Pict_IndicatorHilight, isLit);
}

// --- Spinning

void PanelFortuneWheel::onSpin() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_WHEEL_BTN);
    auto* bonus = HandlerTimeBonus::getInstance();
    // Asked again although the button follows the same conditions, because the state may have
    // changed since the last updateUi. spinFortuneWheel comes last, as it sends the request.
    if (bonus->isFortuneWheelMode() && bonus->getRemainSeconds() == 0 && bonus->spinFortuneWheel()) {
        m_isAsking = true;
        m_isStopped = false;
    }
    updateUi();
}

void PanelFortuneWheel::onSpinReturn(HandlerTimeBonusEvent& event) {
    constexpr float TURNS = 4;
    constexpr float SPREAD = 0.8f;  // of a sector
    constexpr float CONSTANT_SECONDS = 3.5f;
    constexpr float SLOWING_SECONDS = 2;
    m_isAsking = false;
    // After a refusal the claim button is the way out.
    if (event.spin->result != 0) return stopSpin();

    auto* role = HandlerRole::getInstance();
    m_serverBonus = event.spin->wheelCoins;
    // The event's multiplier is fixed at this moment, so the amount added to the display is the
    // one taken off below, even if the event ends in between.
    m_heldCoins = BonusEvent::multiply(m_serverBonus);
    role->setAddCoinsForDisplay(m_heldCoins);
    if (!getParent()) {  // the player didn't wait
        role->decAddCoinsForDisplay(m_heldCoins);
        return role->notifyCoinsUpdate();
    }
    const float chance = static_cast<float>(lrand48()) / 0x1p31f;
    // The stop varies by up to 0.4 of a sector around the middle of the slot, which keeps clear of
    // the borders at 0.5. Slot 3 with a chance of 0.75 gives 3.2 sectors, or 144 degrees with 8
    // sectors; with the four turns the target is 1584.
    const float sectors = static_cast<float>(static_cast<uint8_t>(event.spin->slotIndex)) + (chance - 0.5f) * SPREAD;
    spin(TURNS * FULL_TURN + sectors * m_sectorAngle, CONSTANT_SECONDS, SLOWING_SECONDS);
}

void PanelFortuneWheel::spin(float targetAngle, float constantSeconds, float slowingSeconds) {
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelFortuneWheel::onUpdate);
    m_isSpinning = true;
    m_isStopped = false;
    m_targetAngle = targetAngle;
    m_constantSeconds = constantSeconds;
    m_slowingSeconds = slowingSeconds;
    // Both start from 0, because the angle is worked out from the time passed since the start and
    // not from where the wheel last stood.
    m_elapsed = m_angle = 0;
    m_prize = 0;
    readRates();
    updateUi();
}

// Even speed first, then an even slowing down to a halt. With 3.5 and 2 seconds, way is 9: after
// 3.5 seconds the wheel has covered 7/9 of the angle, and the second formula gives 1 - 4 / 18, the
// same 7/9. The speeds match there too, so no jerk is seen.
float PanelFortuneWheel::getAngleAt(float seconds) const {
    const float left = m_constantSeconds + m_slowingSeconds - seconds;
    const float way = 2 * m_constantSeconds + m_slowingSeconds;
    if (left <= 0) return m_targetAngle;
    if (seconds <= m_constantSeconds) return m_targetAngle * 2 * seconds / way;
    return m_targetAngle * (1 - left * left / (way * m_slowingSeconds));
}

void PanelFortuneWheel::onUpdate(SystemEvent& event) {
    m_elapsed += event.value;
    // The angle never goes back, not even by a rounding error where the two formulas meet.
    m_angle = std::max(m_angle, getAngleAt(m_elapsed));
    m_rate = HandlerTimeBonus::getInstance()->getFortuneWheelRate(rotationToIndex(m_angle));
    m_prize = saturatedProduct(m_base, m_rate);
    if (m_elapsed < m_constantSeconds + m_slowingSeconds) return updateUi();
    // The server's coins replace the amount worked out on the way, so what is claimed doesn't
    // depend on the drawn angle.
    m_prize = m_serverBonus;
    m_isClaimable = m_serverBonus > 0;
    stopSpin();
    if (m_isClaimable) SoundMgr::getInstance()->playSfx(SoundConfig::SFX_WHEEL_WIN);
}

void PanelFortuneWheel::stopSpin() {
    // The exchange makes repeated calls harmless: the listener is removed and the sound played
    // only when a spin was really running. The rest applies also to a refused spin, where
    // m_isStopped brings up the claim button.
    if (std::exchange(m_isSpinning, false)) {
        UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelFortuneWheel::onUpdate);
        SoundMgr::getInstance()->playSfx(SoundConfig::SFX_WHEEL_STOP_RORATE);
    }
    m_isStopped = true;
    updateUi();
}

int PanelFortuneWheel::rotationToIndex(float angle) const {
    const float withinTurn = angle - FULL_TURN * std::floor(angle / FULL_TURN);
    // Sectors are centered on their angle, so half a sector is added before cutting. With 8
    // sectors, 144 degrees give 3.7 and index 3. 351 degrees give 8.3, past the last index, and
    // wrap to 0, whose sector reaches across the top.
    const int index = static_cast<int>(std::floor(withinTurn / m_sectorAngle + 0.5f));
    return index < HandlerTimeBonus::getInstance()->getNumFortuneWheelRate() ? index : 0;
}

// --- Leaving

void PanelFortuneWheel::onClaim() {
    hide();
    // m_isClaimable is read and cleared in one step after hide, so a prize is announced once; a
    // further call reports CLOSED_UNCLAIMED.
    dispatchEvent(PanelFortuneWheelEvent(std::exchange(m_isClaimable, false)
                                             ? PanelFortuneWheelEvent::CLAIM_WHEEL_BONUS
                                             : PanelFortuneWheelEvent::CLOSED_UNCLAIMED));
}

// A wheel with a prize closes only by its claim.
bool PanelFortuneWheel::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    // The key counts as handled even when the wheel stays open, so it isn't passed on while the
    // wheel turns.
    if (!m_isSpinning && !m_isClaimable) onClaim();
    return true;
}
