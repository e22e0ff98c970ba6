#include "ui/actions/WindowActions.h"

#include <cmath>

#include "ui/IWindow.h"

namespace {

float between(float from, float to, float progress) { return from + (to - from) * progress; }
Point between(const Point& from, const Point& to, float progress) { return from + (to - from) * progress; }

}  // namespace

void ActionMoveTo::apply(float progress) {
    if (IWindow* window = getTargetWindow()) window->setPosition(between(m_from, m_to, progress));
}

void ActionMoveBy::reset() {
    TimedAction::reset();
    m_start = getTargetWindow() ? getTargetWindow()->getPosition() : Point{};
}

void ActionMoveBy::apply(float progress) {
    if (IWindow* window = getTargetWindow()) window->setPosition(m_start + m_offset * progress);
}

void ActionScaleTo::apply(float progress) {
    if (IWindow* window = getTargetWindow()) window->setScale(between(m_from, m_to, progress));
}

void ActionScaleBy::reset() {
    TimedAction::reset();
    m_start = getTargetWindow() ? getTargetWindow()->getScale() : Point{1, 1};
}

void ActionScaleBy::apply(float progress) {
    if (IWindow* window = getTargetWindow()) window->setScale(m_start + m_change * progress);
}

void ActionRotateTo::apply(float progress) {
    if (IWindow* window = getTargetWindow()) window->setRotation(between(m_from, m_to, progress));
}

void ActionRotateBy::reset() {
    TimedAction::reset();
    m_start = getTargetWindow() ? getTargetWindow()->getRotation() : 0;
}

void ActionRotateBy::apply(float progress) {
    if (IWindow* window = getTargetWindow()) window->setRotation(m_start + m_change * progress);
}

void ActionAlphaTo::apply(float progress) {
    if (IWindow* window = getTargetWindow()) window->setAlpha(between(m_from, m_to, progress));
}

void ActionTintTo::apply(float progress) {
    IWindow* window = getTargetWindow();
    if (!window) return;
    window->setTintColor({between(m_from.r, m_to.r, progress), between(m_from.g, m_to.g, progress),
                          between(m_from.b, m_to.b, progress), between(m_from.a, m_to.a, progress)});
}

ActionBeizer::ActionBeizer(IWindow* target, std::vector<Point> controlPoints, float duration, bool orient,
                           float rotationOffset, uint32_t id)
    : TimedAction(target, duration, id),
      m_points(std::move(controlPoints)),
      m_orient(orient),
      m_rotationOffset(rotationOffset) {}

void ActionBeizer::apply(float progress) {
    IWindow* window = getTargetWindow();
    if (!window || m_points.size() < 2) return;

    // De Casteljau: what is left of the last pair of points is the direction, what is between them the place.
    std::vector<Point> points = m_points;
    while (points.size() > 2) {
        for (size_t i = 0; i + 1 < points.size(); ++i) points[i] = between(points[i], points[i + 1], progress);
        points.pop_back();
    }
    window->setPosition(progress == 1 ? m_points.back() : between(points[0], points[1], progress));
    if (!m_orient) return;

    const Point direction = points[1] - points[0];
    float angle = direction.y < 0 ? -1.57f : 1.57f;
    if (direction.x != 0) angle = std::atan(direction.y / direction.x) * (direction.x < 0 ? -1 : 1);
    window->setRotation(angle + m_rotationOffset);
}
