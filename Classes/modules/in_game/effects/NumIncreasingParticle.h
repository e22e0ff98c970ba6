#pragma once

#include <cstdint>

#include "engine/scene/Labels.h"
#include "engine/scene/Sprite.h"
#include "particles/Effect.h"
#include "particles/InstanceCounter.h"

// A number that counts up what was won, and hands it to the top bar's coins as it goes.
class NumIncreasingParticle : public Effect<>, public InstanceCounter<NumIncreasingParticle> {
  public:
    // Amounts in hundredths of a coin. It stands on the offset from the middle of the screen, y up.
    static engine::RefPtr<NumIncreasingParticle> create(IWindow* window, int64_t from, int64_t to, float duration,
                                                        float lifetime, const Point& offset = {});

    void update(float dt) override;

  private:
    NumIncreasingParticle() = default;

    void growTo(float scale);

    engine::RefPtr<engine::BitmapLabel> m_label;
    engine::RefPtr<engine::Sprite> m_plate;
    Point m_offset;
    int64_t m_from = 0;
    int64_t m_to = 0;
    int64_t m_lastShown = 0;
    float m_duration = 0;
    float m_elapsed = 0;
    bool m_faded = false;
};
