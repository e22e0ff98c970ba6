/*
 * Keeps what the server has told about the daily tournament and offers it to the windows through
 * getters. Public requests send messages, private handlers store the answers and then raise an
 * event, and listeners read the new values back from here. The state falls into groups with
 * different lifetimes: the day's data, the room, the last spin, the card game, and the ranks with
 * their prizes.
 */
#pragma once

#include <map>
#include <vector>

#include "messages/DailyPvpMessages.h"
#include "modules/in_game/HandlerGame.h"
#include "net/IMsgHandler.h"
#include "utils/Tick.h"

class MsgBoxEvent;

// An event carries nothing but its id. Listeners fetch the data through the handler's getters, so
// the members have to be set before it is raised.
struct HandlerDailyPvpEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string DAILY_PVP_INIT_INFO = "DAILY_PVP_INIT_INFO";
    inline static const std::string DAILY_PVP_ENTER_ROOM_RETURN = "DAILY_PVP_ENTER_ROOM_RETURN";
    inline static const std::string DAILY_PVP_ENTER_ROOM_FAIL = "DAILY_PVP_ENTER_ROOM_FAIL";
    inline static const std::string DAILY_PVP_LEAVE_ROOM = "DAILY_PVP_LEAVE_ROOM";
    inline static const std::string DAILY_PVP_LEAVE_ROOM_FAIL = "DAILY_PVP_LEAVE_ROOM_FAIL";
    inline static const std::string DAILY_PVP_SPIN_RET = "DAILY_PVP_SPIN_RET";
    // The text of this id is shorter than the name of its constant, so refer to it by the
    // constant.
    inline static const std::string DAILY_PVP_UPDATE_TOP3_RANK = "DAILY_PVP_UPDATE_TOP3";
    inline static const std::string DAILY_PVP_UPDATE_MY_NEARBY_RANK = "DAILY_PVP_UPDATE_MY_NEARBY_RANK";
    inline static const std::string DAILY_PVP_INIT_RANK_AWARD_RULE = "DAILY_PVP_INIT_RANK_AWARD_RULE";
    inline static const std::string DAILY_PVP_INIT_GAME_HIS = "DAILY_PVP_INIT_GAME_HIS";
    // Raised for a fresh list of awards and also after a claim has changed some of them.
    inline static const std::string DAILY_PVP_UPDATE_INTEGRAL_AWARD_INFO = "DAILY_PVP_UPDATE_INTEGRAL_AWARD_INFO";
    inline static const std::string DAILY_PVP_MINIGAME_SELECT_CARD_RET = "DAILY_PVP_MINIGAME_SELECT_CARD_RET";
    inline static const std::string DAILY_PVP_MINIGAME_SELECT_CARD_FAIL = "DAILY_PVP_MINIGAME_SELECT_CARD_FAIL";
    inline static const std::string DAILY_PVP_ENTER_MINI_GAME_SUCC = "DAILY_PVP_ENTER_MINI_GAME_SUCC";
    inline static const std::string DAILY_PVP_ENTER_MINI_GAME_FAIL = "DAILY_PVP_ENTER_MINI_GAME_FAIL";
    inline static const std::string DAILY_PVP_LEAVE_MINIGAME = "DAILY_PVP_LEAVE_MINIGAME";
    inline static const std::string DAILY_PVP_UPDATE_TOTAL_POOL = "DAILY_PVP_UPDATE_TOTAL_POOL";
    inline static const std::string DAILY_PVP_UPDATE_DISPLAY_POINTS = "DAILY_PVP_UPDATE_DISPLAY_POINTS";
    inline static const std::string DAILY_PVP_RESET = "DAILY_PVP_RESET";
};

// The daily tournament: one theme in which all players of a day spin for points, and share a pool by their ranks.
//
// The game has no way into it, and doesn't hear the server on it. Whoever opens one calls subscribeReplies() before the
// login, and after it ThemeResMgr::downloadDailyPvpRes() and requestEnterDailyPvpRoom().
class HandlerDailyPvp : public IMsgHandler {
  public:
    // A join goes from OUTSIDE to JOIN_SENT, then to IN_ROOM or back. A spin goes to SPIN_SENT,
    // then straight back to IN_ROOM if refused, or through WAITING_FOR_LINES until the last line
    // has come.
    enum STATE { OUTSIDE = 0, JOIN_SENT = 1, IN_ROOM = 2, SPIN_SENT = 3, WAITING_FOR_LINES = 4 };
    // These numbers travel in rankType, both in the request and in the answer, so they must stay
    // as the server knows them.
    enum RANK_PAGE { PAGE_NEARBY = 0, PAGE_TOP3 = 1 };
    // Compared with the state that arrives in each award, so the numbers are part of the protocol.
    // Only AWARD_AVAILABLE counts as claimable.
    enum AWARD_STATE { AWARD_INCOMPLETE = 0, AWARD_CLAIMED = 1, AWARD_AVAILABLE = 2 };

    using WIN_INFO_tag = ::WIN_INFO_tag;
    using ICON_INDEX_INFO_tag = BONUS_ICON_INDEX_tag;
    using PLAYER_DAILY_PVP_RANKINFO_tag = MsgShowDailyPvpRankRet::PLAYER_DAILY_PVP_RANKINFO_tag;
    using Ranks = std::vector<PLAYER_DAILY_PVP_RANKINFO_tag>;
    // Filled by position from the answer for PAGE_NEARBY, so the order of the fields matters.
    // endSeconds isn't counted down here; getDailyPvpEndSeconds() works out what is left.
    struct STATISTICS_tag {
        int64_t pool = 0;
        int playerCount = 0;
        int endSeconds = 0;  // when they arrived
    };
    // Filled by position as well: base, multiplier, total. The total is the server's own number
    // and isn't computed from the other two.
    struct MINIGAME_RESULT_tag {
        int64_t base = 0;
        int multiplier = 0;
        int64_t total = 0;
    };

    static HandlerDailyPvp* getInstance();
    // Doesn't subscribe to any message; that is left to subscribeReplies().
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override;
    void subscribeReplies();

    // --- Today's tournament
    int getThemeId() const { return m_info.themeId; }
    int getThemeResId() const { return m_info.themeResId; }
    int getMinigameId() const { return m_info.miniGameId; }
    int getUnlockLevel() const { return m_info.roomValue; }
    // Follows the server's pool updates. getDailyPvpPool() instead returns the pool that came with
    // the last nearby ranks, so the two can differ.
    int64_t getTotalPool() const { return m_totalPool; }
    bool isShowedDailyPvpNotice() const { return m_isNoticeShown; }
    // Stays set until reset().
    void showedDailyPvpNotice() { m_isNoticeShown = true; }

    // --- The room. False when nothing was sent.
    bool requestEnterDailyPvpRoom(int themeId);
    bool requestLeaveDailyPvpRoom(int themeId);
    int getState() const { return m_state; }
    // Stays true throughout a spin, when getState() is no longer IN_ROOM. Ask this one whether the
    // player is in the room.
    bool isInDailyPvpRoom() const { return m_isInRoom; }
    int getMaxLines() const { return m_room.roomValue3; }
    // Lies between 1 and getMaxLines() after a join, as both the join and later spins check it.
    int getLines() const { return m_room.roomValue16; }
    int getNumBetIndex() const { return static_cast<int>(m_room.bets.size()); }
    int64_t getBetCoins(int index) const;
    int getDefaultBetIndex() const;
    int getMinScatterIconCount() const { return m_room.minScatterIcons; }
    int getMinBonusIconCount() const { return m_room.minBonusIcons; }
    const auto& getJackpotRewardRules() const { return m_room.jackpotRules; }
    const auto& getPayTableIcons() const { return m_room.iconRules; }

    // --- The last spin
    bool requestSpin(int betIndex, int64_t bet);
    // requestSpin() calls this itself. The open bonus games and free spins survive it.
    void resetSpinData();
    // Grows by 1 with each spin and isn't sent, so a caller can tell one spin's result from the
    // next.
    int getSpinOperateId() const { return m_spinOperateId; }
    int getSpinResult() const { return m_spin.result; }
    const HandlerGame::IconInfos& getRealIconInfo() const { return m_spin.realIcons; }
    const HandlerGame::IconInfos& getOldIconInfo() const { return m_spin.oldIcons; }
    const IconCell& getIconInfo(int row, int column) const;  // an ordinary icon outside the result
    // Complete only once DAILY_PVP_SPIN_RET was raised, since the lines arrive one by one.
    const HandlerGame::WinInfos& getWinInfoList() const { return m_spin.wins; }
    int64_t getSpinWin() const { return m_spin.coins; }
    int64_t getSpinAwardIntegral() const { return m_spin.points; }
    int64_t getBigWinCoins() const { return m_spin.bigWinCoins; }
    bool isJackpotWin() const { return m_spin.isJackpot; }
    // Games won and not yet taken off by subtractBonusGameCount().
    int getBonusGameCount() const { return m_spin.bonusGameCount; }
    void subtractBonusGameCount();
    int getFreeSpinCount() const { return m_spin.freeSpinCount; }
    bool isFreeSpinJustEnded() const { return m_freeSpinJustEnded; }
    // This and the total win stay readable after resetFreeSpinEndState(), which lowers only the
    // flag.
    int getFreeSpinsPlayed() const { return m_freeSpinEnd.freeSpinCount; }
    int64_t getFreeSpinTotalWin() const { return m_freeSpinEnd.freeSpinWin; }
    void resetFreeSpinEndState() { m_freeSpinJustEnded = false; }
    void showIconLog() const;

    // The column of the second one, after which the others roll in anticipation; or -1.
    int getScatterChangeSpeedIndex() const { return findChangeSpeedIndex(GameDefine::ICON_SCATTER); }
    int getBonusChangeSpeedIndex() const { return findChangeSpeedIndex(GameDefine::ICON_BONUS); }
    void getScatterIconColumnIndexs(std::vector<int>& columns) const;
    void getBonusIconXYIndexs(std::map<int, ICON_INDEX_INFO_tag>& indexs) const;  // by column
    bool isScatterChangedRollBg(int column) const { return findRow(GameDefine::ICON_SCATTER, column) >= 0; }
    // Whether two of them are still possible when this column has stopped.
    bool isRemoveScatterEffectBg(int column) const { return isPairPossible(GameDefine::ICON_SCATTER, column); }
    bool isAddBonusIconEffect(int column) const { return isPairPossible(GameDefine::ICON_BONUS, column); }

    // Points that an animation still has to bring.
    int64_t getAddPoinsForDisplay() const { return m_spin.pointsToDisplay; }
    // Takes points, not coins, off the rest that getAddPoinsForDisplay() returns, down to 0 at the
    // least.
    void decAddCoinsForDisplay(int64_t points);
    // decAddCoinsForDisplay() raises nothing itself, so a caller that wants listeners to see the
    // change calls this after it.
    void updateDialyPvpPoinsPlay() { raise(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_DISPLAY_POINTS); }

    // --- The card game
    void requestEnterDailyPvpMiniGame();
    // The card is its index from 0 and is sent as 8 bits.
    void requestSelectDailyMiniGame(int card);
    void requestEndDailyMiniGame();
    const auto& getMiniGameIconInfo() const { return m_cards; }
    // A number of picks, not a duration.
    int getDailyPvpSelectCardTime() const { return m_picksLeft; }
    // False from the sending of a pick until its answer.
    bool getMiniGameSelectCardState() const { return m_mayPick; }
    const MINIGAME_RESULT_tag& getMiniGameResultInfo() const { return m_cardResult; }

    // --- Ranks and prizes
    void requestRankInfo(int page);
    void requestDialyPvpHis();
    void requestDailyPvpRankAwardRule();
    void requestIntegralAwardInfo();
    void requestGiveIntegralAward();
    void requestGetDailyPvpDailyAward();
    const Ranks& getMyNearbyRankInfo() const { return m_nearbyRanks; }
    const Ranks& getTop3RankInfo() const { return m_top3; }
    const STATISTICS_tag& getDailyPvpStatistics() const { return m_statistics; }
    int64_t getDailyPvpPool() const { return m_statistics.pool; }
    int64_t getPrizeOfShare(int64_t share) const;  // in ten-thousandths of the pool
    int getDailyPvpEndSeconds() const;
    const auto& getDailyPvpHis() const { return m_history; }
    const auto& getDailyPvpAwardRule() const { return m_awardRules; }
    const auto& getIntegralAwardInfo() const { return m_pointsAwards; }
    int getIntegralAwardNum() const;  // that can be claimed
    // True until requestIntegralAwardInfo() is called for the first time after a reset().
    bool isFirstRequestAllPrizes() const { return m_isFirstPrizesRequest; }

  private:
    // Kept in one value so that a single assignment clears it all. A new field that should survive
    // the next spin must also be copied in resetSpinData().
    struct Spin {
        int result = 0;
        HandlerGame::IconInfos oldIcons;
        // Cell index is row * COLUMNS + column. Empty from the start of a spin until an answer
        // with the expected rows and columns.
        HandlerGame::IconInfos realIcons;
        HandlerGame::WinInfos wins;
        int64_t coins = 0;
        int64_t points = 0;
        int64_t pointsToDisplay = 0;
        // Comes in a message of its own, not with the answer to the spin.
        int64_t bigWinCoins = 0;
        bool isJackpot = false;
        // The bonus game won last, sent along with the picks and the end of the card game.
        int bonusGameId = 0;
        int bonusGameCount = 0;
        int freeSpinCount = 0;
    };

    // The handlers from here on are reached only through subscribeReplies(), so a new one must be
    // added there too.
    void initDailyPvpRoomInfo(const MsgDailyPvpRoomInfo& message);
    void updateDailyPvpTotalPool(const MsgUpdateDailyPvpTotalPool& message);
    void enterDailyPvpRoomRet(const MsgDailyPvpJoinRoomRet& message);
    void leaveDailyPvpRoomRet(const MsgDailyPvpLeaveRoomRet& message);
    void requestSpinRet(const MsgDailyPvpStartSpinRet& message);
    void onMsgSpinRewardLineReturn(const MsgDailyPvpLineInfo& message);
    void onNotifyDailyPvpBigWinInfo(const MsgNotifyDailyPvpBigWinInfo& message);
    void dailyPvpFreeSpinEnd(const MsgDailyPvpFreeSpinEnd& message);
    void dailyPvpMiniGameInfo(const MsgDailyPvpMiniGameInfo& message);
    void requestEnterDailyPvpMiniGameRet(const MsgEnterDailyPvpMiniGameRet& message);
    void requestSelectDailyMiniGameRet(const MsgSelectDailyMiniGameRet& message);
    void requestEndDailyMiniGameRet(const MsgEndDailyMiniGameRet& message);
    // --- HandlerDailyPvpRanks.cpp
    void requestRankInfoRet(const MsgShowDailyPvpRankRet& message);
    void requestDailyPvpHisRet(const MsgHisDailyPvpRankAwardRet& message);
    void requestDailyPvpRankAwardRuleRet(const MsgDailyPvpRankAwardRuleRet& message);
    void requestIntegralAwardInfoRet(const MsgIntegralAwardInfoRet& message);
    void requestGiveIntegralAwardRet(const MsgGiveIntegralAwardRet& message);
    void dailyPvpAwardInfo(const MsgDailyPvpRankAward& message);
    void msgboxOperCallBack(MsgBoxEvent& event);
    void dailyPvpCastRankInfo(const MsgCastRankInfo& message);

    // Handlers set their members before they call this, as listeners may read them at once.
    void raise(const std::string& id) { dispatchEvent(HandlerDailyPvpEvent(id)); }
    static void send(IMsg&& request);
    int findRow(int iconId, int column) const;  // the first, or -1
    // Counts from column 0 up to and including lastColumn.
    int countColumns(int iconId, int lastColumn) const;
    int findChangeSpeedIndex(int iconId) const;
    bool isPairPossible(int iconId, int column) const;

    MsgDailyPvpRoomInfo m_info;
    int64_t m_totalPool = 0;
    bool m_isNoticeShown = false;

    STATE m_state = OUTSIDE;
    bool m_isInRoom = false;
    MsgDailyPvpJoinRoomRet m_room;  // its lines and bet follow the spins
    // Set back to 0 only by reset(), not by leaving the room.
    int m_spinOperateId = 0;
    Spin m_spin;
    bool m_freeSpinJustEnded = false;
    // Kept apart from m_spin, so that the summary outlasts the spin it came with.
    MsgDailyPvpFreeSpinEnd m_freeSpinEnd;

    // Replaced as a whole for each new board; picks made afterwards don't change it.
    std::vector<MsgDailyPvpMiniGameInfo::MINIGAME_ICON_INFO_tag> m_cards;
    int m_picksLeft = 0;
    bool m_mayPick = false;  // no pick waits for its answer
    MINIGAME_RESULT_tag m_cardResult;

    Ranks m_nearbyRanks;
    Ranks m_top3;
    STATISTICS_tag m_statistics;
    // Restarted with each new m_statistics. If only one of the two changed, the seconds left would
    // be wrong.
    Tick m_sinceStatistics;
    std::vector<MsgHisDailyPvpRankAwardRet::HISDAILY_PVP_AWARDINFO_tag> m_history;
    std::vector<MsgDailyPvpRankAwardRuleRet::DAILY_PVP_RANK_AWARD_RULE_tag> m_awardRules;
    // A claim replaces single entries in place, a new request the whole list.
    std::vector<MsgIntegralAwardInfoRet::INTEGRAL_AWARD_INFO_tag> m_pointsAwards;
    bool m_isFirstPrizesRequest = true;
};
