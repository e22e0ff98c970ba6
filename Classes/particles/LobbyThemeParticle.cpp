/*
 * Builds a particle system with a rotating, additively blended light drawn behind it. The light is
 * optional, but without the particle file there is no effect.
 */
#include "particles/LobbyThemeParticle.h"

#include "engine/scene/Action.h"
#include "engine/scene/Sprite.h"

using engine::RefPtr;
namespace action = engine::action;

RefPtr<LobbyThemeParticle> LobbyThemeParticle::create() {
    const RefPtr<LobbyThemeParticle> effect = new LobbyThemeParticle;
    if (!effect->initWithFile("particles/lobby.plist")) return nullptr;
    if (const auto light = engine::Sprite::create("particles/lights.png")) {
        light->setScale(1.3f);
        light->setBlendFunc(BLEND_ADDITIVE);
        // One full turn every ten seconds.
        light->runAction(action::repeatForever(action::rotateBy(10, 360)));
        effect->addChild(light, -1);
    }
    return effect;
}
