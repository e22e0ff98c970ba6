/*
 * Looks a login platform's name up by its number: 1 gives "facebook". The order of NAMES is
 * therefore fixed, and a number past its end gives the unknown entry.
 */
#include "utils/PlatformUtil.h"

#include <iterator>

std::string PlatformUtil::getPlatformName(unsigned platform) {
    static constexpr const char* NAMES[] = {"unknown platform", "facebook", "google", "orv",    "msn",
                                            "twitter",          "yahoo",    "guest",  "mailru", "kongregate",
                                            "linkin",           "openid"};
    return platform < std::size(NAMES) ? NAMES[platform] : NAMES[LOGIN_PLATFORM_UNKNOWN];
}
