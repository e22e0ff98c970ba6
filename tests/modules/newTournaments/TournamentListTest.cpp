/*
 * Drives the tournament list as a player would, with the server's messages delivered by hand. The
 * tests read the rows from the windows and count the requests that the list sends. They cover the
 * order and times of the rounds, the drawer of themes, a prize that has to wait, and the history
 * tab.
 */
#include "app/ReelHarbor.h"
#include "engine/base/Clock.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/mise/AnswerWatch.h"
#include "modules/newTournaments/lobby/PanelTournmentsList.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"
#include "tests/modules/newTournaments/TournamentRun.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/IGraphicsStyle.h"
#include "utils/PlatformUtil.h"

using Query = TournamentRun::Query;

TEST(TournamentList, ShowsTheJoinedRoundsFirstAndFollowsThem) {
    TournamentRun game;
    PanelTournmentsList::getInstance()->show();
    EXPECT_TRUE(game.find("m_PanelLoading"));
    game.savePicture("tournaments_waiting");
    game.tellList({1, 2, 3, 4, 5});
    game.tellRounds(
        {game.round(1, 0, 7200, 3), game.round(2, 900, 1800, 20), game.round(3, 200000, 604800), game.round(5, 100)});
    EXPECT_FALSE(game.find("m_PanelLoading"));
    std::vector<std::string> shown;
    const IWindow* list = game.find("m_ScrollContainer");
    for (uint32_t i = 0; i < list->getNumChildren(); ++i) {
        const IWindow* row = list->getChild(i);
        const auto* time = static_cast<Label*>(row->findByPath("m_PicTouranmentsInfo/m_LbTime"));
        // A child without a time label is a heading, told apart by whether its place label is
        // visible.
        shown.push_back(time ? time->getText() : row->findByPath("m_LbMyPlace")->isVisible() ? "mine" : "others");
    }
    // Round 2 alone stands under the first heading. Round 1 has no time left and comes as COMING
    // SOON among the others, round 3 has 200000 / 86400 = 2 whole days, and round 4 is listed but
    // was never told, so it has no row.
    EXPECT_THAT(shown,
                testing::ElementsAre("mine", "00 : 15 : 00", "others", "COMING SOON", "2 day(s) left", "00 : 01 : 40"));
    EXPECT_EQ(game.getText("m_LbPlayerNum"), "20 / 40");
    EXPECT_EQ(game.getText("m_LbTitle"), "30 Minute Tournament");

    // The style changes just below 66 and 33 percent of the length: 1188 / 1800 is exactly 0.66
    // and keeps the first one, 594 / 1800 is exactly 0.33 and keeps the second.
    const std::pair<int, const char*> fills[] = {{1188, "ngs_jbs_panel_019"},
                                                 {1187, "ngs_jbs_panel_033"},
                                                 {594, "ngs_jbs_panel_033"},
                                                 {593, "ngs_jbs_panel_034"}};
    for (const auto& [left, style] : fills) {
        game.tellRounds({game.round(2, left, 1800, 20)}, true);
        EXPECT_EQ(game.find<ProgressBarH>("m_ProgressTime")->getInnerStyle()->getId(), style) << left;
    }

    // A theme that is hidden in the drawer can't be tapped; a row may be dropped while its drawer moves.
    EXPECT_FALSE(Finger::canPress("PanelTournmentsList/theme2"));
    game.tap("m_BtnStretch");
    game.run(0.4F);
    game.savePicture("tournaments_full");
    game.tap("PanelTournmentsList/theme3");  // locked
    EXPECT_TRUE(Finger::canPress("PanelTournmentsList/theme2"));
    game.tap("m_BtnShrink");
    game.tellList({1});
    game.tellRounds({game.round(1, 50)});
    game.run(0.4F);
    // Only round 1 stays, so a heading and one row are left.
    EXPECT_EQ(list->getNumChildren(), 2U);

    game.pass(31);
    EXPECT_EQ(game.countQueries(Query::REQUEST_LIST), 2);
    game.pressBack();
    game.pass(31);
    // The closed list has stopped asking; while it was open, 31 seconds brought a second request.
    EXPECT_EQ(game.countQueries(Query::REQUEST_LIST), 2);
}

TEST(TournamentList, APrizeThatComesBehindItWaitsUntilThePlayerIsBackFromItsTheme) {
    TournamentRun game;
    ASSERT_TRUE(game.waitFor([] { return Tour::isThemeReady(1); }, 60));
    PanelTournmentsList::getInstance()->show();
    game.tellList({1});
    game.tellRounds({game.round(1, 50)});
    // The prize is told while the list is open, and its box is looked for only after the player
    // has been in theme 1 and left for the lobby.
    deliver<MsgTournamentsPrizeNodify>([](auto& prize) { prize.prizeCoins = 1000; });
    game.run(1);
    game.tap("PanelTournmentsList/theme1");
    ASSERT_TRUE(game.waitFor([] { return Finger::canPress("m_BtnSpinStart"); }, 30));
    game.tap("m_BtnLobby");
    EXPECT_TRUE(game.waitForWindow("MsgBoxTournamentWinResult", 30));
}

TEST(TournamentList, AsksForTheHistoryOnceInTwoMinutesAndAnewForTheNextPlayer) {
    TournamentRun game;
    const auto openHistory = [&] {
        PanelTournmentsList::getInstance()->show();
        game.tap("m_TabBar/tab1");
    };
    openHistory();
    game.pass(AnswerWatch::PATIENCE);
    openHistory();
    EXPECT_EQ(game.countQueries(Query::REQUEST_MY_HISTORY), 2) << "nobody has answered";
    const auto now = static_cast<int32_t>(engine::Clock::nowSeconds());
    MsgTournamentsQueryHistoryAck past;
    past.historyValue2 = 1234567;
    past.historyValue3 = 99'999'999'999'000;
    past.history.assign(40, {43, 99'999'000, 12345, now - 400000});
    // Pushed last and with the latest time, this entry is the one found first. Prizes are in
    // hundredths: 12350 is shown as 123.5.
    past.history.push_back({2, 12'350, 7, now + 5000});
    deliver(past);
    game.savePicture("tournaments_history");
    EXPECT_EQ(game.getText("m_LbPiace"), "7");
    EXPECT_EQ(game.getText("m_LbPrize"), "123.5");
    EXPECT_EQ(game.getText("m_LbDate"), "1 seconds ago");  // just now, not in an hour
    // Now there is an answer, so opening the tab again asks nothing.
    openHistory();
    EXPECT_EQ(game.countQueries(Query::REQUEST_MY_HISTORY), 2);

    ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 30));
    game.server().forgetReceived();
    game.pass(31);
    EXPECT_EQ(game.countQueries(Query::REQUEST_LIST), 0);
    openHistory();
    // The last player's rows are gone, and the answer he got doesn't keep the next one from
    // asking.
    EXPECT_FALSE(game.find("m_LbPiace"));
    EXPECT_EQ(game.countQueries(Query::REQUEST_MY_HISTORY), 1);
}
