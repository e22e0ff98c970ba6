#include "modules/scene/CrossSceneMgr.h"

#include "custom_controls/PanelMaskParticle.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/scene/SceneMgr.h"
#include "platform/LogUtil.h"
#include "ui/CoordinateUtil.h"
#include "utils/OnlyOne.h"

CrossSceneMgr* CrossSceneMgr::getInstance() { return onlyOne<CrossSceneMgr>(); }

bool CrossSceneMgr::initialize() {
    SceneMgr::getInstance()->registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this,
                                           &CrossSceneMgr::onSceneTransitionEnd);
    return true;
}

bool CrossSceneMgr::reset() {
    m_sceneId = 0;
    return true;
}

void CrossSceneMgr::onSceneTransitionEnd(SceneMgrEvent& event) {
    LogUtil::getInstance()->debug("CrossSceneMgr::SCENE_TRANSITION_END");
    m_sceneId = event.sceneId;
    if (event.screen == m_root) return;
    if (m_root) takeWindows();
    m_root = event.screen;
    if (m_root) addWindows();
}

void CrossSceneMgr::takeWindows() { m_root->removeChild(PanelLobby::getInstance()->getPanelMaskParticle(), false); }

void CrossSceneMgr::addWindows() {
    if (m_sceneId != SceneMgr::SCENE_GAME) return;
    auto* lobby = PanelLobby::getInstance();
    m_root->addChild(lobby->getPanelMaskParticle());
    lobby->setParticleMaskViewState(false);
    CoordinateUtil::centerWindow(lobby->getPanelMaskParticle());
}
