/*
 * Declares the panel and the event it sends when its button opens or closes the child menu.
 * Calling requestDailyPvpStatisticsInfo() starts the polling and reset() stops it, and what is
 * shown in between comes from the handler's events and two timers. The controls are plain
 * pointers, null until postAttachedFromXml() has bound them.
 */
#pragma once

#include "custom_controls/PanelWithSpinner.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/daily_pvp/rank/AwardMark.h"
#include "particles/MovieClipParticle.h"
#include "utils/TimerDispatcher.h"

class Button;
class PictureCoin;
class ProgressBarH;
class UserImage;

struct PanelDPRankMainMenuEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string OPEN_CHILD_MENU = "OPEN_CHILD_MENU";
    inline static const std::string CLOSE_CHILD_MENU = "CLOSE_CHILD_MENU";
};

// Beside the reels: the pool, the time left, the player between his neighbours, and the button to all the rest.
class PanelDailyPvpRankMainMenu : public PanelWithSpinner {
  public:
    using PanelWithSpinner::PanelWithSpinner;
    bool postAttachedFromXml() override;

    void requestDailyPvpStatisticsInfo();
    void requestMyNearbyRankInfo();  // and again and again
    void reset();

    Point getMyIntegralCenterPos() const;  // the origin while no row is the player's
    // Puts the button back to closed without sending CLOSE_CHILD_MENU, so no listener hears of it.
    void resetOpenChildMenuBtnState() { showButtonState(false); }
    bool judgeTouchedOperBtn(const Point& point) const;
    void addAwardParticle() { m_award.addAwardParticle(); }
    void removeAwardParticle() { m_award.removeAwardParticle(); }

  private:
    struct Row {
        UserImage* head = nullptr;
        Label* rank = nullptr;
        Label* points = nullptr;
        IWindow* background = nullptr;
        IWindow* you = nullptr;
        PictureCoin* pointsPicture = nullptr;
        // Set anew with each answer; findMyPointsPicture() relies on it to find the player's row.
        bool isMine = false;
    };

    void onGetMyNearbyRankTimer(const TimerDispatcher::TIMER_INFO* timer);
    void onCountDownTimer(const TimerDispatcher::TIMER_INFO* /*timer*/) { updateStatisticsInfo(); }
    void onUpdateMyNearbyRank();
    void showMyNearbyRank(Row& row, const HandlerDailyPvp::PLAYER_DAILY_PVP_RANKINFO_tag* player);
    void playRankChangedAct(Row& row);
    void updateStatisticsInfo();
    void updateEndTime();
    void updateAwardNum();
    void updateDisplayPoins();
    PictureCoin* findMyPointsPicture() const;
    void onOperBtnClicked();
    void showButtonState(bool isOpen);

    ProgressBarH* m_ProgressBarHTime = nullptr;
    Label* m_LbCountDown = nullptr;
    Label* m_LbPond = nullptr;
    Label* m_LbPlayerNum = nullptr;
    Button* m_BtnOper = nullptr;
    IWindow* m_PicMore = nullptr;
    IWindow* m_LbMore = nullptr;
    IWindow* m_PicBack = nullptr;
    Row m_rows[3];
    AwardMark m_award;

    bool m_isChildMenuOpen = false;
    // Zero while no poll is running; an answer that comes then is ignored.
    int m_rankTimer = 0;
    int m_countDownTimer = 0;
    // The rank last received for the player, zero while unknown; a smaller one sets off the
    // animation.
    int m_lastRank = 0;
    engine::RefPtr<MovieClipParticle> m_rankChanged;
};
