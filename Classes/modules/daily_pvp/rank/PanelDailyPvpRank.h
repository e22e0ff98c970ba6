#pragma once

#include <vector>

#include "modules/daily_pvp/rank/PanelDailyPvpAllPrizes.h"
#include "modules/daily_pvp/rank/PanelDailyPvpRankChildMenu.h"
#include "modules/daily_pvp/rank/PanelDailyPvpRankMainMenu.h"
#include "modules/daily_pvp/rank/PanelDailyPvpRankTop3.h"

class MsgBoxEvent;

struct PanelDailyPvpRankEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string REQUEST_LEAVE_DAILYP_PVP = "REQUEST_LEAVE_DAILYP_PVP";
};

// What the daily tournament adds to the standard room. It is never shown itself: its five panels go to the room's
// scene, and it opens and closes them.
class PanelDailyPvpRank : public Panel {
  public:
    static PanelDailyPvpRank* getInstance();
    bool initialize();  // once, when its package is open
    void terminate();
    bool isInited() const { return !m_panels.empty(); }
    bool postAttachedFromXml() override;

    // Null while it isn't built.
    PanelDailyPvpRankMainMenu* getDPRankMainMenu() const { return m_PanelMenu1; }
    PanelDailyPvpRankChildMenu* getDPRankChildMenu() const { return m_PanelMenu2; }
    PanelDailyPvpMyHistory* getDPMyHistory() const { return m_PanelMyHis; }
    PanelDailyPvpRankTop3* getDPRankTop3() const { return m_PanelTop3; }
    PanelDailyPvpAllPrizes* getDPAllPrizes() const { return m_PanelAllPrizes; }
    void resetMenu1BasePos() { resetBasePos(m_PanelMenu1); }
    void resetMenu2BasePos() { resetBasePos(m_PanelMenu2); }
    void resetMyHisBasePos() { resetBasePos(m_PanelMyHis); }
    void resetTop3BasePos() { resetBasePos(m_PanelTop3); }
    void resetAllPrizesBasePos() { resetBasePos(m_PanelAllPrizes); }

    void initDainlyPvpPanel();  // the panels are in the scene
    void reset();
    Point getMyIntegralCenterPos() const;

  private:
    struct Placed {
        LivePtr<IWindow> panel;
        Point base;
    };

    void resetBasePos(IWindow* panel);
    void onOpenRankChilidMenu();
    void onCloseRankChildMenu();
    void onChildMenuClicked(DPRankChildMenuEvent& event);
    void showOnly(const IWindow* panel);  // of the three that the tabs open
    void onScreenTouched();
    void askToSwitch();
    void onSwitchAnswered(MsgBoxEvent& event);

    PanelDailyPvpRankMainMenu* m_PanelMenu1 = nullptr;
    PanelDailyPvpRankChildMenu* m_PanelMenu2 = nullptr;
    PanelDailyPvpMyHistory* m_PanelMyHis = nullptr;
    PanelDailyPvpRankTop3* m_PanelTop3 = nullptr;
    PanelDailyPvpAllPrizes* m_PanelAllPrizes = nullptr;
    std::vector<Placed> m_panels;
};
