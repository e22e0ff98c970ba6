#include <gmock/gmock.h>

#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"
#include "tests/support/GameRun.h"
#include "tests/support/GraphicsFixture.h"

// At every station once. The player is told, and is back in the lobby when he wants to go on.
TEST(FirstRound, SurvivesALostConnectionAtEveryStation) {
    GameRun game({.withServer = true, .server = {.hasFixedLuck = true}});
    for (const char* station : {"terms", "lobby", "room", "spin", "win", "pay_table", "offer", "unlocked", "goodbye"}) {
        Tour tour("FirstRound", GraphicsFixture::getBuildFolder() + "pictures/cut", game.server(), game.web());
        Tour::State state = Tour::State::Playing;
        while (state == Tour::State::Playing && tour.getStation() != station) {
            game.step();
            state = tour.step(GameRun::FRAME);
        }
        ASSERT_EQ(tour.getStation(), station) << tour.getProblem();
        ASSERT_TRUE(game.server().withClient([](Connection& client) { client.cut(); }));
        if (station == std::string("goodbye")) {
            game.run(1);
            game.tap("MsgBoxCommon/m_BtnNo");  // the news waits for his answer
        }
        ASSERT_TRUE(game.waitFor([&] { return game.getText("MsgBoxCommon/m_LblTitle") == "Game Updated"; }, 20))
            << station;
        game.run(1);
        game.tap("MsgBoxCommon/m_BtnOk");
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOADING, 5)) << station;
    }
}
