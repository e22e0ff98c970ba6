#pragma once

// The last include of every package file. The run time that comes with tolua++ hands scripts bare addresses, and lets
// them change classes and constants, so the generated code is led to ours. Its checks and messages stay.
#include "script/Runtime.h"

using namespace script;
using std::string;

#undef tolua_iscppstring
#undef Mtolua_new
#undef Mtolua_delete

#define tolua_open(state)
#define tolua_usertype(state, name)
#define tolua_module(state, name, hasVariables)
#define tolua_cclass(state, name, cppName, base, collect) declareClass(state, name, base)
#define tolua_beginmodule(state, name) beginClass(name)
#define tolua_endmodule(state) beginClass(nullptr)
#define tolua_function(state, name, function) declareFunction(state, name, function)
#define tolua_variable(state, name, get, set) declareVariable(name, get, set)
#define tolua_constant(state, name, value) declareConstant(name, value)

#define tolua_isusertable(state, index, name, isOptional, error) isClass(state, index, name, error)
#define tolua_isusertype isObject
#define tolua_iscppstring isText
#define tolua_tousertype(state, index, fallback) nullptr  // only collectors, which nobody calls, still name it
#define tolua_tonumber(state, index, fallback) (Number{(tolua_tonumber)(state, index, fallback)})
#define tolua_register_gc(state, index)
#define Mtolua_new(expression) made(new expression)
#define Mtolua_delete(object) deleteValue(tolua_S)

// Lua's own way out would leave the call's texts and objects behind.
#define tolua_error(state, message, argument) failCall(message, argument)
[[noreturn]] inline void failCall(const char* message, const tolua_Error* argument) {
    throw ArgumentError{message, argument ? *argument : tolua_Error{}};
}
