/*
 * Fades a mask window from one alpha to another, with the style and first alpha set at the start
 * and the exact target in finish.
 */
#include "modules/in_game/timeline/MaskFadeATL.h"

MaskFadeATL* MaskFadeATL::createFadeIn(IWindow* mask, const std::string& style, float alpha, float duration,
                                       const std::string& name) {
    auto* fade = new MaskFadeATL(mask, 0, alpha, duration, name);
    fade->m_style = style;
    return fade;
}

MaskFadeATL* MaskFadeATL::createFadeOut(IWindow* mask, float alpha, float duration, const std::string& name) {
    return new MaskFadeATL(mask, alpha, 0, duration, name);
}

MaskFadeATL::MaskFadeATL(IWindow* mask, float from, float to, float duration, const std::string& name)
    : TimeLine(name), m_mask(mask), m_from(from), m_to(to), m_duration(duration) {}

void MaskFadeATL::onStart() {
    m_elapsed = 0;
    if (!m_mask) return;
    // A fade-out has no style, and so leaves the look and visibility alone.
    if (!m_style.empty()) {
        m_mask->setBgStyle(m_style);
        m_mask->setVisible(true);
    }
    m_mask->setAlpha(m_from);
}

bool MaskFadeATL::onInternalUpdate(float dt) {
    m_elapsed += dt;
    // Tested before the division, so a duration of 0 ends at once. From 0 to 0.6 over 0.5 s, the
    // alpha after 0.25 s is 0.3.
    if (m_elapsed >= m_duration) return false;
    if (m_mask) m_mask->setAlpha(m_from + (m_to - m_from) * m_elapsed / m_duration);
    return true;
}

void MaskFadeATL::finish() {
    if (!m_mask) return;
    m_mask->setAlpha(m_to);
    // A fully faded mask is hidden too, not just transparent.
    if (m_to <= 0) m_mask->setVisible(false);
}
