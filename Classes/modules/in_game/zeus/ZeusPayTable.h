/*
 * Declares the Zeus pay table and its award info, which override the hooks of the special theme
 * classes for the bonus icon and the bonus page.
 */
#pragma once

#include "modules/in_game/special/SpecialPayTable.h"

class ZeusAwardInfo : public SpecialAwardInfo {
  public:
    using SpecialAwardInfo::SpecialAwardInfo;

  protected:
    void updateSpecialIcon(int themeId, int resId, int minBonusIcons) override;
};

class ZeusPayTable : public SpecialPayTable {
  public:
    ZeusPayTable();
    static ZeusPayTable* getInstance();

  protected:
    IWindow* bindBonusPage() override;
    void updateBonusPage() override { updateBounsIconBet(); }

  private:
    /* Sizes the label array and bounds both loops over it, so the layout needs one label for each. */
    static constexpr int NUM_RATES = 3;

    void updateBounsIconBet();

    Label* m_LbBonusIconBet[NUM_RATES] = {};
};
