/*
 * Counts a number up from one amount to another while the figures grow to one and a half times
 * their size. In each update the value follows from the elapsed time, and what was added since the
 * last one is handed to HandlerRole for its display of coins.
 */
#include "modules/in_game/effects/NumIncreasingParticle.h"

#include "engine/scene/Action.h"
#include "modules/role/HandlerRole.h"
#include "utils/Saturated.h"

using engine::RefPtr;

RefPtr<NumIncreasingParticle> NumIncreasingParticle::create(IWindow* window, int64_t from, int64_t to, float duration,
                                                            float lifetime, const Point& offset) {
    const RefPtr<NumIncreasingParticle> effect = new NumIncreasingParticle;
    effect->m_label = engine::BitmapLabel::create("", "fonts/gold_num.fnt");
    if (!effect->m_label) return nullptr;
    effect->m_plate = engine::Sprite::create("particles/number_plate.png");  // or it would be gold on gold coins
    if (effect->m_plate) effect->addChild(effect->m_plate);
    effect->addChild(effect->m_label);
    effect->m_offset = offset;
    effect->growTo(1);
    effect->m_from = from;
    effect->m_to = to;
    effect->m_duration = duration;
    effect->setPosition(getDesignCenter());
    effect->scheduleUpdate();
    effect->endAfter(lifetime);
    effect->attach(window, EFFECT_IN_FRONT);
    return effect;
}

// It stands on its place and grows upwards, clear of the spin bar.
void NumIncreasingParticle::growTo(float scale) {
    constexpr float FOOT = 25;  // below the middle of the figures
    // The middle rises with the scale, from 25 above the offset to 37.5 at 1.5, so the foot stays
    // where it is.
    const Point middle = m_offset + Point{0, FOOT * scale};
    m_label->setPosition(middle);
    m_label->setScale(scale);
    if (!m_plate) return;
    m_plate->setPosition(middle);
    m_plate->setScale(scale);
}

void NumIncreasingParticle::update(float dt) {
    m_elapsed += dt;
    // One second after the counting is done; the flag lets the fade start only once.
    if (!m_faded && m_elapsed - m_duration >= 1) {
        m_faded = true;
        m_label->runAction(engine::action::fadeOut(0.5f));
        if (m_plate) m_plate->runAction(engine::action::fadeOut(0.5f));
    }
    // A duration of 0 gives 1 at once and is never divided by.
    const double progress = m_elapsed < m_duration ? m_elapsed / m_duration : 1;
    const int64_t value = saturatedSum(m_from, saturatedProduct(saturatedDifference(m_to, m_from), progress));
    growTo(1 + 0.5f * static_cast<float>(progress));
    if (value == m_lastShown) return;
    auto* role = HandlerRole::getInstance();
    // Only the difference is passed on. From 0 to 10000, half the time gives 5000, shown as 50.
    role->decAddCoinsForDisplay(saturatedDifference(value, m_lastShown));
    role->notifyCoinsUpdate();
    m_lastShown = value;
    m_label->setText(std::to_string(value / 100));
}
