/*
 * Binds the background panel, one NewMeowingRoller for each column and the main game's windows,
 * and builds the scene from the shared room and pay table.
 */
#include "modules/in_game/newMeowing/NewMeowingGameRoom.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/newMeowing/NewMeowingPayTable.h"
#include "modules/in_game/newMeowing/NewMeowingRoller.h"
#include "modules/in_game/special/sceneWindow.h"

NewMeowingGameRoom* NewMeowingGameRoom::getInstance() { return sceneWindow<NewMeowingGameRoom>(); }

void NewMeowingGameRoom::bindOwnWindows() {
    bind(m_windows.m_PanelBg, "m_PanelBg");
    // NewMeowingReel casts its columns to NewMeowingRoller unchecked, so this type must stay.
    for (int column = 0; column < GameDefine::COLUMNS; ++column) bindRoller<NewMeowingRoller>(column);
    bindMainGameWindows();
}

SceneNewMeowing::SceneNewMeowing()
    : SceneSpecialGame(NewMeowingGameRoom::getInstance(), NewMeowingPayTable::getInstance()) {}
