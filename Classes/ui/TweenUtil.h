/*
 * Names the curve families and ease directions and offers one static call that applies them.
 */
#pragma once

// Easing curves.
class TweenUtil {
  public:
    // The values index the rows of CURVES, so NUM_TWEEN_TYPE must stay last.
    enum TWEEN_TYPE {
        TWEEN_TYPE_LINEAR,
        TWEEN_TYPE_QUADRATIC,
        TWEEN_TYPE_CUBIC,
        TWEEN_TYPE_QUARTIC,
        TWEEN_TYPE_QUINTIC,
        TWEEN_TYPE_SINUSOIDAL,
        TWEEN_TYPE_EXPONENTIAL,
        TWEEN_TYPE_CIRCULAR,
        TWEEN_TYPE_ELASTIC,
        TWEEN_TYPE_BACK,
        TWEEN_TYPE_BOUNCE,
        NUM_TWEEN_TYPE
    };
    enum EASE_TYPE { EASE_IN, EASE_OUT, EASE_INOUT, NUM_EASE_TYPE };

    static float tween(float t, TWEEN_TYPE tween, EASE_TYPE ease);
};
