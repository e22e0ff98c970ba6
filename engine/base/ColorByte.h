#pragma once

#include <algorithm>
#include <cstdint>

namespace engine {

// A colour's share, 0 to 1, as 0 to 255.
inline uint8_t toByte(float share) { return static_cast<uint8_t>(std::min(1.0f, std::max(0.0f, share)) * 255 + 0.5f); }

}  // namespace engine
