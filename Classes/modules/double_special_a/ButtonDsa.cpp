/*
 * Starts or stops the sparks that run around the button; repeated calls change nothing, since a
 * running spark is kept and an empty slot is skipped.
 */
#include "modules/double_special_a/ButtonDsa.h"

#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<ButtonDsa, ButtonParser>("ButtonDsa");

void ButtonDsa::enableAnimation(bool enable) {
    constexpr Point CORNERS[] = {{32, 3}, {0, 74}, {70, 105}, {99, 34}};
    constexpr size_t NUM_CORNERS = std::size(CORNERS);
    constexpr float SPEED = 200;
    for (size_t i = 0; i < m_sparks.size(); ++i) {
        auto& spark = m_sparks[i];
        if (!enable && spark) std::exchange(spark, nullptr)->clear();
        if (!enable || spark) continue;
        std::vector<Point> lap;
        // Five points close the lap at its first corner. Spark 0 starts at corner 0 and spark 1 at
        // corner 2, so they run half a lap apart.
        for (size_t step = 0; step <= NUM_CORNERS; ++step) {
            const Point corner = CORNERS[(i * NUM_CORNERS / 2 + step) % NUM_CORNERS];
            lap.push_back(CoordinateUtil::uiPosition2ScenePosition(getScreenPosition() + corner));
        }
        spark = LineParticle::create("particles/guess.plist", lap, SPEED, LineParticle::ENDLESS, this);
    }
}
