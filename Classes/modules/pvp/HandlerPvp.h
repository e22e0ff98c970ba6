#pragma once

#include <vector>

#include "messages/PvpMessages.h"
#include "modules/in_game/HandlerGame.h"
#include "net/IMsgHandler.h"

struct HandlerPvpEvent : IEvent {
    explicit HandlerPvpEvent(const std::string& id, int64_t orvId = 0) : IEvent(id), orvId(orvId) {}
    int64_t orvId;  // with PVP_UPDATE_OTHER_SCORE

    inline static const std::string PVP_THEME_INFO_INIT = "PVP_THEME_INFO_INIT";
    inline static const std::string PVP_ENTER_ROOM_RETURN = "PVP_ENTER_ROOM_RETURN";
    inline static const std::string PVP_ENTER_ROOM_FAIL = "PVP_ENTER_ROOM_FAIL";
    inline static const std::string PVP_SPIN_RESULT = "PVP_SPIN_RETURN";
    inline static const std::string PVP_UPDATE_SCORE = "PVP_UPDATE_SCORE";
    inline static const std::string PVP_BUFF_ADD_SCORE = "PVP_BUFF_ADD_SCORE";
    inline static const std::string PVP_UPDATE_OTHER_SCORE = "PVP_UPDATE_OTHER_SCORE";
    inline static const std::string PVP_USER_LIST = "PVP_USER_LIST";
    inline static const std::string PVP_END = "PVP_END";
    inline static const std::string PVP_LEAVE_ROOM = "PVP_LEAVE_ROOM";
    inline static const std::string PVP_UPDATE_DISPLAY_VALUE = "PVP_UPDATE_DISPLAY_VALUE";
    inline static const std::string PVP_RESET = "PVP_RESET";
};

// The rooms where players spin against each other. They are known; none can be entered.
class HandlerPvp : public IMsgHandler {
  public:
    enum STATE { OUTSIDE = 0, ENTERING = 1, IN_ROOM = 2, SPIN_SENT = 3, WAITING_FOR_LINES = 4 };
    using PVP_THEME_INFO_tag = MsgPvpRoomList::PVP_THEME_INFO_tag;

    static HandlerPvp* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    const std::vector<PVP_THEME_INFO_tag>& getPvpThemeList() const { return m_rooms; }
    const PVP_THEME_INFO_tag* getPvpThemeInfoByIndex(int index) const;
    const PVP_THEME_INFO_tag* getPvpThemeInfoByRoomId(int roomId) const;

    bool requestSpin() { return false; }
    bool leavePvpRoom(bool /*force*/) { return false; }
    int getState() const { return m_state; }
    bool isInPvpRoom() const { return m_isInPvpRoom; }
    int getCurrThemeId() const { return m_themeId; }  // 0 outside
    int getMaxLines() const { return m_lines; }
    int64_t getBetCoins() const { return m_bet; }                       // of each line
    int getUnusualLoginRoomId() const { return m_unusualLoginRoomId; }  // the room the connection was lost from
    void resetUnusualLoginRoomId() { m_unusualLoginRoomId = 0; }
    bool needToShowPvpBuffIntrodution() const { return m_needBuffIntroduction; }
    void setNeedToShowPvpBuffIntrodution(bool need) { m_needBuffIntroduction = need; }

    int64_t getScores() const { return m_scores; }
    int64_t getPoints() const { return m_points; }  // what the player may still bet
    bool outOfCoins() const { return m_points < m_bet * m_lines; }

    // The last spin.
    int getSpinOpId() const { return m_spinOpId; }
    int getSpinResult() const { return m_spinResult; }
    int64_t getAddScores() const { return m_addScores; }
    const HandlerGame::IconInfos& getIconInfoList() const { return m_iconInfoList; }
    const HandlerGame::WinInfos& getWinInfoList() const { return m_winInfoList; }
    int getFreeSpinCount() const { return m_freeSpinCount; }
    int getBonusGameCount() const { return m_bonusGameCount; }
    void updateBonusGameCount(int count) { m_bonusGameCount = count; }

    // The display follows the score as the coins land, and catches up when the spin is over.
    int64_t getScoresForDisplay() const;
    void addScore(int64_t scores);
    void updateDiaplayValueToLatest();

  private:
    void onMsgPvpRoomList(const MsgPvpRoomList& message);

    std::vector<PVP_THEME_INFO_tag> m_rooms;
    int m_state = OUTSIDE;
    bool m_isInPvpRoom = false;
    int m_themeId = 0;
    int m_lines = 0;
    int64_t m_bet = 0;
    int m_unusualLoginRoomId = 0;
    bool m_needBuffIntroduction = false;
    int64_t m_scores = 0;
    int64_t m_points = 0;
    int64_t m_displayScores = 0;  // when the display last caught up
    int64_t m_landedScores = 0;   // since then
    int m_spinOpId = 0;
    int m_spinResult = 0;
    int64_t m_addScores = 0;
    HandlerGame::IconInfos m_iconInfoList;
    HandlerGame::WinInfos m_winInfoList;
    int m_freeSpinCount = 0;
    int m_bonusGameCount = 0;
};
