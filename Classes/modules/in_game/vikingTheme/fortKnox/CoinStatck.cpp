/*
 * Shows a score as a number of visible coin pictures and works out how high the stack reaches.
 * setMaxScore fixes the worth of a coin and empties the stack, so it has to come before a score is
 * set.
 */
#include "modules/in_game/vikingTheme/fortKnox/CoinStatck.h"

#include <algorithm>

#include "ui/IWindow.h"

CoinStatck::CoinStatck(std::vector<IWindow*> pictures) : m_pictures(std::move(pictures)) {}

void CoinStatck::setMaxScore(int maxScore) {
    const int64_t coins = std::max(getCapacity(), 1);
    // Rounded up: 95 over 10 coins makes 10 a coin.
    m_step = (std::max(maxScore, 0) + coins - 1) / coins;
    setNumCoin(0);
}

void CoinStatck::setNumCoin(int count) {
    m_shown = std::clamp(count, 0, getCapacity());
    for (int i = 0; i < getCapacity(); ++i) m_pictures[i]->setVisible(i < m_shown);
}

int CoinStatck::getNumCoinByScore(int64_t score) const {
    int count = 0;
    while (count < getCapacity() && score >= (count + 1) * m_step) ++count;
    return count;
}

float CoinStatck::getOffsetByScore(int64_t score) const {
    const int count = getNumCoinByScore(score);
    if (count == 0) return 0;
    const IWindow* lowest = m_pictures.front();
    // Negative above the foot, since y grows downwards.
    const float offset = m_pictures[count - 1]->getPosition().y - (lowest->getPosition().y + lowest->getSize().height);
    if (count == getCapacity()) return offset;
    // The part of the next coin: 25 at 10 a coin is two coins and half of the third.
    const float share = static_cast<float>(score - count * m_step) / static_cast<float>(m_step);
    return offset - share * m_pictures[count]->getSize().height;
}
