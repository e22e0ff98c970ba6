/*
 * Lays children out in a row or a column, scrolls along that one axis and keeps an indicator in
 * step. getAxis() picks the members of Point and Size that run along the list, so the same code
 * serves both directions. setBasePosition() belongs before the first child, since base and
 * direction go into each position. Adding a child doesn't refresh the indicator here;
 * updateContainer() does that after a batch.
 */
#include "custom_controls/DynamicallyScrollContainer.h"

#include <algorithm>

#include "ui/registerWindow.h"

static const bool registered =
    registerWindow<DynamicallyScrollContainer, ScrollContainerParser>("DynamicallyScrollContainer");

DynamicallyScrollContainer::DynamicallyScrollContainer(IWindow* parent) : ScrollContainer(parent) {
    registerEvent(ScrollEvent::SCROLL_CHANGE, this, &DynamicallyScrollContainer::updateVernierPosition);
}

DynamicallyScrollContainer::Axis DynamicallyScrollContainer::getAxis() const {
    return m_type == SHOWING_TYPE_VERTICAL ? Axis{&Point::y, &Size::height} : Axis{&Point::x, &Size::width};
}

void DynamicallyScrollContainer::setBasePosition(const Point& base, SHOWING_TYPE type) {
    m_base = base;
    m_type = type;
    // Another value is kept but leaves the scroll states as they were; getAxis() then takes it for
    // horizontal.
    if (type != SHOWING_TYPE_HORIZONTAL && type != SHOWING_TYPE_VERTICAL) return;
    setScrollState(SCROLL_STATE_HORIZONTAL, type == SHOWING_TYPE_HORIZONTAL);
    setScrollState(SCROLL_STATE_VERTICAL, type == SHOWING_TYPE_VERTICAL);
    setScrollState(SCROLL_STATE_LIMITED, true);
}

bool DynamicallyScrollContainer::addChildToContainer(IWindow* child) {
    const Axis axis = getAxis();
    Point position = m_base;
    if (getNumChildren() > 0) {
        const IWindow* last = getChild(getNumChildren() - 1);
        // The base is added again for each child: with a base of 10 and children 50 long, the
        // first lies at 10 and the second at 10 + 10 + 50 = 70.
        position.*axis.position += last->getPosition().*axis.position + last->getSize().*axis.length;
    }
    if (!addChild(child)) return false;
    child->setPosition(position);
    return true;
}

bool DynamicallyScrollContainer::removeChildToContainer(IWindow* child, bool deleteIt) {
    const int index = getChildIndex(child);
    if (index < 0) return false;
    const Axis axis = getAxis();
    // The children behind close up by this length, so the spacing stays even when m_gap equals the
    // base along the axis.
    const float length = child->getSize().*axis.length + m_gap.*axis.length;
    for (uint32_t i = static_cast<uint32_t>(index) + 1; i < getNumChildren(); ++i) {
        Point position = getChild(i)->getPosition();
        position.*axis.position -= length;
        getChild(i)->setPosition(position);
    }
    Size content = getContentSize();
    content.*axis.length -= length;
    setContentSize(content.width, content.height);
    // Comes last, because the index and the size were read from the child and it may be deleted
    // here.
    return removeChild(child, deleteIt);
}

void DynamicallyScrollContainer::removeAllChildToContainer(bool deleteThem) {
    removeAllChildren(deleteThem);
    updateContainer();
}

void DynamicallyScrollContainer::showSelectedChild(int index) {
    const int count = static_cast<int>(getNumChildren());
    if (count == 0) return;
    const Axis axis = getAxis();
    const auto middleOrEnd = [&](int child, float part) {
        const IWindow* window = getChild(static_cast<uint32_t>(child));
        return window->getPosition().*axis.position + window->getSize().*axis.length * part;
    };
    const float view = getSize().*axis.length;
    const float centered = middleOrEnd(std::clamp(index, 0, count - 1), 0.5f) - view / 2;
    Point scroll;
    // The end of the last child limits the scroll, and 0 wins when the list is shorter than the
    // view. With a view of 300, an end at 1000 and a middle at 900, 750 becomes 700.
    scroll.*axis.position = std::max(std::min(centered, middleOrEnd(count - 1, 1) - view), 0.0f);
    setScrollPosition(scroll);
}

// --- The indicator

void DynamicallyScrollContainer::updateContainer() {
    ScrollContainer::updateContainer();
    // The block gets its size first, because its position is worked out from that size.
    updateVernierBlock();
    updateVernierPosition();
}

void DynamicallyScrollContainer::updateVernierBlock() {
    IWindow* block = m_vernier ? m_vernier->getVernierBlock() : nullptr;
    if (!block) return;
    const Axis axis = getAxis();
    const float content = getContentSize().*axis.length;
    Size size = block->getSize();
    // A view of 300 on a content of 1200 gives a block a quarter as long as the indicator. An
    // empty content would divide by zero, so the block keeps its size.
    if (content > 0) size.*axis.length = m_vernier->getSize().*axis.length * (getSize().*axis.length / content);
    block->setSize(size);
}

void DynamicallyScrollContainer::updateVernierPosition() {
    if (!m_vernier) return;
    const Axis axis = getAxis();
    const float scrollable = getContentSize().*axis.length - getSize().*axis.length;
    m_vernier->setCrollType(m_type == SHOWING_TYPE_VERTICAL ? PanelVernier::SCROLL_TYPE_VERTICAL
                                                            : PanelVernier::SCROLL_TYPE_HORIZONTAL);
    m_vernier->setVisible(scrollable > 0);
    if (scrollable > 0) m_vernier->setPosProportion(getScrollPosition().*axis.position / scrollable);
}
