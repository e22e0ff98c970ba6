/*
 * Binds the windows of the bonus room and fits the collection tank into the screen. The room only
 * finds the tank; the scene then adds it as its own child and places it in the strip left of the
 * line buttons.
 */
#include "modules/in_game/minigame/newMeowing/NewMeowingMiniGameRoom.h"

#include "modules/in_game/newMeowing/NewMeowingRoller.h"
#include "modules/in_game/reels/PanelLines.h"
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

// Where the reels leave little room, the tank shrinks to stay clear of their line buttons.
bool SceneNewMeowingMiniGame::initialize() {
    constexpr float MARGIN = 3;
    if (!SceneReelBonus::initialize()) return false;
    const auto* room = NewMeowingMiniGameRoom::getInstance();
    IWindow* tank = room->getCollectionTank();
    const IWindow* lines = room->getWindows().m_PanelLineLeft;
    // The tank is optional for the scene: without it, or without the lines to measure by, the
    // scene still opens.
    if (!tank || !lines) return true;
    addChild(tank);
    const Size& size = tank->getSize();
    const float strip = lines->getScreenPosition().x;
    // Centres the tank at full size in the strip; the scale then works around its middle. With a
    // strip of 200 and a width of 240, x is -20 and the scale 194 / 240, so the tank spans 3 to
    // 197.
    tank->setPosition((strip - size.width) / 2, lines->getScreenPositionCenter().y - size.height / 2);
    tank->setAchorPoint({0.5f, 0.5f});
    tank->setScale(std::min(1.0f, (strip - 2 * MARGIN) / size.width));
    return true;
}
