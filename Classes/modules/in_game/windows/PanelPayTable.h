#pragma once

#include "ui/IWindow.h"

class Label;
class PanelAwardInfo;
class PanelLineInfo;

// What the theme pays: three pages on a wheel that the player turns.
class PanelPayTable : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void show();
    void close();
};
