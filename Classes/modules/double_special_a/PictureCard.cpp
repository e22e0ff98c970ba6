/*
 * Draws the cards and turns clicks on the guesses into events. setCardData chooses the pictures of
 * number and suit, while setShowCardBack decides whether they are seen, so a card can get its data
 * while it lies face down.
 */
#include "modules/double_special_a/PictureCard.h"

#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

namespace {

// Runs at program start, so that layouts can name both classes; the second is registered only if
// the first succeeded.
const bool registered = registerWindow<PictureCard, PictureParser>("PictureCard") &&
                        registerWindow<PictureCardGuess, PictureParser>("PictureCardGuess");

const char* getSuitPiece(CardData::SUIT suit) {
    switch (suit) {
        case CardData::SUIT_SPADES:
            return "double_special_a_icon05";
        case CardData::SUIT_HEARTS:
            return "double_special_a_icon07";
        case CardData::SUIT_DIAMONDS:
            return "double_special_a_icon04";
        case CardData::SUIT_CLUBS:
            return "double_special_a_icon06";
        default:
            return "null";
    }
}

// A red card with value 7 gives double_special_a_rednumber07. A value beyond the two aces has no
// picture and gives "null".
std::string getNumberPiece(const CardData& card) {
    if (card.getValue() < CardData::ACE_LOWEST || card.getValue() > CardData::ACE_HIGHEST) return "null";
    const bool isRed = card.getSuit() == CardData::SUIT_HEARTS || card.getSuit() == CardData::SUIT_DIAMONDS;
    return isRed ? formatText("double_special_a_rednumber%02d", card.getValue())
                 : formatText("double_special_a_blacknumber%02d", card.getValue());
}

float getNumberScale(CardData::ACE value) {
    return value == CardData::ACE_LOWEST ? 0.85f : value == CardData::ACE_HIGHEST ? 1.2f : 0.79f;
}

}  // namespace

bool PictureCard::postAttachedFromXml() {
    bind(m_PicAce, "m_PicAce");
    bind(m_PicSuit1, "m_PicSuit1");
    bind(m_PicSuit2, "m_PicSuit2");
    // The side may have been chosen before the pictures were bound, so it is applied again now
    // that they are there.
    setShowCardBack(m_showsBack);
    return true;
}

void PictureCard::setCardData(const CardData& card) {
    m_card = card;
    for (Picture* suit : {m_PicSuit1, m_PicSuit2}) {
        if (suit) suit->setPieceInfo(getSuitPiece(card.getSuit()));
    }
    if (!m_PicAce) return;
    m_PicAce->setPieceInfo(getNumberPiece(card));
    m_PicAce->setScale(getNumberScale(card.getValue()));
}

void PictureCard::setShowCardBack(bool back) {
    m_showsBack = back;
    setPieceInfo(back ? "double_special_a_panel02" : "double_special_a_panel01");
    for (Picture* print : {m_PicAce, m_PicSuit1, m_PicSuit2}) showIfPresent(print, !back);
}

PictureCardGuess::PictureCardGuess(IWindow* parent) : TouchablePicture(parent) {
    // The guess listens to its own click, so that onClicked can raise an event that carries the
    // index.
    registerEvent(ButtonEvent::BUTTON_CLICKED, this, &PictureCardGuess::onClicked);
}
