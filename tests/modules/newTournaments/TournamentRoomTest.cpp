/*
 * Plays through tournaments in a theme's room: the panels with the player's place, the box that
 * tells of a round's end, and the switch from one theme to another. Tests of the panels and the
 * box enter a round through join and deliver the server's messages themselves, in the order under
 * test. The switch is mostly tested with SwitchRun, where the server brings its own tournaments.
 * Panels and handlers are singletons that outlive a round, so several tests go on into a second
 * one to see that nothing old is left over.
 */
#include "messages/CardGambleMessages.h"
#include "messages/RoleMessages.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/newTournaments/lobby/PanelTournmentsList.h"
#include "modules/newTournaments/room/PanelTournmentsIngameUI.h"
#include "modules/newTournaments/TournamentThemeIcon.h"
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"
#include "server/viking/Viking.h"
#include "tests/modules/newTournaments/TournamentRun.h"
#include "tests/support/RefuseWith.h"
#include "ui/controls/TabButton.h"

using Query = TournamentRun::Query;

namespace {

constexpr int64_t ROUND = 7;

// Brings the player into theme 1 and then into the round, which must be made with the id ROUND. It
// has to return void, since a failed ASSERT_TRUE leaves the function it stands in with a plain
// return.
void join(TournamentRun& game, const TournamentRun::Round& round) {
    ASSERT_TRUE(game.enterTheme(1));
    game.tellList({ROUND});
    game.tellRounds({round});
    deliver<MsgTournamentsEnterSuccess>([](auto& entry) {
        entry.roundId = ROUND;
        entry.result = 0;
    });
}

// A place of 0 means that the player has none yet. The second entry is the same each time, with a
// long name and big numbers, and nothing set here says which round the ranking belongs to.
void tellMyPlace(int place, int players, int64_t score) {
    MsgTournamentsUpdateRoundRank ranking;
    ranking.playerCount = players;
    ranking.ranks = {{HandlerRole::getInstance()->getOrvId(), "Me", place, score},
                     {500001, std::string(31, 'W'), 123456, 99'999'000'000}};
    deliver(ranking);
}

// With the server's own tournaments.
struct SwitchRun : SlotRun {
    // The themes must be there first, as a switch to one that isn't ready is turned down with a
    // message.
    SwitchRun() : SlotRun({.server = {.extras = EXTRA_TOURNAMENTS}}) {
        for (const int theme : {1, 2, 43}) EXPECT_TRUE(waitFor([&] { return Tour::isThemeReady(theme); }, 60));
        EXPECT_TRUE(enterTheme(1));
    }
    // By its place in the switch list.
    void chooseTheme(int row, int column) {
        // The list may be open already, or the menu without it, or the ranking panel may still be
        // folded in, so only the missing steps are taken.
        if (!find("m_switchgame")) {
            if (!find("m_BtnMore")) tap("m_PanelRanking/m_BtnOpen");
            run(0.4F);
            tap("m_BtnMore");
            tap("m_BtnSwitchGames");
        }
        // The buttons have the same ids in each row, so the row gets an id of its own and the path
        // leads to one button. Row 0 holds themes 1 and 2, and row 1 begins with theme 43.
        find("m_ChoseGameThemeList")->getChild(row)->setId("row" + std::to_string(row));
        tap("row" + std::to_string(row) + "/m_Button" + std::to_string(column));
    }
    // The theme id changes before the new room can be played, so the spin button has to be
    // pressable too.
    bool waitUntilIn(int themeId) {
        const auto isThere = [&] { return HandlerTheme::getInstance()->getCurrThemeId() == themeId; };
        return waitFor([&] { return isThere() && Finger::canPress("m_BtnSpinStart"); }, 30);
    }
    bool showsTheServersCoins() {
        const auto* role = HandlerRole::getInstance();
        const auto guard = server().lock();
        return role->getCoinsForDisplay() == server().accountOf(role->getOrvId()).coins;
    }
};

}  // namespace

TEST(TournamentRoom, ShowsThePlayersPlaceAndTellsOfTheEndOnce) {
    TournamentRun game;
    join(game, game.round(ROUND, 25, 600));
    // The player without a place is on the second card, behind the one ranked 123456. The third
    // card stands for nobody and opens nothing.
    tellMyPlace(0, 39, 0);
    EXPECT_TRUE(game.find("m_BtnCard1/m_LbWinToRank"));
    EXPECT_EQ(game.getText("m_BtnCard0/m_LbRank"), "123456");
    game.tap("m_BtnCard2");
    EXPECT_FALSE(game.find("m_PicInfoBigCard"));
    game.tap("m_BtnCard0");
    game.savePicture("tournament_longest_card");
    // The big card closes by itself, somewhere between 2.9 and 4.1 seconds after the tap.
    game.pass(2.9F);
    EXPECT_TRUE(game.find("m_PicInfoBigCard"));
    game.pass(1.2F);
    EXPECT_FALSE(game.find("m_PicInfoBigCard"));

    game.tap("m_PicMainMenu/m_BtnClose");
    game.run(0.4F);
    // The value down is the place divided by the number of players, 20 / 40 = 0.5, with 900 / 40
    // held at 1 and a player without a place put at the bottom too. The value shaded is the part
    // of the scale's height that the shade covers; at 0 the shade may be missing altogether.
    const struct {
        int place, players;
        float shaded, down;
    } cases[] = {{20, 40, 0.75F, 0.5F}, {1, 10, 0, 0.1F}, {0, 40, 1, 1}, {900, 40, 0.75F, 1}};
    const IWindow* scale = game.find("m_PicRankGraduation");
    const IWindow* me = game.find("m_BtnMyRank");
    for (const auto& c : cases) {
        tellMyPlace(c.place, c.players, 500);
        const IWindow* shade = game.find("m_PicAwardRule");
        const float height = scale->getSize().height;
        EXPECT_FLOAT_EQ(shade ? shade->getSize().height : 0, c.shaded * height);
        EXPECT_FLOAT_EQ(me->getPosition().y + me->getSize().height / 2, scale->getPosition().y + c.down * height);
        EXPECT_EQ(game.find("m_BtnMyRank/m_LbRank") != nullptr, c.place > 0);
    }

    ASSERT_TRUE(game.waitForWindow("MsgBoxTournamentEnd", 25));
    EXPECT_EQ(game.countQueries(Query::REQUEST_ROUND_RANK), 2);
    EXPECT_EQ(game.getText("m_LbTitle"), "10 Minute Special Tournament has ended");
    game.run(0.5F);
    game.tap("m_BtnGoToTournamentLobby");
    // The same end is told again with no time left. Having opened its box once, the round must not
    // open it a second time, neither after the list nor after the shop.
    game.tellRounds({game.round(ROUND, 0, 600)});
    EXPECT_TRUE(game.find("PanelTournmentsList"));
    game.pressBack();
    game.pass(3);
    EXPECT_FALSE(Finger::isBoxOpen());
    game.tap("m_BtnMall");
    game.pass(1);
    game.pressBack();
    game.tellRounds({game.round(ROUND, 0, 600)});
    game.pass(3);
    EXPECT_FALSE(Finger::isBoxOpen()) << "after a look into the shop";
    game.tap("m_PanelTournamentsNotStart/m_BtnOpen");
    game.run(0.4F);
    EXPECT_LT(game.find("m_BtnGoTo")->getScreenPositionCenter().x, 0);

    // The next run brings the ranking panel back in place of the one for a round that hasn't
    // started.
    game.tellRounds({game.round(ROUND, 2, 600)}, true);
    EXPECT_TRUE(game.find("m_PanelRanking") && !game.find("m_PanelTournamentsNotStart"));
    tellMyPlace(0, 5, 0);
    game.pass(5);
    EXPECT_TRUE(game.find("m_PanelTournamentsNotStart"));  // and no box for who hasn't scored

    // The game ends in the room, and the panels serve the next one.
    game.startAgain();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 30));
    join(game, game.round(ROUND, 500, 601));
    EXPECT_FALSE(game.find("m_BtnCard0/m_LbScore"));
    game.server().forgetReceived();
    game.pass(39);
    EXPECT_EQ(game.countQueries(Query::REQUEST_ROUND_RANK), 1);
}

TEST(TournamentRoom, DoesNotTakeTheLastRoundsNewsForAnothers) {
    TournamentRun game;
    join(game, game.round(ROUND, 500));
    tellMyPlace(3, 40, 500);
    const auto tellPrizes = [] {
        deliver<MsgTournamentsQueryTop3Ack>([](auto& top) { top.top = {{500002, 1250, 1250, "Bo"}}; });
        deliver<MsgTournamentsQueryPrizeAck>([](auto& table) { table.prizes = {{1, 1, 1250}}; });
    };
    const auto expectNoPrizes = [&game] {
        game.tap("m_BtnMore");
        game.tap("m_BtnTop3");
        EXPECT_EQ(game.getText("m_PicRankCard0/m_LbName"), "");
        game.tap("m_BtnAllPrizes");
        EXPECT_FALSE(game.find("m_allprizes/m_LbPlace"));
    };
    tellPrizes();
    game.tellList({ROUND, 8, 9});
    game.tellRounds({game.round(8, 500), game.round(9, 0)});
    const auto enter = [](int64_t roundId) {
        deliver<MsgTournamentsEnterSuccess>([=](auto& entry) {
            entry.roundId = roundId;
            entry.result = 0;
        });
    };
    // News of the round that is being left comes right before the entry into round 8. Entering has
    // to clear it, along with the prizes told before.
    tellMyPlace(3, 40, 500);
    enter(8);
    EXPECT_TRUE(game.find("m_PicMainMenu") && !game.find("m_BtnCard0/m_LbScore"));
    expectNoPrizes();

    // Its next run begins with an empty field.
    tellMyPlace(3, 40, 500);
    // The place and the prizes now belong to round 8 itself. Its id stays the same over the next
    // run, so the clearing can't rest on a change of id.
    tellPrizes();
    game.tellRounds({game.round(8, 1)}, true);
    ASSERT_TRUE(game.waitForWindow("MsgBoxTournamentEnd", 5));
    game.run(0.5F);
    game.tap("m_BtnKeepPlaying");
    game.tellRounds({game.round(8, 500)}, true);
    EXPECT_TRUE(game.find("m_PanelRanking") && !game.find("m_BtnMyRank/m_LbRank"));
    game.tap("m_PanelRanking/m_BtnOpen");
    game.run(0.4F);
    game.tap("m_BtnCard0");
    EXPECT_FALSE(game.find("m_PicInfoBigCard"));
    expectNoPrizes();

    enter(9);
    // Round 9 was over before the player entered it, so there is no end to tell him of.
    game.tellRounds({game.round(9, 0)});
    game.pass(3);
    EXPECT_FALSE(Finger::isBoxOpen());

    enter(99);  // of which nothing was told yet
    EXPECT_EQ(game.getText("m_LbPrizePool"), "0");
    deliver(MsgTournamentsEnterSuccess());
    EXPECT_FALSE(game.find("m_PicMainMenu") || game.find("m_PanelTournamentsNotStart"));
}

TEST(TournamentRoom, TellsOfAnEndThatCameWhileThePlayerWasInTheShop) {
    TournamentRun game;
    join(game, game.round(ROUND, 3));
    tellMyPlace(3, 40, 500);
    // At the first call the round has 3 seconds left and the shop takes 4, so the end falls into
    // the visit. The box must then come within 3 seconds of the way back.
    const auto isToldAfterTheShop = [&game] {
        game.tap("m_BtnMall");
        game.pass(4);
        game.pressBack();
        return game.waitForWindow("MsgBoxTournamentEnd", 3);
    };
    EXPECT_TRUE(isToldAfterTheShop());
    game.run(0.5F);
    game.tap("m_BtnKeepPlaying");
    EXPECT_FALSE(isToldAfterTheShop());

    game.tellRounds({game.round(9, 500)}, true);
    // The player goes to the running round 9 and back to the one that is over. Writing int64_t{9}
    // gives both elements the type of ROUND, without which the list's type couldn't be deduced.
    for (const int64_t roundId : {int64_t{9}, ROUND}) {
        deliver<MsgTournamentsEnterSuccess>([=](auto& entry) {
            entry.roundId = roundId;
            entry.result = 0;
        });
    }
    tellMyPlace(3, 40, 500);
    EXPECT_FALSE(isToldAfterTheShop()) << "nor when he has been in another one";
}

TEST(TournamentRoom, DoesNotTellOfItsEndInTheNextOne) {
    TournamentRun game;
    join(game, game.round(ROUND, 2));
    tellMyPlace(3, 40, 500);
    // With the spins taken over, the reels turn until answer is called, so the round's 2 seconds
    // run out in mid-spin.
    game.takeOverSpins();
    ASSERT_TRUE(game.pressSpin());
    game.pass(4);  // it ends while the reels turn, and the player goes
    ASSERT_TRUE(game.find("m_PanelTournamentsNotStart"));
    game.tap("m_BtnLobby");
    game.answer({});
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
    ASSERT_TRUE(game.requestTheme(2));
    ASSERT_TRUE(game.waitFor([] { return HandlerTheme::getInstance()->getCurrThemeId() == 2; }, 20));
    // The entry into round 8 arrives when theme 2 is already the current one, before the test
    // waits for its scene. What was still to be told of the old round must not show up there.
    deliver<MsgTournamentsEnterSuccess>([](auto& entry) {
        entry.roundId = 8;
        entry.result = 0;
    });
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 20));
    game.run(3);
    EXPECT_FALSE(Finger::isBoxOpen());
}

TEST(TournamentRoom, TellsOfItsEndWhenTheBoxBeforeItIsClosed) {
    TournamentRun game;
    join(game, game.round(ROUND, 2));
    tellMyPlace(3, 40, 500);
    deliver<MsgBrokeProtect>([](auto& notice) { notice.noticeType = 2; });
    ASSERT_TRUE(game.waitForWindow("MsgBoxOutOfCoins", 1));
    // Four seconds are more than the 2 the round had, so its end has come, yet its box waits for
    // the open one to be closed.
    game.run(4);
    EXPECT_FALSE(game.find("MsgBoxTournamentEnd"));
    game.tap("MsgBoxOutOfCoins/m_BtnClose");
    EXPECT_TRUE(game.waitForWindow("MsgBoxTournamentEnd", 1));
}

TEST(TournamentRoom, KeepsClearOfTheRoomsControls) {
    SwitchRun game;
    const auto* tournament = PanelTournmentsIngameUI::getInstance();
    const auto expectClearOf = [&](const char* id) {
        const IWindow* control = game.find(id);
        ASSERT_TRUE(control) << id;
        // The panels are taken from the tournament object, so one that isn't shown at the moment
        // is measured as well.
        for (const IWindow* panel :
             {tournament->getMainMenu(), tournament->getRankingPanel(), tournament->getNotStartPanel()}) {
            // Two boxes are apart when, on one axis, their centres are at least half the sum of
            // their sizes from each other. Widths of 100 and 60 need 80, as 2 * 80 >= 160 holds.
            // One axis is enough, hence the or.
            const Point apart = control->getScreenPositionCenter() - panel->getScreenPositionCenter();
            EXPECT_TRUE(2 * std::abs(apart.x) >= control->getSize().width + panel->getSize().width ||
                        2 * std::abs(apart.y) >= control->getSize().height + panel->getSize().height)
                << panel->getId() << " covers " << id;
        }
    };
    game.run(1);
    expectClearOf("m_PanelLineLeft");
    game.chooseTheme(1, 0);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_VIKING, 20));
    game.run(1);
    expectClearOf("m_PanelJackPot");
}

TEST(TournamentRoom, WaitsForTheThemesIntroduction) {
    // A plain SlotRun, since SwitchRun would enter theme 1 on its own, and this test needs the way
    // in from the lobby.
    SlotRun game({.server = {.extras = EXTRA_TOURNAMENTS}});
    deliver<MsgThemeAppendInfo>([](auto& info) { info.appends[2] = {2, 0, true, 0}; });
    ASSERT_TRUE(game.waitFor([] { return Tour::isThemeReady(2); }, 60));
    PanelLobby::getInstance()->requestEnterTheme(2);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 20));
    game.run(1);
    const IWindow* menu = PanelTournmentsIngameUI::getInstance()->getMainMenu();
    EXPECT_FALSE(menu->isVisible());
    EXPECT_FALSE(Finger::canPress("m_BtnAutoSpins"));
    game.savePicture("theme_introduction");
    game.tap("m_BtnOk");
    EXPECT_TRUE(game.waitFor([menu] { return menu->isVisible(); }, 3));
    EXPECT_TRUE(game.waitFor([] { return Finger::canPress("m_BtnAutoSpins"); }, 3));
}

TEST(TournamentRoom, OpensItsChildPanelsAndSparesTheServer) {
    TournamentRun game;
    join(game, game.round(ROUND, 500));
    game.tap("m_BtnMore");
    EXPECT_FALSE(game.find("m_PicMainMenu/m_BtnClose"));
    game.tap("m_BtnTop3");
    deliver<MsgTournamentsQueryTop3Ack>([](auto& top) {
        top.top = {{500001, 99'999'000'000, 99'999'000'000, std::string(31, 'W')}, {500002, 1250, 1250, "Bo"}};
    });
    game.savePicture("tournament_top_two");
    EXPECT_EQ(game.getText("m_PicRankCard1/m_LbName"), "Bo #2");
    EXPECT_EQ(game.getText("m_PicRankCard2/m_LbName"), "");
    // A second tap closes the panel and asks for nothing. Opened again after 3 seconds, it asks
    // anew.
    game.tap("m_BtnTop3");
    EXPECT_FALSE(game.find("m_PicThreeMenu") || game.find<TabButton>("m_BtnTop3")->getCheckState());
    EXPECT_EQ(game.countQueries(Query::REQUEST_TOP3), 1);
    game.pass(3);
    game.tap("m_BtnTop3");
    EXPECT_EQ(game.countQueries(Query::REQUEST_TOP3), 2);

    game.tap("m_BtnAllPrizes");
    EXPECT_TRUE(game.find("m_allprizes/m_PanelLoading"));
    deliver<MsgTournamentsQueryPrizeAck>([](auto& table) { table.prizes.assign(12, {1000, 10000, 99'999'000'000}); });
    game.savePicture("tournament_many_prizes");
    EXPECT_FALSE(game.find("m_allprizes/m_PanelLoading"));
    EXPECT_EQ(game.getText("m_LbPlace"), "#1000 to #10000");

    game.tap("m_BtnSwitchGames");
    game.savePicture("tournament_five_games");
    const IWindow* rows = game.find("m_ChoseGameThemeList");
    // Five games in rows of two make three rows, 2 + 2 + 1, and the last row hides its second
    // button.
    ASSERT_EQ(rows->getNumChildren(), 3U);
    EXPECT_FALSE(rows->getChild(2)->findChildById("m_Button1")->isVisible());
}

TEST(TournamentRoom, SwitchesThemesAlsoInMidSpinAndThroughTheVikingTheme) {
    SwitchRun game;
    game.chooseTheme(0, 0);  // this one
    EXPECT_FALSE(LoadingMgr::getInstance()->isLoading());

    // The server's answer to the spin is held back while the switch is chosen, so both are under
    // way at once. After the answers are let go, the coins shown in the new theme must match the
    // server's account.
    game.server().holdAnswers(true);
    game.tap("m_BtnSpinStart");
    game.chooseTheme(1, 0);
    game.run(0.5F);
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_VIKING, 20));
    game.run(1);
    game.savePicture("tournament_viking");
    EXPECT_TRUE(game.showsTheServersCoins());

    game.chooseTheme(0, 1);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 20));
    EXPECT_EQ(HandlerTheme::getInstance()->getCurrThemeId(), 2);
    EXPECT_TRUE(game.waitForIdle(5) && game.find("m_PicMainMenu"));

    // Who is on his way to the lobby goes there.
    game.server().holdAnswers(true);
    game.tap("m_BtnLobby");
    // The switch is chosen while leaving for the lobby still waits for its answer, and it must not
    // start any loading.
    game.chooseTheme(0, 0);
    EXPECT_FALSE(LoadingMgr::getInstance()->isLoading());
    game.server().holdAnswers(false);
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
}

TEST(TournamentRoom, KeepsThePlayerUntilTheNextThemeIsThere) {
    const auto setFault = [](GameRun& run, WebServer::Fault fault) {
        run.web().setFault("res.localhost/packages/theme02.zip", fault);
    };
    // The package of theme 2 is served slowly, so the theme isn't ready when the switch is asked
    // for. The player gets a message and stays in his room.
    SlotRun game({.server = {.extras = EXTRA_TOURNAMENTS},
                  .prepare = [&](GameRun& run) { setFault(run, WebServer::Fault::Slow); }});
    ASSERT_TRUE(game.enterTheme(1));
    TournamentThemeIcon icon;
    icon.setIconData(2);
    icon.switchToTheme();
    game.run(1);
    EXPECT_EQ(game.getText("m_LblMessage"), "Please waiting for the theme resources download complete");
    EXPECT_EQ(SceneMgr::getInstance()->getCurrSceneId(), SceneMgr::SCENE_GAME);
    game.tap("m_BtnOk");
    setFault(game, WebServer::Fault::None);
    ASSERT_TRUE(game.waitFor([] { return Tour::isThemeReady(2); }, 60));
    icon.switchToTheme();
    EXPECT_TRUE(game.waitFor([] { return HandlerTheme::getInstance()->getCurrThemeId() == 2; }, 30));
}

TEST(TournamentRoom, TellsOfALevelInTheNextThemeWhenItHadNoTimeToBefore) {
    SwitchRun game;
    game.takeOverSpins();
    ASSERT_TRUE(game.pressSpin());
    // The reward message comes while the reels turn. The win is answered and one second later
    // another theme is chosen, so the box for the level has to come along to theme 2.
    deliver(MsgLevelupRewardInfo());
    SlotRun::Spin win;
    win.lines = {SlotRun::MIDDLE_LINE};
    game.answer(win);
    game.run(1);
    game.chooseTheme(0, 1);
    ASSERT_TRUE(game.waitForWindow("MsgBoxLevelUp", 30));
    EXPECT_EQ(HandlerTheme::getInstance()->getCurrThemeId(), 2);
    game.tap("m_BtnContinue");

    // Nor does anything open beneath the list of tournaments, from which the way leads on.
    PanelTournmentsList::getInstance()->show();
    deliver(MsgLevelupRewardInfo());
    game.run(1);
    game.tap("PanelTournmentsList/theme1");
    ASSERT_TRUE(game.waitForWindow("MsgBoxLevelUp", 30));
    EXPECT_EQ(HandlerTheme::getInstance()->getCurrThemeId(), 1);
}

TEST(TournamentRoom, SwitchesThroughTheSpecialThemesInMidSpin) {
    SwitchRun game;
    // Each theme with the round the player is expected in there. Themes 45 and 46 share round 103,
    // so that step changes the theme and keeps the round.
    const std::pair<int, int64_t> stays[] = {{44, 102}, {45, 103}, {46, 103}, {1, 101}};
    for (const auto& [theme, roundId] : stays) {
        SCOPED_TRACE(theme);
        ASSERT_TRUE(game.waitFor([id = theme] { return Tour::isThemeReady(id); }, 60));
        game.tap("m_BtnSpinStart");
        game.run(0.5F);
        TournamentThemeIcon icon;
        icon.setIconData(theme);
        icon.switchToTheme();
        ASSERT_TRUE(game.waitUntilIn(theme));
        EXPECT_EQ(HandlerNewTournaments::getInstance()->getCurRoundId(), roundId);
        EXPECT_TRUE(game.find("m_PicMainMenu") || game.find("m_PanelTournamentsNotStart"));
        EXPECT_TRUE(game.showsTheServersCoins());
        game.savePicture("tournament_in_theme" + std::to_string(theme));
    }
}

TEST(TournamentRoom, LeavesTheGambleBehindInTheOldTheme) {
    SwitchRun game;
    deliver<MsgDoubleSpecailA>([](auto& offer) { offer.available = 1; });
    ASSERT_TRUE(game.waitForWindow("m_BtnDoubleSpecialA", 3));
    game.chooseTheme(0, 1);
    ASSERT_TRUE(game.waitUntilIn(2));
    EXPECT_FALSE(game.find("m_BtnDoubleSpecialA"));
}

TEST(TournamentRoom, DoesNotSwitchOutOfABonusGameThatBeganBehindTheList) {
    SwitchRun game;
    {
        // The bonus is put into the account by hand, so it is open when the player enters. The
        // braces end the lock before the game runs on.
        const auto guard = game.server().lock();
        auto& viking = game.server().accountOf(HandlerRole::getInstance()->getOrvId()).part<VikingGame>();
        viking.bonus = VikingGame::TOKEN_GAME;
        viking.tokens = {2, 2, 2};
    }
    game.chooseTheme(1, 0);
    ASSERT_TRUE(game.waitForWindow("PanelMlpBonus", 30));
    PanelTournmentsList::getInstance()->show();
    game.run(1);
    game.tap("PanelTournmentsList/theme1");
    game.run(1);
    EXPECT_TRUE(game.find("PanelMlpBonus"));
    EXPECT_EQ(HandlerTheme::getInstance()->getCurrThemeId(), 43);
}

TEST(TournamentRoom, ABonusGameThatIsOnItsWayWaitsUntilTheListIsClosed) {
    SwitchRun game;
    const auto isThere = [] { return SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_MINI_GAME; };
    game.server().nextSpin({.bonusGames = 1});
    game.tap("m_BtnSpinStart");
    // The handler counts as being in the mini game before the scene has changed, and the list is
    // opened in between.
    ASSERT_TRUE(game.waitFor([] { return HandlerMiniGame::getInstance()->isInMiniGame(); }, 30));
    PanelTournmentsList::getInstance()->show();
    EXPECT_FALSE(game.waitFor(isThere, 15));
    game.pressBack();
    EXPECT_TRUE(game.waitFor(isThere, 15));
}

TEST(TournamentRoom, ARefusedSwitchEndsInALobbyThatShowsTheWin) {
    // Either half of a switch may be refused, leaving the old theme or entering the new one, and
    // each case gets a game of its own.
    for (const bool isLeavingRefused : {false, true}) {
        SwitchRun game;
        game.takeOverSpins();
        ASSERT_TRUE(game.pressSpin());
        SlotRun::Spin win;
        win.lines = {SlotRun::MIDDLE_LINE};
        game.answer(win);
        if (isLeavingRefused) {
            // The refusal is set after SwitchRun has entered theme 1, so it meets the switch
            // alone.
            game.server().answer<MsgLeaveTheme>(refuseWith<MsgLeaveThemeReturn>());
        } else {
            game.server().answer<MsgEnterTheme>(refuseWith<MsgEnterThemeReturn>());
        }
        game.chooseTheme(0, 1);
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
        game.run(1);
        // Nothing of the win may be left waiting to be added, since the player is no longer in the
        // room where he won it.
        EXPECT_EQ(HandlerRole::getInstance()->getAddCoinsForDisplay(), 0) << isLeavingRefused;
        EXPECT_FALSE(game.find("m_PicMainMenu") || game.find("m_PanelRanking"));
    }
}
