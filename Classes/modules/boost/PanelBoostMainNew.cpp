#include "modules/boost/PanelBoostMainNew.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelBoostMainNew, PanelParser>("PanelBoostMainNew");

PanelBoostMainNew::PanelBoostMainNew(IWindow* parent) : Panel(parent) { m_pInstance = this; }

PanelBoostMainNew::~PanelBoostMainNew() {
    if (m_pInstance == this) m_pInstance = nullptr;
}

int PanelBoostMainNew::getNumSpinAssItemsBeingUsed(int itemId) const {
    return m_isSpinning && itemId == m_selectedItem ? m_consumedCount : 0;
}
