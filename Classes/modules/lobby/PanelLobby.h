#pragma once

#include "ui/IWindow.h"

class PanelMaskParticle;

// The lobby. Of its windows there is only the one that the game rooms borrow.
class PanelLobby : public Panel {
  public:
    static PanelLobby* getInstance();

    // The way into a theme from everywhere.
    void requestEnterTheme(int themeId);
    // The shortest way into a match against others. False when there is none.
    bool quickPvpEntrance() { return false; }

    // Where the great wins play, over everything else in a room.
    PanelMaskParticle* getPanelMaskParticle();
    void setParticleMaskViewState(bool visible);

  private:
    PanelMaskParticle* m_PanelMaskParticle = nullptr;
};
