/*
 * Maps animation progress t to eased progress. tween() picks a plain function from the CURVES
 * table by curve family and ease direction and returns its result. The functions keep no state and
 * are written for t from 0 to 1, where they start at 0 and end at 1 or very near it; elastic and
 * back curves leave that range on the way.
 */
#include "ui/TweenUtil.h"

#include <cmath>

namespace {

float linear(float t) { return t; }

// A power from rest, its mirror image, and half of each.
template <int degree>
float power(float t) {
    float result = t;
    for (int i = 1; i < degree; ++i) result *= t;
    return result;
}
template <int degree>
float powerOut(float t) {
    return 1 - power<degree>(1 - t);
}
// Two half-size copies joined at t = 0.5. With degree 2, t = 0.25 gives 0.5 * 0.5 / 2 = 0.125, and
// t = 0.75 gives 1 - 0.125 = 0.875.
template <int degree>
float powerInOut(float t) {
    return t < 0.5f ? power<degree>(2 * t) / 2 : 1 - power<degree>(2 - 2 * t) / 2;
}

float sinusoidalIn(float t) { return 1 - std::cos(1.5707f * t); }
float sinusoidalOut(float t) { return std::sin(1.5707f * t); }
float sinusoidalInOut(float t) { return -0.5f * (std::cos(3.1415f * t) - 1); }

// At t = 0 the power is still about 0.001, so the start is pinned to 0; exponentialOut() pins its
// end likewise.
float exponentialIn(float t) { return t <= 0 ? 0 : std::exp2(10 * (t - 1)); }
float exponentialOut(float t) { return t >= 1 ? 1 : 1 - std::exp2(-10 * t); }
float exponentialInOut(float t) {
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    const float a = 10 * (2 * t - 1);
    return t < 0.5f ? 0.5f * std::exp2(a) : 0.5f * (2 - std::exp2(-a));
}

float circularIn(float t) { return 1 - std::sqrt(1 - t * t); }
float circularOut(float t) { return std::sqrt((2 - t) * t); }
float circularInOut(float t) {
    if (t < 0.5f) return -0.5f * (std::sqrt(1 - 4 * t * t) - 1);
    const float a = 2 * t - 2;
    return 0.5f * (std::sqrt(1 - a * a) + 1);
}

// A sine of period 0.3, shifted by a quarter of it. swing(0) is -1, so elasticOut() would begin at
// 1 * -1 + 1 = 0.
float swing(float t) { return std::sin((t - 0.075f) * 6.283f / 0.3f); }
float elasticIn(float t) {
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    return -std::exp2(10 * (t - 1)) * swing(t - 1);
}
float elasticOut(float t) {
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    return std::exp2(-10 * t) * swing(t) + 1;
}
float elasticInOut(float t) {
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    const float a = 2 * t - 1;
    return t < 0.5f ? -0.5f * std::exp2(10 * a) * swing(a) : 1 + 0.5f * std::exp2(-10 * a) * swing(a);
}

// The factors differ by 1, so t = 1 gives 1. Between 0 and about 0.63 the result is negative, down
// to about -0.1.
float backIn(float t) { return t * t * (2.70158f * t - 1.70158f); }
float backOut(float t) {
    const float a = t - 1;
    return 1 + a * a * (1.70158f + 2.70158f * a);
}
float backInOut(float t) {
    float a = 2 * t;
    if (t < 0.5f) return 0.5f * a * a * (3.5949094f * a - 2.5949094f);
    a -= 2;
    return 0.5f * (2 + a * a * (2.5949094f + 3.5949094f * a));
}

float bounceOut(float t) {
    // Neighbouring arcs meet at 1. The second starts 0.1818 before its middle: 7.5625 * 0.0331 +
    // 0.75 = 1.
    const auto arc = [t](float middle, float height) { return 7.5625f * (t - middle) * (t - middle) + height; };
    if (t < 0.36363637f) return arc(0, 0);
    if (t < 0.72727275f) return arc(0.54545456f, 0.75f);
    if (t < 0.90909094f) return arc(0.8181818f, 0.9375f);
    return arc(0.95454544f, 0.984375f);
}
float bounceIn(float t) { return 1 - bounceOut(1 - t); }
float bounceInOut(float t) { return t < 0.5f ? 0.5f * bounceIn(2 * t) : 0.5f + 0.5f * bounceOut(2 * t - 1); }

using Curve = float (*)(float);
// Rows follow TWEEN_TYPE and columns EASE_TYPE, so reordering either enum means reordering this
// table.
constexpr Curve CURVES[TweenUtil::NUM_TWEEN_TYPE][TweenUtil::NUM_EASE_TYPE] = {
    {linear, linear, linear},
    {power<2>, powerOut<2>, powerInOut<2>},
    {power<3>, powerOut<3>, powerInOut<3>},
    {power<4>, powerOut<4>, powerInOut<4>},
    {power<5>, powerOut<5>, powerInOut<5>},
    {sinusoidalIn, sinusoidalOut, sinusoidalInOut},
    {exponentialIn, exponentialOut, exponentialInOut},
    {circularIn, circularOut, circularInOut},
    {elasticIn, elasticOut, elasticInOut},
    {backIn, backOut, backInOut},
    {bounceIn, bounceOut, bounceInOut},
};

}  // namespace

float TweenUtil::tween(float t, TWEEN_TYPE tween, EASE_TYPE ease) {
    // Scripts name the curves by number.
    const bool known = tween >= 0 && tween < NUM_TWEEN_TYPE && ease >= 0 && ease < NUM_EASE_TYPE;
    // An unknown number gives t back, which is linear motion.
    return known ? CURVES[tween][ease](t) : t;
}
