/*
 * Rolls the side games with the caller's random numbers: crates as a finished list of rates, and a
 * card board that runs step by step, where a bomb stops further runs until it is undone.
 */
#include "server/machines/SideGames.h"

#include <algorithm>

std::vector<int> rollCrates(std::mt19937& random) {
    constexpr int RATES[] = {1, 1, 1, 1, 2, 2, 3, 5};
    constexpr size_t SAFE_CRATES = 2;
    constexpr size_t MOST_CRATES = 8;
    constexpr uint32_t CRATES_A_CRAB = 3;
    std::vector<int> rates;
    while (rates.size() < MOST_CRATES) {
        const bool isCrab = rates.size() >= SAFE_CRATES && random() % CRATES_A_CRAB == 0;
        rates.push_back(isCrab ? 0 : RATES[random() % std::size(RATES)]);
        if (isCrab) break;
    }
    return rates;
}

void MetaBoard::run(std::mt19937& random) {
    constexpr int BOMBS_A_WIN = 3;
    stopCard = static_cast<int>(random() % CARDS);
    isBombed = cards[stopCard] == BOMB;
    if (isBombed) {
        m_beforeBomb = multiplier;
        multiplier = std::max(multiplier / 2, 1);
        return;
    }
    multiplier += cards[stopCard];
    // A bomb returned above without using up a run. After the last win no more bombs are laid.
    if (--runsLeft == 0) return;
    // Four wins lay at most 12 bombs, and 17 cards can take them, so the search for free cards
    // ends.
    for (int bombs = 0; bombs < BOMBS_A_WIN;) {
        int& card = cards[random() % CARDS];
        if (card == BOMB || card == BIG_AWARD) continue;
        card = BOMB;
        ++bombs;
    }
}

void MetaBoard::undoBomb() {
    isBombed = false;
    multiplier = m_beforeBomb;
}
