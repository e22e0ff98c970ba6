/*
 * Runs a spin as a timeline with a sub-timeline per column, each followed by one that reports the
 * column at rest. The columns roll from construction on. Once the result is in m_layout,
 * requestStopSpinWithResult gives the columns their icons and staggered stop times, and
 * requestStopSpin pulls those times forward or, if it comes first, shortens the schedule to come.
 * Effects for high-paying wins are hung on the columns, so they follow the stops.
 */
#include "modules/in_game/reels/NRollingATL.h"

#include <algorithm>

#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/reels/Reel.h"
#include "modules/in_game/timeline/HighRateIconATL.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Label.h"
#include "utils/Localization.h"

namespace {

constexpr float QUICK_SPEED_FACTOR = 1.5f;
constexpr float ANTICIPATION = 2.0f;  // between the columns behind one that nearly wins a feature
constexpr float HIGH_RATE_TIME = 0.8f;
constexpr int SHAKE_FRAMES = 14;
constexpr float SHAKE_AMPLITUDE = 5.0f;

// The wild icon itself is outside the range, so it doesn't count as high.
bool isHighIcon(int iconId) { return iconId >= GameDefine::FIRST_HIGH_ICON && iconId < GameDefine::ICON_WILD; }

}  // namespace

// --- One column

SingleRollerATL::SingleRollerATL(PanelRoller* column, float speedFactor, const std::string& name)
    : TimeLine(name), m_column(column), m_speedFactor(speedFactor) {}

void SingleRollerATL::onStart() {
    if (!m_column) return;
    m_column->startRolling();
    // Has to come after startRolling, whose reset puts the factor back to 1.
    m_column->setSpeedFactor(m_speedFactor);
}

// Without a column the timeline ends at the first update.
bool SingleRollerATL::onInternalUpdate(float /*dt*/) { return m_column && m_column->isRolling(); }

void SingleRollerATL::stopRolling(const IconLayout& layout, int column, float stopTime) {
    const auto getIcon = [&](int row) {
        const auto* icon = layout.getIconInfo(row, column);
        // A cell that the layout doesn't know counts as icon 0.
        return icon ? icon->iconId : 0;
    };
    if (m_column) m_column->stopRolling(getIcon(0), getIcon(1), getIcon(2), stopTime);
}

void SingleRollerATL::abortRolling() { reset(); }

void SingleRollerATL::reset() {
    if (m_column) m_column->reset();
}

void SingleRollerATL::setSpeedFactor(float factor) {
    if (m_column) m_column->setSpeedFactor(factor);
}

float SingleRollerATL::getElapseTime() const { return m_column ? m_column->getElapsedTime() : 0; }

RollEndDispatchEventATL::RollEndDispatchEventATL(int column, RollingATL* spin)
    : ProxyTimeLine("RollEndDispatchEventATL"), m_column(column), m_spin(spin) {}

void RollEndDispatchEventATL::onStart() {
    // The event goes out through the spin, so listeners register there and not at the column.
    if (m_spin) m_spin->dispatchEvent(RollingATLEvent(m_column));
}

// --- The spin

NRollingATL::NRollingATL(const PRE_SPIN_INFO_tag& info, const std::vector<PanelRoller*>& columns,
                         const std::string& name)
    : RollingATL(info, name) {
    for (PanelRoller* column : columns) {
        auto* roller = new SingleRollerATL(column, info.quickSpin ? QUICK_SPEED_FACTOR : 1.0f, "SingleRollerATL");
        addSubTimeLine(roller);
        // The count is read before the push_back below, so it equals the index of this column: 0
        // for the first, 1 for the next.
        addSubTimeLine(new RollEndDispatchEventATL(getColumnCount(), this), roller);
        m_columns.push_back(roller);
        roller->begin();  // it rolls before the loop has added the spin
    }
}

void NRollingATL::onStart() {
    auto* sound = SoundMgr::getInstance();
    sound->stopSpecialBgm();
    sound->playSpecialBgm(m_preSpinInfo.quickSpin ? SoundConfig::BGM_INGAME_FREE_SPIN : SoundConfig::BGM_INGAME_SPIN);
    const auto* bar = PanelSpinBar::getInstance();
    if (bar->getLabWinTitle()) bar->getLabWinTitle()->setVisible(m_preSpinInfo.freeSpin);
    if (!m_preSpinInfo.freeSpin && bar->getLblWin()) bar->getLblWin()->setText(locateGetTranslation("GOOD LUCK!"));
}

void NRollingATL::onStop() { SoundMgr::getInstance()->restoreBgm(); }
void NRollingATL::onAbort() { SoundMgr::getInstance()->restoreBgm(); }

// A spin can be stopped by hand once, and a free spin not at all.
bool NRollingATL::isStoppable() { return !m_preSpinInfo.freeSpin && !m_stopRequested && isRunning(); }

void NRollingATL::reset() {
    for (SingleRollerATL* column : m_columns) column->reset();
}

void NRollingATL::reqestAbortSpin() {
    // Keeps a later requestStopSpin from giving new stop times to columns that were reset.
    m_aborted = true;
    reset();
}

// --- When the columns stop

bool NRollingATL::beginStopping(STOP_SCHEDULE_tag& schedule) {
    // The result is applied once per spin; after onEnd there are no columns left to stop.
    if (m_resultApplied || m_columns.empty()) return false;
    m_resultApplied = true;
    const float elapsed = m_columns.front()->getElapseTime();
    if (m_stopRequested) {
        // The player has already asked to stop: at 0.4 s the columns get 0.4, 0.45, 0.5 and so on.
        schedule = {elapsed, 0.05f};
    } else if (m_preSpinInfo.quickSpin) {
        // The base is never later than the time already rolled, so the first column stops at its
        // next update. A result at 0.5 s gives 0.5, 0.65, 0.8.
        schedule = {std::min(0.75f, elapsed), 0.15f};
    } else {
        // Gives 1.5, 1.8, 2.1 and so on. If the result comes later than a column's time, that
        // column stops at its next update.
        schedule = {1.5f, 0.3f};
    }
    return true;
}

void NRollingATL::stopColumn(int column, float time) { m_columns[column]->stopRolling(m_layout, column, time); }

void NRollingATL::requestStopSpinWithResult() {
    STOP_SCHEDULE_tag schedule;
    if (!beginStopping(schedule)) return;
    for (int i = 0; i < getColumnCount(); ++i) stopColumn(i, schedule.base + schedule.step * i);
}

void NRollingATL::requestStopSpin() {
    if (m_stopRequested) return;
    m_stopRequested = true;
    // Without a result the request is just remembered, and beginStopping picks the short schedule
    // when the result comes.
    if (!m_resultApplied || m_aborted || m_columns.empty()) return;
    const float elapsed = m_columns.front()->getElapseTime();
    for (int i = 0; i < getColumnCount(); ++i) {
        // A column that already waits for its stop takes the new time but keeps its icons. At 1.0
        // s the times become 1.0, 1.02, 1.04.
        stopColumn(i, elapsed + 0.02f * i);
        m_columns[i]->setSpeedFactor(QUICK_SPEED_FACTOR);
    }
}

void VolatileRollingATL::requestStopSpinWithResult() {
    const auto& effect = m_effectInfo;
    if (!effect.scatterAnticipation && !effect.bonusAnticipation) return NRollingATL::requestStopSpinWithResult();
    STOP_SCHEDULE_tag schedule;
    if (!beginStopping(schedule)) return;
    // The earlier of the two makes the player wait.
    int last = effect.scatterAnticipation ? effect.scatterIndex : 0;
    // A scatter index of 0 counts as none. Scatter 2 with bonus 3 gives 2, and scatter 3 with
    // bonus 2 gives 2 as well.
    if (effect.bonusAnticipation && !(last > 0 && last < effect.bonusIndex)) last = effect.bonusIndex;
    float time = schedule.base;
    for (int i = 0; i < getColumnCount(); ++i) {
        // The times add up, so the gaps grow even before the wait. With base 1.5, step 0.3 and
        // last 2, five columns stop at 1.5, 1.8, 2.4, 4.4 and 6.4.
        time += i > last ? ANTICIPATION : schedule.step * i;
        stopColumn(i, time);
    }
}

// --- High-paying icons

void NRollingATL::updateHighRateIconInfo(const HIGH_RATE_ICON_INFO_tag& info) {
    // The columns from the left that take part in such a win.
    size_t winning = 0;
    for (const auto& line : info.winIconLines) {
        // Wilds at the start of a line are passed over, so the line is judged by the icon they
        // stand for. The longest such line decides.
        if (line.size() > winning && isHighIcon(IconLayout::getFirstNonWildIconId(line))) winning = line.size();
    }
    winning = std::min(winning, m_columns.size());
    if (winning == 0) return;

    ShakeWndATL* shake = nullptr;
    for (size_t i = 0; i < std::min(winning, info.lightPositions.size()); ++i) {
        const int column = static_cast<int>(i);
        HighRateIconATL::INFO_tag light;
        light.outlineLayer = info.outlineLayer;
        light.lightPosition = info.lightPositions[i];
        light.reel = info.reel;
        for (int row = 0; row < info.layout.getRow(); ++row) {
            const auto* icon = info.layout.getIconInfo(row, column);
            // The icon must be high itself and lie in one of the winning lines, so wilds get no
            // light.
            if (icon && isHighIcon(icon->iconId) && IconLayout::isInWinIconLine(info.winIconLines, row, column)) {
                light.cells.push_back({icon->iconId, icon->extra, row, column});
            }
        }
        // Hung on its own column, so the lights come up one after the other as the columns stop.
        addSubTimeLine(HighRateIconATL::createATL(light, "HighRateIconATL"), m_columns[i], 0, true);
        shake = ShakeWndATL::createATL({.window = info.gameRoom,
                                        .frames = SHAKE_FRAMES,
                                        .amplitudeX = SHAKE_AMPLITUDE,
                                        .amplitudeY = SHAKE_AMPLITUDE,
                                        .restPosition = info.roomPosition},
                                       "ShakeWndATL");
        addSubTimeLine(shake, m_columns[i]);
    }
    addSubTimeLine(new TimeLine("NRollingATL:highrateicondelay"), m_columns[winning - 1], HIGH_RATE_TIME);
    // shake now points at the last one made, and just that one is told to reset the position. It
    // is null when there are no light positions.
    if (shake) shake->setResetPos(true);
}
