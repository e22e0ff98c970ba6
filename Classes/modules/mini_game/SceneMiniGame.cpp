#include "modules/mini_game/SceneMiniGame.h"

#include "modules/mini_game/MiniGameMgr.h"
#include "modules/mini_game/ScriptMgr.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"

void SceneMiniGame::onEnterScreen() {
    UiSystem::getInstance()->recycleTextures(true);
    if (!MiniGameMgr::getInstance()->startMiniGame(this)) MiniGameMgr::getInstance()->abandonMiniGame();
}

void SceneMiniGame::onExitScreen() {
    MiniGameMgr::getInstance()->endMiniGame();
    UiResMgr::getInstance()->enumlateImageInfo(this, &SceneMiniGame::releaseBonusImage);
}

// A game is played to its end, unless its script has failed and may never get there.
bool SceneMiniGame::onKeyPressed(int key) {
    const engine::ScriptEngine* scripts = ScriptMgr::getInstance()->getScriptEngine();
    if (key != UiSystem::KEY_CODE_BACK || !scripts || !scripts->hasFailed()) return false;
    MiniGameMgr::getInstance()->abandonMiniGame();
    return true;
}

void SceneMiniGame::releaseBonusImage(UiResMgrEvent& event) {
    const std::string& id = event.image->getId();
    if (id.find("theme") != std::string::npos && id.find("mini_game") != std::string::npos) event.image->reset();
}
