/*
 * Copies the text piece by piece and lets findPlaceholder() say where the next value goes; `next`
 * moves on only when a value was put in.
 */
#include "utils/Placeholders.h"

#include "utils/TextFormat.h"

std::string fillPlaceholders(std::string_view text, const std::vector<std::string>& values) {
    std::string filled;
    text_format::Placeholder found;
    bool isBroken = false;
    size_t from = 0;
    for (int next = 0; text_format::findPlaceholder(text, from, next, found, isBroken);) {
        filled += text.substr(from, found.begin - from);
        // In "50% extra" the blank is no flag.
        const bool isPercentSign = isBroken || text[found.begin + 1] == ' ';
        // A lone "%" is copied and the search resumes right behind it, so "100% %s" still gets its
        // value.
        if (isPercentSign || (found.conversion != '%' && found.argument >= std::ssize(values))) {
            filled += '%';
            from = found.begin + 1;
            continue;
        }
        filled += found.conversion == '%' ? "%" : values[found.argument];
        next += found.conversion != '%';
        from = found.end;
    }
    return filled += text.substr(from);
}
