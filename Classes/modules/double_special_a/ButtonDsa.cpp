#include "modules/double_special_a/ButtonDsa.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<ButtonDsa, ButtonParser>("ButtonDsa");

void ButtonDsa::enableAnimation(bool enable) {
    if (enable == (m_outline != nullptr)) return;
    m_outline.reset(enable ? LoopOutlineParticle::create(this, "particles/guess.plist", 200) : nullptr);
}
