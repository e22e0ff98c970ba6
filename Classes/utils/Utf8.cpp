/*
 * Walks through UTF-8 text and shortens it without splitting a character. next() decodes strictly,
 * while cut() only looks for continuation bytes; lastCharacter() builds on cut(), and
 * withoutHalfCharacter() uses both to test the end of a text.
 */
#include "utils/Utf8.h"

namespace utf8 {

namespace {

bool continues(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; }

}  // namespace

bool next(std::string_view text, size_t& position, char32_t& character) {
    if (position >= text.size()) return false;
    const auto first = static_cast<unsigned char>(text[position]);
    // 0 marks bytes that can't begin a character: continuation bytes, 0xC0 and 0xC1, which would
    // only encode ASCII in two bytes, and those from 0xF5 on, beyond 0x10FFFF.
    const size_t length = first < 0x80   ? 1
                          : first < 0xC2 ? 0
                          : first < 0xE0 ? 2
                          : first < 0xF0 ? 3
                          : first < 0xF5 ? 4
                                         : 0;
    if (length == 0 || text.size() - position < length) return false;
    // The shift leaves the first byte's payload bits. E2 82 AC has length 3 and mask 0x0F: 2, then
    // 0x82, then 0x20AC.
    char32_t value = length == 1 ? first : first & (0x7F >> length);
    for (size_t i = 1; i < length; ++i) {
        if (!continues(text[position + i])) return false;
        value = value << 6 | (static_cast<unsigned char>(text[position + i]) & 0x3F);
    }
    const bool tooLong = (length == 3 && value < 0x800) || (length == 4 && value < 0x10000);
    const bool surrogate = value >= 0xD800 && value < 0xE000;
    if (tooLong || surrogate || value > 0x10FFFF) return false;
    position += length;
    character = value;
    return true;
}

size_t lastCharacter(std::string_view text) { return text.empty() ? 0 : cut(text, text.size() - 1).size(); }

std::string_view cut(std::string_view text, size_t size) {
    // Past this line text[size] exists: it is the first byte left out.
    if (size >= text.size()) return text;
    while (size > 0 && continues(text[size])) --size;
    return text.substr(0, size);
}

std::string_view withoutHalfCharacter(std::string_view text) {
    const size_t last = lastCharacter(text);
    size_t position = last;
    char32_t character = 0;
    return next(text, position, character) ? text : text.substr(0, last);
}

}  // namespace utf8
