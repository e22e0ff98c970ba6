#pragma once

#include <memory>
#include <string>

#include "engine/script/ScriptEngine.h"

// The script engine of the bonus game that runs.
class ScriptMgr {
  public:
    // What scripts may use of the game.
    struct Bindings {
        bool (*open)(engine::ScriptEngine& scripts) = nullptr;  // for each new engine
        void (*close)() = nullptr;                              // after it has gone
    };

    static ScriptMgr* getInstance();
    bool initialize() { return true; }
    void terminate() {}
    void setBindings(const Bindings& bindings) { m_bindings = bindings; }

    // One at a time. The engine of a script that fails stays, too, until it is cleared.
    bool runScriptFile(const std::string& path);
    void clearScriptFile();
    engine::ScriptEngine* getScriptEngine() const { return m_engine.get(); }  // null while no script runs

  private:
    Bindings m_bindings;
    std::unique_ptr<engine::ScriptEngine> m_engine;
};
