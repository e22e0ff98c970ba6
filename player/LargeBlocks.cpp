// Under the address sanitizer every picture and package gets memory that is new to the process, and to take that page
// by page costs more than to decode into it. So large blocks are asked for whole. The sanitizer's checks stay as they
// are.
#if defined(__SANITIZE_ADDRESS__)

#include <sys/mman.h>

#include <cstddef>
#include <cstdint>

extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*onAllocated)(const volatile void*, size_t),
                                                         void (*onFreed)(const volatile void*));

namespace {

void onAllocated(const volatile void* block, size_t size) {
    constexpr uintptr_t PAGE = 4096;
    constexpr size_t LARGE = 128 << 10;
    constexpr size_t LARGEST = 16 << 20;  // what is larger is no picture, and may never be used
    if (size < LARGE || size > LARGEST) return;
    void* firstPage = reinterpret_cast<void*>(reinterpret_cast<uintptr_t>(block) & ~(PAGE - 1));
    madvise(firstPage, size, MADV_HUGEPAGE);
    madvise(firstPage, size, MADV_POPULATE_WRITE);
}

const bool installed = __sanitizer_install_malloc_and_free_hooks(onAllocated, [](const volatile void*) {});

}  // namespace

#endif
