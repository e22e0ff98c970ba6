/*
 * Plays fountains and a title on a panel whose mask comes up after MASK_DELAY. play() plans the
 * title's exit and the stop in advance, and stop() either clears the mask or leaves it for a
 * following show.
 */
#include "modules/in_game/effects/SuperBigWinParticle.h"

#include "custom_controls/PanelMaskParticle.h"

using engine::RefPtr;

namespace {

enum TITLE_ANIMATION { TITLE_ARRIVES = 0, TITLE_LEAVES = 2 };

}  // namespace

RefPtr<SuperBigWinParticle> SuperBigWinParticle::create() { return createShow(new SuperBigWinParticle); }
RefPtr<SuperBigWinPointsParticle> SuperBigWinPointsParticle::create() {
    return createShow(new SuperBigWinPointsParticle);
}

bool SuperBigWinShow::init() {
    addFountain("particles/superwin_star_left.plist", "particles/superwin_coinfire_left.plist", PARTICLE_OFFSET_LEFT);
    addFountain("particles/superwin_star_right.plist", "particles/superwin_coinfir_right.plist", PARTICLE_OFFSET_RIGHT);
    m_title = MovieClipParticle::create("movie_clips/superbigwin.xml");
    // The title is required, while a fountain that can't be loaded is just left out.
    return m_title.get();
}

void SuperBigWinShow::play(PanelMaskParticle* panel, float duration, bool keepMask) {
    if (!panel) return;
    const RefPtr<SuperBigWinShow> keepAlive(this);
    begin(*panel, 0);
    m_keepMask = keepMask;
    scheduleOnce([this] { showMask(true); }, MASK_DELAY);
    scheduleOnce([this] { stop(); }, duration);
    // With a duration of 2 seconds the title begins to leave at 1.7.
    scheduleOnce([this] { m_title->play(TITLE_LEAVES); }, duration - 0.3f);
    addTitle(m_title);
    m_title->play(TITLE_ARRIVES);
    attach(panel, EFFECT_IN_FRONT);
}

void SuperBigWinShow::stop() {
    // With the mask kept, emitting has stopped and the end is planned already; only hiding the
    // mask and the quick fade are skipped.
    if (!beginToStop() || m_keepMask) return;
    showMask(false);
    fadeSystems(0.2f);
}
