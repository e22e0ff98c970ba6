/*
 * Gives the shows of wins their common life: build() makes the pieces once, startSystems() puts
 * them on the node for each play, and beginToStop() lets them run out. m_systems keeps the
 * particle systems between plays, while the children are removed whenever the show leaves its
 * window.
 */
#include "modules/in_game/effects/WinShow.h"

#include "engine/base/Clock.h"
#include "engine/scene/Action.h"
#include "platform/LogUtil.h"

using engine::ParticleSystem;
using engine::RefPtr;

bool WinShow::build() {
    const int64_t begin = engine::Clock::nowMicroseconds();
    const bool built = init();
    LogUtil::getInstance()->debug("made a win show in %.3f s",
                                  static_cast<double>(engine::Clock::nowMicroseconds() - begin) / 1e6);
    return built;
}

void WinShow::addSystem(const RefPtr<ParticleSystem>& system, const Point& position) {
    // A system that couldn't be loaded is left out here, so the loops below needn't check for
    // null.
    if (!system) return;
    system->setPosition(position);
    m_systems.push_back(system);
}

RefPtr<ParticleSystem> WinShow::addFountain(const std::string& starFile, const std::string& coinFile,
                                            const Point& position) {
    const auto stars = ParticleSystem::create(starFile);
    if (stars) stars->setDuration(ParticleSystem::ENDLESS);
    addSystem(stars, position);
    for (int kind = 0; kind < WinPictures::KINDS; ++kind) {
        addSystem(m_pictures.createShower(coinFile, kind), position);
    }
    return stars;
}

void WinShow::startSystems() {
    for (const auto& system : m_systems) {
        // An earlier fadeSystems() may have left them transparent.
        system->setOpacity(255);
        system->restart();
        addChild(system);
    }
}

void WinShow::fadeSystems(float seconds) {
    for (const auto& system : m_systems) system->runAction(engine::action::fadeOut(seconds));
}

bool WinShow::beginToStop() {
    if (!getHost()) return false;
    // Comes before endAfter(), so that the end planned there isn't cancelled with the rest.
    unscheduleAll();
    for (const auto& system : m_systems) system->stopEmitting();
    endAfter(AFTERGLOW);
    return true;
}

void WinShow::onRemovedFromParent() {
    Effect::onRemovedFromParent();
    // startSystems() adds them again next time, and a node can't be added while it still has a
    // parent.
    removeAllChildren();
}
