/*
 * Sends the requests of the daily tournament and turns the server's answers into stored state and
 * events. A visit goes from OUTSIDE through JOIN_SENT to IN_ROOM; a spin then passes SPIN_SENT and
 * WAITING_FOR_LINES and returns to IN_ROOM with the last line message. Grid, wins and counters of
 * a spin gather in m_spin, and the queries about special icons read them from there. The card game
 * has its own pairs of request and answer and leaves the room's state alone.
 */
#include "modules/daily_pvp/HandlerDailyPvp.h"

#include <algorithm>
#include <utility>

#include "modules/in_game/windows/PanelGameRoom.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/Saturated.h"

namespace {

using Event = HandlerDailyPvpEvent;

// The grid is stored row by row, so the line breaks after each COLUMNS cells.
std::string describeGrid(const HandlerGame::IconInfos& icons) {
    std::string text;
    for (size_t cell = 0; cell < icons.size(); ++cell) {
        text += formatText("%02d  ,", icons[cell].iconId);
        if ((cell + 1) % GameDefine::COLUMNS == 0) text += '\n';
    }
    return text;
}

}  // namespace

HandlerDailyPvp* HandlerDailyPvp::getInstance() { return onlyOne<HandlerDailyPvp>(); }

// Binds each message to its private handler. Until this has run no answer is stored, and a join
// that was sent would leave m_state at JOIN_SENT.
void HandlerDailyPvp::subscribeReplies() {
    subscribe(&HandlerDailyPvp::enterDailyPvpRoomRet);
    subscribe(&HandlerDailyPvp::requestSpinRet);
    subscribe(&HandlerDailyPvp::dailyPvpMiniGameInfo);
    subscribe(&HandlerDailyPvp::onMsgSpinRewardLineReturn);
    subscribe(&HandlerDailyPvp::requestIntegralAwardInfoRet);
    subscribe(&HandlerDailyPvp::requestGiveIntegralAwardRet);
    subscribe(&HandlerDailyPvp::dailyPvpCastRankInfo);
    subscribe(&HandlerDailyPvp::requestSelectDailyMiniGameRet);
    subscribe(&HandlerDailyPvp::requestEndDailyMiniGameRet);
    subscribe(&HandlerDailyPvp::leaveDailyPvpRoomRet);
    subscribe(&HandlerDailyPvp::dailyPvpAwardInfo);
    subscribe(&HandlerDailyPvp::requestRankInfoRet);
    subscribe(&HandlerDailyPvp::requestDailyPvpRankAwardRuleRet);
    subscribe(&HandlerDailyPvp::requestDailyPvpHisRet);
    subscribe(&HandlerDailyPvp::initDailyPvpRoomInfo);
    subscribe(&HandlerDailyPvp::onNotifyDailyPvpBigWinInfo);
    subscribe(&HandlerDailyPvp::requestEnterDailyPvpMiniGameRet);
    subscribe(&HandlerDailyPvp::dailyPvpFreeSpinEnd);
    subscribe(&HandlerDailyPvp::updateDailyPvpTotalPool);
}

bool HandlerDailyPvp::reset() {
    m_info = {};
    m_totalPool = 0;
    m_isNoticeShown = false;
    m_state = OUTSIDE;
    m_isInRoom = false;
    m_room = {};
    m_spinOperateId = 0;
    m_spin = {};
    m_freeSpinJustEnded = false;
    m_freeSpinEnd = {};
    m_picksLeft = 0;
    m_mayPick = false;
    m_cardResult = {};
    m_sinceStatistics.reset();
    m_history.clear();
    m_awardRules.clear();
    m_pointsAwards.clear();
    m_isFirstPrizesRequest = true;
    // Raised last, so that listeners who read back from here find the cleared values.
    raise(Event::DAILY_PVP_RESET);
    return true;
}

// The rvalue reference lets callers pass a temporary such as MsgIntegralAwardInfo(), and because
// it has a name here its address can be taken.
void HandlerDailyPvp::send(IMsg&& request) { IMsgMgr::getInstance()->sendMessage(&request); }

void HandlerDailyPvp::initDailyPvpRoomInfo(const MsgDailyPvpRoomInfo& message) {
    m_info = message;
    raise(Event::DAILY_PVP_INIT_INFO);
}

void HandlerDailyPvp::updateDailyPvpTotalPool(const MsgUpdateDailyPvpTotalPool& message) {
    m_totalPool = message.totalPool;
    raise(Event::DAILY_PVP_UPDATE_TOTAL_POOL);
}

// --- The room

bool HandlerDailyPvp::requestEnterDailyPvpRoom(int themeId) {
    // A join is sent only from OUTSIDE, so a second click while the first waits for its answer
    // sends nothing.
    if (m_state != OUTSIDE) return false;
    MsgDailyPvpJoinRoom request;
    request.themeId = themeId;
    send(std::move(request));
    m_state = JOIN_SENT;
    return true;
}

void HandlerDailyPvp::enterDailyPvpRoomRet(const MsgDailyPvpJoinRoomRet& message) {
    // An answer that no join waits for is dropped, so it can't overwrite the room of a visit in
    // progress.
    if (m_state != JOIN_SENT) return;
    // A result of 0 isn't enough. The highest line must be a line id, the chosen lines must lie
    // between 1 and it, and no bet may fail isBet(). With roomValue3 at 20, a roomValue16 of 0 or
    // 21 makes the join fail.
    const bool isPlayable = GameDefine::isLineId(message.roomValue3) && message.roomValue16 >= 1 &&
                            message.roomValue16 <= message.roomValue3 &&
                            std::ranges::all_of(message.bets, GameDefine::isBet);
    if (message.result == 0 && !isPlayable) LogUtil::getInstance()->error("the daily room's lines or bets are none");
    m_isInRoom = message.result == 0 && isPlayable;
    m_state = m_isInRoom ? IN_ROOM : OUTSIDE;
    // Leaves before m_room is assigned, so an unplayable room is never stored. The state is
    // OUTSIDE again by now, and another join can be sent.
    if (!m_isInRoom) return raise(Event::DAILY_PVP_ENTER_ROOM_FAIL);
    m_room = message;
    // Nothing of a former visit's spins remains; only the free spins that the server still counts
    // are carried in.
    m_spin = {};
    m_spin.freeSpinCount = message.freeSpinsLeft;
    resetFreeSpinEndState();  // a summary that the player walked out on
    raise(Event::DAILY_PVP_ENTER_ROOM_RETURN);
}

bool HandlerDailyPvp::requestLeaveDailyPvpRoom(int themeId) {
    // Refused while a join or a spin is under way. The state stays IN_ROOM until the server has
    // agreed.
    if (m_state != IN_ROOM) return false;
    MsgDailyPvpLeaveRoom request;
    request.themeId = themeId;
    send(std::move(request));
    return true;
}

void HandlerDailyPvp::leaveDailyPvpRoomRet(const MsgDailyPvpLeaveRoomRet& message) {
    // Tests the flag and not m_state, which a spin may have moved on since the request. A refusal
    // below changes nothing and the visit goes on.
    if (!m_isInRoom) return;
    if (message.result != 0) return raise(Event::DAILY_PVP_LEAVE_ROOM_FAIL);
    m_state = OUTSIDE;
    m_isInRoom = false;
    raise(Event::DAILY_PVP_LEAVE_ROOM);
}

// An index outside the list gives 0 instead of reading past the bets.
int64_t HandlerDailyPvp::getBetCoins(int index) const {
    return index >= 0 && index < getNumBetIndex() ? m_room.bets[index] : 0;
}

// With bets of 100, 200 and 500, a default of 200 gives index 1. A default that isn't in the list,
// such as 300, gives 0.
int HandlerDailyPvp::getDefaultBetIndex() const {
    const auto found = std::ranges::find(m_room.bets, m_room.defaultBet);
    return found == m_room.bets.end() ? 0 : static_cast<int>(found - m_room.bets.begin());
}

// --- A spin

bool HandlerDailyPvp::requestSpin(int betIndex, int64_t bet) {
    // Must come before the answer: requestSpinRet() and the line messages only add to m_spin, so
    // old wins would mix with new ones.
    resetSpinData();
    ++m_spinOperateId;
    MsgDailyPvpStartSpin request;
    request.roomKey = m_room.roomKey;
    request.betIndex = static_cast<int16_t>(betIndex);
    request.bet = bet;
    send(std::move(request));
    m_state = SPIN_SENT;
    return true;
}

// What it has won stays, should the next one be refused.
void HandlerDailyPvp::resetSpinData() {
    // Only the three counters copied below survive. With 2 bonus games and 5 free spins open,
    // those stay, while grid, wins, coins and points become empty or 0.
    const Spin former = std::exchange(m_spin, {});
    m_spin.bonusGameId = former.bonusGameId;
    m_spin.bonusGameCount = former.bonusGameCount;
    m_spin.freeSpinCount = former.freeSpinCount;
    HandlerGame::getInstance()->resetWildSpeciData();
}

void HandlerDailyPvp::requestSpinRet(const MsgDailyPvpStartSpinRet& message) {
    if (m_state != SPIN_SENT) ASSERT_ERROR();
    m_spin.result = message.result;
    // getIconInfo() computes its index from COLUMNS, so a grid of another size isn't stored. Both
    // grids then stay as empty as resetSpinData() left them, and each cell reads as the ordinary
    // icon.
    if (message.rows == GameDefine::ROWS && message.columns == GameDefine::COLUMNS) {
        m_spin.oldIcons = message.oldIcons;
        m_spin.realIcons = message.realIcons;
    } else if (message.result == 0) {
        LogUtil::getInstance()->error("a daily spin of %d x %d icons", message.rows, message.columns);
    }
    // No lines are awaited after a refusal, so the event is raised here at once and the counters
    // stay as they were.
    if (message.result != 0) {
        m_state = IN_ROOM;
        return raise(Event::DAILY_PVP_SPIN_RET);
    }
    // No event yet: the winning lines follow in messages of their own, and the one marked as last
    // raises DAILY_PVP_SPIN_RET.
    m_state = WAITING_FOR_LINES;
    m_spin.coins = message.winCoins;
    // The first copy stays the full award, the second is counted down by decAddCoinsForDisplay().
    m_spin.points = m_spin.pointsToDisplay = message.awardPoints;
    // Bonus games add up. With 1 still open and another won the count is 2, but only the latest id
    // is kept.
    if (message.bonusGame != 0) {
        m_spin.bonusGameId = message.bonusGame;
        ++m_spin.bonusGameCount;
    }
    m_spin.freeSpinCount = message.freeSpinsLeft;
    // Keeps the lines between 1 and the room's maximum. With a maximum of 20, a 0 or a 25 is
    // ignored and the former number stays.
    if (message.roomValue16 >= 1 && message.roomValue16 <= m_room.roomValue3) m_room.roomValue16 = message.roomValue16;
    // From now on getDefaultBetIndex() points to this bet.
    m_room.defaultBet = message.nextBet;
    showIconLog();
}

void HandlerDailyPvp::onMsgSpinRewardLineReturn(const MsgDailyPvpLineInfo& message) {
    if (!m_isInRoom) return;
    // The last message only marks the end and its own line isn't read. Listeners can now take the
    // complete list of wins.
    if (message.isLast) {
        m_state = IN_ROOM;
        return raise(Event::DAILY_PVP_SPIN_RET);
    }
    // A line without a usable win is logged and skipped. One whose cells differ in number from the
    // positions sent is logged too, but still counts.
    const auto win = WIN_INFO_tag::from(message.getLine());
    if (!win || win->cells.size() != message.positions.size()) {
        LogUtil::getInstance()->error("daily line %d leaves the reels", message.lineId);
    }
    if (!win) return;
    for (const auto& cell : win->cells) {
        // Looks into the grid that requestSpinRet() stored, and only at cells of winning lines: a
        // jackpot icon elsewhere on the reels doesn't set the flag.
        if (getIconInfo(cell.row, cell.column).iconId == GameDefine::ICON_JACKPOT) m_spin.isJackpot = true;
    }
    m_spin.wins.push_back(*win);
}

void HandlerDailyPvp::onNotifyDailyPvpBigWinInfo(const MsgNotifyDailyPvpBigWinInfo& message) {
    m_spin.bigWinCoins = message.bigWinCoins;
}

void HandlerDailyPvp::dailyPvpFreeSpinEnd(const MsgDailyPvpFreeSpinEnd& message) {
    // Lies outside m_spin, so the next spin doesn't clear it. It stays up until
    // resetFreeSpinEndState() or reset().
    m_freeSpinJustEnded = true;
    m_freeSpinEnd = message;
}

// Raising the count to at least 1 before subtracting keeps it from going below 0: 3 becomes 2, and
// 0 stays 0.
void HandlerDailyPvp::subtractBonusGameCount() { m_spin.bonusGameCount = std::max(m_spin.bonusGameCount, 1) - 1; }

void HandlerDailyPvp::decAddCoinsForDisplay(int64_t points) {
    // With 100 points open, 30 leave 70, and 150 leave 0 and not -50.
    m_spin.pointsToDisplay = std::max<int64_t>(saturatedDifference(m_spin.pointsToDisplay, points), 0);
}

void HandlerDailyPvp::showIconLog() const {
    setTextIfPresent(PanelGameRoom::getInstance()->getLbText(),
                     "READ_ICON:\n" + describeGrid(m_spin.realIcons) + "OLD_ICON:\n" + describeGrid(m_spin.oldIcons));
}

// --- Where its special icons are

const IconCell& HandlerDailyPvp::getIconInfo(int row, int column) const {
    // Static, because the caller gets a reference that has to outlive this call.
    static const IconCell ordinary{.extra = 0, .iconId = 1};
    const int cell = row * GameDefine::COLUMNS + column;
    return cell >= 0 && cell < std::ssize(m_spin.realIcons) ? m_spin.realIcons[cell] : ordinary;
}

int HandlerDailyPvp::findRow(int iconId, int column) const {
    for (int row = 0; row < GameDefine::ROWS; ++row) {
        if (getIconInfo(row, column).iconId == iconId) return row;
    }
    return -1;
}

int HandlerDailyPvp::countColumns(int iconId, int lastColumn) const {
    int count = 0;
    // A column adds 1 however many of the icons it shows, so two in the same column count once.
    for (int column = 0; column <= lastColumn; ++column) count += findRow(iconId, column) >= 0;
    return count;
}

// With five columns and the icon in 1 and 3, the counts run 0, 1, 1, 2 and the answer is 3. With
// the icon in 0 and 4 the second one shows only in the last column, which isn't tried as no reel
// rolls after it, and the answer is -1.
int HandlerDailyPvp::findChangeSpeedIndex(int iconId) const {
    for (int column = 0; column < GameDefine::COLUMNS - 1; ++column) {
        if (countColumns(iconId, column) == 2) return column;
    }
    return -1;
}

// Adds the columns that show the icon so far to those still rolling. With five columns and column
// 3 stopped one is left, so one found gives 2 and true, none found gives 1 and false. Without a
// grid it is false.
bool HandlerDailyPvp::isPairPossible(int iconId, int column) const {
    return !m_spin.realIcons.empty() && countColumns(iconId, column) + GameDefine::COLUMNS - 1 - column >= 2;
}

void HandlerDailyPvp::getScatterIconColumnIndexs(std::vector<int>& columns) const {
    for (int column = 0; column < GameDefine::COLUMNS; ++column) {
        // Appends in ascending order and doesn't empty the caller's list first.
        if (isScatterChangedRollBg(column)) columns.push_back(column);
    }
}

void HandlerDailyPvp::getBonusIconXYIndexs(std::map<int, ICON_INDEX_INFO_tag>& indexs) const {
    for (int column = 0; column < GameDefine::COLUMNS; ++column) {
        const int row = findRow(GameDefine::ICON_BONUS, column);
        // The first value is the icon's place in the sequence: bonus icons in columns 0, 2 and 4
        // get 1, 2 and 3.
        if (row >= 0) indexs[column] = {countColumns(GameDefine::ICON_BONUS, column), row, column};
    }
}

// --- The card game

void HandlerDailyPvp::dailyPvpMiniGameInfo(const MsgDailyPvpMiniGameInfo& message) {
    // Clears the former game's result, so its coins can't show up in the award box when this board
    // ends without a pick. No event is raised; the board reads the cards when it enters the
    // screen.
    m_cardResult = {};
    m_mayPick = true;
    m_picksLeft = message.picksLeft;
    m_cards = message.cards;
}

void HandlerDailyPvp::requestEnterDailyPvpMiniGame() {
    MsgEnterDailyPvpMiniGame request;
    request.miniGameId = m_info.miniGameId;
    send(std::move(request));
}

void HandlerDailyPvp::requestEnterDailyPvpMiniGameRet(const MsgEnterDailyPvpMiniGameRet& message) {
    raise(message.result == 0 ? Event::DAILY_PVP_ENTER_MINI_GAME_SUCC : Event::DAILY_PVP_ENTER_MINI_GAME_FAIL);
}

void HandlerDailyPvp::requestSelectDailyMiniGame(int card) {
    // Closed until the answer, whether that accepts the pick or refuses it.
    m_mayPick = false;
    MsgSelectDailyMiniGame request;
    request.bonusGame = m_spin.bonusGameId;
    request.cardIndex = static_cast<int8_t>(card);
    send(std::move(request));
}

void HandlerDailyPvp::requestSelectDailyMiniGameRet(const MsgSelectDailyMiniGameRet& message) {
    m_mayPick = true;
    // A refused pick leaves the picks left and the last result as they were.
    if (message.result != 0) return raise(Event::DAILY_PVP_MINIGAME_SELECT_CARD_FAIL);
    m_picksLeft = message.picksLeft;
    m_cardResult = {message.baseCoins, message.multiple, message.totalCoins};
    raise(Event::DAILY_PVP_MINIGAME_SELECT_CARD_RET);
}

void HandlerDailyPvp::requestEndDailyMiniGame() {
    MsgEndDailyMiniGame request;
    request.bonusGame = m_spin.bonusGameId;
    send(std::move(request));
}

// The board has no other way out, so it is left whatever the server says.
void HandlerDailyPvp::requestEndDailyMiniGameRet(const MsgEndDailyMiniGameRet& message) {
    if (message.result != 0) LogUtil::getInstance()->error("the daily card game ended with %d", message.result);
    raise(Event::DAILY_PVP_LEAVE_MINIGAME);
}
