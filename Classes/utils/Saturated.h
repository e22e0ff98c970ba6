#pragma once

#include <cstdint>
#include <limits>

// Reckoning with amounts from the server, which may be anything: what doesn't fit is the nearest that does.
inline int64_t saturated(long double amount) {
    using Limits = std::numeric_limits<int64_t>;
    if (amount >= static_cast<long double>(Limits::max())) return Limits::max();
    return amount > static_cast<long double>(Limits::min()) ? static_cast<int64_t>(amount) : Limits::min();
}

inline int64_t saturatedSum(int64_t first, int64_t second) {
    return saturated(static_cast<long double>(first) + static_cast<long double>(second));
}
inline int64_t saturatedDifference(int64_t first, int64_t second) {
    return saturated(static_cast<long double>(first) - static_cast<long double>(second));
}
inline int64_t saturatedProduct(int64_t amount, long double factor) {
    return saturated(static_cast<long double>(amount) * factor);
}
