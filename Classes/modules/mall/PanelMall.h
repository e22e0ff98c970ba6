#pragma once

#include "events/IEventDispatcher.h"

class SystemEvent;

// The shop. It is closed, and says so to whoever comes.
class PanelMall : public IEventDispatcher {
  public:
    enum PAGE_INDEX { PAGE_HOT_PRODUCTS, PAGE_COINS, PAGE_CASH, PAGE_ALL_PRODUCTS, PAGE_STAR_BENEFITS, PAGE_NONE };

    static PanelMall* getInstance();

    void openPage(PAGE_INDEX /*page*/) { open(); }  // over the scene that is shown

    void openRechargeCoinPage() { open(); }
    void openRechargeCashPage() { open(); }
    void openAllProductsPage() { open(); }

  private:
    void open();
    void tellThatItIsClosed(SystemEvent& event);
};
