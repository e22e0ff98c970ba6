/*
 * Declares a window that is built on first use, with one cell for each event and a label for the
 * empty list; fill is unconditional, refill checks first.
 */
#pragma once

#include "custom_controls/CellList.h"
#include "modules/game_events/PanelGameEventsCard.h"
#include "modules/sound/SoundPanel.h"

// The window of the timed events.
class PanelSpecialEvents : public SoundPanel {
  public:
    static PanelSpecialEvents* getInstance();

    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;
    void show();
    void close();

  private:
    void fill();
    void refill();
    void onCountDown();
    void onPlay(PanelGameEventsCardEvent& card);

    CellList<PanelGameEventsCard> m_cards;
    Label* m_LbNoneTip = nullptr;
};
