/*
 * Places a number label at the centre of each button and lets it rise and fade in. All labels are
 * children of one effect, which ends after four seconds, two after the movement has finished.
 */
#include "particles/NumMovableParticle.h"

#include "engine/scene/Action.h"
#include "engine/scene/Labels.h"

using engine::RefPtr;
using namespace engine::action;

RefPtr<NumMovableParticle> NumMovableParticle::create(IWindow* window, int chosen, const std::vector<IWindow*>& buttons,
                                                      const std::vector<int64_t>& values) {
    constexpr float RISING = 2;
    constexpr float LIFETIME = 4;
    const RefPtr<NumMovableParticle> effect = new NumMovableParticle;
    size_t next = 1;
    for (int i = 0; i < static_cast<int>(buttons.size()); ++i) {
        if (!buttons[i]) continue;
        // With four buttons and `chosen` 2, button 2 gets values[0], and buttons 0, 1 and 3 get
        // values 1, 2 and 3. Null buttons use up no value, and buttons without a value get no
        // label.
        const size_t index = i == chosen ? 0 : next++;
        if (index >= values.size()) continue;
        const auto label = engine::SystemLabel::create(std::to_string(values[index]), {.font = "Thonburi", .size = 36});
        if (!label) continue;
        label->setPosition(getCenterForNodes(*buttons[i]));
        label->runAction(parallel({moveBy(RISING, {0, 200}), fadeIn(RISING)}));
        effect->addChild(label);
    }
    effect->attach(window, EFFECT_IN_FRONT);
    effect->endAfter(LIFETIME);
    return effect;
}
