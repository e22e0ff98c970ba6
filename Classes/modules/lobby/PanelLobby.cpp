#include "modules/lobby/PanelLobby.h"

#include "custom_controls/PanelMaskParticle.h"
#include "modules/in_game/HandlerTheme.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

PanelLobby* PanelLobby::getInstance() { return onlyOne<PanelLobby>(); }

void PanelLobby::requestEnterTheme(int themeId) {
    if (themeId != 0) HandlerTheme::getInstance()->requestEnterTheme(themeId);
}

PanelMaskParticle* PanelLobby::getPanelMaskParticle() {
    if (m_PanelMaskParticle) return m_PanelMaskParticle;
    m_PanelMaskParticle = new PanelMaskParticle;
    auto* mask = new Panel(m_PanelMaskParticle);
    mask->setId("m_PanelMask");
    for (auto* window : {static_cast<IWindow*>(m_PanelMaskParticle), static_cast<IWindow*>(mask)}) {
        window->setSize(UiSystem::getInstance()->getDesignScreenSize());
    }
    m_PanelMaskParticle->postAttachedFromXml();
    return m_PanelMaskParticle;
}

void PanelLobby::setParticleMaskViewState(bool visible) { getPanelMaskParticle()->setMaskVisible(visible); }
