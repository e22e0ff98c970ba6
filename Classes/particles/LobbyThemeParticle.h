#pragma once

#include "engine/scene/ParticleSystem.h"
#include "particles/InstanceCounter.h"

// Turning light and sparks behind a theme's icon. A plain node: whoever makes it attaches and enters it.
class LobbyThemeParticle : public engine::ParticleSystem, public InstanceCounter<LobbyThemeParticle> {
  public:
    static engine::RefPtr<LobbyThemeParticle> create();

  private:
    LobbyThemeParticle() = default;
};
