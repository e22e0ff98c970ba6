/*
 * Declares the choice of a bonus game as two timelines, where the outer one runs the inner one for
 * each wait for a tap. Both report through State records they are given by pointer, so a later
 * step of the parent can read the result after the timeline has ended. Such a record must
 * therefore outlive the timeline that fills it.
 */
#pragma once

#include "modules/in_game/vikingTheme/bonus/PanelSelMiniGame.h"
#include "modules/in_game/vikingTheme/bonus/VikingRequestATL.h"

class MsgBoxEvent;

// Lasts until one of the two games is tapped.
class WaitSelGameEventATL : public TimeLine {
  public:
    struct State {
        PanelSelMiniGameEvent::GAME_INDEX gameIndex = PanelSelMiniGameEvent::GAME_NONE;
        bool selected = false;
    };

    WaitSelGameEventATL(State* state, PanelSelMiniGame* panel)
        : TimeLine("WaitSelGameEventATL"), m_state(state), m_panel(panel) {}

  protected:
    void onStart() override;
    // True keeps the timeline running, so it ends at the first update after onSelected has set the
    // flag.
    bool onInternalUpdate(float /*dt*/) override { return !m_state->selected; }
    void onInternalAbort() override { m_panel->unregisterEvent(this); }

  private:
    void onSelected(PanelSelMiniGameEvent& event);

    State* m_state;
    PanelSelMiniGame* m_panel;
};

// The player chooses the bonus game, and unlocks Vuvu Vuru if he must. It may end without a choice.
class SelectMiniGameATL : public TimeLine {
  public:
    enum CHOSEN_GAME { CHOSEN_NONE = 0, CHOSEN_MLP = 1, CHOSEN_FORT_KNOX = 2 };
    // The selection holds the last tap, and chosen the game that may be entered. A tap on a locked
    // Fort Knox sets the first and leaves chosen at CHOSEN_NONE.
    struct State {
        CHOSEN_GAME chosen = CHOSEN_NONE;
        WaitSelGameEventATL::State selection;
        RequestUnlockFortKnoxATL::State unlock;
    };

    SelectMiniGameATL(State* state, PanelSelMiniGame* panel, PanelVikingGameRoom* room, int themeId);

  protected:
    void onStart() override;
    void onAbort() override;

  private:
    void startSelection(TimeLine* after = nullptr);
    void onSelected();
    void onFortKnoxSelected();
    void onUnlockBoxClosed(MsgBoxEvent& event);
    void onUnlockAnswered();
    void onGemsBoxClosed(MsgBoxEvent& event);

    State m_ownState;
    State* m_state;
    PanelSelMiniGame* m_panel;
    int m_themeId;
};
