#pragma once

#include <functional>

#include "ui/actions/TimedAction.h"

// Actions that call somebody. A target that is gone is not called. Where a number stands in place of the target and its
// method, it is a function of the running script.

// Hands a changing number to a method: ActionLerp(this, &PanelExp::setPercent, 0, 1, 0.5f).
class ActionLerp : public TimedAction {
  public:
    template <class Target, class Owner, class Result>
    ActionLerp(Target* target, Result (Owner::*method)(float), float from, float to, float duration, uint32_t id = 0)
        : TimedAction(asWindow(target), duration, id), m_from(from), m_to(to) {
        m_call = [owner = LivePtr<Owner>(target), method](float value) {
            if (owner) (owner.get()->*method)(value);
        };
    }
    ActionLerp(int scriptFunction, float from, float to, float duration, uint32_t id = 0);

  private:
    static IWindow* asWindow(IWindow* window) { return window; }
    static IWindow* asWindow(IEventDispatcher*) { return nullptr; }
    void apply(float progress) override { m_call(m_from + (m_to - m_from) * progress); }
    bool endsOnTarget() const override { return true; }

    std::function<void(float)> m_call;
    float m_from, m_to;
};

class ActionDelay : public IAction {
  public:
    explicit ActionDelay(float duration, uint32_t id = 0) : IAction(nullptr, id), m_duration(duration) {}
    void reset() override { m_elapsed = 0; }
    void update(float dt) override;

  private:
    float m_duration;
    float m_elapsed = 0;
};

// Calls once, with an ActionEvent, and takes no time.
class ActionCallback : public IAction {
  public:
    template <class Target, class Owner, class Event>
    ActionCallback(Target* target, void (Owner::*method)(Event&), uint32_t id = 0, uint32_t param = 0,
                   void* userData = nullptr)
        : IAction(nullptr, id), m_param(param), m_userData(userData) {
        registerEvent(ActionEvent::ACTION_CALLBACK, target, method);
    }
    explicit ActionCallback(int scriptFunction, uint32_t id = 0) : IAction(nullptr, id) {
        registerEvent(ActionEvent::ACTION_CALLBACK, scriptFunction);
    }
    void reset() override {}
    void update(float dt) override;

  private:
    uint32_t m_param = 0;
    void* m_userData = nullptr;
    bool m_calling = false;
};

// Waits until a method says yes, asking every frame; or until nobody is left to ask.
class ActionHangOn : public IAction {
  public:
    template <class Target, class Owner>
    ActionHangOn(Target* target, bool (Owner::*condition)(), uint32_t id = 0) : IAction(nullptr, id) {
        m_condition = [owner = LivePtr<Owner>(target), condition] { return !owner || (owner.get()->*condition)(); };
    }
    explicit ActionHangOn(int scriptFunction, uint32_t id = 0);
    void reset() override {}
    void update(float dt) override;

  private:
    std::function<bool()> m_condition;
};

// Waits for an event, or until the one who would raise it is gone.
class ActionWaitingEvent : public IAction {
  public:
    ActionWaitingEvent(IEventDispatcher* dispatcher, const std::string& eventId, uint32_t id = 0)
        : IAction(nullptr, id), m_dispatcher(dispatcher), m_eventId(eventId) {}
    void reset() override;
    void update(float dt) override;
    void internalAbort() override { stopListening(); }

  private:
    void onEvent(IEvent& event);
    void stopListening();

    LivePtr<IEventDispatcher> m_dispatcher;
    std::string m_eventId;
    bool m_raised = false;
};
