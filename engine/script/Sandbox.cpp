#include "engine/script/Sandbox.h"

#include <lua.hpp>

#include "engine/base/Log.h"

// Lua leaves these functions by longjmp when something fails: nothing in them may need a destructor then.

namespace engine {
namespace {

// A compiled script can make the interpreter read and write anywhere, so only text is taken.
int compile(lua_State* state, const char* text, size_t size, const char* name) {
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
    return compile(state, text, size, luaL_optstring(state, 2, text));
}

// The text comes in pieces, until a call gives none.
int load(lua_State* state) {
    luaL_checktype(state, 1, LUA_TFUNCTION);
    const char* name = luaL_optstring(state, 2, "=(load)");
    lua_settop(state, 2);
    lua_pushliteral(state, "");
    for (;;) {
        lua_pushvalue(state, 1);
        lua_call(state, 0, 1);
        if (lua_isnil(state, -1) || (lua_isstring(state, -1) && lua_objlen(state, -1) == 0)) break;
        if (!lua_isstring(state, -1)) return luaL_error(state, "reader function must return a string");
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
    lua_newtable(state);
    for (const char* name : {"time", "clock", "date"}) {
        lua_getfield(state, -2, name);
        lua_setfield(state, -2, name);
    }
    lua_setglobal(state, LUA_OSLIBNAME);
    lua_pop(state, 1);
}

}  // namespace

void openSandbox(lua_State* state) {
    openLibrary(state, "", luaopen_base);
    openLibrary(state, LUA_STRLIBNAME, luaopen_string);
    openLibrary(state, LUA_TABLIBNAME, luaopen_table);
    openLibrary(state, LUA_MATHLIBNAME, luaopen_math);
    openLibrary(state, LUA_OSLIBNAME, luaopen_os);
    keepTimeFunctions(state);
    removeFrom(state, "_G", "dofile");
    removeFrom(state, "_G", "loadfile");
    removeFrom(state, "_G", "newproxy");  // its finalizers would run scripts at any moment
    removeFrom(state, LUA_STRLIBNAME, "dump");
    lua_register(state, "loadstring", loadString);
    lua_register(state, "load", load);
    lua_register(state, "print", print);
}

}  // namespace engine
