#pragma once

#include "messages/MiniGameMessages.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/SpecialThemeHandler.h"

struct HandlerZeusEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ENTER_ZEUS_GAME = "ENTER_ZEUS_GAME";
    inline static const std::string ENTER_ZEUS_GAME_FAIL = "ENTER_ZEUS_GAME_FAIL";
    inline static const std::string LEAVE_ZEUS_GAME = "LEAVE_ZEUS_GAME";
    inline static const std::string LEAVE_ZEUS_GAME_FAIL = "LEAVE_ZEUS_GAME_FAIL";
    inline static const std::string ENTER_ZEUS_MINI_GAME_RET = "ENTER_ZEUS_MINI_GAME_RET";
    inline static const std::string LEAVE_ZEUS_MINI_GAME_RET = "LEAVE_ZEUS_MINI_GAME_RET";
};

// The Zeus theme, and the columns that wilds lock in its bonus game.
class HandlerZeus : public SpecialThemeHandler<HandlerZeusEvent> {
  public:
    struct MINIGAME_LOCK_ROLLER_INFO_tag {
        int column = 0;
        bool wasLockedBefore = false;
        bool isNewlyLocked = false;
        int rowMask = 0;  // where the wilds were that locked it
    };
    using LockedRollers = std::map<int, MINIGAME_LOCK_ROLLER_INFO_tag>;  // by column

    static HandlerZeus* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // Whether a column is all that lacks for free spins, and for the bonus game.
    void judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const;

    // For a spin of the bonus game.
    void getMiningameLockRoller(const ResultIcons& icons);
    void judgeWildIconInWinLine(const HandlerGame::WinInfos& wins, std::map<int, bool>& columns) const;

    int getSpinsLeft() const { return m_spinsLeft; }
    const LockedRollers& getLockedRollers() const { return m_lockedRollers; }
    bool isLockedRoller(int column) const { return m_lockedRollers.contains(column); }
    bool hasNewLock() const { return m_hasNewLock; }

  private:
    void onNewZeusMinigameSpinReturn(const MsgNewZeusMinigameSpinReturn& message) { m_spinsLeft = message.spinsLeft; }

    int m_spinsLeft = 0;
    LockedRollers m_lockedRollers;
    bool m_hasNewLock = false;
};
