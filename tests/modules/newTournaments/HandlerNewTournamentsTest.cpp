/*
 * Checks how the tournament handler names a tournament and counts its rounds down. Rounds it was
 * told of run down as time passes, and one that is over makes it ask for the next run. A restart
 * must leave none of this behind.
 */
#include "app/ReelHarbor.h"
#include "engine/base/Clock.h"
#include "modules/mise/AnswerWatch.h"
#include "modules/scene/SceneMgr.h"
#include "tests/modules/newTournaments/TournamentRun.h"
#include "utils/PlatformUtil.h"

using Query = TournamentRun::Query;

TEST(HandlerNewTournaments, NamesATournamentByItsLength) {
    const std::pair<int, const char*> cases[] = {
        {1800, "30 Minute"}, {3599, "59 Minute"}, {3600, "1 Hours"}, {7199, "1 Hours"}};
    // Whole minutes below an hour and whole hours from there on, rounded down: 3599 / 60 gives 59,
    // 7199 / 3600 gives 1.
    for (const auto& [seconds, expected] : cases) {
        std::string name;
        HandlerNewTournaments::getTournamentName(name, seconds);
        EXPECT_EQ(name, expected);
    }
}

TEST(HandlerNewTournaments, CountsRoundsDownAndAsksForTheNextRunUntilItIsAnswered) {
    TournamentRun game;
    const auto kept = [&](int64_t id) {
        TournamentRound round;
        return game.handler.getTournamentsInfoFromRoundId(id, round) ? std::optional(round) : std::nullopt;
    };
    game.tellList({1, 2, 3});
    // Round 4 isn't in the list told before, so it is dropped. Round 3 goes as soon as its length
    // is told as 0.
    game.tellRounds({game.round(1, 3), game.round(2, 1120), game.round(3, 9), game.round(4, 9)});
    EXPECT_THAT(game.handler.getDroppedRoundIds(), testing::ElementsAre(4));
    game.tellRounds({game.round(3, 9, 0)});
    EXPECT_FALSE(kept(3) || kept(4));

    game.pass(2.5F);
    EXPECT_EQ(kept(1)->state, TournamentRound::RUNNING);
    game.pass(5);
    EXPECT_EQ(kept(1)->state, TournamentRound::OVER);
    // The end alone asks for nothing yet; the request follows within the next 12 seconds.
    EXPECT_EQ(game.countQueries(Query::REQUEST_ROUND_INFO), 0);
    game.pass(12);
    EXPECT_EQ(game.countQueries(Query::REQUEST_ROUND_INFO), 1);

    game.tellRounds({game.round(1, 0)}, true);
    game.pass(5.2F);
    EXPECT_EQ(game.countQueries(Query::REQUEST_ROUND_INFO), 2);
    game.tellRounds({game.round(1, 10)}, true);
    EXPECT_EQ(kept(1)->state, TournamentRound::RUNNING);

    // In the background only the wall clock goes on.
    engine::Clock::advance(30.6F);
    int countdown = 0;
    EXPECT_EQ(game.handler.getTournmentsTimeFromRound(1, countdown), 0);
    // By now 2.5 + 5 + 12 + 5.2 + 30.6 = 55.3 seconds have gone, and 1120 - 55.3 = 1064.7 is told
    // as 1065.
    EXPECT_EQ(game.handler.getTournmentsTimeFromRound(2, countdown), 1065);
    game.tellRounds({game.round(5, 500)}, true);
    EXPECT_EQ(game.handler.getTournmentsTimeFromRound(2, countdown), 1065) << "told of another one";
    game.pass(1.2F);
    EXPECT_EQ(kept(1)->state, TournamentRound::OVER);

    game.pass(20);
    EXPECT_EQ(game.countQueries(Query::REQUEST_ROUND_INFO), 3);
    game.pass(AnswerWatch::PATIENCE);
    EXPECT_EQ(game.countQueries(Query::REQUEST_ROUND_INFO), 4) << "nobody has answered";

    ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 30));
    game.pass(20);
    EXPECT_FALSE(kept(2));
    EXPECT_EQ(game.countQueries(Query::REQUEST_ROUND_INFO), 4);
}
