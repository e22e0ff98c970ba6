#pragma once

#include <deque>
#include <map>
#include <vector>

#include "messages/PvpMessages.h"
#include "modules/in_game/HandlerGame.h"
#include "net/IMsgHandler.h"
#include "utils/MyTimer.h"

class MsgBoxEvent;

struct HandlerPvpEvent : IEvent {
    using IEvent::IEvent;
    int64_t orvId = 0;               // with PVP_UPDATE_OTHER_SCORE
    const MsgPvpEnd* end = nullptr;  // with PVP_END
    int roomId = 0;                  // with PVP_REPEAT_ENTER_REQUEST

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
    inline static const std::string PVP_HISTORY_RETURN = "PVP_HISTORY_RETURN";
    inline static const std::string PVP_UPDATE_DISPLAY_VALUE = "PVP_UPDATE_DISPLAY_VALUE";
    inline static const std::string PVP_RESET = "PVP_RESET";
    inline static const std::string PVP_REMOVE_BUFF_EFFECT = "PVP_REMOVE_BUFF_EFFECT";
    inline static const std::string PVP_REPEAT_ENTER_REQUEST = "PVP_REPEAT_ENTER_REQUEST";
};

// The rooms where players spin against each other, and the match that the player is in.
//
// The server's numbers are ahead of the screen, so there is a second set "for display" that catches up when the screen
// says so. Every change has an operation id, by which its animation plays once.
class HandlerPvp : public IMsgHandler {
  public:
    enum STATE { OUTSIDE = 0, ENTERING = 1, IN_ROOM = 2, SPIN_SENT = 3, WAITING_FOR_LINES = 4 };
    enum BUFF_TYPE { BUFF_NONE = 0, BUFF_FIRE = 1, BUFF_ICE = 2 };
    static constexpr uint32_t OPERATE_ID_NONE = 0;

    using PVP_THEME_INFO_tag = MsgPvpRoomList::PVP_THEME_INFO_tag;
    using PVP_HISTORY_tag = MsgNewPvpHistoryReturn::PVP_HISTORY_tag;
    using USER_INFO_tag = MsgPvpUserList::USER_INFO_tag;
    using WIN_INFO_tag = ::WIN_INFO_tag;

    struct PLAYER_INFO_tag {
        USER_INFO_tag latest;
        USER_INFO_tag display;
        uint32_t scoreOperateId = OPERATE_ID_NONE;
        bool buffChanged = false;  // by the latest update
        uint32_t buffOperateId = OPERATE_ID_NONE;
    };
    // What a buff that is over has brought.
    struct BUFF_SCORE_SUMMARY_tag {
        uint32_t operateId = OPERATE_ID_NONE;  // the player's own while it lasted
        int64_t scores = 0;
    };

    static HandlerPvp* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // --- The rooms
    const std::vector<PVP_THEME_INFO_tag>& getPvpThemeList() const { return m_vPvpThemeInfo; }
    const PVP_THEME_INFO_tag* getPvpThemeInfoByIndex(int index) const;
    const PVP_THEME_INFO_tag* getPvpThemeInfoByRoomId(int roomId) const;
    int getPvpThemeInfoIndexFromRoomId(int roomId) const;  // -1 when it isn't listed

    // Results are MsgPvpRequestEnterRoomResult::RESULT.
    int getEnterRoomPreJudge(int index) const;
    bool requestEnterRoom(int roomId);
    int getEnterRoomResult() const { return m_match.enterResult; }
    void handlerEnterRoomErr(int result);
    int getStopServerSeconds() const;

    // The room that the connection was lost from.
    void checkUpPvpRepeatEnter();
    int getUnusualLoginRoomId() const { return m_unusualLoginRoomId; }
    void resetUnusualLoginRoomId() { m_unusualLoginRoomId = 0; }
    bool isReturning() const { return m_isReturning; }  // into the match that he was taken out of, until he spins
    int getRepetEnterRemainSeconds() const;

    // --- The match
    int getState() const { return m_state; }
    bool isInPvpRoom() const { return m_isInPvpRoom; }
    int getCurrRoomId() const { return m_roomId; }
    int getCurrThemeId() const { return m_themeId; }  // 0 without a room
    int getMaxLines() const { return m_lines; }
    int64_t getBetCoins() const { return m_bet; }  // of each line
    int getRemainSeconds() const;
    bool needToShowPvpBuffIntrodution() const { return m_needBuffIntroduction; }
    void setNeedToShowPvpBuffIntrodution(bool need) { m_needBuffIntroduction = need; }
    int64_t getScores() const { return m_nScores; }
    int64_t getPoints() const { return m_nPoints; }  // what the player may still bet
    bool outOfCoins() const { return m_nPoints < m_bet * m_lines; }
    // Without force only between spins, and with no bonus game to play.
    bool leavePvpRoom(bool force);

    int getNumPlayer() const { return static_cast<int>(m_players.size()); }
    const PLAYER_INFO_tag* getPlayerInfoByPlace(int place) const;  // from 1
    int getSelfPlace() const;                                      // 0 when not in the list

    // --- The last spin
    bool requestSpin();
    int getSpinOpId() const { return m_spinOpId; }
    int getSpinResult() const { return m_spinResult; }
    int64_t getAddScores() const { return m_addScores; }
    const HandlerGame::IconInfos& getIconInfoList() const { return m_iconInfoList; }
    const HandlerGame::WinInfos& getWinInfoList() const { return m_winInfoList; }
    int getFreeSpinCount() const { return m_freeSpinCount; }
    int getBonusGameCount() const { return m_bonusGameCount; }
    void updateBonusGameCount(int count) { m_bonusGameCount = count; }

    // --- For display
    int64_t getScoresForDisplay() const;
    BUFF_TYPE getBuffTypeForDisplay() const { return m_match.displayBuffType; }
    int getBuffRateForDisplay() const { return m_match.displayBuffRate; }
    uint32_t getSelfOperateId() const { return m_match.operateId; }
    int64_t getBuffAddScores() const { return m_buffAddScores; }
    int64_t getAccumulateBuffScoresForDisplay() const { return m_match.displayBuffScores; }
    uint32_t getLastBuffScoreOperateIdForDislpay() const { return m_match.displayBuffScoreOperateId; }
    const BUFF_SCORE_SUMMARY_tag* getBuffScoreSummary(uint32_t operateId) const;  // of the update that ended the buff

    void addScore(int64_t scores);                          // they have landed
    void updateDiaplayValueToLatest(int64_t inFlight = 0);  // but for scores that have yet to land
    void updateBuffDisplayValueToLatest();
    void updateBuffScoreDisplayValueToLatest();
    void resetBuffEffect();

    // --- Matches that are over
    int64_t getRank() const { return m_rank; }
    int64_t getRewards() const { return m_rewards; }
    bool isHistoryInvalidate() const { return m_isHistoryInvalid; }
    void requestPvpHistory();
    const std::vector<PVP_HISTORY_tag>& getHistory() const { return m_history; }
    const PVP_HISTORY_tag* getRecoredByIndex(int index) const;

  private:
    // What is forgotten with the room.
    struct Match {
        int enterResult = 0;
        int64_t id = 0;
        MyTimer countdown;
        BUFF_TYPE displayBuffType = BUFF_NONE;
        int displayBuffRate = 0;
        bool buffChanged = false;
        uint32_t operateId = OPERATE_ID_NONE;  // of the last update of the player's own score
        uint32_t scoreDisplayOperateId = OPERATE_ID_NONE;
        uint32_t buffDisplayOperateId = OPERATE_ID_NONE;
        uint32_t buffScoreOperateId = OPERATE_ID_NONE;
        uint32_t displayBuffScoreOperateId = OPERATE_ID_NONE;
        int64_t buffScores = 0;         // gathered in this buff
        int64_t pendingBuffScores = 0;  // of a buff that the server has yet to announce
        int64_t displayBuffScores = 0;
        std::map<uint32_t, BUFF_SCORE_SUMMARY_tag> summaries;
    };

    void onMsgPvpRequestEnterRoomResult(const MsgPvpRequestEnterRoomResult& message);
    void onMsgPvpStartSpinReturn(const MsgPvpStartSpinReturn& message);
    void onMsgSpinRewardLineReturn(const MsgPvpSpinRewardLineReturn& message);
    void onMsgPvpUpdateOtherScore(const MsgPvpUpdateOtherScore& message);
    void onMsgPvpUserList(const MsgPvpUserList& message);
    void onMsgPvpEnd(const MsgPvpEnd& message);
    void onMsgPvpBuffAddScore(const MsgPvpBuffAddScore& message);
    void onMsgPvpRoomList(const MsgPvpRoomList& message);
    void onMsgPvpUpdateScore(const MsgPvpUpdateScore& message);
    void onMsgPvpHistoryReturn(const MsgNewPvpHistoryReturn& message);
    void onMsgDownLinePvpRoom(const MsgDownLinePvpRoom& message);
    void onStopEnterPvpRoom(const MsgStopEnterPvpRoom& message);

    bool isCurrentMatch(const MsgPvpEnd& end) const { return m_isInPvpRoom && end.matchUid == m_match.id; }
    void showResult();
    void onResultClosed(MsgBoxEvent& event);
    void onOutOfCoinsClosed(MsgBoxEvent& event);
    void onRepeatEnterClosed(MsgBoxEvent& event);

    void raise(const std::string& id) { dispatchEvent(HandlerPvpEvent(id)); }
    static uint32_t takeOperateId() { return s_latestOperateId++; }
    PLAYER_INFO_tag* findPlayer(int64_t orvId);
    void sortPlayers();
    void copyBuffForDisplay();
    void clearSpinData();
    void clearRoomData();

    static inline uint32_t s_latestOperateId = 1;

    std::vector<PVP_THEME_INFO_tag> m_vPvpThemeInfo;
    int m_unusualLoginRoomId = 0;
    int64_t m_lostMatchId = 0;  // the match that a restart or a lost connection tore him out of
    MyTimer m_repeatEnterCountdown;
    MyTimer m_stopServerCountdown;

    STATE m_state = OUTSIDE;
    bool m_isInPvpRoom = false;
    int m_roomId = 0;
    int m_themeId = 0;
    int m_lines = 0;
    int64_t m_bet = 0;
    bool m_needBuffIntroduction = false;
    bool m_isReturning = false;
    Match m_match;
    std::vector<PLAYER_INFO_tag> m_players;  // by place

    int64_t m_nScores = 0;
    int64_t m_nPoints = 0;
    BUFF_TYPE m_eBuffType = BUFF_NONE;
    int m_nBuffRate = 0;          // above 0 towards fire, below towards ice
    int64_t m_displayScores = 0;  // when the display last caught up
    int64_t m_landedScores = 0;   // since then
    bool m_bBuffStateChangeForDisplay = false;

    int m_spinOpId = 0;
    int m_spinResult = 0;
    int64_t m_addScores = 0;
    int64_t m_buffAddScores = 0;
    HandlerGame::IconInfos m_iconInfoList;
    HandlerGame::WinInfos m_winInfoList;
    int m_freeSpinCount = 0;
    int m_bonusGameCount = 0;

    std::deque<MsgPvpEnd> m_results;  // the first is on show
    int64_t m_rank = 0;
    int64_t m_rewards = 0;
    std::vector<PVP_HISTORY_tag> m_history;
    bool m_isHistoryInvalid = true;
};
