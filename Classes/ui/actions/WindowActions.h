#pragma once

#include <vector>

#include "engine/base/Types.h"
#include "ui/actions/TimedAction.h"

// One property of a window, from one value to another. The ...By actions start from what the window has when they
// start.

class ActionMoveTo : public TimedAction {
  public:
    ActionMoveTo(IWindow* target, const Point& from, const Point& to, float duration, uint32_t id = 0)
        : TimedAction(target, duration, id), m_from(from), m_to(to) {}

  private:
    void apply(float progress) override;
    Point m_from, m_to;
};

class ActionMoveBy : public TimedAction {
  public:
    ActionMoveBy(IWindow* target, const Point& offset, float duration, uint32_t id = 0)
        : TimedAction(target, duration, id), m_offset(offset) {}
    void reset() override;

  private:
    void apply(float progress) override;
    Point m_start, m_offset;
};

class ActionScaleTo : public TimedAction {
  public:
    ActionScaleTo(IWindow* target, const Point& from, const Point& to, float duration, uint32_t id = 0)
        : TimedAction(target, duration, id), m_from(from), m_to(to) {}
    ActionScaleTo(IWindow* target, float from, float to, float duration, uint32_t id = 0)
        : ActionScaleTo(target, Point{from, from}, Point{to, to}, duration, id) {}

  private:
    void apply(float progress) override;
    Point m_from, m_to;
};

class ActionScaleBy : public TimedAction {
  public:
    ActionScaleBy(IWindow* target, const Point& change, float duration, uint32_t id = 0)
        : TimedAction(target, duration, id), m_change(change) {}
    void reset() override;

  private:
    void apply(float progress) override;
    Point m_start, m_change;
};

class ActionRotateTo : public TimedAction {
  public:
    ActionRotateTo(IWindow* target, float from, float to, float duration, uint32_t id = 0)
        : TimedAction(target, duration, id), m_from(from), m_to(to) {}

  private:
    void apply(float progress) override;
    bool endsOnTarget() const override { return true; }
    float m_from, m_to;
};

class ActionRotateBy : public TimedAction {
  public:
    ActionRotateBy(IWindow* target, float change, float duration, uint32_t id = 0)
        : TimedAction(target, duration, id), m_change(change) {}
    void reset() override;

  private:
    void apply(float progress) override;
    float m_start = 0, m_change;
};

class ActionAlphaTo : public TimedAction {
  public:
    ActionAlphaTo(IWindow* target, float from, float to, float duration, uint32_t id = 0)
        : TimedAction(target, duration, id), m_from(from), m_to(to) {}

  private:
    void apply(float progress) override;
    float m_from, m_to;
};

class ActionTintTo : public TimedAction {
  public:
    ActionTintTo(IWindow* target, const Color4F& from, const Color4F& to, float duration, uint32_t id = 0)
        : TimedAction(target, duration, id), m_from(from), m_to(to) {}

  private:
    void apply(float progress) override;
    Color4F m_from, m_to;
};

// Along a Bézier curve through two or more control points; oriented, the window turns with the curve.
class ActionBeizer : public TimedAction {
  public:
    ActionBeizer(IWindow* target, std::vector<Point> controlPoints, float duration, bool orient = false,
                 float rotationOffset = 0, uint32_t id = 0);

  private:
    void apply(float progress) override;
    bool endsOnTarget() const override { return true; }
    std::vector<Point> m_points;
    bool m_orient;
    float m_rotationOffset;
};
