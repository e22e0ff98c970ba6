#pragma once

#include "modules/mini_game/HandlerMiniGame.h"
#include "script/ValueCalls.h"

namespace script {

inline vector_int_ getWinLines(HandlerMiniGame* handler) { return {handler->getWinLineIndex()}; }

// In a game of another type a step brings nothing, and the script would wait for ever.
inline bool requestStage(HandlerMiniGame* handler) {
    const int type = handler->getMiniGameType();
    require(type == HandlerMiniGame::GAME_TYPE_FLIP_CARD || type == HandlerMiniGame::GAME_TYPE_PICK ||
                type == HandlerMiniGame::GAME_TYPE_ONE_ANSWER,
            "this game has no stages");
    return handler->requestMiniGameStage();
}
inline bool requestPair(HandlerMiniGame* handler, int pick) {
    require(handler->getMiniGameType() == HandlerMiniGame::GAME_TYPE_FIND_PAIR, "this game has no pairs");
    return handler->requestMiniGameFindPair(pick);
}

}  // namespace script
