#pragma once

#include "messages/MiniGameMessages.h"
#include "modules/in_game/SpecialThemeHandler.h"

struct HandlerAgeOfSteamEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ENTER_AGEOFSTEAM_GAME = "ENTER_AGEOFSTEAM_GAME";
    inline static const std::string ENTER_AGEOFSTEAM_GAME_FAIL = "ENTER_AGEOFSTEAM_GAME_FAIL";
    inline static const std::string LEAVE_AGEOFSTEAM_GAME = "LEAVE_AGEOFSTEAM_GAME";
    inline static const std::string LEAVE_AGEOFSTEAM_GAME_FAIL = "LEAVE_AGEOFSTEAM_GAME_FAIL";
};

// The Age of Steam theme.
class HandlerAgeOfSteam : public SpecialThemeHandler<HandlerAgeOfSteamEvent> {
  public:
    static HandlerAgeOfSteam* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override { return true; }

    // Whether a column is all that lacks for free spins, and for the bonus game.
    void judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const;

  private:
    // The reels tell both by themselves.
    void onMsgWinFreeSpin(const MsgWinFreeSpin& /*message*/) {}
    void onMsgWinMiniGame(const MsgWinMiniGame& /*message*/) {}
};
