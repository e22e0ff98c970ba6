#pragma once

#include "ui/IWindow.h"

// Darkens the room behind what a spin has won.
class PanelInGameMask : public Panel {
  public:
    using Panel::Panel;
};
