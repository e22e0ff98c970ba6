#pragma once

// The shop. It can't be opened.
class PanelMall {
  public:
    static PanelMall* getInstance();

    // False when nothing opened.
    bool openRechargeCoinPage() { return false; }
    bool openRechargeCashPage() { return false; }
    bool openAllProductsPage() { return false; }
};
