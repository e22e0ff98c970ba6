/*
 * Composes window animations from small actions: steps of a sequence follow one another, and
 * together() joins two into one step. popupWindow() starts its sequence itself, while the get
 * functions return theirs to the caller, with the id on the outermost action.
 */
#include "ui/UiAnimationUtil.h"

#include "ui/Actions.h"
#include "ui/IWindow.h"

namespace {

IAction* together(IAction* first, IAction* second) {
    auto* group = new ActionCombine;
    group->addAction(first);
    group->addAction(second);
    return group;
}

}  // namespace

// With the defaults the scale goes 0.5, 1, 1.05, 1, 0.98, 1 and takes 0.2 + 4 * 0.05 = 0.4 in all.
// A null window gives false.
bool UiAnimationUtil::popupWindow(IWindow* window, float startAlpha, float startScale, float duration, bool /*flag*/,
                                  float overshoot1, float overshoot2, float stepDuration) {
    if (!window) return false;
    // Set at once, so the window has its starting look before the first step runs.
    window->setAlpha(startAlpha);
    window->setScale(startScale);
    auto* sequence = new ActionSequeue;
    sequence->addAction(together(new ActionScaleTo(window, startScale, 1, duration),
                                 new ActionAlphaTo(window, startAlpha, 1, duration)));
    for (const float overshoot : {overshoot1, overshoot2}) {
        sequence->addAction(new ActionScaleTo(window, 1, overshoot, stepDuration));
        sequence->addAction(new ActionScaleTo(window, overshoot, 1, stepDuration));
    }
    return ActionMgr::getInstance()->runAction(sequence, true);
}

ActionLoop* UiAnimationUtil::getShineAction(IWindow* window, unsigned id, float duration, const Color4F& from,
                                            const Color4F& to) {
    auto* sequence = new ActionSequeue;
    sequence->addAction(new ActionTintTo(window, from, to, duration));
    // The way back ends on the colour the next round starts from, so the loop shows no jump.
    sequence->addAction(new ActionTintTo(window, to, from, duration));
    auto* loop = new ActionLoop(sequence, -1, id);
    loop->setActionFlag(IAction::ACTION_FLAG_PERSISTENT, true);
    return loop;
}

ActionSequeue* UiAnimationUtil::getFlyLabelAction(IWindow* window, float dy, unsigned id) {
    auto* sequence = new ActionSequeue(id);
    sequence->addAction(new ActionMoveBy(window, {0, dy}, 0.5f));
    // An alpha above 1 shows as 1, so the label stays for a moment before it fades.
    sequence->addAction(together(new ActionScaleTo(window, 1, 1.2f, 0.6f), new ActionAlphaTo(window, 1, 2.5f, 0.6f)));
    // At an even pace alpha passes 1 after 1.5 / 2.5 * 0.8 = 0.48, which leaves 0.32 of visible
    // fading.
    sequence->addAction(new ActionAlphaTo(window, 2.5f, 0, 0.8f));
    return sequence;
}

ActionLoop* UiAnimationUtil::getTipAction(IWindow* window, const Point& offset, float moveDuration, float pause,
                                          int id) {
    auto* sequence = new ActionSequeue;
    // The two moves cancel out, so the window doesn't drift however often the loop runs.
    for (const Point& way : {offset, offset * -1}) {
        sequence->addAction(new ActionMoveBy(window, way, moveDuration));
        sequence->addAction(new ActionDelay(pause));
    }
    return new ActionLoop(sequence, -1, static_cast<uint32_t>(id));
}
