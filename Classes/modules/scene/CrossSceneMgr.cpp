#include "modules/scene/CrossSceneMgr.h"

#include "custom_controls/PanelMaskParticle.h"
#include "modules/jackpot/PanelJackpot.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/meta_game/PanelMetagameInfo.h"
#include "modules/scene/SceneMgr.h"
#include "modules/top_bar/PanelInsurance.h"
#include "modules/top_bar/PanelLevelInfo.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "platform/LogUtil.h"
#include "ui/CoordinateUtil.h"
#include "utils/OnlyOne.h"

CrossSceneMgr* CrossSceneMgr::getInstance() { return onlyOne<CrossSceneMgr>(); }

bool CrossSceneMgr::initialize() {
    SceneMgr::getInstance()->registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this,
                                           &CrossSceneMgr::onSceneTransitionEnd);
    return true;
}

void CrossSceneMgr::terminate() {
    reset();
    // The others went with their scene.
    auto* bar = PanelTopPalette::getInstance();
    if (!bar->getParent()) delete bar;
}

bool CrossSceneMgr::reset() {
    m_sceneId = 0;
    return true;
}

void CrossSceneMgr::onSceneTransitionEnd(SceneMgrEvent& event) {
    LogUtil::getInstance()->debug("CrossSceneMgr::SCENE_TRANSITION_END");
    m_sceneId = event.sceneId;
    if (m_root == event.screen) return;
    if (m_root) takeWindows();
    m_root = event.screen;
    if (m_root) addWindows();
}

void CrossSceneMgr::takeWindows() {
    auto* bar = PanelTopPalette::getInstance();
    for (IWindow* window : std::initializer_list<IWindow*>{
             bar->getLevelInfoPanel(), bar->getInsurancePanel(), bar->getJackPotPanel(), bar->getJackpotBBSPanel(),
             bar->getMetaGameInfoPanel(), bar, PanelLobby::getInstance()->getPanelMaskParticle()}) {
        m_root->removeChild(window, false);
    }
}

void CrossSceneMgr::addWindows() {
    addTopBar();
    if (m_sceneId != SceneMgr::SCENE_GAME) return;
    auto* lobby = PanelLobby::getInstance();
    m_root->addChild(lobby->getPanelMaskParticle());
    lobby->setParticleMaskViewState(false);
    CoordinateUtil::centerWindow(lobby->getPanelMaskParticle());
}

// What slides out from under the bar lies below it.
void CrossSceneMgr::addTopBar() {
    auto* bar = PanelTopPalette::getInstance();
    const bool isLobby = m_sceneId == SceneMgr::SCENE_LOBBY;
    const bool isRoom = m_sceneId == SceneMgr::SCENE_GAME;
    if (isLobby) bar->initialize();
    if (!bar->isInited()) return;
    if (isLobby || isRoom || m_sceneId == SceneMgr::SCENE_MINI_GAME) {
        m_root->addChild(bar->getLevelInfoPanel());
        m_root->addChild(bar->getInsurancePanel());
        if (isRoom) m_root->addChild(bar->getJackpotBBSPanel());
        m_root->addChild(bar);
        if (isRoom) m_root->addChild(bar->getJackPotPanel());
        bar->showComponents(isRoom, isLobby || isRoom, isLobby, isLobby, isLobby || isRoom);
    }
    bar->closeLevelInfo(true);
    if (SceneMgr::getInstance()->getLastSceneId() != SceneMgr::SCENE_LOADING) {
        if (auto* insurance = bar->getInsurancePanel()) insurance->close();
        bar->detectionGrowingCoinsState();
    }
    if (auto* jackpot = bar->getJackPotPanel()) jackpot->switchedJackpotShowState(m_sceneId);
}
