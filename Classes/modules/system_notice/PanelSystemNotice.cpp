#include "modules/system_notice/PanelSystemNotice.h"

#include "utils/OnlyOne.h"

PanelSystemNotice* PanelSystemNotice::getInstance() { return onlyOne<PanelSystemNotice>(); }
