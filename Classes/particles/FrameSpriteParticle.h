#pragma once

#include <string>
#include <vector>

#include "engine/scene/ParticleSystem.h"
#include "particles/InstanceCounter.h"

// Particles that each play a sprite animation: coins that turn as they fly.
class FrameSpriteParticle : public engine::ParticleSystem, public InstanceCounter<FrameSpriteParticle> {
  public:
    // The frames' names hold one number, as in "smallcoins_a%04d.png".
    static engine::RefPtr<FrameSpriteParticle> create(const std::string& particleFile, const std::string& framesFile,
                                                      const std::string& frameNameFormat, int frameCount,
                                                      int firstIndex = 0);

  protected:
    ~FrameSpriteParticle() override;
    void updateParticle(Particle& particle, float dt) override;

  private:
    FrameSpriteParticle() = default;

    static inline std::map<std::string, int> m_mTexRef;  // frames file: particle systems that use it

    std::string m_framesFile;
    std::vector<Rect> m_frames;  // fractions of the texture
};
