#pragma once

#include "ui/IWindow.h"

// The notice of the coin insurance. It never comes, so refilled coins are shown as they are.
class PanelInsurance : public Panel {
  public:
    enum SHOW_ACTION_STATE { SAS_STARTING = 0, SAS_RENEWING = 1, SAS_NONE = 2 };

    using Panel::Panel;
    void initInsurance();

    void slideOut(bool /*show*/) {}
    void close() {}
    bool isShowing() const { return false; }
    int getShowActionState() const { return SAS_NONE; }
    bool isNoticeEnd() const { return true; }

  private:
    void onCoinsRefilled();
};
