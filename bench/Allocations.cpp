/*
 * Replaces the global new and delete with malloc and free, to count allocations per thread. The
 * count never goes back to 0, so compare two readings.
 */
#include "bench/Allocations.h"

#include <cstdlib>
#include <new>

#include "player/GameTime.h"

static thread_local size_t s_allocations = 0;

size_t countAllocations() { return s_allocations; }

[[gnu::noinline]] void* operator new(size_t size) {
    if (GameTime::isRunning()) ++s_allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }
