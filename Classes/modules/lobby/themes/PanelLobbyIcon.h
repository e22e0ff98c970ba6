#pragma once

#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/themes/LobbyCard.h"

class Picture;

struct PanelLobbyIconEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ICON_CLICKED = "ICON_CLICKED";
};

// The card of a theme in the lobby, of a shortcut to one, or of what is still to come.
class PanelLobbyIcon : public LobbyCard {
  public:
    using LobbyCard::LobbyCard;

    bool postAttachedFromXml() override;
    PanelLobbyIcon* clone() const;

    // A place in the theme list; 0 is what is still to come. False when there is no such place.
    bool setThemeIconInfo(int lobbyThemeId);
    int getShowLobbyThemeId() const { return m_lobbyThemeId; }
    int getThemeId() const { return m_themeId; }
    bool isShortcut() const { return m_isShortcut; }
    bool isEventTheme() const { return m_isEventTheme; }

    void setLoadingProgress(float progress);  // 1 when the packages are there
    void setThemeJackpot();
    void countUpJackpot();  // from the pool before to the new one
    void updateJackpotVisibility();
    void updateEventCountDown();

  private:
    void onIconClicked() override;
    void showComingSoon();
    void showUnlocked(const HandlerLobby::THEME_INFO_SYNTHESIZE_tag& theme);
    void showLocked(const HandlerLobby::THEME_INFO_SYNTHESIZE_tag& theme);
    void showEvent();
    void showBadge();
    void setJackpotProgress(float progress);

    Panel* m_PanelJackpot = nullptr;
    Label* m_LbJackpot = nullptr;
    Panel* m_PanelCaseFbLogin = nullptr;
    Panel* m_PanelCashUnlock = nullptr;
    Label* m_LblCashUnlock = nullptr;
    Picture* m_PicUnlock = nullptr;
    Picture* m_PicRecommendBg = nullptr;
    Picture* m_PicCountdown = nullptr;
    Label* m_LbCountDown = nullptr;
    Picture* m_PicEventLogo = nullptr;
    Picture* m_PicFeature = nullptr;

    int m_lobbyThemeId = 0;
    int m_themeId = 0;
    bool m_isShortcut = false;
    bool m_isEventTheme = false;
    bool m_isCountdownStarted = false;
    int64_t m_previousJackpot = 0;
};
