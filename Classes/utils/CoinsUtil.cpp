/*
 * Turns whole amounts into text by working on their decimal digits, so nothing is rounded, only
 * cut off. formatMoney splits the digits at the implied point, and formatMoneyString adds commas,
 * decimals and the letter.
 */
#include "utils/CoinsUtil.h"

#include <algorithm>

#include "utils/StringUtil.h"

namespace {

size_t atLeastZero(int number) { return static_cast<size_t>(std::max(number, 0)); }

}  // namespace

std::string CoinsUtil::formatMoney(long long amount, int impliedDecimals, int decimals, int abbreviateFrom,
                                   bool padAbbreviated, bool padPlain, int abbreviatedDecimals) {
    // Negating as unsigned also works for the smallest long long, whose positive value doesn't fit
    // the signed type.
    const auto bits = static_cast<unsigned long long>(amount);
    std::string digits = std::to_string(amount < 0 ? 0 - bits : bits);
    const size_t implied = atLeastZero(impliedDecimals);
    // Makes sure a digit stands in front of the point: 5 with two implied decimals becomes 005, so
    // 0 and 05.
    if (digits.size() <= implied) digits.insert(0, implied + 1 - digits.size(), '0');
    const size_t point = digits.size() - implied;
    return (amount < 0 ? "-" : "") + formatMoneyString(digits.substr(0, point), digits.substr(point), decimals,
                                                       abbreviateFrom, padAbbreviated, padPlain, abbreviatedDecimals);
}

std::string CoinsUtil::formatMoneyString(const std::string& integerDigits, const std::string& fractionDigits,
                                         int decimals, int abbreviateFrom, bool padAbbreviated, bool padPlain,
                                         int abbreviatedDecimals) {
    const size_t count = integerDigits.size();
    const size_t step = abbreviateFrom < 3 ? 0 : abbreviateFrom < 6 ? 3 : abbreviateFrom < 9 ? 6 : 9;
    size_t unit = 0;  // digits that the letter stands for
    // At least one digit stays in front of the letter: 4 digits give unit 3 and leave one, 7 give
    // unit 6 and leave one.
    if (step != 0 && count > step) unit = std::max<size_t>(step, count <= 6 ? 3 : count <= 9 ? 6 : 9);

    std::string tail;
    if (unit == 0) {
        tail = fractionDigits.substr(0, atLeastZero(decimals));
        trimZero(tail, decimals, padPlain);
    } else {
        // 1234567 with unit 6 splits into 1 and 234567; two decimals keep 23, which makes 1.23M.
        // The fraction digits play no part here.
        tail = integerDigits.substr(count - unit).substr(0, atLeastZero(abbreviatedDecimals));
        trimZero(tail, abbreviatedDecimals, padAbbreviated);
    }
    std::string text = StringUtil::formatStringWithComma(integerDigits.substr(0, count - unit));
    if (!tail.empty()) text += "." + tail;
    if (unit != 0) text += unit == 3 ? 'K' : unit == 6 ? 'M' : 'B';
    return text;
}

void CoinsUtil::trimZero(std::string& digits, int length, bool pad) {
    if (pad) {
        digits.resize(std::max(digits.size(), atLeastZero(length)), '0');
    } else {
        // With only zeros, find_last_not_of returns npos, and npos + 1 is 0, so everything goes
        // and no point is written.
        digits.erase(digits.find_last_not_of('0') + 1);
    }
}
