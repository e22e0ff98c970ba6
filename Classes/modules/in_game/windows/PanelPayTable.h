#pragma once

#include "custom_controls/PanelCarousel.h"
#include "modules/in_game/windows/PanelAwardInfo.h"

class Button;
class Label;
class PanelLineInfo;

// What the theme pays: three pages on a wheel that the player turns.
class PanelPayTable : public PanelCarousel {
  public:
    using PanelCarousel::PanelCarousel;
    bool postAttachedFromXml() override;

    void show() override;

    // Of the theme that is played; the special themes' tables say the same.
    static std::string describeJackpot();
    static PanelAwardInfo::AWARD_RULE_INFO_tag collectAwardRule();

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
