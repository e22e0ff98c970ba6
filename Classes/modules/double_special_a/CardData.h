/*
 * Holds a suit and a value as one object that can be compared; a default one has neither.
 */
#pragma once

// A playing card of the gamble.
class CardData {
  public:
    enum SUIT { SUIT_NONE = 0, SUIT_SPADES = 1, SUIT_HEARTS = 2, SUIT_DIAMONDS = 3, SUIT_CLUBS = 4 };
    // The values 2 to 9 have no names, but the fixed int type lets them be cast to ACE.
    enum ACE : int { ACE_NONE = 0, ACE_LOWEST = 1, ACE_HIGHEST = 10 };  // its value

    CardData() = default;
    CardData(SUIT suit, ACE value) : m_suit(suit), m_value(value) {}
    CardData(const CardData&) = default;
    CardData& operator=(const CardData&) = default;
    virtual ~CardData() = default;

    SUIT getSuit() const { return m_suit; }
    ACE getValue() const { return m_value; }
    bool operator==(const CardData&) const = default;

  private:
    SUIT m_suit = SUIT_NONE;
    ACE m_value = ACE_NONE;
};
