/*
 * Runs the card table: it binds the controls of the layout, shows the sums, and builds the
 * timelines that deal, move and turn the cards and pop up the toast. The caller gets those
 * timelines and plays them. They share m_handledCard, set when a flight starts or a reveal is
 * built and read by the code that turns a card, and m_flipScale, the size a turn works from. Call
 * reset before a new deal, since it alone turns m_isDealing back on. Clicks leave as
 * PanelDsaEvents; the table doesn't judge a guess itself.
 */
#include "modules/double_special_a/PanelDsa.h"

#include <cmath>

#include "custom_controls/BgColorList.h"
#include "modules/double_special_a/CardDeck.h"
#include "modules/double_special_a/PanelDsaLose.h"
#include "modules/double_special_a/PanelDsaWon5.h"
#include "modules/double_special_a/PictureCard.h"
#include "modules/sound/SoundMgr.h"
#include "ui/Actions.h"
#include "ui/actions/ActionTimeLine.h"
#include "ui/controls/Button.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/UiParser.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

namespace {

constexpr Point PILE{356, 178};
constexpr Point CENTER{575, 180};
constexpr float CENTER_SCALE = 1.48f;
constexpr float HALF_TURN = 3.14f;
constexpr float FLIP_SECONDS = 0.5f;

// Fills rows of eight from the left: index 0 lies at (774, 141), index 7 at (1068, 141), and index
// 8 starts the second row at (774, 220).
Point getPlaceInRow(int index) {
    constexpr int CARDS_A_ROW = 8;
    return {static_cast<float>(774 + 42 * (index % CARDS_A_ROW)), static_cast<float>(141 + 79 * (index / CARDS_A_ROW))};
}

std::array<IWindow*, 2> getCovers() { return {PanelDsaLose::getInstance(), PanelDsaWon5::getInstance()}; }

}  // namespace

PanelDsa* PanelDsa::getInstance() {
    static LivePtr<PanelDsa> instance;
    // The LivePtr empties when the scene deletes the table, so the next call builds a new one,
    // which must be initialised again.
    if (!instance) instance = new PanelDsa;  // its scene owns it
    return instance.get();
}

PanelDsa::~PanelDsa() {
    for (IWindow* panel : getCovers()) delete panel;
}

bool PanelDsa::initialize() {
    if (!UiParser::getInstance()->attachFromFile("ui/huds/1280x720/Flop_game.xml", this)) return false;
    PanelDsaLose::getInstance()->initialize();
    PanelDsaWon5::getInstance()->initialize();
    return true;
}

bool PanelDsa::postAttachedFromXml() {
    bindBackground();
    bind(m_LblPrompt, "m_Label1");
    if (bind(m_LblWinCoins, "m_banner/m_LblWinCoins")) m_LblWinCoins->setColorStyle("cs_yellowTxt");
    bindGuesses();
    bindCards();
    bind(m_LblToast, "m_PanelToast/m_LblToast");
    if (bind(m_PanelToast, "m_PanelToast")) {
        removeChild(m_PanelToast, false);
        addChild(m_PanelToast);
    }
    hideToast(true);
    bind(m_Button1, "m_Button1");
    onClick(m_Button1, &PanelDsa::onTake);
    return SoundPanel::postAttachedFromXml();
}

// One picture, and its mirror image.
void PanelDsa::bindBackground() {
    PictureBg* left = nullptr;
    PictureBg* right = nullptr;
    if (!bind(left, "m_PicBgLeft") || !bind(right, "m_PicBgRight")) return;
    right->setFlipXY(true, false);
    right->setBgStyle("null");
    right->setPieceInfo(left->getPieceInfo());
    for (PictureBg* half : {left, right}) half->setFinalColor(BgColorList::COLORS[1]);
}

void PanelDsa::bindGuesses() {
    bind(m_LblParity, "m_Panel2/m_Label1");
    bind(m_LblSuit, "m_Panel1/m_Label1");
    showIfPresent(findByPath("m_Panel2/m_Label2"), false);
    showIfPresent(findByPath("m_Panel1/m_Label2"), false);
    for (int index = 0; index < CardDeck::NUM_GUESSES; ++index) {
        PictureCardGuess* guess = nullptr;
        // The first guesses are buttons counted from 1, while the suits are pictures that keep the
        // guess index in their names: index 0 is m_Button1, but the first suit is m_Picture
        // followed by GUESS_FIRST_SUIT itself.
        const std::string path = index < CardDeck::GUESS_FIRST_SUIT ? formatText("m_Panel2/m_Button%d", index + 1)
                                                                    : formatText("m_Panel1/m_Picture%d", index);
        if (!bind(guess, path)) continue;
        guess->setIndex(index);
        guess->registerEvent(PictureCardGuessEvent::CARD_SELECT, this, &PanelDsa::onGuess);
    }
}

// On the table itself they are drawn over all else.
void PanelDsa::bindCards() {
    if (bind(m_PictureCard, "m_PictureCard")) {
        m_PictureCard->setShowCardBack(true);
        m_PictureCard->setVisible(false);
    }
    for (int index = 0; index < NUM_CARDS; ++index) {
        if (!bind(m_cards[index], formatText("m_GuessCardsPanel/m_Picture%d", index))) continue;
        m_cards[index]->setVisible(false);
        CoordinateUtil::shiftLayer(m_cards[index], this);
    }
}

// Call this before each deal. The cards go back to the pile, hidden and face down at full size,
// the deal count starts again, and a cover left from the last gamble comes off but stays alive for
// reuse. The spare card is not touched.
void PanelDsa::reset() {
    for (PictureCard* card : m_cards) {
        if (!card) continue;
        card->setPosition(PILE);
        card->setShowCardBack(true);
        card->setVisible(false);
        card->setScale(1);
    }
    m_handledCard = m_cardsDealt = 0;
    m_isDealing = true;
    m_hasArrived = false;
    hideToast(true);
    for (IWindow* panel : getCovers()) removeChild(panel, false);
}

void PanelDsa::onGuess(PictureCardGuessEvent& event) {
    dispatchEvent(PanelDsaEvent(PanelDsaEvent::CARD_SELECT, event.index));
}

void PanelDsa::onTake() { dispatchEvent(PanelDsaEvent(PanelDsaEvent::PRE_CLOSE)); }

// --- Texts

std::string PanelDsa::formatStake(int64_t coins, int times) {
    // Clamping before multiplying keeps the product within int64_t: with times 4 the coins are cut
    // to at most 2305843009213693951, which gives 9223372036854775804 and no overflow.
    return CoinsUtil::formatMoney(std::clamp(coins, INT64_MIN / times, INT64_MAX / times) * times);
}

void PanelDsa::setPromptVisible(int guessesLeft) {
    setTextIfPresent(m_LblPrompt,
                     formatTranslated("Guess what is the next card to win!(%d gamble remaining)", guessesLeft));
}

void PanelDsa::setTitleWinCoins(int64_t coins) {
    setTextIfPresent(m_LblWinCoins, formatTranslated("You won $%s coins", formatStake(coins)));
}

// With 1000 coins the title names 1000, the parity guesses promise 2000 and the suit guesses 4000.
void PanelDsa::setWinCoins(int64_t coins) {
    setTitleWinCoins(coins);
    setTextIfPresent(m_LblParity, formatTranslated("Double to $%s coins", formatStake(coins, 2)));
    setTextIfPresent(m_LblSuit, formatTranslated("Quadruple to $%s coins", formatStake(coins, 4)));
}

void PanelDsa::cover(IWindow* panel) {
    addChild(panel);
    CoordinateUtil::centerWindow(panel);
}

// --- Cards

PictureCard* PanelDsa::getCard(int index) const {
    // SPARE_CARD is -1, so it must be caught before the range check, which gives null for every
    // index outside 0 to 12.
    if (index == SPARE_CARD) return m_PictureCard;
    return index >= 0 && index < NUM_CARDS ? m_cards[index] : nullptr;
}

void PanelDsa::setCardData(const CardData& card, int index) {
    if (PictureCard* picture = getCard(index)) picture->setCardData(card);
}

CardData PanelDsa::getCardData(int index) const { return getCard(index) ? getCard(index)->getCardData() : CardData(); }

void PanelDsa::setShowCardBack(bool back) {
    if (PictureCard* card = getCard(m_handledCard)) card->setShowCardBack(back);
}

// Builds the flight of one card, a move of 0.05 seconds with an optional turn of 0.1 seconds after
// it. Only toCenter picks the target; without it the card goes to its place in the row. toRight
// merely marks the flight as not being part of the deal, so a deal passes false for both.
TimeLine* PanelDsa::createCardFlyLeftToRightATL(int index, bool flip, bool toCenter, bool toRight, bool enlarge) {
    constexpr float SECONDS = 0.05f;
    if (toCenter || toRight) m_isDealing = m_hasArrived = false;
    auto* sequence = new ActionSequeue;
    if (PictureCard* card = getCard(index)) {
        const Point scale = card->getScale();
        auto* flight = new ActionCombine;
        // Start position and scale are read now, not when the flight begins, so build it only
        // after the card's previous move has ended.
        flight->addAction(
            new ActionMoveTo(card, card->getPosition(), toCenter ? CENTER : getPlaceInRow(index), SECONDS));
        flight->addAction(new ActionScaleTo(card, scale.x, enlarge ? CENTER_SCALE : 1, SECONDS));
        sequence->addAction(flight);
        if (flip) {
            sequence->addAction(new ActionScaleTo(card, scale, Point{0, 1}, SECONDS));
            sequence->addAction(new ActionCallback(this, &PanelDsa::onFlyTurned));
            sequence->addAction(new ActionScaleTo(card, Point{0, 1}, scale, SECONDS));
        }
    }
    auto* fly = new ActionTimeLine(sequence, this, "PanelDsa:CardFlyLeftToRightATL", true);
    // The id carries the card's index to onFlyStart. m_handledCard can't be set here, as other
    // flights may be built before this one runs.
    fly->setNid(index);
    fly->setOnStartFun(&PanelDsa::onFlyStart);
    fly->setOnAbort(&PanelDsa::onFlyAbort);
    fly->setOnInternalStop(&PanelDsa::onFlyStop);
    return fly;
}

void PanelDsa::onFlyStart(TimeLineEvent& event) {
    m_handledCard = static_cast<TimeLine*>(event.getEventDispatcher())->getNid();
    showIfPresent(getCard(m_handledCard), true);
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_DSA_FLIP_CARD);
}

void PanelDsa::onFlyAbort(TimeLineEvent& /*event*/) {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_DSA_FLIP_CARD);
}
void PanelDsa::onFlyTurned(ActionEvent& /*event*/) { setShowCardBack(false); }
// Outside a deal the end of the flight counts as arrival at once. During a deal the right-hand
// side is evaluated too, so the counter rises and only the eighth card sets the flag.
void PanelDsa::onFlyStop(TimeLineEvent& /*event*/) { m_hasArrived = !m_isDealing || ++m_cardsDealt >= NUM_DEALT; }

// It throbs, trembles, and turns over.
TimeLine* PanelDsa::createCardFlipOpenATL(int index) {
    PictureCard* card = getCard(index);
    // Set while the timeline is built, unlike in a flight, so build it when no other card's
    // movement still relies on m_handledCard.
    m_handledCard = index;
    m_flipScale = card ? card->getScale() : Point{1, 1};
    const Point swollen = m_flipScale * 1.1f;
    auto* sequence = new ActionSequeue;
    for (const float seconds : {0.2f, 0.2f, 0.2f, 0.2f, 0.05f}) {
        sequence->addAction(new ActionScaleTo(card, m_flipScale, swollen, seconds));
        sequence->addAction(new ActionScaleTo(card, swollen, m_flipScale, seconds));
    }
    sequence->addAction(new ActionScaleTo(card, m_flipScale, swollen, 0.05f));
    // The angle runs from about pi to two pi: the cosine is negative in the first half, so the
    // back shows, and the face appears once the card has been edge-on.
    sequence->addAction(new ActionLerp(this, &PanelDsa::setFlipAngle, HALF_TURN, 2 * HALF_TURN, FLIP_SECONDS));
    auto* reveal = new ActionTimeLine(sequence, this, "PanelDsa:CardFlipOpenATL", true);
    reveal->setOnStartFun(&PanelDsa::showBack);
    // Stop and abort both settle the side, so a reveal that is cut short still ends face up.
    reveal->setOnInternalStop(&PanelDsa::showFace);
    reveal->setOnInternalAbort(&PanelDsa::showFace);
    return reveal;
}

TimeLine* PanelDsa::createCardFlipCloseATL() {
    if (const PictureCard* card = getCard(m_handledCard)) m_flipScale = card->getScale();
    auto* turn = new ActionLerp(this, &PanelDsa::setFlipAngle, 0, HALF_TURN, FLIP_SECONDS);
    auto* hide = new ActionTimeLine(turn, this, "PanelDsa:CardFlipCloseATL", true);
    hide->setOnStartFun(&PanelDsa::showFace);
    hide->setOnInternalStop(&PanelDsa::showBack);
    hide->setOnInternalAbort(&PanelDsa::showBack);
    return hide;
}

// The cosine gives both side and width: at angle 1.05 the card is about half as wide and shows its
// face, at 2.09 about half as wide and shows its back. The height stays as it was.
void PanelDsa::setFlipAngle(float angle) {
    PictureCard* card = getCard(m_handledCard);
    if (!card) return;
    card->setShowCardBack(std::cos(angle) < 0);
    card->setScale(std::abs(std::cos(angle)) * m_flipScale.x, m_flipScale.y);
}

void PanelDsa::showBack(TimeLineEvent& /*event*/) { setShowCardBack(true); }
void PanelDsa::showFace(TimeLineEvent& /*event*/) { setShowCardBack(false); }

// --- The toast

void PanelDsa::setToastMsg(const int& guessesMade) {
    constexpr const char* PRAISE[] = {"Great!", "Nice try!", "Awesome!", "You're on fire!", "You are lucky star!"};
    // Any other count leaves the old text in place; 1 gives the first praise, 5 the last.
    if (guessesMade < 1 || guessesMade > std::ssize(PRAISE)) return;
    setTextIfPresent(m_LblToast, locateGetTranslation(PRAISE[guessesMade - 1]));
}

void PanelDsa::hideToast(bool hide) { showIfPresent(m_PanelToast, !hide); }

TimeLine* PanelDsa::createToastATL(const int& guessesMade) {
    constexpr float SECONDS_SHOWN = 3;
    setToastMsg(guessesMade);
    auto* toast = new ProxyTimeLine("PanelDsa:ToastATL", this, &PanelDsa::onToastStart);
    toast->setOnStop(&PanelDsa::onToastOver);
    toast->setOnAbort(&PanelDsa::onToastOver);
    const auto add = [toast](IAction* action, const char* name, TimeLine* after = nullptr) {
        auto* step = new ActionTimeLine(action, nullptr, name, true);
        toast->addSubTimeLine(step, after);
        return step;
    };
    add(new ActionAlphaTo(m_PanelToast, 0, 1, 0.2f), "PanelDsa:ToastATL:actionalpha");
    // The scaling steps are chained and take 0.58 seconds in all, while the fade-in runs beside
    // the first of them.
    TimeLine* last = add(new ActionScaleTo(m_PanelToast, 0.5f, 1.1f, 0.23f), "PanelDsa:ToastATL:actionscale0");
    last = add(new ActionScaleTo(m_PanelToast, 1.1f, 0.95f, 0.05f), "PanelDsa:ToastATL:actionscale1", last);
    add(new ActionScaleTo(m_PanelToast, 0.95f, 1, 0.3f), "PanelDsa:ToastATL:actionscale2", last);
    // An empty timeline at three seconds keeps the toast going after the scaling is done.
    toast->addSubTimeLine(new TimeLine("PanelDsa:ToastATL:delay"), nullptr, SECONDS_SHOWN);
    return toast;
}

void PanelDsa::onToastStart(TimeLineEvent& /*event*/) {
    if (!m_PanelToast) return;
    m_PanelToast->setAlpha(0);
    m_PanelToast->setScale(0.5f);
    hideToast(false);
}

// Serves both stop and abort. Alpha and scale go back to 1, so that a later hideToast(false) shows
// the panel whole even without the animation.
void PanelDsa::onToastOver(TimeLineEvent& /*event*/) {
    if (!m_PanelToast) return;
    hideToast(true);
    m_PanelToast->setAlpha(1);
    m_PanelToast->setScale(1);
}
