/*
 * Copies what a room has bound into the ROOM_tag a loop works with, and adds the light positions
 * and reel gaps that the room works out. The room has to be initialized first, or its windows are
 * still null and it has no columns.
 */
#include "modules/in_game/special/SpecialLoop.h"

#include "modules/in_game/windows/PanelInGameMask.h"

void describeRoom(SpecialGameRoom& panel, SlotsProxy::ROOM_tag& room) {
    const auto& windows = panel.getWindows();
    room.room = &panel;
    room.outlineLayer = windows.m_PanelOutline;
    room.mask = windows.m_Panel_Mask;
    room.particlePanel = windows.m_PanelParticle;
    room.winTipPanel = windows.m_PanelWinTip;
    room.winTipLabel = windows.m_LbWinTipCoins;
    room.freeSpinPanel = windows.m_PanelFreeSpin;
    room.freeSpinLabel = windows.m_LblNumFreeSpin;
    room.autoSpinPanel = windows.m_PanelAutoSpin;
    room.freeSpinBetPanel = windows.m_PanelFreespinBet;
    room.freeSpinBetLabel = windows.m_LbFreespinBet;
    room.leftLines = windows.m_PanelLineLeft;
    room.rightLines = windows.m_PanelLineRight;
    room.reelMask = windows.m_ReelMask;
    room.subFloatLayer = windows.m_PanelSubFloatLayer;
    room.subFloatMask = windows.m_PanelSubFloatMask;
    room.floatIconLayer = windows.m_FloatIconLayer;
    panel.getLightPos(room.lightPositions);

    std::vector<Point> lower;
    std::vector<Point> upper;
    panel.collectSplitterPos(lower, upper);
    // The two ends are paired by index, so upper needs at least as many points as lower. Splitters
    // are appended to those already there.
    for (size_t i = 0; i < lower.size(); ++i) room.splitters.push_back({room.outlineLayer, lower[i], upper[i]});
}
