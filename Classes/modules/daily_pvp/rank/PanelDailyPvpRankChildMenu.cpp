/*
 * Turns presses on the four tabs into one event that carries the tab's number, and shows which tab
 * is open. It opens nothing itself: PanelDailyPvpRank takes the event, decides which panel to show
 * and reports back through setArrowShowState(). The badge and the sparks both sit on the prizes
 * tab, as that way leads to the rewards.
 */
#include "modules/daily_pvp/rank/PanelDailyPvpRankChildMenu.h"

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelDailyPvpRankChildMenu, PanelParser>("PanelDailyPvpRankChildMenu");

bool PanelDailyPvpRankChildMenu::postAttachedFromXml() {
    bind(m_tabs[TAB_ALL_PRIZES], "m_TabBtnAllPrizes");
    bind(m_tabs[TAB_TOP3], "m_TabBtnTop3");
    bind(m_tabs[TAB_MY_HISTORY], "m_TabBtnMyHis");
    bind(m_tabs[TAB_TOURNAMENTS], "m_TabBtnTournaments");
    bind(m_arrows[TAB_ALL_PRIZES], "m_TabBtnAllPrizes/m_PicAllPrizesArrows");
    bind(m_arrows[TAB_TOP3], "m_TabBtnTop3/m_pPicTop3Arrows");
    bind(m_arrows[TAB_MY_HISTORY], "m_TabBtnMyHis/m_PicMyHisArrows");
    for (int tab = 0; tab < NUM_TABS; ++tab) {
        // The tab's number travels with its button, so that one click handler serves them all.
        if (m_tabs[tab]) m_tabs[tab]->setCustomData(tab);
        onClick(m_tabs[tab], &PanelDailyPvpRankChildMenu::onTabBtnClicked);
    }
    m_award.bind(m_tabs[TAB_ALL_PRIZES], m_tabs[TAB_ALL_PRIZES]);
    HandlerDailyPvp::getInstance()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_INTEGRAL_AWARD_INFO, this,
                                                  &PanelDailyPvpRankChildMenu::updateAwardNum);
    return true;
}

void PanelDailyPvpRankChildMenu::onTabBtnClicked(ButtonEvent& event) {
    dispatchEvent(DPRankChildMenuEvent(static_cast<IWindow*>(event.getEventDispatcher())->getCustomData()));
}

// A tab is checked for as long as its panel is open.
void PanelDailyPvpRankChildMenu::setArrowShowState(bool allPrizes, bool top3, bool myHistory) {
    // In the order of the tab numbers. The tournaments tab is never checked, as it asks a question
    // instead of opening a panel.
    const bool isOpen[NUM_TABS] = {allPrizes, top3, myHistory, false};
    for (size_t tab = 0; tab < m_tabs.size(); ++tab) {
        if (m_tabs[tab]) m_tabs[tab]->setCheckState(isOpen[tab]);
        // No arrow is bound for the tournaments tab, so the index is checked before m_arrows is
        // read.
        if (tab < m_arrows.size()) showIfPresent(m_arrows[tab], isOpen[tab]);
    }
}
