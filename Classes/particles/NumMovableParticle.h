#pragma once

#include <cstdint>
#include <vector>

#include "particles/Effect.h"
#include "particles/InstanceCounter.h"

// What was behind each of a row of buttons: numbers that rise from them. The first value belongs to the chosen one, the
// others follow in their order.
class NumMovableParticle : public Effect<>, public InstanceCounter<NumMovableParticle> {
  public:
    static engine::RefPtr<NumMovableParticle> create(IWindow* window, int chosen, const std::vector<IWindow*>& buttons,
                                                     const std::vector<int64_t>& values);

  private:
    NumMovableParticle() = default;
};
