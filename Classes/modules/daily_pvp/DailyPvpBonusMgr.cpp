#include "modules/daily_pvp/DailyPvpBonusMgr.h"

#include "utils/OnlyOne.h"

DailyPvpBonusMgr* DailyPvpBonusMgr::getInstance() { return onlyOne<DailyPvpBonusMgr>(); }
