#include "modules/in_game/windows/PanelChildOperContainer.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelChildOperContainer, PanelParser>("PanelChildOperContainer");
