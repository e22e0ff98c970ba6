/*
 * Carries the scatter game's exchange with the server, using m_netState to tell which message may
 * come next. One spin request is answered by a run of layouts, then reward lines, then a summary,
 * and the handlers gather them in m_spinResult. Listeners hear of the result only when the summary
 * has arrived or the spin was refused, so they don't read a half-filled one. A game announced
 * while another is being played waits in m_nextGame until endGame.
 */
#include "modules/in_game/HandlerScatterGame.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "modules/in_game/HandlerGame.h"
#include "platform/IUiInterface.h"
#include "utils/OnlyOne.h"

namespace {

constexpr int ORDINARY_ICONS = 10;
enum CELL_KIND { KIND_APPEARS_LATER = 1, KIND_SPECIAL = 2 };

}  // namespace

HandlerScatterGame* HandlerScatterGame::getInstance() { return onlyOne<HandlerScatterGame>(); }

bool HandlerScatterGame::initialize() {
    subscribe(&HandlerScatterGame::onScatterGameInfo);
    subscribe(&HandlerScatterGame::onScatterGameIconInfoRet);
    subscribe(&HandlerScatterGame::onScatterGameRewardLineInfoRet);
    subscribe(&HandlerScatterGame::onScatterGameSummaryInfoRet);
    subscribe(&HandlerScatterGame::onScatterGameRewardClaimRet);
    return reset();
}

bool HandlerScatterGame::reset() {
    m_netState = NS_IDLE;
    m_claimed = false;
    m_spinCount = 0;
    m_spinResult = {};
    m_gameAvailable = false;
    m_isPlaying = false;
    m_nextGame.reset();
    m_themeId = 0;
    m_bet = 0;
    return true;
}

bool HandlerScatterGame::requestSpin() {
    // Taking the offer also clears it, so a second call gets false until a new game is announced
    // or the server refuses this spin.
    if (!std::exchange(m_gameAvailable, false) || m_netState != NS_IDLE) return false;
    MsgScatterGameRequestSpin request;
    request.themeId = m_themeId;
    if (!IMsgMgr::getInstance()->sendMessage(&request)) return false;
    m_netState = NS_SPIN_REQUESTED;
    // Set from the request on, not from the answer, so a game announced in between is held back
    // and can't overwrite the theme, bet and spin count of this one.
    m_isPlaying = true;
    return true;
}

bool HandlerScatterGame::requestClaimReward() {
    if (m_netState != NS_IDLE) return false;
    MsgScatterGameClaimReward request;
    request.themeId = m_themeId;
    if (!IMsgMgr::getInstance()->sendMessage(&request)) return false;
    m_netState = NS_CLAIM_REQUESTED;
    return true;
}

void HandlerScatterGame::endGame() {
    m_isPlaying = false;
    // The slot is emptied and m_isPlaying cleared before the call; otherwise onScatterGameInfo
    // would just store the game again.
    if (const auto next = std::exchange(m_nextGame, std::nullopt)) onScatterGameInfo(*next);
}

void HandlerScatterGame::generateRandomIcon(IconCell& cell) {
    // lrand48 is never negative, so the id lies in 1 to 10: a draw of 27 gives 27 % 10 + 1 = 8.
    cell = {.extra = 0, .iconId = static_cast<uint8_t>(lrand48() % ORDINARY_ICONS + 1)};
}

void HandlerScatterGame::onScatterGameInfo(const MsgScatterGameInfo& message) {
    if (m_isPlaying) {
        // One slot only: a later announcement replaces an earlier one that is still waiting.
        m_nextGame = message;
        return;
    }
    m_themeId = message.themeId;
    m_spinCount = std::max(message.spinCount, 0);
    m_bet = GameDefine::isBet(message.bet) ? message.bet : 0;
    m_claimed = false;
    m_gameAvailable = true;
    m_netState = NS_IDLE;
    dispatchEvent(HandlerScatterGameEvent(HandlerScatterGameEvent::SCATTER_GAME_INFO));
}

void HandlerScatterGame::onScatterGameIconInfoRet(const MsgScatterGameIconInfoRet& message) {
    if (m_netState != NS_SPIN_REQUESTED && m_netState != NS_RECEIVING_LAYOUTS) {
        ASSERT_ERROR();
        return;
    }
    if (message.result != 0) {
        m_netState = NS_IDLE;
        // Success and refusal raise the same event, so the emptied layouts are what tells a
        // listener that nothing was won or shown.
        m_spinResult = {};
        m_gameAvailable = true;
        PutOff::getInstance()->add(PutOff::SCATTER_GAME);
        dispatchEvent(HandlerScatterGameEvent(HandlerScatterGameEvent::SCATTER_SPIN_RET));
        return;
    }
    // The first layout of an answer drops those of the previous spin; later ones are added behind
    // it.
    if (m_netState == NS_SPIN_REQUESTED) m_spinResult.layouts.clear();
    m_spinResult.layouts.push_back(readIconLayoutInfo(message));
    m_netState = message.isLastGrid == 1 ? NS_LAYOUTS_COMPLETE : NS_RECEIVING_LAYOUTS;
}

HandlerScatterGame::ICON_LAYOUT_INFO_tag HandlerScatterGame::readIconLayoutInfo(
    const MsgScatterGameIconInfoRet& message) {
    ICON_LAYOUT_INFO_tag spin;
    for (size_t i = 0; i < message.cells.size(); ++i) {
        // Cells arrive row by row: with 5 columns, index 7 is row 1, column 2. Those outside the
        // grid are skipped.
        const int row = static_cast<int>(i / message.columns);
        const int column = static_cast<int>(i % message.columns);
        if (!GameDefine::isCell(row, column)) continue;
        const CELL_INFO_tag cell{{.extra = 0, .iconId = message.cells[i].iconId}, row, column};
        spin.layout[row][column] = spin.base[row][column] = cell.icon;
        const int kind = message.cells[i].mark;
        // The reels stop on a random icon here while layout keeps the real one. The cell was
        // copied beforehand, so specialCells1 holds the real icon too.
        if (kind == KIND_APPEARS_LATER) {
            generateRandomIcon(spin.base[row][column]);
            spin.specialCells1.push_back(cell);
        }
        if (kind == KIND_SPECIAL) spin.specialCells2.push_back(cell);
        if (kind == KIND_APPEARS_LATER || kind == KIND_SPECIAL) spin.specialCells.push_back(cell);
    }
    return spin;
}

void HandlerScatterGame::onScatterGameRewardLineInfoRet(const MsgScatterGameRewardLineInfo& message) {
    if (m_netState != NS_LAYOUTS_COMPLETE && m_netState != NS_RECEIVING_LINES) {
        ASSERT_ERROR();
        return;
    }
    if (m_netState == NS_LAYOUTS_COMPLETE) m_spinResult.rewardLines.clear();
    // The closing message carries no line. When it is the first to come, the spin has no winning
    // lines and the list stays empty.
    if (message.isEnd == 1) {
        m_netState = NS_LINES_COMPLETE;
        return;
    }
    m_netState = NS_RECEIVING_LINES;
    readRewardLineInfo(message);
}

void HandlerScatterGame::readRewardLineInfo(const MsgScatterGameRewardLineInfo& message) {
    const auto win = WIN_INFO_tag::from(message.getLine());
    if (!win) return;
    REWARD_LINE_INFO_tag line{.lineId = message.lineId, .coins = message.lineWin, .cells = {}};
    for (auto& cell : win->cells) {
        // The icons come from the last layout received, which exists because lines are accepted
        // only after the layouts are complete.
        line.cells.push_back({m_spinResult.layouts.back().layout[cell.row][cell.column], cell.row, cell.column});
    }
    m_spinResult.rewardLines.push_back(line);
}

void HandlerScatterGame::onScatterGameSummaryInfoRet(const MsgScatterGameRewardSummary& message) {
    if (m_netState != NS_LINES_COMPLETE) ASSERT_ERROR();
    m_spinResult.totalWin = message.totalWin;
    m_spinResult.summaryValue1 = message.summaryValue1;
    m_spinResult.summaryValue2 = message.summaryValue2;
    m_spinResult.summaryValue3 = message.summaryValue3;
    m_spinResult.summaryCoins = message.summaryCoins;
    m_netState = NS_IDLE;
    dispatchEvent(HandlerScatterGameEvent(HandlerScatterGameEvent::SCATTER_SPIN_RET));
}

void HandlerScatterGame::onScatterGameRewardClaimRet(const MsgScatterGameClaimRewardRet& message) {
    if (m_netState != NS_CLAIM_REQUESTED) ASSERT_ERROR();
    m_claimed = message.result == 0;
    if (!m_claimed) PutOff::getInstance()->add(PutOff::SCATTER_GAME);
    dispatchEvent(HandlerScatterGameEvent(HandlerScatterGameEvent::SCATTER_CLAIM_REWARD_RET));
}
