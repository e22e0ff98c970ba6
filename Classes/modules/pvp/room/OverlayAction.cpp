/*
 * Builds animations from plain functions, delays and groups, and runs one of them for each Slot.
 * The builders just create actions; Slot::run hands the finished one to ActionMgr, after dropping
 * the one it held.
 */
#include "modules/pvp/room/OverlayAction.h"

#include <utility>

namespace OverlayAction {

namespace {

class Step : public IEventDispatcher {
  public:
    explicit Step(std::function<void()> step) : m_step(std::move(step)) {}
    void take(ActionEvent&) { m_step(); }

  private:
    std::function<void()> m_step;
};

// A callback that owns whom it calls.
class Call : public ActionCallback {
  public:
    // The base calls through the raw pointer, while m_step frees the Step together with the
    // callback.
    explicit Call(Step* step) : ActionCallback(step, &Step::take), m_step(step) {}

  private:
    std::unique_ptr<Step> m_step;
};

template <class Group>
IAction* group(std::initializer_list<IAction*> steps) {
    auto* all = new Group;
    for (IAction* step : steps) all->addAction(step);
    return all;
}

}  // namespace

IAction* call(std::function<void()> step) { return new Call(new Step(std::move(step))); }
IAction* wait(float seconds) { return new ActionDelay(seconds); }
IAction* inOrder(std::initializer_list<IAction*> steps) { return group<ActionSequeue>(steps); }
IAction* together(std::initializer_list<IAction*> steps) { return group<ActionCombine>(steps); }

void Slot::run(IAction* action) {
    remove();
    m_action = action;
    action->setActionFlag(IAction::ACTION_FLAG_PERSISTENT, true);
    ActionMgr::getInstance()->runAction(action, true);
}

void Slot::remove() {
    IAction* action = m_action.get();
    // Emptied before the manager is called, so that a step that comes back here finds nothing to
    // remove.
    m_action = nullptr;
    if (action) ActionMgr::getInstance()->removeAction(action);
}

}  // namespace OverlayAction
