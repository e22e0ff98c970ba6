/*
 * Makes an icon swell and settle back when hint is called. An accepted hint sets the pulse to its
 * peak and registers for updates; these lower the pulse, derive scale and alpha from it, and
 * unregister once it is down to 1. Only the drawing grows, the window keeps its size.
 */
#include "modules/top_bar/PictureCoin.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "modules/sound/SoundMgr.h"
#include "ui/PieceInfo.h"
#include "ui/registerWindow.h"
#include "ui/TweenUtil.h"
#include "ui/UiSystem.h"

static const bool registered = registerWindow<PictureCoin, PictureParser>("PictureCoin");

namespace {

constexpr float LARGEST = 1.5f;
constexpr float FLASH_ABOVE = 1.45f;
constexpr int64_t SHORTEST_PAUSE = 100'000;

}  // namespace

void PictureCoin::hint() {
    const int64_t now = engine::Clock::nowMicroseconds();
    // Hints within a tenth of a second of the last are dropped, unless the clock has gone
    // backwards.
    if (now - m_lastHint <= SHORTEST_PAUSE && now >= m_lastHint) return;
    m_lastHint = now;
    m_pulse = LARGEST;
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PictureCoin::onUpdate);
    auto* sounds = SoundMgr::getInstance();
    if (sounds->getBgmSoundType() != SoundConfig::SFX_BIG_WIN) sounds->playSfx(SoundConfig::SFX_COINS_ENLARGE);
}

void PictureCoin::onUpdate(SystemEvent& event) {
    if (m_pulse <= 1) {
        UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PictureCoin::onUpdate);
        return;
    }
    m_pulse = std::max(1.0f, m_pulse - event.value);
    // Maps the pulse from 1.5 down to 1 onto 0 to 1, so 1.25 gives 0.5.
    const float progress = (LARGEST - m_pulse) * 2;
    m_pulseScale = LARGEST - 0.5f * TweenUtil::tween(progress, TweenUtil::TWEEN_TYPE_BACK, TweenUtil::EASE_OUT);
    setAlpha(m_pulse > FLASH_ABOVE ? m_pulse * 1.2f : 1);
}

void PictureCoin::render(const Point& origin, int state) {
    IWindow::render(origin, state);
    const Size size{getSize().width * m_pulseScale, getSize().height * m_pulseScale};
    // Keeps the centre in place: at scale 1.5 a width of 40 becomes 60 and starts 10 further left.
    const Point corner =
        origin + getPosition() + Point{(getSize().width - size.width) / 2, (getSize().height - size.height) / 2};
    getPieceInfo()->render(corner, size,
                           state == RENDER_DISABLED ? IStyle::RENDER_EFFECT_GREY : IStyle::RENDER_EFFECT_NONE);
}
