#pragma once

#include <array>

#include "ui/IWindow.h"

class Button;
class Label;
class PanelProductList;
class PictureBg;
class SubPagePanel;
class TabBar;
class ToggleButton;

// The shop: boosts for coins and gems, coins and gems for money, and what the star ranks bring.
class PanelMall : public Panel {
  public:
    enum PAGE_INDEX { PAGE_HOT_PRODUCTS, PAGE_COINS, PAGE_CASH, PAGE_ALL_PRODUCTS, PAGE_STAR_BENEFITS, PAGE_NONE };

    static PanelMall* getInstance();
    ~PanelMall() override;

    bool initialize();
    void terminate() {}
    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

    // Over the scene that is shown. A host without billing sells coins and gems on a web page instead.
    void openPage(PAGE_INDEX page);
    void openRechargeCoinPage() { openPage(PAGE_COINS); }
    void openRechargeCashPage() { openPage(PAGE_CASH); }
    void openAllProductsPage() { openPage(PAGE_ALL_PRODUCTS); }

    void setCurrentPage(int page);
    int getCurrentPage() const { return m_currentPage; }
    SubPagePanel* getSubPage(int page) const;  // null for what is no page

    void onEnterScreen();
    void onExitScreen();

  private:
    PanelMall();

    void bindPages();
    void bindTabs();
    void showPage(int page);
    void showMoney();
    void slideLiveSupport();
    int getFirstTabPage() const { return m_hasBilling ? PAGE_COINS : PAGE_ALL_PRODUCTS; }

    void close();
    void onHotChecked();
    void onTabChanged();
    void onLiveSupport();
    void onProductListUpdate();
    void onProductBuyRet();

    bool m_hasBilling = true;
    bool m_isShowing = false;
    int m_currentPage = PAGE_NONE;
    const uint32_t m_liveSupportActionId;
    Point m_liveSupportPosition;

    std::array<SubPagePanel*, PAGE_NONE> m_pages{};
    TabBar* m_tabs = nullptr;  // the one of the two that is in use
    PictureBg* m_PicBgLeft = nullptr;
    PictureBg* m_PicBgRight = nullptr;
    ToggleButton* m_BtnHot = nullptr;
    Panel* m_PanelCoins = nullptr;
    Label* m_LblCoins = nullptr;
    Panel* m_PanelCash = nullptr;
    Label* m_LblCash = nullptr;
    Button* m_BtnLiveSupport = nullptr;
};
