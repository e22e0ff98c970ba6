#pragma once

#include "net/IMsgHandler.h"

struct HandlerVikingEvent : IEvent {
    explicit HandlerVikingEvent(const std::string& id, int spinResult = 0, int leaveReason = 0)
        : IEvent(id), spinResult(spinResult), leaveReason(leaveReason) {}
    int spinResult;
    int leaveReason;  // HandlerViking::LEAVE_REASON, with LEAVE_VIKING_GAME

    inline static const std::string ENTER_VIKING_GAME = "ENTER_VIKING_GAME";
    inline static const std::string ENTER_VIKING_GAME_FAIL = "ENTER_VIKING_GAME_FAIL";
    inline static const std::string LEAVE_VIKING_GAME = "LEAVE_VIKING_GAME";
    inline static const std::string REQUEST_ENTERTHEME_FROM_VIKING_THEME = "REQUEST_ENTERTHEME_FROM_VIKING_THEME";
    inline static const std::string REQUEST_ENTERTHEME_FROM_VIKING_TOURNAMENT =
        "REQUEST_ENTERTHEME_FROM_VIKING_TOURNAMENT";
};

// The Viking theme, which has a protocol of its own. It can't be entered.
class HandlerViking : public IMsgHandler {
  public:
    enum LEAVE_REASON { LEAVE_TO_LOBBY = 9, LEAVE_TO_UNLOCKED_THEME = 10, LEAVE_TO_TOURNAMENT = 11 };

    static HandlerViking* getInstance();
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }

    bool requestEnterTheme(int /*themeId*/) { return false; }
    bool requestLeaveTheme(int /*themeId*/, int /*reason*/) { return false; }
    bool isInVikingTheme() const { return m_isInVikingTheme; }
    int getThemeId() const { return m_themeId; }  // 0 until the theme was entered

  private:
    bool m_isInVikingTheme = false;
    int m_themeId = 0;
};
