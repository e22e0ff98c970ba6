#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/ParticleSystem.h"
#include "particles/Effect.h"
#include "particles/InstanceCounter.h"

// An emitter that runs along a line.
class LineParticle : public Effect<engine::ParticleSystem>, public InstanceCounter<LineParticle> {
  public:
    static constexpr int ENDLESS = -1;

    // Speed in units a second. Repeats below 0: without end; lifetime 0: until somebody ends it. Null for less than
    // two points.
    static engine::RefPtr<LineParticle> create(const std::string& file, const std::vector<Point>& points, float speed,
                                               int repeats, IWindow* window = nullptr, float lifetime = 0,
                                               uint32_t flags = EFFECT_IN_FRONT);

    bool initLinesAction(const std::vector<Point>& points, float speed, int repeats, IWindow* window = nullptr,
                         float lifetime = 0, uint32_t flags = EFFECT_IN_FRONT);
    void clear() { end(); }

  private:
    LineParticle() = default;

    static inline std::map<std::string, int> m_numCreated;  // by file, to be read in a debugger
};
