#pragma once

#include "ui/IWindow.h"

struct PanelJackpotEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string JACKPOT_BBS_BTN_CLICKED = "JACKPOT_BBS_BTN_CLICKED";
};

// The jackpot of the room. It shows nothing.
class PanelJackpot : public Panel {
  public:
    using Panel::Panel;

    void setJackpotValue() {}
    void playChagedHeadPicEffectAnimation() {}
    void switchedJackpotShowState(int /*sceneId*/) {}
};

// The notice board for jackpots that somebody won. It stays away.
class PanelJackpotBBS : public Panel {
  public:
    using Panel::Panel;

    void slideOut(bool /*show*/) {}
    bool isShowing() const { return false; }
};
