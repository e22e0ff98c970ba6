#pragma once

#include <functional>
#include <initializer_list>
#include <vector>

#include "ui/Actions.h"

// The window actions that somebody has under way. They end when he does, so their calls may use him freely:
//
//     m_sequences.start().then(new ActionAlphaTo(light, 1, 0, 0.2f)).wait(1).call([this] { startRun(); });
class Sequences {
  public:
    // Adds to a sequence that begins with the next frame.
    class Steps {
      public:
        explicit Steps(ActionSequeue* sequence) : m_sequence(sequence) {}

        Steps& then(IAction* action);
        Steps& together(std::initializer_list<IAction*> actions);
        Steps& wait(float seconds) { return then(new ActionDelay(seconds)); }
        Steps& call(std::function<void()> function);
        Steps& scale(IWindow* window, float from, float to, float seconds) {
            return then(new ActionScaleTo(window, from, to, seconds));
        }

      private:
        ActionSequeue* m_sequence;
    };

    Sequences() = default;
    Sequences(const Sequences&) = delete;
    Sequences& operator=(const Sequences&) = delete;
    ~Sequences() { stopAll(); }

    Steps start(uint32_t id = 0);
    void run(IAction* action);
    void stop(uint32_t id);
    void stopAll();

  private:
    std::vector<LivePtr<IAction>> m_actions;
};
