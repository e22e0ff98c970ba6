/*
 * Registers PanelBetOperation under its name, so that layouts can create it.
 */
#include "modules/in_game/windows/PanelBetOperation.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelBetOperation, PanelParser>("PanelBetOperation");
