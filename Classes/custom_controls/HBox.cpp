/*
 * Lines up the visible children in their order, changing x and keeping y. updateHBox() has to run
 * again after a size or a visibility changes.
 */
#include "custom_controls/HBox.h"

#include <vector>

#include "ui/registerWindow.h"

static const bool registered = registerWindow<HBox, PanelParser>("HBox");

void HBox::setHBoxParameters(float gap, float /*unused*/, int alignment) {
    m_gap = gap;
    m_alignment = alignment;
}

void HBox::updateHBox() {
    std::vector<IWindow*> visible;
    // Starts one gap short, as each child adds one: widths 40 and 60 with gap 10 give -10 + 50 +
    // 70 = 110.
    float total = -m_gap;
    for (uint32_t i = 0; i < getNumChildren(); ++i) {
        if (!getChild(i)->isVisible()) continue;
        visible.push_back(getChild(i));
        total += visible.back()->getSize().width + m_gap;
    }
    const float rest = getSize().width - total;
    float x = m_alignment == ALIGNMENT_RIGHT ? rest : m_alignment == ALIGNMENT_CENTER ? rest / 2 : 0;
    for (IWindow* child : visible) {
        child->setPosition(x, child->getPosition().y);
        x += child->getSize().width + m_gap;
    }
}
