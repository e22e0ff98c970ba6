/*
 * Keeps the tab bar and the current page in step, and fetches the match history when it is needed.
 * Taps and outside calls both end in setPageIndex. Each arrival in the lobby goes back to the
 * rooms.
 */
#include "modules/pvp/entrance/PanelPvpMain.h"

#include "modules/pvp/entrance/PanelPvpHistory.h"
#include "modules/pvp/entrance/PanelPvpPlayNow.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/scene/SceneMgr.h"
#include "platform/LogUtil.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelPvpMain, PanelParser>("PanelPvpMain");

bool PanelPvpMain::postAttachedFromXml() {
    bind(m_Panel_PlayNow, "m_Panel_PlayNow");
    bind(m_Panel_History, "m_Panel_History");
    if (bind(m_TabBar, "m_TabBar"))
        m_TabBar->registerEvent(TabBarEvent::TAB_CHANGED, this, &PanelPvpMain::onTabChanged);
    SceneMgr::getInstance()->registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this,
                                           &PanelPvpMain::onSceneTransitionEnd);
    setPageIndex(PAGE_PLAY_NOW);
    return true;
}

// Takes a plain int because the tab bar reports one. Any value but the two pages is ignored, and
// the current page stays.
void PanelPvpMain::setPageIndex(int page) {
    if (page != PAGE_PLAY_NOW && page != PAGE_HISTORY) return;
    m_page = static_cast<PAGE_INDEX>(page);
    if (m_TabBar) m_TabBar->setShowPageFromIndex(page);
}

void PanelPvpMain::onTabChanged() {
    // The tab bar needs no check here, as this handler is registered only once it has been bound.
    setPageIndex(m_TabBar->getSelectedIndex());
    auto* pvp = HandlerPvp::getInstance();
    // The history is asked for only if a match has ended since or it is otherwise marked invalid.
    // The answer goes to PanelPvpHistory by event.
    if (m_page == PAGE_HISTORY && pvp->isHistoryInvalidate()) pvp->requestPvpHistory();
}

void PanelPvpMain::onSceneTransitionEnd(SceneMgrEvent& event) {
    if (event.sceneId != SceneMgr::SCENE_LOBBY) return;
    LogUtil::getInstance()->debug("PanelPvpMain::SCENE_TRANSITION_END");
    setPageIndex(PAGE_PLAY_NOW);
}
