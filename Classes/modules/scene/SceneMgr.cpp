/*
 * Keeps one main scene and a stack of sub-scenes above it, makes scenes on demand and tells
 * listeners which screen is visible. switchSceneTo() clears the stack and replaces the main scene;
 * pushing and popping change only the stack, and the main scene stays entered beneath it. The ids
 * are updated before announce(), so that listeners such as CrossSceneMgr can read them.
 */
#include "modules/scene/SceneMgr.h"

#include <algorithm>

#include "platform/LogUtil.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

SceneMgr* SceneMgr::getInstance() { return onlyOne<SceneMgr>(); }

bool SceneMgr::initialize() {
    m_currentSceneId = SCENE_NONE;
    return true;
}

void SceneMgr::terminate() {
    // The UI gives up the current screen before m_scenes.clear() destroys it.
    UiSystem::getInstance()->setCurrentScreen(nullptr);
    m_subScenes.clear();
    m_scenes.clear();
    m_currentSceneId = m_lastSceneId = SCENE_NONE;
}

IScreen* SceneMgr::getScene(int sceneId) {
    const auto found = m_scenes.find(sceneId);
    if (found != m_scenes.end()) return found->second.get();
    std::unique_ptr<IScreen> scene(m_factory ? m_factory(sceneId) : nullptr);
    if (!scene) return nullptr;
    scene->setScreenId(sceneId);
    // A scene that fails to start is terminated, freed and not stored, so the next call tries
    // again.
    if (!scene->initialize()) {
        scene->terminate();
        return nullptr;
    }
    return (m_scenes[sceneId] = std::move(scene)).get();
}

bool SceneMgr::switchSceneTo(int sceneId, int /*mode*/) {
    LogUtil::getInstance()->debug("switch to the screen %d", sceneId);
    if (sceneId == m_currentSceneId) return false;
    // Fetched before anything is left, so that a scene that can't be made leaves the current one
    // and its sub-scenes untouched.
    IScreen* scene = getScene(sceneId);
    if (!scene) {
        LogUtil::getInstance()->error("there is no screen %d", sceneId);
        return false;
    }
    while (!m_subScenes.empty()) exitTopSubScene();
    // The stack is empty by now, so this is the main scene.
    if (IScreen* old = getTopScene()) {
        old->onExitScreen();
        LogUtil::getInstance()->debug("pSceneCur->onExitScreen succ");
    }
    UiSystem::getInstance()->setCurrentScreen(nullptr);
    UiSystem::getInstance()->setCurrentScreen(scene);
    scene->onEnterScreen();
    m_lastSceneId = m_currentSceneId;
    m_currentSceneId = sceneId;
    LogUtil::getInstance()->debug("updateParticleScreen start");
    updateParticleScreen();
    LogUtil::getInstance()->debug("updateParticleScreen end");
    announce(scene, sceneId);
    return true;
}

void SceneMgr::pushSubScene(int sceneId) {
    // Keeps a scene from being entered a second time while it is still entered.
    if (sceneId == m_currentSceneId || std::count(m_subScenes.begin(), m_subScenes.end(), sceneId)) return;
    IScreen* scene = getScene(sceneId);
    if (!scene) return;
    m_subScenes.push_back(sceneId);
    UiSystem::getInstance()->setCurrentScreen(scene);
    scene->onEnterScreen();
    updateParticleScreen();
    announce(scene, sceneId);
}

void SceneMgr::popSubScene(int sceneId) {
    const auto found = std::find(m_subScenes.begin(), m_subScenes.end(), sceneId);
    if (found == m_subScenes.end()) return;
    // With 5, 6 and 7 on the stack, popping 6 gives left = 1: first 7 exits, then 6, and 5 is
    // shown again.
    const auto left = static_cast<size_t>(found - m_subScenes.begin());
    while (m_subScenes.size() > left) exitTopSubScene();
    showTopScene();
}

void SceneMgr::popSubScene() {
    if (!m_subScenes.empty()) popSubScene(m_subScenes.back());
}

void SceneMgr::updateParticleScreen() { UiSystem::getInstance()->getParticleLayer()->setVisible(m_subScenes.empty()); }

IScreen* SceneMgr::getTopScene() const {
    const auto found = m_scenes.find(m_subScenes.empty() ? m_currentSceneId : m_subScenes.back());
    return found == m_scenes.end() ? nullptr : found->second.get();
}

void SceneMgr::exitTopSubScene() {
    // Fetched before pop_back(), after which getTopScene() would give the scene below.
    IScreen* scene = getTopScene();
    m_subScenes.pop_back();
    if (scene) scene->onExitScreen();
}

// It stayed entered beneath the sub-scene.
void SceneMgr::showTopScene() {
    IScreen* scene = getTopScene();
    UiSystem::getInstance()->setCurrentScreen(scene);
    updateParticleScreen();
    if (scene) announce(scene, scene->getScreenId());
}

void SceneMgr::announce(IScreen* screen, int sceneId) {
    dispatchEvent(SceneMgrEvent(SceneMgrEvent::SCENE_TRANSITION_END, screen, sceneId));
}
