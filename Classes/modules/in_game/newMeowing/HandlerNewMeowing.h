#pragma once

#include "modules/in_game/SpecialThemeHandler.h"

struct HandlerNewMeowingEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ENTER_NEWMEOWING_GAME = "ENTER_NEWMEOWING_GAME";
    inline static const std::string ENTER_NEWMEOWING_GAME_FAIL = "ENTER_NEWMEOWING_GAME_FAIL";
    inline static const std::string LEAVE_NEWMEOWING_GAME = "LEAVE_NEWMEOWING_GAME";
    inline static const std::string LEAVE_NEWMEOWING_GAME_FAIL = "LEAVE_NEWMEOWING_GAME_FAIL";
};

// The New Meowing theme.
class HandlerNewMeowing : public SpecialThemeHandler<HandlerNewMeowingEvent> {
  public:
    static HandlerNewMeowing* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override { return true; }

    // Whether a column is all that lacks for free spins, and for the bonus game.
    void judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const;

    // All cats of the bonus game have turned wild.
    bool isCollectionComplete() const { return m_isCollectionComplete; }

  private:
    bool m_isCollectionComplete = false;
};
