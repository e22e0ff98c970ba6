#pragma once

#include <cstdint>

#include "events/IEventDispatcher.h"
#include "events/UiEvents.h"
#include "ui/TweenUtil.h"

class IWindow;

// A timed animation of a window. When the window dies it goes on without effect; when the action dies it leaves the
// action manager.
class IAction : public IEventDispatcher {
  public:
    enum ACTION_FLAG : uint32_t { ACTION_FLAG_PERSISTENT = 1 };  // survives ActionMgr::removeAllActions

    IAction(IWindow* target, uint32_t id);
    ~IAction() override;

    virtual void reset() = 0;
    virtual void update(float dt) = 0;
    virtual void internalAbort() {}

    bool start();
    void restart();
    bool stop();
    void abort();
    void systemUpdate(float dt) { update(dt); }
    void systemReset() { reset(); }

    uint32_t getId() const { return m_id; }
    IWindow* getTargetWindow() const { return m_target.get(); }
    bool isRunning() const { return m_running; }
    // The part of the last frame that a finished action did not need.
    void setConsumeLeftTime(float seconds) { m_leftTime = seconds; }
    float getConsumeLeftTime() const { return m_leftTime; }
    void setTweenType(TweenUtil::TWEEN_TYPE type) { m_tweenType = type; }
    TweenUtil::TWEEN_TYPE getTweenType() const { return m_tweenType; }
    void setEaseType(TweenUtil::EASE_TYPE type) { m_easeType = type; }
    TweenUtil::EASE_TYPE getEaseType() const { return m_easeType; }
    void setupTweenAndEase(TweenUtil::TWEEN_TYPE tween, TweenUtil::EASE_TYPE ease) {
        m_tweenType = tween;
        m_easeType = ease;
    }
    float tweenUpdate(float t) const { return TweenUtil::tween(t, m_tweenType, m_easeType); }
    bool setActionFlag(uint32_t bits, bool on);
    bool checkActionFlag(uint32_t bits) const { return (m_flags & bits) == bits; }

  private:
    friend class ActionMgr;

    LivePtr<IWindow> m_target;
    uint32_t m_id;
    bool m_running = false;
    bool m_managed = false;  // stands in the action manager's list
    float m_leftTime = 0;
    TweenUtil::TWEEN_TYPE m_tweenType = TweenUtil::TWEEN_TYPE_LINEAR;
    TweenUtil::EASE_TYPE m_easeType = TweenUtil::EASE_IN;
    uint32_t m_flags = 0;
};
