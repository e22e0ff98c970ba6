#pragma once

#include "modules/sound/SoundPanel.h"

class Button;
class Label;

// Covers the table when the player takes his win, or has no guess left.
class PanelDsaWon5 : public SoundPanel {
  public:
    static PanelDsaWon5* getInstance();
    bool initialize();
    void terminate() {}
    void onEnterScreen() {}
    void onExitScreen() {}
    bool postAttachedFromXml() override;

    void setWinCoins(int64_t coins);

  private:
    void onClose();

    Label* m_Label3 = nullptr;
    Button* m_Button1 = nullptr;
};
