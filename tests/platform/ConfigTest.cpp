/*
 * Checks how Config reads a file of names and values: a comment and a blank line are skipped, the
 * first equals sign splits a line so that the address keeps its own, blanks and the carriage
 * return are trimmed, and an unknown name or a missing file makes load return false.
 */
#include "platform/Config.h"

#include <gtest/gtest.h>

#include <fstream>

#include "tests/support/TemporaryFolder.h"

TEST(Config, TakesSingleValuesFromAFile) {
    const TemporaryFolder folder;
    const std::string path = folder.path + "config-test";
    std::ofstream(path) << "# servers of this machine\n\n crashReportHost = http://127.0.0.1:8080?a=b \nGAME_ID=7\r\n";
    Config config;
    EXPECT_TRUE(config.load(path));
    EXPECT_EQ(config.crashReportHost, "http://127.0.0.1:8080?a=b");
    EXPECT_EQ(config.GAME_ID, "7");
    EXPECT_EQ(config.trustedCertificates, "");

    std::ofstream(path) << "crashReportHots = x\n";
    EXPECT_FALSE(config.load(path));
    EXPECT_FALSE(config.load(path + "-missing"));
}
