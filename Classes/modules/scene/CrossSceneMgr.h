#pragma once

#include "events/IEventDispatcher.h"

class IWindow;
class SceneMgrEvent;

// Some windows are there once and are seen in several scenes. When the scene changes, they move.
class CrossSceneMgr : public IEventDispatcher {
  public:
    static CrossSceneMgr* getInstance();

    bool initialize();
    void terminate() { reset(); }
    bool reset();

  private:
    void onSceneTransitionEnd(SceneMgrEvent& event);
    void takeWindows();
    void addWindows();

    IWindow* m_root = nullptr;
    int m_sceneId = 0;
};
