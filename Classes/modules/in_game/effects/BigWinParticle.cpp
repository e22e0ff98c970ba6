/*
 * Shows a big win: a turning coin in a rotating light, with a fountain of stars and coins. The
 * pieces are made once in init and reused, so play puts them back into their first state each
 * time. It also schedules stop, which fades them out before the duration is over.
 */
#include "modules/in_game/effects/BigWinParticle.h"

#include "engine/scene/Action.h"

using engine::ParticleSystem;
using engine::RefPtr;
using engine::Sprite;
using namespace engine::action;

RefPtr<BigWinParticle> BigWinParticle::create() { return createShow(new BigWinParticle); }
RefPtr<BigWinPointsParticle> BigWinPointsParticle::create() { return createShow(new BigWinPointsParticle); }

bool BigWinShow::init() {
    m_stars = addFountain("particles/star.plist", "particles/coinfirework.plist", PARTICLE_OFFSET);

    m_light = Sprite::create("particles/big_win_lights.png");
    if (!m_light || !m_bigSheet.load(m_pictures.bigSheet)) return false;
    m_light->setBlendFunc(BLEND_ADDITIVE);
    m_bigCoin = Sprite::create();
    m_turning = createAnimation(m_pictures.bigFormat, WinPictures::FRAMES, 0.05f);
    setPosition(getDesignCenter());
    return true;
}

void BigWinShow::play(IWindow* window, float duration, bool fastHide) {
    constexpr float STOPPING = 0.8f;
    if (!window) return;
    // A show that is already running may be held only by its parent, and end could then release
    // the last reference.
    const RefPtr<BigWinShow> keepAlive(this);
    end();
    m_fastHide = fastHide;
    startSystems();
    for (const auto& piece : {m_light, m_bigCoin}) {
        piece->setPosition(BIG_COIN_OFFSET);
        // An earlier stop has faded the pieces out and may have moved the coin.
        piece->setOpacity(255);
        addChild(piece);
    }
    m_light->runAction(repeatForever(rotateBy(10, 360)));
    m_bigCoin->runAction(repeatForever(animate(m_turning)));
    // A duration of 5 seconds starts the fading at 4.2, which leaves time for the longest fade of
    // 0.5.
    scheduleOnce([this] { stop(); }, duration - STOPPING);
    attach(window, EFFECT_IN_FRONT);
}

void BigWinShow::stop() {
    if (!beginToStop()) return;
    if (m_stars) m_stars->runAction(fadeOut(0.5f));
    m_light->runAction(fadeOut(m_fastHide ? 0.1f : 0.5f));
    m_bigCoin->runAction(m_fastHide ? moveTo(0.1f, {0, 480}) : fadeOut(0.5f));
}
