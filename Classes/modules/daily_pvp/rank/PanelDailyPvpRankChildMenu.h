/*
 * Declares the tab menu and the event that carries the number of a clicked tab, while the award
 * mark is kept in an AwardMark to which the small methods pass their calls.
 */
#pragma once

#include <array>

#include "modules/daily_pvp/rank/AwardMark.h"

class TabButton;

struct DPRankChildMenuEvent : IEvent {
    inline static const std::string CLICK_CHILD_MENU = "CLICK_CHILD_MENU";
    explicit DPRankChildMenuEvent(int tab) : IEvent(CLICK_CHILD_MENU), tab(tab) {}
    int tab;
};

// The tabs that the main menu's button opens.
class PanelDailyPvpRankChildMenu : public Panel {
  public:
    enum TAB { TAB_ALL_PRIZES, TAB_TOP3, TAB_MY_HISTORY, TAB_TOURNAMENTS, NUM_TABS };

    using Panel::Panel;
    bool postAttachedFromXml() override;

    void setArrowShowState(bool allPrizes, bool top3, bool myHistory);  // towards the panel that is open
    void addAwardParticle() { m_award.addAwardParticle(); }
    void removeAwardParticle() { m_award.removeAwardParticle(); }
    void reset() { removeAwardParticle(); }

  private:
    void onTabBtnClicked(ButtonEvent& event);
    void updateAwardNum() { m_award.updateAwardNum(); }

    std::array<TabButton*, NUM_TABS> m_tabs{};
    // One shorter than m_tabs: indices 0 to 2 match the first three tabs, and the tournaments tab
    // has no arrow.
    std::array<IWindow*, TAB_TOURNAMENTS> m_arrows{};
    AwardMark m_award;
};
