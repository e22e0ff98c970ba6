/*
 * Conducts the pick bonus while the board, PanelMiniAgeOfSteam, holds its state. MiniAosBonusATL
 * subscribes to the board's events and answers them by adding the sequences that the board builds,
 * until the exit event makes it request the end and leave. A separate timeline keeps the targets
 * pulsing until the board reports that picking is over.
 */
#include "modules/in_game/minigame/ageofsteam/MiniAgeOfSteamATL.h"

#include "modules/in_game/minigame/ageofsteam/HandlerMiniAgeOfSteam.h"
#include "modules/in_game/minigame/ageofsteam/PanelMiniAgeOfSteam.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "ui/TweenTimeLine.h"

namespace {
constexpr int BOARD_SCENE = SceneMgr::SCENE_AGE_OF_STEAM_MINI_GAME;
}

RequestEnterMiniAosATL::RequestEnterMiniAosATL()
    : MiniGameRequestATL(HandlerMiniAgeOfSteam::getInstance(), HandlerMiniAgeOfSteamEvent::ENTER_MINI_AGEOFSTEAM_RET,
                         "RequestEnterMiniAosATL") {}

bool RequestEnterMiniAosATL::request() { return HandlerMiniAgeOfSteam::getInstance()->requestEnterMiniAgeOfSteam(); }

RequestEndMiniAgeOfSteamATL::RequestEndMiniAgeOfSteamATL()
    : MiniGameRequestATL(HandlerMiniAgeOfSteam::getInstance(), HandlerMiniAgeOfSteamEvent::END_MINI_AGEOFSTEAM_RET,
                         "RequestEndMiniAgeOfSteamATL") {}

bool RequestEndMiniAgeOfSteamATL::request() {
    return HandlerMiniAgeOfSteam::getInstance()->requestLeaveMiniAgeOfSteam();
}

MiniAgeOfSteamATL::MiniAgeOfSteamATL(const MINIGAME_BASEINFO_tag& info, const std::string& name)
    : IMiniGameATL(info, {HandlerMiniGame::GAME_TYPE_AGE_OF_STEAM, BOARD_SCENE, "PostRequestMiniAgeOfSteam"}, name) {}

void MiniAgeOfSteamATL::play() { add(new MiniAosBonusATL); }

// --- The game

MiniAosBonusATL::MiniAosBonusATL() : SequenceATL("MiniAosBonusATL") { setFlag(FLAG_RELEASE_ENDED, true); }

void MiniAosBonusATL::onStart() {
    PanelMiniAgeOfSteam::getInstance()->reset();
    // The listeners are set in a step ahead of the entry, because closing the box that the entry
    // opens already sends MINIGAME_START.
    add(createStepATL("MiniAosBonusATL:PostInitATL", this, [this] { postInit(); }));
    then(createEnterGameATL());
}

void MiniAosBonusATL::postInit() {
    auto* board = PanelMiniAgeOfSteam::getInstance();
    board->registerEvent(PanelMiniAgeOfSteamEvent::MINIGAME_START, this, &MiniAosBonusATL::onGameStart);
    board->registerEvent(PanelMiniAgeOfSteamEvent::ICON_CLICK, this, &MiniAosBonusATL::onIconClick);
    board->registerEvent(PanelMiniAgeOfSteamEvent::MINIGAME_STOP, this, &MiniAosBonusATL::onGameStop);
    board->registerEvent(PanelMiniAgeOfSteamEvent::MINIGAME_EXIT, this, &MiniAosBonusATL::onGameExit);
    // A pulse from an earlier start goes first, so that two of them don't tint the same buttons.
    removeSubTimeLine(m_pulsing.get());
    m_pulsing = add(new MiniAosBonusTintIconATL(board->getTargetButtons()));
}

TimeLine* MiniAosBonusATL::createEnterGameATL() {
    auto* enter = new SequenceATL("MiniAosBonusATL:EnterGameATL");
    enter->add(createCurtainATL(true));
    enter->then(PanelMiniAgeOfSteam::getInstance()->createEnterATL());
    enter->then(
        createStepATL("MiniAosBonusATL:EnterScreen", this, [] { SceneMgr::getInstance()->pushSubScene(BOARD_SCENE); }));
    enter->then(createStepATL("MiniAosBonusATL::PrePostMlp", this,
                              [] { SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BMG_MINI_AOS); }));
    return enter;
}

TimeLine* MiniAosBonusATL::createLeaveGameATL() {
    auto* leave = new SequenceATL("MiniAosBonusATL:LeaveGameATL");
    leave->add(createCurtainATL(false));
    leave->then(createStepATL("MiniAosBonusATL:LeaveScreen", this, [] { returnFromBonusScreen(BOARD_SCENE); }));
    return leave;
}

void MiniAosBonusATL::onGameStart() { add(PanelMiniAgeOfSteam::getInstance()->createStartATL()); }

void MiniAosBonusATL::onIconClick(PanelMiniAgeOfSteamEvent& event) {
    // Built right inside the event, when the board has just stored the pick that the sequence will
    // show.
    add(PanelMiniAgeOfSteam::getInstance()->createShowIconATL(event.target));
}

void MiniAosBonusATL::onGameStop() {
    // The event can come from endPick, a step that runs below this sequence, so the removal gets a
    // step of its own.
    add(createStepATL("RemoveIconsTintATL", this, [this] { removeSubTimeLine(m_pulsing.get()); }));
}

void MiniAosBonusATL::onGameExit() {
    add(new RequestEndMiniAgeOfSteamATL);
    then(createLeaveGameATL());
    // Comes after both additions: from here on onInternalUpdate no longer holds the sequence open,
    // and what remains is the request and the way out.
    m_isRunning = false;
}

void MiniAosBonusATL::onAbort() {
    // The start or award box may still be open, and it belongs to the message box manager, not to
    // the screen that is popped next.
    PanelMiniAgeOfSteam::getInstance()->closeBoxes();
    SceneMgr::getInstance()->popSubScene(BOARD_SCENE);
}

void MiniAosBonusATL::onEnd() { PanelMiniAgeOfSteam::getInstance()->unregisterEvent(this); }

// --- The targets

MiniAosBonusTintIconATL::MiniAosBonusTintIconATL(const std::vector<IWindow*>& buttons)
    : TimeLine("MiniAosBonusTintIconATL"), m_buttons(buttons.begin(), buttons.end()) {
    // onInternalUpdate needs this: ended tweens have to leave the list for the count to fall to 0
    // and the next round to begin.
    setFlag(FLAG_RELEASE_ENDED, true);
}

bool MiniAosBonusTintIconATL::onInternalUpdate(float /*dt*/) {
    if (numSubTimeLines() == 0) pulse();
    return true;
}

void MiniAosBonusTintIconATL::pulse() {
    for (const auto& button : m_buttons) {
        // One round takes 2 s and ends at the tint it began with, so rounds join without a jump.
        // The tweens have equal length and keep the targets in step.
        addSubTimeLine(
            new TweenTimeLine(button.get(), "t=0,tint=1|t=0.5,tint=1.5|t=1,tint=2|t=1.5,tint=1.5|t=2,tint=1"));
    }
}

void MiniAosBonusTintIconATL::restore() {
    // Removal can fall in mid-round; after 1 s, for instance, the tint is 2 and would stay so. A
    // button may be gone by now, hence the check.
    for (const auto& button : m_buttons) {
        if (button) button->setTintColor({1, 1, 1, 1});
    }
}
