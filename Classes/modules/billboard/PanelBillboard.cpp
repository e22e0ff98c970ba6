/*
 * Shows the ranking challenges as a modal window with one content for experience and one for
 * coins. Opening the window and changing the main tab both end in showBillboardInfo, which makes
 * the content of that tab request its ranking. The answer goes straight to the content, so this
 * class handles no lists. The chosen tab stays in m_mainTab after closing, and the next show asks
 * anew for the same one.
 */
#include "modules/billboard/PanelBillboard.h"

#include "modules/billboard/PanelBillboardContent.h"
#include "ui/controls/TabBar.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

PanelBillboard* PanelBillboard::getInstance() { return onlyOne<PanelBillboard>(); }

PanelBillboard::PanelBillboard() { UiParser::getInstance()->attachFromFile("ui/huds/1280x720/billboard.xml", this); }

bool PanelBillboard::postAttachedFromXml() {
    if (bind(m_contents[RANKING_EXP], "m_PanelCont/m_PaneleExpGained")) {
        // This also subscribes the content to the list updates of its kind; without it the content
        // would ask for rankings and never hear of the answers.
        m_contents[RANKING_EXP]->setRankingType(RANKING_EXP);
    }
    if (bind(m_contents[RANKING_COINS], "m_PanelCont/m_PanelCoinsWinning")) {
        m_contents[RANKING_COINS]->setRankingType(RANKING_COINS);
    }
    if (bind(m_TabBarMain, "m_PanelCont/m_TabBarMain")) {
        m_TabBarMain->registerEvent(TabBarEvent::TAB_CHANGED, this, &PanelBillboard::onMainTabChanged);
    }
    bind(m_BtnClose, "m_BtnClose");
    onClick(m_BtnClose, &PanelBillboard::close);
    HandlerTournament::getInstance()->registerEvent(HandlerTournamentEvent::REET_GAME_STATE, this,
                                                    &PanelBillboard::stopSpinners);
    return SoundPanel::postAttachedFromXml();
}

void PanelBillboard::show() {
    UiSystem::getInstance()->showModalWindow(this);
    showBillboardInfo(m_mainTab);
}

void PanelBillboard::close() {
    stopSpinners();
    UiSystem::getInstance()->closeModalWindow(this);
}

void PanelBillboard::showBillboardInfo(int mainTab) {
    // The tab number indexes an array of two, so anything but 0 and 1 has to stop here.
    if (mainTab != RANKING_EXP && mainTab != RANKING_COINS) return;
    if (m_contents[mainTab]) m_contents[mainTab]->showChildBillboard(static_cast<RANKING_KIND>(mainTab));
}

bool PanelBillboard::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    close();
    return true;
}

void PanelBillboard::onMainTabChanged() {
    m_mainTab = m_TabBarMain->getSelectedIndex();
    showBillboardInfo(m_mainTab);
}

void PanelBillboard::stopSpinners() {
    // Both contents, not just the one on show: changing the main tab leaves the spinner of the
    // other one running.
    for (auto* content : m_contents) {
        if (content) content->removeLoadingAct();
    }
}
