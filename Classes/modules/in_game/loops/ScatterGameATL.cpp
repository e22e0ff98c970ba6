/*
 * Plays a run of scatter spins on the room's reels from a single request. onPostUpdate() drives
 * m_step: the first spin rolls while the reply is awaited, onSpinReturn() marks its arrival, and
 * the layouts are then shown one after another. startSpin() and stopSpin() alternate around
 * m_rolling, with m_spinIndex naming the layout on show, and m_stack has to be empty before the
 * next roll. finish() claims the total and queues the win and the summary behind the claim, and
 * onEnd() gives the room back as it was.
 */
#include "modules/in_game/loops/ScatterGameATL.h"

#include <algorithm>

#include "modules/in_game/timeline/FreeSpinSummaryATL.h"
#include "modules/role/HandlerRole.h"
#include "platform/IUiInterface.h"
#include "ui/CoordinateUtil.h"

namespace {
constexpr int BIG_WIN_MULTIPLE = 5;  // of the total bet

// The cells of a two-dimensional array lie row after row in memory, so they can be handed over as
// one run of ROWS * COLUMNS icons.
IconLayout toLayout(const IconCell (&cells)[GameDefine::ROWS][GameDefine::COLUMNS]) {
    IconLayout layout;
    layout.setIcons({&cells[0][0], GameDefine::ROWS * GameDefine::COLUMNS});
    return layout;
}

}  // namespace

// The reel comes with the info instead of through setReel(), and has to outlive this loop, which
// keeps a plain pointer to it.
ScatterGameATL::ScatterGameATL(const INFO_tag& info, const std::string& name) : SlotsProxy(name), m_info(info) {
    m_reel = info.reel;
}

// Replaces the base's onBegin() without calling it: the room is already loaded, so there are no
// loading, entering or opening parts here. The big win shows are shared with the room through
// their RefPtrs and not made again.
void ScatterGameATL::onBegin() {
    collectThemeInfo();
    m_room = m_info.room;
    registerEvents();
    m_bigWin = m_info.bigWin;
    m_superBigWin = m_info.superBigWin;
    m_megaBigWin = m_info.megaBigWin;

    showIfPresent(m_room.subFloatLayer, true);
    if (m_room.reelMask) m_room.reelMask->setAlpha(m_info.reelMaskOpacity);
    // One hidden icon is made for each cell, row by row. With 5 columns, cell 7 is row 7 / 5 = 1
    // and column 7 % 5 = 2. Without a layer or a reel the list stays empty.
    for (int cell = 0; m_room.subFloatLayer && m_reel && cell < m_reel->getRow() * m_reel->getColumn(); ++cell) {
        Point position;
        m_reel->getIconScreenPos(cell / m_reel->getColumn(), cell % m_reel->getColumn(), position);
        auto* icon = new RollIcon(m_room.subFloatLayer);
        icon->setSize(m_reel->getIconSize());
        icon->setBgStyle("ngs_held_icon");  // the reel rolls on behind it
        icon->setScaleMode(Picture::SCALE_MODE_FIT_XY);
        CoordinateUtil::setScreenPosition(icon, position);
        icon->setVisible(false);
        m_floatingIcons.push_back(icon);
    }
}

void ScatterGameATL::registerEvents() {
    auto* handler = HandlerScatterGame::getInstance();
    handler->registerEvent(HandlerScatterGameEvent::SCATTER_SPIN_RET, this, &ScatterGameATL::onSpinReturn);
    handler->registerEvent(HandlerScatterGameEvent::SCATTER_CLAIM_REWARD_RET, this, &ScatterGameATL::onClaimReturn);
}

void ScatterGameATL::unregisterEvents() { HandlerScatterGame::getInstance()->unregisterEvent(this); }

void ScatterGameATL::onEnd() {
    SlotsProxy::onEnd();
    // The parent is asked for and not assumed, since moveIconsUp() may have moved the icons from
    // subFloatLayer to floatIconLayer.
    for (auto* icon : m_floatingIcons) icon->getParent()->removeChild(icon, true);
    m_floatingIcons.clear();
    showIfPresent(m_room.subFloatLayer, false);
    showIfPresent(m_room.floatIconLayer, false);
    showIfPresent(m_room.reelMask, false);
    // Undoes the opacity set in onBegin(), because the mask belongs to the room and is used again
    // after this game.
    if (m_room.reelMask) m_room.reelMask->setAlpha(1);
    HandlerScatterGame::getInstance()->endGame();
    HandlerRole::getInstance()->notifyCoinsUpdate();
}

void ScatterGameATL::collectThemeInfo() {
    m_themeId = m_info.themeId;
    m_resId = m_info.resId;
    m_maxLines = m_info.maxLines;
}

// As many as were announced, and have arrived.
int ScatterGameATL::getNumSpins() const {
    // The smaller number wins, so an index below it is always inside the list: 10 announced and 8
    // arrived gives 8.
    auto* handler = HandlerScatterGame::getInstance();
    return std::min(handler->getSpinCount(), static_cast<int>(handler->getSpinResult().layouts.size()));
}

const HandlerScatterGame::ICON_LAYOUT_INFO_tag* ScatterGameATL::getSpin(int index) const {
    // The pointer leads into the handler's own list, so use it at once or copy what it points to,
    // as stopSpin() does.
    return index >= 0 && index < getNumSpins() ? &HandlerScatterGame::getInstance()->getSpinResult().layouts[index]
                                               : nullptr;
}

int ScatterGameATL::getFreeSpinCount() const {
    if (m_step < RESULT_ARRIVED) return 0;
    const int count = getNumSpins();
    // A rolling spin still counts as one to show, a stopped one does not. Of 10 spins, the third
    // (index 2) gives 10 - 2 - 0 = 8 while it rolls and 10 - 2 - 1 = 7 afterwards.
    return std::clamp(count - m_spinIndex - (m_rolling ? 0 : 1), 0, count);
}

// Replaces the base's frame step, so the spin ids of SlotsProxy play no part here and m_step alone
// decides what comes next.
bool ScatterGameATL::onPostUpdate(float /*dt*/) {
    switch (m_step) {
        case OPENING:
            m_step = FIRST_SPIN;
            break;
        case FIRST_SPIN:
            if (HandlerScatterGame::getInstance()->requestSpin()) {
                m_step = WAITING_FOR_RESULT;
                startSpin();
            } else {
                m_step = FINISHED;
            }
            break;
        case RESULT_ARRIVED:
            if (getNumSpins() > 0) {
                m_step = PLAYING;
            } else {  // refused: the reels stop on what they showed before, and the room goes on
                m_step = FINISHED;
                if (m_rolling && m_reel) m_rolling->onGetSpinResult({m_reel->getIconLayout()});
            }
            break;
        case PLAYING:
            if (m_rolling) {
                // The result is given once per spin, and not before the rolling part is really
                // running.
                if (!m_isResultGiven && m_rolling->isRunning()) stopSpin();
            } else if (!m_stack && !isRoomCovered()) {
                // Reached when the roll and its stacking are both over and nothing covers the
                // room. With 3 spins, index 1 leads to another start (2 < 3) and index 2 to
                // finish().
                m_spinIndex + 1 < getNumSpins() ? startSpin() : finish();
            }
            break;
        default:
            break;
    }
    return true;
}

void ScatterGameATL::startSpin() {
    // Starts from -1, so the first spin gets index 0.
    ++m_spinIndex;
    m_isResultGiven = false;
    collectPreSpinInfo();
    addPart(m_rolling, createRollingATL({m_themeId, true, false, m_info.quickSpin}),
            &ScatterGameATL::onRollingATLSkipOrEnd);
    // Without a reel there is no roll to add to; once the result is there, onPostUpdate() simply
    // moves on to the next index.
    if (!m_rolling) return;
    // The first spin rolls while its result is on the way.
    if (const auto* spin = m_spinIndex > 0 ? getSpin(m_spinIndex) : nullptr) {
        m_rolling->addSubTimeLine(
            new ScatterGameSweepIconATL({spin->specialCells, m_floatingIcons}, "ScatterGameSweepIconATL"), nullptr, 0,
            true);
    }
}

void ScatterGameATL::stopSpin() {
    m_isResultGiven = true;
    // Has to come before the roll is given its result, because it fills m_postSpin.resultLayout
    // for this index.
    collectPostSpinInfo();
    m_rolling->onGetSpinResult({m_postSpin.resultLayout});
    const auto* spin = getSpin(m_spinIndex);
    if (!spin) return;
    ScatterGameStackIconsATL::INFO_tag info;
    info.subFloatLayer = m_room.subFloatLayer;
    info.subFloatMask = m_room.subFloatMask;
    info.reel = m_reel;
    info.maskStyle = m_info.maskStyle;
    info.reelMask = m_room.reelMask;
    info.spin = *spin;
    info.floatingIcons = m_floatingIcons;
    info.themeId = m_themeId;
    // Queued behind the roll, so the icons are stacked after the reels have stopped. The header's
    // handler then empties m_stack, which frees the way for the next spin.
    addPart(m_stack, static_cast<TimeLine*>(new ScatterGameStackIconsATL(info, "ScatterGameStackIconsATL")),
            &ScatterGameATL::onStackSkipOrEnd, m_rolling.get());
}

// The claim, what it pays, and the summary.
void ScatterGameATL::finish() {
    // Set first, so that onPostUpdate() has no further step to take and this runs once.
    m_step = FINISHED;
    RollResultATL::INFO_tag info;
    collectRollResultATLInfo(info);
    moveIconsUp();
    showIfPresent(m_room.reelMask, false);
    // Each roll stopped on its spin's base layout; the reels now take the layout field of the last
    // spin.
    if (const auto* last = getSpin(getNumSpins() - 1); last && m_reel) m_reel->setIconLayout(toLayout(last->layout));

    // Lasts as long as m_isClaiming is true. The win waits for it and the summary waits for the
    // win, so a failed claim can still remove both before they begin.
    auto* claim = new ProxyTimeLine("ScatterGameATL:ClaimRewardsATL", this, &ScatterGameATL::onClaimStart, false, 0,
                                    &ScatterGameATL::onClaimUpdate);
    addSubTimeLine(claim);
    auto* result = RollResultATL::createATL(info, "Scatter Game RollResult");
    addPart(m_rollResult, result, &ScatterGameATL::onRollResultATLSkipOrEnd, claim);
    auto* handler = HandlerScatterGame::getInstance();
    m_summary = FreeSpinSummaryATL::createATL(
        {FreeSpinSummaryATL::KIND_SCATTER_GAME, getNumSpins(), handler->getSpinResult().totalWin},
        "ScatterGameATL:FreeSpinSummary");
    addSubTimeLine(m_summary.get(), result);
}

void ScatterGameATL::moveIconsUp() {
    if (!m_room.floatIconLayer) return;
    m_room.floatIconLayer->setVisible(true);
    for (auto* icon : m_floatingIcons) CoordinateUtil::shiftLayer(icon, m_room.floatIconLayer);
}

void ScatterGameATL::collectPreSpinInfo() {
    m_preSpin = {};
    m_preSpin.coins = HandlerRole::getInstance()->getCoins();
    m_preSpin.bet = HandlerScatterGame::getInstance()->getBet();
    // The bet is per line and counts for the maximum of lines, not for m_info.lines: 20 on 25
    // lines is 500.
    m_preSpin.totalBet = m_preSpin.bet * m_maxLines;
    m_preSpin.lines = m_info.lines;
}

void ScatterGameATL::collectPostSpinInfo() {
    const auto& result = HandlerScatterGame::getInstance()->getSpinResult();
    m_postSpin = {};
    m_postSpin.coins = HandlerRole::getInstance()->getCoins();
    m_postSpin.winCoins = m_postSpin.jackpotCoins = result.totalWin;
    // Dividing the win avoids a product that could overflow. With a total bet of 500, a win of
    // 2500 gives 500 and is big, while 2495 gives 499 and is not. The test for more than 0 keeps
    // an empty win out when the bet is 0.
    if (result.totalWin > 0 && result.totalWin / BIG_WIN_MULTIPLE >= m_preSpin.totalBet) {
        m_postSpin.bigWinCoins = result.totalWin;
    }
    m_postSpin.flyCoins = RollResultATL::WIN_COINS;
    if (const auto* spin = getSpin(m_spinIndex)) m_postSpin.resultLayout = toLayout(spin->base);
    m_postSpin.displayLayout = m_postSpin.boostedLayout = m_postSpin.resultLayout;
    for (const auto& line : result.rewardLines) {
        // Line ids count from 1, so id 1 becomes index 0. A line outside the range is skipped
        // before either list grows, which keeps winLines and winIconLines in step.
        const int index = line.lineId - 1;
        if (index < 0 || index >= GameDefine::MAX_LINES) continue;
        m_postSpin.winLines.push_back(index);
        auto& cells = m_postSpin.winIconLines.emplace_back();
        for (const auto& cell : line.cells) {
            cells.push_back({cell.icon.iconId, cell.icon.extra, cell.row, cell.column});
        }
    }
}

void ScatterGameATL::onSpinReturn(IEvent& /*event*/) {
    // A reply is taken only while one is awaited; otherwise it would throw a run that is playing
    // back to an earlier step.
    if (m_step != WAITING_FOR_RESULT) {
        ASSERT_ERROR();
        return;
    }
    m_step = RESULT_ARRIVED;
}

void ScatterGameATL::onClaimStart(TimeLineEvent& /*event*/) {
    m_isClaiming = HandlerScatterGame::getInstance()->requestClaimReward();
    // No request went out, so no reply will come: the claim part ends by itself and nothing is
    // shown as won.
    if (!m_isClaiming) removeRewards();
}

// Only what was really paid is shown as won.
void ScatterGameATL::onClaimReturn(IEvent& /*event*/) {
    // Lets onClaimUpdate() return false, which ends the wait whether the claim was paid or not.
    m_isClaiming = false;
    auto* handler = HandlerScatterGame::getInstance();
    if (handler->isClaimed()) {
        HandlerRole::getInstance()->setAddCoinsForDisplay(handler->getSpinResult().totalWin);
    } else {
        removeRewards();
    }
}

void ScatterGameATL::removeRewards() {
    removePart(m_rollResult);
    removePart(m_summary);
}
