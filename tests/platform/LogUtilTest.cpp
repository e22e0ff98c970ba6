/*
 * Checks the log that is kept for crash reports: how many lines it holds, how it cuts them, that
 * reading empties it, and that it still answers when the lock is taken. The log is one object for
 * the whole process, so each test empties it first.
 */
#include "platform/LogUtil.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/base/Log.h"

TEST(LogUtil, KeepsTheLast200LinesOnce) {
    auto* log = LogUtil::getInstance();
    log->getLogs();
    for (int i = 1; i <= 201; ++i) log->debug("line %d", i);
    std::string expected;
    for (int i = 2; i <= 201; ++i) expected += "line " + std::to_string(i) + "\n";
    EXPECT_EQ(log->getLogs(), expected);
    EXPECT_EQ(log->getLogs(), "");
}

TEST(LogUtil, CutsLongLines) {
    auto* log = LogUtil::getInstance();
    log->getLogs();
    log->error("%s", std::string(2000, 'x').c_str());
    EXPECT_EQ(log->getLogs(), std::string(1023, 'x') + "\n");
}

// A thread that fell inside a log call holds the lock for ever.
TEST(LogUtilDeathTest, NobodyWaitsForTheLogInTheCrashPath) {
    // The observer runs inside the log call for "falling". A call that waited there would be ended
    // by the alarm's signal after ten seconds, which is not exit code 7.
    EXPECT_EXIT(
        {
            auto* log = LogUtil::getInstance();
            log->getLogs();
            log->debug("before");
            engine::setLogObserver([log](auto, auto&, auto&) {
                // Without this the log call below would enter the observer again.
                engine::setLogObserver({});
                LogUtil::enterCrashPath();
                log->debug("inside");
                std::_Exit(log->getLogs() == "before\nfalling\n" ? 7 : 1);
            });
            alarm(10);
            log->debug("falling");
        },
        testing::ExitedWithCode(7), "inside");
}
