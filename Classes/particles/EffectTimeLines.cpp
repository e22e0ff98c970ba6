/*
 * Runs particle systems, outlines and movie clips as timeline steps. A particle system or clip is
 * made or borrowed in the constructor and put on the window when the step begins, while the
 * outline is made only when shown. Updates report whether a particle system or clip should go on,
 * and stopping, aborting or destroying the step leads to a removal helper. Those helpers tolerate
 * repeated calls, because a stopped step is later destroyed as well.
 */
#include "particles/EffectTimeLines.h"

// --- A particle system

ParticleSystemATL::ParticleSystemATL(const Info& info, const std::string& name)
    : TimeLine(name), m_info(info), m_window(info.window) {
    if (info.useExisting) {
        m_system = info.system;
    } else if (info.frameSprite) {
        m_system = FrameSpriteParticle::create(info.file, info.framesFile, info.frameNameFormat, info.frameCount,
                                               info.firstIndex);
    } else {
        m_system = engine::ParticleSystem::create(info.file);
    }
}

ParticleSystemATL::~ParticleSystemATL() { removeSystem(); }

void ParticleSystemATL::onStart() {
    m_elapsed = 0;
    m_emittingStopped = false;
    // Starting again while the system is still on the window only resets the clock and the
    // emission flag; it isn't added twice.
    if (m_added || !m_system || !m_window) return;
    // It updates itself.
    const uint32_t flags = m_info.flags | IWindow::NODE_LAYER_ZERO_DT;
    m_added = m_window->addNode(m_system.get(), flags, m_info.tag, m_info.position);
    m_system->restart();
    enterByHand(*m_system);
}

bool ParticleSystemATL::onInternalUpdate(float dt) {
    if (!m_system) return false;
    if (m_info.endWhenSpent) {
        if (!m_window) return false;
        m_elapsed += dt;
        return !m_system->hasEnded();
    }
    // Without a duration the step runs until something else stops it.
    if (m_info.duration <= 0) return true;
    m_elapsed += dt;
    // With emitTime 2, duration 5 and updates of 0.5 seconds, emission stops at the fourth update
    // and the step ends at the tenth. The flag keeps stopEmitting() from being called at each
    // update in between.
    if (m_info.emitTime > 0 && m_elapsed >= m_info.emitTime && !m_emittingStopped) {
        m_emittingStopped = true;
        m_system->stopEmitting();
    }
    return m_elapsed < m_info.duration;
}

void ParticleSystemATL::onInternalStop() {
    removeSystem();
    // The pause is added only on a regular stop; an abort ends without it.
    if (m_info.silence > 0) addSubTimeLine(new TimeLine("ParticleSystemATL:Silence"), nullptr, m_info.silence);
}

void ParticleSystemATL::onInternalAbort() { removeSystem(); }

void ParticleSystemATL::removeSystem() {
    if (!m_added) return;
    // Cleared first, so that a nested or later call returns at once. m_added is only set when
    // m_system exists, which is why the system needs no null check here.
    m_added = false;
    // A plain particle system has no remove callback like the one Effect installs, so it must be
    // left by hand, even if the window is gone.
    leaveByHand(*m_system);
    if (m_window) m_window->removeNode(m_system.get());
}

// --- An outline

OutLineATL::OutLineATL(const Info_tag& info, const std::string& name)
    : LastingATL(name, info.duration), m_info(info), m_window(info.window) {}

OutLineATL::~OutLineATL() { removeOutline(); }

void OutLineATL::show() { m_outline = OutlineParticle::create(m_window.get(), m_info.file, m_info.speed); }

void OutLineATL::removeOutline() {
    if (m_outline) m_outline->end();
    // Forgetting the outline keeps the destructor from ending it again after finish().
    m_outline = nullptr;
}

// --- A movie clip

MovieClipATL::MovieClipATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info), m_window(info.window) {
    if (info.useExisting) {
        m_clip = info.clip;
        return;
    }
    m_clip = MovieClipParticle::create(info.clipName);
    if (!m_clip) return;
    m_clip->setScale(info.scale);
    if (info.additive) m_clip->setBlendFunc(BLEND_ADDITIVE);
}

MovieClipATL::~MovieClipATL() {
    // A borrowed clip is left alone here; whether it goes is decided when the step stops.
    if (!m_info.useExisting) removeClip();
}

void MovieClipATL::onBegin() {
    if (!m_clip) return;
    m_clip->bindToWindow(m_window.get(), m_info.flags, 0, m_info.position);
    // Looping is switched on so that the count is respected; without it play() would run the
    // animation once whatever `loops` says.
    m_clip->play(m_info.animationIndex, true, m_info.loops);
}

void MovieClipATL::onStart() { m_elapsed = 0; }

bool MovieClipATL::onInternalUpdate(float dt) {
    m_elapsed += dt;
    if (m_info.timeLimited && m_elapsed > m_info.timeLimit) return false;
    return m_window && m_clip && m_clip->isAnimationRunning();  // only its window moves it on
}

void MovieClipATL::onInternalStop() {
    if (!m_info.useExisting || m_info.removeAtEnd) removeClip();
}

void MovieClipATL::onInternalAbort() { onInternalStop(); }

void MovieClipATL::removeClip() {
    if (m_clip) m_clip->bindToWindow(nullptr);
}
