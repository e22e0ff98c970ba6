/*
 * Shows the card game's board and plays out the picks. The scene loads the layout, the cells are
 * bound to it, and entering the screen fills them from HandlerDailyPvp and starts listening for
 * its answers. A click sends a pick, the answer starts a timed sequence that turns the card, and
 * when no pick is left the award box opens, whose button asks the server to end the game. The
 * board's actions share m_actionId, so reset() can stop them together.
 */
#include "modules/daily_pvp/PanelDailyPvpBonus.h"

#include <algorithm>

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/msg_box/daily_pvp/DailyPvpBoxes.h"
#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiParser.h"
#include "utils/Localization.h"

bool SceneDailyPvpBonus::initialize() {
    auto* board = PanelDailyPvpBonus::getInstance();
    addChild(board);
    if (!board->initialize()) return false;
    CoordinateUtil::centerWindow(board);
    return true;
}

PanelDailyPvpBonus* PanelDailyPvpBonus::getInstance() {
    static LivePtr<PanelDailyPvpBonus> instance;
    if (!instance) instance = new PanelDailyPvpBonus;  // its scene owns it
    return instance.get();
}

PanelDailyPvpBonus::PanelDailyPvpBonus() : m_actionId(ActionMgr::getInstance()->genId()) {}

// An action still waiting would otherwise call back into a destroyed board.
PanelDailyPvpBonus::~PanelDailyPvpBonus() { ActionMgr::getInstance()->removeActionById(m_actionId); }

bool PanelDailyPvpBonus::initialize() {
    return UiParser::getInstance()->attachFromFile("slot_dailypvp_ui/huds/1280x720/dailypvp_bonus.xml", this);
}

bool PanelDailyPvpBonus::postAttachedFromXml() {
    // The layout counts from 1 and the cells from 0, so cell 0 gets m_Picture1. The button is
    // bound last, only after picture and label were found, which is why the other methods test
    // just the button before they use a cell.
    for (int i = 0; i < std::ssize(m_cells); ++i) {
        auto& cell = m_cells[i];
        if (bind(cell.picture, formatText("m_PanelAnimals/m_Picture%d", i + 1)) &&
            bind(cell.label, formatText("m_PanelAnimals/m_Label%d", i + 1)) &&
            bind(cell.button, formatText("m_PanelAnimals/m_Button%d", i + 1))) {
            // The index from 0, which a click hands back as the chosen card.
            cell.button->setCustomData(i);
        }
    }
    return true;
}

void PanelDailyPvpBonus::onEnterScreen() {
    auto* daily = HandlerDailyPvp::getInstance();
    m_folder = formatText("theme%02d_minigame", daily->getMinigameId());
    // Must come before initGameIcon(), since it hides and disables all that is set up there.
    reset();
    initGameIcon();
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_MINIGAME_SELECT_CARD_RET, this,
                         &PanelDailyPvpBonus::onSelectCardRet);
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_MINIGAME_SELECT_CARD_FAIL, this,
                         &PanelDailyPvpBonus::endWithoutPicks);
    // A board with no picks or no closed cards would take no click at all, so it goes straight to
    // the award.
    endWithoutPicks();
}

void PanelDailyPvpBonus::onExitScreen() {
    // Stops a turn that is still playing, so none of its steps runs after the board has left.
    reset();
    HandlerDailyPvp::getInstance()->unregisterEvent(this);
}

void PanelDailyPvpBonus::reset() {
    ActionMgr::getInstance()->removeActionById(m_actionId);
    resetGameIcon();
    m_chosen = 0;
    m_mayPick = true;
}

void PanelDailyPvpBonus::initGameIcon() {
    const auto& cards = HandlerDailyPvp::getInstance()->getMiniGameIconInfo();
    // Surplus cards are ignored, and cells without a card stay disabled as reset() left them. With
    // 5 cards and 8 cells, cells 5 to 7 can't be clicked.
    for (size_t i = 0; i < std::min(cards.size(), m_cells.size()); ++i) {
        auto& cell = m_cells[i];
        if (!cell.button) continue;
        const bool isTurned = cards[i].opened != 0;
        // Set on closed cards too, because showSelectedValue() only makes label and picture
        // visible.
        cell.label->setInt(cards[i].cardValue);
        cell.picture->setPieceInfo(formatText("theme4_minigame_%02d", cards[i].pictureIndex));
        cell.label->setVisible(isTurned);
        cell.picture->setVisible(isTurned);
        cell.button->setEnable(!isTurned);
        if (isTurned) continue;
        onClick(cell.button, &PanelDailyPvpBonus::onSelectBtnClicked);
        cell.back = MovieClipParticle::create(m_folder + "/4_minigame_3.xml");
        // The click is registered by now, so a card whose effect can't be loaded is still
        // playable.
        if (!cell.back) continue;
        cell.back->bindToWindow(cell.button, EFFECT_UPDATED, 0, {13, 50});
        cell.back->play(0, true);
    }
}

void PanelDailyPvpBonus::resetGameIcon() {
    for (auto& cell : m_cells) {
        if (!cell.button) continue;
        // Without this, the next initGameIcon() would register the click a second time.
        cell.button->unregisterEvent(this);
        cell.button->setEnable(false);
        cell.label->setVisible(false);
        cell.picture->setVisible(false);
        for (auto* clip : {&cell.back, &cell.bubble}) {
            if (*clip) (*clip)->bindToWindow(nullptr);
            *clip = nullptr;
        }
    }
}

// --- A pick

bool PanelDailyPvpBonus::hasPickLeft() const {
    // Takes both a pick granted by the server and a card that is still closed. With 2 picks left
    // but all cards turned it is false.
    return HandlerDailyPvp::getInstance()->getDailyPvpSelectCardTime() > 0 &&
           std::ranges::any_of(m_cells, [](auto& cell) { return cell.button && cell.button->isEnable(); });
}

void PanelDailyPvpBonus::onSelectBtnClicked(ButtonEvent& event) {
    auto* daily = HandlerDailyPvp::getInstance();
    auto* button = static_cast<Button*>(event.getEventDispatcher());
    // Two different locks apply here. The handler's opens as soon as the server answers, while
    // m_mayPick opens only when the turned card shows its value.
    if (!button->isEnable() || !daily->getMiniGameSelectCardState() || !hasPickLeft() || !m_mayPick) return;
    // Disabled at the click, so hasPickLeft() no longer counts this card when the answer comes. It
    // stays disabled if the pick is refused.
    button->setEnable(false);
    m_chosen = button->getCustomData();
    daily->requestSelectDailyMiniGame(m_chosen);
}

void PanelDailyPvpBonus::onSelectCardRet() {
    // An answer that comes while a card is still turning starts no second sequence.
    if (!m_mayPick || !m_cells[m_chosen].button) return;
    m_mayPick = false;
    // The value appears after 0.83 + 0.05 = 0.88 seconds, and the award box, if it is due, 1.5
    // seconds later at 2.38.
    auto* turn = new ActionSequeue(m_actionId);
    turn->addAction(new ActionCallback(this, &PanelDailyPvpBonus::actShowResult));
    turn->addAction(new ActionDelay(0.83f));
    turn->addAction(new ActionCallback(this, &PanelDailyPvpBonus::actBubbling));
    turn->addAction(new ActionDelay(0.05f));
    turn->addAction(new ActionCallback(this, &PanelDailyPvpBonus::showSelectedValue));
    // The handler stores the new number of picks before it raises the event, so this already tells
    // whether the pick was the last.
    if (!hasPickLeft()) {
        turn->addAction(new ActionDelay(1.5f));
        turn->addAction(new ActionCallback(this, &PanelDailyPvpBonus::actEnd));
    }
    ActionMgr::getInstance()->runAction(turn, true);
}

// The award box is the only way out.
void PanelDailyPvpBonus::endWithoutPicks() {
    // Also runs after a refused pick: while others are possible, the player simply goes on with
    // another card.
    if (hasPickLeft()) return;
    // Run under m_actionId, so that reset() can still cancel it.
    ActionMgr::getInstance()->runAction(new ActionCallback(this, &PanelDailyPvpBonus::actEnd, m_actionId), true);
}

void PanelDailyPvpBonus::actShowResult(ActionEvent&) {
    if (const auto& back = m_cells[m_chosen].back) back->play(1);
}

void PanelDailyPvpBonus::actBubbling(ActionEvent&) {
    auto& cell = m_cells[m_chosen];
    cell.bubble = MovieClipParticle::create(m_folder + "/4_minigame_4.xml");
    // Without the effect the sequence goes on, and the value appears all the same.
    if (!cell.bubble) return;
    cell.bubble->bindToWindow(cell.picture);
    cell.bubble->play(0);
}

void PanelDailyPvpBonus::showSelectedValue(ActionEvent&) {
    m_cells[m_chosen].picture->setVisible(true);
    m_cells[m_chosen].label->setVisible(true);
    // Only now can the next card be clicked.
    m_mayPick = true;
}

void PanelDailyPvpBonus::actEnd(ActionEvent&) {
    // All values are 0 if no pick was accepted since the cards arrived.
    const auto& result = HandlerDailyPvp::getInstance()->getMiniGameResultInfo();
    auto* box = MsgBoxDailyPvpMiniGameAward::getInstance();
    box->setupUi(result.total, result.multiplier, result.base);
    box->show(this, &PanelDailyPvpBonus::onBackToSlotsBtnClicked);
}

void PanelDailyPvpBonus::onBackToSlotsBtnClicked(MsgBoxEvent&) {
    // Only asks the server. The board stays until the answer raises DAILY_PVP_LEAVE_MINIGAME.
    HandlerDailyPvp::getInstance()->requestEndDailyMiniGame();
}
