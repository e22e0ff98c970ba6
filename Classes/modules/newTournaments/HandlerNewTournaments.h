/*
 * Holds the client's picture of the timed tournaments and tells windows about changes through
 * events. Messages fill the containers, the timer moves the rounds on, and the getters hand the
 * results out. A round keeps the server's values untouched and its own countdown, state and open
 * request beside them. Windows should read again on each event instead of keeping references to
 * single entries, since updates replace or erase them.
 */
#pragma once

#include <map>
#include <vector>

#include "messages/TournamentMessages.h"
#include "modules/mise/OpenRequest.h"
#include "net/IMsgHandler.h"
#include "utils/Tick.h"
#include "utils/TimerDispatcher.h"

// Tells that something changed, but not the new data; listeners fetch that from the handler.
struct HandlerNewTournamentsEvent : IEvent {
    explicit HandlerNewTournamentsEvent(const std::string& id, int64_t roundId = 0) : IEvent(id), roundId(roundId) {}
    int64_t roundId;  // only with UPDATE_SINGLE_ROUND_INFO

    inline static const std::string RECEIVE_TOURNAMENTS_LIST_INFO = "RECEIVE_TOURNAMENTS_LIST_INFO";
    // Raised after a full update and when a single update adds a round, so the set of rounds may
    // have changed.
    inline static const std::string UPDATE_TOURNAMENTS_ROUND_INFO = "UPDATE_TOURNAMENTS_ROUND_INFO";
    // Also raised when the standings are forgotten, so the list may be empty.
    inline static const std::string UPDATE_TOURNAMENTS_ROUND_RANK_INFO = "UPDATE_TOURNAMENTS_ROUND_RANK_INFO";
    inline static const std::string RECEIVE_TOURNAMENT_HISTORY_INFO = "RECEIVE_TOURNAMENT_HISTORY_INFO";
    inline static const std::string RECEIVE_TOURNAMENT_TOP3_INFO = "RECEIVE_TOURNAMENT_TOP3_INFO";
    inline static const std::string RECEIVE_TOURNAMENT_PRIZE_INFO = "RECEIVE_TOURNAMENT_PRIZE_INFO";
    // Comes every tick, before the countdowns are brought up to date.
    inline static const std::string UPDATE_TOURNMENTS_TIME = "UPDATE_TOURNMENTS_TIME";
    // Raised when one known round gets new values or ends.
    inline static const std::string UPDATE_SINGLE_ROUND_INFO = "UPDATE_SINGLE_ROUND_INFO";
    // Raised for a round entered and also for round 0, so listeners must check getCurRoundId.
    inline static const std::string ENTER_THEME_RECEIVE_ROUND_ID = "ENTER_THEME_RECEIVE_ROUND_ID";
    // What the windows keep of this player is void.
    inline static const std::string TOURNAMENTS_RESET = "TOURNAMENTS_RESET";
};

// A round as the server told it, and how far it has been counted down since.
struct TournamentRound : MsgTournamentsUpdateRoundInfo::TOURNAMENTS_UPDATE_ROUND_INFO_tag {
    // Over lasts until the server tells of a new run; there is no state for the wait between.
    enum STATE { RUNNING = 1, OVER = 2 };

    // Gives a round that is RUNNING with a countdown of 0, which is also what lookups leave when
    // nothing is found.
    TournamentRound() = default;
    explicit TournamentRound(const TOURNAMENTS_UPDATE_ROUND_INFO_tag& told);

    // A place in a run that is over no longer counts as joined.
    bool isJoined() const { return myPlace > 0 && state == RUNNING; }

    // Seconds left at the last tick, or as told if there was none since.
    int32_t countdown = 0;
    // Seconds until the server is asked about an ended round. It goes on falling below 0 while a
    // request is open.
    int32_t waitCountdown = 0;
    STATE state = RUNNING;
    // Start of the time to take off secondsLeft; it belongs to that value, so both are replaced
    // together.
    Tick sinceTold;
    OpenRequest nextRun;  // when the server is asked for it
};

// The timed tournaments: rounds of a fixed length on a set of themes. A tournament keeps its round id from run to run.
class HandlerNewTournaments : public IMsgHandler {
  public:
    using Tournament = MsgTournamentsListAck::SINGLE_TOURNAMENTS_INFO_tag;
    using RankLine = MsgTournamentsUpdateRoundRank::TOURNAMENTS_ROUND_RANK_INFO_tag;
    using HistoryLine = MsgTournamentsQueryHistoryAck::TOURNAMENTS_HISTERY_INFO_tag;
    using Top3Line = MsgTournamentsQueryTop3Ack::TOURNAMENTS_RANK_TOP3_tag;
    using PrizeLine = MsgTournamentsQueryPrizeAck::TOURNAMENTS_PRIZE_INFO_tag;

    static HandlerNewTournaments* getInstance();
    bool initialize() override;
    // Shares reset, so the timer is stopped and listeners are told here too.
    void terminate() override { reset(); }
    bool reset() override;

    // Sends the request with the player's id and level; the round id says which round is meant.
    void requestTournamentsInfoFromType(MsgTournamentsQueryInfoReq::REQUEST_TYPE type, int64_t roundId);

    // What isn't there leaves the last argument as it is.
    bool getTournamentsInfoFromRoundId(int64_t roundId, TournamentRound& out) const;
    // Finds the tournament in the server's list, not its running state, under the same id.
    bool getSingleTournamentsInfoFromRoundId(int64_t roundId, Tournament& out) const;
    bool getTournamentRoundRandkInfoByOrvId(int64_t orvId, RankLine& out) const;
    // The seconds left, and what they were at the last tick.
    int getTournmentsTimeFromRound(int64_t roundId, int& countdown) const;
    // Searches the ranks of the current round for the given account.
    int64_t getMyCurRoundScore(int64_t orvId) const;
    // Needs only the length in seconds, so it also works for rounds the handler doesn't know.
    static void getTournamentName(std::string& out, int seconds);

    int64_t getCurRoundId() const { return m_curRoundId; }  // that the player's spins count for; 0 for none
    TournamentRound getCurRound() const;                    // an unknown one is empty, and runs
    int getCurRoundPlayerNum() const { return m_curRoundPlayerNum; }
    int getNextEnterThemeId() const { return m_nextEnterThemeId; }
    // To be set once leaving the present theme has been accepted, or a refused attempt would leave
    // a target behind.
    void setNextEnterThemeId(int themeId) { m_nextEnterThemeId = themeId; }

    // This and the lists below are references to the handler's own data, which the next message or
    // a reset changes. Copy what must last longer.
    const std::map<int64_t, Tournament>& getTournamentList() const { return m_tournaments; }
    // Rounds the last full update removed because their tournament was no longer listed.
    const std::vector<int64_t>& getDroppedRoundIds() const { return m_droppedRoundIds; }
    const std::vector<RankLine>& getRoundRankList() const { return m_ranks; }
    const std::vector<HistoryLine>& getHistoryList() const { return m_history; }
    int getHistoryTotalWins() const { return m_totalWins; }
    int64_t getHistoryTotalCoins() const { return m_totalCoins; }
    const std::vector<Top3Line>& getTop3List() const { return m_top3; }
    const std::vector<PrizeLine>& getPrizeList() const { return m_prizes; }

  private:
    using ToldRound = MsgTournamentsUpdateRoundInfo::TOURNAMENTS_UPDATE_ROUND_INFO_tag;

    void onMsgTournamentsListAck(const MsgTournamentsListAck& message);
    void onMsgTournamentsUpdateRoundInfo(const MsgTournamentsUpdateRoundInfo& message);
    void onMsgTournamentsUpdateRoundRank(const MsgTournamentsUpdateRoundRank& message);
    void onReceiveTournamentHisteryInfo(const MsgTournamentsQueryHistoryAck& message);
    void onReceiveTournamentTop3Info(const MsgTournamentsQueryTop3Ack& message);
    void onReceiveTournamentPrizeInfo(const MsgTournamentsQueryPrizeAck& message);
    void onReceiveTournamentPrizeNodify(const MsgTournamentsPrizeNodify& message);
    void onTournamentsEnterSuccess(const MsgTournamentsEnterSuccess& message);

    void updateAllRounds(const std::vector<ToldRound>& rounds);
    void updateSingleRound(const ToldRound& told);
    // Adds or replaces a round without raising an update event for it; the callers do that, since
    // they know which one fits.
    void updateRound(const ToldRound& told);
    // Takes a reference into m_rounds and raises an event while holding it.
    void endRound(TournamentRound& round);
    void forgetStandings();
    void onTimer(const TimerDispatcher::TIMER_INFO* info);
    void updateTournamentsState();
    void raise(const std::string& eventId, int64_t roundId = 0);

    std::map<int64_t, Tournament> m_tournaments;
    // By round id, the same key as m_tournaments. After a full update each id here is in that list
    // too.
    std::map<int64_t, TournamentRound> m_rounds;
    std::vector<int64_t> m_droppedRoundIds;
    // In the reverse order of the message.
    std::vector<RankLine> m_ranks;
    // Told by the server, so it may differ from the number of ranks kept.
    int m_curRoundPlayerNum = 0;
    std::vector<HistoryLine> m_history;
    int m_totalWins = 0;
    int64_t m_totalCoins = 0;
    std::vector<Top3Line> m_top3;
    std::vector<PrizeLine> m_prizes;
    // Set by the answer to entering, and 0 outside of rounds.
    int64_t m_curRoundId = 0;
    int m_nextEnterThemeId = 0;  // once the player has left the present theme; a new login keeps it
    // Id of the timer, with 0 for none.
    int m_timer = 0;
};
