#include "modules/loading/SceneLoading.h"

#include "modules/loading/PanelLoading.h"
#include "modules/loading/PanelLoading2.h"
#include "platform/LogUtil.h"
#include "ui/UiParser.h"

bool SceneLoading::initialize() {
    auto* parser = UiParser::getInstance();
    m_panels[LOADING_PANEL_START] = new PanelLoading(this);
    m_panels[LOADING_PANEL_THEME] = new PanelLoading2(this);
    if (!parser->attachFromFile(PanelLoading::LAYOUT, m_panels[LOADING_PANEL_START]) ||
        !parser->attachFromFile(PanelLoading2::LAYOUT, m_panels[LOADING_PANEL_THEME])) {
        return false;
    }
    for (PanelLoadingBase* panel : m_panels) {
        panel->registerEvent(PanelLoadingEvent::LOADING_COMPLETE, this, &SceneLoading::onLoadingComplete);
    }
    showPanel(m_panelType);
    return true;
}

PanelLoadingBase* SceneLoading::getPanel(int panelType) const {
    return panelType >= 0 && panelType < NUM_LOADING_PANELS ? m_panels[panelType] : nullptr;
}

void SceneLoading::showPanel(int panelType) {
    m_panelType = panelType;
    for (PanelLoadingBase* panel : m_panels) {
        const bool shown = panel == getPanel(panelType);
        panel->setVisible(shown);
        // The end of a loading that nobody sees must not switch the scene.
        if (!shown) panel->cancelLoading();
    }
}

// A match may end while its room loads. The player is in the lobby then, and stays there.
void SceneLoading::onExitScreen() {
    for (PanelLoadingBase* panel : m_panels) panel->cancelLoading();
}

void SceneLoading::startLoading(int panelType, int destScene) {
    m_destScene = destScene;
    showPanel(panelType);
    if (PanelLoadingBase* panel = getPanel(panelType)) panel->startLoading(destScene);
}

void SceneLoading::endLoading(int destScene) {
    if (PanelLoadingBase* panel = getPanel(m_panelType)) panel->endLoading(destScene, false);
}

void SceneLoading::setSpeedUp(float speedUp) {
    if (PanelLoadingBase* panel = getPanel(m_panelType)) panel->setSpeedUp(speedUp);
}

void SceneLoading::onLoadingComplete(PanelLoadingEvent&) {
    LogUtil::getInstance()->debug("SceneLoading::onLoadingComplete switchScreenTo %d", m_destScene);
    auto* scenes = SceneMgr::getInstance();
    // Nobody stays here before a full bar because a room could not be opened.
    if (!scenes->switchSceneTo(m_destScene) && scenes->getCurrSceneId() == SceneMgr::SCENE_LOADING &&
        m_destScene != SceneMgr::SCENE_LOADING) {
        scenes->switchSceneTo(SceneMgr::SCENE_LOBBY);
    }
}
