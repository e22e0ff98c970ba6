/*
 * Shows or hides the ribbons of winning pay lines, and runs sparks around the reels.
 * WinLineATL::createATL makes one child per line, and each child drives its ribbon through a proxy
 * timeline: onLinkerStart shows or hides it, removeLine lets it go. Ribbons are shared by line
 * index through a static map, so several timelines may work on the same one over time.
 */
#include "modules/in_game/timeline/WinLineATL.h"

#include <map>

#include "modules/in_game/GameDefine.h"
#include "modules/sound/SoundMgr.h"
#include "timeline/ProxyTimeLine.h"
#include "utils/Localization.h"

namespace {

constexpr float LINE_TIME = 2.5f;
constexpr float OUTLINE_TIME = 2;
constexpr float OUTLINE_SPEED = 1400;

}  // namespace

TimeLine* WinLineATL::createATL(const INFO_tag& info, const std::string& name) {
    if (info.lines.empty()) return nullptr;
    auto* all = new TimeLine(name);
    INFO_tag single = info;
    for (const int line : info.lines) {
        single.line = line;
        all->addSubTimeLine(new WinLineATL(single, formatText("line %d", line)));
        single.playSound = false;
    }
    return all;
}

WinLineATL::WinLineATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info), m_outlineLayer(info.outlineLayer) {
    addSubTimeLine(new ProxyTimeLine("winlineatl: linker ", this, &WinLineATL::onLinkerStart, info.show, LINE_TIME,
                                     nullptr, &WinLineATL::onLinkerStop, &WinLineATL::onLinkerStop));
}

LineLinkerParticle* WinLineATL::getLineLinker(int line, int maxLines, IWindow* outlineLayer) {
    // They outlive the engine: nothing is drawn or freed when the process ends.
    static auto& m_mLineLinker = *new std::map<int, engine::RefPtr<LineLinkerParticle>>;
    const float scale = GameDefine::getScale();
    auto& linker = m_mLineLinker[line];
    // A known ribbon is moved to the new layer and set up afresh. A new one stays hidden until
    // onLinkerStart shows it.
    if (linker) {
        linker->moveTo(outlineLayer);
        linker->reset(line, maxLines, scale);
    } else {
        linker = LineLinkerParticle::create(outlineLayer, line, maxLines, scale);
        linker->setVisible(false);
    }
    return linker.get();
}

void WinLineATL::onLinkerStart(TimeLineEvent& /*event*/) {
    // Without a layer m_linker stays null, which removeLine allows for.
    if (!m_outlineLayer) return;
    m_linker = getLineLinker(m_info.line, m_info.maxLines, m_outlineLayer.get());
    if (!m_info.show) {
        m_linker->hideParticle();
        m_linker->stopParticle();
        m_linker->blendOut();
        return;
    }
    m_linker->setVisible(true);
    m_linker->blendIn();
    m_info.playParticle ? m_linker->playParticle() : m_linker->hideParticle();
    if (m_info.playSound) SoundMgr::getInstance()->playSfx(SoundConfig::SFX_NORMAL_WIN);
}

// Another timeline may have taken the ribbon to its own layer by now.
void WinLineATL::removeLine() {
    if (m_linker && m_info.removeAtEnd && m_linker->getHost() == m_outlineLayer.get()) {
        m_linker->blendOut();
        m_linker->end();
    }
    // Dropped so that a second call, such as onStop after onLinkerStop, finds nothing left to end.
    m_linker = nullptr;
}

// --- The outline

OutlineATL* OutlineATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.enabled ? new OutlineATL(info, name) : nullptr;
}

OutlineATL::OutlineATL(const INFO_tag& info, const std::string& name)
    : OutLineATL({info.outlineLayer, "particles/outline.plist", OUTLINE_SPEED, OUTLINE_TIME}, name),
      m_playSound(info.playSound) {}

void OutlineATL::show() {
    if (m_playSound) SoundMgr::getInstance()->playSfx(SoundConfig::SFX_OUTLINE_SCAN);
    OutLineATL::show();
}
