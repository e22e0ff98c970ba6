/*
 * Sends item messages straight to the client and checks the counts, the daily gift data and the
 * text of the box for each present.
 */
#include <gtest/gtest.h>

#include "modules/item/HandlerItem.h"
#include "server/economy/Bag.h"
#include "tests/support/SlotRun.h"

namespace {

// Queues the message and dispatches it at once, so the handler's state can be checked without
// running a frame.
template <class Msg>
void deliver(const Msg& message) {
    ToldHost::tell(message);
    IMsgMgr::getInstance()->dispatchMessageQueue();
}

TEST(Items, KeepTheirCountsAndTellOfPresents) {
    SlotRun game;
    auto* items = HandlerItem::getInstance();
    struct {
        int8_t operation;
        int32_t amount;
        int held;
    } changes[] = {{2, 4, 0},        {1, 0, 0}, {1, 3, 3}, {2, 9, 0}, {2, -5, 0}, {1, INT32_MAX, INT32_MAX},
                   {1, 1, INT32_MAX}};
    for (auto& c : changes) {
        MsgBagDataUpdate update;
        update.operation = c.operation;
        update.itemId = ITEM_DOUBLE;
        update.amount = c.amount;
        deliver(update);
        EXPECT_EQ(items->getItemNum(ITEM_DOUBLE), c.held);
    }

    MsgDailyGiftInitEx daily;
    daily.claimedToday = 1;
    daily.loginDay = 3;
    // Coins arrive in hundreds: 30,000,000 becomes 3,000,000,000, which no longer fits in 32
    // signed bits. Login day 3 is reported as 2.
    daily.days = {{1, {{ITEM_COINS, 30'000'000}, {ITEM_DOUBLE, 2}}}};
    deliver(daily);
    EXPECT_EQ(items->getReceDay(), 2);
    EXPECT_EQ(items->getDailyGiftInfo().at(0).gifts.at(0).amount, 3'000'000'000);
    EXPECT_EQ(items->getDailyGiftInfo().at(0).gifts.at(1).bigPicId, "item_double_big");

    // Coins, exp and star points are grouped by thousands, named items are not, and an unknown id
    // such as 99 gets a text of its own.
    const std::pair<int32_t, const char*> presents[] = {
        {ITEM_COINS, "You got 1,500 coins from the system."},
        {ITEM_EXP, "You got 1,500 exp from the system."},
        {ITEM_STAR_POINTS, "You got 1,500 star points from the system"},
        {ITEM_EXTRA_WILD, "You got 1500 [Extra Wild] from the system."},
        {99,
         "You got some unknown items from the system. You may need to update the app to the latest version in order to "
         "use them."},
    };
    for (const auto& [itemId, text] : presents) {
        MsgItemSysGift gift;
        gift.itemId = itemId;
        gift.itemCount = 1500;
        deliver(gift);
        EXPECT_EQ(game.getText("MsgBoxCommon/m_LblMessage"), text);
        game.tap("MsgBoxCommon/m_BtnOk");
    }
}

}  // namespace
