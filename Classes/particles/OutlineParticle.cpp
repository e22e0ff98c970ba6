/*
 * Draws a window's outline with two sparks that circle it from opposite corners. The timed version
 * groups them in one effect centred on the window, using coordinates around that centre. The
 * looping version attaches each spark to the window itself, using scene coordinates, and keeps
 * them until release().
 */
#include "particles/OutlineParticle.h"

#include "ui/CoordinateUtil.h"

using engine::ParticleSystem;
using engine::RefPtr;

namespace {

struct Corners {
    Point topLeft, topRight, bottomRight, bottomLeft;

    // Clockwise, from opposite corners.
    std::vector<Point> first() const { return {topLeft, topRight, bottomRight, bottomLeft, topLeft}; }
    // Both paths run the same way round, so at equal speed the sparks stay diagonally opposite
    // each other.
    std::vector<Point> second() const { return {bottomRight, bottomLeft, topLeft, topRight, bottomRight}; }
};

}  // namespace

RefPtr<OutlineParticle> OutlineParticle::create(IWindow* window, const std::string& file, float speed) {
    constexpr int ROUNDS = 2;
    // Two rounds of a 200 by 100 window are 1200 units, so a speed below 200 is cut off before
    // they are complete.
    constexpr float LIFETIME = 6;
    if (!window) return nullptr;
    const RefPtr<OutlineParticle> effect = new OutlineParticle;
    const float x = window->getSize().width / 2;
    const float y = window->getSize().height / 2;
    // A 200 by 100 window has its top left corner at (-100, 50), with y pointing up.
    const Corners corners{{-x, y}, {x, y}, {x, -y}, {-x, -y}};
    for (const auto& path : {corners.first(), corners.second()}) {
        // Made without a window, because the effect holds the sparks as children.
        const auto spark = LineParticle::create(file, path, speed, ROUNDS);
        if (!spark) return nullptr;
        spark->setPositionType(ParticleSystem::PositionType::Relative);
        effect->addChild(spark);
    }
    effect->attach(window, EFFECT_CENTERED);
    effect->endAfter(LIFETIME);
    return effect;
}

LoopOutlineParticle* LoopOutlineParticle::create(IWindow* window, const std::string& file, float speed) {
    if (!window) return nullptr;
    const Point corner = window->getScreenPosition();
    const Size& size = window->getSize();
    const auto toScene = [&](float x, float y) {
        // The fractions count from the top left: a corner at (10, 20) and a size of 200 by 100 put
        // the bottom right at (210, 120) before conversion. This is computed once, so the path
        // doesn't follow a later move or resize.
        return CoordinateUtil::uiPosition2ScenePosition(corner + Point{x * size.width, y * size.height});
    };
    const Corners corners{toScene(0, 0), toScene(1, 0), toScene(1, 1), toScene(0, 1)};
    auto* outline = new LoopOutlineParticle;
    outline->m_sparks[0] = LineParticle::create(file, corners.first(), speed, LineParticle::ENDLESS, window);
    outline->m_sparks[1] = LineParticle::create(file, corners.second(), speed, LineParticle::ENDLESS, window);
    return outline;
}

void LoopOutlineParticle::release() {
    for (auto& spark : m_sparks) {
        if (spark) spark->clear();
        // Cleared so that a second call finds nothing to end.
        spark = nullptr;
    }
}
