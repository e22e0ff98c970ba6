/*
 * Keeps a badge and a button's sparks in step with the number of rewards to claim. Reaching zero
 * takes the sparks away, but a rising number doesn't light them: the owner has to call
 * addAwardParticle().
 */
#include "modules/daily_pvp/rank/AwardMark.h"

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "ui/ifPresent.h"

void AwardMark::bind(IWindow* badgeHolder, IWindow* button) {
    // Stored before the early return, so that a mark without a badge can still have sparks.
    m_button = button;
    if (!badgeHolder) return;
    m_PicAwardNum = badgeHolder->findChildById("m_PicAwardNum", true);
    if (m_PicAwardNum) m_LbAwardNum = dynamic_cast<Label*>(m_PicAwardNum->findChildById("m_LbAwardNum", true));
    updateAwardNum();
}

void AwardMark::updateAwardNum() {
    const int count = HandlerDailyPvp::getInstance()->getIntegralAwardNum();
    showIfPresent(m_PicAwardNum, count > 0);
    setTextIfPresent(m_LbAwardNum, std::to_string(count));
    if (count == 0) removeAwardParticle();
}

void AwardMark::addAwardParticle() {
    constexpr float SPEED = 300;
    if (m_sparks || HandlerDailyPvp::getInstance()->getIntegralAwardNum() == 0) return;
    m_sparks.reset(LoopOutlineParticle::create(m_button, "particles/line_frame.plist", SPEED));
}
