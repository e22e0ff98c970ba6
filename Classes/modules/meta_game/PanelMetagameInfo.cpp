#include "modules/meta_game/PanelMetagameInfo.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelMetagameInfo, PanelParser>("PanelMetagameInfo");
