#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "events/IEventDispatcher.h"
#include "ui/IScreen.h"

class SceneMgrEvent : public IEvent {
  public:
    inline static const std::string SCENE_TRANSITION_BEGIN = "SCENE_TRANSITION_BEGIN";  // never raised
    inline static const std::string SCENE_TRANSITION_END = "SCENE_TRANSITION_END";      // another scene is visible

    SceneMgrEvent(const std::string& id, IScreen* screen, int sceneId) : IEvent(id), screen(screen), sceneId(sceneId) {}

    IScreen* screen;
    int sceneId;
};

// The scenes are screens. One is the main scene; sub-scenes, as the shop, are shown instead of it for a while.
class SceneMgr : public IEventDispatcher {
  public:
    enum SCENE_IDS : int {
        SCENE_NONE = 0,
        SCENE_LOADING = 1,
        SCENE_LOBBY = 2,
        SCENE_GAME = 3,
        SCENE_MINI_GAME = 4,
        SCENE_MALL = 5,
        SCENE_META_GAME = 6,
        SCENE_DSA = 7,
        SCENE_DAILY_PVP_BONUS = 8,
        SCENE_VIKING = 9,
        SCENE_FORT_KNOX = 10,
        SCENE_MLP_BONUS = 11,
        SCENE_AGE_OF_STEAM = 12,
        SCENE_AGE_OF_STEAM_MINI_GAME = 13,
        SCENE_NEW_MEOWING = 14,
        SCENE_NEW_MEOWING_MINI_GAME = 15,
        SCENE_ZEUS = 16,
        SCENE_ZEUS_MINI_GAME = 17,
    };
    enum SWITCH_MODE { SWITCH_MODE_NORMAL = 1 };
    using SCENE_FACTORY = std::function<IScreen*(int sceneId)>;  // null when there is no such scene

    static SceneMgr* getInstance();

    void setSceneFactory(SCENE_FACTORY factory) { m_factory = std::move(factory); }
    bool initialize();
    void terminate();

    // Made on first use, kept for the life of the process. Null when there is none, or when it doesn't start.
    IScreen* getScene(int sceneId);
    IScreen* getCurrScene() { return getScene(m_currentSceneId); }
    int getCurrSceneId() const { return m_currentSceneId; }
    int getLastSceneId() const { return m_lastSceneId; }
    int getCurrentSubSceneId() const { return m_subScenes.empty() ? 0 : m_subScenes.back(); }

    // False, and everything stays as it is, when it is the main scene already or cannot be made.
    bool switchSceneTo(int sceneId, int mode = SWITCH_MODE_NORMAL);
    void pushSubScene(int sceneId);
    void popSubScene(int sceneId);  // and every one above it
    void popSubScene();

    // Effects play above the main scene alone.
    void updateParticleScreen();

  private:
    IScreen* getTopScene() const;
    void exitTopSubScene();
    void showTopScene();
    void announce(IScreen* screen, int sceneId);

    SCENE_FACTORY m_factory;
    int m_lastSceneId = 0;
    int m_currentSceneId = 0;
    std::map<int, std::unique_ptr<IScreen>> m_scenes;
    std::vector<int> m_subScenes;
};
