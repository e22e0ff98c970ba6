/*
 * Lets an owner supply the steps of a timeline as plain member functions instead of deriving a
 * class for each sequence. Method hides the owner's class behind a std::function that takes an
 * IEventDispatcher, so methods of different classes fit the same fields. The overridden hooks look
 * up the matching field and call it on m_proxy. Steps can be given in the constructor or set
 * later, and the proxy can be set apart from them.
 */
#pragma once

#include <cstddef>
#include <functional>
#include <type_traits>

#include "timeline/TimeLine.h"

// A timeline whose steps call member functions of its owner: the base of the game's sequences. An owner that is gone is
// not called.
class ProxyTimeLine : public TimeLine {
  public:
    // A method of the proxy's class, or null.
    template <class Result, class Argument>
    class Method {
      public:
        // Not explicit, so that nullptr can stand for "no method" in the constructor's defaults
        // and in the setters.
        Method(std::nullptr_t = nullptr) {}
        // Owner is deduced from the member pointer. For a method inherited from a base it is that
        // base, not the class named in the expression.
        template <class Owner>
        Method(Result (Owner::*method)(Argument)) {
            // The cast below goes down from IEventDispatcher, so Owner must derive from it and be
            // fully defined where the method is passed.
            static_assert(std::is_base_of_v<IEventDispatcher, Owner>);
            // Without this, a null member pointer would be wrapped in a lambda, and the Method
            // would count as set.
            if (!method) return;
            m_call = [method](IEventDispatcher* proxy, Argument argument) {
                // Nothing checks the class at run time: the proxy must really be an Owner, or
                // derived from it.
                return (static_cast<Owner*>(proxy)->*method)(argument);
            };
        }
        // Test this before calling: an empty std::function throws std::bad_function_call.
        explicit operator bool() const { return m_call != nullptr; }
        Result operator()(IEventDispatcher* proxy, Argument argument) const { return m_call(proxy, argument); }

      private:
        std::function<Result(IEventDispatcher*, Argument)> m_call;
    };
    using Step = Method<void, TimeLineEvent&>;  // void onEntered(TimeLineEvent& event)
    using Update = Method<bool, float>;         // bool onUpdate(float dt); true while the own part goes on

    explicit ProxyTimeLine(const std::string& name, IEventDispatcher* proxy = nullptr, Step onStart = nullptr,
                           bool timeLimitOn = false, float timeLimit = 0, Update onInternalUpdate = nullptr,
                           Step onInternalStop = nullptr, Step onInternalAbort = nullptr);

    // The methods already set stay, so a new proxy must be of a class that they fit. With null, no
    // method is called.
    void setProxy(IEventDispatcher* proxy) { m_proxy = proxy; }

    // As in setOnStartFun(&PanelLobby::onEntered).
    void setOnBeginFun(Step step) { m_onBegin = std::move(step); }
    void setOnStartFun(Step step) { m_onStart = std::move(step); }
    // Once set, it decides alone how long the own part runs, as long as the proxy lives; null
    // gives the decision back to the time limit.
    void setOnInternalUpdateFun(Update update) { m_onInternalUpdate = std::move(update); }
    void setOnInternalStop(Step step) { m_onInternalStop = std::move(step); }
    void setOnInternalAbort(Step step) { m_onInternalAbort = std::move(step); }
    // Has no part in the time limit; without a method the post update answers false.
    void setOnPostUpdate(Update update) { m_onPostUpdate = std::move(update); }
    void setOnAbort(Step step) { m_onAbort = std::move(step); }
    void setOnStop(Step step) { m_onStop = std::move(step); }
    void setOnRepeat(Step step) { m_onRepeat = std::move(step); }
    void setOnSkipStart(Step step) { m_onSkipStart = std::move(step); }
    void setOnSkipBegin(Step step) { m_onSkipBegin = std::move(step); }
    void setOnEnd(Step step) { m_onEnd = std::move(step); }
    void setOnPause(Step step) { m_onPause = std::move(step); }
    void setOnResume(Step step) { m_onResume = std::move(step); }

    // How long the own part runs when no update method decides it; below 0: until somebody ends it.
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
    // The one way to the methods that take an event; it tests both the step and the proxy. The two
    // updates make the same test themselves.
    void call(const Step& step, const std::string& eventId);

    // Must be tested before each use, since the owner may go while the timeline is still running.
    LivePtr<IEventDispatcher> m_proxy;
    Step m_onBegin, m_onStart, m_onInternalStop, m_onInternalAbort, m_onAbort, m_onStop, m_onRepeat;
    Step m_onSkipStart, m_onSkipBegin, m_onEnd, m_onPause, m_onResume;
    Update m_onInternalUpdate, m_onPostUpdate;
    // Both are read only when no update method was called.
    bool m_timeLimitOn;
    float m_timeLimit;
    // Counted in seconds since the last start. A double, because a long sum of small frame times
    // would lose more in a float.
    double m_elapsed = 0;
};
