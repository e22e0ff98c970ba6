/*
 * Moves a particle emitter along a list of points with a chain of timed moves, then stops its
 * emission.
 */
#include "particles/LineParticle.h"

#include <cmath>

#include "engine/scene/Action.h"

using engine::ActionPtr;
using engine::RefPtr;
using namespace engine::action;

RefPtr<LineParticle> LineParticle::create(const std::string& file, const std::vector<Point>& points, float speed,
                                          int repeats, IWindow* window, float lifetime, uint32_t flags) {
    const RefPtr<LineParticle> spark = new LineParticle;
    if (!spark->initWithFile(file)) return nullptr;
    ++m_numCreated[file];
    return spark->initLinesAction(points, speed, repeats, window, lifetime, flags) ? spark : nullptr;
}

bool LineParticle::initLinesAction(const std::vector<Point>& points, float speed, int repeats, IWindow* window,
                                   float lifetime, uint32_t flags) {
    // Written as a negation so that a NaN speed is refused too.
    if (points.size() < 2 || !(speed > 0)) return false;
    stopAllActions();
    // Has to come before scheduleUpdate() and endAfter(), whose timers it would otherwise drop.
    unscheduleAll();
    scheduleUpdate();
    restart();
    setPosition(points.front());

    // The move of no duration takes each new round back to the first point, even when the path
    // isn't closed.
    std::vector<ActionPtr> moves{moveTo(0, points.front())};
    for (size_t i = 1; i < points.size(); ++i) {
        const Point way = points[i] - points[i - 1];
        // From (0, 0) to (30, 40) is 50 units, so a speed of 100 gives 0.5 seconds.
        moves.push_back(moveTo(std::hypot(way.x, way.y) / speed, points[i]));
    }
    runAction(sequence({repeat(sequence(std::move(moves)), repeats), call([this] { stopEmitting(); })}));
    if (lifetime > 0) endAfter(lifetime);
    // The window may be null: the spark then serves as a child of another node.
    attach(window, flags | IWindow::NODE_LAYER_ZERO_DT);  // it updates itself
    return true;
}
