#pragma once

#include <cstdint>
#include <string>

// The prize of a ranking challenge in whole coins, multiplied while the event for that runs.
std::string formatRankingAward(int64_t coins);
std::string getRankingAwardLogo();  // a piece; empty without the event
