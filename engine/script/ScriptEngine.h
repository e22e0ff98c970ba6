#pragma once

#include <functional>
#include <memory>
#include <string>

struct lua_State;

namespace engine {

// Runs the scripts of bonus games. One at a time. A script has the base, string, table, math and coroutine libraries
// and the time functions of os; no files, no packages, no compiled code. What it prints goes to the log.
class ScriptEngine {
  public:
    // A null when one runs already.
    static std::unique_ptr<ScriptEngine> create();
    static ScriptEngine* getRunning();
    // May come from inside a script, which then still runs to its end.
    ~ScriptEngine();

    // What tolua++ made of a package file: tolua_NAME_open. Before the first script.
    bool addBindings(int (*open)(lua_State*));

    // False, with a line in the log, when it does not compile or fails.
    bool run(const std::string& text, const std::string& name);

    bool hasFailed() const;  // a script or one of its functions, at any time
    // A script that runs too long, nests its calls too deeply or takes too much memory fails, and is never called
    // again.
    void setOnHalted(std::function<void()> onHalted);

    // The handle of the function at a place of the stack: the same function always has the same one, and no handle is
    // used twice in a process. 0 for anything else. A binding hands on the state that it was called with, since a
    // coroutine has a stack of its own.
    int getFunctionHandle(lua_State* state, int stackIndex);
    int getFunctionHandle(int stackIndex) { return getFunctionHandle(getState(), stackIndex); }
    void releaseFunction(int handle);

    // 0 when the function is gone, fails (a line in the log) or answers nothing; true is 1.
    int call(int handle);
    int call(int handle, float value);
    // With an argument that the function pushes itself.
    int call(int handle, const std::function<void(lua_State*)>& pushArgument);

    // Each run and each call has a number, never 0. What it was given may be used while it is running.
    int getInnermostCall() const;
    bool isCallRunning(int call) const;

    lua_State* getState() const;

  private:
    struct State;
    explicit ScriptEngine(std::shared_ptr<State> state);
    std::shared_ptr<State> m_state;  // a call under way holds it as well
};

}  // namespace engine
