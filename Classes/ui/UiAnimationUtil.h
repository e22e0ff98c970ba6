#pragma once

#include "engine/base/Types.h"

class ActionLoop;
class ActionSequeue;
class IWindow;

// Ready-made window animations. All but popupWindow() are handed out stopped, for ActionMgr::runAction().
class UiAnimationUtil {
  public:
    static constexpr Color4F DEFAULT_SHINE_COLOR_FROM{1, 1, 1, 1};
    static constexpr Color4F DEFAULT_SHINE_COLOR_TO{1.5f, 1.5f, 1.5f, 1.5f};

    // Grows and appears, then swings twice around its size.
    static bool popupWindow(IWindow* window, float startAlpha = 0, float startScale = 0.5f, float duration = 0.2f,
                            bool flag = false, float overshoot1 = 1.05f, float overshoot2 = 0.98f,
                            float stepDuration = 0.05f);
    // Glows up and down until it is removed; survives ActionMgr::removeAllActions().
    static ActionLoop* getShineAction(IWindow* window, unsigned id, float duration = 0.4f,
                                      const Color4F& from = DEFAULT_SHINE_COLOR_FROM,
                                      const Color4F& to = DEFAULT_SHINE_COLOR_TO);
    // Rises by dy, swells and fades.
    static ActionSequeue* getFlyLabelAction(IWindow* window, float dy, unsigned id);
    // Goes there and back for ever.
    static ActionLoop* getTipAction(IWindow* window, const Point& offset, float moveDuration, float pause, int id);
};
