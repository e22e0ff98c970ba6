#pragma once

#include "ui/IWindow.h"

// A page of the shop. It hears of being shown and hidden only while the shop is on the screen.
class SubPagePanel : public Panel {
  public:
    using Panel::Panel;

    virtual void onPageShow() {}
    virtual void onPageHide() {}
};
