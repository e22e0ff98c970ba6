/*
 * Leads the player into a bonus game through a chain of steps, where the stop event of one starts
 * the next: the request to enter, the check of its answer, the package, and at last the subclass's
 * play(). If the answer or the scene isn't right, giveUp takes over. Subclasses supply the two
 * requests and the game itself.
 */
#include "modules/in_game/minigame/IMiniGameATL.h"

#include "modules/in_game/effects/CutSceneParticle.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/mini_game/MiniGameMgr.h"
#include "modules/scene/roomCovered.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "ui/UiSystem.h"

IMiniGameATL::IMiniGameATL(const MINIGAME_BASEINFO_tag& info, GAME_tag game, const std::string& name)
    : SequenceATL(name), m_info(info), m_game(std::move(game)) {
    setFlag(FLAG_RELEASE_ENDED, true);
}

void IMiniGameATL::onStart() {
    add(createRequestEnterATL())->registerEvent(TimeLineEvent::TIME_LINE_STOP, this, &IMiniGameATL::onAnswered);
}

void IMiniGameATL::onAnswered(TimeLineEvent& /*event*/) {
    const auto* handler = HandlerMiniGame::getInstance();
    // Being let in isn't enough: the pair result must be 0 and the type must be the one this
    // sequence plays.
    if (handler->getState() != HandlerMiniGame::MGS_IN_GAME || handler->getFindPairResult() != 0 ||
        handler->getMiniGameType() != m_game.type) {
        return giveUp();
    }
    auto* package = new ProxyTimeLine(m_game.packageStepName, this, &IMiniGameATL::onPackageStart, false, 0,
                                      &IMiniGameATL::onPackageUpdate);
    add(createRoomCoveredATL());  // the loading screen would end his stay in the shop
    then(package)->registerEvent(TimeLineEvent::TIME_LINE_STOP, this, &IMiniGameATL::onPackageReady);
}

void IMiniGameATL::onPackageStart(TimeLineEvent& /*event*/) {
    MiniGameMgr::getInstance()->requestEnterMiniGame(m_info.miniGameId);
}

// Keeps the step running while packages are being fetched; its stop then triggers onPackageReady.
bool IMiniGameATL::onPackageUpdate(float /*dt*/) { return MiniGameMgr::getInstance()->isFetchingPackages(); }

void IMiniGameATL::onPackageReady(TimeLineEvent& /*event*/) {
    SceneMgr::getInstance()->getScene(m_game.sceneId) ? play() : giveUp();
}

void IMiniGameATL::giveUp() {
    // Leaving is requested only if the handler is in a game; otherwise nothing is added.
    if (HandlerMiniGame::getInstance()->getState() == HandlerMiniGame::MGS_IN_GAME) add(createRequestLeaveATL());
}

void returnFromBonusScreen(int sceneId) {
    SoundMgr::getInstance()->playDefaultBgm();
    SceneMgr::getInstance()->popSubScene(sceneId);
}

TimeLine* createCurtainATL(bool entering) {
    return new CutSceneATL(UiSystem::getInstance()->getParticleLayer(), entering, "CutSceneATL");
}
