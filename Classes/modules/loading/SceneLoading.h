#pragma once

#include "modules/loading/PanelLoadingBase.h"
#include "ui/IScreen.h"

// What the player sees while the game starts, logs in or fetches a theme.
class SceneLoading : public IScreen {
  public:
    enum LOADING_PANEL_TYPE {
        LOADING_PANEL_START = 0,  // PanelLoading
        LOADING_PANEL_THEME = 1,  // PanelLoading2
        NUM_LOADING_PANELS,
    };

    bool initialize() override;
    void terminate() override {}
    void onExitScreen() override;

    void showPanel(int panelType);
    void startLoading(int panelType, int destScene);
    void endLoading(int destScene);
    void setSpeedUp(float speedUp);
    PanelLoadingBase* getPanel(int panelType) const;

  private:
    void onLoadingComplete(PanelLoadingEvent& event);

    PanelLoadingBase* m_panels[NUM_LOADING_PANELS] = {};
    int m_panelType = LOADING_PANEL_THEME;
    int m_destScene = SceneMgr::SCENE_LOADING;
};
