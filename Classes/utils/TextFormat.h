#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

// What stands behind formatTranslated() and its relatives in Localization.h: printf placeholders whose values know
// their types. A text can't read what isn't there, wherever it comes from.
namespace text_format {

enum class Kind : uint8_t { Integer, Real, Text };

struct Placeholder {
    size_t begin = 0;    // of the "%"
    size_t end = 0;      // past the conversion letter
    size_t options = 0;  // where flags, width and precision begin
    size_t optionsEnd = 0;
    int argument = 0;     // from 0
    char conversion = 0;  // '%' for a doubled one
    Kind kind = Kind::Integer;
};

// The next placeholder at or after `from`. False at the end of the text; `broken` when one can't be understood.
constexpr bool findPlaceholder(std::string_view text, size_t from, int nextArgument, Placeholder& found, bool& broken) {
    constexpr auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    const auto at = [text](size_t i) { return i < text.size() ? text[i] : '\0'; };
    size_t i = text.find('%', from);
    if (i == std::string_view::npos) return false;
    found = {};
    found.begin = i++;
    found.argument = nextArgument;
    if (isDigit(at(i)) && at(i) != '0' && at(i + 1) == '$') {  // "%2$s", for translations that change the order
        found.argument = at(i) - '1';
        i += 2;
    }
    found.options = i;
    while (at(i) == '-' || at(i) == '+' || at(i) == ' ' || at(i) == '0' || at(i) == '#') ++i;
    size_t digits = i;
    while (isDigit(at(i))) ++i;
    broken = i - digits > 3;
    if (at(i) == '.') {
        digits = ++i;
        while (isDigit(at(i))) ++i;
        broken = broken || i - digits > 3;
    }
    found.optionsEnd = i;
    while (at(i) == 'l' || at(i) == 'h' || at(i) == 'z') ++i;
    found.conversion = at(i);
    found.end = i + 1;
    switch (found.conversion) {
        case 'd':
        case 'i':
        case 'u':
        case 'x':
        case 'X':
        case 'c':
            found.kind = Kind::Integer;
            break;
        case 'f':
        case 'e':
        case 'g':
            found.kind = Kind::Real;
            break;
        case 's':
            found.kind = Kind::Text;
            break;
        case '%':
            broken = broken || found.end != found.begin + 2;
            break;
        default:
            broken = true;
    }
    return true;
}

// Whether the text has a place for each of the values, and only for them.
constexpr bool fits(std::string_view text, const Kind* kinds, size_t count) {
    Placeholder found;
    bool broken = false;
    uint32_t used = 0;
    int next = 0;
    for (size_t from = 0; findPlaceholder(text, from, next, found, broken); from = found.end) {
        if (broken) return false;
        if (found.conversion == '%') continue;
        if (found.argument >= static_cast<int>(count) || kinds[found.argument] != found.kind) return false;
        used |= 1U << found.argument;
        ++next;
    }
    return used == (1U << count) - 1;
}

template <class Value>
constexpr Kind kindOf() {
    using Plain = std::remove_cvref_t<Value>;
    if constexpr (std::is_floating_point_v<Plain>) {
        return Kind::Real;
    } else if constexpr (std::is_integral_v<Plain> || std::is_enum_v<Plain>) {
        return Kind::Integer;
    } else {
        static_assert(std::is_convertible_v<const Plain&, std::string_view>, "numbers and texts only");
        return Kind::Text;
    }
}

struct Value {
    template <class Type>
    Value(const Type& value) : kind(kindOf<Type>()) {
        if constexpr (kindOf<Type>() == Kind::Real) {
            real = static_cast<double>(value);
        } else if constexpr (kindOf<Type>() == Kind::Integer) {
            integer = static_cast<int64_t>(value);
            size = sizeof(value);
        } else if constexpr (std::is_pointer_v<Type>) {
            text = value ? std::string_view(value) : std::string_view();
        } else {
            text = value;
        }
    }

    Kind kind;
    uint8_t size = 8;
    int64_t integer = 0;
    double real = 0;
    std::string_view text;
};

// Not constexpr: the compiler names it where the placeholders of a text don't fit the values behind it.
void placeholdersDoNotFitTheValues();

// A text in the code, checked against the types of its values while compiling.
template <class... Values>
class Literal {
  public:
    template <class Text>
    requires std::convertible_to<const Text&, std::string_view>
    consteval Literal(const Text& text) : m_text(text) {
        constexpr std::array<Kind, sizeof...(Values) + 1> kinds{kindOf<Values>()...};
        if (!fits(m_text, kinds.data(), sizeof...(Values))) placeholdersDoNotFitTheValues();
    }
    std::string_view get() const { return m_text; }

  private:
    std::string_view m_text;
};

template <class... Values>
using LiteralFor = Literal<std::type_identity_t<Values>...>;

// Fills `text`, or `fallback` where the text has other placeholders.
std::string fill(std::string_view text, std::string_view fallback, const Value* values, size_t count);

}  // namespace text_format
