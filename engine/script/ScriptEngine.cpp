/*
 * Runs scripts in one Lua state, for one engine at a time. Whatever enters Lua to run code goes
 * through State::callProtected, which meters the allowance, logs errors and leaves the stack
 * balanced. Script functions reach the game as integer handles, kept in two registry tables. After
 * a complaint from the allowance, run and call do nothing more. Both hold the State by a shared
 * pointer, so it outlasts an engine that is destroyed during a call.
 */
#include "engine/script/ScriptEngine.h"

#include <algorithm>
#include <cstring>
#include <lua.hpp>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/script/Allowance.h"
#include "engine/script/Sandbox.h"

namespace engine {
namespace {

ScriptEngine* running = nullptr;
// Shared by successive engines, so a handle left over from an earlier one doesn't name a function
// of the next. 0 means no function.
int lastHandle = 0;

// Keys of the registry: function by handle, handle by function.
char functionsKey;
// Only the addresses of these two matter: as light userdata they can't collide with a string key.
char handlesKey;

void pushRegistryTable(lua_State* state, char& key) {
    lua_pushlightuserdata(state, &key);
    lua_rawget(state, LUA_REGISTRYINDEX);
}

void createRegistryTable(lua_State* state, char& key) {
    lua_pushlightuserdata(state, &key);
    lua_newtable(state);
    lua_rawset(state, LUA_REGISTRYINDEX);
}

// Turns whatever was thrown into a text that begins with the script's name and line.
int describeError(lua_State* state) {
    if (!lua_isstring(state, 1)) {
        lua_pushfstring(state, "(an error of type %s)", luaL_typename(state, 1));
        lua_replace(state, 1);
    }
    lua_Debug place;
    // Level 0 is this handler. It runs before the stack is unwound, so the functions that led to
    // the error can still be seen.
    for (int level = 1; lua_getstack(state, level, &place); ++level) {
        lua_getinfo(state, "Sl", &place);
        // C functions have no current line, so the nearest Lua function gives the place.
        if (place.currentline <= 0) continue;
        const char* where = lua_pushfstring(state, "%s:%d: ", place.short_src, place.currentline);
        // Lua's own errors often begin with the place already. "boom" becomes "main.lua:12: boom",
        // but "main.lua:12: boom" stays as it is.
        if (strncmp(lua_tostring(state, 1), where, strlen(where)) == 0) {
            lua_pop(state, 1);
        } else {
            lua_insert(state, 1);
        }
        break;
    }
    lua_concat(state, lua_gettop(state));
    return 1;
}

// Lives on the C++ stack of ScriptEngine::call and reaches callFunction as a bare pointer, valid
// until the protected call returns.
struct Call {
    int handle;
    const std::function<void(lua_State*)>* pushArgument;
};

int callFunction(lua_State* state) {
    const Call* call = static_cast<const Call*>(lua_touserdata(state, 1));
    lua_settop(state, 0);
    pushRegistryTable(state, functionsKey);
    lua_rawgeti(state, 1, call->handle);
    // An unknown or released handle: lua_pcall fills up the missing result with nil, which the
    // caller reads as 0.
    if (lua_isnil(state, 2)) return 0;
    if (call->pushArgument) (*call->pushArgument)(state);
    // The table is at 1 and the function at 2, so whatever lies above is arguments, however many
    // pushArgument has pushed.
    lua_call(state, lua_gettop(state) - 2, 1);
    // lua_tointeger gives 0 for a boolean, so true has to become 1 here.
    if (lua_isboolean(state, 2)) lua_pushinteger(state, lua_toboolean(state, 2));
    return 1;
}

int addBindingsProtected(lua_State* state) {
    const lua_CFunction open = lua_tocfunction(state, 1);
    lua_pushcfunction(state, open);
    lua_call(state, 0, 0);
    // Its own functions let a script take an object for one of another class.
    lua_pushnil(state);
    lua_setglobal(state, "tolua");
    return 0;
}

int openStandardLibraries(lua_State* state) {
    openSandbox(state);
    createRegistryTable(state, functionsKey);
    createRegistryTable(state, handlesKey);
    return 0;
}

}  // namespace

struct ScriptEngine::State {
    // Must stand before lua, which is made from it. Lua keeps its address, so a State can't be
    // copied.
    Allowance allowance;
    lua_State* lua = allowance.createState();
    std::function<void()> onHalted;
    bool hasFailed = false;
    int lastCall = 0;
    std::vector<int> runningCalls;

    State() = default;
    State(const State&) = delete;
    State& operator=(const State&) = delete;
    ~State() {
        if (!lua) return;
        // Finalizers still run in lua_close. After a complaint the hook would stop them with an
        // error.
        lua_sethook(lua, nullptr, 0, 0);
        lua_close(lua);
    }

    // Calls the function below its arguments on the stack. An error ends here, as a line in the log.
    bool callProtected(int arguments, int results) {
        // Where the function is now and the handler will be. With a function at 1 and its argument
        // at 2 that is 1, and the function moves up to 2.
        const int handler = lua_gettop(lua) - arguments;
        lua_pushcfunction(lua, describeError);
        lua_insert(lua, handler);
        // Only the outermost call starts a new count. A script that calls the game, which calls a
        // script again, goes on with the same one.
        if (runningCalls.empty()) allowance.beginCall();
        runningCalls.push_back(++lastCall);
        bool succeeded = lua_pcall(lua, arguments, results, handler) == 0;
        runningCalls.pop_back();
        if (runningCalls.empty()) allowance.endCall();
        if (succeeded && allowance.getComplaint()) {  // the script has caught it
            succeeded = false;
            // Drops the results and puts the complaint in their place, so that it is logged like
            // an uncaught error.
            lua_settop(lua, handler);
            lua_pushstring(lua, allowance.getComplaint());
        }
        if (!succeeded) logTopError();
        // Results slide down to where the function was; after a failure nothing is left.
        lua_remove(lua, handler);
        // Emptied before it is called, so it fires once, and the callback may destroy the engine
        // or set another.
        if (allowance.getComplaint() && onHalted) std::exchange(onHalted, nullptr)();
        return succeeded;
    }

    void logTopError() {
        hasFailed = true;
        const char* text = lua_tostring(lua, -1);
        logError("Script error: %s", text ? text : "unknown");
        lua_pop(lua, 1);
    }
};

std::unique_ptr<ScriptEngine> ScriptEngine::create() {
    if (running) return nullptr;
    auto state = std::make_shared<State>();
    if (!state->lua) return nullptr;
    lua_pushcfunction(state->lua, openStandardLibraries);
    // A failure here lets go of the state, which closes Lua again.
    if (!state->callProtected(0, 0)) return nullptr;
    return std::unique_ptr<ScriptEngine>(new ScriptEngine(std::move(state)));
}

ScriptEngine* ScriptEngine::getRunning() { return running; }

ScriptEngine::ScriptEngine(std::shared_ptr<State> state) : m_state(std::move(state)) { running = this; }

ScriptEngine::~ScriptEngine() {
    running = nullptr;
    // The State may live on in a running call, which must no longer notify the owner.
    m_state->onHalted = nullptr;
}

lua_State* ScriptEngine::getState() const { return m_state->lua; }

bool ScriptEngine::hasFailed() const { return m_state->hasFailed; }

void ScriptEngine::setOnHalted(std::function<void()> onHalted) { m_state->onHalted = std::move(onHalted); }

// Each call gets a new number from 1 up, so one that was remembered can be asked for later in
// isCallRunning without being taken for another call. 0 means that none is running.
int ScriptEngine::getInnermostCall() const { return m_state->runningCalls.empty() ? 0 : m_state->runningCalls.back(); }
bool ScriptEngine::isCallRunning(int call) const { return std::ranges::count(m_state->runningCalls, call) > 0; }

bool ScriptEngine::addBindings(int (*open)(lua_State*)) {
    lua_pushcfunction(m_state->lua, addBindingsProtected);
    lua_pushcfunction(m_state->lua, open);
    return m_state->callProtected(1, 0);
}

bool ScriptEngine::run(const std::string& text, const std::string& name) {
    // luaL_loadbuffer takes compiled code as well as text, so its first byte is checked here, as
    // the sandbox does for scripts.
    if (text.starts_with(LUA_SIGNATURE[0])) {
        logError("Script error: %s is compiled code", name.c_str());
        return false;
    }
    const auto state = m_state;
    if (state->allowance.getComplaint()) return false;
    // The "@" marks the name as a file's, so messages begin with "main.lua:3:" instead of a quoted
    // piece of text.
    if (luaL_loadbuffer(state->lua, text.data(), text.size(), ("@" + name).c_str()) != 0) {
        state->logTopError();
        return false;
    }
    return state->callProtected(0, 0);
}

// The same function gets the same handle each time, and nothing is counted: one releaseFunction
// ends it for all who asked. Until then the tables keep the function from being collected.
int ScriptEngine::getFunctionHandle(lua_State* state, int stackIndex) {
    if (!lua_isfunction(state, stackIndex)) return 0;
    // Copied first, as a relative stackIndex would be off once more is pushed.
    lua_pushvalue(state, stackIndex);
    pushRegistryTable(state, handlesKey);
    lua_pushvalue(state, -2);
    lua_rawget(state, -2);
    // A function not seen before gives nil, which reads as 0.
    int handle = static_cast<int>(lua_tointeger(state, -1));
    lua_pop(state, 1);
    if (handle == 0) {
        handle = ++lastHandle;
        lua_pushvalue(state, -2);
        lua_pushinteger(state, handle);
        lua_rawset(state, -3);
        pushRegistryTable(state, functionsKey);
        lua_pushvalue(state, -3);
        lua_rawseti(state, -2, handle);
        lua_pop(state, 1);
    }
    lua_pop(state, 2);
    return handle;
}

void ScriptEngine::releaseFunction(int handle) {
    lua_State* state = m_state->lua;
    pushRegistryTable(state, handlesKey);
    pushRegistryTable(state, functionsKey);
    lua_rawgeti(state, -1, handle);
    if (!lua_isnil(state, -1)) {
        lua_pushnil(state);
        // Below the function and the nil lie the functions table and then the handles table, at
        // -4. Clearing existing entries needs no memory, so no protected call is needed.
        lua_rawset(state, -4);
        lua_pushnil(state);
        lua_rawseti(state, -2, handle);
        lua_pop(state, 2);
    } else {
        lua_pop(state, 3);
    }
}

int ScriptEngine::call(int handle) { return call(handle, nullptr); }

int ScriptEngine::call(int handle, float value) {
    return call(handle, [value](lua_State* state) { lua_pushnumber(state, value); });
}

// Returns 0 for a failed call, an unknown handle or an answer that is no number, so these look
// like a real 0.
int ScriptEngine::call(int handle, const std::function<void(lua_State*)>& pushArgument) {
    const auto state = m_state;
    if (state->allowance.getComplaint()) return 0;
    Call call{handle, pushArgument ? &pushArgument : nullptr};
    lua_pushcfunction(state->lua, callFunction);
    lua_pushlightuserdata(state->lua, &call);
    if (!state->callProtected(1, 1)) return 0;
    const int answer = static_cast<int>(lua_tointeger(state->lua, -1));
    lua_pop(state->lua, 1);
    return answer;
}

}  // namespace engine
