/*
 * A panel type of its own that adds nothing to Panel.
 */
#pragma once

#include "ui/IWindow.h"

class PanelBetOperation : public Panel {
  public:
    using Panel::Panel;
};
