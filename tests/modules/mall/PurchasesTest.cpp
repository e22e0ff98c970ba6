#include <gtest/gtest.h>

#include "loader/LoaderMgr.h"
#include "modules/boost/HandlerAutoGrowingCoin.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/mall/HandlerMall.h"
#include "modules/mall/HandlerRecharge.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "modules/star/HandlerStar.h"
#include "tests/support/SlotRun.h"

namespace {

struct Purchases : testing::Test {
    // As the host does it. What it brought.
    int64_t handIn(const std::string& order, const std::string& packId, int64_t customer = 0) {
        const int64_t before = role->getCoins();
        const std::string url = Config::get().paymentServiceHost + "/api/receipt?order=" + order + "&pc_id=" + packId +
                                "&orvid=" + std::to_string(customer ? customer : role->getOrvId());
        LoaderMgr::getInstance()->loadData(url, url, LoadHandler());
        EXPECT_TRUE(game.waitFor([] { return !LoaderMgr::getInstance()->isTransferring(); }, 30));
        game.pass(5);
        EXPECT_EQ(role->getCoins(), getAccount().coins);
        EXPECT_EQ(role->getCash(), static_cast<uint32_t>(getAccount().gems));
        return role->getCoins() - before;
    }
    Account& getAccount() { return game.server().accountOf(role->getOrvId()); }
    int64_t getShownAmount(size_t index) const { return recharge->getRechargeOrderInfo().at(index).getTotalAmount(); }

    SlotRun game{{.server = {.extras = EXTRA_OFFERS | EXTRA_COIN_RECOVERY}}};
    HandlerRole* role = HandlerRole::getInstance();
    HandlerRecharge* recharge = HandlerRecharge::getInstance();
};

TEST_F(Purchases, BringWhatWasShownAndOnlyOnce) {
    recharge->loadProductionList();
    recharge->loadSpecialBonus();
    ASSERT_TRUE(game.waitFor([] { return !HandlerMise::getInstance()->getSpecialBonus().productId.empty(); }, 30));
    EXPECT_EQ(handIn("1", "no_such_pack"), 0);

    int64_t shown = getShownAmount(3);
    EXPECT_EQ(handIn("2", "rh_coins_4"), shown);
    EXPECT_EQ(handIn("2", "rh_coins_4"), 0);
    constexpr int64_t SOMEBODY_ELSE = 70'001;
    {
        const auto guard = game.server().lock();
        game.server().accountOf(SOMEBODY_ELSE);
    }
    EXPECT_EQ(handIn("2b", "rh_coins_4", SOMEBODY_ELSE), 0);
    EXPECT_EQ(handIn("2b", "rh_coins_4"), 0) << "it is his";
    EXPECT_EQ(HandlerStar::getInstance()->getStarRank(), 3);
    EXPECT_TRUE(HandlerMise::getInstance()->getFirstRechargeGiftReceiveState());

    std::string id;
    float price = 0;
    ASSERT_TRUE(recharge->getSpecialBonus(id, shown, price));
    EXPECT_EQ(handIn("3", id), shown);
    EXPECT_FALSE(HandlerMise::getInstance()->getSpecialBonusState());
    shown = getShownAmount(2);
    EXPECT_EQ(handIn("4", id), shown) << "the offer is used up";

    // As for a buy-in that he can't afford: no spin was refused.
    recharge->loadBankrupcyprotectpPromotion();
    ASSERT_TRUE(game.waitFor([&] { return recharge->getBankruptPromotion(id, shown, price); }, 30));
    EXPECT_EQ(handIn("5", id), shown);
}

// The server's word on the coins doesn't count before the last of them.
TEST_F(Purchases, ShowInTheCoinsDuringFreeSpinsToo) {
    constexpr int FOR_COINS = 5;
    HandlerFreeSpinControl::getInstance()->initFreeSpinState(3);
    EXPECT_GT(handIn("1", "rh_coins_1"), 0);
    auto* mall = HandlerMall::getInstance();
    mall->requestProductList();
    ASSERT_TRUE(game.waitFor([=] { return mall->hasReceivedProductList(); }, 10));
    const int64_t before = role->getCoins();
    ASSERT_TRUE(mall->requestBuy(FOR_COINS));
    ASSERT_TRUE(game.waitFor([=] { return mall->getNetState() == HandlerMall::NS_IDLE; }, 10));
    EXPECT_LT(role->getCoins(), before);
    EXPECT_EQ(role->getCoins(), getAccount().coins);
}

TEST_F(Purchases, AreNotTheOnlyWayBackToCoins) {
    {
        const auto guard = game.server().lock();
        getAccount().coins = 70'000;
        game.server().forEachPlayer(updateCoins);
    }
    const auto* recovery = HandlerAutoGrowingCoin::getInstance();
    game.pass(25);
    EXPECT_EQ(role->getCoins(), 90'000);
    EXPECT_EQ(recovery->getRemainCoin(), 10'000);
    game.pass(30);
    EXPECT_EQ(recovery->getNotifyType(), HandlerAutoGrowingCoin::NT_OVER);
    EXPECT_EQ(getAccount().coins, 100'000);
    EXPECT_EQ(role->getCoinsForDisplay(), 100'000);
}

}  // namespace
