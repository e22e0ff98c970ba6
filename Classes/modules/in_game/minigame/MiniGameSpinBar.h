#pragma once

#include "ui/IWindow.h"

class Button;
class Label;
class TimeLine;

struct MiniGameSpinBarEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string STOP_BTN_CLICKED = "STOP_BTN_CLICKED";
};

// Below the reels of a bonus game, which spins by itself: all that the player can do is stop them.
class MiniGameSpinBar : public Panel {
  public:
    static MiniGameSpinBar* getInstance();
    bool initialize();  // once
    void terminate() {}
    bool postAttachedFromXml() override;
    void adjustPopupLayer(IWindow* screen);  // to its lower edge

    void beginGame(int spins, int lines, int64_t bet, int64_t totalBet);
    void wishLuck();
    TimeLine* createSpinNumATL(int spins);  // the counter swells, and changes
    void setStopEnable(bool enabled);

    Label* getLbWin() const { return m_LbWin; }
    Label* getLabWinTitle() const { return m_LabWinTitle; }
    Label* getLbTotalWin() const { return m_LbTotalWin; }

  private:
    void showSpinNum(int spins);
    void onStopClicked();

    Panel* m_PanelSpinBar = nullptr;
    Label* m_LbSpinNum = nullptr;
    Label* m_LbLine = nullptr;
    Label* m_LbBet = nullptr;
    Label* m_LbTotalBet = nullptr;
    Label* m_LbWin = nullptr;
    Label* m_LabWinTitle = nullptr;
    Label* m_LbTotalWin = nullptr;
    Button* m_BtnStop = nullptr;
    bool m_isInit = false;
};
