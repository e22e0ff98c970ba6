/*
 * Takes the player through a bonus game on reels: curtain, screen, spins, request to leave,
 * curtain, and back to the room. The steps of play run one after another, and the last of them
 * builds the reel and starts the spins, whose stop event leads to leave. The screen class below
 * lends the shared spin bar a place while it is shown.
 */
#include "modules/in_game/minigame/ReelBonusATL.h"

#include "modules/in_game/minigame/MiniGameRequestATL.h"
#include "modules/in_game/minigame/MiniGameSpinBar.h"
#include "modules/scene/SceneMgr.h"

ReelBonusATL::ReelBonusATL(const INFO_tag& info, int type, int sceneId, const std::string& name)
    : IMiniGameATL(info, {type, sceneId, name + "::MiniGameResInitATL"}, name) {}

TimeLine* ReelBonusATL::createRequestEnterATL() {
    return RequestEnterNMMiniGame::createATL({m_info.themeId, m_game.type}, "RequestEnterNMMiniGame");
}

TimeLine* ReelBonusATL::createRequestLeaveATL() {
    return RequestLeaveNMMiniGame::createATL({m_info.themeId, m_game.type}, "RequestLeaveNMMiniGame");
}

void ReelBonusATL::play() {
    add(createCurtainATL(true));
    then(createStepATL(getName() + ":EnterScreen", this,
                       [this] { SceneMgr::getInstance()->pushSubScene(m_game.sceneId); }));
    then(createStepATL(getName() + "::CreateReelATL", this, [this] { startSpins(); }));
}

void ReelBonusATL::startSpins() {
    m_reel = createReel();
    m_reel->setIsMainGameReelValue(false);
    BonusSpinsATL* spins = createSpinsATL();
    // The spins get a bare pointer while m_reel keeps the ownership, so m_reel must stay in place
    // as long as they run.
    spins->setReel(m_reel.get());
    add(spins)->registerEvent(TimeLineEvent::TIME_LINE_STOP, this, &ReelBonusATL::leave);
}

// The answer to the request says how many games are still due.
void ReelBonusATL::leave() {
    auto* way = new SequenceATL(getName() + ":LeaveGameATL");
    way->add(createRequestLeaveATL());
    way->then(createCurtainATL(false));
    way->then(createStepATL(getName() + ":LeaveScreen", this, [this] { returnFromBonusScreen(m_game.sceneId); }));
    add(way);
}

// An abort goes straight back, without the request or the curtain of leave.
void ReelBonusATL::onAbort() { SceneMgr::getInstance()->popSubScene(m_game.sceneId); }

// --- The screen

SceneReelBonus::SceneReelBonus(SpecialGameRoom* room) : m_room(room) { addChild(room); }

// The spin bar goes with it, unless the other bonus screen shows it.
SceneReelBonus::~SceneReelBonus() {
    if (auto* bar = MiniGameSpinBar::getInstance(); !bar->getParent()) delete bar;
}

bool SceneReelBonus::initialize() { return m_room->initialize(); }

void SceneReelBonus::onEnterScreen() {
    auto* bar = MiniGameSpinBar::getInstance();
    bar->initialize();
    bar->adjustPopupLayer(this);
    addChild(bar);
}

// The bar is taken out but not deleted, since the next bonus screen may add the same one; the
// destructor deals with a bar left without a parent.
void SceneReelBonus::onExitScreen() { removeChild(MiniGameSpinBar::getInstance(), false); }
