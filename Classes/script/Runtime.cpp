/*
 * Connects Lua to the bound classes in place of the tolua++ run time. The declare functions fill a
 * table of Class records shared by all Lua states, and give each state a global table per class. A
 * script's access to a member arrives in readMember, writeMember or construct, which look it up
 * along the base classes and run the bound function through callSafely. That function checks its
 * arguments with the is functions and hands results back with the push functions, wrapped in a
 * Reference. beginClass has to come before the variables and constants of a class, because they go
 * to classBeingDeclared.
 */
#include "script/Runtime.h"

#include <cstdio>
#include <cstring>
#include <map>
#include <string_view>

#include "engine/script/ScriptEngine.h"
#include "script/BoundClasses.h"
#include "script/Possessions.h"

// Lua leaves a function by longjmp when it fails. Whatever needs a destructor is gone before such a call.

namespace script {

// Either a function, a variable with get and perhaps set, or a constant. A member without function
// and get is read as a constant.
struct Member {
    lua_CFunction function = nullptr;
    lua_CFunction get = nullptr;
    lua_CFunction set = nullptr;
    lua_Number constant = 0;
};

struct Class {
    std::string name;
    const Class* base = nullptr;
    std::map<std::string, Member, std::less<>> members;

    bool isKindOf(std::string_view other) const { return name == other || (base && base->isKindOf(other)); }
    // Own members are searched before those of the base, so a derived class can replace an
    // inherited one.
    const Member* find(std::string_view member) const {
        const auto found = members.find(member);
        return found != members.end() ? &found->second : base ? base->find(member) : nullptr;
    }
};

namespace {

// Null outside a class, where declareFunction makes global functions.
Class* classBeingDeclared = nullptr;
// Compared and not dereferenced, so it may outlive its object.
const void* newestObject = nullptr;

constexpr size_t MOST_LIST_BYTES = 32 << 20;
size_t listBytes = 0;  // of all lists and byte arrays that scripts hold

// Keys of Lua tables.
char referenceMark;  // in the metatable of our userdata
char classMark;      // in that of a class's table
char knownObjects;   // in the registry: the userdata of an object, as long as the script holds it

// "const Label" becomes "Label". The result points into the argument and must not outlive it.
std::string_view withoutConst(std::string_view name) { return name.starts_with("const ") ? name.substr(6) : name; }

// The same for all scripts.
Class& getClass(std::string_view name) {
    // The map is not destroyed at exit, and its nodes don't move when others are added, so the
    // bare Class pointers kept in metatables and references stay valid.
    static auto& classes = *new std::map<std::string, Class, std::less<>>;
    Class& type = classes[std::string(withoutConst(name))];
    if (type.name.empty()) type.name = withoutConst(name);
    return type;
}

// Our metatables hold the address of their Class under the mark. Scripts can't forge the key, as
// Lua gives them no way to make a light userdata. The stack is left as it was.
void* findMark(lua_State* state, int index, char& mark) {
    if (!lua_getmetatable(state, index)) return nullptr;
    lua_pushlightuserdata(state, &mark);
    lua_rawget(state, -2);
    void* value = lua_touserdata(state, -1);
    lua_pop(state, 2);
    return value;
}

const Class* findClassOf(lua_State* state, int index) {
    const Reference* reference = findReference(state, index);
    return reference ? reference->type : static_cast<const Class*>(findMark(state, index, classMark));
}

// Those among a call's arguments and results: no others can have grown.
void weighLists(lua_State* state) {
    // findMark needs two slots, for the metatable and the key.
    luaL_checkstack(state, 2, "too many arguments");
    for (int index = lua_gettop(state); index > 0; --index) {
        Reference* list = findReference(state, index);
        if (!list || !list->weigh) continue;
        // Takes the old weight off the total before the new one is added: a list that grew from
        // 400 to 1000 bytes adds 600. One that is on the stack twice changes nothing the second
        // time.
        listBytes -= std::exchange(list->weight, list->weigh(list->value));
        listBytes += list->weight;
    }
}

// The emptied reference keeps its type, so it can still be checked, and its weight can't be
// subtracted again when it is collected.
Reference takeContents(Reference& reference) {
    listBytes -= reference.weight;
    return std::exchange(reference, {.type = reference.type});
}

// The generated code knows a method by its name in C++, which need not be the script's.
int callSafely(lua_State* state, lua_CFunction function, const char* name = nullptr) {
    char complaint[200] = "";
    ArgumentError wrong{};
    try {
        // Lists that the script has dropped still count until they are collected, so they get that
        // chance before the call is refused.
        if (listBytes > MOST_LIST_BYTES) lua_gc(state, LUA_GCCOLLECT, 0);
        require(listBytes <= MOST_LIST_BYTES, "the lists take too much memory");
        const int results = function(state);
        weighLists(state);
        return results;
    } catch (const ArgumentError& error) {
        wrong = error;
    } catch (const std::exception& error) {
        snprintf(complaint, sizeof complaint, "%s", error.what());
    }
    if (wrong.message && name && std::string_view(wrong.message).starts_with("invalid 'self'")) {
        return luaL_error(state, "invalid 'self' in function '%s'", name);
    }
    if (wrong.message) tolua_error(state, wrong.message, &wrong.argument);
    return luaL_error(state, "%s", complaint);
}

int callBoundFunction(lua_State* state) {
    return callSafely(state, lua_tocfunction(state, lua_upvalueindex(1)), lua_tostring(state, lua_upvalueindex(2)));
}

// The function and its script name become the two upvalues that callBoundFunction reads.
void pushBoundFunction(lua_State* state, lua_CFunction function, const char* name) {
    lua_pushcfunction(state, function);
    lua_pushstring(state, name);
    lua_pushcclosure(state, callBoundFunction, 2);
}

// The key is the second argument; a number is the index of a list.
const Member* findMember(lua_State* state, const char* nameForNumbers) {
    const Class* type = findClassOf(state, 1);
    if (lua_type(state, 2) == LUA_TNUMBER) return type->find(nameForNumbers);
    return lua_type(state, 2) == LUA_TSTRING ? type->find(lua_tostring(state, 2)) : nullptr;
}

int readMember(lua_State* state) {
    const Member* member = findMember(state, ".geti");
    // An unknown member reads as nil, as in a plain table.
    if (!member) return 0;
    if (lua_type(state, 2) == LUA_TNUMBER) return callSafely(state, member->function);
    if (member->get) return callSafely(state, member->get);
    if (member->function) {
        pushBoundFunction(state, member->function, lua_tostring(state, 2));
    } else {
        lua_pushnumber(state, member->constant);
    }
    return 1;
}

int writeMember(lua_State* state) {
    const Member* member = findMember(state, ".seti");
    if (member && lua_type(state, 2) == LUA_TNUMBER) return callSafely(state, member->function);
    if (!member || !member->set) {
        return luaL_error(state, "'%s' cannot be assigned", lua_isstring(state, 2) ? lua_tostring(state, 2) : "?");
    }
    // The setter expects the object and the value as its first two arguments. The index operator
    // above needs the key, so there it stays.
    lua_remove(state, 2);
    return callSafely(state, member->set);
}

// Looks at the class's own members and not at the base, or a class without a constructor would
// produce an object of its base.
int construct(lua_State* state) {
    const Class* type = findClassOf(state, 1);
    const auto constructor = type->members.find("new_local");
    if (constructor == type->members.end()) return luaL_error(state, "'%s' has no constructor", type->name.c_str());
    return callSafely(state, constructor->second.function);
}

int collect(lua_State* state) {
    // Lua frees the memory without running a destructor. Moving the contents out lets them be
    // destroyed here, together with a value that the script owns.
    const Reference last = takeContents(*static_cast<Reference*>(lua_touserdata(state, 1)));
    Possessions::get().dropIfUnused(last.dispatcher.get());
    return 0;
}

// Scripts don't get to see it.
void pushMetatable(lua_State* state, char& mark, const Class& type, const char* name, lua_CFunction function) {
    lua_newtable(state);
    const luaL_Reg functions[] = {{"__index", readMember}, {"__newindex", writeMember}, {name, function}, {}};
    luaL_register(state, nullptr, functions);
    // With this field set, getmetatable returns false and setmetatable fails.
    lua_pushboolean(state, false);
    lua_setfield(state, -2, "__metatable");
    lua_pushlightuserdata(state, &mark);
    lua_pushlightuserdata(state, const_cast<Class*>(&type));
    lua_rawset(state, -3);
}

// The messages of tolua++ look the name of a table up in the registry.
void nameTable(lua_State* state, const Class& type) {
    lua_pushvalue(state, -1);
    lua_pushstring(state, type.name.c_str());
    lua_rawset(state, LUA_REGISTRYINDEX);
}

void pushKnownObjects(lua_State* state) {
    lua_pushlightuserdata(state, &knownObjects);
    lua_rawget(state, LUA_REGISTRYINDEX);
    if (!lua_isnil(state, -1)) return;
    lua_pop(state, 1);
    lua_newtable(state);
    lua_newtable(state);
    // Weak values: the table finds a userdata again without keeping it alive.
    lua_pushliteral(state, "v");
    lua_setfield(state, -2, "__mode");
    lua_setmetatable(state, -2);
    lua_pushlightuserdata(state, &knownObjects);
    lua_pushvalue(state, -2);
    lua_rawset(state, LUA_REGISTRYINDEX);
}

// An object is the same value each time, so that it can be compared and be a key.
void pushOnce(lua_State* state, void* address, const char* className, Reference reference) {
    pushKnownObjects(state);
    lua_pushlightuserdata(state, address);
    lua_rawget(state, -2);
    const Reference* known = findReference(state, -1);
    // A new object can get the address of a dead one. The old userdata then no longer refers to
    // the same object and is replaced.
    if (!known || known->dispatcher.get() != reference.dispatcher.get() || known->node.get() != reference.node.get()) {
        lua_pop(state, 1);
        pushReference(state, className, std::move(reference));
        lua_pushlightuserdata(state, address);
        lua_pushvalue(state, -2);
        lua_rawset(state, -4);
    }
    lua_remove(state, -2);
}

// Returns false so that a check can end in "|| complain(...)".
bool complain(tolua_Error* error, int index, const char* expected) {
    *error = {index, 0, expected};
    return false;
}

}  // namespace

void require(bool isSo, const char* complaint) {
    if (!isSo) throw Error(complaint);
}

// Both bounds are allowed. The value is returned so that the check can stand inside an argument
// list.
int requireInRange(int value, int lowest, int highest) {
    require(value >= lowest && value <= highest, "number out of range");
    return value;
}

void requireNoWindowDying() { require(!Possessions::get().isWindowDying(), "a window is being destroyed"); }

// --- Classes

void declareClass(lua_State* state, const char* name, const char* base) {
    Class& type = getClass(name);
    // An empty base means none. A base that is declared later is fine, as getClass creates its
    // record now.
    if (*base) type.base = &getClass(base);
    lua_newtable(state);
    nameTable(state, type);
    pushMetatable(state, classMark, type, "__call", construct);
    lua_setmetatable(state, -2);
    lua_setglobal(state, name);
}

void beginClass(const char* name) { classBeingDeclared = name ? &getClass(name) : nullptr; }

// Whatever a script makes is kept by whom it is given to, or freed: both constructors are the same.
void declareFunction(lua_State* state, const char* name, lua_CFunction function) {
    if (!classBeingDeclared) {
        pushBoundFunction(state, function, name);
        lua_setglobal(state, name);
        return;
    }
    classBeingDeclared->members[name] = {.function = function};
    // construct looks for this name when a script calls the class itself.
    if (strcmp(name, "new") == 0) classBeingDeclared->members["new_local"] = {.function = function};
}

// A null set makes the variable read-only, which writeMember reports.
void declareVariable(const char* name, lua_CFunction get, lua_CFunction set) {
    classBeingDeclared->members[name] = {.get = get, .set = set};
}

void declareConstant(const char* name, lua_Number value) { classBeingDeclared->members[name] = {.constant = value}; }

// --- Arguments

bool isClass(lua_State* state, int index, const char* name, tolua_Error* error) {
    const auto* type = static_cast<const Class*>(findMark(state, index, classMark));
    return (type && type->isKindOf(name)) || complain(error, index, name);
}

bool isObject(lua_State* state, int index, const char* name, int isOptional, tolua_Error* error) {
    if (withoutConst(name) == "ScriptFunction")
        return lua_isfunction(state, index) || complain(error, index, "function");
    // nil stands for a null pointer and is accepted even where the argument is required; leaving
    // the argument out is not. Functions are dealt with above, so nil is no function.
    if (lua_isnil(state, index) || (isOptional && lua_isnone(state, index))) return true;
    const Reference* reference = findReference(state, index);
    return (reference && reference->type->isKindOf(withoutConst(name))) || complain(error, index, name);
}

// Numbers pass, as Lua converts them to text, but nil doesn't, even when the argument is optional.
bool isText(lua_State* state, int index, int isOptional, tolua_Error* error) {
    return lua_isstring(state, index) || (isOptional && lua_isnone(state, index)) || complain(error, index, "string");
}

Reference* findReference(lua_State* state, int index) {
    if (lua_type(state, index) != LUA_TUSERDATA || !findMark(state, index, referenceMark)) return nullptr;
    return static_cast<Reference*>(lua_touserdata(state, index));
}

// An event ends with the call that brought it. A script that stored one gets null here afterwards
// instead of a dangling pointer.
IEvent* findEvent(const Reference& reference) {
    const auto* scripts = engine::ScriptEngine::getRunning();
    return scripts && scripts->isCallRunning(reference.eventCall) ? reference.event : nullptr;
}

ScriptFunction* toFunction(lua_State* state, int index) {
    // One object serves all calls, so the handle has to be read before the next function is
    // converted.
    static ScriptFunction function;
    auto* scripts = engine::ScriptEngine::getRunning();
    require(scripts != nullptr, "the game is over");
    function.handle = scripts->getFunctionHandle(state, index);
    return &function;
}

// --- Results

void pushReference(lua_State* state, const char* className, Reference reference) {
    const Class& type = getClass(className);
    reference.type = &type;
    new (lua_newuserdata(state, sizeof(Reference))) Reference(std::move(reference));
    lua_pushlightuserdata(state, const_cast<Class*>(&type));
    lua_rawget(state, LUA_REGISTRYINDEX);
    // The first object of a class in this state creates the metatable, and later ones find it
    // under the address of the Class.
    if (lua_isnil(state, -1)) {
        lua_pop(state, 1);
        pushMetatable(state, referenceMark, type, "__gc", collect);
        nameTable(state, type);
        lua_pushlightuserdata(state, const_cast<Class*>(&type));
        lua_pushvalue(state, -2);
        lua_rawset(state, LUA_REGISTRYINDEX);
    }
    lua_setmetatable(state, -2);
}

void pushDispatcher(lua_State* state, IEventDispatcher* dispatcher, const char* declaredClass) {
    if (!LivePtr(dispatcher)) return lua_pushnil(state);
    // Must come before the wrapping: if add refuses the object, no userdata is left that refers to
    // it.
    if (takeAsNew(dispatcher)) Possessions::get().add(dispatcher);
    pushOnce(state, dispatcher, getClassName(*dispatcher, declaredClass), {.dispatcher = dispatcher});
}

void pushNode(lua_State* state, engine::Node* node, const char* className) {
    if (!node) return lua_pushnil(state);
    pushOnce(state, node, className, {.node = node});
}

// Not kept in the table of known objects, since the event is valid just for the call that
// noteEvent returns.
void pushEvent(lua_State* state, IEvent* event) {
    pushReference(state, getClassName(*event), {.event = event, .eventCall = Possessions::get().noteEvent(*event)});
}

void noteAsNew(const void* object) { newestObject = object; }
// The mark is cleared even if another object asks, so it can't match a later object at the same
// address.
bool takeAsNew(const void* object) { return std::exchange(newestObject, nullptr) == object; }

void deleteValue(lua_State* state) {
    Reference* reference = findReference(state, 1);
    require(reference->ownedValue != nullptr, "the object belongs to the game");
    // The contents die at the end of this statement and free the value. The script's variable
    // stays behind as an empty reference.
    takeContents(*reference);
}

}  // namespace script
