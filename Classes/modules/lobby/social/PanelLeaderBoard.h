#pragma once

#include "ui/IWindow.h"

class PanelLeaderBoardCoins;
class PanelLeaderBoardLevel;
class TabBar;

// The richest players on one tab, the highest levels on the other.
class PanelLeaderBoard : public Panel {
  public:
    using Panel::Panel;

    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

    void show();
    void close();

  private:
    enum TAB { NO_TAB = -1, TAB_COINS = 0, TAB_LEVEL = 1 };

    void onTabChanged();
    void showPage(int tab);

    PanelLeaderBoardCoins* m_PanelCoins = nullptr;
    PanelLeaderBoardLevel* m_PanelLevel = nullptr;
    TabBar* m_TabBar = nullptr;
};
