/*
 * Passes the calls of the screen on to the one board, which becomes a child of the scene and is
 * centred once it has started. If the board can't start, neither does the scene.
 */
#include "modules/meta_game/board/SceneMetaGame.h"

#include "modules/meta_game/board/PanelMetaGame.h"
#include "ui/CoordinateUtil.h"

bool SceneMetaGame::initialize() {
    auto* board = PanelMetaGame::getInstance();
    addChild(board);  // it goes with the scene, also with one that doesn't start
    if (!board->initialize()) return false;
    CoordinateUtil::centerWindow(board);
    return true;
}

void SceneMetaGame::terminate() { PanelMetaGame::getInstance()->terminate(); }
void SceneMetaGame::onEnterScreen() { PanelMetaGame::getInstance()->onEnterScreen(); }
void SceneMetaGame::onExitScreen() { PanelMetaGame::getInstance()->onExitScreen(); }
