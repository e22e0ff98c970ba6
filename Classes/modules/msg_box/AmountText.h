#pragma once

#include <cstdint>
#include <string>

#include "utils/CoinsUtil.h"
#include "utils/Saturated.h"

// How the boxes write amounts. Coins come in hundredths.
namespace AmountText {

inline std::string twoDecimals(int64_t coins) { return CoinsUtil::formatMoney(coins, 2, 2, 0, true, false, 2); }
inline std::string whole(int64_t coins) { return CoinsUtil::formatMoney(coins, 2, 0, 0, true, false, 2); }
inline std::string billions(int64_t coins) { return CoinsUtil::formatMoney(coins, 2, 0, 9, true, false, 2); }
inline std::string plain(int64_t number) { return CoinsUtil::formatMoney(number, 0, 0, 0, true, false, 2); }

// Both factors come from outside.
inline int64_t times(int64_t first, int64_t second) {
    return saturatedProduct(first, static_cast<long double>(second));
}

}  // namespace AmountText
