/*
 * Defines a card that keeps its data and the side it shows, and a touchable guess that reports its
 * index when clicked. The table gives each guess its index while binding; the guess itself doesn't
 * know what the index means.
 */
#pragma once

#include "custom_controls/TouchablePicture.h"
#include "modules/double_special_a/CardData.h"

// A playing card, face up or face down.
class PictureCard : public Picture {
  public:
    using Picture::Picture;
    bool postAttachedFromXml() override;

    void setCardData(const CardData& card);
    const CardData& getCardData() const { return m_card; }
    void setShowCardBack(bool back);

  private:
    Picture* m_PicAce = nullptr;
    Picture* m_PicSuit1 = nullptr;
    Picture* m_PicSuit2 = nullptr;
    CardData m_card;
    // A new card lies face down until told otherwise.
    bool m_showsBack = true;
};

struct PictureCardGuessEvent : IEvent {
    explicit PictureCardGuessEvent(const std::string& id, int index = -1) : IEvent(id), index(index) {}
    int index;

    inline static const std::string CARD_SELECT = "CARD_SELECT";
};

// One of the guesses that the table offers.
class PictureCardGuess : public TouchablePicture {
  public:
    explicit PictureCardGuess(IWindow* parent = nullptr);

    void setIndex(int index) { m_index = index; }
    int getIndex() const { return m_index; }

  private:
    void onClicked() { dispatchEvent(PictureCardGuessEvent(PictureCardGuessEvent::CARD_SELECT, m_index)); }

    // Stays -1 until setIndex is called, and a click before that reports -1.
    int m_index = -1;
};
