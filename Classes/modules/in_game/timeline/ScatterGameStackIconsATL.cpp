/*
 * Two time lines that work on the icons floating over the reels, which lie in one flat list, row
 * by row. The first puts new icons in place, fades a mask in, lets the new icons sweep for two
 * seconds and fades the mask out, each step waiting for the one before. The second lets given
 * cells sweep and never ends by itself, as its update always asks for more; it stops the sweep
 * when it is stopped or aborted.
 */
#include "modules/in_game/timeline/ScatterGameStackIconsATL.h"

#include <algorithm>

#include "modules/in_game/reels/Reel.h"
#include "timeline/ProxyTimeLine.h"

namespace {
constexpr float FADE_TIME = 0.3f;
constexpr float SWEEP_TIME = 2;

RollIcon* findIcon(const std::vector<RollIcon*>& icons, const HandlerScatterGame::CELL_INFO_tag& cell) {
    // Row and column are checked one by one, because a column that is too large would otherwise
    // land in the next row. With 5 columns, row 1 and column 2 give index 7.
    if (cell.row < 0 || cell.row >= GameDefine::ROWS || cell.column < 0 || cell.column >= GameDefine::COLUMNS) {
        return nullptr;
    }
    const size_t index = cell.row * GameDefine::COLUMNS + cell.column;
    return index < icons.size() ? icons[index] : nullptr;
}
}  // namespace

ScatterGameStackIconsATL::ScatterGameStackIconsATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info) {
    using Self = ScatterGameStackIconsATL;
    auto* addIcons = new ProxyTimeLine("ScatterGameStackIconsATL::AddIconsATL", this, &Self::onAddIcons);
    // The update steps return true as long as they want to go on, so these fades need no duration
    // of their own.
    auto* fadeIn = new ProxyTimeLine("ScatterGameStackIconsATL:MaskFadeInATL", this, &Self::onFadeInStart, false, 0,
                                     &Self::onFadeIn);
    auto* sweep = new ProxyTimeLine("ScatterGameStackIconsATL:SweepIcons", this, &Self::onSweepStart, true, SWEEP_TIME,
                                    nullptr, &Self::onSweepStop, &Self::onSweepStop);
    auto* fadeOut = new ProxyTimeLine("ScatterGameStackIconsATL:MaskFadeOutATL", this, nullptr, false, 0,
                                      &Self::onFadeOut, &Self::onHideMask, &Self::onHideMask);
    addSubTimeLine(addIcons);
    addSubTimeLine(fadeIn, addIcons);
    addSubTimeLine(sweep, fadeIn);
    addSubTimeLine(fadeOut, sweep);
}

// The fade out hides the mask in its own handlers, which is no help if the abort comes while an
// earlier step is running.
void ScatterGameStackIconsATL::onAbort() { hideMask(); }

void ScatterGameStackIconsATL::onAddIcons(TimeLineEvent& /*event*/) {
    for (const auto& cell : m_info.spin.specialCells) {
        auto* icon = findIcon(m_info.floatingIcons, cell);
        if (!icon) continue;
        icon->setIcon(m_info.themeId, cell.icon.iconId);
        icon->setVisible(true);
        // Only icons that were found get in here, and the sweep below touches no others.
        m_newIcons.push_back(icon);
    }
    if (m_info.reelMask) m_info.reelMask->setVisible(true);
    if (!m_info.reel) return;
    IconLayout layout;
    // Reads the layout as one block from its first cell, so its rows must lie in memory one behind
    // the other.
    layout.setIcons({&m_info.spin.layout[0][0], GameDefine::ROWS * GameDefine::COLUMNS});
    m_info.reel->setIconLayout(layout);
}

void ScatterGameStackIconsATL::onFadeInStart(TimeLineEvent& /*event*/) {
    if (!m_info.subFloatMask) return;
    m_info.subFloatMask->setBgStyle(m_info.maskStyle);
    m_info.subFloatMask->setVisible(true);
    // A change of zero just applies the present alpha, so the mask doesn't flash up at an older
    // one before the first update.
    fade(0);
}

bool ScatterGameStackIconsATL::fade(float change) {
    // The sign of the change gives the direction. At 0.15 seconds a step, a fade in goes from 0 to
    // 0.5 and goes on, then reaches 1 and returns false. The alpha is counted even without a mask,
    // so the steps take equally long.
    m_maskAlpha = std::clamp(m_maskAlpha + change / FADE_TIME, 0.0f, 1.0f);
    if (m_info.subFloatMask) m_info.subFloatMask->setAlpha(m_maskAlpha);
    return change > 0 ? m_maskAlpha < 1 : m_maskAlpha > 0;
}

void ScatterGameStackIconsATL::hideMask() {
    if (m_info.subFloatMask) m_info.subFloatMask->setVisible(false);
}

void ScatterGameStackIconsATL::onSweepStart(TimeLineEvent& /*event*/) {
    for (auto* icon : m_newIcons) icon->playSweepAnimation(true);
}

void ScatterGameStackIconsATL::onSweepStop(TimeLineEvent& /*event*/) {
    for (auto* icon : m_newIcons) icon->playSweepAnimation(false);
}

ScatterGameSweepIconATL::ScatterGameSweepIconATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info) {}

void ScatterGameSweepIconATL::onStart() {
    for (const auto& cell : m_info.cells) {
        if (auto* icon = findIcon(m_info.floatingIcons, cell)) icon->playSweepAnimation(true);
    }
}

void ScatterGameSweepIconATL::stopSweep() {
    // Stops all floating icons, not just those of the given cells.
    for (auto* icon : m_info.floatingIcons) icon->playSweepAnimation(false);
}
