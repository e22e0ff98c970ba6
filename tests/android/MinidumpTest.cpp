/*
 * Lets child processes crash with the dump writer installed and checks what it leaves. The first
 * falls over a bad address, and its dump must show the signal, the address, registers, a library
 * and the stack. The second has no folder to write to and must report that. Both must still die of
 * their own signal.
 */
#include "engine/jni/Minidump.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

// With several files it returns the one read last, but the test has failed by then.
std::string readOnlyFile(const std::string& folder) {
    std::string content;
    int files = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        std::ifstream file(entry.path(), std::ios::binary);
        content.assign(std::istreambuf_iterator<char>(file), {});
        ++files;
    }
    EXPECT_EQ(files, 1);
    return content;
}

// noinline gives it a stack frame of its own, and volatile keeps the text and the write from being
// optimised away. The address 0x10 turns up again in the dump.
[[gnu::noinline]] void fall() {
    volatile char mark[] = "a mark on the stack";
    volatile int* nowhere = reinterpret_cast<int*>(0x10);
    static_cast<void>(mark[0]);
    *nowhere = 1;
}

}  // namespace

TEST(MinidumpDeathTest, KeepsWhereAndHowTheProcessFell) {
    const std::string folder = testing::TempDir() + "minidump-" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    const auto report = [](const char* path, bool succeeded) {
        // EXPECT_EXIT compares what the child writes to stderr.
        dprintf(STDERR_FILENO, "%s dump\n", succeeded ? "a" : "no");
    };
    EXPECT_EXIT(
        {
            signal(SIGSEGV, SIG_DFL);  // in place of the sanitizer's own handler
            engine::Minidump::install(folder, report);
            fall();
        },
        testing::KilledBySignal(SIGSEGV), "a dump");

    const std::string dump = readOnlyFile(folder);
    const size_t stack = dump.find("\nstack 0x");
    ASSERT_NE(stack, std::string::npos);
    const std::string head = dump.substr(0, stack);
    EXPECT_THAT(head, testing::StartsWith("reelharbor minidump 1\nsignal 11\naddress 0x10\ntime "));
    EXPECT_THAT(head, testing::ContainsRegex("\nregister [a-z]+ 0x[0-9a-f]+\n"));
    EXPECT_THAT(head, testing::HasSubstr("libreelharbor.so\n"));
    EXPECT_THAT(dump.substr(stack), testing::HasSubstr("a mark on the stack"));
    // This also sets up the second case: install gets a folder that is gone.
    std::filesystem::remove_all(folder);

    EXPECT_EXIT(
        {
            engine::Minidump::install(folder, report);
            abort();
        },
        testing::KilledBySignal(SIGABRT), "no dump");
}
