#include <gmock/gmock.h>

#include <filesystem>

#include "engine/files/FileSystem.h"
#include "tests/support/GameRun.h"
#include "tests/support/LogLines.h"

namespace {

TEST(GameStart, ShowsNothingWithABrokenCatalogue) {
    LogLines log;
    const auto breakCatalogue = [](GameRun& game) {
        std::filesystem::create_directories(game.getFolder() + "root/config");
        engine::FileSystem::replaceFile(game.getFolder() + "root/config/en_us.mo", "no catalogue");
        engine::FileSystem::getInstance().addSearchRoot(game.getFolder() + "root");
    };
    {
        GameRun game({.prepare = breakCatalogue});
        EXPECT_FALSE(game.isStarted());
        EXPECT_TRUE(log.has("ReelHarbor initialize failed"));
        game.run(1);
    }
    EXPECT_TRUE(GameRun().isStarted());
}

}  // namespace
