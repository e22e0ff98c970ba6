#include "modules/in_game/vikingTheme/HandlerViking.h"

#include "utils/OnlyOne.h"

HandlerViking* HandlerViking::getInstance() { return onlyOne<HandlerViking>(); }
