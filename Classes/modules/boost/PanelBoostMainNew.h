#pragma once

#include "ui/IWindow.h"

// The boost button of the game room. No boost can be picked.
class PanelBoostMainNew : public Panel {
  public:
    explicit PanelBoostMainNew(IWindow* parent);
    ~PanelBoostMainNew() override;

    static PanelBoostMainNew* getInstance() { return m_pInstance; }  // the last from a layout, or null

    void adjustBoostLayer(IWindow* /*layer*/) {}  // its pop-up goes there
    void notifySpinBegin() { m_isSpinning = true; }
    void notifyUseItem() { m_isSpinning = false; }  // the boost of the spin was shown
    void spinReset() { m_isSpinning = false; }
    void closeBoostPanel() {}
    int getNumSpinAssItemsBeingUsed(int itemId) const;  // by the spin that runs
    Point getBoostBtnScreenCenterPos() const { return getScreenPositionCenter(); }

  private:
    static inline PanelBoostMainNew* m_pInstance = nullptr;

    bool m_isSpinning = false;
    int m_selectedItem = 0;
    int m_consumedCount = 0;
};
