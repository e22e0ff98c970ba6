/*
 * Lets the player choose between two bonus games and leaves the choice in a State record. The
 * selection panel opens, a wait step listens for a tap, and a step queued behind it reads what was
 * tapped. One game is accepted at once; the other goes by its lock state and may first ask for
 * gems and send an unlock request. A refusal or a game that is not opened leads back to
 * startSelection, so the wait may run several times before the timeline ends.
 */
#include "modules/in_game/vikingTheme/bonus/SelectMiniGameATL.h"

#include "modules/in_game/vikingTheme/bonus/VikingNotice.h"
#include "modules/mall/PanelMall.h"

void WaitSelGameEventATL::onStart() {
    *m_state = {};
    m_panel->registerEvent(PanelSelMiniGameEvent::SEL_MINI_GAME, this, &WaitSelGameEventATL::onSelected);
}

void WaitSelGameEventATL::onSelected(PanelSelMiniGameEvent& event) {
    // One tap is enough. The wait ends at its next update, and a second tap before that must not
    // overwrite the choice.
    m_panel->unregisterEvent(this);
    *m_state = {event.gameIndex, true};
}

// Without a caller's record the result goes to m_ownState. The record is cleared here as well as
// in onStart, so an old choice cannot be read before the start.
SelectMiniGameATL::SelectMiniGameATL(State* state, PanelSelMiniGame* panel, PanelVikingGameRoom* room, int themeId)
    : TimeLine("SelectMiniGameATL"), m_state(state ? state : &m_ownState), m_panel(panel), m_themeId(themeId) {
    setFlag(FLAG_RELEASE_ENDED, true);  // its boxes go back to their pool
    *m_state = {};
    m_panel->setGameRoom(room);
}

void SelectMiniGameATL::onStart() {
    *m_state = {};
    // The wait hangs on the opening animation, so taps count once that is over.
    startSelection(
        addAfter(this, nullptr, m_panel->createOpenATL(HandlerViking::getInstance()->getFortKnoxLockState())));
}

void SelectMiniGameATL::onAbort() {
    // After a normal end the panel stays open: the parent closes it, or the curtain of the chosen
    // game does.
    if (m_panel->isOpen()) m_panel->close();
}

void SelectMiniGameATL::startSelection(TimeLine* after) {
    auto* wait = addAfter(this, after, new WaitSelGameEventATL(&m_state->selection, m_panel));
    addAfter(this, wait, createStep("SelectMiniGameATL:PostSelection", [this] { onSelected(); }));
}

void SelectMiniGameATL::onSelected() {
    if (m_state->selection.gameIndex == PanelSelMiniGameEvent::GAME_MLP) {
        m_state->chosen = CHOSEN_MLP;
        addSubTimeLine(m_panel->createShowSelectionATL(PanelSelMiniGameEvent::GAME_MLP));
    } else if (m_state->selection.gameIndex == PanelSelMiniGameEvent::GAME_FORT_KNOX) {
        onFortKnoxSelected();
    }
}

// The lock state is read afresh at the tap. Nothing is queued behind the unlock question, since
// onUnlockBoxClosed carries on from there.
void SelectMiniGameATL::onFortKnoxSelected() {
    const auto* handler = HandlerViking::getInstance();
    switch (handler->getFortKnoxLockState()) {
        case MsgSpeciThemeBounsInfo::LS_OPEN:
            m_state->chosen = CHOSEN_FORT_KNOX;
            addSubTimeLine(m_panel->createShowSelectionATL(PanelSelMiniGameEvent::GAME_FORT_KNOX));
            break;
        case MsgSpeciThemeBounsInfo::LS_LOCKED:
            addSubTimeLine(
                createVikingNoticeATL("You need #0 gems to unlock this bonus game, do you want to unlock it now?",
                                      handler->getFortKnoxUnlockPrice(), MsgBoxCommon::FLAG_YES_NO_CLOSE,
                                      {this, &SelectMiniGameATL::onUnlockBoxClosed}));
            break;
        case MsgSpeciThemeBounsInfo::LS_NOT_OPEN:
            startSelection(addAfter(this, nullptr, createVikingNoticeATL("The FortKnox Bonus is not opened yet.")));
            break;
        default:
            startSelection();
    }
}

void SelectMiniGameATL::onUnlockBoxClosed(MsgBoxEvent& event) {
    // No and the close button both lead back to the choice.
    if (event.getButtonType() != MsgBoxEvent::BUTTON_YES) return startSelection();
    auto* request = addAfter(this, nullptr, new RequestUnlockFortKnoxATL(&m_state->unlock, m_themeId));
    addAfter(this, request, createStep("SelectMiniGameATL:PostUnlock", [this] { onUnlockAnswered(); }));
}

void SelectMiniGameATL::onUnlockAnswered() {
    constexpr int TOO_FEW_GEMS = 2;
    if (!m_state->unlock.isAnswered()) return;
    // The handler's lock state decides here, not the result of the answer. The result is looked at
    // when the game is still shut, and a failure other than too few gems ends the timeline with
    // CHOSEN_NONE.
    if (HandlerViking::getInstance()->getFortKnoxLockState() == MsgSpeciThemeBounsInfo::LS_OPEN) {
        m_state->chosen = CHOSEN_FORT_KNOX;
        auto* light = addAfter(this, nullptr, m_panel->createUpdateUnlockATL());
        addAfter(this, light, m_panel->createShowSelectionATL(PanelSelMiniGameEvent::GAME_FORT_KNOX));
    } else if (m_state->unlock.answer.result == TOO_FEW_GEMS) {
        addSubTimeLine(createVikingNoticeATL("You do not have enough gems to unlock the bonus game! Buy more?", 0,
                                             MsgBoxCommon::FLAG_YES_NO_CLOSE,
                                             {this, &SelectMiniGameATL::onGemsBoxClosed}));
    }
}

void SelectMiniGameATL::onGemsBoxClosed(MsgBoxEvent& event) {
    // The selection is queued for either button, so the player finds the choice waiting when he
    // comes back from the shop.
    startSelection();
    if (event.getButtonType() == MsgBoxEvent::BUTTON_YES) PanelMall::getInstance()->openRechargeCashPage();
}
