/*
 * Builds two short effects on a window: a frame that closes around an icon before light bursts out
 * of it, and a plain burst of particles. Each create() assembles the children, attaches the effect
 * and gives it a fixed lifetime, while actions run the timing in between.
 */
#include "modules/in_game/effects/IconParticles.h"

#include "engine/scene/Action.h"
#include "engine/scene/ParticleSystem.h"
#include "engine/scene/Sprite.h"
#include "modules/in_game/GameDefine.h"

using engine::Node;
using engine::ParticleSystem;
using engine::RefPtr;
using engine::Sprite;
namespace action = engine::action;

namespace {

constexpr float BURST_LIFETIME = 30;

// Returns null when the picture can't be loaded, and then adds nothing to the parent. The caller
// decides whether that is fatal.
RefPtr<Sprite> addLight(Node& parent, const std::string& file, float scale, int opacity = 255) {
    const auto sprite = Sprite::create(file);
    if (!sprite) return nullptr;
    sprite->setBlendFunc(BLEND_ADDITIVE);
    sprite->setScale(scale);
    sprite->setOpacity(opacity);
    parent.addChild(sprite);
    return sprite;
}

// A missing file leaves the effect without its burst, but doesn't make it fail.
void addBurst(Node& parent, const std::string& file, float duration) {
    const auto system = ParticleSystem::create(file);
    if (!system) return;
    system->setDuration(duration);
    parent.addChild(system);
}

}  // namespace

RefPtr<BonusIconParticle> BonusIconParticle::create(IWindow* window, uint32_t tag, uint32_t flags) {
    const RefPtr<BonusIconParticle> effect = new BonusIconParticle;
    if (!effect->init() || !effect->attach(window, flags, tag)) return nullptr;
    effect->endAfter(BURST_LIFETIME);
    return effect;
}

bool BonusIconParticle::init() {
    constexpr float CLOSING = 0.2f;  // of the frame; then the light bursts out of it
    const float scale = GameDefine::getScale();
    const auto light = addLight(*this, "particles/bonus_light.png", 1);
    const auto explosion = addLight(*this, "particles/bonus_light.png", 0.8f * scale);
    const auto frame = addLight(*this, "particles/bonus_frame.png", 1.4f * scale, 50);
    if (!frame || !light || !explosion) return false;

    using namespace action;
    // The frame shrinks from 1.4 to 1 times the scale while it becomes opaque, waits, dims and
    // goes: 0.2 + 0.57 + 0.17 = 0.94 seconds.
    frame->runAction(sequence({parallel({scaleTo(CLOSING, scale), fadeTo(CLOSING, 255)}), delay(0.57f),
                               fadeTo(0.17f, 125), action::removeFromParent()}));
    explosion->setVisible(false);
    explosion->runAction(sequence({delay(CLOSING), show(), parallel({scaleTo(0.2f, 1.2f * scale), fadeTo(0.2f, 100)}),
                                   action::removeFromParent()}));
    light->setVisible(false);
    // The light appears as the frame has closed, and starts the particles in the same moment. It
    // turns by 45 degrees in 0.57 seconds, then hides.
    light->runAction(sequence({delay(CLOSING), show(), call([this] { addBurst(*this, "particles/bonus.plist", 0.5f); }),
                               rotateBy(0.57f, 45), hide()}));
    return true;
}

RefPtr<ScatterIconParticle> ScatterIconParticle::create(IWindow* window, uint32_t tag) {
    // Checked first, because the window is dereferenced for the position below.
    if (!window) return nullptr;
    const RefPtr<ScatterIconParticle> effect = new ScatterIconParticle;
    addBurst(*effect, "particles/scatter.plist", 0.3f);
    effect->setPosition(getCenterForNodes(*window));
    effect->attach(window, EFFECT_IN_FRONT, tag);
    effect->endAfter(BURST_LIFETIME);
    return effect;
}
