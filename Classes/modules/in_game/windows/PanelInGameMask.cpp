/*
 * Registers the mask's class name, so that layouts can create it.
 */
#include "modules/in_game/windows/PanelInGameMask.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelInGameMask, PanelParser>("PanelInGameMask");
