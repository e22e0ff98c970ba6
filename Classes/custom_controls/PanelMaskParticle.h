#pragma once

#include "ui/IWindow.h"

// Holds the great win shows, over a mask that darkens the room and takes its touches.
class PanelMaskParticle : public Panel {
  public:
    using Panel::Panel;

    bool postAttachedFromXml() override;

    IWindow* getPanelMask() const { return m_PanelMask; }
    void setMaskVisible(bool visible);
    void setMaskStyle(int style);  // 0 or 1

  private:
    Panel* m_PanelMask = nullptr;
};
