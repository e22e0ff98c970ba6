/*
 * Holds the state of the loading screen between those who load and the panel that draws it. The
 * loading code calls startLoading, then setLoadingPercent as often as it likes, and at last
 * endLoading. The panel reads percent and text by itself, so the setter can be called at any pace.
 */
#pragma once

#include <string>

#include "events/IEventDispatcher.h"
#include "modules/loading/SceneLoading.h"
#include "modules/scene/SceneMgr.h"

// The loading screen for everybody: start it, say how far things are, end it towards a scene. The bar follows by
// itself.
class LoadingMgr : public IEventDispatcher {
  public:
    // The marks of the start sequence, as fractions of the whole and in rising order. A target
    // below what the bar shows would pull it back, so a new mark must fit between its neighbours.
    static constexpr float LOADING_PERCENT_START_GAME = 0.0F;
    static constexpr float LOADING_PERCENT_START_LOADING_SERVER_LIST = 0.01F;
    static constexpr float LOADING_PERCENT_END_LOADING_SERVER_LIST = 0.09F;
    static constexpr float LOADING_PERCENT_START_LOADING_ADS = 0.10F;
    static constexpr float LOADING_PERCENT_END_LOADING_ADS = 0.19F;
    static constexpr float LOADING_PERCENT_START_LOADING_PATCH_LIST = 0.20F;
    static constexpr float LOADING_PERCENT_END_LOADING_PATCH_LIST = 0.29F;
    static constexpr float LOADING_PERCENT_START_LOADING_BASE_PATCH_FILES = 0.30F;
    static constexpr float LOADING_PERCENT_END_LOADING_BASE_PATCH_FILES = 0.49F;
    static constexpr float LOADING_PERCENT_START_PLATFORM_LOGIN = 0.50F;
    static constexpr float LOADING_PERCENT_END_PLATFORM_LOGIN = 0.69F;
    static constexpr float LOADING_PERCENT_START_LOGIN_SERVER_LOGIN = 0.70F;
    static constexpr float LOADING_PERCENT_END_LOGIN_SERVER_LOGIN = 0.79F;
    static constexpr float LOADING_PERCENT_START_GAME_SERVER_LOGIN = 0.80F;
    static constexpr float LOADING_PERCENT_END_GAME_SERVER_LOGIN = 0.89F;
    static constexpr float LOADING_PERCENT_RECEIVING_USER_INFO = 0.90F;
    static constexpr float LOADING_PERCENT_RECEIVED_USER_INFO = 0.94F;
    static constexpr float LOADING_PERCENT_RECEIVING_THEME_INFO = 0.95F;
    // The marks stop short of 1, because the bar takes 1 as the end of the loading.
    static constexpr float LOADING_PERCENT_RECEIVED_THEME_INFO = 0.99F;

    static LoadingMgr* getInstance();

    bool initialize();
    void terminiate() {}

    // Scenes are SceneMgr::SCENE_IDS, panels SceneLoading::LOADING_PANEL_TYPE.
    void startLoading(int destScene, int panelType);
    // Just stores both values; percent runs from 0 to 1.
    void setLoadingPercent(float percent, const std::string& text);
    // The bar runs to its end; half a second later the scene is there.
    void endLoading(int destScene, int panelType);

    bool isLoading() const;
    int getDestScreen() const { return m_destScene; }
    int getCurrLoadingPanel() const { return m_panelType; }
    float getLoadingPercent() const { return m_percent; }
    const std::string& getLoadingState() const { return m_state; }

  private:
    int m_destScene = SceneMgr::SCENE_LOADING;
    int m_panelType = SceneLoading::LOADING_PANEL_THEME;
    // Full from the beginning: a bar that starts before anybody has set a percent runs right
    // through.
    float m_percent = 1;
    std::string m_state;
    // Belongs to SceneMgr and is null until initialize.
    SceneLoading* m_scene = nullptr;
};
