#pragma once

#include "custom_controls/CellList.h"
#include "custom_controls/TemplateCell.h"

class PanelPvpRecordListTemplate : public TemplateCell<PanelPvpRecordListTemplate> {
  public:
    using TemplateCell::TemplateCell;
};

// The places of one past match. The server doesn't tell them, so its rows are empty and no button leads here.
class PanelPvpRecord : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;
    void updateUi();

  private:
    void onClose();

    CellList<PanelPvpRecordListTemplate> m_rows;
};
