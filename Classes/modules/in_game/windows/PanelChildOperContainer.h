#pragma once

#include "ui/IWindow.h"

// Where the tokens of the meta game play over the room. No theme has a meta game, so that nothing does.
class PanelChildOperContainer : public Panel {
  public:
    using Panel::Panel;

    bool initMetagameOperPanel() { return false; }
    void metagameChildOper() {}
    void resetNormalContainer() { setVisible(false); }
};
