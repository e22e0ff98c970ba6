#pragma once

#include "modules/lobby/Slide.h"
#include "modules/sound/SoundPanel.h"

class PanelFriendBar;
class PanelLeaderBoard;
class Picture;
class SocietyFunctionBar;

// The bar at the bottom of the lobby. Slid open it shows the player's friends, and the way to the leaderboards.
class PanelSocietyBar : public SoundPanel {
  public:
    enum SOCIETY_STATE { CLOSED = 0, OPEN = 1 };

    static PanelSocietyBar* getInstance();
    ~PanelSocietyBar() override;

    bool initialize();
    void terminate() {}
    bool postAttachedFromXml() override;
    bool onPreTouchBegin(const Point& point) override;
    bool onPreTouchMove(const Point& point) override;
    bool onPreTouchEnd(const Point& point) override;
    bool onPreTouchCancelled(const Point& /*point*/) override { return endSwipe(); }

    void openSocietyBar();
    void closeSocietyBar();
    SOCIETY_STATE societyState() const { return m_state; }  // it changes when a slide ends

    void setParentShadePanel(Panel* shade);  // a touch on it closes the bar
    void forceUpdateFunctionBarUi();
    void changeTournamentBtnState(bool showsTournaments);
    void resetQvaPromtoinTip();

  private:
    PanelSocietyBar() = default;

    void bindInfoBar();
    void listen();
    float getY(SOCIETY_STATE state) const;
    void slideTo(SOCIETY_STATE state);
    void onUpdate(SystemEvent& event);
    void settle(SOCIETY_STATE state);
    bool endSwipe();
    void onFingerLifted();

    void choosePanel();
    void onPlatformFriends();
    void updateFriends();
    void onResetGame();
    void onSlideButton();
    void onLoginWithFacebook();
    void onLeaderBoard();

    SocietyFunctionBar* m_SocietyFunctionBar = nullptr;
    Picture* m_PicUp = nullptr;
    Picture* m_PicDown = nullptr;
    Panel* m_PanelNoFriend = nullptr;
    Panel* m_PanelOwnFriend = nullptr;
    PanelFriendBar* m_PanelFriendBar = nullptr;
    LivePtr<PanelLeaderBoard> m_leaderBoard;  // in the modal layer, or nowhere

    SOCIETY_STATE m_state = CLOSED;
    SOCIETY_STATE m_destination = CLOSED;
    Slide m_slide{0.2f};
    bool m_isTouched = false;  // the touch has begun on the bar
    bool m_isDragging = false;
    Point m_touchStart;
};
