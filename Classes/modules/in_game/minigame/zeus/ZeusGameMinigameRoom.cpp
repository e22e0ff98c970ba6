/*
 * Binds the windows of the Zeus bonus room and prepares the rollers on which a big icon can stand,
 * by giving them the panels its effects are drawn on.
 */
#include "modules/in_game/minigame/zeus/ZeusGameMinigameRoom.h"

#include "modules/in_game/special/sceneWindow.h"
#include "modules/in_game/zeus/ZeusDefine.h"
#include "modules/in_game/zeus/ZeusRoller.h"
#include "utils/Localization.h"

ZeusGameMinigameRoom* ZeusGameMinigameRoom::getInstance() { return sceneWindow<ZeusGameMinigameRoom>(); }

void ZeusGameMinigameRoom::bindOwnWindows() {
    bind(m_windows.m_PanelBg, "m_PanelBg");
    bind(m_windows.m_PanelAutoSpin, "m_PanelAutoSpin");
    bind(m_windows.m_PanelNWinMinigameParticle, "m_PanelNWinMinigameParticle");
    for (int column = 0; column < GameDefine::COLUMNS; ++column) {
        auto* roller = bindRoller<ZeusRoller>(column);
        // The other columns need only their roller, and a roller that wasn't found can't be
        // prepared.
        if (!roller || !ZeusDefine::isNeedBigIcon(column)) continue;
        Panel* effects = nullptr;
        Panel* floatLayer = nullptr;
        bind(effects, formatText("m_PanelEffects%d", column));
        // This layer is looked up inside m_PanelFrontBg, unlike the effects panel. It is made
        // visible here, whatever the layout says.
        if (bind(floatLayer, "m_PanelFrontBg/" + formatText("m_PanelRollerFloatLayer%d", column))) {
            floatLayer->setVisible(true);
        }
        roller->setNeedBigIconFalg(true);
        // Either panel is passed on even if it wasn't found, and is null then.
        roller->setRollerEffectNode(effects);
        roller->setEffectFloatLayer(floatLayer);
    }
}
