#include "bench/Allocations.h"

#include <cstdlib>
#include <new>

#include "player/GameTime.h"
#include <execinfo.h> //TMP
#include <unistd.h> //TMP
bool g_trace; //TMP

static thread_local size_t s_allocations = 0;

size_t countAllocations() { return s_allocations; }

[[gnu::noinline]] void* operator new(size_t size) {
    if (GameTime::isRunning()) ++s_allocations;
    if (g_trace && GameTime::isRunning()) { void* b[9]; int n = backtrace(b, 9); backtrace_symbols_fd(b + 1, n - 1, 2); (void)!write(2, "--\n", 3); } //TMP
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }
