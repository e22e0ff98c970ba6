#pragma once

#include <functional>
#include <initializer_list>

#include "ui/Actions.h"

// The animations of the PvP overlay, written as expressions: inOrder({wait(1), call([this] { ... })}).
namespace OverlayAction {

IAction* call(std::function<void()> step);
IAction* wait(float seconds);
// Null members are left out.
IAction* inOrder(std::initializer_list<IAction*> steps);
IAction* together(std::initializer_list<IAction*> steps);

// One animation at a time, which ends with its owner. The overlay lives through a bonus game, and so does it.
class Slot {
  public:
    Slot() = default;
    Slot(const Slot&) = delete;
    ~Slot() { remove(); }

    void run(IAction* action);  // in place of the one that runs
    void remove();
    bool isRunning() const { return m_action && m_action->isRunning(); }

  private:
    LivePtr<IAction> m_action;
};

}  // namespace OverlayAction
