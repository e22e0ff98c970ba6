#pragma once

#include "custom_controls/PanelCarousel.h"

class Button;
class Label;
class PanelAwardInfo;
class PanelLineInfo;

// What the theme pays: three pages on a wheel that the player turns.
class PanelPayTable : public PanelCarousel {
  public:
    using PanelCarousel::PanelCarousel;
    bool postAttachedFromXml() override;

    void show() override;

  private:
    static constexpr int FIRST_PAGE = 1;

    void changedGameTheme(IEvent& event);
    void fillPages();
    void updateJackPotInfo();
    void updateAwardRuleInfo();

    Panel* m_PanelJackpot = nullptr;
    Label* m_LbDes = nullptr;
    PanelAwardInfo* m_PanelAwardInfo = nullptr;
    PanelLineInfo* m_PanelLineInfo = nullptr;
    Button* m_BtnClose = nullptr;
};
