#pragma once

#include <functional>
#include <memory>
#include <string>

struct lua_State;

namespace engine {

// Runs the scripts of bonus games. One at a time. A script has the base, string, table, math and coroutine libraries
// and the time functions of os; no files, no packages, no compiled code.
class ScriptEngine {
  public:
    // A null when one runs already.
    static std::unique_ptr<ScriptEngine> create();
    static ScriptEngine* getRunning();
    ~ScriptEngine();

    // False, with a line in the log, when it does not compile or fails.
    bool run(const std::string& text, const std::string& name);

    // The handle of the function at a place of the stack: the same function always has the same one, and no handle is
    // used twice in a process. 0 for anything else.
    int getFunctionHandle(int stackIndex);
    void releaseFunction(int handle);

    // 0 when the function is gone, fails (a line in the log) or answers nothing.
    int call(int handle);
    int call(int handle, float value);
    // With an argument that the function pushes itself.
    int call(int handle, const std::function<void(lua_State*)>& pushArgument);

    lua_State* getState() const;

  private:
    ScriptEngine();
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine
