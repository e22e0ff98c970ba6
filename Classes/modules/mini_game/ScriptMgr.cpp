#include "modules/mini_game/ScriptMgr.h"

#include "utils/OnlyOne.h"

ScriptMgr* ScriptMgr::getInstance() { return onlyOne<ScriptMgr>(); }
