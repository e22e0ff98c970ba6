#include "modules/meta_game/MetaGameMgr.h"

#include "utils/OnlyOne.h"

MetaGameMgr* MetaGameMgr::getInstance() { return onlyOne<MetaGameMgr>(); }
