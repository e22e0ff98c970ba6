#pragma once

#include "ui/IWindow.h"

class PanelMetagameOperationIngame;

// Shows the tokens of the meta game over the room.
class PanelChildOperContainer : public Panel {
  public:
    using Panel::Panel;

    bool initMetagameOperPanel();
    void metagameChildOper();
    void resetNormalContainer();

  private:
    PanelMetagameOperationIngame* m_metagamePanel = nullptr;
};
