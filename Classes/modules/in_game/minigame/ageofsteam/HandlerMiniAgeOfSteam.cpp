/*
 * Relays between the general mini game handler and the request timelines of this bonus. Requests
 * go down to HandlerMiniGame, and its two events come back up under the names that
 * RequestEnterMiniAosATL and RequestEndMiniAgeOfSteamATL wait for. initialize must have run before
 * a request, or the answer would reach nobody here.
 */
#include "modules/in_game/minigame/ageofsteam/HandlerMiniAgeOfSteam.h"

#include "modules/mini_game/HandlerMiniGame.h"
#include "utils/OnlyOne.h"

HandlerMiniAgeOfSteam* HandlerMiniAgeOfSteam::getInstance() { return onlyOne<HandlerMiniAgeOfSteam>(); }

bool HandlerMiniAgeOfSteam::initialize() {
    auto* games = HandlerMiniGame::getInstance();
    games->registerEvent(HandlerMiniGameEvent::TIME_TO_ENTER_MINI_GAME_AGE_OF_STEAM, this,
                         &HandlerMiniAgeOfSteam::onEntered);
    games->registerEvent(HandlerMiniGameEvent::LEAVE_MINI_GAME_AGE_OF_STEAM_RESPONSE, this,
                         &HandlerMiniAgeOfSteam::onLeft);
    return true;
}

void HandlerMiniAgeOfSteam::terminate() { HandlerMiniGame::getInstance()->unregisterEvent(this); }

bool HandlerMiniAgeOfSteam::requestEnterMiniAgeOfSteam() {
    HandlerMiniGame::getInstance()->reset();
    // The result goes back to the request timeline, which ends at once on false instead of waiting
    // for an answer.
    return HandlerMiniGame::getInstance()->requestEnterMiniGame();
}

bool HandlerMiniAgeOfSteam::requestLeaveMiniAgeOfSteam() {
    return HandlerMiniGame::getInstance()->requestLeaveMiniGame();
}

void HandlerMiniAgeOfSteam::onEntered() {
    dispatchEvent(HandlerMiniAgeOfSteamEvent(HandlerMiniAgeOfSteamEvent::ENTER_MINI_AGEOFSTEAM_RET));
}

void HandlerMiniAgeOfSteam::onLeft() {
    dispatchEvent(HandlerMiniAgeOfSteamEvent(HandlerMiniAgeOfSteamEvent::END_MINI_AGEOFSTEAM_RET));
}
