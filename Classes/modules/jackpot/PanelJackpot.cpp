#include "modules/jackpot/PanelJackpot.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelJackpot, PanelParser>("PanelJackpot") &&
                               registerWindow<PanelJackpotBBS, PanelParser>("PanelJackpotBBS");
