/*
 * Splits a pattern into segments, each a piece of text and the number of the value behind it, and
 * joins them with the values in build(). Values are kept as strings in the order of the add()
 * calls.
 */
#include "utils/StringBuilder.h"

#include <cstdio>

namespace {

template <class Number>
std::string print(const char* format, Number value) {
    // A longer result is cut at 1023 characters.
    char buffer[1024];
    std::snprintf(buffer, sizeof buffer, format, value);
    return buffer;
}

}  // namespace

// "#1 and #0" becomes {"", 1}, {" and ", 0}, {"", -1}. A place has one digit, so "#12" is place 1
// and then "2". Values added before stay.
StringBuilder& StringBuilder::format(const char* pattern) {
    m_segments.clear();
    std::string text;
    for (const char* c = pattern; *c; ++c) {
        if (*c == '#' && c[1] >= '0' && c[1] <= '9') {
            m_segments.push_back({text, *++c - '0'});
            text.clear();
            continue;
        }
        text += *c;
        // Skips the second "#", so that "##1" gives "#1" and not a place.
        if (*c == '#' && c[1] == '#') ++c;
    }
    m_segments.push_back({text, -1});
    return *this;
}

StringBuilder& StringBuilder::add(int value, const char* format) { return add(print(format ? format : "%d", value)); }
StringBuilder& StringBuilder::add(unsigned value, const char* format) {
    return add(print(format ? format : "%u", value));
}
StringBuilder& StringBuilder::add(long long value, const char* format) {
    return add(print(format ? format : "%lld", value));
}
StringBuilder& StringBuilder::add(unsigned long long value, const char* format) {
    return add(print(format ? format : "%llu", value));
}
StringBuilder& StringBuilder::add(float value, const char* format) {
    return add(print(format ? format : "%f", static_cast<double>(value)));
}
StringBuilder& StringBuilder::add(const std::string& value) {
    m_arguments.push_back(value);
    return *this;
}

std::string StringBuilder::build() const {
    std::string text;
    for (const auto& segment : m_segments) {
        text += segment.text;
        const auto argument = static_cast<size_t>(segment.argument);
        if (segment.argument >= 0 && argument < m_arguments.size()) text += m_arguments[argument];
    }
    return text;
}
