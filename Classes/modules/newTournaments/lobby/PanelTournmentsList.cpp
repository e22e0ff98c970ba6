/*
 * Runs the window that holds the list of rounds and the history. show() loads the layout at its
 * first call, opens on the rounds and starts a timer that asks for the list again while the window
 * is up. close() ends both, and also serves the back key and a reset of the tournaments.
 */
#include "modules/newTournaments/lobby/PanelTournmentsList.h"

#include <utility>

#include "modules/newTournaments/lobby/PanelTouranmentsThemeList.h"
#include "modules/newTournaments/lobby/PanelTournmentsHistory.h"
#include "ui/controls/TabBar.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

PanelTournmentsList* PanelTournmentsList::getInstance() { return onlyOne<PanelTournmentsList>(); }

bool PanelTournmentsList::initialize() {
    // A failed load leaves the flag false, so the next call tries again.
    if (!m_isInited) m_isInited = UiParser::getInstance()->attachFromFile("ui/huds/1280x720/tournmentsList.xml", this);
    return m_isInited;
}

bool PanelTournmentsList::postAttachedFromXml() {
    if (bind(m_TabBar, "m_TabBar")) {
        m_TabBar->registerEvent(TabBarEvent::TAB_CHANGED, this, &PanelTournmentsList::onTabChanged);
    }
    bind(m_BtnClose, "m_BtnClose");
    bind(m_PanelTouranments, "m_PanelTouranments");
    bind(m_PanelHistory, "m_PanelHistory");
    bind(m_PanelInfo, "m_PanelInfo");
    onClick(m_BtnClose, &PanelTournmentsList::close);
    HandlerNewTournaments::getInstance()->registerEvent(HandlerNewTournamentsEvent::TOURNAMENTS_RESET, this,
                                                        &PanelTournmentsList::close);
    return SoundPanel::postAttachedFromXml();
}

void PanelTournmentsList::show() {
    constexpr float REFRESH_SECONDS = 30;
    if (!initialize()) return;
    if (m_TabBar) m_TabBar->setSelectedIndex(TAB_ROUNDS);
    if (m_PanelTouranments) {
        m_PanelTouranments->requestList();
        m_PanelTouranments->resetUI();
    }
    UiSystem::getInstance()->showStickyModalWindow(this);
    // A second show() while the window is open must not start a second timer, whose id would
    // overwrite the first.
    if (m_requestTimer != 0) return;
    m_requestTimer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &PanelTournmentsList::onRequestTimer,
                                                                           REFRESH_SECONDS);
}

void PanelTournmentsList::close() {
    // A reset can call this while the window is not on the screen.
    if (getParent()) UiSystem::getInstance()->closeStickyModalWindow(this);
    // The id goes back to 0, by which the next show() knows that it has to schedule again.
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_requestTimer, 0));
}

bool PanelTournmentsList::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    close();
    return true;
}

void PanelTournmentsList::onTabChanged() {
    if (m_TabBar->getSelectedIndex() == TAB_HISTORY && m_PanelHistory) m_PanelHistory->requestMyHistInfo();
}

void PanelTournmentsList::onRequestTimer(const TimerDispatcher::TIMER_INFO*) {
    if (m_PanelTouranments) m_PanelTouranments->requestList();
}
