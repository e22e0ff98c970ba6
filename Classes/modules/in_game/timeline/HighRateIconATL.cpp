/*
 * Marks winning high-paying icons with light, sparks and sound, and shakes windows.
 * HighRateIconATL adds two proxy timelines of equal length in its constructor, one for the light
 * and its sound, one for the frames; their callbacks create the particles at the start and remove
 * them on stop or abort. createIconFrame turns one cell into sparks and also works by itself.
 * ShakeWndATL stands apart and counts frames, not seconds.
 */
#include "modules/in_game/timeline/HighRateIconATL.h"

#include <cstdlib>

#include "modules/in_game/reels/Reel.h"
#include "modules/sound/SoundMgr.h"
#include "timeline/ProxyTimeLine.h"
#include "ui/CoordinateUtil.h"

namespace {

constexpr float DURATION = 3.0f;
constexpr float SPARK_SPEED = 400.0f;
constexpr int SPARK_ROUNDS = 2;

// lrand48 gives 0 to 2^31 - 1 and the divisor is 2^30, so 2^29, for example, becomes -0.5.
float randomDeflection() { return static_cast<float>(lrand48() / 1073741824.0 - 1); }  // from -1 to 1

}  // namespace

std::vector<engine::RefPtr<LineParticle>> createIconFrame(Reel& reel, int row, int column, IWindow* layer,
                                                          float lifetime) {
    Point center;
    // A cell without a position on the screen gets no frame, and the caller an empty list.
    if (!reel.getIconCenterScreenPos(row, column, center)) return {};
    center = CoordinateUtil::uiPosition2ScenePosition(center);
    const float half = reel.getIconSize().width / 2;
    // In scene coordinates y grows upwards, so the top is at +half. Only the width counts, which
    // makes the frame square: around (200, 300) with a width of 100, the top left is (150, 350).
    const Point topLeft = center + Point{-half, half}, topRight = center + Point{half, half};
    const Point bottomLeft = center + Point{-half, -half}, bottomRight = center + Point{half, -half};
    std::vector<engine::RefPtr<LineParticle>> sparks;
    // Both ways run clockwise but start at opposite corners, so the sparks stay half a round
    // apart. Each repeats its first corner to close the loop for the next round.
    for (const auto& way : {std::vector{topLeft, topRight, bottomRight, bottomLeft, topLeft},
                            std::vector{bottomRight, bottomLeft, topLeft, topRight, bottomRight}}) {
        auto spark =
            LineParticle::create("particles/line_frame.plist", way, SPARK_SPEED, SPARK_ROUNDS, layer, lifetime);
        if (spark) sparks.push_back(spark);
    }
    return sparks;
}

HighRateIconATL* HighRateIconATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.outlineLayer ? new HighRateIconATL(info, name) : nullptr;
}

HighRateIconATL::HighRateIconATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info), m_outlineLayer(info.outlineLayer) {
    auto* light = new ProxyTimeLine("HighRateIconATL:LightATL", this, &HighRateIconATL::onLightStart, true, DURATION);
    light->setOnStop(&HighRateIconATL::onLightStop);
    // The light needs its own abort handler because of the sound; the frames end the same way in
    // both cases.
    light->setOnAbort(&HighRateIconATL::onLightAbort);
    addSubTimeLine(light);
    auto* frames =
        new ProxyTimeLine("HighRateIconATL:IconOutlineATL", this, &HighRateIconATL::onFramesStart, true, DURATION);
    frames->setOnStop(&HighRateIconATL::onFramesStop);
    frames->setOnAbort(&HighRateIconATL::onFramesStop);
    addSubTimeLine(frames);
}

void HighRateIconATL::onLightStart(TimeLineEvent& /*event*/) {
    m_light = MovieClipParticle::create("movie_clips/win_sfx_1.xml");
    // The layer may have gone since construction. The sound plays even without a light.
    if (m_light && m_outlineLayer) {
        m_light->setBlendFunc(BLEND_ADDITIVE);
        m_light->setPosition(m_info.lightPosition);
        m_light->setScale(GameDefine::getScale());
        m_light->play(0, true);
        m_light->bindToWindow(m_outlineLayer.get(), EFFECT_IN_FRONT | IWindow::NODE_LAYER_LISTEN_UPDATE);
    }
    m_sfx = SoundMgr::getInstance()->playSfx(SoundConfig::SFX_HIGH_RATE_LIGHT);
}

void HighRateIconATL::onLightStop(TimeLineEvent& /*event*/) {
    if (m_light) m_light->end();
    m_light = nullptr;
}

void HighRateIconATL::onLightAbort(TimeLineEvent& event) {
    onLightStop(event);
    // Just an abort cuts the sound; after a normal stop it may play out.
    if (m_sfx >= 0) SoundMgr::getInstance()->stopSfx(m_sfx);
    m_sfx = -1;
}

void HighRateIconATL::onFramesStart(TimeLineEvent& /*event*/) {
    if (!m_outlineLayer || !m_info.reel) return;
    for (const auto& cell : m_info.cells) {
        const auto frame = createIconFrame(*m_info.reel, cell.row, cell.column, m_outlineLayer.get());
        m_sparks.insert(m_sparks.end(), frame.begin(), frame.end());
    }
}

void HighRateIconATL::onFramesStop(TimeLineEvent& /*event*/) {
    // The list is emptied before the sparks are cleared, so a second call finds none.
    for (const auto& spark : std::exchange(m_sparks, {})) spark->clear();
}

// --- The shake

ShakeWndATL* ShakeWndATL::createATL(const INFO_tag& info, const std::string& name) {
    return new ShakeWndATL(info, name);
}

ShakeWndATL::ShakeWndATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info), m_window(info.window) {}

bool ShakeWndATL::onInternalUpdate(float /*dt*/) {
    // With no frames to shake, it ends before the window is moved.
    if (m_frame >= m_info.frames) return false;
    const Point deflection{randomDeflection() * m_info.amplitudeX, randomDeflection() * m_info.amplitudeY};
    // Each deflection starts from the rest position, not from the last one, so the window cannot
    // drift away.
    if (m_window) m_window->setPosition(m_info.restPosition + deflection);
    // With 3 frames, the third call still moves the window and then ends the shake.
    return ++m_frame < m_info.frames;
}

void ShakeWndATL::rest() {
    // Without resetPosition the window stays where the last deflection put it.
    if (m_info.resetPosition && m_window) m_window->setPosition(m_info.restPosition);
}
