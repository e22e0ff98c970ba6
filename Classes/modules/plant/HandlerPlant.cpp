#include "modules/plant/HandlerPlant.h"

#include "utils/OnlyOne.h"

HandlerPlant* HandlerPlant::getInstance() { return onlyOne<HandlerPlant>(); }
