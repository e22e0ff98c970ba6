/*
 * Declares the list of past matches and the row it is made of. The panel owns the timer and the
 * filling, while a row only knows how to show the match at its index.
 */
#pragma once

#include "custom_controls/CellList.h"
#include "custom_controls/TemplateCell.h"
#include "utils/TimerDispatcher.h"

class Label;
class SceneMgrEvent;

// A match that was played.
class PanelPvpHistoryListTemplate : public TemplateCell<PanelPvpHistoryListTemplate> {
  public:
    using TemplateCell::TemplateCell;
    bool postAttachedFromXml() override;
    void setDataIndex(int index);
    int getDataIndex() const { return m_index; }
    // Public because the panel's timer calls it on existing rows to renew the relative time.
    void updateUi();
    void showDetail();

  private:
    Label* m_Lbl_RoomId = nullptr;
    Label* m_Lbl_Time = nullptr;
    Label* m_Lbl_Rank = nullptr;
    Label* m_Lbl_Reward = nullptr;
    // Position in HandlerPvp's history, -1 until the row is filled.
    int m_index = -1;
};

// The player's past matches.
class PanelPvpHistory : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;
    void updateUi();

  private:
    void startRefresh(float seconds);
    void onRefresh(const TimerDispatcher::TIMER_INFO* timer);
    void onSceneTransitionEnd(SceneMgrEvent& event);

    CellList<PanelPvpHistoryListTemplate> m_rows;
    Label* m_Lbl_Empty = nullptr;
    // Id of the running timer; 0 means none, and startRefresh relies on that.
    int m_refreshTimer = 0;
};
