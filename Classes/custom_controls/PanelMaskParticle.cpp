/*
 * Switches a mask and its look for the shows above it.
 */
#include "custom_controls/PanelMaskParticle.h"

#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelMaskParticle, PanelParser>("PanelMaskParticle");

bool PanelMaskParticle::postAttachedFromXml() { return bind(m_PanelMask, "m_PanelMask"); }

void PanelMaskParticle::setMaskVisible(bool visible) {
    if (m_PanelMask) m_PanelMask->setVisible(visible);
    // The panel's virtual state is the reverse of the mask's visibility, so both change together
    // here.
    setWindowState(WINDOW_STATE_VIRTUAL, !visible);
}

void PanelMaskParticle::setMaskStyle(int style) {
    if (!m_PanelMask) return;
    // Any other style leaves the mask as it is.
    if (style == 0) m_PanelMask->setBgStyle("ngs_slots_border_mask4");
    if (style == 1) m_PanelMask->setBgStyle("ngs_slots_border_mask1");
}
