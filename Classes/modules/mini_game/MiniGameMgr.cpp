#include "modules/mini_game/MiniGameMgr.h"

#include "utils/OnlyOne.h"

MiniGameMgr* MiniGameMgr::getInstance() { return onlyOne<MiniGameMgr>(); }
