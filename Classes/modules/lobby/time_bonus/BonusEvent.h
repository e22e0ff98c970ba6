#pragma once

#include <cstdint>
#include <string>

// The timed event that multiplies the time bonus. While none runs, amounts stay as they are.
namespace BonusEvent {

int64_t multiply(int64_t coins);
std::string describe(int64_t coins, int decimals);  // "500", or "500 X 2"

}  // namespace BonusEvent
