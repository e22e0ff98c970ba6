/*
 * Drives one spin from the first backward pull to the last column at rest. Each column has one
 * motion at a time, and setMotion swaps it for the next: the endless roll, a stop, a near win or
 * an immediate stop. A result is only stored when it arrives; the next update starts the stops,
 * and from then on the stop events of the rolls decide what follows. Those events mark a column as
 * stopped, then as resting, and these two flags tell the stop button, the high rate icons and the
 * end of the spin which columns they still concern.
 */
#include "modules/in_game/special/SpecialRollingATL.h"

#include <algorithm>

#include "modules/in_game/reels/UniformRollerATL.h"
#include "modules/in_game/special/SequenceATL.h"
#include "modules/in_game/special/SpecialThemeDefine.h"
#include "modules/in_game/timeline/HighRateIconATL.h"
#include "modules/in_game/timeline/IconAnimationATL.h"
#include "modules/sound/SoundMgr.h"
#include "utils/Localization.h"

namespace {

using Timing = SpecialThemeDefine;

constexpr float ROLLING_SPEED = 1920;
constexpr float QUICK_ROLLING_SPEED = 2880;
constexpr int ICONS_A_LATER_COLUMN = 8;
constexpr int ICONS_BEHIND_NEAR_WIN = 40;
// Must outlast the near win column, which rolls 2.2 s and settles for 0.15 s, 2.35 s in all. At
// 2.4 s the columns behind it are still moving when it rests and stopFrom gives them their real
// stop.
constexpr float TIME_BEHIND_NEAR_WIN = Timing::ROLLER_NEARWIN_FREESPIN_SCROOL_END_TIME + 0.2f;
constexpr float IMMEDIATE_STOP_TIME = 0.1f;
constexpr float QUICK_STOP_TIME = 0.25f;
constexpr float IMMEDIATE_STOP_GAP = 0.1f;
constexpr float NEAR_WIN_OUTLINE_SPEED = 600;
constexpr float HIGH_RATE_DELAY = 0.8f;
constexpr int SHAKE_FRAMES = 14;
constexpr float SHAKE_AMPLITUDE = 5;

// The upper bound is exclusive, so a wild doesn't count as a high icon itself.
bool isHighRateIcon(int iconId) { return iconId >= GameDefine::FIRST_HIGH_ICON && iconId < GameDefine::ICON_WILD; }

// The rolls of a column bear its index as their nid.
int columnOf(const TimeLineEvent& event) { return static_cast<TimeLine*>(event.getEventDispatcher())->getNid(); }

// Null for an icon that doesn't shine when it lands.
const char* getHighlightOf(int iconId) {
    // Each tween is back at tint 1 by t=1.2, so the icon keeps no trace of the shine.
    switch (iconId) {
        case GameDefine::ICON_WILD:
            return "t=0,tint=1|t=0.6,tint=1.5|t=0.6,tint=1.5|t=1.2,tint=1";
        case GameDefine::ICON_SCATTER:
            return "t=0,tint=1|t=0.6,tint=2.0|t=0.6,tint=2.0|t=1.2,tint=1";
        case GameDefine::ICON_BONUS:
            return "t=0,tint=1|t=0.6,tint=5.0|t=0.6,tint=5.0|t=1.2,tint=1";
        default:
            return nullptr;
    }
}

}  // namespace

// The columns start to move here, before onBegin. The rollers must exist at this point, since
// startRolling reads their offsets at once; later methods test whether a roller is still alive.
SpecialRollingATL::SpecialRollingATL(const PRE_SPIN_INFO_tag& info, const std::vector<SpecialRoller*>& columns,
                                     const std::string& name, const THEME_tag& theme)
    : RollingATL(info, name), m_theme(theme), m_columns(columns.size()), m_host(info.backgroundHost) {
    for (int column = 0; column < getNumColumns(); ++column) {
        m_columns[column].roller = columns[column];
        startRolling(column);
    }
}

void SpecialRollingATL::onBegin() {
    SoundMgr::getInstance()->stopSpecialBgm();
    SoundMgr::getInstance()->playSpecialBgm(getSpinMusic());
}

const char* SpecialRollingATL::getSpinMusic() const { return SoundConfig::BGM_INGAME_SPIN; }

bool SpecialRollingATL::onPostUpdate(float /*dt*/) {
    if (m_state != RESULT_RECEIVED) return false;
    // Has to precede the call below, because requestStopSpin ignores any state but STOPPING. For
    // the same reason a stop asked for before the result has come does nothing.
    m_state = STOPPING;
    m_preSpinInfo.quickSpin ? requestStopSpin() : stopFrom(0);
    return false;
}

void SpecialRollingATL::onStop() { SoundMgr::getInstance()->restoreBgm(); }
void SpecialRollingATL::onAbort() { SoundMgr::getInstance()->restoreBgm(); }

// No column stays between two icons.
void SpecialRollingATL::onEnd() {
    // From here on updateHighRateIconInfo is ignored, so a late answer can't add effects to a
    // finished spin.
    m_hasEnded = true;
    stopQuickSpeedSfx();
    for (int column = 0; column < getNumColumns(); ++column) {
        removeNearWinOutLine(column);
        if (!m_columns[column].rests && m_columns[column].roller) m_columns[column].roller->comeToRest();
    }
}

// --- The motion of the columns

void SpecialRollingATL::startRolling(int column) {
    SpecialRoller* roller = m_columns[column].roller.get();
    // The endless roll starts from this same offset, so the column doesn't jump between the two
    // parts: from 0 it backs up to -20, then rolls on from -20.
    const float back = roller->getIconsOffset() - SpecialRoller::ROLING_BACK_OFFSET;
    auto* motion = new SequenceATL("StartSpinRollingATL");
    motion->add(new SpecificUniformRollerATL(
        roller, {roller->getIconsOffset(), back, Timing::ROLLER_BACKROLLING_TIME, column}, "SpecificUniformRollerATL"));
    motion->then(new UniformRollerATL(roller, {m_preSpinInfo.quickSpin ? QUICK_ROLLING_SPEED : ROLLING_SPEED, back},
                                      "UniformRollerATL"));
    setMotion(column, motion);
}

void SpecialRollingATL::setMotion(int column, TimeLine* motion) {
    removeSubTimeLine(m_columns[column].motion.get());
    removeNearWinOutLine(column);
    m_columns[column].motion = motion;
    addSubTimeLine(motion);
    motion->begin();
    motion->update(0);  // its first roll begins now, not a frame later
}

// Rolls a little past the place where the result is written, and settles back. Without a method it only rolls.
SequenceATL* SpecialRollingATL::createStopATL(const std::string& name, int column, const ROLL_tag& roll,
                                              Settled onSettled) {
    auto* motion = new SequenceATL(name);
    SpecialRoller* roller = m_columns[column].roller.get();
    // The empty sequence lets callers append their steps without a test of their own.
    if (!roller) return motion;
    const int index = roller->getShowTargetIconIndex(roll.icons);
    const float target = roller->getTargetIconOffset(index, roll.turns);
    // With a target of 500 the column rolls to 520, then takes 0.15 s to come back to 500.
    const float beyond = target + SpecialRoller::ROLING_BACK_OFFSET;
    roller->setResultIconInfo(index, m_result.icons[column]);

    TimeLine* rolling = motion->add(new SpecificUniformRollerATL(
        roller, {roller->getIconsOffset(), beyond, roll.duration, column}, "SpecificUniformRollerATL"));
    // Without the events below, such a column is never marked as stopped or resting, so it stays
    // open to a later stop or to requestStopSpin.
    if (!onSettled) return motion;
    TimeLine* settling = motion->then(new SpecificUniformRollerATL(
        roller, {beyond, target, Timing::ROLLER_BACKROLLING_TIME, column}, "SpecificUniformRollerATL"));
    // The handlers get nothing but the event, and columnOf reads the column back from this nid.
    rolling->setNid(column);
    rolling->registerEvent(TimeLineEvent::TIME_LINE_STOP, this, &SpecialRollingATL::onRollEnd);
    settling->setNid(column);
    settling->registerEvent(TimeLineEvent::TIME_LINE_STOP, this, onSettled);
    return motion;
}

void SpecialRollingATL::setResultIcon(const POST_SPIN_INFO_tag& info) {
    // Only the first result of a spin counts. A second one would no longer match the cells that
    // createStopATL has taken from m_result.
    if (m_state != ROLLING) return;
    m_result = info;
    markStopSounds(m_theme.freeSpin.start, GameDefine::ICON_SCATTER, &COLUMN_tag::scatterSound);
    markStopSounds(m_theme.bonus.start, GameDefine::ICON_BONUS, &COLUMN_tag::bonusSound);
    m_state = RESULT_RECEIVED;
}

// A grid without icons leaves the columns what their strips have.
void SpecialRollingATL::requestStopSpinWithResult() {
    // The near win and feature flags keep their defaults, so this way of stopping has no near win
    // and no trigger sound.
    POST_SPIN_INFO_tag info;
    for (int column = 0; column < m_layout.getColumn(); ++column) {
        for (int row = 0; row < m_layout.getRow(); ++row) {
            const auto& icon = *m_layout.getIconInfo(row, column);
            if (icon.iconId > 0)
                info.icons[column].push_back({icon.iconId, formatText("%02d", icon.iconId), icon.extra});
        }
    }
    setResultIcon(info);
}

void SpecialRollingATL::stopFrom(int firstColumn) {
    for (int column = firstColumn; column < getNumColumns(); ++column) {
        // Counted from firstColumn, not from the left edge. From column 0, column 2 gets 15 + 16 =
        // 31 icons in 2.1 s; when stopFrom resumes at column 3 after a near win, that column gets
        // 15 icons in 1.3 s.
        const int later = column - firstColumn;
        const ROLL_tag roll{.icons = Timing::ROLLER_STOP_TRANSITION_ICON_NUM + ICONS_A_LATER_COLUMN * later,
                            .duration = Timing::ROLLER_SCROOL_END_TIME +
                                        Timing::ROLLER_SCROOL_END_GRAP_TIME * static_cast<float>(later)};
        setMotion(column, createStopATL("ResultRollingATL", column, roll, &SpecialRollingATL::onNormalSettled));
    }
}

// The columns behind it keep moving until it rests.
void SpecialRollingATL::startNearWin(int column) {
    if (column >= getNumColumns()) return;
    stopQuickSpeedSfx();
    m_quickSpeedSfx = SoundMgr::getInstance()->playSfx(SoundConfig::SFX_PVE_ROLLER_QUICK_SPEED);
    const ROLL_tag roll{Timing::ROLLER_NEARWIN_FREESPIN_TRANSITION_ICON_NUM, 1,
                        Timing::ROLLER_NEARWIN_FREESPIN_SCROOL_END_TIME};
    auto* motion = createStopATL(m_theme.nearWinName, column, roll, &SpecialRollingATL::onNearWinSettled);
    motion->then(createStepATL("NearWinRollingResultATL::RemoveNearWinParticle", this,
                               [this, column] { removeNearWinOutLine(column); }));
    // The outline comes from a step inside the motion because setMotion removes the column's
    // outline before it begins the new motion. One made directly in this method would be gone at
    // once.
    motion->add(createStepATL("NearWinRollingResultATL::AddNearWinParticle", this,
                              [this, column] { addNearWinOutLine(column); }));
    setMotion(column, motion);
    for (int later = column + 1; later < getNumColumns(); ++later) {
        setMotion(later,
                  createStopATL(m_theme.nearWinName, later, {ICONS_BEHIND_NEAR_WIN, 1, TIME_BEHIND_NEAR_WIN}, nullptr));
    }
}

void SpecialRollingATL::requestStopSpin() {
    if (m_state != STOPPING || m_stopsImmediately) return;
    m_stopsImmediately = true;
    stopQuickSpeedSfx();
    const bool isQuick = m_preSpinInfo.quickSpin;
    for (int column = 0; column < getNumColumns(); ++column) {
        // A stopped column has only its settling left, and a new roll would carry it off its
        // result. Its earlier handler still runs, but sees m_stopsImmediately and starts nothing
        // further.
        if (m_columns[column].stopped) continue;
        // The gap grows with the column's own index, even if columns before it are skipped:
        // without quick spin, column 0 takes 0.1 s and column 2 takes 0.3 s.
        const ROLL_tag roll{.icons = isQuick ? Timing::ROLLER_QUICKSPIN_STOP_TRANSITION_ICON_NUM
                                             : Timing::ROLLER_IMMEDIATELY_STOP_TRANSITION_ICON_NUM,
                            .duration = (isQuick ? QUICK_STOP_TIME : IMMEDIATE_STOP_TIME) +
                                        IMMEDIATE_STOP_GAP * static_cast<float>(column)};
        setMotion(column,
                  createStopATL("ImmediatelyStopRollingATL", column, roll, &SpecialRollingATL::onImmediatelySettled));
    }
}

void SpecialRollingATL::onRollEnd(TimeLineEvent& event) {
    const int column = columnOf(event);
    m_columns[column].stopped = true;
    // Immediate stops end 0.1 s apart, so column 0 alone is heard.
    if (!m_stopsImmediately || column == 0) playRollerStopSFX(column);
}

void SpecialRollingATL::onNormalSettled(TimeLineEvent& event) {
    const int next = columnOf(event) + 1;
    onRested(next - 1);
    if (m_stopsImmediately) return;
    // The near win has to begin before the next column's roll ends. That holds because settling
    // takes 0.15 s and the columns are 0.4 s apart: column 1 rests at 1.85 s, column 2 would end
    // its roll at 2.1 s.
    if ((m_result.freeSpinNearWin && next == m_theme.freeSpin.end) ||
        (m_result.bonusNearWin && next == m_theme.bonus.end)) {
        startNearWin(next);
    }
}

void SpecialRollingATL::onNearWinSettled(TimeLineEvent& event) {
    onRested(columnOf(event));
    stopQuickSpeedSfx();
    if (m_result.winsFreeSpins || m_result.winsBonusGame) {
        SoundMgr::getInstance()->playSfx(SoundConfig::SFX_FREE_SPIN_TRIGGER);
    }
    // The remaining columns stop with onNormalSettled again, so a second feature that ends further
    // right can still get its near win.
    if (!m_stopsImmediately) stopFrom(columnOf(event) + 1);
}

void SpecialRollingATL::onImmediatelySettled(TimeLineEvent& event) { onRested(columnOf(event)); }

void SpecialRollingATL::onRested(int column) {
    // Set before the effects, and read by updateHighRateIconInfo: whichever comes last, the rest
    // or the high rate info, presents the column.
    m_columns[column].rests = true;
    highlightIcons(column);
    presentHighRateIcons(column);
}

// --- What is heard

void SpecialRollingATL::markStopSounds(int firstColumn, int iconId, bool COLUMN_tag::*sound) {
    // The run breaks at the first column without the icon: from 0, with icons in columns 0, 1 and
    // 3, only 0 and 1 are marked. A start of -1 means the theme lacks the feature, and nothing is
    // marked.
    for (int column = firstColumn; column >= 0 && column < getNumColumns(); ++column) {
        if (std::ranges::none_of(m_result.icons[column], [&](const auto& cell) { return cell.iconId == iconId; }))
            return;
        m_columns[column].*sound = true;
    }
}

void SpecialRollingATL::playRollerStopSFX(int column) {
    static constexpr const char* SCATTER_SOUNDS[] = {SoundConfig::SFX_SPIN_ROLLER_0_SCATTER_ICON,
                                                     SoundConfig::SFX_SPIN_ROLLER_1_SCATTER_ICON,
                                                     SoundConfig::SFX_SPIN_ROLLER_2_SCATTER_ICON};
    static constexpr const char* BONUS_SOUNDS[] = {SoundConfig::SFX_SPIN_ROLLER_2_BONUS_ICON,
                                                   SoundConfig::SFX_SPIN_ROLLER_3_BONUS_ICON,
                                                   SoundConfig::SFX_SPIN_ROLLER_4_BONUS_ICON};
    constexpr int MIDDLE = 2;  // the last with a scatter's sound, the first with a bonus icon's
    if (m_preSpinInfo.stopSounds == 0) return;
    const char* sound = SoundConfig::SFX_SPIN_END;
    // In column 2 both tables apply, and the scatter goes first. Bonus sounds are shifted by two,
    // so column 4 takes entry 2.
    if (m_columns[column].scatterSound && column <= MIDDLE) {
        sound = SCATTER_SOUNDS[column];
    } else if (m_columns[column].bonusSound && column >= MIDDLE) {
        sound = BONUS_SOUNDS[column - MIDDLE];
    }
    SoundMgr::getInstance()->playSfx(sound);
}

void SpecialRollingATL::stopQuickSpeedSfx() {
    // -1 stands for no sound playing, which lets every path call this without asking first.
    if (m_quickSpeedSfx >= 0) SoundMgr::getInstance()->stopSfx(m_quickSpeedSfx);
    m_quickSpeedSfx = -1;
}

// --- What is seen

void SpecialRollingATL::addNearWinOutLine(int column) {
    IWindow* host = column == m_theme.freeSpin.end ? m_result.freeSpinOutlineHost : m_result.bonusOutlineHost;
    m_columns[column].outline = OutlineParticle::create(host, m_theme.outlineFile, NEAR_WIN_OUTLINE_SPEED);
}

void SpecialRollingATL::removeNearWinOutLine(int column) {
    auto& outline = m_columns[column].outline;
    // Harmless to repeat: setMotion calls it for each new motion, whether or not there is an
    // outline.
    if (outline) outline->end();
    outline = nullptr;
}

void SpecialRollingATL::highlightIcons(int column) {
    if (!m_host || !m_columns[column].roller) return;
    for (IRollerIcon* icon : m_columns[column].roller->getRollerIconInfo()) {
        if (const char* tween = getHighlightOf(icon->getIconId())) {
            // Runs on the host instead of this time line, so the shine isn't one of the spin's own
            // parts.
            m_host->addSubTimeLine(new IconTintATL({icon, tween}, "IconTintATL"));
        }
    }
}

void SpecialRollingATL::updateHighRateIconInfo(const HIGH_RATE_ICON_INFO_tag& info) {
    if (m_hasEnded) return;
    m_highRate = info;
    size_t columns = 0;
    for (const auto& line : info.winIconLines) {
        if (isHighRateIcon(IconLayout::getFirstNonWildIconId(line))) columns = std::max(columns, line.size());
    }
    // Capped by the shortest of the three, since the column indexes lightPositions too. A winning
    // line of 5 with only 3 light positions gives 3 columns.
    m_highRateColumns = static_cast<int>(std::min({columns, m_columns.size(), info.lightPositions.size()}));
    for (int column = 0; column < getNumColumns(); ++column) {
        if (m_columns[column].rests) presentHighRateIcons(column);
    }
}

// Only now that the column rests: a near win or the stop button may have changed its time.
void SpecialRollingATL::presentHighRateIcons(int column) {
    // Until the info arrives the count is 0, so a column that rests early passes through here
    // without effect and is presented later.
    if (column >= m_highRateColumns) return;
    HighRateIconATL::INFO_tag light{{}, m_highRate.outlineLayer, m_highRate.lightPositions[column], m_highRate.reel};
    for (int row = 0; row < m_highRate.layout.getRow(); ++row) {
        const auto* icon = m_highRate.layout.getIconInfo(row, column);
        if (icon && isHighRateIcon(icon->iconId) && IconLayout::isInWinIconLine(m_highRate.winIconLines, row, column)) {
            light.cells.push_back({icon->iconId, icon->extra, row, column});
        }
    }
    addSubTimeLine(HighRateIconATL::createATL(light, "HighRateIconATL"), nullptr, 0, true);
    addSubTimeLine(new ShakeWndATL(
        {m_highRate.gameRoom, SHAKE_FRAMES, SHAKE_AMPLITUDE, SHAKE_AMPLITUDE, m_highRate.roomPosition, true},
        "ShakeWndATL"));
    // Tied to the last presented column, so the delay is added once and not for each column.
    if (column == m_highRateColumns - 1) addSubTimeLine(new TimeLine(m_theme.delayName), nullptr, HIGH_RATE_DELAY);
}
