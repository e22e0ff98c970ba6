/*
 * Plays the show on a panel: play() starts fountains, light and title, onMaskShown() switches
 * title and lights to their loops after MASK_DELAY, and stop() ends it all after the given
 * duration. The systems and clips are made once in init() and used again for each play, so play()
 * may also be called while the show is running.
 */
#include "modules/in_game/effects/MegaBigWinParticle.h"

#include "custom_controls/PanelMaskParticle.h"

using engine::RefPtr;

namespace {

enum MEGA_TITLE_ANIMATION { MEGA_TITLE_ARRIVES = 0, MEGA_TITLE_STAYS = 1 };

}  // namespace

RefPtr<MegaBigWinParticle> MegaBigWinParticle::create() { return createShow(new MegaBigWinParticle); }
RefPtr<MegaBigWinPointsParticle> MegaBigWinPointsParticle::create() { return createShow(new MegaBigWinPointsParticle); }

bool MegaBigWinShow::init() {
    addFountain("particles/megawin_star_left.plist", "particles/megawin_coinfire_left.plist", PARTICLE_OFFSET_LEFT);
    addFountain("particles/megawin_star_right.plist", "particles/megawin_coinfire_right.plist", PARTICLE_OFFSET_RIGHT);
    m_lights[0] = MovieClipParticle::create("movie_clips/magebigwin_1.xml");
    m_lights[1] = MovieClipParticle::create("movie_clips/magebigwin_2.xml");
    m_title = MovieClipParticle::create("movie_clips/magebigwin_3.xml");
    if (!m_lights[0] || !m_lights[1] || !m_title) return false;
    for (const auto& light : m_lights) light->setBlendFunc(BLEND_ADDITIVE);
    m_lights[1]->setScale(2);
    return true;
}

void MegaBigWinShow::play(PanelMaskParticle* panel, float duration, bool) {
    if (!panel) return;
    // begin() ends a running show, which may release the last reference to it.
    const RefPtr<MegaBigWinShow> keepAlive(this);
    begin(*panel, 1);
    for (const auto& light : m_lights) addClip(light, getDesignCenter());
    addTitle(m_title);
    // Has to follow addTitle(), which resets the clip.
    m_title->play(MEGA_TITLE_ARRIVES);
    showMask(true);
    scheduleOnce([this] { stop(); }, duration);
    scheduleOnce([this] { onMaskShown(); }, MASK_DELAY);
    attach(panel, EFFECT_IN_FRONT);
}

void MegaBigWinShow::onMaskShown() {
    showMask(true);
    m_title->play(MEGA_TITLE_STAYS, true);
    for (const auto& light : m_lights) light->play(0, true);
}

void MegaBigWinShow::stop() {
    // Without a host there is nothing to stop. Otherwise this also cancels a pending
    // onMaskShown(), so that the mask can't come back after it was hidden.
    if (!beginToStop()) return;
    showMask(false);
    for (const auto& clip : {m_lights[0], m_lights[1], m_title}) removeChild(clip.get());
}
