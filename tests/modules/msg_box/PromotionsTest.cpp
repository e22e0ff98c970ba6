/*
 * Runs whole games to check when pop-ups come, what they give way to and where their buttons lead.
 * Messages from the server, direct calls and the web configuration put them up; the tests press
 * their way through and then look at what reached the game server, the web server or the host.
 * Boxes share one modal layer that should hold one at a time, which is why the helpers ask for the
 * top box. The later tests cover posters and advertisements, whose action numbers differ, and the
 * offers of other games, which are paid for once installed.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "app/ReelHarbor.h"
#include "engine/scene/Director.h"
#include "messages/LoginMessages.h"
#include "modules/game_events/HandlerQvaPromotion.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mall/PanelMall.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/msg_box/promotions/PromotionPopUps.h"
#include "modules/newTournaments/lobby/PanelTournmentsList.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "tests/support/Deliver.h"
#include "tests/support/LogLines.h"
#include "tests/support/SlotRun.h"
#include "ui/UiSystem.h"

namespace {

using testing::ElementsAre;

// Gives the id of the open box, or an empty text if there is none. It also fails the test if two
// boxes lie on the layer at once.
std::string getTopBox() {
    const IWindow* layer = UiSystem::getInstance()->getModalLayer();
    EXPECT_LE(layer->getNumChildren(), 1U);
    return layer->getNumChildren() ? layer->getChild(0)->getId() : "";
}

// Closes one box after another and returns their ids in the order of appearance. It stops when no
// box has turned up for a second, so an empty list means that nothing was waiting.
std::vector<std::string> closeAllBoxes(GameRun& game) {
    std::vector<std::string> boxes;
    for (; game.waitFor(Finger::isBoxOpen, 1); game.pressBack()) boxes.push_back(getTopBox());
    return boxes;
}

// The lock is held until the amount has been read, since the server may be changing accounts
// meanwhile.
int64_t getCoinsAtTheServer(GameRun& game) {
    const auto lock = game.server().lock();
    return game.server().accountOf(HandlerRole::getInstance()->getOrvId()).coins;
}

bool waitForPicture(GameRun& game) {
    return game.waitFor([&] { return !game.find("m_PicLoading"); }, 30);
}

// Messages arrive while a poster is open and its button leads into a room, so everything queued
// has to wait until the player is back in the lobby. Then the advertisement comes first, the push
// awards next and the challenge rewards last.
TEST(PopUps, ComeByPriorityWaitForAStayInARoomAndDoNotSurviveARestart) {
    SlotRun game({.server = {.extras = EXTRA_POP_UPS}});
    ASSERT_TRUE(game.waitForWindow("MsgBoxNewPlayerPoster", 30));
    game.tap("m_BtnAct");
    ASSERT_TRUE(game.waitForWindow("MsgBoxEventPoster", 1));
    deliver<MsgGiveReward>([](auto& prizes) {
        prizes.result = 1;
        prizes.rewards = {{6, 1, 2, 50'000}, {9, 250, 2, 1'200'000}, {4, 3, 2, 10}};
    });
    // Two amounts that can be told apart, to show that neither award replaces the other and that
    // they keep their order.
    for (const int64_t count : {11, 22}) {
        deliver<MsgNotifyPushRewardInfo>([=](auto& reward) {
            reward.rewardValue = 2;
            reward.rewardCoins = count;
        });
    }
    game.tap("m_BtnAct");
    HandlerLobby::getInstance()->setShowIntroductionMark(2, true);
    ASSERT_TRUE(game.waitFor([] { return Finger::canPress("m_BtnSpinStart"); }, 60));
    // The button of the event poster has led into this room, and none of the queued boxes has kept
    // the spin button from being pressed.
    EXPECT_EQ(HandlerTheme::getInstance()->getCurrThemeId(), 2);
    game.pressBack();
    ASSERT_TRUE(game.waitForWindow("MsgBoxAds", 10));
    game.pressBack();
    for (const std::string coins : {"11", "22"}) {
        ASSERT_TRUE(game.waitForWindow("MsgBoxPushAward", 1));
        EXPECT_EQ(game.getText("m_LbAwardDes"), "You got " + coins + " Coins!");
        game.pressBack();
    }
    ASSERT_TRUE(game.waitForWindow("MsgboxBillboardReward", 1));
    game.savePicture("box_challenge_rewards");
    // The sum of the last numbers of the three rewards: 50,000 + 1,200,000 + 10.
    EXPECT_EQ(game.getText("m_LbMultiRewardTitle"), "You won a total of 1,250,010 coins!");
    game.tap("m_BtnCollectNow");
    ASSERT_TRUE(game.server().waitFor<MsgGiveRewardRequest>());
    // Leaving an award box with the back key claims the award as well, once for each box.
    EXPECT_THAT(game.server().received<MsgGivePushRewardInfo>(),
                ElementsAre(testing::Field(&MsgGivePushRewardInfo::rewardCoins, 11),
                            testing::Field(&MsgGivePushRewardInfo::rewardCoins, 22)));
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), 5'500'000);

    NotificationMgr::getInstance()->addAdsMsg();
    // This one stays in the queue behind the open advertisement, so the restart has to drop a box
    // on show and a waiting one.
    NotificationMgr::getInstance()->addQvaPromotion();
    ASSERT_TRUE(game.waitForWindow("MsgBoxAds", 1));
    ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOADING, 5));
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 60));
    // Neither of the two may come back, nor the posters that greeted the player at the first
    // start.
    EXPECT_THAT(closeAllBoxes(game), ElementsAre());
}

TEST(PopUps, DoNotCoverTheNewsOfABrokenLine) {
    SlotRun game;
    PanelTournmentsList::getInstance()->show();
    ASSERT_TRUE(game.server().withClient([](Connection& client) { client.cut(); }));
    ASSERT_TRUE(game.waitFor([&] { return game.getText("MsgBoxCommon/m_LblTitle") == "Game Updated"; }, 20));
    // Queued only after the news is on the screen, so that it would have to push in front of it or
    // replace it.
    NotificationMgr::getInstance()->addMixedBonusMsg();
    game.pass(1);
    EXPECT_EQ(getTopBox(), "MsgBoxCommon");
}

// The server hangs up on him. He has to read whom to write to, and the next login would end the same way.
TEST(PopUps, DoNotCoverTheNewsOfALockedAccount) {
    SlotRun game;
    PanelTournmentsList::getInstance()->show();
    // Forgets the login made at the start; otherwise the check below for an empty list could not
    // show that no further login was tried.
    game.server().forgetReceived();
    // The reason has to go out before the line is closed, or the game would see nothing but a lost
    // connection.
    ASSERT_TRUE(game.server().withClient([](Connection& client) {
        client.send(MsgAccountFreeze());
        client.close();
    }));
    ASSERT_TRUE(game.waitForWindow("MsgBoxAccountFreeze/m_BtnOk", 20));
    // Long enough for an attempt to connect again to show itself.
    game.pass(100);
    EXPECT_EQ(getTopBox(), "MsgBoxAccountFreeze");
    EXPECT_TRUE(game.server().received<MsgClientLoginToL>().empty());
    game.savePicture("account_locked");
    game.tap("MsgBoxAccountFreeze/m_BtnOk");
    // There is nothing to go on with, so the button ends the game.
    EXPECT_TRUE(engine::Director::getInstance().isEnding());
}

TEST(PopUps, TheMakersGameIsOfferedToWhoComesBackUntilHeHasHadEnough) {
    SlotRun game({.server = {.extras = EXTRA_POP_UPS}});
    // The answer has to be in place before the game starts again, because the question about the
    // installed app comes from that new run. The type is copied back from the request so that the
    // reply matches it.
    game.host.answer<MsgGetTargetAppInfo>([](const MsgGetTargetAppInfo& request) {
        MsgGetTargetAppInfoResponse answer;
        answer.requestType = request.requestType;
        ToldHost::tell(answer);
    });
    game.startAgain();
    ASSERT_TRUE(game.waitForWindow("MsgBoxNewPlayerPoster", 60));
    game.pressBack();
    ASSERT_TRUE(game.waitForWindow("MsgBoxOrvPromotion", 30));
    ASSERT_TRUE(waitForPicture(game));
    // Ticks the wish not to see it again. It is sent only when the box closes, which is why the
    // requests are forgotten between the two.
    game.tap("m_Tgb_NotShowNextTime_poster");
    game.savePicture("box_makers_poster");
    const LogLines log;
    game.web().forgetRequests();
    game.tap("m_BtnClose");
    ASSERT_TRUE(game.waitFor([&] { return game.web().countRequests("promo.localhost") > 0; }, 30));
    // Each request is copied because looking up a query field with brackets may insert it.
    for (auto request : game.web().requests()) {
        if (request.host != "promo.localhost") continue;
        EXPECT_EQ(request.query["action"] + " " + request.query["id"], "ignore 7");
        // The value sent along in the address must not turn up in any line of the log.
        EXPECT_THAT(log.all(), testing::Each(testing::Not(testing::HasSubstr(request.query["apc"]))));
    }
}

// The picture's name comes from the configuration and becomes a file name, so only its last part
// may count. "../posters/deep_sea.png" is stored as "eventposter/deep_sea.png", and names that
// leave no usable file, or whose download is no picture, end with the stand-by picture. In each
// case the button still works and closes the box.
TEST(Posters, KeepWhatTheConfigurationSaysOutOfPathsAndCanAlwaysBeClosed) {
    SlotRun game;
    const std::string folder = game.web().getAddress() + "/posters/";
    game.web().setAnswer("/posters/broken.png", "no picture");
    const struct {
        std::string name;
        std::string shown;
    } cases[] = {
        {"welcome.png", "eventposter/welcome.png"},
        {"welcome.png", "eventposter/welcome.png"},  // there already
        {"../posters/deep_sea.png", "eventposter/deep_sea.png"},
        {"missing.png", "box_no_poster"},
        {"broken.png", "box_no_poster"},
        {"..", "box_no_poster"},
        {"..\\device-id", "box_no_poster"},
    };
    auto* box = MsgBoxEventPoster::getInstance();
    const auto getShown = [&] { return game.find<Picture>("m_PicPoster")->getPieceInfo()->getId(); };
    for (const auto& c : cases) {
        box->setupUi(c.name, folder, 5, "https://site.example/", "", "");
        box->show();
        ASSERT_TRUE(waitForPicture(game)) << c.name;
        game.savePicture("box_poster_missing");
        EXPECT_EQ(getShown(), c.shown);
        game.tap("m_BtnAct");
        EXPECT_FALSE(box->isShown());
        EXPECT_EQ(game.host.take<MsgShowView>()->url, "https://site.example/");
    }
    // This folder would exist if the ".." in one of the names had been followed.
    EXPECT_FALSE(std::filesystem::exists(game.getFolder() + "/posters"));

    // Closes the box while its picture is still on the way and sets it up anew without one. The
    // download goes on and its file does arrive, but the late picture must not get into a box that
    // no longer asks for it.
    box->setupUi("crab_cove.png", folder, 1, "", "", "");
    box->show();
    game.pressBack();
    box->setupUi("", folder, 1, "", "", "");
    box->show();
    ASSERT_TRUE(
        game.waitFor([&] { return std::filesystem::exists(game.getFolder() + "/eventposter/crab_cove.png"); }, 30));
    // Time for the game to react to the finished file; checking at once would prove nothing.
    game.run(1);
    EXPECT_EQ(getShown(), "box_no_poster");
    EXPECT_TRUE(game.find("m_PicLoading"));
}

TEST(Posters, AndAdvertisementsNumberTheirPlacesDifferently) {
    SlotRun game;
    const struct {
        bool isPoster;
        int action;
        std::string caption;
        std::string opens;
    } cases[] = {
        {false, 0, "", ""},
        {false, 2, "OK", "market://"},
        {false, 4, "OK", "site"},
        {false, 5, "OK", ""},
        {false, 6, "OK", ""},
        {false, -1, "GO", ""},
        {true, 3, "OK", "market://"},
        {true, 5, "LEARN MORE", "site"},
        {false, 3, "OK", "https://n"},
        {true, 4, "OK", "https://n"},
        {true, 6, "OK", "app"},
        {true, 9, "LEARN MORE", ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.action);
        MsgBoxAds::getInstance()->setupUi("Title", "Text", c.action, "site", "app", "77");
        // Both boxes are filled with the same number but only one is shown, so a mix-up between
        // the two would show in the caption or the target.
        MsgBoxEventPoster::getInstance()->setupUi("", "", c.action, "site", "app", "77");
        c.isPoster ? MsgBoxEventPoster::getInstance()->show() : MsgBoxAds::getInstance()->show();
        const std::string button = c.isPoster ? "m_BtnAct" : "m_BtnClaim";
        EXPECT_EQ(game.getText(button), c.caption);
        c.caption.empty() ? game.pressBack() : game.tap(button);
        const auto view = game.host.take<MsgShowView>();
        EXPECT_EQ(view ? view->url.substr(0, 9) : "", c.opens);
        EXPECT_FALSE(Finger::isBoxOpen());
    }
}

TEST(Posters, LeadIntoTheShopAndTheNextPopUpWaitsOutside) {
    SlotRun game;
    // The shift by one holds here too: coins are 1 and 2, cash is 7 and 8.
    const struct {
        bool isPoster;
        int action;
        int page;
    } cases[] = {{false, 1, PanelMall::PAGE_COINS},
                 {false, 7, PanelMall::PAGE_CASH},
                 {true, 2, PanelMall::PAGE_COINS},
                 {true, 8, PanelMall::PAGE_CASH}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.action);
        MsgBoxAds::getInstance()->setupUi("Title", "Text", c.action, "", "", "");
        MsgBoxEventPoster::getInstance()->setupUi("", "", c.action, "", "", "");
        c.isPoster ? MsgBoxEventPoster::getInstance()->show() : MsgBoxAds::getInstance()->show();
        game.tap(c.isPoster ? "m_BtnAct" : "m_BtnClaim");
        // Queued while the shop is open. It may appear only after the back key has left the shop,
        // and the second press of that key closes it, so that the next case begins with an empty
        // queue.
        NotificationMgr::getInstance()->addQvaPromotion();
        game.run(0.2F);
        EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), SceneMgr::SCENE_MALL);
        EXPECT_EQ(PanelMall::getInstance()->getCurrentPage(), c.page);
        ASSERT_FALSE(Finger::isBoxOpen());
        game.pressBack();
        ASSERT_TRUE(game.waitForWindow("m_ScrollContainer1", 1));
        game.pressBack();
        game.run(0.1F);
    }
}

TEST(OtherGames, AreAskedAboutOneByOneAndPayOnce) {
    SlotRun game({.device = {"", "D1", "02:00:00:00:00:00", "A1", "U1", "2.3.4"}});
    ASSERT_TRUE(
        game.waitFor([] { return HandlerQvaPromotion::getInstance()->isClosedAction(); }, 30));  // the sample's own
    // The answer below looks into this set by reference, so changing it later is like installing
    // an app on the device.
    std::set<std::string> installed = {"game.b"};
    std::vector<std::string> asked;
    game.host.answer<MsgGetTargetAppInfo>([&](const MsgGetTargetAppInfo& request) {
        asked.push_back(request.appSign);
        MsgGetTargetAppInfoResponse answer;
        answer.installed = installed.contains(request.appSign);
        answer.requestType = request.requestType;
        answer.index = request.index;
        ToldHost::tell(answer);
    });
    deliver<MsgQvaPushInfo>([](auto& info) { info.showPush = false; });
    // Marks entry 200 as paid already. Nothing may be asked yet, as the list of games hasn't come.
    deliver<MsgQvaPushAwardInfo>([](auto& info) { info.awardEntries = {200}; });
    EXPECT_THAT(asked, ElementsAre());
    // The items are uneven on purpose: ids come as text and as a number, and a bare 7 stands among
    // them, which has to be skipped without losing the items after it.
    HandlerQvaPromotion::getInstance()->translatPromotionStandbyInfo(JsonValue::parse(R"({"status": "1", "appItems": [
        {"id": "1", "title": "Crab Cove Bingo", "content": "Install it and get 10,000 Coins!", "target_app_sign": "game.a",
         "click_url": "https://store.example/a%20b?n=%n&mac=%s&android=%s&device=%s&more=%s",
         "img": ")" + game.web().getAddress() + R"(/posters/crab_cove.png"}, 7,
        {"id": 300, "title": "A Game with a Very Long Name", "content": "Refused", "target_app_sign": "game.b"},
        {"id": "200", "title": "Paid Before", "content": "Paid", "target_app_sign": "game.c"}]})"));
    game.run(3);
    EXPECT_THAT(asked, ElementsAre("game.a", "game.b", "game.c"));
    // Only "game.b" is installed, so only its entry 300 is claimed, and with the push turned off
    // no box opens.
    ASSERT_EQ(game.server().received<MsgGiveQvaPushReward>().size(), 1U);
    EXPECT_EQ(game.server().received<MsgGiveQvaPushReward>()[0].entryId, 300);
    EXPECT_FALSE(Finger::isBoxOpen());

    deliver<MsgQvaPushInfo>([](auto& info) { info.showPush = true; });
    ASSERT_TRUE(game.waitFor([&] { return game.find("m_PicTip"); }, 30));
    game.run(2);
    game.savePicture("box_other_games");
    const LogLines log;
    game.tap("m_BtnDownload");
    EXPECT_FALSE(Finger::isBoxOpen());
    // The three values fill the first three "%s" in order: network address, android id, device id.
    // The fourth has no value and stays, as do "%20" and "%n", so the address can't be treated as
    // an ordinary format. The colons of the network address are escaped.
    EXPECT_THAT(
        game.host.take<MsgStartActivity>()->url,
        testing::MatchesRegex(R"(https://store.example/a%20b\?n=%n&mac=02%3[aA]00.*&android=A1&device=D1&more=%s)"));
    EXPECT_THAT(log.all(), testing::Each(testing::Not(testing::HasSubstr("device=D1"))));

    // Plays the trip to the store: the apps are installed while the game is suspended, and coming
    // back makes it ask again.
    UiSystem::getInstance()->suspend();
    installed = {"game.a", "game.b", "game.c"};
    UiSystem::getInstance()->resume();
    ASSERT_TRUE(game.waitForWindow("m_LblMessage", 10));
    EXPECT_EQ(game.getText("m_LblMessage"), "You received 10,000 Coins for your account.");
    EXPECT_THAT(closeAllBoxes(game), ElementsAre("MsgBoxCommon"));
    // One claim for entry 300 earlier and one for "game.a" now. "game.c" is installed as well, but
    // its entry 200 was paid before.
    EXPECT_EQ(game.server().received<MsgGiveQvaPushReward>().size(), 2U);
    // The game must not have added coins that the server did not give.
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), getCoinsAtTheServer(game));
}

}  // namespace
