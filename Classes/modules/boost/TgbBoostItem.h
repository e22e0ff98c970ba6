#pragma once

#include "ui/controls/ToggleButton.h"

class Picture;

// One place of the boost panel.
class TgbBoostItem : public ToggleButton {
  public:
    using ToggleButton::ToggleButton;

    bool postAttachedFromXml() override;

    void setItemId(int itemId);  // 0 for an empty place
    int getItemId() const { return m_itemId; }
    void updateItem();

  private:
    int m_itemId = 0;
    Picture* m_PicNormal = nullptr;
    Label* m_LblComming = nullptr;
    Label* m_LblBoostCount = nullptr;
};
