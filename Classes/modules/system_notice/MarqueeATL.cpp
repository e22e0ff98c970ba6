/*
 * Scrolls a text through a marquee; onBegin sets the text, whose length onStart reads to find
 * where the run ends.
 */
#include "modules/system_notice/MarqueeATL.h"

MarqueeATL::MarqueeATL(INFO_tag info, const std::string& name) : TimeLine(name), m_info(std::move(info)) {
    setTotalLoop(m_info.loops);
}

void MarqueeATL::onBegin() {
    if (m_info.marquee) m_info.marquee->setText(m_info.text, true);
}

void MarqueeATL::onStart() {
    if (!m_info.marquee) return;
    m_endPosition = m_info.marquee->getTextLength();
    // A marquee 600 wide with a text of 900 runs from -600 to 900; an empty text starts and ends
    // at 0, so its first update finishes it.
    m_position = m_endPosition > 0 ? -m_info.marquee->getSize().width : 0;
    m_info.marquee->setTextScrollPosX(m_position, true);
}

bool MarqueeATL::onInternalUpdate(float dt) {
    if (!m_info.marquee) return false;
    m_position += dt * m_info.speed;
    m_info.marquee->setTextScrollPosX(m_position, true);
    return m_position < m_endPosition;
}
