#pragma once

#include "ui/IWindow.h"

class PanelPvpHistory;
class PanelPvpPlayNow;
class SceneMgrEvent;
class TabBar;

// The two tabs of the PvP page: the rooms, and the matches that were played.
class PanelPvpMain : public Panel {
  public:
    enum PAGE_INDEX { PAGE_PLAY_NOW = 0, PAGE_HISTORY = 1 };

    using Panel::Panel;
    bool postAttachedFromXml() override;
    void setPageIndex(int page);
    PAGE_INDEX getCurrPageIndex() const { return m_page; }

  private:
    void onTabChanged();
    void onSceneTransitionEnd(SceneMgrEvent& event);

    PanelPvpPlayNow* m_Panel_PlayNow = nullptr;
    PanelPvpHistory* m_Panel_History = nullptr;
    TabBar* m_TabBar = nullptr;
    PAGE_INDEX m_page = PAGE_PLAY_NOW;
};
