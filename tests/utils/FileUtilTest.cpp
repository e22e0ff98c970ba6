/*
 * Reads whole files by bare name through a search root that the test sets on a temporary folder
 * and takes away at the end, because the file system is one instance for the process.
 */
#include "utils/FileUtil.h"

#include <gtest/gtest.h>

#include "engine/files/FileSystem.h"
#include "tests/support/TemporaryFolder.h"

TEST(FileUtil, ReadsWholeFilesFromTheSearchRoots) {
    const TemporaryFolder folder;
    auto& files = engine::FileSystem::getInstance();
    ASSERT_TRUE(files.replaceFile(folder.path + "line.txt", "12"));
    ASSERT_TRUE(files.replaceFile(folder.path + "empty.txt", ""));
    files.addSearchRoot(folder.path);
    std::string text = "old";
    EXPECT_TRUE(FileUtil::readFileIntoString(text, "line.txt"));
    // An empty file counts as a failed read, and the text keeps the "12" from the call before.
    EXPECT_FALSE(FileUtil::readFileIntoString(text, "empty.txt"));
    EXPECT_EQ(text, "12");
    EXPECT_EQ(FileUtil::getFileData("missing.txt"), nullptr);
    const auto reader = FileUtil::getFileData("line.txt");
    ASSERT_NE(reader, nullptr);
    EXPECT_EQ(reader->getSize(), 2);
    EXPECT_EQ(reader->getBuffer()[1], '2');
    files.removeSearchRoot(folder.path);
}
