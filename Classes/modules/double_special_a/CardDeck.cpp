/*
 * Picks cards at random out of forty, four suits of ten values, such that each fits a given test,
 * and remembers them all so that unseen ones come first.
 */
#include "modules/double_special_a/CardDeck.h"

#include <algorithm>
#include <cstdlib>

static bool isGuessed(const CardData& card, int guess) {
    if (guess >= CardDeck::GUESS_FIRST_SUIT) {
        // Guess 3 gives 1 + 3 - 2 = 2, the hearts.
        return card.getSuit() == CardData::SUIT_SPADES + guess - CardDeck::GUESS_FIRST_SUIT;
    }
    return (card.getValue() % 2 == 1) == (guess == CardDeck::GUESS_ODD);
}

CardData CardDeck::drawAny() {
    return draw([](const CardData&) { return true; });
}

CardData CardDeck::drawFor(int guess, bool won) {
    return draw([=](const CardData& card) { return isGuessed(card, guess) == won; });
}

// A card comes a second time only when all that fit have been seen.
CardData CardDeck::draw(const std::function<bool(const CardData&)>& fits) {
    std::vector<CardData> fresh;
    std::vector<CardData> seen;
    for (int suit = CardData::SUIT_SPADES; suit <= CardData::SUIT_CLUBS; ++suit) {
        for (int value = CardData::ACE_LOWEST; value <= CardData::ACE_HIGHEST; ++value) {
            const CardData card(static_cast<CardData::SUIT>(suit), static_cast<CardData::ACE>(value));
            if (fits(card)) (std::ranges::count(m_used, card) > 0 ? seen : fresh).push_back(card);
        }
    }
    // Needs at least one card that fits, or the remainder below would be by zero. An odd or even
    // guess leaves twenty either way, a suit ten when won and thirty when lost.
    const auto& choice = fresh.empty() ? seen : fresh;
    return m_used.emplace_back(choice[static_cast<size_t>(lrand48()) % choice.size()]);
}
