/*
 * Moves a block along its panel in proportion to the scroll position, on the axis set by
 * setCrollType().
 */
#include "custom_controls/PanelVernier.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelVernier, PanelParser>("PanelVernier");

bool PanelVernier::postAttachedFromXml() {
    if (!bind(m_PanelsliderBlock, "m_PanelsliderBlock")) return false;
    m_PanelsliderBlock->setPosition(0, 0);
    return true;
}

void PanelVernier::setPosProportion(float proportion) {
    if (!m_PanelsliderBlock) return;
    const Size& block = m_PanelsliderBlock->getSize();
    Point position = m_PanelsliderBlock->getPosition();
    // The block's own length is taken off: in a panel 200 wide, a block of 50 stands at 75 for 0.5
    // and ends flush at 1.
    if (m_scrollType == SCROLL_TYPE_HORIZONTAL) position.x = (getSize().width - block.width) * proportion;
    if (m_scrollType == SCROLL_TYPE_VERTICAL) position.y = (getSize().height - block.height) * proportion;
    m_PanelsliderBlock->setPosition(position);
}
