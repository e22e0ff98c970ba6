#pragma once

#include "engine/scene/ParticleSystem.h"
#include "particles/Effect.h"
#include "particles/InstanceCounter.h"

// A particle system on a window for a while.
class GeneralParticle : public Effect<>, public InstanceCounter<GeneralParticle> {
  public:
    // It emits for `emitTime` seconds, or all its life when that is 0 or longer than its life. One with an endless life
    // stays until its window lets it go.
    static engine::RefPtr<GeneralParticle> create(IWindow* window, const std::string& file, float lifetime,
                                                  uint32_t flags = EFFECT_UPDATED, float emitTime = 0);

    bool isAlive() const { return getHost() != nullptr; }
    engine::ParticleSystem* getSystem() const { return m_system.get(); }

  private:
    GeneralParticle() = default;

    engine::RefPtr<engine::ParticleSystem> m_system;
};
