#pragma once

#include <memory>
#include <source_location>
#include <string>

#include "custom_controls/DynamicallyScrollContainer.h"

// A list that scrolls up and down and is filled with clones of the one cell that its layout shows.
template <class Cell>
class CellList {
  public:
    // For postAttachedFromXml(): the container's and the scroll bar's path in the panel, the cell's id in the
    // container. What is missing shows the assert box, and the list stays empty.
    void bind(IWindow* panel, const std::string& container, const std::string& cell, const std::string& scrollBar,
              const std::source_location& caller = std::source_location::current()) {
        m_container = dynamic_cast<DynamicallyScrollContainer*>(panel->findByPath(container));
        const auto* model = dynamic_cast<Cell*>(panel->findByPath(container + "/" + cell));
        auto* vernier = dynamic_cast<PanelVernier*>(panel->findByPath(scrollBar));
        if (!m_container || !model || !vernier) {
            showAssertError(caller.file_name(), caller.function_name(), static_cast<int>(caller.line()));
        }
        if (!m_container || !model) return;
        m_prototype.reset(model->clone());
        m_container->setBasePosition(model->getPosition(), DynamicallyScrollContainer::SHOWING_TYPE_VERTICAL);
        m_container->setVernier(vernier);
        m_container->removeAllChildToContainer(true);
    }
    // It comes to rest at the edge of a cell.
    void scrollByCells() {
        if (m_prototype) m_container->setPageSize(0, m_prototype->getSize().height);
    }

    // In place of all that were there, from the top: setUp(Cell& cell, int index) for each.
    void fill(size_t count, const auto& setUp) {
        if (!m_prototype) return;
        m_container->removeAllChildToContainer(true);
        for (size_t i = 0; i < count; ++i) {
            Cell* cell = m_prototype->clone();
            m_container->addChildToContainer(cell);
            setUp(*cell, static_cast<int>(i));
        }
        update();
    }
    // After cells came or went: a list that has become shorter doesn't stand behind its end.
    void update() {
        m_container->updateContainer();
        const float furthest = m_container->getContentSize().height - m_container->getSize().height;
        if (m_container->getScrollPosition().y > furthest) m_container->setScrollPosition(0, furthest);
    }

    int getCount() const { return m_prototype ? static_cast<int>(m_container->getNumChildren()) : 0; }
    Cell& getCell(int index) const { return *static_cast<Cell*>(m_container->getChild(index)); }
    DynamicallyScrollContainer* getContainer() const { return m_container; }
    const Cell* getPrototype() const { return m_prototype.get(); }

  private:
    DynamicallyScrollContainer* m_container = nullptr;
    std::unique_ptr<Cell> m_prototype;
};
