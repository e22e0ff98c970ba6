#include "modules/mini_game/SceneMiniGame.h"

#include "modules/mini_game/HandlerMiniGame.h"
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

// A game is played to its end, unless its script may never get there: it has failed, or doesn't go on after a refusal.
bool SceneMiniGame::onKeyPressed(int key) {
    const engine::ScriptEngine* scripts = ScriptMgr::getInstance()->getScriptEngine();
    const bool isRefused = HandlerMiniGame::getInstance()->getFindPairResult() != 0;
    if (key != UiSystem::KEY_CODE_BACK || !scripts || (!scripts->hasFailed() && !isRefused)) return false;
    MiniGameMgr::getInstance()->abandonMiniGame();
    return true;
}

void SceneMiniGame::releaseBonusImage(UiResMgrEvent& event) {
    const std::string& id = event.image->getId();
    if (id.find("theme") != std::string::npos && id.find("mini_game") != std::string::npos) event.image->reset();
}
