#include "modules/in_game/GameGateway.h"

#include "utils/OnlyOne.h"

GameGateway* GameGateway::getInstance() { return onlyOne<GameGateway>(); }

bool GameGateway::initialize() { return true; }

void GameGateway::terminate() { endGame(); }

void GameGateway::reset() { endGame(); }

void GameGateway::endGame() {}  // no room can be entered
