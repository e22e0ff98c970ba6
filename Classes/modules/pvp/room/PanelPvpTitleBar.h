/*
 * Declares the match title bar, which keeps what it shows as flags, a timer and two animation
 * slots. Callers choose the visible components and the buff effect, while room events from
 * HandlerPvp start and stop the clock. updateUi() redraws from the flags and the current match
 * values.
 */
#pragma once

#include "modules/pvp/HandlerPvp.h"
#include "modules/pvp/room/OverlayAction.h"
#include "particles/MovieClipParticle.h"
#include "utils/TimerDispatcher.h"

class Button;
class Label;

// In place of the top bar: the credits to spin with, the time left and the score.
class PanelPvpTitleBar : public Panel {
  public:
    static const uint32_t BUFF_EFFECT_ACT;

    using Panel::Panel;
    bool postAttachedFromXml() override;

    void showComponents(bool lobbyButton, bool settingButton, bool goldLines);
    void showGuideDes();  // twice, ever
    void removeGuideDes() { m_guide.remove(); }
    void addBuffEffect(HandlerPvp::BUFF_TYPE type);
    void removeBuffEffect();
    void updateUi();
    void updateTime();

  private:
    enum BLINK { BLINK_OFF, BLINK_RED, BLINK_WHITE };

    void onEnterRoom();
    void onLeaveRoom();
    void onSetting();
    void onLobby();
    void startTimer();
    void onTimer(const TimerDispatcher::TIMER_INFO* timer);
    void blink();
    void resetBlink();

    Button* m_Btn_Setting = nullptr;
    Button* m_Btn_Lobby = nullptr;
    Label* m_Lbl_Score = nullptr;
    Label* m_Lbl_Point = nullptr;
    Label* m_Lbl_RemainTime = nullptr;
    IWindow* m_PicBuffEffect = nullptr;
    IWindow* m_PanelGoldLineL = nullptr;
    IWindow* m_PanelGoldLineR = nullptr;
    IWindow* m_PicPointsDes = nullptr;
    IWindow* m_PicTokensDes = nullptr;

    bool m_showsLobbyButton = true;
    bool m_showsSettingButton = true;
    bool m_showsGoldLines = false;
    // Spent by the first showComponents() with both buttons on, and set again on entering a room.
    bool m_isFirstShow = true;
    // 0 means that no timer is scheduled.
    int m_timer = 0;
    BLINK m_blinkState = BLINK_OFF;
    OverlayAction::Slot m_blink;
    OverlayAction::Slot m_guide;
    engine::RefPtr<MovieClipParticle> m_buffEffect;
};
