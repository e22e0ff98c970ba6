#pragma once

struct lua_State;

namespace engine {

// Gives a new state the libraries that a downloaded script may use.
void openSandbox(lua_State* state);

}  // namespace engine
