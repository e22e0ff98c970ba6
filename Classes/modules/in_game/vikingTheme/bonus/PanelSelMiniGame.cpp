/*
 * Runs the choice between the two bonus games, from the opening of the chest to the tap on a
 * button. OpenATL shows the panel, resets it, borrows the treasure window for the chest animation
 * and then brings in the balance and the buttons one after another. A tap goes through select(),
 * which only dispatches an event; closing is left to whoever runs the close timeline. The lock
 * state reaches the panel in two ways: as an argument fixed when the opening is created, and from
 * the handler whenever the lock picture is updated.
 */
#include "modules/in_game/vikingTheme/bonus/PanelSelMiniGame.h"

#include "modules/in_game/vikingTheme/bonus/PanelVikingTreasure.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingGameRoom.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"

// Switching off a sweep that isn't running does no harm, as remove() checks for a clip first.
// Switching it on again replays the clip already held.
static void sweep(KeptClip& clip, bool on, const char* file, IWindow* host, const Point& offset) {
    if (!on) return clip.remove();
    clip.play({.file = file,
               .window = host,
               .offset = offset,
               .loops = VikingClip::ENDLESS,
               .scale = 0.5f,
               .additive = true,
               .flags = EFFECT_CENTERED});
}

// The treasure has no parent between two choices.
PanelSelMiniGame::~PanelSelMiniGame() { delete m_treasure.get(); }

bool PanelSelMiniGame::initialize() { return attachVikingLayout("PanelVikingBonusChoice.xml", this); }

bool PanelSelMiniGame::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    bind(m_chestContainer, "m_chestContainer");
    bind(m_BtnsContainer, "m_BtnsContainer");
    // The binds from here on go through windows bound above them, so a parent has to be bound
    // before its children.
    m_BtnsContainer->bind(m_PicBalanceNode, "m_PicBalanceNode");
    m_BtnsContainer->bind(m_BtnMlp, "m_BtnMlp");
    m_BtnsContainer->bind(m_BtnFortKnox, "m_BtnFortKnox");
    m_BtnFortKnox->bind(m_PicLocked, "m_PicLocked");
    m_BtnMlp->bind(m_McHilightMlpHost, "m_McHilightMlpHost");
    m_BtnFortKnox->bind(m_McHilightFortKnoxHost, "m_McHilightFortKnoxHost");
    m_McHilightMlpHost->setScale(2);
    m_McHilightFortKnoxHost->setScale(2);
    onClick(m_BtnMlp, &PanelSelMiniGame::onBtnMlp);
    onClick(m_BtnFortKnox, &PanelSelMiniGame::onBtnFortKnox);
    m_treasure = PanelVikingTreasure::getInstance();
    // Needs m_PicLocked, so it has to come after the binds.
    updateFortKnoxBtnLockedState();
    HandlerViking::getInstance()->registerEvent(HandlerVikingEvent::UNLOCK_FORTKNOX_RET, this,
                                                &PanelSelMiniGame::onUnlockFortKnoxRet);
    return true;
}

void PanelSelMiniGame::setGameRoom(PanelVikingGameRoom* room) { m_gameRoom = room; }

void PanelSelMiniGame::open() {
    setVisible(true);
    m_isOpen = true;
    updateFortKnoxBtnLockedState();  // the server may have told another since the layout was read
}

// Hides the panel before resetting it, then has the room put its chest back, since the opening
// took that chest out of its place. The room may be gone by then, hence the check.
void PanelSelMiniGame::close() {
    setVisible(false);
    reset();
    m_isOpen = false;
    if (m_gameRoom) m_gameRoom->resetTreasureChest();
}

// Brings the panel to the state the opening starts from: the container shrunk and transparent,
// both buttons hidden, no clip playing. The buttons go back to full size because a selection tween
// that was cut short can leave one enlarged.
void PanelSelMiniGame::reset() {
    m_BtnsContainer->setScale(0);
    m_BtnsContainer->setVisible(false);
    m_BtnsContainer->setAlpha(0);
    for (Button* button : {m_BtnMlp, m_BtnFortKnox}) {
        button->setScale(1);
        button->setVisible(false);
    }
    hilightMlpBtn(false);
    hilightFortKnoxBtn(false);
    removeBalanceAct();
}

TimeLine* PanelSelMiniGame::createOpenATL(int lockState) { return new OpenATL(this, lockState); }
TimeLine* PanelSelMiniGame::createCloseATL() { return new CloseATL(this); }

TimeLine* PanelSelMiniGame::createShowSelectionATL(GAME_INDEX gameIndex) {
    // The button swells to 1.5 by 0.2 s and is back at 1 by 0.3 s. The last key changes nothing
    // but keeps the timeline running until 1.0 s, so whatever is hung on it waits another 0.7 s.
    return new TweenTimeLine(getBtnByGameIndex(gameIndex), "t=0,s=1|t=0.2,s=1.5|t=0.3,s=1|t=1.0,s=1");
}

TimeLine* PanelSelMiniGame::createUpdateUnlockATL() {
    // Only lights the button. The lock picture and the balance are changed in
    // onUnlockFortKnoxRet().
    return createStep("PanelSelMiniGameCloseATL", [this] { hilightFortKnoxBtn(true); });
}

// Whatever isn't Fort Knox gives the other button, GAME_NONE included, so the result is never
// chosen by a range check.
Button* PanelSelMiniGame::getBtnByGameIndex(GAME_INDEX gameIndex) const {
    return gameIndex == PanelSelMiniGameEvent::GAME_FORT_KNOX ? m_BtnFortKnox : m_BtnMlp;
}

void PanelSelMiniGame::hilightMlpBtn(bool on) {
    sweep(m_mlpSweep, on, FILE_MC_MLP_LIGHT_SWEEP, m_McHilightMlpHost, {-19, 8});
}

void PanelSelMiniGame::hilightFortKnoxBtn(bool on) {
    sweep(m_fortKnoxSweep, on, FILE_MC_FORTKNOX_LIGHT_SWEEP, m_McHilightFortKnoxHost, {-12, 6});
}

void PanelSelMiniGame::playBalanceAct(int movement, bool loop) {
    m_balance.play({.file = FILE_MC_BALANCE,
                    .window = m_PicBalanceNode,
                    .movement = movement,
                    .loops = loop ? VikingClip::ENDLESS : 1,
                    .flags = EFFECT_CENTERED});
}

void PanelSelMiniGame::updateFortKnoxBtnLockedState() {
    m_PicLocked->setVisible(HandlerViking::getInstance()->getFortKnoxLockState() == MsgSpeciThemeBounsInfo::LS_LOCKED);
}

void PanelSelMiniGame::select(GAME_INDEX gameIndex) {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_BALANCE_BTN_CLICKED);
    dispatchEvent(PanelSelMiniGameEvent(gameIndex));
}

// The picture is updated even while the panel is closed, but the level balance is played only
// while it is open; otherwise a clip would start on a hidden panel.
void PanelSelMiniGame::onUnlockFortKnoxRet() {
    updateFortKnoxBtnLockedState();
    if (m_isOpen && HandlerViking::getInstance()->getFortKnoxLockState() == MsgSpeciThemeBounsInfo::LS_OPEN) {
        playBalanceAct(BALANCE_STILL, true);
    }
}

// --- The opening

PanelSelMiniGame::OpenATL::OpenATL(PanelSelMiniGame* panel, int lockState)
    : TimeLine("PanelSelMiniGame:OpenATL"),
      m_panel(panel),
      m_isFortKnoxOpen(lockState == MsgSpeciThemeBounsInfo::LS_OPEN) {}

void PanelSelMiniGame::OpenATL::onStart() {
    m_panel->open();
    // Has to come before the children are added: it hides what the tween below is to bring in, and
    // removes a balance left from an earlier opening.
    m_panel->reset();
    auto* treasure = PanelVikingTreasure::getInstance();
    // The treasure is put in place before its own sequence starts, because that sequence aims the
    // flying chest at the treasure's position on the screen.
    m_panel->m_chestContainer->addChild(treasure);
    treasure->setPosition(m_panel->getSize().width / 2, m_panel->getSize().height / 2 - 100);
    addSubTimeLine(
        treasure->createOpenTreasureATL(m_panel->m_gameRoom.get(), UiSystem::getInstance()->getParticleLayer()));

    auto* appear = new WatchedTween(m_panel->m_BtnsContainer, "t=0,s=0,a=0|t=0.2,s=1,a=1");
    // The delays form a chain: the container appears after 1 s, the shake follows it by 0.5 s, the
    // resting movement follows the shake by 1.5 s, and the buttons come directly after that.
    // Changing one delay shifts everything behind it.
    addAfter(this, nullptr, appear, 1.0f)->whenStarted = [this] {
        m_panel->m_BtnsContainer->setVisible(true);
        playBalance(BALANCE_APPEAR);
    };
    auto* shake = addAfter(this, appear, createStep("ShakeBalanceATL", [this] { playBalance(BALANCE_SHAKE); }), 0.5f);
    auto* still = addAfter(this, shake, createStep("StillBanlanceATL", [this] { playBalance(BALANCE_STILL); }), 1.5f);
    addAfter(this, still, createStep("PanelSelMiniGame:OpenATL:HilightBtn", [this] {
                 m_panel->m_BtnMlp->setVisible(true);
                 m_panel->m_BtnFortKnox->setVisible(true);
                 m_panel->hilightMlpBtn(true);
                 // Both buttons are shown, but this one gets its sweep only if the game was open
                 // when the timeline was created.
                 m_panel->hilightFortKnoxBtn(m_isFortKnoxOpen);
             }));
}

// Sets the container's visibility and size outright, so they don't depend on how far the tween has
// come.
void PanelSelMiniGame::OpenATL::onInternalStop() {
    m_panel->m_BtnsContainer->setVisible(true);
    m_panel->m_BtnsContainer->setScale(1);
}

void PanelSelMiniGame::OpenATL::playBalance(BALANCE_MOVEMENT movement) {
    // With Fort Knox open the movements are 0, 1 and 2; otherwise BALANCE_TIPPED adds 3, so
    // BALANCE_SHAKE becomes 4. Only the resting movement loops.
    m_panel->playBalanceAct(m_isFortKnoxOpen ? movement : movement + BALANCE_TIPPED, movement == BALANCE_STILL);
}

void PanelSelMiniGame::OpenATL::removeTreasure() {
    // Detaches the treasure without destroying it: the next opening adds the same window again,
    // and the panel's destructor deletes it.
    m_panel->m_chestContainer->removeChild(m_panel->m_treasure.get(), false);
}
