#pragma once

#include <string>
#include <utility>
#include <vector>

using ZipContent = std::vector<std::pair<std::string, std::string>>;  // name, text

// A zip package, compressed.
std::string makeZip(const ZipContent& content);
