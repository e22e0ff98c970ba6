#pragma once

#include "events/IEventDispatcher.h"

class SystemEvent;

// The shop. It is closed, and says so to whoever comes.
class PanelMall : public IEventDispatcher {
  public:
    static PanelMall* getInstance();

    void openRechargeCoinPage() { open(); }
    void openRechargeCashPage() { open(); }
    void openAllProductsPage() { open(); }

  private:
    void open();
    void tellThatItIsClosed(SystemEvent& event);
};
