#pragma once

#include "ui/ActionMgr.h"
#include "ui/IWindow.h"

class Button;
class FunctionEnterIcon;
class Picture;
class PreLoadingMgrEvent;

// The lobby's ways to play against others: the ranking challenges, the PvP rooms and the timed tournaments. One is the
// first page of the theme menu, another a view of its own.
class PanelTournamentMenu : public Panel {
  public:
    using Panel::Panel;

    bool postAttachedFromXml() override;

    void animIn();
    void animOut();
    bool isRunningAnim() const { return ActionMgr::getInstance()->isActionRunning(m_animId); }
    void stopAnim();

    static bool isPvpOpen();
    bool isShowingPvpCase() const;
    void setDailyPvpTotalPool();
    void setDailyPvpUnlockState();
    void setRankAwardEventsLogo();

  private:
    void bindDailyPvpIcon();
    void listen();
    void setDailyPvpLockCase();

    void onWeeklyChallenge();
    void onPvp();
    void onTimedTournaments();
    void onLoadingProgress(PreLoadingMgrEvent& event);
    void onFadedOut(ActionEvent& /*event*/) { setVisible(false); }

    Picture* m_PicEventLogo = nullptr;
    Button* m_BtnPvp = nullptr;  // grey until its level
    Panel* m_PanelPvpLock = nullptr;
    Panel* m_PanelCaseAction = nullptr;
    FunctionEnterIcon* m_PanelDailyPvpIcon = nullptr;

    const uint32_t m_animId = ActionMgr::getInstance()->genId();
};
