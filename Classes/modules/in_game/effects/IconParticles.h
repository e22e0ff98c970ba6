#pragma once

#include "particles/Effect.h"
#include "particles/InstanceCounter.h"

// A frame that closes around an icon, and a burst of light. Also for a player's picture that changed.
class BonusIconParticle : public Effect<>, public InstanceCounter<BonusIconParticle> {
  public:
    static engine::RefPtr<BonusIconParticle> create(IWindow* window, uint32_t tag, uint32_t flags = EFFECT_IN_FRONT);

  private:
    BonusIconParticle() = default;
    bool init() override;
};

// A burst around a scatter icon.
class ScatterIconParticle : public Effect<>, public InstanceCounter<ScatterIconParticle> {
  public:
    static engine::RefPtr<ScatterIconParticle> create(IWindow* window, uint32_t tag);

  private:
    ScatterIconParticle() = default;
};
