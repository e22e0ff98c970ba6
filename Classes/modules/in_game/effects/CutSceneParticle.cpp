#include "modules/in_game/effects/CutSceneParticle.h"

#include <utility>

#include "modules/scene/roomCovered.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundConfig.h"
#include "modules/sound/SoundMgr.h"
#include "ui/UiSystem.h"

using engine::RefPtr;

RefPtr<CutSceneParticle> CutSceneParticle::create(IWindow* window, const std::string& animation) {
    constexpr float LIFETIME = 3;
    const RefPtr<CutSceneParticle> scene = new CutSceneParticle;
    if (!scene->initMovieClip("movie_clips/0_minigame_1.xml", LIFETIME)) return nullptr;
    scene->setScale(1.33f);
    scene->bindToWindow(window);
    scene->play(animation);
    return scene;
}

void CutSceneParticle::playOverScreen(const std::string& animation) {
    create(UiSystem::getInstance()->getParticleLayer(), animation);
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_CUT_SCENE);
}

// The curtain holds still while the screens behind it change, and for four frames in all.
void CutSceneParticle::update(float dt) {
    if (isOnParticleLayer()) getHost()->setVisible(true);
    if (m_hold > 0) {
        --m_hold;
        return;
    }
    if (m_totalTime < DURATION && m_totalTime + dt > DURATION) {
        m_hold = 3;
    } else {
        MovieClipParticle::update(dt);
    }
    m_totalTime += dt;
}

// That layer is hidden while a side game is on the screen, and the curtain must be seen on both sides of it.
bool CutSceneParticle::isOnParticleLayer() const {
    return getHost() && getHost() == UiSystem::getInstance()->getParticleLayer();
}

void CutSceneParticle::onRemovedFromParent() {
    if (UiSystem::getInstance()->getParticleLayer()) SceneMgr::getInstance()->updateParticleScreen();
}

CutSceneATL::CutSceneATL(IWindow* window, bool entering, const std::string& name)
    : ProxyTimeLine(name), m_window(window), m_entering(entering) {
    setTimeLimit(true, CutSceneParticle::DURATION);
}

void CutSceneATL::onStart() {
    m_hasBegun = false;
    ProxyTimeLine::onStart();
}

bool CutSceneATL::onInternalUpdate(float dt) {
    if (isRoomCovered()) return true;
    if (!std::exchange(m_hasBegun, true)) {
        m_cutScene = CutSceneParticle::create(m_window.get(), m_entering ? "play" : "over");
        m_soundId = SoundMgr::getInstance()->playSfx(SoundConfig::SFX_CUT_SCENE, false);
    }
    return ProxyTimeLine::onInternalUpdate(dt);
}

// The curtain still has to open again, which it does without the timeline.
void CutSceneATL::onInternalStop() {
    m_cutScene = nullptr;
    ProxyTimeLine::onInternalStop();
}

void CutSceneATL::onInternalAbort() {
    m_cutScene = nullptr;
    if (m_soundId >= 0) SoundMgr::getInstance()->stopSfx(m_soundId);
    ProxyTimeLine::onInternalAbort();
}
