#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "modules/scene/SceneMgr.h"
#include "player/Round.h"
#include "tests/support/GameRun.h"
#include "tests/support/GraphicsFixture.h"

// The whole way of a player: packages, login, terms, lobby, a machine, its wins, another theme for gems, goodbye.

namespace {

std::string getPictureFolder() { return GraphicsFixture::getBuildFolder() + "pictures/round"; }

int countPictures(const std::string& folder) {
    return static_cast<int>(std::distance(std::filesystem::directory_iterator(folder), {}));
}

}  // namespace

TEST(Round, IsPlayedFromTheStartToTheGoodbye) {
    GameRun game({.withServer = true});
    Round round(getPictureFolder());
    Round::State state = Round::State::Playing;
    while (state == Round::State::Playing) {
        game.step();
        state = round.step(GameRun::FRAME);
    }
    EXPECT_EQ(state, Round::State::Done) << "after " << round.getStation() << ": " << round.getProblem();
}

// At every station once. The player is told, and is back in the lobby when he wants to go on.
TEST(Round, SurvivesALostConnectionAtEveryStation) {
    GameRun game({.withServer = true});
    for (const char* station : {"terms", "lobby", "room", "spin", "win", "pay_table", "offer", "unlocked", "goodbye"}) {
        Round round(getPictureFolder() + "-cut");
        Round::State state = Round::State::Playing;
        while (state == Round::State::Playing && round.getStation() != station) {
            game.step();
            state = round.step(GameRun::FRAME);
        }
        ASSERT_EQ(round.getStation(), station) << round.getProblem();
        ASSERT_TRUE(game.server().withClient([](Connection& client) { client.cut(); }));
        ASSERT_TRUE(game.waitFor([&] { return game.getText("MsgBoxCommon/m_LblTitle") == "Game Updated"; }, 20))
            << station;
        game.run(1);
        game.tap("MsgBoxCommon/m_BtnOk");
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOADING, 5)) << station;
    }
}

TEST(Round, IsPlayedInARealJavaMachine) {
    const TemporaryFolder data;
    SampleServer server;
    WebServer web(GraphicsFixture::getBuildFolder() + "packages");
    server.isAccountKey = [&web](int64_t id, const std::string& key) { return web.accounts().isValid(id, key); };
    web.setLoginServers({"127.0.0.1:" + std::to_string(server.getLoginPort())});
    const std::string configuration = data.path + "config";
    std::ofstream(configuration) << web.describe();

    const std::filesystem::path build = GraphicsFixture::getBuildFolder();
    const std::string pictures = data.path + "pictures";
    const pid_t process = fork();
    if (process == 0) {
        setenv("REELHARBOR_CONFIG", configuration.c_str(), 1);
        setenv("HOST_MAIN", "com.orv.quova.reelsharbor.Player", 1);
        const std::string log = build / "round-in-java.log";
        if (!std::freopen(log.c_str(), "w", stdout)) _exit(127);
        execl((build / "../../proj.android/start").c_str(), "start", build.c_str(), "--view=offscreen",
              "--size=640x360", ("--data=" + data.path + "game").c_str(), ("--pictures=" + pictures).c_str(), nullptr);
        _exit(127);
    }
    int status = 0;
    waitpid(process, &status, 0);
    EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << "see round-in-java.log, status " << status;
    EXPECT_GE(countPictures(pictures), 9);
}
