/*
 * Shows the winning lines in an endless round. The constructor adds a single timed step that is
 * run again on each loop, and onRepeat moves m_current on to the next line in between. The start
 * of the step draws the line, frames its cells and sets the reel's icons moving; its stop or abort
 * takes all that down through clear().
 */
#include "modules/in_game/timeline/PostWinATL.h"

#include <algorithm>
#include <utility>

#include "modules/in_game/reels/Reel.h"
#include "modules/in_game/timeline/HighRateIconATL.h"
#include "modules/in_game/timeline/WinLineATL.h"
#include "modules/sound/SoundMgr.h"
#include "timeline/ProxyTimeLine.h"

namespace {

constexpr float SINGLE_LINE_TIME = 2.5f;
constexpr float FRAME_TIME = 2;

}  // namespace

PostWinATL* PostWinATL::createPostWinATL(const INFO_tag& info, const std::string& name) {
    // All three are needed later: an empty list would make onRepeat divide by zero, and clear()
    // uses the reel without a test.
    return info.winIconLines.empty() || info.winLines.empty() || !info.reel ? nullptr : new PostWinATL(info, name);
}

PostWinATL::PostWinATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info), m_outlineLayer(info.outlineLayer) {
    setTotalLoop(-1);
    addSubTimeLine(new ProxyTimeLine("PostWinATL:EffectsATL", this, &PostWinATL::onLineStart, true, SINGLE_LINE_TIME,
                                     nullptr, &PostWinATL::onLineStop, &PostWinATL::onLineAbort));
}

void PostWinATL::onRepeat() {
    m_isFirst = false;
    // Both lists are read at the same index, so the shorter one sets the round. With 3 line
    // indexes and 4 icon lines it goes 0, 1, 2, 0.
    m_current = (m_current + 1) % std::min(m_info.winLines.size(), m_info.winIconLines.size());
}

void PostWinATL::onLineStart(TimeLineEvent& /*event*/) {
    const auto& cells = m_info.winIconLines[m_current];
    Reel& reel = *m_info.reel;
    // The flag falls at the first repeat, so only the very first line gets the sound of its icon,
    // not the whole first round.
    if (m_isFirst) playLineSound(cells);
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_SCAN_LINE);
    if (m_outlineLayer) {
        m_linker = WinLineATL::getLineLinker(m_info.winLines[m_current], m_info.maxLines, m_outlineLayer.get());
        m_linker->setVisible(true);
        m_linker->blendIn();
        m_linker->playParticle();
    }
    for (const auto& cell : cells) {
        if (m_outlineLayer && cell.iconId != m_info.plainIconId) {
            const auto frame = createIconFrame(reel, cell.row, cell.column, m_outlineLayer.get(), FRAME_TIME);
            m_frames.insert(m_frames.end(), frame.begin(), frame.end());
        }
        // The order matters: wilds are taken out first, then ids below the first high icon count
        // as low and the rest below the wild as high. Ids above the wild get no animation.
        if (cell.iconId == GameDefine::ICON_WILD) {
            reel.playWildIconAnimation(cell.row, cell.column);
        } else if (cell.iconId < GameDefine::FIRST_HIGH_ICON) {
            reel.playLowWinIconAnimation(cell.row, cell.column);
        } else if (cell.iconId < GameDefine::ICON_WILD) {
            reel.playHighWinIconAnimation(cell.row, cell.column);
        }
    }
}

void PostWinATL::playLineSound(const IconLayout::IconDetails& cells) {
    const int icon = IconLayout::getFirstNonWildIconId(cells);
    if (icon == GameDefine::ICON_WILD) return;
    const std::string sound = SoundMgr::getHighrateSfx(icon);
    if (sound != SoundConfig::SFX_NULL) m_sound = SoundMgr::getInstance()->playSfx(sound);
}

void PostWinATL::onLineStop(TimeLineEvent& /*event*/) {
    clear();
    if (m_sound >= 0) SoundMgr::getInstance()->stopSfx(m_sound);
    m_sound = -1;
}

void PostWinATL::clear() {
    for (const auto& spark : std::exchange(m_frames, {})) spark->clear();
    // A linker that hangs on another layer by now is only let go, not ended.
    if (m_linker && m_linker->getHost() == m_outlineLayer.get()) m_linker->end();
    m_linker = nullptr;
    m_info.reel->stopLowWinIconAnimation();
    m_info.reel->stopHighWinIconAnimation();
    m_info.reel->stopWildIconAnimation();
}
