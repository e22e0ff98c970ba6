/*
 * Follows the bonus box from the offers, tasks and gifts that the server and a web file list,
 * through their cards, to the coins that are paid. The fixture starts a game with gifts switched
 * on and waits for the list; tests then scroll to a card by type, tap it and compare the account
 * with the display. Lost, refused and delayed answers, new logins and clock changes show that a
 * claim pays once and stays possible until it has paid. Both account and display start at
 * 5,000,000.
 */
#include <gmock/gmock.h>

#include "app/ReelHarbor.h"
#include "engine/base/Clock.h"
#include "messages/GiftMessages.h"
#include "messages/HostBillingMessages.h"
#include "messages/HostMessages.h"
#include "modules/earn_coins/HandlerEarnCoins.h"
#include "modules/earn_coins/MsgBoxMixedBonus.h"
#include "modules/earn_coins/PanelEarnCoins.h"
#include "modules/lobby/account/MsgBoxLoginPlatform.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "server/economy/Stars.h"
#include "tests/support/Deliver.h"
#include "tests/support/RefuseWith.h"
#include "tests/support/SlotRun.h"
#include "ui/PieceInfo.h"

namespace {

using testing::ElementsAre;

class Bonuses : public testing::Test {
  protected:
    // Each test starts with the daily gift open and the list filled. EXPECT is used because ASSERT
    // returns from the function, which a constructor doesn't allow.
    Bonuses() {
        EXPECT_TRUE(game.waitForWindow("m_PanelDailyGift", 10));
        EXPECT_TRUE(game.waitFor([&] { return !earn->getEarnCoinsInfo().empty(); }, 30));
    }
    // The card of the first entry of a type, scrolled into view.
    std::string showCard(int type) {
        // A card's id is its entry's place in getEarnCoinsInfo(), so the first entry has "earn0".
        // The type must be in the list: otherwise the number is one past the end and no such card
        // exists. Scrolling makes the card tappable, and the slash lets the caller append a
        // control's name.
        box->showMsgBoxMixedBonus(MsgBoxMixedBonus::PAGE_EARN_COINS);
        const auto& entries = earn->getEarnCoinsInfo();
        const std::string card =
            "earn" + std::to_string(std::ranges::find(entries, type, &HandlerEarnCoins::EARN_COINS_INFO_tag::type) -
                                    entries.begin());
        auto* list = game.find<DynamicallyScrollContainer>("m_PanelEarnCoins/m_ScrollContainer");
        list->showSelectedChild(list->getChildIndex(list->findChildById(card)));
        return card + "/";
    }
    // Returns the titles in their order on screen, which can differ from the order of the entries.
    std::vector<std::string> getTitles() const {
        std::vector<std::string> titles;
        const IWindow* list = game.find("m_PanelEarnCoins/m_ScrollContainer");
        for (uint32_t i = 0; i < list->getNumChildren(); ++i) {
            titles.push_back(dynamic_cast<Label*>(list->getChild(i)->findChildById("m_LbTitle"))->getText());
        }
        return titles;
    }
    // Lets the count-up finish, then checks the server's account and the display. The lock keeps
    // the server from changing the account during the comparison.
    void expectCoins(int64_t coins) {
        game.run(1.5F);
        const auto lock = game.server().lock();
        EXPECT_EQ(game.server().accountOf(HandlerRole::getInstance()->getOrvId()).coins, coins);
        EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), coins);
    }
    void logInAgain() {
        ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
        // The emptied list shows that the restart has begun; the lobby alone wouldn't, as the
        // player may be there already. The new list may still be loading on return.
        ASSERT_TRUE(game.waitFor([&] { return earn->getEarnCoinsInfo().empty(); }, 60));
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 60));
        game.run(1);
    }

    SlotRun game{{.server = {.extras = EXTRA_GIFTS}}};
    HandlerEarnCoins* earn = HandlerEarnCoins::getInstance();
    MsgBoxMixedBonus* box = MsgBoxMixedBonus::getInstance();
};

TEST_F(Bonuses, AnOfferAGiftAndATaskPayOnceEach) {
    game.pressBack();
    game.tap(showCard(HandlerEarnCoins::TYPE_RATE_GAME) + "m_BtnGo");
    game.tap("m_BtnNo");
    // Declining must not open the shop page, and the offer has to stay available for the second
    // try.
    EXPECT_EQ(game.host.count<MsgShowView>(), 0);
    game.tap(showCard(HandlerEarnCoins::TYPE_RATE_GAME) + "m_BtnGo");
    game.tap("m_BtnYes");
    EXPECT_THAT(game.host.take<MsgShowView>()->url, testing::StartsWith("market://"));
    game.run(0.5F);

    const std::string offer = showCard(HandlerEarnCoins::TYPE_RATE_GAME);
    // The rated offer and the lucky gift can be claimed now. When both are taken the number
    // disappears.
    EXPECT_EQ(game.getText("m_LblNumEarnCoins"), "2");
    game.server().holdAnswers(true);
    game.tap(offer + "m_BtnReceive");
    // News about a task arrives while the claim is pending. It must not make the button usable
    // again.
    deliver<MsgSycTaskData>([](auto& news) { news.taskId = 2; });
    EXPECT_FALSE(Finger::canPress(offer + "m_BtnReceive"));
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForWindow(offer + "m_PicOver", 5));
    game.run(0.4F);
    // After 0.4 seconds the display must be well on its way from 5,000,000 to 5,100,000, neither
    // unchanged nor finished.
    EXPECT_THAT(HandlerRole::getInstance()->getCoinsForDisplay(),
                testing::AllOf(testing::Gt(5'020'000), testing::Lt(5'080'000)));
    game.savePicture("earn_coins_done");
    expectCoins(5'100'000);

    game.tap(showCard(HandlerEarnCoins::TYPE_LUCKY_GIFT) + "m_BtnReceive");
    expectCoins(5'177'700);
    EXPECT_FALSE(game.find("m_LblNumEarnCoins"));

    game.tap(showCard(HandlerEarnCoins::TYPE_TASK) + "m_BtnGo");
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_GAME, 60));
    // The task wants five spins in this room, so each one waits until the spin before it has
    // ended.
    for (int spin = 0; spin < 5; ++spin) {
        ASSERT_TRUE(game.waitForIdle(20));
        game.server().nextSpin({});
        game.tap("m_BtnSpinStart");
        game.pass(1);
    }
    ASSERT_TRUE(game.waitForIdle(20));
    game.pressBack();
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 10));
    const int64_t before = HandlerRole::getInstance()->getCoins();
    const std::string task = showCard(HandlerEarnCoins::TYPE_TASK);
    EXPECT_EQ(game.getText(task + "m_LbTitle"), "Spin 5 times in Lighthouse Bay (5/5)");
    game.savePicture("earn_coins_tasks");
    // The first claim is refused once and must leave the coins alone and the button usable; the
    // second pays 75,000.
    game.server().answerOnce<MsgGiveTask>(refuseWith<MsgGiveTaskRet>());
    game.tap(task + "m_BtnReceive");
    expectCoins(before);
    game.tap(task + "m_BtnReceive");
    expectCoins(before + 75'000);

    const size_t entries = earn->getEarnCoinsInfo().size();
    logInAgain();
    ASSERT_TRUE(game.waitFor([&] { return !earn->getEarnCoinsInfo().empty(); }, 30));
    EXPECT_EQ(earn->getEarnCoinsInfo().size(), entries);
    // The offer, the gift and the task are finished, and the new login must still know that: they
    // stay in the list but no longer count as open.
    EXPECT_EQ(earn->getNotEndEarnCoinsNum(), static_cast<int>(entries) - 3);
}

TEST_F(Bonuses, WhatWasRefusedOrNeverAnsweredCanBeClaimedAgain) {
    auto& server = game.server();
    // The first claim gets no answer, the next is refused and the third pays. The half second lets
    // the first request use up its handler before the second one is set.
    server.answerOnce<MsgGiftReq>([](Connection&, auto&) {});
    game.tap("m_BtnCollect");
    game.run(0.5F);
    server.answerOnce<MsgGiftReq>(refuseWith<MsgGiftAck>());
    for (const int64_t coins : {5'000'000, 5'100'000}) {
        box->showMsgBoxMixedBonus(MsgBoxMixedBonus::PAGE_DAILY_GIFT);
        game.tap("m_BtnCollect");
        expectCoins(coins);
    }
    server.answerOnce<MsgCollectGiftsReq>([](Connection&, auto&) {});
    // Closing and reopening the box makes the unanswered gift claimable again: the first round
    // pays nothing, the second 77,700.
    for (const int64_t coins : {5'100'000, 5'177'700}) {
        game.tap(showCard(HandlerEarnCoins::TYPE_LUCKY_GIFT) + "m_BtnReceive");
        expectCoins(coins);
        game.pressBack();
    }
}

TEST_F(Bonuses, EachOfferLeadsWhereItIsFulfilled) {
    game.pressBack();
    // Taps the offer of a type; the box has to close so that the place it leads to isn't covered.
    const auto go = [&](int type) {
        game.tap(showCard(type) + "m_BtnGo");
        EXPECT_FALSE(box->isShown()) << type;
    };
    go(HandlerEarnCoins::TYPE_UPGRADE_ACCOUNT);
    EXPECT_TRUE(MsgBoxLoginPlatform::getInstance()->isShown());
    game.pressBack();

    go(HandlerEarnCoins::TYPE_BUY_COINS);
    EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), SceneMgr::SCENE_MALL);
    game.pressBack();

    go(HandlerEarnCoins::TYPE_VISIT_PAGE);
    const auto page = game.host.take<MsgShowView>();
    ASSERT_TRUE(page);
    // The placeholders of the address must have been filled in.
    EXPECT_THAT(page->url, testing::AllOf(testing::HasSubstr("/fans?app="), testing::Not(testing::HasSubstr("%s"))));
    EXPECT_TRUE(game.waitFor([&] { return earn->getCanReceiveEarnCoinsNum() == 2; }, 5));

    go(HandlerEarnCoins::TYPE_HOST_OFFERS);
    EXPECT_TRUE(game.waitFor([&] { return game.host.count<MsgShowOffers>() == 1; }, 30));

    game.web().setAnswer("/earncoin.xml", R"(<list><info type="2" des="Buy %s"/><info type="4" des="Unlock %s"/>
        <info type="17" des="Forum" link="https://forum.example/"/></list>)");
    deliver<MsgEarnCoinsInit>([](auto& list) { list.offers = {{2, 0, 150, 1}, {4, 0, 3, 1}, {17, 0, 0, 1}}; });
    // The list is rebuilt once the new file has come, so the test waits until its first entry is
    // of type 2.
    ASSERT_TRUE(
        game.waitFor([&] { return !earn->getEarnCoinsInfo().empty() && earn->getEarnCoinsInfo()[0].type == 2; }, 30));
    go(HandlerEarnCoins::TYPE_BUY_AMOUNT);
    EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), SceneMgr::SCENE_MALL);
    game.pressBack();

    go(HandlerEarnCoins::TYPE_VISIT_OTHER_PAGE);
    const auto forum = game.host.take<MsgShowView>();
    ASSERT_TRUE(forum);
    EXPECT_EQ(forum->url, "https://forum.example/");

    // Moves the lobby away from theme 3, which the unlock offer names. The offer must then bring
    // it back into the 1280 wide view.
    game.tap("m_SocietyFunctionBar/m_BtnTournaments");
    game.run(1);
    const auto isInSight = [&] {
        const float x = game.find("theme3")->getScreenPositionCenter().x;
        return x > 0 && x < 1280;
    };
    ASSERT_FALSE(isInSight());
    go(HandlerEarnCoins::TYPE_UNLOCK_THEME);
    game.run(1);
    EXPECT_TRUE(isInSight());
}

TEST_F(Bonuses, TheNextPopUpWaitsForTheBoxThatAnOfferOpened) {
    // The award arrives while the bonus box is open. Its pop-up must wait through the question
    // that the offer opens, and come within a second of the answer No.
    deliver<MsgNotifyPushRewardInfo>([](auto& reward) { reward.rewardValue = reward.rewardCoins = 2; });
    game.tap(showCard(HandlerEarnCoins::TYPE_RATE_GAME) + "m_BtnGo");
    game.run(1);
    EXPECT_FALSE(game.find("MsgBoxPushAward"));
    game.tap("m_BtnNo");
    EXPECT_TRUE(game.waitForWindow("MsgBoxPushAward", 1));
}

TEST_F(Bonuses, AnAwardThatComesWhileAnotherIsCountedIsAddedToIt) {
    // The second award comes 0.2 seconds after the first, while that is still being counted. The
    // display must end at 5,000,000 + 70,000 + 20,000.
    for (const int64_t coins : {70'000, 20'000}) {
        deliver<MsgEarnCoinsNotify>([&](auto& notice) { notice.awardCoins = coins; });
        game.run(0.2F);
    }
    game.run(1);
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), 5'090'000);
}

TEST_F(Bonuses, AnAwardBelowZeroLeavesNothingHeldBack) {
    // A negative award must not leave a difference between the coins he has and those he is shown.
    deliver<MsgEarnCoinsNotify>([](auto& notice) { notice.awardCoins = -1; });
    game.run(1.5F);
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), HandlerRole::getInstance()->getCoins());
}

TEST_F(Bonuses, TheFileChoosesOrdersAndWordsTheEntries) {
    game.tap("m_BtnEarnCoins");
    // An entry needs a text in this file as well as a known type: 5 has no text and 7 isn't known,
    // so neither gets a card. The first text has more placeholders than the three values for it;
    // the rest stay as written.
    game.web().setAnswer("/earncoin.xml", R"(<list>
        <info type="19" des="%d %s %s %s %n"/><info type="4" des="Unlock %s"/><info type="2" des="Buy %s"/>
        <info type="3" des="100%s"/><info type="7" des="Unknown"/><info type="1000" des="Gift of %s"/></list>)");
    // The second task names theme 77, which has no name to show, and gets no card.
    deliver<MsgTaskInfo>([](auto& info) { info.tasks = {{19, 5, 1, 2, 9, 2, 150, 0}, {19, 6, 0, 77, 9, 2, 1, 0}}; });
    MsgEarnCoinsInit offers;
    // The second offer of type 2 is dropped. The unlock offer is already done, so its card goes to
    // the end, and its value 0 shows as "---".
    offers.offers = {{4, 1, 0, 1}, {2, 0, 150, 1}, {2, 0, 9, 1}, {3, 0, 0, 1}, {5, 0, 0, 1}, {7, 0, 0, 1}};
    for (const std::string progress : {"1/9", "4/9"}) {
        game.web().forgetRequests();
        // The pointer empties when the old card is destroyed, so waiting for that makes sure the
        // titles are read from the new cards.
        const LivePtr<IWindow> oldCard = game.find("earn0");
        deliver(offers);
        ASSERT_TRUE(game.waitFor([&] { return !oldCard; }, 30));
        EXPECT_THAT(getTitles(), ElementsAre("Buy 150", "100%s", "9 Golden Anchor " + progress + " %s %n",
                                             "Gift of 777", "Unlock ---"));
        // The task is third on screen but fourth among the entries, since the finished offer still
        // stands first there; hence earn3.
        EXPECT_EQ(game.getText("earn3/m_LbCoins"), "150");
        // The news raises the task's progress to 4. The second round rebuilds the list and must
        // show 4/9, not the 1/9 it was first told.
        deliver<MsgSycTaskData>([](auto& news) {
            news.taskId = 5;
            news.progress = 4;
        });
    }
}

TEST_F(Bonuses, AFileThatFailedIsAskedForAgainWhenTheBoxIsOpened) {
    // The download breaks off during login, so opening the box finds no cards. Opening it again
    // after the file is back must start a new download.
    game.web().setFault("res.localhost/earncoin.xml", WebServer::Fault::Cut);
    logInAgain();
    box->showMsgBoxMixedBonus(MsgBoxMixedBonus::PAGE_EARN_COINS);
    EXPECT_FALSE(game.waitForWindow("earn0", 3));
    game.pressBack();
    game.web().setFault("res.localhost/earncoin.xml", WebServer::Fault::None);
    box->showMsgBoxMixedBonus(MsgBoxMixedBonus::PAGE_EARN_COINS);
    EXPECT_TRUE(game.waitForWindow("earn0", 30));
}

TEST_F(Bonuses, ADailyGiftThatIsClaimedTwiceOnASlowLineStaysCollected) {
    ASSERT_TRUE(game.waitForWindow("m_BtnCollect", 5));
    // Reopening the box while the first claim is unanswered allows a second one. Their answers
    // then come together, and the gift must be paid once and stay marked as collected.
    game.server().holdAnswers(true);
    game.tap("m_BtnCollect");
    box->showMsgBoxMixedBonus(MsgBoxMixedBonus::PAGE_DAILY_GIFT);
    game.tap("m_BtnCollect");
    game.server().holdAnswers(false);
    expectCoins(5'100'000);
    box->showMsgBoxMixedBonus(MsgBoxMixedBonus::PAGE_DAILY_GIFT);
    EXPECT_TRUE(game.find("m_PictOver"));
}

TEST_F(Bonuses, TheDailyGiftGrowsFromDayToDayAndComesOnceEach) {
    const auto getPiece = [&](const std::string& path) { return game.find<Picture>(path)->getPieceInfo()->getId(); };
    constexpr int64_t DAY = 24 * 3600;
    // The clock moves by a difference, so the time wanted is turned into the step from now.
    const auto advanceTo = [](int64_t time) { engine::Clock::advance(time - engine::Clock::nowSeconds()); };
    int64_t day = engine::Clock::nowSeconds() / DAY;
    int64_t coins = 5'000'000;
    // Each round claims one day's gift and logs in on the following day. 100,000 coins show as
    // 1,000 and 225,000 as 2,250.
    for (const int64_t gift : {100'000, 225'000}) {
        ASSERT_TRUE(game.waitForWindow("m_BtnCollect", 5));
        EXPECT_EQ(game.getText("m_PanelToday/m_LblCount"), gift == 100'000 ? "1,000" : "2,250");
        game.server().forEachPlayer([](Player& player) { addStarPoints(player, 50); });
        // Midnight passes while the box is open. The claim must still pay the 225,000 that it
        // shows.
        if (gift != 100'000) advanceTo((day + 1) * DAY);  // it is still the gift of the day before
        game.tap("m_BtnCollect");
        EXPECT_FALSE(box->isShown());
        expectCoins(coins += gift);
        if (gift == 100'000) {
            logInAgain();
            EXPECT_FALSE(box->isShown());
            box->showMsgBoxMixedBonus(MsgBoxMixedBonus::PAGE_DAILY_GIFT);
            EXPECT_TRUE(game.find("m_PictOver"));
            EXPECT_EQ(game.getText("m_PanelDay1/m_LblTitle"), "TODAY");
            game.savePicture("daily_gift_collected");
        }
        // Stops 50 seconds before the end of the next day, so midnight is close but not reached.
        // From day 10 this raises day to 11 and goes to 12 * DAY - 50, which is still day 11.
        advanceTo((++day + 1) * DAY - 50);
        logInAgain();
    }
    ASSERT_TRUE(game.waitForWindow("m_BtnCollect", 5));
    game.savePicture("daily_gift_day_3");
    EXPECT_EQ(getPiece("m_PanelDay1/m_PicTitle"), "slots_daily_bg2_blue");
    EXPECT_EQ(getPiece("m_PanelDay3/m_PicGift"), "slots_daily_bg3_green");
    EXPECT_EQ(game.getText("m_PanelDay2/m_LblTitle") + game.getText("m_PanelDay3/m_LblTitle") +
                  game.getText("m_PanelDay4/m_LblTitle"),
              "DAY 2TODAYTOMORROW");
    // The third gift is an item, so its number is shown as a count and not as coins.
    EXPECT_EQ(game.getText("m_PanelToday/m_LblCount"), "× 10");
    // The page that is already open can't be selected again, and 3 and -1 are no pages.
    EXPECT_FALSE(box->setSelectedIndex(MsgBoxMixedBonus::PAGE_DAILY_GIFT) || box->setSelectedIndex(3) ||
                 box->setSelectedIndex(-1));
}

}  // namespace
