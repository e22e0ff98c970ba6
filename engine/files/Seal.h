#pragma once

#include <optional>
#include <string>

namespace engine {

// A text that can only be read, and only be changed, with the key. The label is sealed with it: a text does not open
// under another one.
constexpr size_t SEAL_KEY_SIZE = 32;

std::string makeSealKey();  // from the system's random source; empty when that fails
std::string seal(const std::string& text, const std::string& label, const std::string& key);
bool isSealed(const std::string& text);
std::optional<std::string> unseal(const std::string& text, const std::string& label, const std::string& key);

}  // namespace engine
