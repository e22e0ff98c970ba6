#pragma once

#include "engine/script/ScriptEngine.h"

// The script engine of the bonus game that runs.
class ScriptMgr {
  public:
    static ScriptMgr* getInstance();
    bool initialize() { return true; }
    void terminate() {}

    // Null while no script runs.
    engine::ScriptEngine* getScriptEngine() const { return engine::ScriptEngine::getRunning(); }
};
