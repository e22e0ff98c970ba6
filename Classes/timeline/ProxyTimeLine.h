#pragma once

#include <functional>

#include "timeline/TimeLine.h"

// A timeline whose steps call member functions of its owner: the base of the game's sequences. An owner that is gone is
// not called.
class ProxyTimeLine : public TimeLine {
  public:
    using STEP = std::function<void(TimeLineEvent&)>;
    using UPDATE = std::function<bool(float dt)>;

    explicit ProxyTimeLine(const std::string& name, IEventDispatcher* proxy = nullptr);

    void setProxy(IEventDispatcher* proxy) { m_proxy = proxy; }

    // As in setOnStartFun(&PanelLobby::onEntered), a method of the proxy that takes a TimeLineEvent&. A null drops it.
    template <class Owner>
    using StepMethod = void (Owner::*)(TimeLineEvent&);
    template <class Owner>
    using UpdateMethod = bool (Owner::*)(float);

    template <class Owner>
    void setOnBeginFun(StepMethod<Owner> method) {
        m_onBegin = step(method);
    }
    template <class Owner>
    void setOnStartFun(StepMethod<Owner> method) {
        m_onStart = step(method);
    }
    template <class Owner>
    void setOnInternalUpdateFun(UpdateMethod<Owner> method) {
        m_onInternalUpdate = update(method);
    }
    template <class Owner>
    void setOnInternalStop(StepMethod<Owner> method) {
        m_onInternalStop = step(method);
    }
    template <class Owner>
    void setOnInternalAbort(StepMethod<Owner> method) {
        m_onInternalAbort = step(method);
    }
    template <class Owner>
    void setOnPostUpdate(UpdateMethod<Owner> method) {
        m_onPostUpdate = update(method);
    }
    template <class Owner>
    void setOnAbort(StepMethod<Owner> method) {
        m_onAbort = step(method);
    }
    template <class Owner>
    void setOnStop(StepMethod<Owner> method) {
        m_onStop = step(method);
    }
    template <class Owner>
    void setOnRepeat(StepMethod<Owner> method) {
        m_onRepeat = step(method);
    }
    template <class Owner>
    void setOnSkipStart(StepMethod<Owner> method) {
        m_onSkipStart = step(method);
    }
    template <class Owner>
    void setOnSkipBegin(StepMethod<Owner> method) {
        m_onSkipBegin = step(method);
    }
    template <class Owner>
    void setOnEnd(StepMethod<Owner> method) {
        m_onEnd = step(method);
    }
    template <class Owner>
    void setOnPause(StepMethod<Owner> method) {
        m_onPause = step(method);
    }
    template <class Owner>
    void setOnResume(StepMethod<Owner> method) {
        m_onResume = step(method);
    }

    // How long the own part runs when nothing else decides it; below 0: until somebody ends it.
    void setTimeLimit(bool on, float seconds);

  protected:
    void onBegin() override;
    void onStart() override;
    void onRepeat() override;
    bool onInternalUpdate(float dt) override;
    bool onPostUpdate(float dt) override;
    void onStop() override;
    void onInternalStop() override;
    void onAbort() override;
    void onInternalAbort() override;
    void onEnd() override;
    void onSkipBegin() override;
    void onSkipStart() override;
    void onPause() override;
    void onResume() override;

  private:
    template <class Owner>
    STEP step(StepMethod<Owner> method) {
        if (!method) return {};
        return [this, method](TimeLineEvent& event) { (static_cast<Owner*>(m_proxy.get())->*method)(event); };
    }
    template <class Owner>
    UPDATE update(UpdateMethod<Owner> method) {
        if (!method) return {};
        return [this, method](float dt) { return (static_cast<Owner*>(m_proxy.get())->*method)(dt); };
    }
    void call(const STEP& step, const std::string& eventId);

    LivePtr<IEventDispatcher> m_proxy;
    STEP m_onBegin, m_onStart, m_onInternalStop, m_onInternalAbort, m_onAbort, m_onStop, m_onRepeat;
    STEP m_onSkipStart, m_onSkipBegin, m_onEnd, m_onPause, m_onResume;
    UPDATE m_onInternalUpdate, m_onPostUpdate;
    bool m_timeLimitOn = false;
    float m_timeLimit = 0;
    float m_elapsed = 0;
};
