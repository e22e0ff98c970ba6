/*
 * Runs the bar shown during a match. Entering a room starts a one-second timer that refreshes the
 * time left here and in the out-of-coins box; leaving or a reset stops it and clears the blinking,
 * the hints and the buff effect. Score and display events go to updateUi(), which also applies the
 * visibility flags set by showComponents(). Blinking and the guide run in slots of their own, so
 * one can be stopped without the other.
 */
#include "modules/pvp/room/PanelPvpTitleBar.h"

#include <utility>

#include "modules/game_setting/GameSettingMgr.h"
#include "modules/game_setting/PanelGameSetting.h"
#include "modules/in_game/GameGateway.h"
#include "modules/msg_box/AmountText.h"
#include "modules/msg_box/pvp/MsgBoxPvpOutOfCoins.h"
#include "modules/sound/SoundMgr.h"
#include "platform/LogUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelPvpTitleBar, PanelParser>("PanelPvpTitleBar");

const uint32_t PanelPvpTitleBar::BUFF_EFFECT_ACT = ActionMgr::getInstance()->genId();

namespace {

// Lasts 9 seconds: 2 to fade in, 5 on show, 2 to fade out. Without a hint there is no action and
// the result is nullptr.
IAction* showForAWhile(IWindow* hint) {
    using namespace OverlayAction;
    constexpr float FADE_SECONDS = 2;
    constexpr float SHOWN_SECONDS = 5;
    if (!hint) return nullptr;
    // Runs when its turn in the sequence comes and not while the sequence is built, so a second
    // hint stays hidden during the first.
    const auto appear = [hint] {
        hint->setAlpha(0);
        hint->setVisible(true);
    };
    return inOrder({call(appear), new ActionAlphaTo(hint, 0, 1, FADE_SECONDS), wait(SHOWN_SECONDS),
                    new ActionAlphaTo(hint, 1, 0, FADE_SECONDS), call([hint] { hint->setVisible(false); })});
}

}  // namespace

bool PanelPvpTitleBar::postAttachedFromXml() {
    bind(m_Btn_Setting, "m_PanelContent/m_PanelSetting/m_Btn_Setting");
    bind(m_Btn_Lobby, "m_PanelContent/m_PanelSetting/m_Btn_Lobby");
    bind(m_Lbl_Score, "m_PanelContent/m_PanelCoins/m_Lbl_Score");
    bind(m_PicBuffEffect, "m_PanelContent/m_BtnExp/m_PicBuffEffect");
    bind(m_Lbl_RemainTime, "m_PanelContent/m_BtnExp/m_PicBg/m_Lbl_RemainTime");
    bind(m_Lbl_Point, "m_PanelContent/m_Button1/m_Lbl_Point");
    bind(m_PanelGoldLineL, "m_PanelGoldLineL");
    bind(m_PanelGoldLineR, "m_PanelGoldLineR");
    bind(m_PicPointsDes, "m_PicPointsDes");
    bind(m_PicTokensDes, "m_PicTokensDes");
    showIfPresent(m_PicPointsDes, false);
    showIfPresent(m_PicTokensDes, false);
    onClick(m_Btn_Setting, &PanelPvpTitleBar::onSetting);
    onClick(m_Btn_Lobby, &PanelPvpTitleBar::onLobby);

    auto* pvp = HandlerPvp::getInstance();
    pvp->registerEvent(HandlerPvpEvent::PVP_ENTER_ROOM_RETURN, this, &PanelPvpTitleBar::onEnterRoom);
    pvp->registerEvent(HandlerPvpEvent::PVP_UPDATE_SCORE, this, &PanelPvpTitleBar::updateUi);
    pvp->registerEvent(HandlerPvpEvent::PVP_UPDATE_DISPLAY_VALUE, this, &PanelPvpTitleBar::updateUi);
    pvp->registerEvent(HandlerPvpEvent::PVP_LEAVE_ROOM, this, &PanelPvpTitleBar::onLeaveRoom);
    pvp->registerEvent(HandlerPvpEvent::PVP_RESET, this, &PanelPvpTitleBar::onLeaveRoom);
    // When the bar is attached inside a room, the enter event has already gone by and the timer
    // must be started here.
    if (pvp->getState() == HandlerPvp::IN_ROOM) startTimer();
    updateUi();
    return true;
}

void PanelPvpTitleBar::onEnterRoom() {
    // Lets showComponents() offer the guide again in the new room.
    m_isFirstShow = true;
    startTimer();
    resetBlink();
    updateUi();
}

void PanelPvpTitleBar::onLeaveRoom() {
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_timer, 0));
    resetBlink();
    // Cut short, the guide doesn't reach the step that hides its hint, so both hints are hidden by
    // hand afterwards.
    removeGuideDes();
    showIfPresent(m_PicPointsDes, false);
    showIfPresent(m_PicTokensDes, false);
    removeBuffEffect();
}

void PanelPvpTitleBar::onSetting() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_BTN_SETTING);
    PanelGameSetting::getInstance()->show();
}

void PanelPvpTitleBar::onLobby() { GameGateway::getInstance()->requestLeaveGame(); }

void PanelPvpTitleBar::showComponents(bool lobbyButton, bool settingButton, bool goldLines) {
    m_showsLobbyButton = lobbyButton;
    m_showsSettingButton = settingButton;
    m_showsGoldLines = goldLines;
    updateUi();
    // The flag is read last: a call that hides either button returns before the exchange and
    // leaves the first showing unspent.
    if (!lobbyButton || !settingButton || !std::exchange(m_isFirstShow, false)) return;
    // Otherwise the guide follows the introduction of the buffs.
    if (!GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_SHOW_PVP_BUFF_INTRODUCTION))
        showGuideDes();
}

void PanelPvpTitleBar::updateUi() {
    const auto* pvp = HandlerPvp::getInstance();
    setTextIfPresent(m_Lbl_Point, AmountText::whole(pvp->getPoints()));
    setTextIfPresent(m_Lbl_Score, AmountText::whole(pvp->getScoresForDisplay()));
    LogUtil::getInstance()->debug("PanelPvpTitleBar::updateUi scores= %lld",
                                  static_cast<long long>(pvp->getScoresForDisplay()));
    showIfPresent(m_Btn_Setting, m_showsSettingButton);
    showIfPresent(m_Btn_Lobby, m_showsLobbyButton);
    showIfPresent(m_PanelGoldLineL, m_showsGoldLines);
    showIfPresent(m_PanelGoldLineR, m_showsGoldLines);
    updateTime();
}

// --- The time left

void PanelPvpTitleBar::startTimer() {
    // Attaching inside a room and the enter event can both lead here; the check keeps it to one
    // timer.
    if (m_timer == 0)
        m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &PanelPvpTitleBar::onTimer, 1);
}

void PanelPvpTitleBar::onTimer(const TimerDispatcher::TIMER_INFO*) {
    updateTime();
    MsgBoxPvpOutOfCoins::getInstance()->updateTime();
}

void PanelPvpTitleBar::updateTime() {
    using namespace OverlayAction;
    constexpr float BLINK_SECONDS = 0.15f;
    const int seconds = HandlerPvp::getInstance()->getRemainSeconds();
    // 125 seconds read 02:05.
    setTextIfPresent(m_Lbl_RemainTime, formatText("%02d:%02d", seconds / 60, seconds % 60));
    if (seconds == 0) return m_blink.remove();
    // The timer comes by each second, and restarting a running loop would interrupt its
    // 0.15-second rhythm.
    if (seconds >= 60 || m_blink.isRunning()) return;
    m_blink.run(new ActionLoop(inOrder({wait(BLINK_SECONDS), call([this] { blink(); })}), -1));
}

void PanelPvpTitleBar::blink() {
    // From BLINK_OFF the first colour is red, as anything but red turns to red.
    m_blinkState = m_blinkState == BLINK_RED ? BLINK_WHITE : BLINK_RED;
    if (m_Lbl_RemainTime) m_Lbl_RemainTime->setColorStyle(m_blinkState == BLINK_RED ? "cs_Redtxt" : "cs_White");
}

void PanelPvpTitleBar::resetBlink() {
    // Without this the loop would go on and colour the label again.
    m_blink.remove();
    m_blinkState = BLINK_OFF;
    if (m_Lbl_RemainTime) m_Lbl_RemainTime->setColorStyle("cs_White");
}

// --- Hints and effects

void PanelPvpTitleBar::showGuideDes() {
    using namespace OverlayAction;
    constexpr float DELAY_SECONDS = 3;
    auto* settings = GameSettingMgr::getInstance();
    const int timesShown = settings->getInt(GameSettingMgrEvent::SETTING_SHOW_PVP_POINTS_AND_TOKENS_DES);
    // Earlier counts of 0 and 1 pass, which makes two showings.
    if (timesShown > 1) return;
    m_guide.run(inOrder({wait(DELAY_SECONDS), showForAWhile(m_PicTokensDes), showForAWhile(m_PicPointsDes)}));
    // Counted when the guide starts, so one that is cut short by leaving the room counts as well.
    settings->setInt(GameSettingMgrEvent::SETTING_SHOW_PVP_POINTS_AND_TOKENS_DES, timesShown + 1);
}

void PanelPvpTitleBar::addBuffEffect(HandlerPvp::BUFF_TYPE type) {
    // An effect that is already there stays, so a change from fire to ice needs removeBuffEffect()
    // in between.
    if (m_buffEffect || (type != HandlerPvp::BUFF_FIRE && type != HandlerPvp::BUFF_ICE)) return;
    m_buffEffect = MovieClipParticle::create("movie_clips/pvp_tiao.xml");
    if (!m_buffEffect) return;
    m_buffEffect->bindToWindow(m_PicBuffEffect, EFFECT_CENTERED, BUFF_EFFECT_ACT);
    m_buffEffect->play(type == HandlerPvp::BUFF_FIRE ? 0 : 1, true);
}

void PanelPvpTitleBar::removeBuffEffect() {
    // Unbinding needs the clip, so it comes before the reference is given up.
    if (m_buffEffect) m_buffEffect->bindToWindow(nullptr);
    m_buffEffect = nullptr;
    updateUi();
}
