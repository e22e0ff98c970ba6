/*
 * Checks that a payment brings the coins and gems that were on show, and brings them once.
 * tellPayments plays the payment service by loading its order and receipt addresses, and handIn
 * adds the wait, compares client with server and returns the coins gained. Amounts on show have to
 * be read before the purchase, because a purchase can change the star points and the offers that
 * depend on them. The last two tests cover spending coins during free spins and the coins that
 * come back by themselves.
 */
#include <gtest/gtest.h>

#include "loader/LoaderMgr.h"
#include "modules/boost/HandlerAutoGrowingCoin.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/mall/HandlerMall.h"
#include "modules/mall/HandlerRecharge.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "modules/star/HandlerStar.h"
#include "tests/support/RefuseWith.h"
#include "tests/support/SlotRun.h"

namespace {

struct Purchases : testing::Test {
    // The host tells of an order when the player asks for the pack, and hands in its receipt when he has paid.
    void tellPayments(const std::string& page, const std::string& order, const std::string& packId,
                      int64_t customer = 0) {
        // A customer of 0 stands for the player himself. The wait covers only the transfer: what
        // the server credits reaches the game later, which is why handIn lets time pass.
        const std::string url = Config::get().paymentServiceHost + page + "?order=" + order + "&pc_id=" + packId +
                                "&orvid=" + std::to_string(customer ? customer : role->getOrvId());
        LoaderMgr::getInstance()->loadData(url, url, LoadHandler());
        EXPECT_TRUE(game.waitFor([] { return !LoaderMgr::getInstance()->isTransferring(); }, 30));
    }
    // What it brought.
    int64_t handIn(const std::string& order, const std::string& packId, int64_t customer = 0) {
        const int64_t before = role->getCoins();
        tellPayments("/api/receipt", order, packId, customer);
        game.pass(5);
        // Client and server must agree on coins and gems after any receipt, including one that
        // brings nothing. The tests get this check for free by calling handIn.
        EXPECT_EQ(role->getCoins(), getAccount().coins);
        EXPECT_EQ(role->getCash(), static_cast<uint32_t>(getAccount().gems));
        return role->getCoins() - before;
    }
    Account& getAccount() { return game.server().accountOf(role->getOrvId()); }
    int64_t getShownAmount(size_t index) const { return recharge->getRechargeOrderInfo().at(index).getTotalAmount(); }

    // Members are built in the order of their declaration. The game has to come before the two
    // pointers, so that it is set up when the handlers are first asked for.
    SlotRun game{{.server = {.extras = EXTRA_OFFERS | EXTRA_COIN_RECOVERY}}};
    HandlerRole* role = HandlerRole::getInstance();
    HandlerRecharge* recharge = HandlerRecharge::getInstance();
};

TEST_F(Purchases, BringWhatWasShownAndOnlyOnce) {
    recharge->loadProductionList();
    recharge->loadSpecialBonus();
    ASSERT_TRUE(game.waitFor([] { return !HandlerMise::getInstance()->getSpecialBonus().productId.empty(); }, 30));
    EXPECT_EQ(handIn("1", "no_such_pack"), 0);

    // The list counts from 0, so index 3 is rh_coins_4.
    int64_t shown = getShownAmount(3);
    EXPECT_EQ(handIn("2", "rh_coins_4"), shown);
    EXPECT_EQ(handIn("2", "rh_coins_4"), 0);
    constexpr int64_t SOMEBODY_ELSE = 70'001;
    {
        // The block ends the lock before handIn, which needs the server to go on working. The
        // account is looked up only for the effect of the call; its result isn't used.
        const auto guard = game.server().lock();
        game.server().accountOf(SOMEBODY_ELSE);
    }
    // The receipt names another customer, so the player gains nothing. The same order handed in
    // again under his own id must still bring nothing, as an order belongs to the one it was first
    // credited to.
    EXPECT_EQ(handIn("2b", "rh_coins_4", SOMEBODY_ELSE), 0);
    EXPECT_EQ(handIn("2b", "rh_coins_4"), 0) << "it is his";
    EXPECT_EQ(HandlerStar::getInstance()->getStarRank(), 3);
    EXPECT_TRUE(HandlerMise::getInstance()->getFirstRechargeGiftReceiveState());

    std::string id;
    float price = 0;
    ASSERT_TRUE(recharge->getSpecialBonus(id, shown, price));
    EXPECT_EQ(handIn("3", id), shown);
    EXPECT_FALSE(HandlerMise::getInstance()->getSpecialBonusState());
    // The offer's pack is also in the ordinary list, at index 2. Once the offer is used, the same
    // id brings the ordinary amount, read anew because the star points have changed.
    shown = getShownAmount(2);
    EXPECT_EQ(handIn("4", id), shown) << "the offer is used up";

    // As for a buy-in that he can't afford: no spin was refused.
    recharge->loadBankrupcyprotectpPromotion();
    ASSERT_TRUE(game.waitFor([&] { return recharge->getBankruptPromotion(id, shown, price); }, 30));
    EXPECT_EQ(handIn("5", id), shown);
}

// The first purchase changes the star points, and with them every offer, while the second one is being paid.
TEST_F(Purchases, BringWhatWasOnShowWhenThePlayerAskedForThem) {
    recharge->loadProductionList();
    recharge->loadSpecialBonus();
    std::string id;
    int64_t shown = 0;
    float price = 0;
    const auto showDiscount = [&] {
        recharge->loadBankrupcyprotectpPromotion();
        // ASSERT_TRUE needs a function that returns void, and on failure it leaves only this
        // lambda. The out-parameters id, shown and price are captured by reference, so a later
        // call replaces what an earlier one found.
        ASSERT_TRUE(game.waitFor([&] { return recharge->getBankruptPromotion(id, shown, price); }, 30));
        game.pass(1);
    };
    showDiscount();
    const int64_t first = shown;
    const int64_t promisedGems = recharge->getPromotionFreeCash(id);
    EXPECT_GT(promisedGems, 0);
    const int64_t coins = role->getCoins();
    const uint32_t gems = role->getCash();
    tellPayments("/api/order", "1", id);
    showDiscount();  // once more, and only then does the service hear that he has paid
    tellPayments("/api/receipt", "1", id);
    // Order 2 is reported before the player has bought anything as far as his screen tells. It
    // therefore brings the first amount, even though its receipt comes after the star points have
    // changed.
    tellPayments("/api/order", "2", id);
    game.pass(5);
    EXPECT_EQ(role->getCoins(), coins + first);
    EXPECT_EQ(handIn("2", id), first);
    EXPECT_EQ(role->getCash(), gems + 2 * promisedGems);
    showDiscount();
    EXPECT_LT(shown, first) << "he has bought something";
    // No order was reported for 3, only a receipt. The amount on show now, which is lower than the
    // first, is what counts.
    EXPECT_EQ(handIn("3", id), shown);

    ASSERT_TRUE(recharge->getSpecialBonus(id, shown, price));
    tellPayments("/api/receipt", "4", id);
    // Half a second is much less than the five that handIn waits: the offer has to vanish
    // promptly.
    game.run(0.5f);
    EXPECT_FALSE(HandlerMise::getInstance()->getSpecialBonusState()) << "or he would pay for it again";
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
    const auto buy = [&] {
        ASSERT_TRUE(mall->requestBuy(FOR_COINS));
        ASSERT_TRUE(game.waitFor([=] { return mall->getNetState() == HandlerMall::NS_IDLE; }, 10));
    };
    // Only the first request is refused. The second reaches the server's usual handling, so the
    // coins must stay the same once and then drop, with the free spins still running.
    game.server().answerOnce<MsgRequestBuy>(refuseWith<MsgRequestBuyRet>(HandlerMall::BR_OFF_SALE));
    buy();
    EXPECT_EQ(role->getCoins(), before);
    buy();
    EXPECT_LT(role->getCoins(), before);
    EXPECT_EQ(role->getCoins(), getAccount().coins);
}

TEST_F(Purchases, AreNotTheOnlyWayBackToCoins) {
    {
        const auto guard = game.server().lock();
        getAccount().coins = 70'000;
        // The account was changed directly, so the player has to be told of the new amount. The
        // lock covers both steps.
        game.server().forEachPlayer(updateCoins);
    }
    const auto* recovery = HandlerAutoGrowingCoin::getInstance();
    game.pass(25);
    // After 25 seconds 20'000 of the 30'000 coins have come back, and 90'000 + 10'000 remaining
    // gives the final 100'000. Later checks read the account and the displayed coins, which must
    // both reach that sum.
    EXPECT_EQ(role->getCoins(), 90'000);
    EXPECT_EQ(recovery->getRemainCoin(), 10'000);
    game.pass(30);
    EXPECT_EQ(recovery->getNotifyType(), HandlerAutoGrowingCoin::NT_OVER);
    EXPECT_EQ(getAccount().coins, 100'000);
    EXPECT_EQ(role->getCoinsForDisplay(), 100'000);
}

}  // namespace
