#pragma once

#include "timeline/TimeLine.h"

// Shows the pop-ups that wait for the lobby, one after another. It never ends, and rests while the player is elsewhere.
class LobbyATL : public TimeLine {
  public:
    explicit LobbyATL(const std::string& name) : TimeLine(name) { setFlag(FLAG_RELEASE_ENDED, true); }

  protected:
    bool onInternalUpdate(float /*dt*/) override { return true; }
    bool onPostUpdate(float dt) override;

  private:
    bool startBind();
    void onPopUpEnded();

    bool m_isShowingPopUp = false;
    bool m_wasLobbyCovered = false;
};
