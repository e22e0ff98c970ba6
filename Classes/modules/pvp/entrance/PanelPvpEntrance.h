/*
 * Declares the PvP page with its two views, and the events by which its children ask for one or
 * the other. The children only send the events; the switch itself is made here.
 */
#pragma once

#include "ui/IWindow.h"

class PanelPvpMain;
class PanelPvpRecord;

// Sent by a history row and bubbling upwards, RECORD_OPEN reaches the page through its main panel,
// so the row need not know the page.
struct PvPUiEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string RECORD_OPEN = "RECORD_OPEN";
    inline static const std::string RECORD_CLOSE = "RECORD_CLOSE";
};

// The lobby's page of the PvP rooms.
class PanelPvpEntrance : public Panel {
  public:
    enum VIEW_STATE { VIEW_MAIN = 0, VIEW_RECORD = 1 };

    using Panel::Panel;
    bool initUi();  // once; it has a layout of its own
    void resetPage();
    void setViewState(VIEW_STATE state);
    VIEW_STATE getViewState() const { return m_viewState; }

  private:
    void updateUi();
    void onRecordOpen() { setViewState(VIEW_RECORD); }
    void onRecordClose() { setViewState(VIEW_MAIN); }
    void onSceneTransitionEnd();

    PanelPvpMain* m_Panel_Main = nullptr;
    PanelPvpRecord* m_Panel_PvpRecord = nullptr;
    VIEW_STATE m_viewState = VIEW_MAIN;
};
