/*
 * Helpers for script calls that set up, start, group and remove actions. They check what the
 * script passes in and keep Possessions informed of who owns an action: handOver() records that it
 * goes to a manager, a group or a loop, and made() or add() takes in a new one.
 */
#pragma once

#include "script/Possessions.h"
#include "script/ValueCalls.h"
#include "ui/Actions.h"

namespace script {

inline void setTween(IAction* action, int type) {
    // Types count from 0, so the last valid one is NUM_TWEEN_TYPE - 1. The check precedes the
    // cast, which itself checks nothing.
    action->setTweenType(static_cast<TweenUtil::TWEEN_TYPE>(requireInRange(type, 0, TweenUtil::NUM_TWEEN_TYPE - 1)));
}

inline void setEase(IAction* action, int type) {
    action->setEaseType(static_cast<TweenUtil::EASE_TYPE>(requireInRange(type, 0, TweenUtil::NUM_EASE_TYPE - 1)));
}

inline void setTweenAndEase(IAction* action, int tween, int ease) {
    setTween(action, tween);
    setEase(action, ease);
}

// The manager frees it when it has ended.
inline bool startAction(ActionMgr* manager, IAction* action) {
    // An action already in use is refused, or it would end up with two owners.
    if (!action || !Possessions::get().isUnused(*action)) return false;
    // Recorded before the start, since from runAction() on the action is the manager's to free.
    Possessions::get().handOver(*action);
    return manager->runAction(action, true);
}

// The game's own actions have ids too.
inline bool removeOwnAction(ActionMgr* manager, uint32_t id) {
    // Looks the id up in Possessions and not in the manager, so that an equal id of the game's
    // isn't hit.
    return manager->removeAction(Possessions::get().findRunningAction(id));
}

template <class Group>
void addToGroup(Group* group, IAction& action) {
    Possessions::get().handOver(action, group);
    group->addAction(&action);
}

inline ActionLoop* newLoop(IAction& action, int count, uint32_t id) {
    // Both checks come before the new, so that a refusal leaves no loop behind without an owner.
    Possessions::get().requireRoomAround(action);
    Possessions::get().requireFewActions();
    auto* loop = new ActionLoop(&action, count, id);
    // The loop is entered first, as the next line names it as the action's owner.
    Possessions::get().add(loop);
    Possessions::get().handOver(action, loop);
    return loop;
}

inline ActionBeizer* newCurve(IWindow* window, const PointList& points, float duration, bool orient, float rotation,
                              uint32_t id) {
    constexpr int MOST_POINTS = 32;
    // A curve needs a start and an end, hence at least 2 points.
    requireInRange(points.size(), 2, MOST_POINTS);
    return made(new ActionBeizer(window, points, duration, orient, rotation, id));
}

}  // namespace script
