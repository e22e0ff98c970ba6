#pragma once

#include <string>

#include "particles/Effect.h"
#include "particles/InstanceCounter.h"
#include "particles/LineParticle.h"

// Two sparks that run twice around a window.
class OutlineParticle : public Effect<>, public InstanceCounter<OutlineParticle> {
  public:
    // Speed in units a second.
    static engine::RefPtr<OutlineParticle> create(IWindow* window, const std::string& file, float speed);

  private:
    OutlineParticle() = default;
};

// Two sparks that run around a window until their owner deletes this.
class LoopOutlineParticle : public InstanceCounter<LoopOutlineParticle> {
  public:
    static LoopOutlineParticle* create(IWindow* window, const std::string& file, float speed);
    ~LoopOutlineParticle() { release(); }

    void release();

  private:
    LoopOutlineParticle() = default;

    engine::RefPtr<LineParticle> m_sparks[2];
};
