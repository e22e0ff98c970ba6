#include "ui/actions/ActionTimeLine.h"

#include <cmath>

#include "ui/actions/WindowActions.h"

ActionTimeLine::ActionTimeLine(IAction* action, IEventDispatcher* proxy, const std::string& name, bool owned)
    : ProxyTimeLine(name, proxy), m_action(action), m_owned(owned) {}

ActionTimeLine::~ActionTimeLine() {
    if (m_owned) delete m_action.get();
}

void ActionTimeLine::setAction(IAction* action) {
    if (!m_action) m_action = action;
}

void ActionTimeLine::onStart() {
    ProxyTimeLine::onStart();
    if (m_action) m_action->start();
}

bool ActionTimeLine::onInternalUpdate(float dt) {
    ProxyTimeLine::onInternalUpdate(dt);
    if (m_action) m_action->systemUpdate(dt);
    return m_action && m_action->isRunning();
}

void ActionTimeLine::onInternalStop() {
    ProxyTimeLine::onInternalStop();
    if (m_action && m_action->isRunning()) m_action->stop();
}

void ActionTimeLine::onInternalAbort() {
    ProxyTimeLine::onInternalAbort();
    if (m_action && m_action->isRunning()) m_action->abort();
}

void ActionTimeLine::onRepeat() {
    ProxyTimeLine::onRepeat();
    if (m_action) m_action->systemReset();
}

SimpleLineATL::SimpleLineATL(const Info& info, const std::string& name)
    : ActionTimeLine(new ActionMoveTo(info.window, info.from, info.to, info.duration), nullptr, name, true) {}

static std::vector<Point> getCurve(const Point& from, const Point& to) {
    const Point way = to - from;
    const Point aside{-way.y, way.x};
    return {from, from + (way + aside) * (1 / 3.0f), to};
}

SimpleCurveATL::SimpleCurveATL(const Info& info, const std::string& name)
    : ActionTimeLine(new ActionBeizer(info.window, getCurve(info.from, info.to), info.duration), nullptr, name, true) {}

FlipATL::FlipATL(IWindow* front, IWindow* back, float fromAngle, float toAngle, float duration, const std::string& name)
    : ProxyTimeLine(name),
      m_front(front),
      m_back(back),
      m_fromAngle(fromAngle),
      m_toAngle(toAngle),
      m_duration(duration) {}

void FlipATL::setAbortRadian(float angle, bool on) {
    m_abortAngle = angle;
    m_hasAbortAngle = on;
}

void FlipATL::onStart() {
    ProxyTimeLine::onStart();
    m_elapsed = 0;
}

bool FlipATL::onInternalUpdate(float dt) {
    if (m_elapsed <= m_duration) {
        m_elapsed += dt;
        const float progress = m_duration > 0 ? m_elapsed / m_duration : 1;
        show(std::lerp(m_fromAngle, m_toAngle, progress));
        ProxyTimeLine::onInternalUpdate(dt);
    }
    return m_elapsed <= m_duration;
}

void FlipATL::onInternalStop() {
    show(m_toAngle);
    ProxyTimeLine::onInternalStop();
}

void FlipATL::onInternalAbort() {
    if (m_hasAbortAngle) show(m_abortAngle);
    ProxyTimeLine::onInternalAbort();
}

void FlipATL::show(float angle) {
    const float width = std::cos(angle);
    if (m_front) {
        m_front->setVisible(width >= 0);
        m_front->setScale(std::abs(width), 1);
    }
    if (m_back) {
        m_back->setVisible(width < 0);
        m_back->setScale(std::abs(width), 1);
    }
}
