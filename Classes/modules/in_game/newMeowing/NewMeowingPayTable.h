/*
 * Declares the theme's pay table and its award panel, which override the special-theme bases for
 * icons, text and the bonus page.
 */
#pragma once

#include "modules/in_game/special/SpecialPayTable.h"

class NewMeowingAwardInfo : public SpecialAwardInfo {
  public:
    using SpecialAwardInfo::SpecialAwardInfo;

  protected:
    void updateSpecialIcon(int themeId, int resId, int minBonusIcons) override;
};

class NewMeowingPayTable : public SpecialPayTable {
  public:
    NewMeowingPayTable();
    static NewMeowingPayTable* getInstance();

  protected:
    IWindow* bindBonusPage() override;
};
