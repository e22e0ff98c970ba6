#pragma once

#include <string>

#include "ui/IWindow.h"
#include "ui/UiParser.h"

// A window that stands once in a layout and is wanted many times: class PrizeCell : public TemplateCell<PrizeCell>.
template <class Cell, class Base = Panel>
class TemplateCell : public Base {
  public:
    explicit TemplateCell(IWindow* parent = nullptr) : Base(parent) {
        this->setWindowState(IWindow::WINDOW_STATE_FETCH_XML, true);
    }

    void fetchXmlData(const std::string& text) override {
        if (m_xml.empty()) m_xml = text;
    }
    // As the layout has it, without a parent, the caller's.
    Cell* clone() const {
        auto* cell = new Cell;
        cell->fetchXmlData(m_xml);
        UiParser::getInstance()->attachFromXml(m_xml, cell);
        return cell;
    }

  private:
    std::string m_xml;
};
