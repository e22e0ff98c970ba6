/*
 * Opens a few of Lua's libraries in a new state, then takes out or replaces what scripts shall not
 * have. The replacements for loadstring and load share compile, which takes only source text. The
 * pattern functions are wrapped to limit their patterns, print writes to the log, and xpcall calls
 * its handler late. The libraries must be opened before all this, as opening them would put the
 * original functions back.
 */
#include "engine/script/Sandbox.h"

#include <lua.hpp>

#include "engine/base/Log.h"

// Lua leaves these functions by longjmp when something fails: nothing in them may need a destructor then.

namespace engine {
namespace {

// A compiled script can make the interpreter read and write anywhere, so only text is taken.
int compile(lua_State* state, const char* text, size_t size, const char* name) {
    // Lies below the message on failure, so that the script gets nil and the message. On success
    // only the function on top is returned.
    lua_pushnil(state);
    if (size > 0 && text[0] == LUA_SIGNATURE[0]) {
        lua_pushfstring(state, "%s: compiled code is refused", name);
        return 2;
    }
    return luaL_loadbuffer(state, text, size, name) == 0 ? 1 : 2;
}

int loadString(lua_State* state) {
    size_t size = 0;
    const char* text = luaL_checklstring(state, 1, &size);
    // Without a name, the text itself names the chunk.
    return compile(state, text, size, luaL_optstring(state, 2, text));
}

// The text comes in pieces, until a call gives none.
int load(lua_State* state) {
    luaL_checktype(state, 1, LUA_TFUNCTION);
    const char* name = luaL_optstring(state, 2, "=(load)");
    // Fixes the places: the reader at 1, the name at 2 and the text collected so far at 3. The
    // name stays on the stack, which keeps its pointer valid.
    lua_settop(state, 2);
    lua_pushliteral(state, "");
    for (;;) {
        lua_pushvalue(state, 1);
        lua_call(state, 0, 1);
        if (lua_isnil(state, -1) || (lua_isstring(state, -1) && lua_objlen(state, -1) == 0)) break;
        if (!lua_isstring(state, -1)) return luaL_error(state, "reader function must return a string");
        // Joins all pieces before anything is compiled, so compile sees the true first byte
        // however the text was cut up.
        lua_concat(state, 2);
    }
    lua_pop(state, 1);
    size_t size = 0;
    const char* text = lua_tolstring(state, -1, &size);
    return compile(state, text, size, name);
}

int print(lua_State* state) {
    const int count = lua_gettop(state);
    lua_getglobal(state, "tostring");
    lua_pushliteral(state, "");
    // Above the arguments lie tostring, at count + 1, and the growing line. Each round joins line,
    // tab and text, the first one only line and text.
    for (int i = 1; i <= count; ++i) {
        if (i > 1) lua_pushliteral(state, "\t");
        lua_pushvalue(state, count + 1);
        lua_pushvalue(state, i);
        lua_call(state, 1, 1);
        if (!lua_isstring(state, -1)) return luaL_error(state, "'tostring' must return a string to 'print'");
        lua_concat(state, i > 1 ? 3 : 2);
    }
    logInfo("script: %s", lua_tostring(state, -1));
    return 0;
}

// The handler is called afterwards. Called in the middle of an overdrawn allowance's error, nothing could stop it.
int callWithHandler(lua_State* state) {
    luaL_checkany(state, 2);
    lua_settop(state, 2);
    // Puts the handler below the function, where it outlasts the call and its results.
    lua_insert(state, 1);
    const bool succeeded = lua_pcall(state, 0, LUA_MULTRET, 0) == 0;
    luaL_checkstack(state, 2, "too many results");
    if (!succeeded) {
        lua_pushvalue(state, 1);
        // The stack is now handler, handler, message, and the call turns the upper two into one
        // answer. If the handler fails, its own error is that answer.
        lua_insert(state, 2);
        lua_pcall(state, 1, 1, 0);
    }
    lua_pushboolean(state, succeeded);
    // The handler's place takes the success flag, so a function that returns 5 and 6 gives true,
    // 5, 6.
    lua_replace(state, 1);
    return lua_gettop(state);
}

// The matcher calls itself for each item of a pattern, without a limit.
int matchShortPattern(lua_State* state) {
    constexpr size_t LONGEST_PATTERN = 256;
    luaL_argcheck(state, lua_type(state, 2) != LUA_TSTRING || lua_objlen(state, 2) <= LONGEST_PATTERN, 2,
                  "the pattern is too long");
    // Calls the original in the same frame, so it finds the arguments and leaves its results as if
    // called directly.
    return lua_tocfunction(state, lua_upvalueindex(1))(state);
}

void limitPatterns(lua_State* state) {
    lua_getglobal(state, LUA_STRLIBNAME);
    for (const char* name : {"find", "match", "gmatch", "gfind", "gsub"}) {
        lua_getfield(state, -1, name);
        // A name that the library lacks stays nil. Methods of strings look in this same table, so
        // text:find(...) is limited too.
        if (lua_iscfunction(state, -1)) lua_pushcclosure(state, matchShortPattern, 1);
        lua_setfield(state, -2, name);
    }
    lua_pop(state, 1);
}

void openLibrary(lua_State* state, const char* name, lua_CFunction open) {
    lua_pushcfunction(state, open);
    lua_pushstring(state, name);
    lua_call(state, 1, 0);
}

void removeFrom(lua_State* state, const char* library, const char* name) {
    lua_getglobal(state, library);
    lua_pushnil(state);
    lua_setfield(state, -2, name);
    lua_pop(state, 1);
}

void keepTimeFunctions(lua_State* state) {
    lua_getglobal(state, LUA_OSLIBNAME);
    // A new table with the three wanted functions drops everything else in os, whatever it is
    // called.
    lua_newtable(state);
    for (const char* name : {"time", "clock", "date"}) {
        // Here -2 is the old table; with the value pushed, -2 in the next line is the new one.
        lua_getfield(state, -2, name);
        lua_setfield(state, -2, name);
    }
    lua_setglobal(state, LUA_OSLIBNAME);
    lua_pop(state, 1);
}

}  // namespace

// Any step may raise a Lua error, such as for lack of memory, so it has to run inside a protected
// call.
void openSandbox(lua_State* state) {
    openLibrary(state, "", luaopen_base);
    openLibrary(state, LUA_STRLIBNAME, luaopen_string);
    openLibrary(state, LUA_TABLIBNAME, luaopen_table);
    openLibrary(state, LUA_MATHLIBNAME, luaopen_math);
    openLibrary(state, LUA_OSLIBNAME, luaopen_os);
    keepTimeFunctions(state);
    limitPatterns(state);
    removeFrom(state, "_G", "dofile");
    removeFrom(state, "_G", "loadfile");
    removeFrom(state, "_G", "newproxy");  // its finalizers would run scripts at any moment
    // It would give compiled code, which compile refuses anyway.
    removeFrom(state, LUA_STRLIBNAME, "dump");
    lua_register(state, "loadstring", loadString);
    lua_register(state, "load", load);
    lua_register(state, "print", print);
    lua_register(state, "xpcall", callWithHandler);
}

}  // namespace engine
