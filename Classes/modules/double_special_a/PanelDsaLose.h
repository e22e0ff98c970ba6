#pragma once

#include "modules/sound/SoundPanel.h"

class Button;
class Label;

// Covers the table after a wrong guess: go on for gems, or give up.
class PanelDsaLose : public SoundPanel {
  public:
    static PanelDsaLose* getInstance();
    bool initialize();
    void terminate() {}
    void onEnterScreen() {}
    void onExitScreen() {}
    bool postAttachedFromXml() override;

    void setWinCoins(int64_t stake, bool wasLastGuess, int gemPrice);

  private:
    void onContinue();
    void onClose();

    Label* m_Label2 = nullptr;
    Label* m_Label3 = nullptr;
    Label* m_Label4 = nullptr;
    Label* m_Label5 = nullptr;
    Button* m_Button1 = nullptr;
    Button* m_Button2 = nullptr;
};
