#pragma once

#include <string>

#include "engine/base/Types.h"
#include "timeline/ProxyTimeLine.h"
#include "ui/IAction.h"
#include "ui/IWindow.h"

// A window action as a step of a sequence: it ends with the action.
class ActionTimeLine : public ProxyTimeLine {
  public:
    // An owned action is deleted with the timeline.
    ActionTimeLine(IAction* action, IEventDispatcher* proxy, const std::string& name, bool owned);

    void setAction(IAction* action);  // only when there is none yet

  protected:
    ~ActionTimeLine() override;
    void onStart() override;
    bool onInternalUpdate(float dt) override;
    void onInternalStop() override;
    void onInternalAbort() override;
    void onRepeat() override;

  private:
    LivePtr<IAction> m_action;
    bool m_owned;
};

// A window on a straight way.
class SimpleLineATL : public ActionTimeLine {
  public:
    struct Info {
        IWindow* window = nullptr;
        Point from;
        Point to;
        float duration = 0;
    };
    SimpleLineATL(const Info& info, const std::string& name);
};

// A window on a way that bends sideways in its first third.
class SimpleCurveATL : public ActionTimeLine {
  public:
    using Info = SimpleLineATL::Info;
    SimpleCurveATL(const Info& info, const std::string& name);
};

// Two windows as the sides of a card that turns. Angles in radians; at 0 the front is seen.
class FlipATL : public ProxyTimeLine {
  public:
    FlipATL(IWindow* front, IWindow* back, float fromAngle, float toAngle, float duration, const std::string& name);

    // What is shown when it is aborted.
    void setAbortRadian(float angle, bool on);

  protected:
    void onStart() override;
    bool onInternalUpdate(float dt) override;
    void onInternalStop() override;
    void onInternalAbort() override;

  private:
    void show(float angle);

    LivePtr<IWindow> m_front;
    LivePtr<IWindow> m_back;
    float m_fromAngle;
    float m_toAngle;
    float m_duration;
    float m_elapsed = 0;
    float m_abortAngle = 0;
    bool m_hasAbortAngle = false;
};
