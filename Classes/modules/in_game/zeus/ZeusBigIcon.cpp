/*
 * Shows the big Zeus icon either as a still picture or as an animated clip borrowed from
 * ZeusParticleMgr. setBigIconInfo() builds the child windows and decides between the two;
 * playZeusAct() and removeIconAct() then do nothing when there is no clip. The borrowed clip has
 * to go back to the pool, which the destructor sees to as well.
 */
#include "modules/in_game/zeus/ZeusBigIcon.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/zeus/ZeusParticleMgr.h"
#include "particles/EffectTimeLines.h"
#include "ui/controls/Picture.h"

// Creates new child windows at each call, so it is meant for one call per icon, before any act or
// lightning is asked for.
void ZeusBigIcon::setBigIconInfo(float width, float height, bool mainGame) {
    const float scale = width / GameDefine::DEFAULT_ICON_WIDTH;
    setSize(width, height);
    auto* picture = new Picture(this);
    picture->setSize(width, height);
    picture->setPieceInfo("big_icon");
    picture->setScaleMode(Picture::SCALE_MODE_FIT_XY);
    auto* clipPanel = new Panel(this);
    clipPanel->setSize(width, height);
    m_lightningPanel = new Panel(this);
    m_lightningPanel->setSize(40, 40);
    m_lightningPanel->setPosition(0, 14);

    if (!mainGame) m_clip = ZeusParticleMgr::getInstance()->checkOutParticle(ZeusParticleMgr::ZEUS);
    picture->setVisible(!m_clip);  // it stands in for a clip that is missing, too
    if (!m_clip) return;
    // Offset and size follow the icon's width: at twice the default width the scale is 2, the clip
    // shifts by -34 and is drawn at 1.88.
    m_clip->bindToWindow(clipPanel, EFFECT_CENTERED, 0, {-17 * scale, 0});
    m_clip->setScale(scale * 0.94f);
    playZeusAct(ACT_WAIT, true);
}

void ZeusBigIcon::playZeusAct(ACT act, bool loop) {
    constexpr int REPEATS = 99999;
    if (m_clip) m_clip->play(act, loop, REPEATS);
}

// Both clips play in m_lightningPanel, so the panel must exist and outlive the returned timeline's
// use of it.
TimeLine* ZeusBigIcon::createZeusLightATL() {
    const auto createLightning = [this](ZeusParticleMgr::ZEUS_PARTICLE kind, const char* name) {
        return new MovieClipATL({.clipName = ZeusParticleMgr::getClipFile(kind),
                                 .window = m_lightningPanel,
                                 .flags = EFFECT_CENTERED,
                                 .additive = true},
                                name);
    };
    auto* light = new TimeLine("ZeusBigIcon::ZeusLightATL");
    light->addSubTimeLine(createLightning(ZeusParticleMgr::BIG_LIGHTNING, "ZeusBigIcon::LightningBigATL"));
    light->addSubTimeLine(createLightning(ZeusParticleMgr::SMALL_LIGHTNING, "ZeusBigIcon::pLightningSmallATL"));
    return light;
}

// The clip is stopped and unbound before it is checked in, since the pool may lend it to another
// icon at once. Clearing m_clip makes a second call harmless.
void ZeusBigIcon::removeIconAct() {
    if (!m_clip) return;
    m_clip->stop();
    m_clip->bindToWindow(nullptr);
    ZeusParticleMgr::getInstance()->checkInParticle(ZeusParticleMgr::ZEUS, m_clip.get());
    m_clip = nullptr;
}
