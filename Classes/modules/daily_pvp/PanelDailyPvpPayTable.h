#pragma once

#include "custom_controls/PanelCarousel.h"

class Label;
class PanelAwardInfo;
class PanelLineInfo;

// The pay table of the daily tournament: its rules, its jackpots, the symbols and the lines.
class PanelDailyPvpPayTable : public PanelCarousel {
  public:
    using PanelCarousel::PanelCarousel;
    bool postAttachedFromXml() override;

  private:
    enum PAGE { PAGE_SPECIAL, PAGE_JACKPOT };
    struct JackpotRow {
        Label* count = nullptr;
        Label* amount = nullptr;
    };

    void changedGameTheme();
    void fillPages();
    void updateJackPotInfo();
    void updateAwardRuleInfo();

    PanelAwardInfo* m_PanelAwardInfo = nullptr;
    PanelLineInfo* m_PanelLineInfo = nullptr;
    JackpotRow m_jackpotRows[3];
};
