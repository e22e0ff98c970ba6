#pragma once

#include "ui/IWindow.h"

// Shows where in its content a list stands: a block that moves along the panel.
class PanelVernier : public Panel {
  public:
    enum SCROLL_TYPE { SCROLL_TYPE_HORIZONTAL, SCROLL_TYPE_VERTICAL };
    using Panel::Panel;

    bool postAttachedFromXml() override;

    void setCrollType(int type) { m_scrollType = type; }
    IWindow* getVernierBlock() const { return m_PanelsliderBlock; }
    void setPosProportion(float proportion);  // 0 to 1

  private:
    Panel* m_PanelsliderBlock = nullptr;
    int m_scrollType = SCROLL_TYPE_VERTICAL;
};
