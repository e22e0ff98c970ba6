/*
 * Gives each matter its own generator, made at first use, and decides rare things by chance or by
 * counting turns.
 */
#include "server/Luck.h"

std::mt19937& Luck::dice(const std::string& matter) {
    const auto [dice, isNew] = m_dice.try_emplace(matter);
    if (isNew) {
        std::vector<uint32_t> words(matter.begin(), matter.end());
        // A given seed comes first; without one the fixed order takes 0.
        words.push_back(m_seed.value_or(m_isFixed ? 0 : std::random_device()()));
        std::seed_seq seeds(words.begin(), words.end());
        dice->second.seed(seeds);
    }
    return dice->second;
}

bool Luck::strikes(const std::string& matter, uint32_t oneIn, uint32_t firstTurn) {
    if (!m_isFixed) return dice(matter)() % oneIn == 0;
    const uint32_t turn = ++m_turns[matter];
    // With firstTurn 3 and oneIn 5 it strikes at turns 3, 8 and 13.
    return turn >= firstTurn && (turn - firstTurn) % oneIn == 0;
}
