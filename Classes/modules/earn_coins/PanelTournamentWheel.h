#pragma once

#include "modules/in_game/effects/BigWinParticle.h"
#include "modules/sound/SoundPanel.h"

struct HandlerTournamentEvent;

// The last gift for finished tournament rounds: a wheel that turns to the prize which the server chose.
class PanelTournamentWheel : public SoundPanel {
  public:
    static PanelTournamentWheel* getInstance();
    PanelTournamentWheel();
    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

    void show();
    void hide();
    // To so many degrees: for some seconds at an even speed, then slowing down to rest.
    void spin(float targetAngle, float constantTime, float slowingTime);
    void stopSpin();
    void updateUi();

  private:
    void onSpinClicked();
    void onMsgTournamentWheelSpinReturn(HandlerTournamentEvent& event);
    void onUpdate(SystemEvent& event);
    void onSpinEnd();
    void onWinShown(IEvent&) { hide(); }
    void onReset();
    void announceWin();

    IWindow* m_Panel2 = nullptr;
    IWindow* m_BtnSpin = nullptr;
    IWindow* m_PicWheel = nullptr;
    IWindow* m_PicClickMe = nullptr;
    IWindow* m_PicIndicator = nullptr;
    IWindow* m_PictIndicatorHilight = nullptr;

    bool m_isSpinning = false;
    float m_elapsed = 0;
    float m_constantTime = 0;
    float m_slowingTime = 0;
    float m_targetAngle = 0;
    float m_angle = 0;
    int64_t m_nCoins = 0;  // won, and not announced yet
    const uint32_t m_shineId;
    const uint32_t m_slideId;
    engine::RefPtr<BigWinParticle> m_bigWin;
};
