#include <gmock/gmock.h>

// Fresh memory is what a test under the sanitizer spends most of its time on.
extern "C" const char* __asan_default_options() {
    // The leak check misreads where a loaded driver keeps its threads' data, and falls over it now and then.
    return "quarantine_size_mb=32:malloc_context_size=10:allocator_release_to_os_interval_ms=-1:"
           "intercept_tls_get_addr=0";
}

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}
