#pragma once

#include <string>

namespace engine {

// An error line for a resource that was asked for and isn't there, as "style bs_box is missing". Only the first time,
// because some are asked for in every frame.
void logMissing(const char* kind, const std::string& name);

}  // namespace engine
