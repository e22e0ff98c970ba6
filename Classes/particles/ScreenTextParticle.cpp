/*
 * Drops a picture onto the screen by shrinking it from double to normal size, then jolts a window
 * while a copy of the picture swells and fades. create() builds both pictures and starts the drop,
 * whose last step calls onDropped(). From there update() moves the window about a remembered
 * place, and stopShaking() puts it back, at the end of the count or on an early removal.
 */
#include "particles/ScreenTextParticle.h"

#include <cstdlib>

#include "engine/scene/Action.h"

using engine::RefPtr;
using engine::Sprite;
using namespace engine::action;

RefPtr<ScreenTextParticle> ScreenTextParticle::create(IWindow* host, IWindow* shakeWindow, const std::string& image,
                                                      const Point& offset, bool isShort) {
    const RefPtr<ScreenTextParticle> effect = new ScreenTextParticle;
    effect->m_image = Sprite::create(image);
    effect->m_echo = Sprite::create(image);
    if (!effect->m_image) return nullptr;
    effect->m_shakeWindow = shakeWindow;
    if (shakeWindow) effect->m_home = shakeWindow->getPosition();

    effect->m_image->setScale(2);
    // The action holds a plain pointer: the effect owns the picture that runs it, so a RefPtr here
    // would close a circle.
    effect->m_image->runAction(
        sequence({scaleTo(0.3f, 1), call([effect = effect.get(), isShort] { effect->onDropped(isShort); })}));
    effect->m_echo->setVisible(false);
    effect->addChild(effect->m_image);
    effect->addChild(effect->m_echo);
    effect->setPosition(getDesignCenter() + offset);
    effect->attach(host, EFFECT_IN_FRONT);
    return effect;
}

void ScreenTextParticle::onDropped(bool isShort) {
    m_shakes = 7;
    scheduleUpdate();
    m_echo->setVisible(true);
    // The echo's sequence also times the main picture, which starts to fade 0.2 seconds after the
    // landing if short, else after 2.2.
    m_echo->runAction(sequence({parallel({scaleTo(0.2f, 1.2f), fadeOut(0.2f)}), delay(isShort ? 0 : 2),
                                call([this] { m_image->runAction(fadeOut(0.2f)); }), hide()}));
}

void ScreenTextParticle::update(float) {
    constexpr double REACH = 20;
    // From 7, the counts 7 to 2 give six jolts; the seventh call finds 1 and ends the shaking.
    if (m_shakes-- >= 2) {
        const Point jolt{static_cast<float>(REACH * (2 * drand48() - 1)),
                         static_cast<float>(REACH * (2 * drand48() - 1))};
        // Each jolt starts from m_home, less than or equal to 20 units off on each axis, so that
        // jolts don't add up.
        if (m_shakeWindow) m_shakeWindow->setPosition(m_home + jolt);
    } else {
        stopShaking();
    }
}

void ScreenTextParticle::stopShaking() {
    unscheduleUpdate();
    m_shakes = 0;
    if (m_shakeWindow) m_shakeWindow->setPosition(m_home);
}

void ScreenTextParticle::onRemovedFromParent() {
    // No further update would set the window back. After the sixth jolt the count is still 1, so
    // that case is caught too.
    if (m_shakes > 0) stopShaking();
    Effect::onRemovedFromParent();
}
