#pragma once

#include "modules/in_game/SpecialThemeHandler.h"

struct HandlerZeusEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ENTER_ZEUS_GAME = "ENTER_ZEUS_GAME";
    inline static const std::string ENTER_ZEUS_GAME_FAIL = "ENTER_ZEUS_GAME_FAIL";
    inline static const std::string LEAVE_ZEUS_GAME = "LEAVE_ZEUS_GAME";
    inline static const std::string LEAVE_ZEUS_GAME_FAIL = "LEAVE_ZEUS_GAME_FAIL";
};

// The Zeus theme.
class HandlerZeus : public SpecialThemeHandler<HandlerZeusEvent> {
  public:
    static HandlerZeus* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override { return true; }

    // Whether a column is all that lacks for free spins, and for the bonus game.
    void judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const;
};
