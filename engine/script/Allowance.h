#pragma once

#include <cstddef>
#include <cstdint>

struct lua_State;
struct lua_Debug;

namespace engine {

// What a script may use up: steps and machine stack in one call from the game, memory in all. Once it has overdrawn
// one of them, whatever it still tries is an error, so that no pcall keeps it going.
class Allowance {
  public:
    lua_State* createState();  // which must not outlive it; a null without memory
    void beginCall();          // not for a call inside another
    void endCall() { m_stackBase = 0; }
    const char* getComplaint() const { return m_complaint; }  // null as long as nothing is overdrawn

  private:
    static void* allocate(void* self, void* block, size_t oldSize, size_t newSize);
    static void check(lua_State* state, lua_Debug* event);
    const char* findOverdraft(lua_State* state);

    int64_t m_steps = 0;
    size_t m_bytes = 0;
    uintptr_t m_stackBase = 0;  // 0 between the calls
    const char* m_complaint = nullptr;
};

}  // namespace engine
