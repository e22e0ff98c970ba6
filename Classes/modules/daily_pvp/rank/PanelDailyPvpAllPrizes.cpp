/*
 * Joins the prizes by rank and the rewards for points under one tab bar, and passes requests,
 * sparks and resets on to the two inner panels. Its own mark only shows the number on the tab bar;
 * the sparks belong to the points panel, so they are lit only while that tab is chosen.
 */
#include "modules/daily_pvp/rank/PanelDailyPvpAllPrizes.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelDailyPvpAllPrizes, PanelParser>("PanelDailyPvpAllPrizes");

bool PanelDailyPvpAllPrizes::postAttachedFromXml() {
    bind(m_PanelRankings, "m_PanelRankings");
    bind(m_PanelAllPrizesBonus, "m_PanelAllPrizesBonus");
    if (bind(m_TabBar10, "m_TabBar10")) {
        // The first tab is chosen before the handler is registered, so this choice can't send a
        // request.
        m_TabBar10->setSelectedIndex(0);
        m_TabBar10->registerEvent(TabBarEvent::TAB_CHANGED, this, &PanelDailyPvpAllPrizes::onTabbarChanged);
    }
    m_award.bind(m_TabBar10, nullptr);
    HandlerDailyPvp::getInstance()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_INTEGRAL_AWARD_INFO, this,
                                                  &PanelDailyPvpAllPrizes::updateAwardNum);
    return true;
}

// Without a tab bar the rankings count as the chosen tab.
bool PanelDailyPvpAllPrizes::showsRankings() const { return !m_TabBar10 || m_TabBar10->getSelectedIndex() == 0; }

void PanelDailyPvpAllPrizes::requestRankAwardRule() {
    if (m_PanelRankings) m_PanelRankings->requestRankAwardRule();
}

void PanelDailyPvpAllPrizes::requestMyPrizes() {
    if (m_PanelAllPrizesBonus) m_PanelAllPrizesBonus->requestMyAllPrizes();
}

void PanelDailyPvpAllPrizes::addAwardParticle() {
    if (m_PanelAllPrizesBonus && !showsRankings()) m_PanelAllPrizesBonus->addAwardParticle();
}

void PanelDailyPvpAllPrizes::removeAwardParticle() {
    if (m_PanelAllPrizesBonus) m_PanelAllPrizesBonus->removeAwardParticle();
}

void PanelDailyPvpAllPrizes::reset() {
    if (m_PanelRankings) m_PanelRankings->reset();
    if (m_PanelAllPrizesBonus) m_PanelAllPrizesBonus->reset();
}
