/*
 * Delivers messages to a handler of many small duties, or calls it directly, and checks what comes
 * out: text in the common message box, events raised to an Ear, messages passed to the host, or
 * requests to a local web server. Handler and box outlive a test, so the fixture closes windows
 * and resets state around each one. Tests that depend on time set the clock by hand and run the
 * timers themselves.
 */
#include "modules/mise/HandlerMise.h"

#include <gmock/gmock.h>

#include "engine/base/Clock.h"
#include "loader/LoaderMgr.h"
#include "messages/HeartbeatMessages.h"
#include "messages/HostBillingMessages.h"
#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "messages/LoginMessages.h"
#include "messages/NoticeMessages.h"
#include "modules/lobby/account/MsgBoxAccountFreeze.h"
#include "modules/mise/HandlerDiagnosis.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "tests/support/Deliver.h"
#include "tests/support/DeviceFixture.h"
#include "tests/support/LogLines.h"
#include "ui/controls/Label.h"
#include "utils/Json.h"

namespace {

using Setting = GameSettingMgrEvent;

class HandlerMiseTest : public DeviceFixture {
  protected:
    HandlerMiseTest() {
        IMsgMgr::getInstance()->initialize();
        mise->initialize();
        mise->reset();
        // The box is built once and kept for later tests; its children tell whether that has
        // happened.
        if (box->getNumChildren() == 0) box->initialize();
    }
    ~HandlerMiseTest() override {
        // A window left open would still be on the screen in the next test, and an open charge
        // notice would take part in its sums.
        UiSystem::getInstance()->closeAllModalWindows();
        mise->reset();
        IMsgMgr::getInstance()->terminate();
        engine::Clock::setSystem();
    }

    // The id must name a Label inside the box, since the result of the lookup is used at once.
    std::string textOf(const std::string& id) const { return dynamic_cast<Label*>(box->findChildById(id))->getText(); }

    HandlerMise* mise = HandlerMise::getInstance();
    MsgBoxCommon* box = MsgBoxCommon::getInstance();
};

// What it raises, in order.
struct Ear : IEventDispatcher {
    explicit Ear(const std::vector<std::string>& ids) {
        for (const auto& id : ids) HandlerMise::getInstance()->registerEvent(id, this, &Ear::onEvent);
    }
    // Id and text are joined without a gap, so a timer event with the text 1:02:05 is heard as
    // SPECIAL_BONUS_TIMER1:02:05, and an event without text as its id alone.
    void onEvent(HandlerMiseEvent& event) { heard.push_back(event.getId() + event.text); }
    std::vector<std::string> heard;
};

}  // namespace

TEST_F(HandlerMiseTest, TellsWhatAPurchaseBrought) {
    // Coins arrive in hundredths, so 100000 reads as 1,000, while gems are whole. Source 57 gets a
    // purchase title, in which coins go before gems; source 3 gets the plain one.
    struct {
        int64_t coins;
        int32_t gems, source;
        const char *title, *text;
    } cases[] = {
        {100000, 0, 57, "Purchase Coins", "You received 1,000 Coins for your account."},
        {100000, 0, 3, "Notice", "You received 1,000 Coins for your account."},
        {100000, 20, 57, "Purchase Coins", "You received 1,000 Coins and 20 Gems for your account."},
        {0, 20, 57, "Purchase Gems", "You received 20 Gems for your account."},
        {0, 20, 3, "Notice", "You received 20 Gems for your account."},
    };
    for (const auto& c : cases) {
        MsgChargeNotify message;
        message.coins = c.coins;
        message.gems = c.gems;
        message.chargeType = c.source;
        deliver(message);
        EXPECT_TRUE(box->isShown());
        EXPECT_EQ(textOf("m_LblTitle"), c.title);
        EXPECT_EQ(textOf("m_LblMessage"), c.text);
        // Closes the box before the next row, which would otherwise be added to the sum still on
        // display.
        UiSystem::getInstance()->systemKeyPressed(UiSystem::KEY_CODE_BACK);
    }
}

TEST_F(HandlerMiseTest, TellsOfPurchasesThatComeTogetherInOneSum) {
    MsgChargeNotify message;
    message.coins = 100000;
    message.gems = 20;
    message.chargeType = 57;
    deliver(message);
    // Comes while the first notice is open, so the coins add up to 200000, shown as 2,000, and the
    // gems stay at 20 + 0.
    message.gems = 0;
    deliver(message);
    // Another notice must not replace the sum that the player has not yet confirmed.
    deliver(MsgNotEmailTool());
    EXPECT_EQ(textOf("m_LblMessage"), "You received 2,000 Coins and 20 Gems for your account.");
    UiSystem::getInstance()->systemKeyPressed(UiSystem::KEY_CODE_BACK);
    // Closing the box has ended the sum, so this charge is counted from zero again.
    deliver(message);
    EXPECT_EQ(textOf("m_LblMessage"), "You received 1,000 Coins for your account.");
}

TEST_F(HandlerMiseTest, ALockedAccountLeavesOneButton) {
    auto* freeze = MsgBoxAccountFreeze::getInstance();
    ASSERT_TRUE(freeze->getNumChildren() > 0 || freeze->initialize());
    deliver(MsgAccountFreeze());
    ASSERT_TRUE(freeze->isShown());
    // The key is reported as handled, yet the box stays: the player cannot get past it with the
    // back key.
    EXPECT_TRUE(UiSystem::getInstance()->systemKeyPressed(UiSystem::KEY_CODE_BACK));
    EXPECT_TRUE(freeze->isShown());
    EXPECT_THAT(dynamic_cast<Label*>(freeze->findByPath("m_PanelContent/m_LblUnlock"))->getText(),
                testing::AllOf(testing::HasSubstr(Config::get().supportEmail), testing::HasSubstr("(ORV ID: ")));
}

TEST_F(HandlerMiseTest, CountsTheSpecialBonusDown) {
    engine::Clock::setManual(1'700'000'000'000'000);
    Ear ear({HandlerMiseEvent::SPECIAL_BONUS_TIMER, HandlerMiseEvent::UPDATE_SPECIAL_BONUS_STATE});
    MsgChargePromotion message;
    // One second later 3725 are left, which is 1 hour, 2 minutes and 5 seconds.
    message.remainSeconds = 3726;
    deliver(message);
    EXPECT_TRUE(mise->getSpecialBonusState());
    engine::Clock::advance(1);
    TimerDispatcher::getInstance()->run(1);
    // Uses up the rest in one leap. The remaining time follows the clock and not the number of
    // timer runs, as two runs cover all 3726 seconds. The last run reports the changed state
    // instead of another time.
    engine::Clock::advance(3725);
    TimerDispatcher::getInstance()->run(1);
    EXPECT_FALSE(mise->getSpecialBonusState());
    EXPECT_THAT(ear.heard, testing::ElementsAre("UPDATE_SPECIAL_BONUS_STATE", "SPECIAL_BONUS_TIMER1:02:05",
                                                "UPDATE_SPECIAL_BONUS_STATE"));
    deliver(message);
    // Zero seconds end a running countdown at once, and later timer runs raise nothing more.
    message.remainSeconds = 0;
    deliver(message);
    EXPECT_FALSE(mise->getSpecialBonusState());
    ear.heard.clear();
    TimerDispatcher::getInstance()->run(1);
    EXPECT_TRUE(ear.heard.empty());
}

TEST_F(HandlerMiseTest, KnowsGiftsAndUnlockedFeatures) {
    Ear ear(
        {HandlerMiseEvent::CHARGE_GIFT_INIT, HandlerMiseEvent::CHARGE_GIFT_ACK, HandlerMiseEvent::UPDATE_UNLOCK_INFO});
    MsgChargeGiftInit gift;
    gift.giftState = 1;
    gift.awards = {{7, 3}};
    deliver(gift);
    EXPECT_TRUE(mise->getFirstRechargeGiftReceiveState());
    EXPECT_EQ(mise->getFirstRechargeAward().size(), 1U);
    MsgChargeGiftAck refused;
    // A result other than zero leaves the icon in place and raises no event, which is why only one
    // CHARGE_GIFT_ACK is heard at the end.
    refused.result = 1;
    deliver(refused);
    EXPECT_TRUE(mise->getFirstRechargeGiftIconState());
    deliver(MsgChargeGiftAck());
    EXPECT_FALSE(mise->getFirstRechargeGiftIconState());

    MsgUnlockInfo unlock;
    unlock.unlocks = {{1, 1}, {5, 0}};
    deliver(unlock);
    EXPECT_TRUE(mise->getUnlockStateFromType(1));
    // Type 5 was sent with state 0 and type 9 was not sent at all; both count as locked.
    EXPECT_FALSE(mise->getUnlockStateFromType(5) || mise->getUnlockStateFromType(9));
    EXPECT_THAT(ear.heard, testing::ElementsAre("CHARGE_GIFT_INIT", "CHARGE_GIFT_ACK", "UPDATE_UNLOCK_INFO"));
}

TEST_F(HandlerMiseTest, PassesOnWhatConcernsTheHost) {
    MsgNotifyLoginDay day;
    day.loginDay = 4;
    deliver(day);
    EXPECT_EQ(host.take<MsgPlatformNotifyLoginDay>()->value, 4);
    mise->showLoading(false);
    // Hiding the loading sign is a message of its own, with mode 2, not just the absence of one.
    EXPECT_EQ(host.take<MsgShowLoading>()->mode, 2);
    MsgInGameNavigate navigate;
    navigate.code = 103;
    deliver(navigate);
    EXPECT_THAT(host.take<MsgShowView>()->url, testing::StartsWith("market://details?id="));

    // The token holds a space and an ampersand, which must arrive as %20 and %26. A bare ampersand
    // would end the parameter and begin another.
    GameSettingMgr::getInstance()->setString(Setting::SETTING_LAST_ACCESS_TOKEN, "a b&c");
    mise->openForumPage();
    EXPECT_THAT(host.take<MsgStartActivity>()->url, testing::EndsWith("/game/forum/1704?signed_key=a%20b%26c"));
    mise->openPayLiveSupportPage();
    EXPECT_THAT(host.take<MsgStartActivity>()->url,
                testing::HasSubstr("signed_key=a%20b%26c&game_info=Game%20version"));
}

TEST_F(HandlerMiseTest, TellsTheHostOnceThatThePlayerIsBackOnTheSecondDay) {
    constexpr int64_t DAY = 86400;
    const int64_t start = 1'700'000'000;  // late in the evening or at noon: the calendar counts, wherever the test runs
    struct {
        int daysLater;
        bool told;
    } cases[] = {{1, true}, {2, false}};
    for (const auto& c : cases) {
        // Both settings are cleared so that each row begins with a player who has never been seen.
        GameSettingMgr::getInstance()->setBool(Setting::SETTING_DAY2_RETENTION_SEND, false);
        GameSettingMgr::getInstance()->setInt64(Setting::SETTING_DAY2_RETENTION, 0);
        engine::Clock::setManual(start * 1'000'000);
        EXPECT_TRUE(mise->day2Retention());
        // A second call on the same day changes nothing, and the host hears nothing yet.
        EXPECT_TRUE(mise->day2Retention());
        EXPECT_FALSE(host.take<MsgDay2Retention>());
        engine::Clock::advance(static_cast<double>(c.daysLater * DAY));
        EXPECT_TRUE(mise->day2Retention());
        EXPECT_EQ(host.take<MsgDay2Retention>() != nullptr, c.told);
        // The call that tells the host still returns true; the one after it returns false. Whoever
        // comes back only after two days is never reported, and the answer stays true.
        EXPECT_EQ(mise->day2Retention(), !c.told);
    }
}

TEST_F(HandlerMiseTest, ReportsTheStepsOfAStart) {
    // Starts to collect before the first report, so that no line of either is missed.
    const LogLines log;
    mise->platformLog(HandlerMise::LOG_CONFIG_REQUEST);
    mise->platformLog(HandlerMise::LOG_MAINTENANCE);
    auto& server = *downloads.server;
    ASSERT_TRUE(waitUntil([&] { return server.countRequests("track.localhost") == 3; }));
    int steps = 0;
    for (const auto& request : server.requests()) {
        if (request.host != "track.localhost") continue;
        // Requests to the root path count 1 and others 10. Two steps make three requests: 1 + 1 +
        // 10 = 12, so both went to the root and one of them elsewhere too.
        steps += request.path == "/" ? 1 : 10;
        EXPECT_EQ(request.query.at("game_id"), "1704");
        EXPECT_EQ(request.query.at("client_type"), "android");
        EXPECT_THAT(request.query.at("step"), testing::AnyOf("1100", "1103"));
    }
    EXPECT_EQ(steps, 12) << "each to one place, the trouble to another as well";
    // The reports may carry this parameter, but it must not show up in the log.
    for (const auto& line : log.all()) EXPECT_EQ(line.find("cookie_id"), std::string::npos) << line;
}

TEST_F(HandlerMiseTest, AsksWhetherThereAreOffers) {
    // An answer that is no XML counts as no offers, just like state 0.
    struct {
        const char* state;
        bool shown;
    } cases[] = {{"<root><state>0</state></root>", false}, {"<root><state>1</state></root>", true}, {"no list", false}};
    for (const auto& c : cases) {
        downloads.server->setAnswer("/offer_state.xml", c.state);
        mise->getOfferState();
        // Made anew in each round, so an answer from the round before cannot end the wait. It asks
        // after the handler does; once it has heard, a missing MsgShowOffers means no and not
        // merely not yet.
        Listener listener;  // hears the same answer
        LoaderMgr::getInstance()->loadData(LoaderMgr::getResourceUrl("offer_state.xml"), &listener, &Listener::onData);
        ASSERT_TRUE(waitUntil([&] { return !listener.answers.empty(); }));
        EXPECT_EQ(host.take<MsgShowOffers>() != nullptr, c.shown) << c.state;
    }
}

TEST_F(HandlerMiseTest, TakesTheFirstAdvertisementThatIsDue) {
    // The text entry stands for a broken element in the list, which must not spoil the entries
    // beside it.
    mise->translatAdsConfig(JsonValue::parse(R"([
        {"showTimeStart": "2026-01-01 00:00:00", "showTimeEnd": "2026-01-31 23:59:59", "title": "January", "action": 3},
        {"showTimeStart": "2026-02-01 00:00:00", "showTimeEnd": "2026-02-28 23:59:59", "title": "February"},
        "nonsense"])"));
    // The date comes from the synchronized server time and not from the device, so the handler
    // that keeps it has to listen too.
    HandlerDiagnosis::getInstance()->initialize();
    // The times are the dates written as one number. The first equals the end of January's entry
    // and the second the start of February's, so both bounds belong to the range. In March nothing
    // is due and the result is null.
    struct {
        int64_t now;
        const char* title;
    } cases[] = {{20260131235959, "January"}, {20260201000000, "February"}, {20260301000000, nullptr}};
    for (const auto& c : cases) {
        MsgSyncServerTime time;
        time.serverTimeValue = c.now;
        deliver(time);
        const auto* ads = mise->getValidAdsConfig();
        EXPECT_EQ(ads ? ads->title : "", c.title ? c.title : "");
    }
}
