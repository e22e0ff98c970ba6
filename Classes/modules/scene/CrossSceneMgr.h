#pragma once

#include "ui/IWindow.h"

class SceneMgrEvent;

// Some windows are there once and are seen in several scenes. When the scene changes, they move.
class CrossSceneMgr : public IEventDispatcher {
  public:
    static CrossSceneMgr* getInstance();

    bool initialize();
    void terminate();
    bool reset();

  private:
    void onSceneTransitionEnd(SceneMgrEvent& event);
    void takeWindows();
    void addWindows();
    void addTopBar();

    LivePtr<IWindow> m_root;
    int m_sceneId = 0;
};
