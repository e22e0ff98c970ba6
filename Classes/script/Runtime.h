#pragma once

#include <tolua++.h>

#include <cmath>
#include <limits>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>

#include "engine/scene/Node.h"
#include "events/IEventDispatcher.h"

class IWindow;

// How values and objects cross between a script and the game. A script never holds an address: it holds a reference
// that knows when its object is gone.
namespace script {

// Thrown anywhere inside a bound call, it ends the script's chunk or callback as an error.
struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct ArgumentError {
    const char* message;
    tolua_Error argument;
};
void require(bool isSo, const char* complaint);
int requireInRange(int value, int lowest, int highest);
void requireNoWindowDying();  // whoever destroys it isn't done with its neighbours

// Becomes any type of number that can hold it.
struct Number {
    lua_Number value;

    template <class Type>
    explicit operator Type() const {
        constexpr lua_Number LARGEST = std::is_floating_point_v<Type> ? 1e9 : 9007199254740992.0;
        require(std::abs(value) <= LARGEST && value >= static_cast<lua_Number>(std::numeric_limits<Type>::lowest()) &&
                    value <= static_cast<lua_Number>(std::numeric_limits<Type>::max()),
                "number out of range");
        return static_cast<Type>(value);
    }
};

// A function of the script, as the game keeps it.
struct ScriptFunction {
    int handle = 0;
    operator int() const { return handle; }
};

// --- Classes, as the generated code declares them

void declareClass(lua_State* state, const char* name, const char* base);
void beginClass(const char* name);  // null: what follows is global
void declareFunction(lua_State* state, const char* name, lua_CFunction function);
void declareVariable(const char* name, lua_CFunction get, lua_CFunction set);
void declareConstant(const char* name, lua_Number value);

// --- Objects

// What a script's userdata holds: one of the four.
struct Reference {
    const struct Class* type = nullptr;
    LivePtr<IEventDispatcher> dispatcher = {};
    engine::RefPtr<engine::Node> node = {};
    IEvent* event = nullptr;
    int eventCall = 0;  // the call into the script that the event lasts for
    void* value = nullptr;
    const std::type_info* valueType = nullptr;
    std::shared_ptr<void> ownedValue = {};         // unless the value is the game's
    size_t (*weigh)(const void* value) = nullptr;  // an owned list: the bytes that it holds outside Lua
    size_t weight = 0;                             // when it was last weighed
};

bool isClass(lua_State* state, int index, const char* name, tolua_Error* error);
bool isObject(lua_State* state, int index, const char* name, int isOptional, tolua_Error* error);  // or nil
bool isText(lua_State* state, int index, int isOptional, tolua_Error* error);
Reference* findReference(lua_State* state, int index);
IEvent* findEvent(const Reference& reference);  // null when its call is over
ScriptFunction* toFunction(lua_State* state, int index);

// Each with the class that it really has; nil for null.
void pushDispatcher(lua_State* state, IEventDispatcher* dispatcher, const char* declaredClass);
void pushNode(lua_State* state, engine::Node* node, const char* className);
void pushEvent(lua_State* state, IEvent* event);
void pushReference(lua_State* state, const char* className, Reference reference);

// What was made for the script just now; the next push makes it the script's own.
void noteAsNew(const void* object);
bool takeAsNew(const void* object);
template <class T>
T* made(T* object) {
    noteAsNew(object);
    return object;
}
void deleteValue(lua_State* state);  // the first argument

// Null for nil, and for an object that is gone where it is the one whose method is called.
template <class T>
T* toObject(lua_State* state, int index, void* /*fallback*/) {
    if constexpr (std::is_same_v<T, ScriptFunction>) {
        return toFunction(state, index);
    } else {
        const Reference* reference = findReference(state, index);
        if (!reference) return nullptr;
        T* object = nullptr;
        if constexpr (std::is_base_of_v<IEventDispatcher, T> && !std::is_base_of_v<engine::Node, T>) {
            if constexpr (std::is_base_of_v<IWindow, T>) requireNoWindowDying();
            object = dynamic_cast<T*>(reference->dispatcher.get());
        } else if constexpr (std::is_base_of_v<engine::Node, T>) {
            object = dynamic_cast<T*>(reference->node.get());
        } else if constexpr (std::is_base_of_v<IEvent, T>) {
            object = dynamic_cast<T*>(findEvent(*reference));
        } else if (reference->value && *reference->valueType == typeid(T)) {
            object = static_cast<T*>(reference->value);
        }
        require(object || index == 1, "an argument is an object that is gone");
        return object;
    }
}

template <class T>
void pushObject(lua_State* state, void* address, const char* className) {
    T* object = static_cast<T*>(address);
    if constexpr (std::is_base_of_v<engine::Node, T>) {
        pushNode(state, object, className);
    } else if constexpr (std::is_base_of_v<IEventDispatcher, T>) {
        pushDispatcher(state, object, className);
    } else if constexpr (std::is_base_of_v<IEvent, T>) {
        pushEvent(state, object);
    } else if (!object) {
        lua_pushnil(state);
    } else {
        Reference reference{.value = object, .valueType = &typeid(T)};
        if (takeAsNew(object)) reference.ownedValue = std::shared_ptr<T>(object);
        if constexpr (requires { object->getCapacity(); }) {
            if (reference.ownedValue) {
                reference.weigh = [](const void* value) -> size_t {
                    return static_cast<const T*>(value)->getCapacity();
                };
            }
        }
        pushReference(state, className, std::move(reference));
    }
}

}  // namespace script
