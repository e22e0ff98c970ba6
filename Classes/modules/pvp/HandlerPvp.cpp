/*
 * Follows a PvP match from the room list through entry, spins and score updates to the way out,
 * and keeps the ranking of its players. m_state gates the main path: entering is possible only
 * from OUTSIDE, a spin's answer counts only in SPIN_SENT, and the spin's event waits for the
 * message that closes its winning lines. Score messages change the server's figures at once, while
 * the shown ones follow when the screen calls the update methods or addScore(). sortPlayers()
 * rebuilds the player's own entry from both sets, so it has to run after either changes for the
 * ranking to agree.
 */
#include "modules/pvp/HandlerPvp.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "modules/in_game/PutOff.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/mini_game/MiniGameMgr.h"
#include "modules/mise/AnswerWatch.h"
#include "modules/role/HandlerRole.h"
#include "modules/star/HandlerStar.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"
#include "utils/Saturated.h"

namespace {

using Entry = MsgPvpRequestEnterRoomResult;

// A second that has begun still counts.
int wholeSecondsLeft(const MyTimer& countdown) { return static_cast<int>(std::ceil(countdown.getRemain())); }

// An unknown number from the server becomes BUFF_NONE, so the rest of the code meets only the
// three enum values.
HandlerPvp::BUFF_TYPE toBuffType(int32_t wire) {
    const bool isKnown = wire == HandlerPvp::BUFF_FIRE || wire == HandlerPvp::BUFF_ICE;
    return isKnown ? static_cast<HandlerPvp::BUFF_TYPE>(wire) : HandlerPvp::BUFF_NONE;
}

// Null for an index outside the list, which also covers the -1 of a failed search. The pointer
// leads into the vector and is good only until that changes.
template <class Record>
const Record* recordAt(const std::vector<Record>& records, int index) {
    return index >= 0 && index < static_cast<int>(records.size()) ? &records[index] : nullptr;
}

// The best first.
struct sortClass {
    // Compares the shown scores, not the latest ones, so a place doesn't give away a win that is
    // still on its way to the screen.
    bool operator()(const HandlerPvp::PLAYER_INFO_tag& a, const HandlerPvp::PLAYER_INFO_tag& b) const {
        return a.display.scores > b.display.scores;
    }
};

}  // namespace

HandlerPvp* HandlerPvp::getInstance() { return onlyOne<HandlerPvp>(); }

bool HandlerPvp::initialize() {
    subscribe(&HandlerPvp::onMsgPvpRequestEnterRoomResult);
    subscribe(&HandlerPvp::onMsgPvpStartSpinReturn);
    subscribe(&HandlerPvp::onMsgSpinRewardLineReturn);
    subscribe(&HandlerPvp::onMsgPvpUpdateOtherScore);
    subscribe(&HandlerPvp::onMsgPvpUserList);
    subscribe(&HandlerPvp::onMsgPvpEnd);
    subscribe(&HandlerPvp::onMsgPvpBuffAddScore);
    subscribe(&HandlerPvp::onMsgPvpRoomList);
    subscribe(&HandlerPvp::onMsgPvpUpdateScore);
    subscribe(&HandlerPvp::onMsgPvpHistoryReturn);
    subscribe(&HandlerPvp::onMsgDownLinePvpRoom);
    subscribe(&HandlerPvp::onStopEnterPvpRoom);
    return true;
}

bool HandlerPvp::reset() {
    // The id must be saved before clearRoomData() below replaces m_match.
    if (m_isInPvpRoom) m_lostMatchId = m_match.id;
    m_state = OUTSIDE;
    m_isInPvpRoom = false;
    m_unusualLoginRoomId = 0;
    m_repeatEnterCountdown.clear();
    m_stopServerCountdown.clear();
    m_spinOpId = 0;
    m_history.clear();  // the next player may be another one
    m_isHistoryInvalid = true;
    m_results.clear();
    m_vPvpThemeInfo.clear();
    m_themeId = 0;
    clearRoomData();
    raise(HandlerPvpEvent::PVP_RESET);
    return true;
}

// --- The rooms

void HandlerPvp::onMsgPvpRoomList(const MsgPvpRoomList& message) {
    m_vPvpThemeInfo = message.rooms;
    for (auto& room : m_vPvpThemeInfo) {
        // Code that loops up to prizeCount must stay inside the fixed array, so a count of -1
        // becomes 0 and one that is too large becomes the array's size.
        const int places = std::clamp<int>(room.prizeCount, 0, std::ssize(room.prizes));
        if (places == room.prizeCount) continue;
        LogUtil::getInstance()->error("PvP room %d can't have %d prizes", room.roomId, room.prizeCount);
        room.prizeCount = places;
    }
    LogUtil::getInstance()->debug("*HandlerPvp::onMsgPvpRoomList m_vPvpThemeInfo data num is %d",
                                  static_cast<int>(m_vPvpThemeInfo.size()));
    raise(HandlerPvpEvent::PVP_THEME_INFO_INIT);
}

const HandlerPvp::PVP_THEME_INFO_tag* HandlerPvp::getPvpThemeInfoByIndex(int index) const {
    return recordAt(m_vPvpThemeInfo, index);
}

const HandlerPvp::PVP_THEME_INFO_tag* HandlerPvp::getPvpThemeInfoByRoomId(int roomId) const {
    return getPvpThemeInfoByIndex(getPvpThemeInfoIndexFromRoomId(roomId));
}

int HandlerPvp::getPvpThemeInfoIndexFromRoomId(int roomId) const {
    const auto found = std::ranges::find(m_vPvpThemeInfo, roomId, &PVP_THEME_INFO_tag::roomId);
    return found == m_vPvpThemeInfo.end() ? -1 : static_cast<int>(found - m_vPvpThemeInfo.begin());
}

void HandlerPvp::onMsgDownLinePvpRoom(const MsgDownLinePvpRoom& message) {
    m_unusualLoginRoomId = message.roomId;
    m_repeatEnterCountdown.startup(message.remainSeconds);
}

void HandlerPvp::onStopEnterPvpRoom(const MsgStopEnterPvpRoom& message) {
    m_stopServerCountdown.startup(message.stopSeconds);
}

int HandlerPvp::getRepetEnterRemainSeconds() const { return wholeSecondsLeft(m_repeatEnterCountdown); }
int HandlerPvp::getStopServerSeconds() const { return wholeSecondsLeft(m_stopServerCountdown); }
int HandlerPvp::getRemainSeconds() const { return wholeSecondsLeft(m_match.countdown); }

// --- In and out

int HandlerPvp::getEnterRoomPreJudge(int index) const {
    // A match to return to goes before the checks: neither star rank nor coins can keep the player
    // out of it.
    if (m_unusualLoginRoomId > 0) return Entry::R_ENTERED;
    const auto* room = getPvpThemeInfoByIndex(index);
    if (!room) return Entry::R_SYSTEM_ERROR;
    // Rank is checked before coins, so a player who lacks both is told about the rank.
    if (HandlerStar::getInstance()->getStarRank() < room->requiredStarRank) return Entry::R_STAR_RANK_TOO_LOW;
    if (HandlerRole::getInstance()->getCoins() < room->buyInCoins) return Entry::R_NOT_ENOUGH_COINS;
    return Entry::R_ENTERED;
}

bool HandlerPvp::requestEnterRoom(int roomId) {
    // Refuses a second request while one is under way, or from inside a room.
    if (m_state != OUTSIDE) return false;
    MsgPvpRequestEnterRoom request;
    request.roomId = roomId;
    IMsgMgr::getInstance()->sendMessage(&request);
    m_state = ENTERING;
    // This has to be noted now, because the server's answer clears m_unusualLoginRoomId.
    m_isReturning = roomId == m_unusualLoginRoomId;
    m_roomId = m_lines = m_nBuffRate = m_freeSpinCount = m_bonusGameCount = 0;
    m_nScores = m_nPoints = m_bet = m_buffAddScores = 0;
    m_eBuffType = BUFF_NONE;
    m_players.clear();
    return true;
}

void HandlerPvp::onMsgPvpRequestEnterRoomResult(const MsgPvpRequestEnterRoomResult& message) {
    // An answer that comes after a reset, or without a request, must not put the player into a
    // room.
    if (m_state != ENTERING) return;
    resetUnusualLoginRoomId();
    LogUtil::getInstance()->debug("HandlerPvp::onMsgPvpRequestEnterRoomResult result is %d", message.result);
    const auto* room = getPvpThemeInfoByRoomId(message.roomId);
    m_match.enterResult = message.result;
    // The server has the stake and offers the way back in at the next login; quitting would give it up.
    if (message.result == Entry::R_ENTERED &&
        (!room || !GameDefine::isLineId(message.lines) || !GameDefine::isBet(message.bet))) {
        LogUtil::getInstance()->error("PvP room %d with %d lines can't be played", message.roomId, message.lines);
        m_match.enterResult = Entry::R_SYSTEM_ERROR;
    }
    // Back to OUTSIDE before the event, so that a listener may ask for a room again at once.
    if (m_match.enterResult != Entry::R_ENTERED) {
        m_themeId = 0;
        m_state = OUTSIDE;
        return raise(HandlerPvpEvent::PVP_ENTER_ROOM_FAIL);
    }
    m_state = IN_ROOM;
    m_isInPvpRoom = true;
    m_roomId = message.roomId;
    // The room can't be null here: an entry into an unlisted room was turned into an error above.
    m_themeId = room->themeId;
    m_bet = message.bet;
    m_lines = message.lines;
    // The display starts level with the server. Someone who returns with 500 sees 500 at once, not
    // a climb from 0.
    m_nScores = m_displayScores = message.scores;
    m_landedScores = 0;
    m_nPoints = message.points;
    m_match.id = message.matchUid;
    m_match.countdown.startup(static_cast<int32_t>(message.remainSeconds));
    m_needBuffIntroduction = true;
    sortPlayers();
    raise(HandlerPvpEvent::PVP_ENTER_ROOM_RETURN);
}

bool HandlerPvp::leavePvpRoom(bool force) {
    // A bonus game that has been put off doesn't hold the player back; one that is still due does,
    // unless force is set.
    const bool isGameDue = m_bonusGameCount > 0 && !PutOff::getInstance()->has(PutOff::BONUS_GAME);
    if (!force && (m_state != IN_ROOM || isGameDue)) return false;
    clearRoomData();
    MsgPvpQuitRoom request;
    IMsgMgr::getInstance()->sendMessage(&request);
    // Taken after clearRoomData(), which would otherwise wipe the new id together with the old
    // match.
    m_match.operateId = takeOperateId();
    // The event goes out before the flags change, so its listeners still find isInPvpRoom() true.
    raise(HandlerPvpEvent::PVP_LEAVE_ROOM);
    m_isInPvpRoom = false;
    m_state = OUTSIDE;
    return true;
}

// Scores and buff must be zeroed before clearSpinData(), because that copies them to the display.
// It also sorts the players, which puts the player's own entry back, so the list ends with one
// entry and not empty.
void HandlerPvp::clearRoomData() {
    m_players.clear();
    m_match = {};
    m_nScores = 0;
    m_eBuffType = BUFF_NONE;
    m_nBuffRate = 0;
    clearSpinData();
}

// --- A spin

bool HandlerPvp::requestSpin() {
    resetUnusualLoginRoomId();
    m_isReturning = false;
    // Counted up before clearSpinData(), whose event then already finds the new spin's id.
    ++m_spinOpId;
    clearSpinData();
    MsgPvpStartSpin request;
    IMsgMgr::getInstance()->sendMessage(&request);
    m_state = SPIN_SENT;
    return true;
}

void HandlerPvp::clearSpinData() {
    m_winInfoList.clear();
    m_iconInfoList.clear();
    m_addScores = m_buffAddScores = 0;
    // Whatever the last spin had yet to show is settled here: without an argument, the shown score
    // jumps to the server's.
    updateDiaplayValueToLatest();
    MiniGameMgr::getInstance()->reset();
    HandlerMiniGame::getInstance()->reset();
}

void HandlerPvp::onMsgPvpStartSpinReturn(const MsgPvpStartSpinReturn& message) {
    // An answer out of turn leaves the spin's data as it is.
    if (m_state != SPIN_SENT) return AnswerWatch::getInstance()->keepWaiting();
    m_spinResult = message.result;
    m_addScores = message.addScores;
    m_iconInfoList = message.icons;
    m_freeSpinCount = message.freeSpinCount;
    m_bonusGameCount = message.bonusGameCount;
    // A failed spin doesn't wait for lines, so the state and the event are settled right here.
    // After a good one, both wait for the last line message.
    if (m_spinResult != 0) {
        m_state = IN_ROOM;
        return raise(HandlerPvpEvent::PVP_SPIN_RESULT);
    }
    if (message.rows != GameDefine::ROWS || message.columns != GameDefine::COLUMNS) {
        LogUtil::getInstance()->error("a PvP spin of %d x %d icons", message.rows, message.columns);
        // Icons of the wrong size are dropped, but the spin goes on, since its lines are still to
        // come. Users of the list must cope with an empty one.
        m_iconInfoList.clear();
    }
    m_state = WAITING_FOR_LINES;
    sortPlayers();
}

void HandlerPvp::onMsgSpinRewardLineReturn(const MsgPvpSpinRewardLineReturn& message) {
    if (!m_isInPvpRoom) return;  // the lines of a spin that the player has walked out of
    // The last message only closes the list, and its own line isn't read. Two winning lines
    // therefore take three messages.
    if (message.isLast) {
        m_state = IN_ROOM;
        return raise(HandlerPvpEvent::PVP_SPIN_RESULT);
    }
    const auto win = WIN_INFO_tag::from(message);
    // A line that lost some of its cells is logged but kept; one that gives no win at all is left
    // out.
    if (!win || win->cells.size() != message.cells.size()) {
        LogUtil::getInstance()->error("PvP line %d leaves the reels", message.lineId);
    }
    if (win) m_winInfoList.push_back(*win);
}

// --- Scores and buffs

void HandlerPvp::onMsgPvpUpdateScore(const MsgPvpUpdateScore& message) {
    // The old buff and id are kept aside, because the steps below compare them with the new ones.
    const BUFF_TYPE oldBuff = std::exchange(m_eBuffType, toBuffType(message.buffType));
    const uint32_t oldOperateId = std::exchange(m_match.operateId, takeOperateId());
    m_freeSpinCount = message.freeSpinCount;
    m_nScores = message.scores;
    m_nPoints = message.points;
    m_nBuffRate = message.buffRate;
    LogUtil::getInstance()->debug(
        "***HandlerPvp::onMsgPvpUpdateScore,m_nScores = %lld,m_nPoints = %lld,m_eBuffType =%d,m_nBuffRate=%d, "
        "eOldBuffType=%d",
        static_cast<long long>(m_nScores), static_cast<long long>(m_nPoints), m_eBuffType, m_nBuffRate, oldBuff);
    m_match.buffChanged = m_eBuffType != oldBuff;
    if (m_unusualLoginRoomId != 0) updateBuffDisplayValueToLatest();
    sortPlayers();

    // Must run before the gathered scores are replaced below. The summary is filed under the
    // update that ended the buff: if update 7 was the last with fire, 300 were gathered and update
    // 12 brings no buff, summaries[12] holds {7, 300}. Without an earlier update in this match
    // there is nothing to refer to.
    if (oldBuff != BUFF_NONE && m_eBuffType == BUFF_NONE && oldOperateId != OPERATE_ID_NONE) {
        m_match.summaries[m_match.operateId] = {oldOperateId, m_match.buffScores};
    }
    // A new buff starts from the scores that came ahead of its announcement. With 300 gathered
    // under fire, 50 for ice make 350 and are also noted as pending; when the update then names
    // ice, the count becomes 50.
    if (m_eBuffType == BUFF_NONE || m_match.buffChanged) {
        m_match.buffScores = m_match.pendingBuffScores;
        m_match.buffScoreOperateId = OPERATE_ID_NONE;
    }
    m_match.pendingBuffScores = 0;
    raise(HandlerPvpEvent::PVP_UPDATE_SCORE);
}

void HandlerPvp::onMsgPvpBuffAddScore(const MsgPvpBuffAddScore& message) {
    m_buffAddScores = message.addScore;
    // Scores for a buff other than the current one belong to one that the next update should
    // announce, so they are kept apart for it.
    if (message.buffType != m_eBuffType) m_match.pendingBuffScores = message.addScore;
    m_match.buffScores = saturatedSum(m_match.buffScores, message.addScore);
    m_match.buffScoreOperateId = takeOperateId();
    raise(HandlerPvpEvent::PVP_BUFF_ADD_SCORE);
}

// Takes the id of the update that ended a buff, and gives null for any other. The pointer lasts no
// longer than the match data.
const HandlerPvp::BUFF_SCORE_SUMMARY_tag* HandlerPvp::getBuffScoreSummary(uint32_t operateId) const {
    const auto found = m_match.summaries.find(operateId);
    return found == m_match.summaries.end() ? nullptr : &found->second;
}

void HandlerPvp::resetBuffEffect() {
    m_eBuffType = m_match.displayBuffType = BUFF_NONE;
    m_nBuffRate = m_match.displayBuffRate = 0;
    m_match.operateId = takeOperateId();
    raise(HandlerPvpEvent::PVP_REMOVE_BUFF_EFFECT);
}

// --- The players

void HandlerPvp::onMsgPvpUpdateOtherScore(const MsgPvpUpdateOtherScore& message) {
    const USER_INFO_tag user{message.orvId, message.scores, message.points, message.buffType};
    const uint32_t operateId = takeOperateId();
    // The old buff type is read before the assignment overwrites it, because the right side is
    // built first. Other players have no delayed display: both sets get the new figures.
    if (auto* player = findPlayer(user.orvId)) {
        *player = {user, user, operateId, player->latest.buffType != user.buffType, operateId};
    } else {
        LogUtil::getInstance()->debug("a new PvP player: %lld", static_cast<long long>(user.orvId));
        // A newcomer's buff doesn't count as a change, whatever it is.
        m_players.push_back({user, user, operateId, false, operateId});
    }
    sortPlayers();
    LogUtil::getInstance()->debug("HandlerPvp::onMsgPvpUpdateOtherScore add new player num is %d", getNumPlayer());
    HandlerPvpEvent event(HandlerPvpEvent::PVP_UPDATE_OTHER_SCORE);
    event.orvId = user.orvId;
    dispatchEvent(event);
}

void HandlerPvp::onMsgPvpUserList(const MsgPvpUserList& message) {
    m_players.clear();
    for (const auto& user : message.users) {
        LogUtil::getInstance()->debug("a PvP player: %lld", static_cast<long long>(user.orvId));
        // Without operation ids, a listed player carries no change to animate.
        m_players.push_back({.latest = user, .display = user});
    }
    sortPlayers();
    raise(HandlerPvpEvent::PVP_USER_LIST);
}

// The pointer is lost as soon as the list grows or is sorted.
HandlerPvp::PLAYER_INFO_tag* HandlerPvp::findPlayer(int64_t orvId) {
    const auto found = std::ranges::find(m_players, orvId, [](auto& player) { return player.latest.orvId; });
    return found == m_players.end() ? nullptr : &*found;
}

// Builds the player's own entry anew from this class's fields, adding it if it is missing, so
// whatever a server list said about him is replaced. Points are shown as they are; scores and buff
// use the shown values.
void HandlerPvp::sortPlayers() {
    const int64_t orvId = HandlerRole::getInstance()->getOrvId();
    auto* self = findPlayer(orvId);
    if (!self) self = &m_players.emplace_back();
    *self = {.latest = {orvId, m_nScores, m_nPoints, m_eBuffType},
             .display = {orvId, getScoresForDisplay(), m_nPoints, m_match.displayBuffType},
             .scoreOperateId = m_match.scoreDisplayOperateId,
             .buffChanged = m_bBuffStateChangeForDisplay,
             .buffOperateId = m_match.buffDisplayOperateId};
    // Equal scores keep their order, so that tied players don't swap places at each update: 300,
    // 500, 300 becomes 500 and then the two 300s as they stood.
    std::stable_sort(m_players.begin(), m_players.end(), sortClass());
}

const HandlerPvp::PLAYER_INFO_tag* HandlerPvp::getPlayerInfoByPlace(int place) const {
    // Place 1 is index 0, and place 0 ends as null.
    return recordAt(m_players, place - 1);
}

int HandlerPvp::getSelfPlace() const {
    const int64_t orvId = HandlerRole::getInstance()->getOrvId();
    for (int index = 0; index < getNumPlayer(); ++index) {
        if (m_players[index].latest.orvId == orvId) return index + 1;
    }
    return 0;
}

// --- For display

int64_t HandlerPvp::getScoresForDisplay() const {
    // The cap keeps landed scores from running past the server's: 1000 shown and 300 landed give
    // 1200 if the server says 1200.
    return std::min(saturatedSum(m_displayScores, m_landedScores), m_nScores);
}

void HandlerPvp::addScore(int64_t scores) {
    m_landedScores = saturatedSum(m_landedScores, scores);
    // The same event as for a server update, though here only the shown score has grown.
    raise(HandlerPvpEvent::PVP_UPDATE_SCORE);
}

void HandlerPvp::copyBuffForDisplay() {
    // Type and rate are copied together, so the screen can't pair a new buff with an old rate.
    m_match.displayBuffType = m_eBuffType;
    m_match.displayBuffRate = m_nBuffRate;
    m_match.displayBuffScoreOperateId = m_match.buffScoreOperateId;
    m_bBuffStateChangeForDisplay = m_match.buffChanged;
    LogUtil::getInstance()->debug("m_bBuffStateChangeForDisplay %d", m_bBuffStateChangeForDisplay);
}

void HandlerPvp::updateDiaplayValueToLatest(int64_t inFlight) {
    // Holds back what is still flying, without letting the shown score drop because of it. With
    // 1500 on the server, 1000 shown and 300 in flight it becomes 1200, and addScore(300)
    // completes it. Had 400 already landed, it would stay at 1400. A server score below the shown
    // one still pulls it down.
    m_displayScores = std::max(saturatedDifference(m_nScores, inFlight), getScoresForDisplay());
    // Only now, as the line above still counts the landed scores.
    m_landedScores = 0;
    m_match.scoreDisplayOperateId = m_match.operateId;
    copyBuffForDisplay();
    for (auto& player : m_players) player.display = player.latest;
    // Must follow the loop, which gave the player's own entry the full score; this puts the
    // held-back one in its place.
    sortPlayers();
    raise(HandlerPvpEvent::PVP_UPDATE_DISPLAY_VALUE);
}

// Brings the buff up to date and leaves the shown scores alone, so a buff can appear while scores
// are still flying.
void HandlerPvp::updateBuffDisplayValueToLatest() {
    m_match.buffDisplayOperateId = m_match.operateId;
    copyBuffForDisplay();
    sortPlayers();
    raise(HandlerPvpEvent::PVP_UPDATE_DISPLAY_VALUE);
}

void HandlerPvp::updateBuffScoreDisplayValueToLatest() {
    // The gathered total reaches the display only here; the other update methods leave it as it
    // was.
    m_match.displayBuffScores = m_match.buffScores;
    m_match.displayBuffScoreOperateId = m_match.buffScoreOperateId;
    raise(HandlerPvpEvent::PVP_UPDATE_DISPLAY_VALUE);
}

// --- The history

void HandlerPvp::requestPvpHistory() {
    LogUtil::getInstance()->debug("HandlerPvp::requestPvpHistory request start!");
    MsgPvpHistory request;
    IMsgMgr::getInstance()->sendMessage(&request);
}

void HandlerPvp::onMsgPvpHistoryReturn(const MsgNewPvpHistoryReturn& message) {
    m_history = message.history;
    // An empty history is valid too. The flag tells a player without matches from a list that
    // hasn't been fetched since the last reset.
    m_isHistoryInvalid = false;
    LogUtil::getInstance()->debug("HandlerPvp::onMsgPvpHistoryReturn end! result num is %d",
                                  static_cast<int>(m_history.size()));
    raise(HandlerPvpEvent::PVP_HISTORY_RETURN);
}

const HandlerPvp::PVP_HISTORY_tag* HandlerPvp::getRecoredByIndex(int index) const { return recordAt(m_history, index); }
