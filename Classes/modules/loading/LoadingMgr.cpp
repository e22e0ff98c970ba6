/*
 * Switches to the loading scene and keeps the target that its progress bar runs to. Progress is
 * stored here and not pushed; the panels fetch it at each of their updates.
 */
#include "modules/loading/LoadingMgr.h"

#include "utils/OnlyOne.h"

LoadingMgr* LoadingMgr::getInstance() { return onlyOne<LoadingMgr>(); }

bool LoadingMgr::initialize() {
    // startLoading and endLoading use this pointer unchecked, so initialize has to succeed before
    // them.
    m_scene = static_cast<SceneLoading*>(SceneMgr::getInstance()->getScene(SceneMgr::SCENE_LOADING));
    return m_scene != nullptr;
}

void LoadingMgr::startLoading(int destScene, int panelType) {
    m_destScene = destScene;
    m_panelType = panelType;
    SceneMgr::getInstance()->switchSceneTo(SceneMgr::SCENE_LOADING);
    m_scene->startLoading(panelType, destScene);
}

void LoadingMgr::setLoadingPercent(float percent, const std::string& text) {
    m_percent = percent;
    m_state = text;
}

void LoadingMgr::endLoading(int destScene, int panelType) {
    constexpr float HURRY = 5;
    m_destScene = destScene;
    m_panelType = panelType;
    m_scene->startLoading(panelType, destScene);
    m_scene->setSpeedUp(HURRY);
    // A target of 1 is what lets the bar fill up and finish.
    m_percent = 1;
}

bool LoadingMgr::isLoading() const { return SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOADING; }
