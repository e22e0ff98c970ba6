/*
 * Sends crash dumps through HTTPUpload to a CrashReceiver on this machine and compares what
 * arrives with what was written. makeDump provides the file, SendRequest or ProcessDumpFileUpload
 * takes it, and the tests then look at the result, the status, the parts of the form and whether
 * the file is gone.
 */
#include "proj.android/jni/HTTPUpload.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "CrashReceiver.h"
#include "tests/support/TemporaryFolder.h"
#include "utils/StringUtil.h"

namespace {

// The zero is appended as a char, because a literal would be cut off at it. The whole is 1000 + 1
// + 15 = 1016 bytes long.
const std::string DUMP = std::string(1000, 'd') + '\0' + "end of the dump";

std::string makeDump() {
    static const TemporaryFolder folder;  // tests run side by side
    const std::string path = folder.path + "upload-test.dmp";
    // The stream is a temporary and closes at the semicolon, so the file is complete when its path
    // is returned.
    std::ofstream(path, std::ios::binary) << DUMP;
    return path;
}

}  // namespace

TEST(HTTPUpload, SendsTheFormInOrderAndTheDumpCompressed) {
    CrashReceiver receiver;
    const std::string path = makeDump();
    std::string answer;
    int status = 0;
    EXPECT_TRUE(HTTPUpload::SendRequest(receiver.getAddress() + "/game-api/dump_log.php?action=post",
                                        {{"param2", "arm"}, {"Param2", "memory"}, {"DeviceId", "7"}}, path,
                                        "UpLoadFile", "", "", true, &answer, &status, nullptr));
    receiver.stop();
    EXPECT_FALSE(std::filesystem::exists(path));
    EXPECT_EQ(answer, "thanks");
    EXPECT_EQ(status, 200);
    EXPECT_EQ(receiver.query, "post");
    EXPECT_EQ(receiver.fileName, "upload-test.dmp");
    // The parameters come sorted by byte value, whatever their order above: 'D' before 'P' before
    // 'p'. The file follows them.
    EXPECT_THAT(receiver.getNames(), testing::ElementsAre("DeviceId", "Param2", "param2", "UpLoadFile", "end"));
    const std::string file = receiver.get("UpLoadFile");
    // The uncompressed size stands in front, lowest byte first: 1016 is 0x3F8.
    EXPECT_EQ(file.substr(0, 4), std::string("\xF8\x03\0\0", 4));
    std::vector<unsigned char> dump;
    EXPECT_TRUE(StringUtil::uncompressData(dump, file.data(), static_cast<int>(file.size())));
    EXPECT_EQ(std::string(dump.begin(), dump.end()), DUMP);
}

TEST(HTTPUpload, TellsOfARefusal) {
    CrashReceiver receiver(500);
    int status = 0;
    EXPECT_FALSE(HTTPUpload::SendRequest(receiver.getAddress() + "/game-api/dump_log.php", {{"DeviceId", "7"}},
                                         makeDump(), "UpLoadFile", "", "", true, nullptr, &status, nullptr));
    // The status is filled in although the call returns false.
    EXPECT_EQ(status, 500);
}

TEST(HTTPUpload, SendsNothingWithAValueThatTheFormCantHold) {
    for (const char* value : {"", "a\"b", "caf\xC3\xA9", "a\nb"}) {
        EXPECT_FALSE(HTTPUpload::CheckParameters({{"DeviceId", "7"}, {"DeviceMode", value}})) << value;
    }
    // Nobody set a device id here. The dump is gone all the same.
    const std::string path = makeDump();
    EXPECT_FALSE(HTTPUpload::ProcessDumpFileUpload(path, true));
    EXPECT_FALSE(std::filesystem::exists(path));
}
