#include "modules/earn_coins/HandlerEarnCoins.h"

#include "utils/OnlyOne.h"

HandlerEarnCoins* HandlerEarnCoins::getInstance() { return onlyOne<HandlerEarnCoins>(); }
