#pragma once

#include <physfs.h>

#include <string>

namespace engine {

// A package as PhysicsFS reads it: through one descriptor that stays open. Opened by path it would be read from
// whatever lies there by now, and break as soon as an update replaces it. Null when there is no such file.
PHYSFS_Io* openPackage(const std::string& path);
// The same with a copy of these bytes, which lies in no folder.
PHYSFS_Io* openPackageOf(const std::string& bytes);

}  // namespace engine
