/*
 * Moves a reel column by handing it a new icon offset on each update: one timeline adds speed
 * times time without end, the other interpolates between two offsets.
 */
#include "modules/in_game/reels/UniformRollerATL.h"

#include "modules/in_game/reels/IRoller.h"

UniformRollerATL::UniformRollerATL(IRoller* column, const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_column(column), m_info(info) {}

bool UniformRollerATL::onInternalUpdate(float dt) {
    if (m_column) m_column->setIconsOffset(m_offset);
    m_offset += dt * m_info.speed;
    return true;
}

SpecificUniformRollerATL::SpecificUniformRollerATL(IRoller* column, const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_column(column), m_info(info) {}

bool SpecificUniformRollerATL::onInternalUpdate(float dt) {
    m_elapsed += dt;
    const bool goesOn = m_elapsed < m_info.duration;
    const float distance = m_info.endOffset - m_info.startOffset;
    // From 0 to 300 in 2 seconds, half a second gives 75. The last step sets endOffset exactly,
    // whatever the size of dt.
    const float offset = goesOn ? m_info.startOffset + distance * m_elapsed / m_info.duration : m_info.endOffset;
    if (m_column) m_column->setIconsOffset(offset);
    return goesOn;
}
