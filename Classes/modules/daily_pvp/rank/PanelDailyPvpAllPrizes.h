/*
 * Declares the two-tab prize panel. A change of tab asks the newly shown page for its data, and
 * each news of the points rewards refreshes the number on the tab bar.
 */
#pragma once

#include "modules/daily_pvp/rank/PanelDailyPvpLists.h"

class TabBar;

// Two tabs: what the ranks win, and what points bring.
class PanelDailyPvpAllPrizes : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void requestRankAwardRule();
    void requestMyPrizes();
    void addAwardParticle();
    void removeAwardParticle();
    void reset();

  private:
    bool showsRankings() const;
    void onTabbarChanged() { showsRankings() ? requestRankAwardRule() : requestMyPrizes(); }
    void updateAwardNum() { m_award.updateAwardNum(); }

    PanelDpRankings* m_PanelRankings = nullptr;
    PanelDpAllPrizesBonus* m_PanelAllPrizesBonus = nullptr;
    TabBar* m_TabBar10 = nullptr;
    AwardMark m_award;
};
