/*
 * Plays timed events through a running game and its test server: a list of records goes in as a
 * message, then the tests read the handler's factors, the cards on screen and the events it fires.
 * Time moves in two ways, by running the game and by jumping engine::Clock, and after a jump the
 * game runs on for a moment before anything is checked. The last test needs no game and covers the
 * filling of placeholders.
 */
#include <gmock/gmock.h>

#include "engine/base/Clock.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mall/HandlerMall.h"
#include "modules/role/HandlerRole.h"
#include "tests/support/SlotRun.h"
#include "utils/Placeholders.h"

namespace {

using Event = HandlerEventsModuleEvent;

struct TimedEvents : testing::Test, IEventDispatcher {
    void announce(const std::vector<HandlerEventsModule::Record>& records) {
        MsgEventDetailInfo message;
        message.events = records;
        ToldHost::tell(message);
        // Dispatched at once, so the new list is in force when announce returns.
        IMsgMgr::getInstance()->dispatchMessageQueue();
    }
    // One character per event keeps their order: a dot for a tick, T for another event with a
    // themeId, O for one whose themeId is 0.
    void hear(Event& event) { heard += event.getId() == Event::COUNT_DOWN_NOTICE ? "." : event.themeId ? "T" : "O"; }

    SlotRun game{{.server = {.extras = EXTRA_EVENTS}}};
    HandlerEventsModule* events = HandlerEventsModule::getInstance();
    std::string heard;
};

TEST_F(TimedEvents, EndOneKindATickAndShowOnTheirCards) {
    for (const auto& id :
         {Event::COUNT_DOWN_NOTICE, Event::THEME_EVNETS_END, Event::UPDATE_COUNTDOWN_AWARD_EVNETS_STATE}) {
        events->registerEvent(id, this, &TimedEvents::hear);
    }
    // Half of the eight rows are kept. Those at the limits start at 86400 and 86401 seconds, one
    // day and just over, or carry theme 77, kind 15 or a start of -1.
    const std::vector<HandlerEventsModule::Record> records = {
        {7, 86400, 90000, 200}, {0, 0, 5, 1, 100},   {5, 0, 5, 50},  {1, 0, 99, 3, 2000},
        {4, 86401, 90000, 100}, {0, 0, 99, 77, 100}, {15, 0, 99, 1}, {4, -1, 99, 100}};
    announce(records);
    // The same list again must replace the first, not add to it, so the count below stays 4.
    announce(records);
    EXPECT_EQ(events->getEventsInfoNum(), 4);
    // The result is a factor, and 1 means no benefit: 100 for kind 0 gives 2, 2000 for kind 1
    // gives 3, which the card words as 200% more.
    EXPECT_EQ(events->getEventsBenefitFromType(0, 1), 2);
    EXPECT_EQ(events->getEventsBenefitFromType(1, 3), 3);
    EXPECT_EQ(events->getEventsBenefitFromType(0, 2), 1) << "the server's first list is gone";
    EXPECT_TRUE(game.find("theme1/m_PicEventLogo"));
    EXPECT_FALSE(game.find("theme2/m_PicEventLogo"));

    game.tap("m_BtnEvents");
    EXPECT_EQ(game.getText("event2/m_LbDes"), "Bonus games pay 200% more in Pearl Diver.");
    EXPECT_EQ(game.getText("event2/m_LbOperBtnLabel"), "Unlocked  for Lv5");
    EXPECT_EQ(game.getText("event3/m_LbOperBtnLabel"), "Coming Soon");
    game.run(7.5f);
    // Two rows end at 5, yet a tick stands between T and O, since one kind ends per tick. In 7.5
    // seconds, 7 ticks plus T and O make 9 characters.
    EXPECT_THAT(heard, testing::MatchesRegex(R"(\.{5,6}T\.O\.?)"));
    EXPECT_EQ(heard.size(), 9U) << "one tick a second";
    EXPECT_EQ(game.getText("event0/m_LbOperBtnLabel"), "Activity ends");

    announce({});
    EXPECT_TRUE(game.find("m_LbNoneTip"));
    game.pressBack();
    EXPECT_FALSE(game.find("theme1/m_PicEventLogo"));
}

TEST_F(TimedEvents, OpenAThemeEarlyForAWhile) {
    constexpr int THEME = 3;
    game.server().forEachPlayer([](Player& player) { addExp(player, getExpOfLevel(2)); });
    game.pass(2);
    EXPECT_FALSE(HandlerLobby::getInstance()->isUnlocked(THEME));
    // The test grants no experience from here on, so it is time that opens the theme and locks it
    // again.
    engine::Clock::advance(6 * 60);
    game.pass(4);
    ASSERT_TRUE(game.enterTheme(THEME));
    engine::Clock::advance(7 * 60);
    game.pass(4);
    EXPECT_FALSE(HandlerLobby::getInstance()->isUnlocked(THEME));
}

TEST_F(TimedEvents, ASaleThatBeginsInTheOpenShopChangesNoPriceBehindThePlayersBack) {
    constexpr int PRODUCT = 5;
    auto* mall = HandlerMall::getInstance();
    const auto isIdle = [=] { return mall->getNetState() == HandlerMall::NS_IDLE; };
    const auto look = [&] {
        mall->requestProductList();
        // ASSERT_TRUE returns from this lambda alone and needs it to be void; buyAsShown returns a
        // price and so uses EXPECT_TRUE.
        ASSERT_TRUE(game.waitFor(isIdle, 10));
    };
    const auto buyAsShown = [&] {
        // Read before the request, so that the coins taken are compared with the price the player
        // saw.
        const int64_t price = mall->getProductInfo(PRODUCT)->getPrice();
        const int64_t before = HandlerRole::getInstance()->getCoins();
        mall->requestBuy(PRODUCT);
        EXPECT_TRUE(game.waitFor(isIdle, 10));
        EXPECT_EQ(before - HandlerRole::getInstance()->getCoins(), price);
        return price;
    };
    look();
    engine::Clock::advance(21 * 60);
    const int64_t fullPrice = buyAsShown();
    engine::Clock::advance(10 * 60);
    game.pass(2);
    // The sale is on by now, but the list was loaded before it, so the old price holds until
    // look() fetches a new list.
    EXPECT_EQ(buyAsShown(), fullPrice);
    look();
    EXPECT_EQ(buyAsShown(), fullPrice / 2);
}

TEST(Placeholders, AreFilledInOrderWhateverTheirLetter) {
    // With two values, a third %s and the %n stay as they are, %% becomes one percent sign, and
    // the "% e" in "50% extra" is plain text although printf would read a conversion there.
    // Numbered placeholders choose their value by number.
    const std::pair<const char*, const char*> cases[] = {
        {"%s in %d", "A in B"},       {"%0.2f%% off, %lld", "A% off, B"},
        {"%s %s %s %n", "A B %s %n"}, {"50% extra %s%", "50% extra A%"},
        {"%2$s, %1$s", "B, A"},
    };
    for (const auto& [text, filled] : cases) EXPECT_EQ(fillPlaceholders(text, {"A", "B"}), filled);
}

}  // namespace
