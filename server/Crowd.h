#pragma once

#include <cstdint>
#include <random>
#include <string>
#include <vector>

// One of the invented players who fill friend lists, rankings, matches and tournaments. The account service knows
// their names and pictures, the game server their levels and coins. Coins and experience are in hundredths.
struct CrowdPlayer {
    int64_t orvId = 0;
    std::string name;  // some in other scripts, some too long for any card
    int32_t level = 1;
    int64_t coins = 0;
    int64_t exp = 0;
};

// More than a ranking of a hundred takes, always the same, and in no order of merit.
const std::vector<CrowdPlayer>& getCrowd();
const CrowdPlayer* findInCrowd(int64_t orvId);
// So many different ones, or all there are.
std::vector<const CrowdPlayer*> pickFromCrowd(std::mt19937& dice, size_t count);
