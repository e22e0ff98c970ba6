#pragma once

#include "custom_controls/PictureBg.h"
#include "events/LivePtr.h"
#include "ui/IWindow.h"

class MsgBoxEvent;
class PanelMaskParticle;
class PanelThemeMenu;
class PanelThemeMenuEvent;
class RequestEnterThemeATL;
struct HandlerThemeEvent;

// The lobby: the pages of themes over the harbour, and the way into a theme.
class PanelLobby : public Panel {
  public:
    static PanelLobby* getInstance();
    ~PanelLobby() override;

    bool initialize();
    bool isInitialized() const { return m_PanelThemeMenu != nullptr; }
    bool postAttachedFromXml() override;
    void onEnterScreen();
    bool onKeyPressed(int key) override;

    // The way into a theme from everywhere, one at a time.
    void requestEnterTheme(int themeId);
    // The shortest way into a match against others. False when there is none.
    bool quickPvpEntrance() { return false; }

    void showWantUnlockTheme(int themeId);  // turns to its page
    void showFirstPageThemeIcon();
    int getCurPageIndex() const { return m_pageIndex; }

    // Where the great wins play, over everything else in a room.
    PanelMaskParticle* getPanelMaskParticle();
    void setParticleMaskViewState(bool visible);

  private:
    PanelLobby() = default;

    void onMenuSelected(PanelThemeMenuEvent& event);
    void onEnterTheTheme(HandlerThemeEvent& event);
    void onEntryEnded();
    void onResetGame();
    void onScrollChanged();
    void onExitBox(MsgBoxEvent& event);
    void setBgTint(const PictureBg::Tint& tint);

    PictureBg* m_PicBgLeft = nullptr;
    PictureBg* m_PicBgRight = nullptr;
    PanelThemeMenu* m_PanelThemeMenu = nullptr;
    LivePtr<PanelMaskParticle> m_PanelMaskParticle;
    LivePtr<RequestEnterThemeATL> m_entry;
    int m_pageIndex = 1;
};
