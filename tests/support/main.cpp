#include <gmock/gmock.h>

#include <regex>

#include "loader/LoaderMgr.h"
#include "platform/Config.h"

// No name is looked up outside: every host of the game is the machine itself, at a port where nobody listens.
static void keepToThisMachine() {
    const std::regex outside(R"(\.example\b(:\d+)?)");
    Config::change().visit(
        [&](const char*, std::string& value) { value = std::regex_replace(value, outside, ".localhost:9"); });
}

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    keepToThisMachine();
    const int result = RUN_ALL_TESTS();
    // What a handler reports goes out on a thread, which would crash on what the libraries clear away at the end.
    if (!testing::GTEST_FLAG(list_tests)) LoaderMgr::getInstance()->reset();
    return result;
}
