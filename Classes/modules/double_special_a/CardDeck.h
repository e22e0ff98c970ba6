#pragma once

#include <functional>
#include <vector>

#include "modules/double_special_a/CardData.h"

// The cards of one gamble. The server only says whether a guess has won; the deck finds a card that agrees.
class CardDeck {
  public:
    // The other four guesses are the suits, in their order.
    enum GUESS { GUESS_ODD = 0, GUESS_EVEN = 1, GUESS_FIRST_SUIT = 2, NUM_GUESSES = 6 };

    CardData drawAny();
    CardData drawFor(int guess, bool won);

  private:
    CardData draw(const std::function<bool(const CardData&)>& fits);

    std::vector<CardData> m_used;
};
