/*
 * The lobby's screen, whose pop-ups run only while it is entered and are dropped when it ends.
 */
#pragma once

#include "events/LivePtr.h"
#include "ui/IScreen.h"

class LobbyATL;

class SceneLobby : public IScreen {
  public:
    ~SceneLobby() override;

    bool initialize() override;
    void terminate() override { dropPopUps(); }
    void onEnterScreen() override;
    void onExitScreen() override;

  private:
    void dropPopUps();

    LivePtr<LobbyATL> m_popUps;
};
