/*
 * Tests the memory figures and the making of folders on Android. The parsers get text in the form
 * of the kernel's files, so their sums can be checked exactly. Figures of the running system can
 * only be compared with each other and with zero.
 */
#include "proj.android/jni/SystemUtil_Impl_Android.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <sstream>

#include "proj.android/jni/MemoryFigures.h"

TEST(MemoryFigures, SumUpWhatTheKernelWrites) {
    std::istringstream meminfo(
        "MemTotal:       16303428 kB\nMemFree:         1000 kB\nSwapCached:      5 kB\nCached:   234 kB\n");
    // 1000 + 234. "SwapCached:" ends in "Cached:" too, but its 5 must not count.
    EXPECT_EQ(sumOfMeminfo(meminfo, {"MemFree:", "Cached:"}), 1234);
    std::istringstream nothing;
    EXPECT_EQ(sumOfMeminfo(nothing, {"MemTotal:"}), -1);

    // Addresses of 32 and of 64 bits.
    std::istringstream smaps(
        "0804c000-0806d000 rw-p 00000000 00:00 0          [heap]\nRss: 9 kB\nPss:                  10 kB\n"
        "7f1c2a000000-7f1c2a021000 rw-p 00000000 00:00 0 \nPss:                  20 kB\nSwapPss: 5 kB\n"
        "7f1c2b000000-7f1c2b021000 rw-p 00000000 00:00 0  /tmp/sqlite-heap (deleted)\nPss:   40 kB\n");
    // 10 from the heap and 20 from the mapping without a name. The 40 belong to a file that merely
    // has "heap" in its name, and the Rss and SwapPss lines are other figures.
    EXPECT_EQ(sumOfSmaps(smaps), 30);

    std::istringstream status("VmPeak:     9 kB\nVmHWM:\t    4321 kB\n");
    EXPECT_EQ(highWaterMark(status), 4321U);
}

TEST(SystemUtil, ReadsItsOwnMemory) {
    auto* system = ISystemUtil::getInstance();
    EXPECT_GT(system->getTotalPhysicsMemory(), system->getFreePhysicsMemory());
    EXPECT_GT(system->getFreePhysicsMemory(), 0);
    EXPECT_GT(system->getProcessAvaMemory(), 0);
    EXPECT_GT(system->getProcessMemoryHWM(), 0U);
}

TEST(SystemUtil, MakesFoldersWithTheirParents) {
    auto* system = ISystemUtil::getInstance();
    const std::string base = testing::TempDir() + "make-dir-" + std::to_string(getpid());
    EXPECT_FALSE(system->makeDir(""));
    EXPECT_FALSE(system->makeDir("/"));
    EXPECT_TRUE(system->makeDir(base + "/one/two"));
    EXPECT_TRUE(std::filesystem::is_directory(base + "/one/two"));
    EXPECT_TRUE(system->makeDir(base + "/one/two"));
    // /proc takes no new folders, not even from root.
    EXPECT_FALSE(system->makeDir("/proc/not/possible"));
    std::filesystem::remove_all(base);
}
