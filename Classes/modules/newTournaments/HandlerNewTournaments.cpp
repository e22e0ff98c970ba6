/*
 * Keeps what the server tells of tournaments, rounds, ranks, history and prizes, and raises an
 * event after each change so that windows can read it through the getters. The list of tournaments
 * decides which rounds a full update may keep, so it has to arrive before the rounds. Once a round
 * is known, a timer of one second counts running rounds down and asks the server about ended ones.
 * Ranks, top three and prizes belong to one round at a time and are forgotten when that round
 * changes or starts anew.
 */
#include "modules/newTournaments/HandlerNewTournaments.h"

#include <algorithm>
#include <utility>

#include "modules/msg_box/NotificationMgr.h"
#include "modules/role/HandlerRole.h"
#include "net/IMsgMgr.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/SecondsLeft.h"

// Countdown and state are derived from the told seconds: 90 left makes a running round with a
// countdown of 90, 0 left makes one that is over. A negative refresh time counts as no wait.
TournamentRound::TournamentRound(const TOURNAMENTS_UPDATE_ROUND_INFO_tag& told)
    : TOURNAMENTS_UPDATE_ROUND_INFO_tag(told),
      countdown(secondsLeft),
      waitCountdown(std::max(refreshSeconds, 0)),
      state(secondsLeft > 0 ? RUNNING : OVER) {}

HandlerNewTournaments* HandlerNewTournaments::getInstance() { return onlyOne<HandlerNewTournaments>(); }

bool HandlerNewTournaments::initialize() {
    subscribe(&HandlerNewTournaments::onMsgTournamentsListAck);
    subscribe(&HandlerNewTournaments::onMsgTournamentsUpdateRoundInfo);
    subscribe(&HandlerNewTournaments::onMsgTournamentsUpdateRoundRank);
    subscribe(&HandlerNewTournaments::onReceiveTournamentHisteryInfo);
    subscribe(&HandlerNewTournaments::onReceiveTournamentTop3Info);
    subscribe(&HandlerNewTournaments::onReceiveTournamentPrizeInfo);
    subscribe(&HandlerNewTournaments::onReceiveTournamentPrizeNodify);
    subscribe(&HandlerNewTournaments::onTournamentsEnterSuccess);
    return true;
}

// Drops all that belongs to the player or the session, except the next theme to enter. The event
// comes last, so listeners that read the getters find them empty.
bool HandlerNewTournaments::reset() {
    m_tournaments.clear();
    m_rounds.clear();
    m_droppedRoundIds.clear();
    m_ranks.clear();
    m_history.clear();
    m_top3.clear();
    m_prizes.clear();
    m_curRoundId = m_totalCoins = 0;
    m_curRoundPlayerNum = m_totalWins = 0;
    // The id goes back to 0 along with the timer, or the next round message would take the timer
    // for running and start none.
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_timer, 0));
    raise(HandlerNewTournamentsEvent::TOURNAMENTS_RESET);
    return true;
}

// The answer comes later as a message to one of the handlers subscribed in initialize; nothing is
// stored here.
void HandlerNewTournaments::requestTournamentsInfoFromType(MsgTournamentsQueryInfoReq::REQUEST_TYPE type,
                                                           int64_t roundId) {
    MsgTournamentsQueryInfoReq request;
    request.accountId = HandlerRole::getInstance()->getOrvId();
    request.requestType = type;
    request.roundId = roundId;
    request.playerLevel = HandlerRole::getInstance()->getLevel();
    IMsgMgr::getInstance()->sendMessage(&request);
}

// --- What the server says

void HandlerNewTournaments::onMsgTournamentsListAck(const MsgTournamentsListAck& message) {
    m_tournaments = message.tournaments;
    raise(HandlerNewTournamentsEvent::RECEIVE_TOURNAMENTS_LIST_INFO);
}

void HandlerNewTournaments::onMsgTournamentsUpdateRoundInfo(const MsgTournamentsUpdateRoundInfo& message) {
    // A single update is taken from the first entry alone, and an empty one changes nothing.
    if (message.isSingle == 0) {
        updateAllRounds(message.rounds);
    } else if (!message.rounds.empty()) {
        updateSingleRound(message.rounds.front());
    }
    // The timer starts with the first known round and runs on until reset, even if the rounds are
    // all dropped meanwhile. The test for 0 keeps a second one from starting.
    if (m_timer == 0 && !m_rounds.empty()) {
        m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &HandlerNewTournaments::onTimer, 1);
    }
}

// Merges the told rounds into the kept ones; a round that isn't mentioned stays as long as its
// tournament is listed.
void HandlerNewTournaments::updateAllRounds(const std::vector<ToldRound>& rounds) {
    for (const ToldRound& told : rounds) {
        // A length of 0 is the sign that the round is gone.
        if (told.durationSeconds == 0) {
            m_rounds.erase(told.roundId);
        } else {
            updateRound(told);
        }
    }
    // The ids stay until the next full update, so that listeners can remove what they show of
    // these rounds. Rounds erased above for their zero length aren't among them.
    m_droppedRoundIds.clear();
    for (const auto& [id, round] : m_rounds) {
        if (!m_tournaments.contains(id)) m_droppedRoundIds.push_back(id);
    }
    // Erased in a pass of its own, since erasing inside the loop over m_rounds would invalidate
    // its iterator.
    for (const int64_t id : m_droppedRoundIds) m_rounds.erase(id);
    raise(HandlerNewTournamentsEvent::UPDATE_TOURNAMENTS_ROUND_INFO);
}

// Handles three cases: an unknown round is added, a known one with time left is replaced, and a
// known one without time is ended but keeps its old values.
void HandlerNewTournaments::updateSingleRound(const ToldRound& told) {
    const auto kept = m_rounds.find(told.roundId);
    if (kept == m_rounds.end()) {
        if (told.durationSeconds == 0) return;
        updateRound(told);
        // A new round changes the set of rounds, so the event for all of them is raised, not the
        // one for a single round.
        raise(HandlerNewTournamentsEvent::UPDATE_TOURNAMENTS_ROUND_INFO);
    } else if (told.secondsLeft > 0) {
        updateRound(told);
        raise(HandlerNewTournamentsEvent::UPDATE_SINGLE_ROUND_INFO, told.roundId);
    } else {
        // The server has answered, but there is no new run yet. Ending the request and restarting
        // the wait lets the timer ask again later.
        kept->second.nextRun.end();
        kept->second.waitCountdown = std::max(kept->second.refreshSeconds, 0);
        // A round that is already over isn't ended twice, so listeners get one event for it.
        if (kept->second.state == TournamentRound::RUNNING) endRound(kept->second);
    }
}

void HandlerNewTournaments::endRound(TournamentRound& round) {
    round.state = TournamentRound::OVER;
    raise(HandlerNewTournamentsEvent::UPDATE_SINGLE_ROUND_INFO, round.roundId);
}

void HandlerNewTournaments::updateRound(const ToldRound& told) {
    // An unknown id creates a round here that is RUNNING by default, so wasOver is false for it.
    TournamentRound& round = m_rounds[told.roundId];
    // Read before the next line overwrites the state.
    const bool wasOver = round.state == TournamentRound::OVER;
    // Replaces the whole round, which also gives it a new sinceTold and a new nextRun.
    round = TournamentRound(told);
    // Only the step from over to running in the player's own round means a new run; a mere update
    // of a running round keeps the standings.
    if (wasOver && round.state == TournamentRound::RUNNING && told.roundId == m_curRoundId) forgetStandings();
}

// Those of the last run, or of another round, would pass for this one's.
void HandlerNewTournaments::forgetStandings() {
    m_curRoundPlayerNum = 0;
    m_ranks.clear();
    m_top3.clear();
    m_prizes.clear();
    raise(HandlerNewTournamentsEvent::UPDATE_TOURNAMENTS_ROUND_RANK_INFO);
    raise(HandlerNewTournamentsEvent::RECEIVE_TOURNAMENT_TOP3_INFO);
    raise(HandlerNewTournamentsEvent::RECEIVE_TOURNAMENT_PRIZE_INFO);
}

void HandlerNewTournaments::onMsgTournamentsUpdateRoundRank(const MsgTournamentsUpdateRoundRank& message) {
    // Stored in reverse: ranks told as C, B, A are kept as A, B, C.
    m_ranks.assign(message.ranks.rbegin(), message.ranks.rend());
    m_curRoundPlayerNum = message.playerCount;
    raise(HandlerNewTournamentsEvent::UPDATE_TOURNAMENTS_ROUND_RANK_INFO);
}

// Here historyValue2 holds the total of wins and historyValue3 the total of coins.
void HandlerNewTournaments::onReceiveTournamentHisteryInfo(const MsgTournamentsQueryHistoryAck& message) {
    m_history = message.history;
    m_totalWins = message.historyValue2;
    m_totalCoins = message.historyValue3;
    raise(HandlerNewTournamentsEvent::RECEIVE_TOURNAMENT_HISTORY_INFO);
}

void HandlerNewTournaments::onReceiveTournamentTop3Info(const MsgTournamentsQueryTop3Ack& message) {
    m_top3 = message.top;
    raise(HandlerNewTournamentsEvent::RECEIVE_TOURNAMENT_TOP3_INFO);
}

void HandlerNewTournaments::onReceiveTournamentPrizeInfo(const MsgTournamentsQueryPrizeAck& message) {
    m_prizes = message.prizes;
    raise(HandlerNewTournamentsEvent::RECEIVE_TOURNAMENT_PRIZE_INFO);
}

void HandlerNewTournaments::onReceiveTournamentPrizeNodify(const MsgTournamentsPrizeNodify& message) {
    NotificationMgr::getInstance()->addNewTournamentAwardMsg(&message);
}

// A refusal names a round too: with 0 the server takes the player out of the one he was in.
void HandlerNewTournaments::onTournamentsEnterSuccess(const MsgTournamentsEnterSuccess& message) {
    // The new id is in place before the standings are dropped, so listeners already see the new
    // round. Entering the same round again keeps them.
    if (std::exchange(m_curRoundId, message.roundId) != message.roundId) forgetStandings();
    NotificationMgr::getInstance()->dropNewTournamentEndMsg();  // of a round that ended as he left its room
    // Raised for a success or for round 0. A refusal that names another round, such as result 3
    // with round 12, raises nothing.
    if (message.result == 0 || message.roundId == 0) raise(HandlerNewTournamentsEvent::ENTER_THEME_RECEIVE_ROUND_ID);
}

// --- Counting down

void HandlerNewTournaments::onTimer(const TimerDispatcher::TIMER_INFO*) {
    // Raised before the countdowns move on, so listeners can still read the value of the last tick
    // beside the present one.
    raise(HandlerNewTournamentsEvent::UPDATE_TOURNMENTS_TIME);
    updateTournamentsState();
}

// Listeners and senders reached from this loop must not erase the round it stands on, as that
// would invalidate the iterator.
void HandlerNewTournaments::updateTournamentsState() {
    for (auto& [id, round] : m_rounds) {
        if (round.state == TournamentRound::RUNNING) {
            // Worked out anew from the told seconds and the time since, not counted down by one,
            // so late ticks add up to no error.
            round.countdown = getSecondsLeft(round.secondsLeft, round.sinceTold);
            if (round.countdown == 0) endRound(round);
        } else if (--round.waitCountdown <= 0 && !round.nextRun.isOpen()) {
            // Marks the request as open, so no further one goes out while it is. With a wait of 3
            // the ticks make it 2, 1 and 0, and the third tick asks.
            round.nextRun.begin();
            requestTournamentsInfoFromType(MsgTournamentsQueryInfoReq::REQUEST_ROUND_INFO, id);
        }
    }
}

void HandlerNewTournaments::raise(const std::string& eventId, int64_t roundId) {
    dispatchEvent(HandlerNewTournamentsEvent(eventId, roundId));
}

// --- Lookups

bool HandlerNewTournaments::getTournamentsInfoFromRoundId(int64_t roundId, TournamentRound& out) const {
    const auto found = m_rounds.find(roundId);
    if (found != m_rounds.end()) out = found->second;
    return found != m_rounds.end();
}

bool HandlerNewTournaments::getSingleTournamentsInfoFromRoundId(int64_t roundId, Tournament& out) const {
    const auto found = m_tournaments.find(roundId);
    if (found != m_tournaments.end()) out = found->second;
    return found != m_tournaments.end();
}

// Searches the kept ranks only, so a player outside them isn't found even if he takes part.
bool HandlerNewTournaments::getTournamentRoundRandkInfoByOrvId(int64_t orvId, RankLine& out) const {
    const auto found = std::ranges::find(m_ranks, orvId, &RankLine::accountId);
    if (found != m_ranks.end()) out = *found;
    return found != m_ranks.end();
}

// Returns a copy, which doesn't count down any further.
TournamentRound HandlerNewTournaments::getCurRound() const {
    TournamentRound round;
    getTournamentsInfoFromRoundId(m_curRoundId, round);
    return round;
}

int HandlerNewTournaments::getTournmentsTimeFromRound(int64_t roundId, int& countdown) const {
    const auto found = m_rounds.find(roundId);
    // An unknown round returns 0 and leaves countdown as the caller set it.
    if (found == m_rounds.end()) return 0;
    countdown = found->second.countdown;
    return getSecondsLeft(found->second.secondsLeft, found->second.sinceTold);
}

// A player who isn't in the ranks gets the score of a default-made line.
int64_t HandlerNewTournaments::getMyCurRoundScore(int64_t orvId) const {
    RankLine line;
    getTournamentRoundRandkInfoByOrvId(orvId, line);
    return line.score;
}

// Below an hour the name counts minutes, from there on whole hours: 2700 gives 45 Minute, 3600
// gives 1 Hours. Integer division drops the rest.
void HandlerNewTournaments::getTournamentName(std::string& out, int seconds) {
    constexpr int HOUR = 3600;
    out = seconds < HOUR ? formatTranslated("%d Minute", seconds / 60) : formatTranslated("%d Hours", seconds / HOUR);
}
