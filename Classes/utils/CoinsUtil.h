#pragma once

#include <string>

// Amounts as the player reads them: 1,234,567.89, or 1.23M where room is short.
class CoinsUtil {
  public:
    // The last `impliedDecimals` digits of the amount are its fraction; at most `decimals` of them are shown. With more
    // than `abbreviateFrom` digits in front of the point (3, 6 or 9; 0 never) it is cut to K, M or B with
    // `abbreviatedDecimals` decimals. The pads keep zeros at the end.
    static std::string formatMoney(long long amount, int impliedDecimals = 2, int decimals = 2, int abbreviateFrom = 0,
                                   bool padAbbreviated = true, bool padPlain = false, int abbreviatedDecimals = 2);
    static std::string formatMoneyString(const std::string& integerDigits, const std::string& fractionDigits,
                                         int decimals, int abbreviateFrom, bool padAbbreviated, bool padPlain,
                                         int abbreviatedDecimals);
    // Zeros at the end, up to the length, or none at all.
    static void trimZero(std::string& digits, int length, bool pad);
};
