#include "modules/mall/PanelMall.h"

#include "utils/OnlyOne.h"

PanelMall* PanelMall::getInstance() { return onlyOne<PanelMall>(); }
