#include "modules/mall/HandlerMall.h"

#include "utils/OnlyOne.h"

HandlerMall* HandlerMall::getInstance() { return onlyOne<HandlerMall>(); }
