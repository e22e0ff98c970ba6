/*
 * Switches the PvP page of the lobby between the main panel and the record panel. Events of the
 * two children and the end of a scene change set the view state, and updateUi derives the
 * visibility of both from it, so that they are not shown together.
 */
#include "modules/pvp/entrance/PanelPvpEntrance.h"

#include "modules/pvp/entrance/PanelPvpMain.h"
#include "modules/pvp/entrance/PanelPvpRecord.h"
#include "modules/scene/SceneMgr.h"
#include "platform/LogUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiParser.h"

static const bool registered = registerWindow<PanelPvpEntrance, PanelParser>("PanelPvpEntrance");

bool PanelPvpEntrance::initUi() {
    // Comes first because the children bound below are created from this layout. If it fails,
    // nothing has been registered yet.
    if (!UiParser::getInstance()->attachFromFile("ui/huds/1280x720/PanelPvpEntrance.xml", this)) return false;
    if (bind(m_Panel_PvpRecord, "m_Panel_PvpRecord")) {
        m_Panel_PvpRecord->registerEvent(PvPUiEvent::RECORD_CLOSE, this, &PanelPvpEntrance::onRecordClose);
    }
    if (bind(m_Panel_Main, "m_Panel_Main")) {
        m_Panel_Main->registerEvent(PvPUiEvent::RECORD_OPEN, this, &PanelPvpEntrance::onRecordOpen);
    }
    SceneMgr::getInstance()->registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this,
                                           &PanelPvpEntrance::onSceneTransitionEnd);
    updateUi();
    return true;
}

// Resets only the tab inside the main panel; the choice between main and record view is left to
// setViewState.
void PanelPvpEntrance::resetPage() {
    if (m_Panel_Main) m_Panel_Main->setPageIndex(PanelPvpMain::PAGE_PLAY_NOW);
}

void PanelPvpEntrance::setViewState(VIEW_STATE state) {
    m_viewState = state;
    updateUi();
}

void PanelPvpEntrance::updateUi() {
    showIfPresent(m_Panel_Main, m_viewState == VIEW_MAIN);
    showIfPresent(m_Panel_PvpRecord, m_viewState == VIEW_RECORD);
}

// Does not look at the scene: after any change the page is back at its main view, even if a record
// was open.
void PanelPvpEntrance::onSceneTransitionEnd() {
    LogUtil::getInstance()->debug("PanelPvpEntrance::SCENE_TRANSITION_END");
    setViewState(VIEW_MAIN);
}
