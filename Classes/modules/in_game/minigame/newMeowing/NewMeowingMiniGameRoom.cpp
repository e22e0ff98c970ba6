#include "modules/in_game/minigame/newMeowing/NewMeowingMiniGameRoom.h"

#include "modules/in_game/newMeowing/NewMeowingRoller.h"
#include "modules/in_game/special/sceneWindow.h"
#include "modules/in_game/windows/PanelChildOperContainer.h"

NewMeowingMiniGameRoom* NewMeowingMiniGameRoom::getInstance() { return sceneWindow<NewMeowingMiniGameRoom>(); }

void NewMeowingMiniGameRoom::bindOwnWindows() {
    bind(m_windows.m_PanelBg, "m_PanelBg");
    for (int column = 0; column < GameDefine::COLUMNS; ++column) bindRoller<NewMeowingRoller>(column);
    bind(m_windows.m_PanelSubFloatMask, "m_PanelSubFloatMask");
    bind(m_windows.m_PanelOpercontainer, "m_PanelOpercontainer");
    bind(m_PanelCollectionTank, "m_PanelCollectionTank");
}

// Where the reels leave little room, the tank shrinks to stay clear of them.
bool SceneNewMeowingMiniGame::initialize() {
    constexpr float MARGIN = 5;
    if (!SceneReelBonus::initialize()) return false;
    const auto* room = NewMeowingMiniGameRoom::getInstance();
    IWindow* tank = room->getCollectionTank();
    if (!tank || room->getRollers().empty()) return true;
    addChild(tank);
    tank->setPosition(MARGIN, (getSize().height - tank->getSize().height) / 2);
    tank->setAchorPoint({0, 0.5f});
    tank->setScale(
        std::min(1.0f, (room->getRollers().front()->getScreenPosition().x - MARGIN) / tank->getSize().width));
    return true;
}
