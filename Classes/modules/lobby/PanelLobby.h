#pragma once

#include "custom_controls/PictureBg.h"
#include "events/LivePtr.h"
#include "particles/MovieClipParticle.h"
#include "ui/IWindow.h"

class Button;
class HandlerMiseEvent;
class Label;
class MsgBoxEvent;
class PanelChooseLogin;
class PanelMaskParticle;
class PanelPvpEntrance;
class PanelThemeMenu;
class PanelThemeMenuEvent;
class PanelTournamentMenu;
class RequestEnterThemeATL;
struct HandlerThemeEvent;

// The lobby: themes, tournaments or the rooms against other players, over the harbour. And the way into a theme.
class PanelLobby : public Panel {
  public:
    enum VIEW_STATE { VIEW_THEME_MENU = 0, VIEW_TOURNAMENT_MENU = 1, VIEW_PVP_ENTRANCE = 2 };

    static PanelLobby* getInstance();
    ~PanelLobby() override;

    bool initialize();
    void terminate() {}
    bool isInitialized() const { return m_PanelThemeMenu != nullptr; }
    bool postAttachedFromXml() override;
    void onEnterScreen();
    void onExitScreen() {}
    bool onKeyPressed(int key) override;

    // The way into a theme from everywhere, one at a time. Nothing happens for who is in a room, or not logged in.
    void requestEnterTheme(int themeId);

    // Views. Before the lobby is built they do nothing.
    VIEW_STATE getViewState() const { return m_view; }
    void showThemeMenu();
    void showTournamentMenu();
    void showPvpEntrance();
    void quickPvpEntrance();  // from any page; while the matches are locked only to their card
    void fromPvpEnterThemeMenu();
    void forceGoBackThemeMenu(bool isAnimated);
    void toggleViewAnim();
    void showTournamentAnim();
    void hideTournamentAnim();

    // Pages of the theme menu.
    void showWantUnlockTheme(int themeId);
    void showFirstPageThemeIcon();
    void showTournamentIcon();
    int getCurPageIndex() const { return m_pageIndex; }
    void onScrollChanged(float fraction, int fromPage, int toPage);

    // Behind the open social bar.
    Panel* getShadePanel() const { return m_PanelShade; }
    void setPanelShadeState(bool isShown);

    // Where the great wins play, over everything else in a room. Null before the lobby is built.
    PanelMaskParticle* getPanelMaskParticle() const { return m_PanelMaskParticle.get(); }
    void setParticleMaskViewState(bool visible);

  private:
    PanelLobby() = default;

    void bindBackground();
    void bindOffers();
    void listen();

    void setView(VIEW_STATE view);
    void animateView(VIEW_STATE view);
    bool isAnimating() const;
    void showTopBar(bool withEventsAndNews);
    void updatePeripheralUi();
    void updateLoginPanel();
    void setBgTint(const PictureBg::Tint& tint);

    void updateFirstRechargeAward();
    void updateSpecialBonus();
    void onFirstRechargeAward();
    void onSpecialBonus();
    void onSpecialBonusBox(MsgBoxEvent& event);
    void onSpecialBonusTimer(HandlerMiseEvent& event);

    void onMenuSelected(PanelThemeMenuEvent& event);
    void onEnterTheTheme(HandlerThemeEvent& event);
    void onEntryEnded();
    void onResetGame();
    void onLobbyReset();
    void onExitBox(MsgBoxEvent& event);

    PictureBg* m_PicBgLeft = nullptr;
    PictureBg* m_PicBgRight = nullptr;
    PanelPvpEntrance* m_Panel_PvpEntrance = nullptr;
    PanelTournamentMenu* m_PanelTournamentMenu = nullptr;
    PanelThemeMenu* m_PanelThemeMenu = nullptr;
    PanelChooseLogin* m_PanelLogin = nullptr;
    Panel* m_PanelShade = nullptr;
    Panel* m_PanelRechargeAward = nullptr;
    Panel* m_PanelSpecialBonus = nullptr;
    Label* m_LblTime = nullptr;
    LivePtr<PanelMaskParticle> m_PanelMaskParticle;

    engine::RefPtr<MovieClipParticle> m_rechargeAwardClip;
    engine::RefPtr<MovieClipParticle> m_specialBonusClip;
    LivePtr<RequestEnterThemeATL> m_entry;
    VIEW_STATE m_view = VIEW_THEME_MENU;
    int m_pageIndex = 2;
};

// A panel for the harbour's picture.
class PanelLobbyBg : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;
};
