/*
 * Fills printf-like texts with typed values. fill() first checks the whole text against the kinds
 * of the values, then walks through its placeholders, and append() prints each value with a format
 * of its own.
 */
#include "utils/TextFormat.h"

#include <cstdio>
#include <vector>

namespace text_format {

namespace {

void append(std::string& out, std::string_view text, const Placeholder& place, const Value& value) {
    std::string format = "%";
    // Length letters such as "l" are left out here, as the branches below add those that match the
    // type really passed.
    format += text.substr(place.options, place.optionsEnd - place.options);
    const auto print = [&](auto number) {
        // The first call only measures; the second needs room for its NUL, which is then removed.
        const int length = std::snprintf(nullptr, 0, format.c_str(), number);
        if (length <= 0) return;
        const size_t end = out.size();
        out.resize(end + static_cast<size_t>(length) + 1);
        std::snprintf(&out[end], static_cast<size_t>(length) + 1, format.c_str(), number);
        out.pop_back();
    };
    if (place.kind == Kind::Text) {
        format += 's';
        // The copy supplies the NUL that a string_view may lack.
        print(std::string(value.text).c_str());
    } else if (place.kind == Kind::Real) {
        format += place.conversion;
        print(value.real);
    } else if (place.conversion == 'c') {
        format += 'c';
        print(static_cast<int>(value.integer));
    } else if (place.conversion == 'd' || place.conversion == 'i') {
        format += "lld";
        print(static_cast<long long>(value.integer));
    } else {  // as wide as the value was, so that an int of -1 is ffffffff
        format += "ll";
        format += place.conversion;
        const auto bits = static_cast<unsigned long long>(value.integer);
        // Shifting by 64 would be undefined, so values of 8 bytes skip the mask.
        print(value.size < 8 ? bits & ((1ULL << (value.size * 8)) - 1) : bits);
    }
}

}  // namespace

std::string fill(std::string_view text, std::string_view fallback, const Value* values, size_t count) {
    std::vector<Kind> kinds;
    for (size_t i = 0; i < count; ++i) kinds.push_back(values[i].kind);
    // The fallback isn't checked here and must fit the values, because the loop below indexes them
    // without a test.
    if (!fits(text, kinds.data(), count)) text = fallback;

    std::string out;
    Placeholder place;
    bool broken = false;
    int next = 0;
    size_t from = 0;
    for (; findPlaceholder(text, from, next, place, broken); from = place.end) {
        out += text.substr(from, place.begin - from);
        if (place.conversion == '%') {
            out += '%';
        } else {
            append(out, text, place, values[place.argument]);
            ++next;
        }
    }
    return out += text.substr(from);
}

}  // namespace text_format
