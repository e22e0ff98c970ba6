/*
 * Declares the timelines of the Fort Knox game: the wait for picks, the end on the server, and the
 * game that runs both. The wait writes into a list owned by the game and tells it of each pick by
 * an event, so the game can update the display while the wait goes on. What the server gave on
 * entry comes in as Info and is copied into FortKnoxGameData, which then changes from round to
 * round.
 */
#pragma once

#include "modules/in_game/vikingTheme/bonus/VikingRequestATL.h"
#include "modules/in_game/vikingTheme/fortKnox/PanelFortKnox.h"

class PanelSelMiniGame;
class VikingBonusTintIconATL;

struct WaitClickingFortKnoxIconEvent : IEvent {
    inline static const std::string CHANGE_PICKS_NUM = "CHANGE_PICKS_NUM";

    WaitClickingFortKnoxIconEvent(int picksLeft, int index)
        : IEvent(CHANGE_PICKS_NUM), picksLeft(picksLeft), index(index) {}
    // Counted after this pick, so 0 marks the last one of the round.
    int picksLeft;
    int index;
};

// Lasts until the two cards of a round are picked.
class WaitClickingFortKnoxIcon : public TimeLine {
  public:
    WaitClickingFortKnoxIcon(PanelFortKnox* panel, PanelFortKnox::Picks* picks)
        : TimeLine("WaitClickingFortKnoxIcon"), m_panel(panel), m_picks(picks) {}

  protected:
    void onStart() override;
    // Ends at the first update after the last pick, when onPick has already stopped the input.
    bool onInternalUpdate(float /*dt*/) override { return getPicksLeft() > 0; }
    void onInternalAbort() override { stopPicking(); }

  private:
    int getPicksLeft() const { return PanelFortKnox::PICKS - static_cast<int>(m_picks->size()); }
    void onPick(PanelFortKnoxEvent& event);
    void stopPicking();

    PanelFortKnox* m_panel;
    // Points to FortKnoxGameData::picks, which is read after the wait has ended.
    PanelFortKnox::Picks* m_picks;
};

// Ends the game on the server, and shows what it has won.
class LeaveFortKnoxATL : public TimeLine {
  public:
    explicit LeaveFortKnoxATL(int themeId) : TimeLine("LeaveFortKnoxATL"), m_themeId(themeId) {}

  protected:
    void onStart() override;

  private:
    void onAnswered();

    int m_themeId;
    // Kept here and not in the request, because onAnswered reads it in a later step.
    RequestEndFortKnoxATL::State m_request;
};

// Of a game that runs.
struct FortKnoxGameData {
    FortKnoxChests chests;
    // Starts as the board of Info. Each successful answer then replaces the total, the goals
    // reached and the next goal.
    FortKnoxInitData board;
    RequestSelFortKnoxATL::State request;
    PanelFortKnox::Picks picks;  // of this round
};

// Vuvu Vuru: two picks a round, for as long as their amounts carry the total to the next goal.
class FortKnoxATL : public TimeLine {
  public:
    // Stays as it was given, so onStart can set up m_game from it again.
    struct Info {
        int themeId = 0;
        FortKnoxChests chests = {};
        FortKnoxInitData board = {};
        bool isEnded = false;
        PanelFortKnox* panel = nullptr;
        PanelSelMiniGame* choicePanel = nullptr;
    };

    explicit FortKnoxATL(const Info& info);

  protected:
    void onStart() override;
    void onAbort() override;
    void onEnd() override;

  private:
    TimeLine* createEnterGameATL();
    TimeLine* createWaitForSelectIconsATL(bool isFirst);
    TimeLine* createWinScoretATL();
    TimeLine* createLeaveGameATL();
    void startPulse();
    void updateJackpotPool();
    void onPicksNumChanged(WaitClickingFortKnoxIconEvent& event);
    void requestResult();
    void onResult();
    void removeResultLight() { removeSubTimeLine(m_resultLight.get()); }

    Info m_info;
    PanelFortKnox* m_panel;
    FortKnoxGameData m_game;
    // Empty between rounds, so it is tested before a card is taken out of the glow.
    LivePtr<VikingBonusTintIconATL> m_pulse;
    LivePtr<TimeLine> m_resultLight;
};
