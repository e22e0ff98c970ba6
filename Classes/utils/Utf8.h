#pragma once

#include <string_view>

namespace utf8 {

// The character that begins at `position`, which moves behind it. False at the end, and where the text is not valid
// UTF-8; the position stays then.
bool next(std::string_view text, size_t& position, char32_t& character);

// Where the last character begins, so that text.substr(0, lastCharacter(text)) is without it.
size_t lastCharacter(std::string_view text);

// The longest beginning of at most `size` bytes that cuts no character in two.
std::string_view cut(std::string_view text, size_t size);

// Without a last character that has been cut in two.
std::string_view withoutHalfCharacter(std::string_view text);

}  // namespace utf8
