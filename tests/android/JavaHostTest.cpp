/*
 * Starts the whole Java host as a child process, has it crash in native code and checks what is
 * left: the signal, the log, an empty dump folder and a single upload. A configuration file sends
 * its reports to the receiver here. Results are read once the child has ended and the receiver has
 * stopped.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>

#include "CrashReceiver.h"
#include "platform/Config.h"
#include "tests/support/GraphicsFixture.h"
#include "tests/support/TemporaryFolder.h"
#include "utils/StringUtil.h"

// The library in a real Java machine, which uses the signals of a crash for itself.
TEST(JavaHost, TellsARealCrashFromNullPointers) {
    CrashReceiver receiver;
    const TemporaryFolder data;
    const std::string configuration = data.path + "config";
    Config settings = Config::get();  // whose hosts are all on this machine
    settings.crashReportHost = receiver.getAddress();
    std::ofstream lines(configuration);
    // endl flushes each line. That matters because the stream is still open when the child reads
    // the file.
    settings.visit([&](const char* name, const std::string& value) { lines << name << " = " << value << std::endl; });

    const std::filesystem::path build = GraphicsFixture::getBuildFolder();
    const std::filesystem::path source = build / "../..";
    // Captures the descriptor and not just this program's stream, so the child's output is caught
    // as well.
    testing::internal::CaptureStdout();
    const pid_t process = fork();
    if (process == 0) {
        setenv("REELHARBOR_CONFIG", configuration.c_str(), 1);
        setenv("HOST_MAIN", (source / "tests/android/CrashHost.java").c_str(), 1);
        setenv("JAVA_TOOL_OPTIONS", "-Xcheck:jni", 1);  // it says what the library does wrong with Java
        execl((source / "proj.android/start").c_str(), "start", build.c_str(), "--view=offscreen",
              ("--data=" + data.path).c_str(), nullptr);
        // Reached only if execl fails. It keeps the child from going on with the tests and shows
        // up below as "exit 127".
        _exit(127);
    }
    int status = 0;
    waitpid(process, &status, 0);
    receiver.stop();
    EXPECT_THAT(testing::internal::GetCapturedStdout(), testing::Not(testing::HasSubstr("in native method")));
    EXPECT_TRUE(WIFSIGNALED(status)) << "exit " << WEXITSTATUS(status);
    EXPECT_EQ(WTERMSIG(status), SIGABRT);

    std::ifstream log(data.path + "host.log");
    // The log counts 100000 caught exceptions before the crash. Had one of them been taken for a
    // crash, there would be more than one post.
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(log), {}), "game id 1704\ncaught 100000\nnative crash\n");
    EXPECT_TRUE(std::filesystem::is_empty(data.path + "dumps"));
    EXPECT_EQ(receiver.posts, 1);
    EXPECT_THAT(receiver.getNames(),
                testing::ElementsAre("DeviceId", "DeviceMode", "DevicePlatform", "GameId", "OrvAccount", "Param2",
                                     "Param3", "ProName", "SvnVersion", "VersionName", "param2", "UpLoadFile", "end"));
    const std::string file = receiver.get("UpLoadFile");
    std::vector<unsigned char> dump;
    StringUtil::uncompressData(dump, file.data(), static_cast<int>(file.size()));
    // Signal 6 is SIGABRT, the same that ended the process.
    const std::string head = "reelharbor minidump 1\nsignal 6\n";
    EXPECT_EQ(std::string(dump.begin(), dump.end()).substr(0, head.size()), head);
}
