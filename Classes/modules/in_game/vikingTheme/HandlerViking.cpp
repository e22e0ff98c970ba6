/*
 * Runs the client's side of the Viking theme: it sends requests, takes the server's answers, keeps
 * what they bring and raises events about it. A stay goes from NONE through ENTERING and IN_THEME
 * to LEAVING, and this state decides which requests to enter or leave are sent and which answers
 * to them count. For a spin, the award lines are gathered first; the spin's answer then brings the
 * icons, and big icons and winning cells are worked out from both. Data are stored before the
 * event goes out, so listeners can use the getters at once.
 */
#include "modules/in_game/vikingTheme/HandlerViking.h"

#include <algorithm>

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/PutOff.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/mise/AnswerWatch.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/Saturated.h"
#include "utils/StringUtil.h"

namespace {

constexpr int MIN_BIG_ICON_ROWS = 3;
constexpr int MOST_FREE_SPINS = 1'000'000;  // and their multiple: differences of them must fit an int

// What the server's log knows of entering a theme.
constexpr int LOG_ENTER_THEME = 1;
enum ENTER_STEP { STEP_SENT = 3, STEP_NOT_SENT = 4, STEP_REFUSED = 6 };
enum FAILED_REASON { NO_FAILURE = 0, NO_CONNECTION = 1, REFUSED = 2 };

// Serves the requests that carry nothing but a theme id. True means sent, not granted.
template <class Msg>
bool sendForTheme(int themeId) {
    Msg request;
    request.themeId = themeId;
    return IMsgMgr::getInstance()->sendMessage(&request);
}

void returnToLobby() {
    auto* loading = LoadingMgr::getInstance();
    loading->endLoading(SceneMgr::SCENE_LOBBY, loading->getCurrLoadingPanel());
}

// Bounds a count from the server: -5 becomes 0 and 2,000,000 becomes 1,000,000.
int toCount(int32_t value) { return std::clamp(value, 0, MOST_FREE_SPINS); }

bool canGrow(const std::string& code) { return code == VikingGameDefine::ICON_M1 || code == VikingGameDefine::ICON_WD; }

}  // namespace

HandlerViking* HandlerViking::getInstance() { return onlyOne<HandlerViking>(); }

bool HandlerViking::initialize() {
    subscribe(&HandlerViking::onInitRollerIconTemplate);
    subscribe(&HandlerViking::onUpdateRollerReplaceIcon);
    subscribe(&HandlerViking::onEnterVikingRoomRet);
    subscribe(&HandlerViking::onVikingForkKnoxStateInfo);
    subscribe(&HandlerViking::onLeaveThemeReturn);
    subscribe(&HandlerViking::onSpinRet);
    subscribe(&HandlerViking::onReceiveAwardInfo);
    subscribe(&HandlerViking::onSelectFreeSpinSchemeRet);
    subscribe(&HandlerViking::updateVikingPoolInfo);
    subscribe(&HandlerViking::onPayTableInfoRet);
    subscribe(&HandlerViking::onEnterMlpRet);
    subscribe(&HandlerViking::onUnlockFortKnoxRet);
    subscribe(&HandlerViking::onEnterFortKnoxRet);
    subscribe(&HandlerViking::onEndFortKnoxRet);
    subscribe(&HandlerViking::onSelFortKnoxRet);
    subscribe(&HandlerViking::onEndMlpRet);
    // These two arrive as events of HandlerTheme, not as messages of the Viking protocol.
    auto* theme = HandlerTheme::getInstance();
    theme->registerEvent(HandlerThemeEvent::REQUEST_ENTER_VIKING_THEME, this,
                         &HandlerViking::requestEnterVikingThemeFromOtherTheme);
    theme->registerEvent(HandlerThemeEvent::ENTER_THE_THEME_FAILED, this, &HandlerViking::onEnterThemeFailed);
    return true;
}

// Also forgets the winnings of unfinished free spins, which resetStay alone keeps.
bool HandlerViking::reset() {
    resetStay();
    m_freeSpinTotalWin = 0;
    return true;
}

// What free spins have won so far outlasts a stay: the player may come back for the rest of them.
void HandlerViking::resetStay() {
    // Has to come before spinReset below, which clears the flag. Otherwise the finished total
    // would be carried into the next free spins.
    if (m_isFreeSpinJustEnded) resetFreeSpinEndState();  // there is no rest, and no summary will come
    m_enterState = NONE;
    m_enterOrigin = FROM_LOBBY;
    m_leaveReason = LEAVE_TO_LOBBY;
    m_isInVikingTheme = false;
    m_themeId = 0;
    m_bets.clear();
    m_pools.clear();
    m_payTable.clear();
    m_payTableBaseBet = 0;
    spinReset();
    m_spinOperateId = 0;
    m_isBigWin = false;
    m_schemes.clear();
    m_isSchemeToChoose = false;
    m_freeSpin = {};
    m_pendingBonus = BONUS_NONE;
    m_fortKnoxLock = {};
    m_enterMlpRet.reset();
    m_endMlpRet.reset();
    m_unlockFortKnoxRet.reset();
    m_enterFortKnoxRet.reset();
    m_selFortKnoxRet.reset();
    m_endFortKnoxRet.reset();
}

// Leaves m_freeSpin alone, because countFreeSpins compares the next answer with the old counts.
void HandlerViking::spinReset() {
    m_spinState = SPIN_READY;
    m_spin = {};
    m_isFreeSpinJustEnded = false;
}

// --- Entering and leaving

bool HandlerViking::requestEnterTheme(int themeId) {
    if (m_enterState != NONE) return false;
    LogUtil::getInstance()->debug("HandlerViking::requestEnterTheme theme id = %d", themeId);
    if (!sendForTheme<MsgEnterTheme>(themeId)) {
        HandlerMise::getInstance()->serverLog(LOG_ENTER_THEME, STEP_NOT_SENT, NO_CONNECTION, themeId);
        return false;
    }
    // Set only once the request is out, so after a failed send the state is still NONE and the
    // player can try again.
    m_themeId = themeId;
    m_enterState = ENTERING;
    HandlerMise::getInstance()->serverLog(LOG_ENTER_THEME, STEP_SENT, NO_FAILURE, themeId);
    return true;
}

void HandlerViking::requestEnterVikingThemeFromOtherTheme(IEvent& /*event*/) {
    // Noted before the lobby is asked, since failEntry clears the stay only when the player did
    // not come from the lobby.
    m_enterOrigin = FROM_OTHER_THEME;
    PanelLobby::getInstance()->requestEnterTheme(VikingGameDefine::VIKING_THEME_ID);
}

void HandlerViking::onInitRollerIconTemplate(const MsgEnterSpeciThemeReel& message) {
    IconCodes strip;
    StringUtil::formatIconCode(message.strip, strip);
    // The index is read as an unsigned byte, so -1 would be filed under 255. A strip sent again
    // replaces the old one.
    m_templates[static_cast<uint8_t>(message.reelIndex)] = std::move(strip);
}

void HandlerViking::onUpdateRollerReplaceIcon(const MsgEnterSpeciThemeSelectiveReel& message) {
    m_replaceIcons.assign(message.replaceCodes.begin(), message.replaceCodes.end());
    raise(HandlerVikingEvent::UPDATE_AN_ICON);
}

void HandlerViking::onEnterVikingRoomRet(const MsgEnterSpeciThemeRet& message) {
    // It would take the way out from the player who is in the room.
    if (m_enterState != ENTERING) return AnswerWatch::getInstance()->keepWaiting();
    if (message.result != 0) {
        // Logged before failEntry, which may set m_themeId to 0.
        HandlerMise::getInstance()->serverLog(LOG_ENTER_THEME, STEP_REFUSED, REFUSED, m_themeId);
        return failEntry();
    }
    m_isInVikingTheme = true;
    HandlerTheme::getInstance()->setCurrThemeId(VikingGameDefine::VIKING_THEME_ID);
    m_enterOrigin = FROM_LOBBY;
    m_enterState = IN_THEME;
    m_defaultBet = message.defaultBet;
    // Kept in the reverse of the server's order, so the last scheme sent has index 0. The scheme
    // indexes given out below count in this order.
    m_schemes.assign(message.schemes.rbegin(), message.schemes.rend());
    m_isSchemeToChoose = message.schemeToChoose == 1;
    // Fields not named here, such as multiple and the added counts, go back to 0.
    m_freeSpin = {.schemeSpins = message.selectedScheme,
                  .left = toCount(message.freeSpinsLeft),
                  .total = toCount(message.freeSpinsTotal)};
    m_pools.assign(message.pools.begin(), message.pools.end());
    m_pendingBonus = message.pendingBonus;
    m_bets = message.bets;
    // Done before the event, so that indexes into m_bets do not shift once listeners have read
    // them.
    std::erase_if(m_bets, std::not_fn(GameDefine::isBet));
    raise(HandlerVikingEvent::ENTER_VIKING_GAME);
}

// A server may also refuse with the answer that all other themes get.
void HandlerViking::onEnterThemeFailed(IEvent& /*event*/) {
    // The answer is shared between themes, so it counts only while this one is waiting to enter.
    if (m_enterState == ENTERING) failEntry();
}

// Both kinds of refusal end here. The state becomes NONE before the event, so a listener may ask
// to enter again. The way back to the lobby is taken only if the loading screen is up.
void HandlerViking::failEntry() {
    LogUtil::getInstance()->debug("HandlerViking::onEnterThemeReturn failed theme id = %d", m_themeId);
    m_enterState = NONE;
    if (m_enterOrigin != FROM_LOBBY) resetStay();
    if (LoadingMgr::getInstance()->isLoading()) returnToLobby();
    raise(HandlerVikingEvent::ENTER_VIKING_GAME_FAIL);
}

bool HandlerViking::requestLeaveTheme(int themeId, int reason) {
    // Outside the theme nothing is sent. The state changes only after a successful send, so a
    // failed one leaves the player in the room.
    if (m_enterState != IN_THEME || !sendForTheme<MsgLeaveTheme>(themeId)) return false;
    m_leaveReason = reason;
    m_enterState = LEAVING;
    return true;
}

// Sorts the answer by its result and by the reason noted in requestLeaveTheme. For the lobby, a
// refusal puts the state back to IN_THEME and a success clears the stay and raises
// LEAVE_VIKING_GAME. For another theme or a tournament, a success also sets up the loading screen
// and raises the request to enter there, while a refusal clears the stay all the same and leads to
// the lobby. A reason of another kind only sets the state to NONE.
void HandlerViking::onLeaveThemeReturn(const MsgLeaveThemeReturn& message) {
    const bool hasLeft = message.result == 0;
    if (hasLeft) HandlerTheme::getInstance()->setCurrThemeId(0);  // who is refused plays on, in whatever theme
    if (!isLeaving()) return;
    // Copied because resetStay sets m_leaveReason back to LEAVE_TO_LOBBY.
    const int reason = m_leaveReason;
    const bool goesOn = reason == LEAVE_TO_UNLOCKED_THEME || reason == LEAVE_TO_TOURNAMENT;
    if (reason != LEAVE_TO_LOBBY && !goesOn) {
        m_enterState = NONE;
        return;
    }
    if (!hasLeft && !goesOn) {
        m_enterState = IN_THEME;
        return raise(HandlerVikingEvent::LEAVE_VIKING_GAME_FAIL);
    }
    resetStay();
    if (!hasLeft) {
        HandlerTheme::getInstance()->setCurrThemeId(0);
        return returnToLobby();
    }
    // The stay is already cleared here, so the event has to carry the reason itself.
    dispatchEvent(HandlerVikingEvent(HandlerVikingEvent::LEAVE_VIKING_GAME, 0, reason));
    if (!goesOn) return;
    LoadingMgr::getInstance()->setLoadingPercent(0, locateGetTranslation("entering the theme..."));
    raise(reason == LEAVE_TO_UNLOCKED_THEME ? HandlerVikingEvent::REQUEST_ENTERTHEME_FROM_VIKING_THEME
                                            : HandlerVikingEvent::REQUEST_ENTERTHEME_FROM_VIKING_TOURNAMENT);
}

// --- Bets, pays and strips

int HandlerViking::getDefaultBetIndex() const {
    // A default bet that is not in the list, perhaps because it was dropped on entry, gives index
    // 0. With an empty list getBetCoins turns that index into 0 coins.
    const auto found = std::find(m_bets.begin(), m_bets.end(), m_defaultBet);
    return found == m_bets.end() ? 0 : static_cast<int>(found - m_bets.begin());
}

int64_t HandlerViking::getBetCoins(int index) const {
    return index >= 0 && index < getNumBetIndex() ? m_bets[index] : 0;
}

const HandlerViking::IconCodes* HandlerViking::getRollerIconTemplateFromIndex(int stripId) const {
    const auto found = m_templates.find(stripId);
    return found == m_templates.end() ? nullptr : &found->second;
}

void HandlerViking::updateVikingPoolInfo(const MsgVikingPoolInfo& message) {
    m_pools.assign(message.pools.begin(), message.pools.end());
    raise(HandlerVikingEvent::UPDATE_VIKING_POOL);
}

void HandlerViking::onPayTableInfoRet(const MsgPayTableInfo& message) {
    m_payTable = message.icons;
    m_payTableBaseBet = message.baseBet;
    raise(HandlerVikingEvent::UPDATE_VIKING_PAYTABLE_INFO);
}

// --- A spin

bool HandlerViking::requestSpin(int themeId, int64_t bet) {
    // A second spin is refused while the first is unanswered.
    if (m_spinState != SPIN_READY) return false;
    MsgSpeciThemeSpin request;
    request.themeId = themeId;
    request.bet = bet;
    if (!IMsgMgr::getInstance()->sendMessage(&request)) return false;
    // Comes after the send, so that a failed one keeps the last result, and before SPIN_WAITING is
    // set, because spinReset sets SPIN_READY.
    spinReset();
    ++m_spinOperateId;
    m_spinState = SPIN_WAITING;
    return true;
}

// Adds to the lines that spinReset has emptied. onSpinRet works out big icons and winning cells
// from them, so they count there only if they have come before it.
void HandlerViking::onReceiveAwardInfo(const MsgSpeciThemeLineInfo& message) {
    m_spin.numAwardLines = static_cast<int>(message.lines.size());
    for (const auto& line : message.lines) {
        auto& award = m_spin.awardLines.emplace_back(AWARD_SCHEME_INFO_tag{line.schemeId, line.win, {}});
        StringUtil::formatIconName(line.layout, award.icons);
    }
    // The stable sort keeps the server's order among equal keys: 2, 5, 2 becomes 5, 2, 2 with the
    // two 2s as they were sent.
    std::stable_sort(m_spin.awardLines.begin(), m_spin.awardLines.end(),
                     [](const auto& first, const auto& second) { return first.sortKey > second.sortKey; });
}

// With a result other than 0 nothing else of the message is used: the player may spin again and
// listeners get the result in the event.
void HandlerViking::onSpinRet(const MsgSpeciThemeSpinRet& message) {
    m_spinState = SPIN_READY;
    m_spinResult = message.result;
    if (m_spinResult == 0) {
        m_spin.win = std::max<int64_t>(message.winCoins, 0);
        HandlerRole::getInstance()->setAddCoinsForDisplay(m_spin.win);
        m_spin.isBonusWon = message.bonusWon;
        m_spin.areFreeSpinsWon = message.freeSpinWon;
        m_isBigWin = message.bigWin;
        // Set but not cleared here: a pending bonus outlasts spins that win none, until its game
        // is entered or the stay ends.
        if (message.bonusWon) m_pendingBonus = BONUS_CHOICE;
        // Adds m_spin.win to the free spin total, so the win has to be set first.
        countFreeSpins(message);
        m_spin.values.assign(message.reelStops.begin(), message.reelStops.end());
        m_spin.icons.clear();
        StringUtil::formatIconName(message.layout, m_spin.icons);
        // Big icons come first, because collectWinningIcons asks isChangeBigIcon about each cell
        // it finds.
        collectBigIcons();
        collectWinningIcons();
    }
    dispatchEvent(HandlerVikingEvent(HandlerVikingEvent::SPIN_RESULT, m_spinResult));
}

// Compares the answer with the counts from before the spin, so total and left are overwritten
// last. Free spins won with a total of 0 still need a scheme to be chosen; with a total above 0
// they count as added.
void HandlerViking::countFreeSpins(const MsgSpeciThemeSpinRet& message) {
    const int total = toCount(message.freeSpinsTotal);
    const int left = toCount(message.freeSpinsLeft);
    m_freeSpin.isAdded = message.freeSpinWon && total > 0;
    if (message.freeSpinWon) m_isSchemeToChoose = !m_freeSpin.isAdded;
    m_freeSpin.addedTotal = m_freeSpin.isAdded ? total - m_freeSpin.total : 0;
    // The spin just played has used one up, hence the 1: going from 4 left to 8 left means 8 - 4 +
    // 1 = 5 were won, which agrees with a total that went from 10 to 15.
    m_freeSpin.addedLeft = m_freeSpin.isAdded ? left - m_freeSpin.left + 1 : 0;
    // The old count is asked too, so that the last free spin, which goes from 1 left to 0, still
    // adds its win. The sum saturates instead of overflowing.
    if (left > 0 || m_freeSpin.left > 0) m_freeSpinTotalWin = saturatedSum(m_freeSpinTotalWin, m_spin.win);
    if (left == 0 && m_freeSpin.left > 0) m_isFreeSpinJustEnded = true;
    m_freeSpin.multiple = toCount(message.freeSpinMultiple);
    m_freeSpin.total = total;
    m_freeSpin.left = left;
}

// A run is shown as one icon only when all of it wins.
void HandlerViking::collectBigIcons() {
    // True when some line names the code in this column exactly as often as the run is long: a run
    // of 3 needs a line with 3 of them there, not 2.
    const auto wins = [this](const CHANGE_BIG_IOCN_INFO_tag& run) {
        return std::any_of(m_spin.awardLines.begin(), m_spin.awardLines.end(), [&](const auto& line) {
            const auto codes = line.icons.find(run.column);
            return codes != line.icons.end() &&
                   std::count(codes->second.begin(), codes->second.end(), run.code) == run.rows;
        });
    };
    m_spin.bigIcons.clear();
    for (const auto& [column, codes] : m_spin.icons) {
        // Leaving the loop here relies on the columns coming in ascending order.
        if (column >= VikingGameDefine::COLUMNS) break;
        for (auto first = codes.begin(); first != codes.end();) {
            // The run holds at least the icon at first, so the loop moves on each time. A column
            // A, A, A, B gives a run of 3 rows from row 0, then one of 1 row from row 3.
            const auto end = std::find_if(first, codes.end(), [&](const auto& code) { return code != *first; });
            const CHANGE_BIG_IOCN_INFO_tag run{column, static_cast<int>(first - codes.begin()), *first,
                                               static_cast<int>(end - first)};
            if (canGrow(run.code) && run.rows >= MIN_BIG_ICON_ROWS && wins(run)) m_spin.bigIcons.push_back(run);
            first = end;
        }
    }
}

// A line names its icons by their codes, from the top of each column.
void HandlerViking::collectWinningIcons() {
    m_spin.winningIcons.clear();
    for (const auto& line : m_spin.awardLines) {
        AWARD_SCHEME_ICON_INFO_tag winning;
        for (const auto& [column, codes] : line.icons) {
            const auto shown = m_spin.icons.find(column);
            if (column >= VikingGameDefine::COLUMNS || shown == m_spin.icons.end()) continue;
            const int rows = static_cast<int>(shown->second.size());
            std::vector<bool> isTaken(shown->second.size());
            // Each code takes the first free row, from its own index down, that shows it. With B,
            // A, A on the reel and a line naming A, A, the first A takes row 1, and the second
            // finds that taken and gets row 2. A code that is not found is passed over.
            for (int index = 0; index < static_cast<int>(codes.size()); ++index) {
                int row = index;
                while (row < rows && (isTaken[row] || shown->second[row] != codes[index])) ++row;
                if (row >= rows) continue;
                isTaken[row] = true;
                if (isChangeBigIcon(column, row)) {
                    // The column is marked once, however many of its cells win, and those cells
                    // are not listed singly.
                    winning.bigIconColumns[column] = true;
                } else {
                    winning.icons.push_back({column, row, codes[index]});
                }
            }
        }
        // A line with nothing to show is left out, so an index here need not match the one in
        // awardLines.
        if (!winning.icons.empty() || !winning.bigIconColumns.empty()) m_spin.winningIcons.push_back(winning);
    }
}

bool HandlerViking::isChangeBigIcon(int column, int row) const {
    return std::any_of(m_spin.bigIcons.begin(), m_spin.bigIcons.end(), [=](const auto& run) {
        return run.column == column && row >= run.firstRow && row < run.firstRow + run.rows;
    });
}

// --- Free spins

bool HandlerViking::requestFreeSpinScheme(int themeId, int spins) {
    // The choice counts as made while the answer is under way; a refusal opens it again.
    m_isSchemeToChoose = false;
    MsgSelectFreespin request;
    request.themeId = themeId;
    request.schemeFreeSpins = spins;
    return IMsgMgr::getInstance()->sendMessage(&request);
}

void HandlerViking::onSelectFreeSpinSchemeRet(const MsgSelectFreespinRet& message) {
    m_isSchemeToChoose = message.result != 0;  // the free spins are still the player's
    if (m_isSchemeToChoose) return raise(HandlerVikingEvent::SELECT_FREESPIN_SCHEME_FAIL);
    // A scheme is named by its number of free spins, so one value fills all three fields.
    m_freeSpin.left = m_freeSpin.total = m_freeSpin.schemeSpins = toCount(message.freeSpins);
    raise(HandlerVikingEvent::SELECT_FREESPIN_SCHEME_SUCC);
}

// An unknown number of spins gives 0, which is also the index of the first scheme.
int HandlerViking::getCurSelectedFSpinSchemeIndex(int spins) const {
    const auto found = std::ranges::find(m_schemes, spins, &Schemes::value_type::freeSpins);
    return found == m_schemes.end() ? 0 : static_cast<int>(found - m_schemes.begin());
}

int HandlerViking::getCurFreeSpinMutipliterIndex(int spins, int multiple) const {
    const auto found = std::ranges::find(m_schemes, spins, &Schemes::value_type::freeSpins);
    // Counts up from the scheme's lowest multiple: if that is 3, a multiple of 5 has index 2.
    return found == m_schemes.end() ? 0 : multiple - toCount(found->lowMultiple);
}

void HandlerViking::resetFreeSpinEndState() {
    m_isFreeSpinJustEnded = false;
    m_freeSpinTotalWin = 0;
}

// --- The bonus games

bool HandlerViking::requestEnterMlp(int themeId) { return sendForTheme<MsgEnterMlp>(themeId); }
bool HandlerViking::requestLeaveMlp(int themeId) { return sendForTheme<MsgEndMlp>(themeId); }
bool HandlerViking::requestEnteringFortKnox(int themeId) { return sendForTheme<MsgEnterForkKnox>(themeId); }
bool HandlerViking::requestSelFortKnox(int themeId) { return sendForTheme<MsgSelForkKnox>(themeId); }
bool HandlerViking::requestEndFortKnox(int themeId) { return sendForTheme<MsgEndForkKnox>(themeId); }
bool HandlerViking::requestUnlockFortKnox(int themeId) { return sendForTheme<MsgUnlockForkKnox>(themeId); }

// A refused entry keeps m_pendingBonus, so the game still counts as pending, and notes it in
// PutOff.
void HandlerViking::onBonusAnswered(bool isEntered) {
    if (isEntered) {
        m_pendingBonus = BONUS_NONE;
    } else {
        PutOff::getInstance()->add(PutOff::BONUS_GAME);
    }
}

void HandlerViking::onEnterMlpRet(const MsgEnterMlpRet& message) {
    m_enterMlpRet = message;
    // Settled before the event, so that listeners already see whether a bonus is still pending.
    onBonusAnswered(message.result == 0);
    raise(HandlerVikingEvent::ENTER_MLP_RET);
}

void HandlerViking::onEndMlpRet(const MsgEndMlpRet& message) {
    m_endMlpRet = message;
    raise(HandlerVikingEvent::END_MLP_RET);
}

void HandlerViking::onUnlockFortKnoxRet(const MsgUnlockForkKnoxRet& message) {
    m_unlockFortKnoxRet = message;
    // Results 0 and 1 both leave the lock open; another result keeps the lock state as it was.
    if (message.result == 0 || message.result == 1) m_fortKnoxLock.lockState = MsgSpeciThemeBounsInfo::LS_OPEN;
    raise(HandlerVikingEvent::UNLOCK_FORTKNOX_RET);
}

void HandlerViking::onEnterFortKnoxRet(const MsgEnterForkKnoxRet& message) {
    m_enterFortKnoxRet = message;
    onBonusAnswered(message.isSuccessFul());
    raise(HandlerVikingEvent::ENTER_FORT_KNOX_RET);
}

void HandlerViking::onSelFortKnoxRet(const MsgSelForkKnoxRet& message) {
    m_selFortKnoxRet = message;
    raise(HandlerVikingEvent::SEL_FORT_KNOX_RET);
}

// Only stored and announced: the pending bonus was settled on entry.
void HandlerViking::onEndFortKnoxRet(const MsgEndForkKnoxRet& message) {
    m_endFortKnoxRet = message;
    raise(HandlerVikingEvent::END_FORT_KNOX_RET);
}
