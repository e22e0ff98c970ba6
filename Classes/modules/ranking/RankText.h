#pragma once

#include <cstdint>
#include <string>

// What rankings write into their narrow rows. Amounts are in hundredths.
namespace RankText {

std::string amount(int64_t amount, int decimals = 2);  // 12.5, 1.23K
std::string countdown(int seconds);                    // 00 : 01 : 30
std::string pastTime(int64_t serverTime);              // "5 minutes ago", and never in the future

}  // namespace RankText
