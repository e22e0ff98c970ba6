/*
 * Binds the Zeus room's background, rollers and main game windows, and pairs the room with its pay
 * table in a scene.
 */
#include "modules/in_game/zeus/ZeusGameRoom.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/special/sceneWindow.h"
#include "modules/in_game/zeus/ZeusDefine.h"
#include "modules/in_game/zeus/ZeusPayTable.h"
#include "modules/in_game/zeus/ZeusRoller.h"

ZeusGameRoom* ZeusGameRoom::getInstance() { return sceneWindow<ZeusGameRoom>(); }

void ZeusGameRoom::bindOwnWindows() {
    bind(m_windows.m_PanelBg, "m_PanelBg");
    for (int column = 0; column < GameDefine::COLUMNS; ++column) {
        // A missing roller is skipped. The flag is true for columns 1 to 3: clearing bit 4 leaves
        // 0 for columns 0 and 4.
        if (auto* roller = bindRoller<ZeusRoller>(column))
            roller->setNeedBigIconFalg(ZeusDefine::isNeedBigIcon(column));
    }
    bindMainGameWindows();
}

SceneZeus::SceneZeus() : SceneSpecialGame(ZeusGameRoom::getInstance(), ZeusPayTable::getInstance()) {}
