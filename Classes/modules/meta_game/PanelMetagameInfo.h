#pragma once

#include "ui/IWindow.h"

// The tokens of the meta game, in its rooms. There are none.
class PanelMetagameInfo : public Panel {
  public:
    using Panel::Panel;

    void updateInfo() {}
    void reset() {}
};
