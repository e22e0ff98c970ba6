/*
 * Shows one card of the board from the run data of HandlerMetaGame and plays its animations. The
 * fade of the light runs in m_fading and the longer shows in m_shows, so either can be stopped
 * without the other. The first card read from a layout leaves its XML in a string shared by the
 * class, and clone() builds further cards from it. A card needs its data index before its face is
 * drawn, as the index picks the data.
 */
#include "modules/meta_game/board/PanelMetaGameCard.h"

#include "modules/game_events/HandlerEventsModule.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiParser.h"
#include "ui/UiResMgr.h"
#include "utils/Localization.h"

namespace {

const bool registered = registerWindow<PanelMetaGameCard, PanelParser>("PanelMetaGameCard");

// An id below 1 counts as no event and becomes 13, which gives the piece metagame_bigwin_icon_13.
int getEventType() {
    constexpr int USUAL = 13;
    const int type =
        HandlerEventsModule::getInstance()->getMetagameEventId(HandlerTheme::getInstance()->getCurrThemeId());
    return type < 1 ? USUAL : type;
}

std::string getBigAwardPiece() { return formatText("metagame_bigwin_icon_%02d", getEventType()); }

std::string getBigAwardColourPiece() {
    const int type = getEventType();
    return type == 10 || type == 11 ? "metagame_icon03" : type == 12 ? "metagame_icon01" : "metagame_icon05";
}

bool isBigAward(const HandlerMetaGame::Card* card) { return card && card->state == HandlerMetaGame::KIND_BIG_AWARD; }

}  // namespace

PanelMetaGameCard::PanelMetaGameCard(IWindow* parent) : Panel(parent) { setWindowState(WINDOW_STATE_FETCH_XML, true); }

void PanelMetaGameCard::fetchXmlData(const std::string& text) {
    // Later texts are dropped, so a second card with another layout doesn't change what clone()
    // builds.
    if (m_xmlData.empty()) m_xmlData = text;
}

PanelMetaGameCard* PanelMetaGameCard::clone() {
    auto card = std::make_unique<PanelMetaGameCard>();
    // On failure the unique_ptr frees the half-built card; on success the caller has to give it a
    // parent.
    if (m_xmlData.empty() || !UiParser::getInstance()->attachFromXml(m_xmlData, card.get())) return nullptr;
    return card.release();
}

bool PanelMetaGameCard::postAttachedFromXml() {
    bind(m_PicLight, "m_PicLight");
    bind(m_PicBg, "m_PicBg");
    bind(m_PicItem, "m_PicItem");
    bind(m_LbBetValue, "m_LbBetValue");
    return true;
}

void PanelMetaGameCard::clear() {
    // A show stopped halfway may leave the card squeezed by the turn in showBigAward, hence the
    // scale of 1 after it.
    m_shows.stopAll();
    setScale(1);
}

// --- Its face

// A multiplier of 0 isn't shown.
void PanelMetaGameCard::showFace(const std::string& pieceId, int multiplier, bool hasBomb) {
    if (m_PicBg) m_PicBg->setPieceInfo(UiResMgr::getInstance()->hasPieceInfo(pieceId) ? pieceId : "metagame_icon00");
    if (m_PicItem && hasBomb) m_PicItem->setPieceInfo("metagame_icon16");
    showIfPresent(m_PicItem, hasBomb);
    setTextIfPresent(m_LbBetValue, formatText("x%d", multiplier));
    showIfPresent(m_LbBetValue, multiplier > 0);
}

// A value of 0 or less makes a bomb whatever the state, so this is asked before the big award. A
// plain card of state 3 and value 20 gets metagame_icon03 and the text x20. Without data the card
// keeps its face and its light.
void PanelMetaGameCard::updataCard(bool current) {
    const auto* card = HandlerMetaGame::getInstance()->getMetagameIconInfoFromViewIndex(m_dataIndex, current);
    if (!card) return;
    if (card->value <= 0) return setBombView();
    if (isBigAward(card)) {
        showFace(getBigAwardPiece(), 0, false);
    } else {
        showFace(formatText("metagame_icon%02d", card->state), card->value, false);
    }
    setLightVisible(false);
}

void PanelMetaGameCard::setBombView() {
    showFace("metagame_icon_bomb", 0, true);
    setLightVisible(false);
}

void PanelMetaGameCard::showBigAwardFace(bool coloured) {
    const auto* card = HandlerMetaGame::getInstance()->getMetagameIconFromDataId(m_dataIndex);
    if (!isBigAward(card)) return;
    showFace(coloured ? getBigAwardColourPiece() : getBigAwardPiece(), coloured ? card->value : 0, false);
}

// --- Its light

void PanelMetaGameCard::setLightVisible(bool visible) {
    // A fade still running would overwrite the alpha set below.
    m_fading.stopAll();
    if (m_PicLight) m_PicLight->setAlpha(1);
    showIfPresent(m_PicLight, visible);
}

void PanelMetaGameCard::playHideLightAct(float seconds) {
    // A duration serves one fade: the exchange below puts 0 back, so the next call needs its own
    // seconds or a new setHideLightDuration.
    if (seconds != 0) m_hideLightDuration = seconds;
    setLightVisible(true);
    m_fading.run(new ActionAlphaTo(m_PicLight, 1, 0, std::exchange(m_hideLightDuration, 0.0f)));
}

void PanelMetaGameCard::addBlinks(Sequences::Steps& steps, int count, float seconds) {
    for (int blink = 0; blink < count; ++blink) {
        steps.call([this] { setLightVisible(false); }).wait(seconds);
        steps.call([this] { setLightVisible(true); }).wait(seconds);
    }
}

// Nine blinks of 0.2 s and three of 0.1 s take 2.1 s. Each ends lit, so a dark end needs 0.05 s
// more and a last switch.
void PanelMetaGameCard::addFlicker(Sequences::Steps& steps, bool endDark) {
    addBlinks(steps, 9, 0.1f);
    addBlinks(steps, 3, 0.05f);
    if (endDark) steps.wait(0.05f).call([this] { setLightVisible(false); });
}

// --- Its shows

void PanelMetaGameCard::playSelectedLightFlickerAct() {
    auto* handler = HandlerMetaGame::getInstance();
    if (isBigAward(handler->getMetagameIconFromDataId(handler->getMetagameResultInfo().stopCard))) {
        return showBigAward();
    }
    auto steps = m_shows.start();
    addFlicker(steps, true);
}

// The face is changed while the card has no width, so the change isn't seen. Two turns of 0.4 s
// around a flicker of 2.15 s take 2.95 s.
void PanelMetaGameCard::showBigAward() {
    auto steps = m_shows.start();
    const auto turnOver = [&](bool coloured) {
        steps.then(new ActionScaleTo(this, Point{1, 1}, Point{0, 1}, 0.2f));
        steps.call([this, coloured] { showBigAwardFace(coloured); });
        steps.then(new ActionScaleTo(this, Point{0, 1}, Point{1, 1}, 0.2f));
    };
    turnOver(true);
    addFlicker(steps, true);
    turnOver(false);
}

void PanelMetaGameCard::playBombExplode() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_METAGAME_BOMB_EXPLODE);
    auto steps = m_shows.start();
    addBlinks(steps, 2, 0.1f);
    steps.call([this] { setLightVisible(false); })
        .wait(0.1f)
        .call([this] {
            if (m_PicItem) m_PicItem->setPieceInfo("metagame_icon13");
        })
        .wait(0.1f)
        .scale(m_PicItem, 1, 1.5f, 0.1f)
        .wait(0.1f)
        .scale(m_PicItem, 1.5f, 1, 0.1f)
        .wait(0.1f);
    addFlicker(steps, false);
}
