#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "events/LivePtr.h"
#include "particles/LobbyThemeParticle.h"
#include "ui/IWindow.h"

class Button;
class PanelLobbyIcon;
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

// The lobby's pages of themes, eight a page. Pages count from 1.
class PanelThemeMenu : public Panel {
  public:
    using Panel::Panel;
    ~PanelThemeMenu() override;

    bool postAttachedFromXml() override;
    void initGameLevel();

    void setSelectedTheme(int themeId);
    int showTargetTheme(int themeId);  // the page that it scrolls to
    void showFirstPageThemeIcon() { scrollToPage(FIRST_PAGE); }
    PanelLobbyIcon* findLobbyIcon(int themeId) const;  // no shortcut
    PanelLobbyIcon* findLobbyIconFromShowThemeId(int lobbyThemeId) const;
    int getCurrPageIndex() const;
    // How far the scrolling has got from page to page, for the background.
    struct Scroll {
        int fromPage, toPage;
        float fraction;
    };
    Scroll getScroll() const;
    void updateAllThemeInfo();
    void setThemeDownloadingProgress(int themeId, float progress);

  private:
    static constexpr int FIRST_PAGE = 1;
    static constexpr int COLUMNS = 4;
    static constexpr int ICONS_A_PAGE = 8;

    void fitToScreen();
    PanelLobbyIcon* getIcon(int index);
    PanelLobbyIcon* createIcon(int index);
    void setSelectedSprite(PanelLobbyIcon* icon);
    void chooseTheme(int themeId);
    void askForGems(int themeId);
    int getNumPages() const;
    void scrollToPage(int page);
    void updateBtnPagesVisibility();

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
    Panel* m_PanelPageDots = nullptr;
    PanelLobbyIcon* m_PanelLobbyIcon = nullptr;  // the template
    float m_cardScale = 1;
    Point m_origin;                        // of the first card
    Point m_step;                          // from card to card
    std::vector<PanelLobbyIcon*> m_icons;  // in the order of the theme list
    PanelLobbyIcon* m_selectedIcon = nullptr;
    engine::RefPtr<LobbyThemeParticle> m_selectionLight;
    LivePtr<TimeLine> m_cashUnlock;
    float m_lastStop = 0;  // where the last scroll ended
};
