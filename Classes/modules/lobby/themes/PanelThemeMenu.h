/*
 * Shows the lobby's theme cards on scrollable pages and can fly the cards of one page in or out.
 * The order of m_icons carries it all: an index fixes both the page and the place of a card, and
 * scrolling to a theme, the flights and the resetting of cards go by it. The container's scroll
 * events drive the page buttons, which are refreshed at a stop. Flights move the cards themselves,
 * so an ended or broken flight has to leave them in their places again. m_Container must be set
 * before bindPages runs, which registers on it.
 */
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "events/LivePtr.h"
#include "particles/LobbyThemeParticle.h"
#include "particles/MovieClipParticle.h"
#include "ui/ActionMgr.h"
#include "ui/IWindow.h"

class Button;
class IAction;
class PanelLobbyIcon;
class PanelTournamentMenu;
class PreLoadingMgrEvent;
class ScrollContainer;
class TimeLine;
struct HandlerEventsModuleEvent;
struct HandlerLobbyEvent;

class PanelThemeMenuEvent : public IEvent {
  public:
    inline static const std::string MENU_SELECTED = "MENU_SELECTED";

    explicit PanelThemeMenuEvent(int themeId) : IEvent(MENU_SELECTED), m_themeId(themeId) {}
    int getThemeId() const { return m_themeId; }

  private:
    int m_themeId;
};

// The lobby's pages of themes, eight a page, behind a page of tournaments.
class PanelThemeMenu : public Panel {
  public:
    using Panel::Panel;
    ~PanelThemeMenu() override;

    bool postAttachedFromXml() override;
    void initGameLevel();

    void setSelectedTheme(int themeId);
    PanelLobbyIcon* findLobbyIcon(int themeId) const;  // no shortcut
    PanelLobbyIcon* findLobbyIconFromShowThemeId(int lobbyThemeId) const;
    void updateAllThemeInfo();
    void setThemeDownloadingProgress(int themeId, float progress);

    int getCurrPageIndex() const;
    int showTargetTheme(int themeId);  // the page that it scrolls to
    void showFirstPageThemeIcon() { scrollToPage(FIRST_PAGE); }
    void showTournamentIcon() { scrollToPage(TOURNAMENT_PAGE); }
    void updateBtnPagesVisibility(bool isShown);  // where there is a page to turn to
    void resetPageBtnShowState(bool isShown);
    void setPrePageBtnEffect();

    // The cards of the page fly in, or away.
    void animIn();
    void animOut();
    bool isRunningAnim() const;
    void stopAnim();

  private:
    static constexpr int TOURNAMENT_PAGE = 0;
    static constexpr int FIRST_PAGE = 1;
    static constexpr int COLUMNS = 4;
    // A card's page is FIRST_PAGE + index / ICONS_A_PAGE: card 7 is on page 1, card 8 on page 2.
    static constexpr int ICONS_A_PAGE = 8;

    void listen();
    // Counted from the left edge of the whole scrolled content, not of one page: createFlight
    // measures it against a middle that lies at page times width.
    Point getIconPlace(int index) const;
    PanelLobbyIcon* getIcon(int index);
    PanelLobbyIcon* createIcon(int index);
    void setSelectedSprite(PanelLobbyIcon* icon);
    void chooseTheme(int themeId);
    void askForGems(int themeId);
    void bindPages();
    void scrollToPage(int page);
    IAction* createFlight(bool isLeaving) const;
    void onFlownOut(ActionEvent& event);
    void putIconsInPlace();

    template <class Call>
    void forIconsOf(int themeId, Call call) const;
    void onIconClicked(IEvent& event);
    void onThemeInfo(HandlerLobbyEvent& event);
    void onUnlockInfo();
    void onJackpots();
    void onEventCountDown();
    void onRequestEnterTheme(HandlerEventsModuleEvent& event);
    void onLoadingProgress(PreLoadingMgrEvent& event);
    void onResetGame();
    void onPrevious();
    void onNext();
    void onScrollStart();
    void onScrollStop();
    void onScrollChanged();
    void onUnlockEnded();

    ScrollContainer* m_Container = nullptr;
    Button* m_BtnPre = nullptr;
    Button* m_BtnNext = nullptr;
    PanelTournamentMenu* m_PanelTournamentMenu = nullptr;
    PanelLobbyIcon* m_PanelLobbyIcon = nullptr;  // the template
    Point m_origin;                              // of the first card
    Point m_step;                                // from card to card
    std::vector<PanelLobbyIcon*> m_icons;        // in the order of the theme list
    PanelLobbyIcon* m_selectedIcon = nullptr;
    engine::RefPtr<LobbyThemeParticle> m_selectionLight;
    LivePtr<TimeLine> m_cashUnlock;
    engine::RefPtr<MovieClipParticle> m_turnPageClip;
    // Both flights run under this one id, so isRunningAnim sees either of them, neither starts
    // over the other, and stopAnim ends whichever runs.
    const uint32_t m_animId = ActionMgr::getInstance()->genId();
    // onScrollChanged compares the position with it to tell the direction of a scroll, so
    // onScrollStop has to renew it at each stop.
    float m_lastStop = 0;  // where the last scroll ended
};
