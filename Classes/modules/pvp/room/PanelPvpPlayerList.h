/*
 * Declares the list and its scroll state: the place in the first scrolling row and the timer of
 * the open tip. Scrolling goes through setFirstPanPlayerPlace(), which keeps that place within
 * range.
 */
#pragma once

#include <array>

#include "ui/IWindow.h"
#include "utils/TimerDispatcher.h"

class Button;
class PanelPvpPlayer;
struct PanelPvpEvent;

// The first three of the match, and three rows that scroll through the others and always hold the player himself.
class PanelPvpPlayerList : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void updateUi(bool panToSelf);
    void panToSelf();
    void setFirstPanPlayerPlace(int place);
    int getFirstPanPlayerPlace() const { return m_firstPanPlace; }

  private:
    static constexpr int TOP_ROWS = 3;
    static constexpr int PAN_ROWS = 3;

    void placePanRows();
    void onRoomChanged();
    void onUserList() { updateUi(true); }
    void onScoreChanged() { updateUi(false); }
    void onPrev() { pan(-1); }
    void onNext() { pan(1); }
    void pan(int places);
    void onPlayerSelected(PanelPvpEvent& event);
    void onTipTimer(const TimerDispatcher::TIMER_INFO* /*timer*/) { hideTip(); }
    void hideTip();

    std::array<PanelPvpPlayer*, TOP_ROWS + PAN_ROWS> m_rows{};
    Button* m_Btn_Prev = nullptr;
    Button* m_Btn_Next = nullptr;
    // Raised to 4 or more by the first updateUi(true), since the top rows cover the places before.
    int m_firstPanPlace = 1;
    // 0 while no tip is waiting to close.
    int m_tipTimer = 0;
};
