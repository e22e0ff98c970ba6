/*
 * Plays the outcome of a run on copies laid over the cards, so the cards beneath stay as they are.
 * The play methods get their copy from addCopyOf, which gives it the id and the place of the
 * original, then choose its face and start a show. Copies stay until clear() removes them.
 * setPanelMetaGame has to come first, since without a board no copy is made.
 */
#include "modules/meta_game/board/PanelMetaGameMask.h"

#include "modules/meta_game/board/PanelMetaGame.h"
#include "modules/meta_game/board/PanelMetaGameCard.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelMetaGameMask, PanelParser>("PanelMetaGameMask");

const uint32_t PanelMetaGameMask::ACTID_MASK_FADE_IN = ActionMgr::getInstance()->genId();
const uint32_t PanelMetaGameMask::ACTID_MASK_FADE_OUT = ActionMgr::getInstance()->genId();
const uint32_t PanelMetaGameMask::ACTID_SHOW_BOMB_ICON = ActionMgr::getInstance()->genId();

// The cards run clockwise from the top left; a bomb comes from the middle of the board.
static Point getWayToTheMiddle(int cardId, const Size& card) {
    // Ids up to 6 are the top row, 7 and 8 the right side, 9 to 15 the bottom row and the rest the
    // left side. A card 120 wide with id 7 starts 140 to the left of its place.
    constexpr float GAP = 20;
    if (cardId <= 6) return {0, card.height + GAP};
    if (cardId <= 8) return {-card.width - GAP, 0};
    if (cardId <= 15) return {0, -card.height - GAP};
    return {card.width + GAP, 0};
}

void PanelMetaGameMask::fadeIn() {
    setAlpha(0);
    m_sequences.run(new ActionAlphaTo(this, 0, 1, 0.3f, ACTID_MASK_FADE_IN));
}

void PanelMetaGameMask::fadeOut() { m_sequences.run(new ActionAlphaTo(this, 0.5f, 0, 0.3f, ACTID_MASK_FADE_OUT)); }

void PanelMetaGameMask::clear() {
    // The movements hold pointers to the copies, so they have to end before the copies are
    // removed.
    m_sequences.stopAll();
    removeAllChildren(true);
}

PanelMetaGameCard* PanelMetaGameMask::addCopyOf(int cardId) {
    const PanelMetaGameCard* original = m_board ? m_board->getCard(cardId) : nullptr;
    PanelMetaGameCard* copy = original ? PanelMetaGameCard::clone() : nullptr;
    if (!copy) return nullptr;
    addChild(copy);
    copy->setDataIndex(cardId);
    CoordinateUtil::setScreenPosition(copy, original->getIconScreenPosition());
    return copy;
}

void PanelMetaGameMask::playWinningIconAct(int cardId) {
    PanelMetaGameCard* card = addCopyOf(cardId);
    if (!card) return;
    card->updataCard(false);
    card->playSelectedLightFlickerAct();
}

void PanelMetaGameMask::playBombIconExplodeAct(int cardId) {
    PanelMetaGameCard* card = addCopyOf(cardId);
    if (!card) return;
    card->setBombView();
    card->playBombExplode();
}

void PanelMetaGameMask::playShowBombIcon() {
    for (const int cardId : HandlerMetaGame::getInstance()->getNewBombViewIndex()) {
        PanelMetaGameCard* bomb = addCopyOf(cardId);
        if (!bomb) continue;
        // Read before the copy is moved away, as the slide has to end here.
        const Point place = bomb->getPosition();
        bomb->setBombView();
        bomb->setPosition(place + getWayToTheMiddle(cardId, bomb->getSize()));
        m_sequences.start(ACTID_SHOW_BOMB_ICON)
            .then(new ActionMoveTo(bomb, bomb->getPosition(), place, 0.2f))
            .wait(0.2f)
            .scale(bomb, 1, 1.2f, 0.2f)
            .wait(0.2f)
            .scale(bomb, 1.2f, 1, 0.2f);
    }
}
