/*
 * Declares the one window for the tournament list and history, which owns the refresh timer while
 * it is open.
 */
#pragma once

#include "modules/sound/SoundPanel.h"
#include "utils/TimerDispatcher.h"

class PanelTouranmentsThemeList;
class PanelTournmentsHistory;
class TabBar;

// The timed tournaments and the player's history, above everything else: in the lobby and in a room.
class PanelTournmentsList : public SoundPanel {
  public:
    static PanelTournmentsList* getInstance();
    bool initialize();
    bool isInited() const { return m_isInited; }
    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

    void show();
    void close();

  private:
    // Compared with the tab bar's selected index, so the order has to be that of the tabs in the
    // layout.
    enum TAB { TAB_ROUNDS, TAB_HISTORY };

    void onTabChanged();
    void onRequestTimer(const TimerDispatcher::TIMER_INFO* info);

    TabBar* m_TabBar = nullptr;
    IWindow* m_BtnClose = nullptr;
    PanelTouranmentsThemeList* m_PanelTouranments = nullptr;
    PanelTournmentsHistory* m_PanelHistory = nullptr;
    Panel* m_PanelInfo = nullptr;
    bool m_isInited = false;
    // 0 while no timer is scheduled.
    int m_requestTimer = 0;
};
