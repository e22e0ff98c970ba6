#pragma once

#include <string>

#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/StringUtil.h"

// What a narrow card says of a player.
namespace PlayerTexts {

inline std::string name(const std::string& fullName) {
    std::string text;
    StringUtil::playerNameFormat(text, fullName);
    return text;
}
inline std::string coins(int64_t amount) { return CoinsUtil::formatMoney(amount, 2, 2, 3, true, false, 2); }
inline std::string level(int64_t number) { return formatTranslated("Lv.%d", number); }

}  // namespace PlayerTexts
