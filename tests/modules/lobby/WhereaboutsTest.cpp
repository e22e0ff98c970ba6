/*
 * Takes a player through login, lobby, room and the way out, and checks what links, the shop, a
 * purchase or another login may do at each place. SetUp() is empty so that a test can act while
 * the login is still going on; a test calls reachLobby() when it wants to be there. Places that
 * pass quickly are kept by holding back the server's answers: hold them, act, look at the place,
 * then let them go.
 */
#include "modules/scene/Whereabouts.h"

#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "messages/LoginMessages.h"
#include "messages/ThemeMessages.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/mall/PanelMall.h"
#include "tests/modules/lobby/GuestInLobby.h"
#include "tests/support/Deliver.h"

namespace {

struct WhereThePlayerIs : GuestInLobby {
    void SetUp() override {}

    static Whereabouts::PLACE place() { return Whereabouts::getInstance()->getPlace(); }
    static int scene() { return SceneMgr::getInstance()->getCurrSceneId(); }
    void followLink(int code, int value = 0) {
        MsgInGameNavigate link;
        link.code = code;
        link.value = value;
        deliver(link);
        // Some time passes so that a link that wrongly works would show it.
        game.pass(1);
    }
    void followLinkTo(int themeId) { followLink(101, themeId); }
};

TEST_F(WhereThePlayerIs, ALinkToAThemeWorksOnlyInTheLobby) {
    // Without answers the login can't finish, so the player stays at LOGGING_IN for as long as the
    // test needs.
    game.server().holdAnswers(true);
    ASSERT_TRUE(game.waitFor([] { return place() == Whereabouts::LOGGING_IN; }, 60));
    followLinkTo(1);
    EXPECT_EQ(scene(), SceneMgr::SCENE_LOADING);
    // The link is dropped without a word; it isn't kept for later either, since the lobby is
    // reached below.
    EXPECT_FALSE(game.find("MsgBoxCommon"));
    game.server().holdAnswers(false);

    reachLobby();
    EXPECT_EQ(place(), Whereabouts::IN_LOBBY);
    enterFirstTheme();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
    game.pass(3);
    // Neither the theme the player is in nor another id may move him out of the room.
    for (const int themeId : {99, 1, 2}) followLinkTo(themeId);
    EXPECT_EQ(place(), Whereabouts::IN_ROOM);
    EXPECT_EQ(scene(), SceneMgr::SCENE_GAME);

    HandlerTheme::getInstance()->requestLeaveTheme(1, HandlerTheme::LEAVE_TO_LOBBY);
    // The place changes with the request itself, before the lobby is loaded.
    EXPECT_EQ(place(), Whereabouts::LEAVING);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
    game.pass(1);
    followLinkTo(1);
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
    // One entry by the tap and one by the last link; the links that were ignored sent nothing.
    EXPECT_EQ(game.server().received<MsgEnterTheme>().size(), 2U);
}

// Nobody could be credited there.
TEST_F(WhereThePlayerIs, ALinkToTheShopWorksOnlyAfterTheLogin) {
    game.server().holdAnswers(true);
    ASSERT_TRUE(game.waitFor([] { return place() == Whereabouts::LOGGING_IN; }, 60));
    // The code of a link decides the page of the shop.
    const std::map<int, int> pages = {{100, PanelMall::PAGE_COINS}, {104, PanelMall::PAGE_CASH}};
    for (const auto& [code, page] : pages) {
        followLink(code);
        // 0 means that no scene lies over the current one.
        EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), 0) << code;
    }
    game.server().holdAnswers(false);
    reachLobby();
    for (const auto& [code, page] : pages) {
        followLink(code);
        EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), SceneMgr::SCENE_MALL) << code;
        // The shop is still open from the first link when the second comes, so that one has to
        // turn the page.
        EXPECT_EQ(PanelMall::getInstance()->getCurrentPage(), page);
    }
}

// The lobby would close it at once.
TEST_F(WhereThePlayerIs, TheShopDoesNotOpenOnTheWayOutOfARoom) {
    reachLobby();
    enterFirstTheme();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
    game.pass(3);
    // The room can't be left until the answers are let go, which gives time to tap the shop's
    // button at LEAVING. The same button works once the lobby is there.
    game.server().holdAnswers(true);
    game.tap("m_BtnLobby");
    ASSERT_EQ(place(), Whereabouts::LEAVING);
    game.tap("m_BtnRecharge");
    EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), 0);
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
    game.tap("m_BtnRecharge");
    EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), SceneMgr::SCENE_MALL);
}

TEST_F(WhereThePlayerIs, AThemeThatIsBoughtOnTheWayIntoAnotherWaitsForTheLobby) {
    reachLobby();
    // With the files of theme 1 in place the entry needs no download and gets to ENTERING within
    // the 5 seconds allowed below.
    ASSERT_TRUE(game.waitFor([] { return ThemeResMgr::checkThemeResUpToDate(1); }, 60));
    // The purchase and the entry both wait for the server now, so the outcome of the purchase
    // arrives while the player is on his way in.
    game.server().holdAnswers(true);
    game.tap("theme3");
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_BtnYes", 5));
    game.tap("MsgBoxCommon/m_BtnYes");
    enterFirstTheme();
    ASSERT_TRUE(game.waitFor([] { return place() == Whereabouts::ENTERING; }, 5));
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
    EXPECT_EQ(game.getText("MsgBoxCommon/m_BtnOk"), "OK");
    game.tap("MsgBoxCommon/m_BtnOk");
    game.pass(3);
    // The message about the purchase must not take him out of the room he has entered.
    EXPECT_EQ(place(), Whereabouts::IN_ROOM);

    HandlerTheme::getInstance()->requestLeaveTheme(1, HandlerTheme::LEAVE_TO_LOBBY);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
    // The purchase is over, so entering works again from the lobby.
    enterFirstTheme();
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
}

TEST_F(WhereThePlayerIs, AnotherAccountOnTheWayIntoARoomStartsAfresh) {
    reachLobby();
    enterFirstTheme();
    game.server().holdAnswers(true);
    ASSERT_TRUE(game.waitFor([] { return HandlerTheme::getInstance()->getState() == HandlerTheme::ENTERING; }, 60));
    // A second entry is refused while one is under way.
    EXPECT_FALSE(Whereabouts::getInstance()->beginEntry());
    // The entry is broken off halfway: its answer is still held back when the account is bound
    // elsewhere.
    deliver(MsgAccountBinded());
    game.server().holdAnswers(false);
    game.host.answer<MsgPlatformLoginRequest>([](const MsgPlatformLoginRequest& request) {
        MsgPlatformLoginResponse answer;
        answer.platform = request.platform;
        answer.result = 0;
        // The 2 is the number of the Google platform, whose button is tapped below.
        answer.signedKey = "signed-2-70001";
        ToldHost::tell(answer);
    });
    const int64_t guest = role->getOrvId();
    ASSERT_TRUE(game.waitForWindow("m_BtnNotGuestGoogle", 5));
    game.tap("m_BtnNotGuestGoogle");
    reachLobby();
    EXPECT_NE(role->getOrvId(), guest);
    // Were the broken entry still counted as under way, the new account couldn't enter a room.
    enterFirstTheme();
    EXPECT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
}

// A server that insists is left to the player.
TEST_F(WhereThePlayerIs, AnAccountCheckThatTimesOutInARoomStartsAfresh) {
    MsgGameServerLoginResp checkTimedOut;
    checkTimedOut.result = 7;
    for (int i = 0; i < 4; ++i) {
        SCOPED_TRACE(i);
        reachLobby();
        enterFirstTheme();
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
        game.pass(1);
        // A fresh copy is sent in each round, so checkTimedOut keeps its content.
        game.server().send(MsgGameServerLoginResp(checkTimedOut));
        // A round ends with the player out of the room or with a box before him. The next round
        // has to reach the lobby by itself, and the box is expected after the fourth.
        ASSERT_TRUE(game.waitFor([] { return place() != Whereabouts::IN_ROOM || Finger::isBoxOpen(); }, 5));
    }
    EXPECT_EQ(game.getText("MsgBoxCommon/m_LblTitle"), "Game Updated");
}

}  // namespace
