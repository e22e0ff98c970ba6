#include "engine/script/Allowance.h"

#include <cstdlib>
#include <lua.hpp>

namespace engine {
namespace {

// A step is an instruction. Calls and memory cost steps too, since the libraries' and the game's work isn't seen.
constexpr int64_t MOST_STEPS = 20'000'000;
constexpr int STEPS_BETWEEN_CHECKS = 100;  // and for a call
constexpr size_t BYTES_A_STEP = 32;

constexpr size_t MOST_BYTES = 32 << 20;
// Lua's own limit is too high for a thread of the Java machine, and starts anew in each coroutine.
constexpr uintptr_t MOST_STACK_BYTES = 256 << 10;

constexpr const char* OUT_OF_MEMORY = "the script takes too much memory";

uintptr_t getStackTop() { return reinterpret_cast<uintptr_t>(__builtin_frame_address(0)); }

}  // namespace

lua_State* Allowance::createState() {
    lua_State* state = lua_newstate(allocate, this);
    if (state) lua_sethook(state, check, LUA_MASKCOUNT | LUA_MASKCALL, STEPS_BETWEEN_CHECKS);  // coroutines inherit it
    return state;
}

void Allowance::beginCall() {
    m_steps = 0;
    m_stackBase = getStackTop();
}

// A refusal is a longjmp, which must not pass the game's functions. They are entered with at most MOST_BYTES in use and
// never take as much again. Between the calls nobody would catch it.
void* Allowance::allocate(void* self, void* block, size_t oldSize, size_t newSize) {
    auto& allowance = *static_cast<Allowance*>(self);
    const size_t growth = newSize > oldSize ? newSize - oldSize : 0;
    const bool mayRefuse = growth > 0 && allowance.m_stackBase != 0;
    if (mayRefuse && (growth > MOST_BYTES || allowance.m_bytes + growth > 2 * MOST_BYTES)) {
        allowance.m_complaint = OUT_OF_MEMORY;
        return nullptr;
    }
    void* moved = nullptr;
    if (newSize == 0) {
        free(block);
    } else if (moved = realloc(block, newSize); !moved) {
        return nullptr;
    }
    allowance.m_bytes = allowance.m_bytes - oldSize + newSize;
    allowance.m_steps += static_cast<int64_t>(growth / BYTES_A_STEP);
    return moved;
}

const char* Allowance::findOverdraft(lua_State* state) {
    m_steps += STEPS_BETWEEN_CHECKS;
    if (m_bytes > MOST_BYTES) {
        m_steps += static_cast<int64_t>(m_bytes / BYTES_A_STEP);
        lua_gc(state, LUA_GCCOLLECT, 0);
    }
    if (m_bytes > MOST_BYTES) return OUT_OF_MEMORY;
    if (m_steps > MOST_STEPS) return "the script runs too long";
    return getStackTop() + MOST_STACK_BYTES < m_stackBase ? "the script's calls are nested too deeply" : nullptr;
}

void Allowance::check(lua_State* state, lua_Debug* /*event*/) {
    void* self = nullptr;
    lua_getallocf(state, &self);
    auto& allowance = *static_cast<Allowance*>(self);
    if (!allowance.m_complaint) allowance.m_complaint = allowance.findOverdraft(state);
    if (!allowance.m_complaint) return;
    lua_pushstring(state, allowance.m_complaint);
    lua_error(state);
}

}  // namespace engine
