#pragma once

#include <array>
#include <map>
#include <set>

#include "ui/IWindow.h"
#include "utils/TimerDispatcher.h"

class PanelTouranmentsInGameRanking;
class PanelTournamentsNotStart;
class TabButton;
class TimeLine;
class TouranmentsInGameMainMenu;
class TouranmentsInGameThreeMenu;

// The five panels of a timed tournament in a room. This window is never shown: they live in the scene that the
// cross-scene manager puts them in, and follow the round.
class PanelTournmentsIngameUI : public Panel {
  public:
    static PanelTournmentsIngameUI* getInstance();
    bool initialize();
    bool isInited() const { return m_isInited; }
    void terminate() {}
    bool postAttachedFromXml() override;

    void initTournmentsIngameUiPanel();  // they are in the scene
    void showTournamentsUI();            // the theme's introduction is out of their way
    void reset();                        // they leave it

    // None is null once the layout is in.
    IWindow* getRankingPanel() const;
    IWindow* getNotStartPanel() const;
    IWindow* getThreeMenu() const;
    IWindow* getSecondaryMenu() const { return m_PanelSecondaryMenu; }
    IWindow* getMainMenu() const;
    std::array<IWindow*, 5> getPanels() const;  // from the back to the front

    void resetRankingPanelBasePos() { resetBasePos(getRankingPanel()); }
    void resetNotStartPanelBasePos();
    void resetThreeMenuBasePos() { resetBasePos(getThreeMenu()); }
    void resetSecondMenuBasePos() { resetBasePos(getSecondaryMenu()); }
    void resetMainMenuBasePos() { resetBasePos(getMainMenu()); }

  private:
    enum TAB { TAB_ALL_PRIZES, TAB_TOP3, TAB_SWITCH_GAMES, TAB_LOBBY, TABS };
    static constexpr int NOTHING_SHOWN = 0;

    Point getBasePos(IWindow* panel) const;
    void resetBasePos(IWindow* panel) const { panel->setPosition(getBasePos(panel)); }
    void hidePanels();
    void setIngameUiPanel();
    void setUiData();
    void showEnd();
    void onRequestTimer(const TimerDispatcher::TIMER_INFO* info);

    void openMainMenu();
    void closeMainMenu();
    void slideMainMenu(bool isOpening, void (PanelTournmentsIngameUI::*onEnded)());
    void onMainMenuOpened();
    void onMainMenuClosed();
    void onOpenChildMenu();
    void onCloseChildMenu();
    void onTab(ButtonEvent& event);
    void checkOnly(int tab);  // TABS for none

    PanelTournamentsNotStart* m_PanelTournamentsNotStart = nullptr;
    PanelTouranmentsInGameRanking* m_PanelRanking = nullptr;
    TouranmentsInGameThreeMenu* m_PicThreeMenu = nullptr;
    Panel* m_PanelSecondaryMenu = nullptr;
    TouranmentsInGameMainMenu* m_PicMainMenu = nullptr;
    std::array<TabButton*, TABS> m_tabs{};
    std::map<IWindow*, Point> m_basePositions;

    bool m_isInited = false;
    int m_requestTimer = 0;
    int m_shownState = NOTHING_SHOWN;  // else a TournamentRound::STATE
    std::set<int64_t> m_toldEnds;      // by round, until its next run
    LivePtr<TimeLine> m_slide;
};
