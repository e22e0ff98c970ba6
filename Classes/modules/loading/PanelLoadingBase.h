#pragma once

#include <string>

#include "modules/scene/SceneMgr.h"
#include "ui/IWindow.h"

class PanelLoadingEvent : public IEvent {
  public:
    inline static const std::string LOADING_COMPLETE = "LOADING_COMPLETE";
    using IEvent::IEvent;
};

// A progress bar that runs towards the target of the LoadingMgr, and tells half a second after it was full.
class PanelLoadingBase : public Panel {
  public:
    static constexpr float LOADING_SPEED = 0.3F;  // of the whole, in a second

    using Panel::Panel;

    virtual bool startLoading(int destScene);  // false when it runs already
    virtual void endLoading(int destScene, bool stop);
    virtual void setSpeedUp(float speedUp) { m_speedUp = speedUp; }
    virtual void updatePercent(float target, float elapsed, const std::string& text) = 0;

    // Nobody will be told.
    void cancelLoading();
    bool isUpdating() const;

  protected:
    // The fraction to show now. When it is full the end begins.
    float advance(float target, float elapsed);
    virtual void onLoadingEnd() {}

  private:
    void stopUpdate();
    void cancelEnd();
    void notifyLoadingComplete();
    void onUpdate(SystemEvent& event);
    void onRested(SystemEvent& event);
    void onNotify(SystemEvent& event);

    int m_destScene = SceneMgr::SCENE_LOBBY;
    float m_speedUp = 1;
    float m_displayed = 0;
};
