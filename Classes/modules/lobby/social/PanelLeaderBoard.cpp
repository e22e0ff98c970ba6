/*
 * Shows the leaderboard window with its two tabs. Opening it, changing the tab and closing it all
 * end in showPage, which shows the page of the given tab and hides the other.
 */
#include "modules/lobby/social/PanelLeaderBoard.h"

#include "modules/lobby/social/LeaderBoardPages.h"
#include "ui/controls/TabBar.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"

static const bool registered = registerWindow<PanelLeaderBoard, PanelParser>("PanelLeaderBoard");

bool PanelLeaderBoard::postAttachedFromXml() {
    bind(m_PanelCoins, "m_PanelCont/m_PanelCoins");
    bind(m_PanelLevel, "m_PanelCont/m_PanelLevel");
    Button* closeButton = nullptr;
    bind(closeButton, "m_PanelCont/m_CloseBtn");
    onClick(closeButton, &PanelLeaderBoard::close);
    if (!bind(m_TabBar, "m_PanelCont/m_TabBar")) return true;
    // The tab is chosen before the listener is registered, so this choice opens no page and sends
    // no request.
    m_TabBar->setSelectedIndex(TAB_COINS);
    m_TabBar->registerEvent(TabBarEvent::TAB_CHANGED, this, &PanelLeaderBoard::onTabChanged);
    return true;
}

void PanelLeaderBoard::show() {
    UiSystem::getInstance()->showModalWindow(this);
    onTabChanged();
}

void PanelLeaderBoard::close() {
    // NO_TAB matches neither page, so both are hidden.
    showPage(NO_TAB);
    UiSystem::getInstance()->closeModalWindow(this);
}

bool PanelLeaderBoard::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    close();
    return true;
}

// Without a tab bar the coins page is shown.
void PanelLeaderBoard::onTabChanged() { showPage(m_TabBar ? m_TabBar->getSelectedIndex() : TAB_COINS); }

void PanelLeaderBoard::showPage(int tab) {
    if (m_PanelCoins) tab == TAB_COINS ? m_PanelCoins->showCoinsLeaderBorad() : m_PanelCoins->hidCoinsLeaderBorad();
    if (m_PanelLevel) tab == TAB_LEVEL ? m_PanelLevel->showLevelLeaderBorad() : m_PanelLevel->hidLevelLeaderBorad();
}
