#pragma once

#include "ui/IWindow.h"

class PanelMetagameOperationIngame;

// Where the tokens of the meta game play over the room. While it is shown, the room gets no touches.
class PanelChildOperContainer : public Panel {
  public:
    using Panel::Panel;

    static PanelChildOperContainer* getCurrent();  // that of the room where the player is; null when it has none

    bool initMetagameOperPanel();
    void metagameChildOper();
    void resetNormalContainer();  // hides it, unless the tokens are playing
    void abortMetagameOper();

  private:
    PanelMetagameOperationIngame* m_operation = nullptr;
};
