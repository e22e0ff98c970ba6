#pragma once

#include <vector>

#include "events/IEventDispatcher.h"

class IWindow;

// A score as a stack of coins, each worth the same share of the highest score.
class CoinStatck : public IEventDispatcher {
  public:
    explicit CoinStatck(std::vector<IWindow*> pictures);  // the lowest first

    void setMaxScore(int maxScore);
    void setScore(int64_t score) { setNumCoin(getNumCoinByScore(score)); }
    void setNumCoin(int count);
    void incCoin() { setNumCoin(m_shown + 1); }
    int64_t getScore() const { return m_shown * m_step; }  // of the coins on show
    bool isFull() const { return m_shown == getCapacity(); }
    int getNumCoinByScore(int64_t score) const;
    float getOffsetByScore(int64_t score) const;  // from the foot of the stack, y downwards

  private:
    int getCapacity() const { return static_cast<int>(m_pictures.size()); }

    std::vector<IWindow*> m_pictures;
    int64_t m_step = 0;
    int m_shown = 0;
};
