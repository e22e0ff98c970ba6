/*
 * Keeps the state of the ranking challenges and of the gifts for tournament rounds, and offers it
 * to the panels through getters. A panel asks with queryRankInfoList and returns at once; the list
 * is announced later under the id that getListUpdateEvent gives for its type, and the panel then
 * reads it with getRankList and getMySelfRankInfo. The gift side works the same way, with its own
 * requests and the events of HandlerTournamentEvent. Rankings, own places and reward rules sit in
 * separate maps, keyed by an int such as RANK_TYPE, so one can be known while another is still
 * missing.
 */
#pragma once

#include <map>
#include <vector>

#include "messages/RankMessages.h"
#include "messages/TournamentMessages.h"
#include "net/IMsgHandler.h"
#include "utils/MyTimer.h"
#include "utils/Tick.h"
#include "utils/TimerDispatcher.h"

struct HandlerTournamentEvent : IEvent {
    explicit HandlerTournamentEvent(const std::string& id, const MsgTournamentWheelSpinRet* spin = nullptr)
        : IEvent(id), spin(spin) {}
    // A bare pointer, null by default: the event copies nothing, so a listener that needs the
    // result after its callback has to copy it.
    const MsgTournamentWheelSpinRet* spin;  // only with WHEEL_SPIN

    inline static const std::string REET_GAME_STATE = "REET_GAME_STATE";
    inline static const std::string WHEEL_SPIN = "WHEEL_SPIN";
    inline static const std::string WHEEL_SPIN_REFUSED = "WHEEL_SPIN_REFUSED";
    inline static const std::string GIFT_INFO_RET = "GIFT_INFO_RET";
    // Nobody raises these.
    inline static const std::string RECV_USER_INFO = "RECV_USER_INFO";
    inline static const std::string CHAMPIONSHIPS_CYCLE = "CHAMPIONSHIPS_CYCLE";
};

// The ranking challenges, and the gifts for finished tournament rounds. Of the rankings it tells with
// HandlerLobbyEvents.
class HandlerTournament : public IMsgHandler {
  public:
    // Counts on from 4, so HOURLY_EXP is 6 and DAILY_COINS is 9. Zero is no type, which lets
    // PanelBillboardContent use it for "no ranking". The order differs from PERIOD, so one can't
    // be computed from the other.
    enum RANK_TYPE { WEEKLY_EXP = 4, WEEKLY_COINS, HOURLY_EXP, HOURLY_COINS, DAILY_EXP, DAILY_COINS };
    // The values index the arrays of PanelBillboardContent and match its sub-tabs, so they have to
    // stay 0 to 2.
    enum PERIOD { PERIOD_HOUR = 0, PERIOD_DAY = 1, PERIOD_WEEK = 2 };
    struct RANK_INFO {
        int64_t orvId = 0;
        std::string name;
        int rank = 0;
        int64_t exp = 0;  // in hundredths, as the coins
        int rankValue = 0;
        int64_t coins = 0;
        // Without the multiplier of the award event: formatRankingAward applies it when the text
        // is made, so a value raised here would be raised twice.
        int64_t rewardCoins = 0;
    };
    using RankList = std::vector<RANK_INFO>;
    using RewardRule = MsgNewRankLrewardConfig::NEW_RANKREWARD_CONFIG_tag;
    using RewardRules = std::vector<RewardRule>;

    static HandlerTournament* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool queryRankInfoList(int rankType, int first, int count);
    const RankList& getRankList(int rankType) const;           // the other players
    const RANK_INFO* getMySelfRankInfo(int rankType) const;    // null until it is told
    const RewardRules* getRankRewardRule(int rankType) const;  // the same
    int64_t getRankRewardCoins(int rankType, int rank) const;
    static int64_t getItemCoins(int itemId, int count);
    // Both empty for anything but a challenge.
    std::string getRankAwardTitle(int rankType) const;
    // Needs no instance and no list, so a panel can register for a ranking before anything has
    // been asked.
    static std::string getListUpdateEvent(int rankType);

    int getEventsEndSeconds(int period) const;
    int getSecsRemain() const;  // of the week

    void queryTournamentGiftInfo();
    void claimTournamentGift(int giftId, int rounds);
    void spinTournamentWheel();
    int getCanClaimGiftNum() const { return m_canClaimGiftNum; }
    int getWheelSlotNum() const { return 15; }
    void showGiftBox(int64_t coins, int boosts) const;  // for the step that was claimed last

  private:
    struct Ranking {
        RankList others;
        bool isComplete = false;
    };

    void onRankList(const MsgRankListInfoReturn& message);
    void onRewardCycle(const MsgRewardCycle& message);
    void onGiftInit(const MsgTournamentGiftInfoRet& message);
    void onGift(const MsgTournamentGiftRet& message);
    void onWheelSpin(const MsgTournamentWheelSpinRet& message);
    void onRankNewConfig(const MsgNewRankLrewardConfig& message);
    void onSynSvrTime();
    void onTimer(const TimerDispatcher::TIMER_INFO* info);
    RANK_INFO makeRankInfo(int rankType, const MsgRankListInfoReturn::RANK_INFO_tag& record) const;
    void updateMySelfRankInfo(int rankType, const MsgRankListInfoReturn::RANK_INFO_tag& record);

    std::map<int, Ranking> m_rankings;
    std::map<int, RANK_INFO> m_myRanks;
    std::map<int, RewardRules> m_rules;
    MsgRewardCycle m_cycle;
    Tick m_sinceCycle;
    MyTimer m_week;
    int m_timer = 0;
    int m_claimedRounds = 0;
    int m_canClaimGiftNum = 0;
};
