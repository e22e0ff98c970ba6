#include "custom_controls/PanelMaskParticle.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelMaskParticle, PanelParser>("PanelMaskParticle");

bool PanelMaskParticle::postAttachedFromXml() {
    m_PanelMask = findChildById("m_PanelMask", true);
    return Panel::postAttachedFromXml();
}

void PanelMaskParticle::setMaskVisible(bool visible) {
    if (m_PanelMask) m_PanelMask->setVisible(visible);
    setWindowState(WINDOW_STATE_VIRTUAL, !visible);
}

void PanelMaskParticle::setMaskStyle(int style) {
    if (!m_PanelMask || style < 0 || style > 1) return;
    m_PanelMask->setBgStyle(style == 0 ? "ngs_slots_border_mask4" : "ngs_slots_border_mask1");
}
