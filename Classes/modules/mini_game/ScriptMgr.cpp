/*
 * Runs one bonus-game script at a time in an engine of its own. The engine is kept before anything
 * in it can fail, so after a failed open or run another script is refused until clearScriptFile()
 * drops it.
 */
#include "modules/mini_game/ScriptMgr.h"

#include "modules/mini_game/MiniGameMgr.h"
#include "platform/LogUtil.h"
#include "utils/FileUtil.h"
#include "utils/OnlyOne.h"

ScriptMgr* ScriptMgr::getInstance() { return onlyOne<ScriptMgr>(); }

bool ScriptMgr::runScriptFile(const std::string& path) {
    if (m_engine) return false;
    std::string text;
    if (!FileUtil::readFileIntoString(text, path)) {
        LogUtil::getInstance()->error("Load script from file failed %s", path.c_str());
        // No engine exists yet, so another run can be tried without clearing.
        return false;
    }
    m_engine = engine::ScriptEngine::create();
    if (!m_engine || (m_bindings.open && !m_bindings.open(*m_engine))) return false;
    m_engine->setOnHalted([] { MiniGameMgr::getInstance()->abandonMiniGame(); });
    return m_engine->run(text, path);
}

void ScriptMgr::clearScriptFile() {
    if (!m_engine) return;
    m_engine.reset();
    if (m_bindings.close) m_bindings.close();
}
