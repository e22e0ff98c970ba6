/*
 * Turns a request to enter or leave a bonus game into a timeline that lasts until the answer. Each
 * createATL picks the handler that announces the answer and the event to listen for, by the type
 * of game. The shared base class then listens, calls the subclass's request() and waits.
 */
#include "modules/in_game/minigame/MiniGameRequestATL.h"

#include "modules/in_game/newMeowing/HandlerNewMeowing.h"
#include "modules/in_game/zeus/HandlerZeus.h"
#include "modules/mini_game/HandlerMiniGame.h"

void MiniGameRequestATL::onStart() {
    m_announcer->registerEvent(m_answerId, this, &MiniGameRequestATL::onAnswer);
    // A request that couldn't be sent returns false, and the first update then ends the step.
    m_isWaiting = request();
}

// An answer that names another kind of game is announced to somebody else, and may lead to a request of its own.
bool MiniGameRequestATL::onInternalUpdate(float /*dt*/) {
    const auto state = HandlerMiniGame::getInstance()->getState();
    // Besides the answer, a handler that has settled as idle or in a game ends the wait, so an
    // unheard answer can't block the sequence.
    return m_isWaiting && state != HandlerMiniGame::MGS_IDLE && state != HandlerMiniGame::MGS_IN_GAME;
}

void MiniGameRequestATL::onAnswer() {
    m_isWaiting = false;
    m_announcer->unregisterEvent(this);
}

RequestEnterNMMiniGame* RequestEnterNMMiniGame::createATL(const INFO_tag& info, const std::string& name) {
    switch (info.miniGameType) {
        case HandlerMiniGame::GAME_TYPE_NEW_MEOWING:
            return new RequestEnterNMMiniGame(HandlerNewMeowing::getInstance(),
                                              HandlerNewMeowingEvent::ENTER_NEWMEOWING_MINI_GAME_RET, name);
        case HandlerMiniGame::GAME_TYPE_ZEUS:
            return new RequestEnterNMMiniGame(HandlerZeus::getInstance(), HandlerZeusEvent::ENTER_ZEUS_MINI_GAME_RET,
                                              name);
        default:
            // No announcer is known for other types, so callers must be ready for null.
            return nullptr;
    }
}

bool RequestEnterNMMiniGame::request() {
    // Clears the handler before asking; done afterwards, it would act on the state of the new
    // request.
    HandlerMiniGame::getInstance()->reset();
    return HandlerMiniGame::getInstance()->requestEnterMiniGame();
}

RequestLeaveNMMiniGame* RequestLeaveNMMiniGame::createATL(const INFO_tag& info, const std::string& name) {
    switch (info.miniGameType) {
        case HandlerMiniGame::GAME_TYPE_NEW_MEOWING:
            return new RequestLeaveNMMiniGame(HandlerNewMeowing::getInstance(),
                                              HandlerNewMeowingEvent::LEAVE_NEWMEOWING_MINI_GAME_RET, name);
        case HandlerMiniGame::GAME_TYPE_ZEUS:
            return new RequestLeaveNMMiniGame(HandlerZeus::getInstance(), HandlerZeusEvent::LEAVE_ZEUS_MINI_GAME_RET,
                                              name);
        default:
            return nullptr;
    }
}

bool RequestLeaveNMMiniGame::request() { return HandlerMiniGame::getInstance()->requestLeaveMiniGame(); }
