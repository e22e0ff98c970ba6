#include "modules/meta_game/HandlerMetaGame.h"

#include "utils/OnlyOne.h"

HandlerMetaGame* HandlerMetaGame::getInstance() { return onlyOne<HandlerMetaGame>(); }
