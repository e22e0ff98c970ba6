#pragma once

#include "modules/lobby/Shine.h"
#include "modules/sound/SoundPanel.h"

class Button;
class Label;
class Picture;
struct HandlerTimeBonusEvent;

struct PanelFortuneWheelEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string CLAIM_WHEEL_BONUS = "CLAIM_WHEEL_BONUS";
    inline static const std::string CLOSED_UNCLAIMED = "CLOSED_UNCLAIMED";
};

// The last time bonus of a cycle. The wheel stops on the sector that the server has chosen, and the prize is held back
// from the top bar until the player claims it. Angles are in degrees.
class PanelFortuneWheel : public SoundPanel {
  public:
    static PanelFortuneWheel* getInstance();  // the time bonus's panel owns it

    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

    void show();
    void hide();

    // Evenly at first, then slower and slower.
    void spin(float targetAngle, float constantSeconds, float slowingSeconds);
    void stopSpin();
    int rotationToIndex(float angle) const;
    int64_t getHeldCoins() const { return m_heldCoins; }

  private:
    PanelFortuneWheel() = default;

    void readRates();
    void writeRatesOnWheel();
    void updateUi();
    void onSpin();
    void onSpinReturn(HandlerTimeBonusEvent& event);
    void onUpdate(SystemEvent& event);
    float getAngleAt(float seconds) const;
    void onClaim();
    void onResetGame();

    Button* m_BtnSpin = nullptr;
    Picture* m_Pic_Indicator = nullptr;
    Picture* m_Pict_IndicatorHilight = nullptr;
    Picture* m_PicClickMe = nullptr;
    Picture* m_PicWheel = nullptr;
    Label* m_Lbl_BonusBase = nullptr;
    Label* m_Lbl_BonusRate = nullptr;
    Button* m_Btn_Claim = nullptr;
    Label* m_Lbl_TagYourTotal = nullptr;
    Label* m_Lbl_TagClaim = nullptr;
    Label* m_Lbl_TotalBonus = nullptr;

    bool m_isAsking = false;
    bool m_isSpinning = false;
    bool m_isStopped = false;
    bool m_isClaimable = false;
    float m_elapsed = 0;
    float m_constantSeconds = 0;
    float m_slowingSeconds = 0;
    float m_targetAngle = 0;
    float m_sectorAngle = 360;
    float m_angle = 0;
    int m_rate = 0;
    int64_t m_base = 0;
    int64_t m_prize = 0;  // of the sector under the pointer
    int64_t m_serverBonus = 0;
    int64_t m_heldCoins = 0;  // the bonus, as an event multiplied it
    Shine m_spinShine;
    Shine m_claimShine;
};
