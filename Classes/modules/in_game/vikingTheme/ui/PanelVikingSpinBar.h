/*
 * Declares the spin bar and the events by which it reports clicks. Data comes in through the
 * setters, and clicks go out through raise() with an id that names the button. The bar holds the
 * current bet, which the pay table reads through getBetInfo(), so the two need no further link.
 */
#pragma once

#include <string>

#include "ui/IWindow.h"

class Button;
class Label;
class VikingPayTable;

// Carries nothing but its id; a listener that needs the bet asks the bar for it.
struct VikingSpinBarEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string VIKING_SPIN_BTN_CLICKED = "VIKING_SPIN_BTN_CLICKED";
    inline static const std::string VIKING_STOP_BTN_CLICKED = "VIKING_STOP_BTN_CLICKED";
    inline static const std::string VIKING_AUTOSPIN_BTN_CLICKED = "VIKING_AUTOSPIN_BTN_CLICKED";
    inline static const std::string VIKING_BET_BTN_CLICKED = "VIKING_BET_BTN_CLICKED";
    inline static const std::string VIKING_MAXBET_BET_CLICKED = "VIKING_MAXBET_BET_CLICKED";
    inline static const std::string VIKING_GAMBLE_BTN_CLICKED = "VIKING_GAMBLE_BTN_CLICKED";
    inline static const std::string VIKING_PAYTABLE_CLICKED = "VIKING_PAYTABLE_CLICKED";  // never raised
};

// The controls of the Viking room. It tells of clicks; what they do is up to the game loop.
class PanelVikingSpinBar : public Panel {
  public:
    // Amounts are 64 bits wide. The bar displays totalBet only; the other two are kept for those
    // who call getBetInfo().
    struct BET_INFO_tag {
        int betIndex = 0;
        int64_t bet = 0;
        int64_t totalBet = 0;
    };

    using Panel::Panel;
    ~PanelVikingSpinBar() override;
    bool postAttachedFromXml() override;

    void setBetInfo(const BET_INFO_tag& info);
    // A reference to the stored record, so the next setBetInfo() shows through it.
    const BET_INFO_tag& getBetInfo() const { return m_betInfo; }
    void setBtnState(bool bet, bool payTable, bool maxBet, bool gamble, bool spin, bool autoSpin);
    void setAutoSpinBtn(bool on);
    void setNormalSpinBtn(bool normal);  // or else the stop button
    void enableStopBtn();                // it can be pressed once

    void setWinLableValue(const std::string& text);
    Label* getLbWinValue() const { return m_LbWinValue; }
    Point getLbWinScreenPos() const;

  private:
    // These handlers only pass the click on, while those for spin and stop also switch the stop
    // button.
    void onBtnAutoSpin() { raise(VikingSpinBarEvent::VIKING_AUTOSPIN_BTN_CLICKED); }
    void onBtnBet() { raise(VikingSpinBarEvent::VIKING_BET_BTN_CLICKED); }
    void onBtnMaxBet() { raise(VikingSpinBarEvent::VIKING_MAXBET_BET_CLICKED); }
    void onBtnGamble() { raise(VikingSpinBarEvent::VIKING_GAMBLE_BTN_CLICKED); }
    void onBtnSpin();
    void onBtnStop();
    void onBtnPayTable();
    void raise(const std::string& eventId) { dispatchEvent(VikingSpinBarEvent(eventId)); }

    Button* m_BtnAutoSpin = nullptr;
    // The three captions lie inside m_BtnAutoSpin. setAutoSpinBtn() shows either the first two or
    // the last.
    Label* m_LbAuto = nullptr;
    Label* m_LbSpin = nullptr;
    Label* m_LbStop = nullptr;
    Button* m_BtnBet = nullptr;
    Button* m_BtnPayTable = nullptr;
    Button* m_BtnMaxBet = nullptr;
    Button* m_BtnGamble = nullptr;
    Button* m_BtnSpin = nullptr;
    Button* m_BtnStop = nullptr;
    Label* m_LbTotalBet = nullptr;
    Label* m_LbWinValue = nullptr;
    BET_INFO_tag m_betInfo;
    // Null until the pay table is first asked for, and again after it is deleted. The destructor
    // of the bar deletes it.
    LivePtr<VikingPayTable> m_payTable;
};
