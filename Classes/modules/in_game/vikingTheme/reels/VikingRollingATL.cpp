/*
 * Drives each column through wind-up, endless roll and stop, with one timeline per column that is
 * replaced when the column changes its state. The result arrives through setResultIcon, and the
 * next update turns it into stops. Each stop overshoots, reports its arrival, then settles back
 * and lets the wilds of that column throw their coins. In a near win the last column keeps rolling
 * until the one before it has settled. An immediate stop replaces the stops of the columns that
 * have not arrived yet.
 */
#include "modules/in_game/vikingTheme/reels/VikingRollingATL.h"

#include <algorithm>

#include "modules/in_game/timeline/FlyCoinsATL.h"
#include "modules/in_game/vikingTheme/reels/PanelVikingRoller.h"
#include "modules/in_game/vikingTheme/reels/VikingReel.h"
#include "modules/in_game/vikingTheme/ui/VikingTreasureChests.h"
#include "modules/sound/SoundMgr.h"

namespace {

constexpr float ROLLING_SPEED = 1920;
constexpr float BOUNCE = PanelVikingRoller::ROLING_BACK_OFFSET;
constexpr float BOUNCE_TIME = VikingGameDefine::ROLLER_BACKROLLING_TIME;
constexpr int MORE_ICONS_A_COLUMN = 5;

Watched<SpecificUniformRollerATL>* createRoll(PanelVikingRoller* column, int index, float from, float to, float time) {
    auto* roll = new Watched<SpecificUniformRollerATL>(column, {from, to, time, index}, "SpecificUniformRollerATL");
    // The column index serves as the id of the roll too.
    roll->setNid(index);
    return roll;
}

}  // namespace

VikingRollingATL::VikingRollingATL(const PRE_SPIN_INFO_tag& preSpin, const std::vector<IRoller*>& columns,
                                   const std::string& name)
    : TimeLine(name), m_preSpin(preSpin) {
    setFlag(FLAG_RELEASE_ENDED, true);
    for (int i = 0; i < COLUMNS; ++i) {
        m_columns[i] = getVikingColumn(columns, i);
        if (m_columns[i]) startColumn(i);
    }
}

void VikingRollingATL::startColumn(int index) {
    auto* column = m_columns[index];
    if (index < std::ssize(m_preSpin.replaceIcons)) column->updateIcons(m_preSpin.replaceIcons[index]);
    const float offset = column->getIconsOffset();
    auto* group = new TimeLine("StartSpinRollingATL");
    // The column first moves back by BOUNCE. The endless roll starts from exactly that offset,
    // otherwise the icons would jump.
    auto* windUp = addAfter(group, nullptr, createRoll(column, index, offset, offset - BOUNCE, BOUNCE_TIME));
    addAfter(group, windUp, new UniformRollerATL(column, {ROLLING_SPEED, offset - BOUNCE}, "UniformRollerATL"));
    replaceColumnATL(index, group);
    group->begin();
}

void VikingRollingATL::replaceColumnATL(int index, TimeLine* timeLine) {
    // The old timeline goes first, so that a roll and a stop never move the same column together.
    removeSubTimeLine(m_columnATLs[index].get());
    m_columnATLs[index] = addAfter(this, nullptr, timeLine);
}

void VikingRollingATL::setResultIcon(const POST_SPIN_INFO_tag& postSpin) {
    // Only the first result of a spin counts. Once the phase has moved on, later calls change
    // nothing.
    if (m_phase != PHASE_ROLLING) return;
    m_postSpin = postSpin;
    // Counts from the left and ends at the first column without a bonus icon: bonuses in columns
    // 0, 1 and 3 give 2. A column without a result has an empty list and ends the chain too.
    while (m_bonusChain < COLUMNS && std::ranges::count(getResult(m_bonusChain), VikingGameDefine::ICON_BN) > 0) {
        ++m_bonusChain;
    }
    // The last column waits for the one before it.
    if (!m_columns[LAST_COLUMN - 1] || !m_columns[LAST_COLUMN]) m_postSpin.isNearWin = false;
    m_phase = PHASE_RESULT;
}

const VikingGameDefine::IconCodes& VikingRollingATL::getResult(int index) const {
    // Static, because the caller gets a reference that must outlive this call.
    static const VikingGameDefine::IconCodes none;
    const auto found = m_postSpin.icons.find(index);
    return found == m_postSpin.icons.end() ? none : found->second;
}

bool VikingRollingATL::onPostUpdate(float /*dt*/) {
    if (m_phase != PHASE_RESULT) return false;
    // Changed before the stops are made, so they are added once and not on every update.
    m_phase = PHASE_STOPPING;
    // In a near win the last column gets no stop here; column 3 starts it when it has settled.
    for (int i = 0; i < (m_postSpin.isNearWin ? LAST_COLUMN : COLUMNS); ++i) {
        if (m_columns[i]) stopColumn(i);
    }
    return false;
}

// --- Stopping

VikingRollingATL::Stop VikingRollingATL::addStop(int index, const std::string& name, int icons, float turns,
                                                 float duration) {
    auto* column = m_columns[index];
    const int stripIndex = column->getShowTargetIconIndex(icons);
    const float target = column->getTargetIconOffset(stripIndex, turns);
    // The result goes into the strip at the place where the column will come to rest, so the index
    // must be worked out first.
    column->setResultIcon(stripIndex, getResult(index));

    Stop stop{new TimeLine(name), nullptr, nullptr};
    // Starts at the present offset, so the endless roll passes into the stop without a jump, and
    // runs BOUNCE beyond the target. The second roll brings it back to the exact target.
    stop.arrival =
        addAfter(stop.group, nullptr, createRoll(column, index, column->getIconsOffset(), target + BOUNCE, duration));
    stop.rest = addAfter(stop.group, stop.arrival, createRoll(column, index, target + BOUNCE, target, BOUNCE_TIME));
    replaceColumnATL(index, stop.group);
    return stop;
}

void VikingRollingATL::stopColumn(int index) {
    using Define = VikingGameDefine;
    // Each column travels 5 icons further than the one to its left and takes one gap time longer.
    // Column 2 thus has 10 extra icons and two extra gaps, which makes the columns stop from left
    // to right.
    const Stop stop =
        addStop(index, "ResultRollingATL", Define::ROLLER_STOP_TRANSITION_ICON_NUM + MORE_ICONS_A_COLUMN * index, 0,
                Define::ROLLER_SCROOL_END_TIME + static_cast<float>(index) * Define::ROLLER_SCROOL_END_GRAP_TIME);
    stop.arrival->whenStopped = [this, index] { onArrival(index); };
    stop.rest->whenStopped = [this, index] {
        // Column 3 may have arrived, but not settled, when an immediate stop comes. Its old
        // timeline then goes on to this point, and the last column already has a new stop that
        // must not be replaced by the slow one.
        if (m_postSpin.isNearWin && index == LAST_COLUMN - 1 && !m_isImmediate) stopNearWinColumn();
        flyWildCoins(index);
    };
}

void VikingRollingATL::stopNearWinColumn() {
    constexpr float OUTLINE_SPEED = 400;
    m_nearWinSound = SoundMgr::getInstance()->playSfx(SoundConfig::SFX_PVE_ROLLER_QUICK_SPEED);
    // One full turn more than the ordinary stop, which asks for none.
    const Stop stop =
        addStop(LAST_COLUMN, "nearWinRollingResultATL", VikingGameDefine::ROLLER_NEARWIN_FREESPIN_TRANSITION_ICON_NUM,
                1, VikingGameDefine::ROLLER_NEARWIN_FREESPIN_SCROOL_END_TIME);
    // Without a predecessor in the group, this step goes along with the roll, while the step that
    // removes the outline waits for the column to settle.
    addAfter(stop.group, nullptr, createStep("NearWinRollingResultATL::AddNearWinParticle", [this] {
                 removeNearWinOutline();
                 m_nearWinOutline =
                     OutlineParticle::create(m_postSpin.nearWinNode, "theme43/particles/event_01.plist", OUTLINE_SPEED);
             }));
    stop.arrival->whenStopped = [this] { onArrival(LAST_COLUMN); };
    stop.rest->whenStopped = [this] {
        flyWildCoins(LAST_COLUMN);
        stopNearWinSound();
        if (m_postSpin.areFreeSpinsWon) SoundMgr::getInstance()->playSfx(SoundConfig::SFX_FREE_SPIN_TRIGGER);
    };
    addAfter(stop.group, stop.rest,
             createStep("NearWinRollingResultATL::RemoveNearWinParticle", [this] { removeNearWinOutline(); }));
}

bool VikingRollingATL::addImmediatelyStopRollingATL() {
    constexpr float TIME_A_COLUMN = 0.1f;
    // Refused while the columns have no stops yet, which includes the time between setResultIcon
    // and the next update, and refused a second time.
    if (m_phase != PHASE_STOPPING || m_isImmediate) return false;
    m_isImmediate = true;
    // The steps that would end the near win belong to the timeline that is replaced below, so its
    // sound and outline must end here. If the last column has arrived, its timeline stays and does
    // this itself.
    if (!m_hasArrived[LAST_COLUMN]) endNearWin();
    for (int i = 0; i < COLUMNS; ++i) {
        if (!m_columns[i] || m_hasArrived[i]) continue;
        // The times run from 0.1 seconds for column 0 to 0.5 for column 4, so the order from left
        // to right is kept.
        const Stop stop =
            addStop(i, "ImmediatelyStopRollingATL", VikingGameDefine::ROLLER_IMMEDIATELY_STOP_TRANSITION_ICON_NUM, 0,
                    TIME_A_COLUMN * static_cast<float>(i + 1));
        stop.arrival->whenStopped = [this, i] {
            m_hasArrived[i] = true;
            // One sound stands for all columns, as they stop within half a second. If column 0 had
            // arrived earlier, it has made its sound already.
            if (i == 0) playStopSound(i);
        };
        stop.rest->whenStopped = [this, i] { flyWildCoins(i); };
    }
    return true;
}

void VikingRollingATL::onArrival(int index) {
    m_hasArrived[index] = true;
    if (!m_isImmediate) playStopSound(index);
}

void VikingRollingATL::playStopSound(int index) const {
    static constexpr const char* BONUS_SOUNDS[COLUMNS] = {
        SoundConfig::SFX_SPIN_ROLLER_0_BONUS_ICON, SoundConfig::SFX_SPIN_ROLLER_1_BONUS_ICON,
        SoundConfig::SFX_SPIN_ROLLER_2_BONUS_ICON, SoundConfig::SFX_SPIN_ROLLER_3_BONUS_ICON,
        SoundConfig::SFX_SPIN_ROLLER_4_BONUS_ICON};
    // With a chain of 2, columns 0 and 1 play their own bonus sounds and the others the plain one,
    // even if they hold a bonus icon.
    SoundMgr::getInstance()->playSfx(index < m_bonusChain ? BONUS_SOUNDS[index] : SoundConfig::SFX_SPIN_END);
}

void VikingRollingATL::endNearWin() {
    stopNearWinSound();
    removeNearWinOutline();
}

void VikingRollingATL::stopNearWinSound() {
    if (m_nearWinSound >= 0) SoundMgr::getInstance()->stopSfx(m_nearWinSound);
    // -1 means that no sound is held. Settling, immediate stop and abort all come here, and a
    // repeated call must not stop a sound again.
    m_nearWinSound = -1;
}

void VikingRollingATL::removeNearWinOutline() {
    if (m_nearWinOutline) m_nearWinOutline->end();
    m_nearWinOutline = nullptr;
}

// --- The wilds' coins

void VikingRollingATL::flyWildCoins(int index) {
    if (m_preSpin.freeSpin || !m_postSpin.chests || !m_postSpin.particleLayer) return;
    const auto& codes = getResult(index);
    // The last icon of a roller lies outside the visible rows, so a wild there throws no coins.
    const int rows = std::min(static_cast<int>(codes.size()), VikingGameDefine::ROLLER_ICON_NUM[index] - 1);
    for (int row = 0; row < rows; ++row) {
        if (codes[row] != VikingGameDefine::ICON_WD) continue;
        m_haveCoinsFlown = true;
        flyCoinsFrom(m_columns[index]->getIconScreenCenterPosition(row));
    }
    // The flag gathers the wilds of all columns so far, so a wild in column 1 still updates the
    // chests when the last column settles, and several wilds update them only once.
    if (m_haveCoinsFlown && index == LAST_COLUMN) m_postSpin.chests->updateView(m_postSpin.betIndex + 1);
}

void VikingRollingATL::flyCoinsFrom(const Point& icon) {
    constexpr int COINS = 20;
    constexpr float AFTER_LIGHT = 0.4f;
    // The clip is placed from the centre of the layer with y reversed: an icon at (500, 300) and a
    // centre at (400, 360) give (100, -60), which becomes the offset (100, 60).
    const Point fromCenter = icon - m_postSpin.particleLayer->getScreenPositionCenter();
    auto* light = createClipATL("BlowUplightATL", {.file = "theme43/movie_clips/coinfly.xml",
                                                   .window = m_postSpin.particleLayer,
                                                   .offset = {fromCenter.x, -fromCenter.y},
                                                   .scale = 1.2f,
                                                   .additive = true});
    addAfter(this, nullptr, light)->begin();

    const CoinsParticleATL::INFO_tag coins{.enabled = true,
                                           .from = icon,
                                           .to = m_postSpin.chests->getScreenCenterPosition(),
                                           .layer = m_postSpin.particleLayer,
                                           .coins = m_postSpin.betIndex + 1,
                                           .visible = true,
                                           .count = COINS};
    auto* flight = CoinsParticleATL::createATL(coins, "VikingRollingATL::WDIconParticleATL");
    flight->registerEvent(TimeLineEvent::TIME_LINE_STOP, this, &VikingRollingATL::onCoinsLanded);
    // The coins leave 0.4 seconds after the flash of light has been started.
    addSubTimeLine(flight, nullptr, AFTER_LIGHT);
}

// Runs once for each flight, so two wilds give two sounds and two lights.
void VikingRollingATL::onCoinsLanded() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_FORK_KNOX_WIN_JACKPOT);
    addSubTimeLine(m_postSpin.chests->createChestsGoldLight());
}
