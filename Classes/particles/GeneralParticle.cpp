/*
 * Wraps a particle system in a node on a window, and lets timers on that node end the effect and,
 * if asked, stop emission earlier.
 */
#include "particles/GeneralParticle.h"

using engine::ParticleSystem;
using engine::RefPtr;

RefPtr<GeneralParticle> GeneralParticle::create(IWindow* window, const std::string& file, float lifetime,
                                                uint32_t flags, float emitTime) {
    if (!window) return nullptr;
    const RefPtr<GeneralParticle> effect = new GeneralParticle;
    effect->m_system = ParticleSystem::create(file);
    if (!effect->m_system) return nullptr;
    effect->m_system->setDuration(lifetime);
    effect->m_system->setPositionType(ParticleSystem::PositionType::Relative);
    effect->addChild(effect->m_system);
    effect->attach(window, flags);
    if (lifetime != ParticleSystem::ENDLESS) effect->endAfter(lifetime);
    // With a lifetime of 5 and an emitTime of 3, emission stops after 3 seconds and the effect
    // ends after 5.
    if (emitTime > 0 && emitTime < lifetime) {
        effect->scheduleOnce([system = effect->m_system] { system->stopEmitting(); }, emitTime);
    }
    return effect;
}
