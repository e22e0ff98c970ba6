#pragma once

#include "modules/mini_game/HandlerMiniGame.h"
#include "script/ValueCalls.h"

namespace script {

inline vector_int_ getWinLines(HandlerMiniGame* handler) { return {handler->getWinLineIndex()}; }

// The server refuses it in any other game, with an answer that nobody waits for.
inline bool requestPair(HandlerMiniGame* handler, int pick) {
    require(handler->getMiniGameType() == HandlerMiniGame::GAME_TYPE_FIND_PAIR, "this game has no pairs");
    return handler->requestMiniGameFindPair(pick);
}

}  // namespace script
