/*
 * Runs the shop against a web server and a game server whose answers the test sets. Coin packs and
 * their promotions come as JSON from the web, while boosts come as market messages from the game
 * server. setRank, showPacks and showProducts bring in new data, after which the test reads the
 * labels and taps the buttons. Purchases are followed to the message they send, to the host for
 * packs and to the server for boosts. Several tests change data or the clock between showing an
 * offer and buying it, since what is sold must match what was shown.
 */
#include <gmock/gmock.h>

#include "engine/base/Clock.h"
#include "messages/HostBillingMessages.h"
#include "messages/StarMessages.h"
#include "modules/item/HandlerItem.h"
#include "modules/mall/HandlerMall.h"
#include "modules/mall/HandlerRecharge.h"
#include "modules/mall/PanelMall.h"
#include "modules/mall/PanelProductEntry.h"
#include "modules/mise/AnswerWatch.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "server/economy/Bag.h"
#include "tests/support/SlotRun.h"

namespace {

constexpr const char* PACKS = "/api/get_game_card.php";
constexpr const char* MESSAGE = "MsgBoxCommon/m_LblMessage";

// Builds one catalogue entry by pasting the arguments into the JSON unescaped, so they must not
// contain quotes or backslashes. Points are hundredths of the coins shown: "10000" is 100 coins
// before the star bonus.
std::string pack(const std::string& id, const std::string& points, const std::string& memo,
                 const std::string& prices = "USD:1") {
    return R"({"pc_id": ")" + id + R"(", "pc_type": "2", "pc_point": ")" + points + R"(", "pcc_memo": ")" + memo +
           R"(", "pcc_price_cfg": ")" + prices + R"("})";
}

struct Shop : testing::Test {
    void setRank(int8_t rank, int32_t points) {
        MsgStarBenefitInfo benefits;
        // The five numbers are percentages for ranks 1 to 5: rank 4 turns 100 coins into 105. The
        // table goes out with each call, so a test needn't tell it first.
        benefits.benefits = {{1, 1, {100, 120, 130, 105, 115}}};
        MsgStarExpUpdate star;
        star.starRank = rank;
        star.starExp = points;
        ToldHost::tell(benefits);
        ToldHost::tell(star);
        game.run(0.3f);
    }
    void showPacks() {
        // An open page is left first, so that the tap opens it afresh and the current web answers
        // are fetched. Sub-scene 0 means that none is open.
        if (SceneMgr::getInstance()->getCurrentSubSceneId() != 0) game.pressBack();
        game.tap("m_BtnRecharge");
        ASSERT_TRUE(game.waitFor([&] { return Finger::canPress("m_BtnRestore"); }, 30));
    }
    void showProducts(const std::vector<MsgMarketInfoRet::MARKET_INFO_tag>& products) {
        // The handler copies the products because it stays registered after this call, when the
        // caller's temporary list is gone.
        game.server().answer<MsgRequestMarketInfo>([=](Connection& client, auto&) {
            for (const auto& product : products) {  // a page each
                MsgMarketInfoRet page;
                // The last page is recognised by address, so the loop has to go by reference; a
                // copy would never match. An empty list would send no page at all.
                page.isLast = &product == &products.back();
                page.products = {product};
                client.send(page);
            }
        });
        HandlerMall::getInstance()->requestProductList();
        PanelMall::getInstance()->openAllProductsPage();
        game.run(0.6f);
    }

    // Built before the pointer below it, so that the game is set up when the handler is asked for.
    SlotRun game;
    HandlerRecharge* recharge = HandlerRecharge::getInstance();
};

TEST_F(Shop, ShowsExactAmountsAndBillsThePackOnShow) {
    struct {
        int8_t rank;
        std::string pack;
        const char *base, *bonus, *total, *price;
    } cases[] = {
        {3, pack("a", "50000000", "no bonus", "USD:1.99:x|USD:2.99"), "650,000", "-", "650,000", "$2.99"},
        {4, pack("a", "50000000", "+30%", ""), "525,000", "+30%", "682,500", "$0.00"},
        {5, pack("a", "10000", "up to 9%"), "115", "up to 9%", "115", "$1.00"},
        {-7, pack("a", "9000000000000000000", "50%"), "90,000,000,000,000,000", "50%", "92,233,720,368,547,758",
         "$1.00"},
        {2, pack("a", "50000", "50% More", "EUR:4.99|USD:5.99"), "600", "50%", "900", "$5.99"},
    };
    for (auto& c : cases) {
        game.web().setAnswer(PACKS, "[" + c.pack + "]");
        setRank(c.rank, 10);
        showPacks();
        EXPECT_EQ(game.getText("a/m_LbCoins"), c.base);
        EXPECT_EQ(game.getText("a/m_LbPercent"), c.bonus);
        EXPECT_EQ(game.getText("a/m_LbCoinsFinal"), c.total);
        EXPECT_EQ(game.getText("a/m_LbMoney"), c.price);
    }

    game.tap("m_BtnBuy");
    ASSERT_EQ(game.host.count<MsgBillingRequest>(), 1);
    EXPECT_EQ(game.host.take<MsgBillingRequest>()->productId, "a");
    MsgBillingResponse answer;
    answer.resultType = 7;
    ToldHost::tell(answer);
    // After this answer the button stays blocked for a while without a box: not yet free at 2.5
    // seconds, free again at 3.1.
    game.run(2.5f);
    EXPECT_FALSE(Finger::isBoxOpen());
    EXPECT_FALSE(Finger::canPress("m_BtnBuy"));
    game.run(0.6f);
    EXPECT_TRUE(Finger::canPress("m_BtnBuy"));

    const int64_t coins = HandlerRole::getInstance()->getCoins();
    ToldHost::tell(MsgBillingResponse());
    game.pass(5);
    EXPECT_TRUE(Finger::isBoxOpen());
    EXPECT_EQ(HandlerRole::getInstance()->getCoins(), coins) << "only the server credits";
}

TEST_F(Shop, BillsTheChosenPackThoughStarPointsCameMeanwhile) {
    game.web().setAnswer(PACKS, "[" + pack("a", "100", "") + "," + pack("b", "200", "") + "]");
    showPacks();
    game.tap("b/m_BtnCheck");
    // New star points change the amounts in the list while pack b is ticked. The refresh must not
    // move the choice back to the first pack.
    setRank(2, 50);
    EXPECT_EQ(game.getText("m_LbStar"), "STAR 2");
    game.tap("m_BtnBuy");
    ASSERT_EQ(game.host.count<MsgBillingRequest>(), 1);
    EXPECT_EQ(game.host.take<MsgBillingRequest>()->productId, "b");
}

TEST_F(Shop, GoesOnAfterABadCatalogue) {
    // The three answers are no JSON at all, an object where an array belongs, and an array whose
    // elements are of the wrong kind or type. None leaves a pack to sell, yet the loading picture
    // must go away.
    for (const char* bad : {"<html>", "{}", R"([7, null, [], {"pc_id": "x", "pc_type": "3"}])"}) {
        game.web().setAnswer(PACKS, bad);
        showPacks();
        EXPECT_TRUE(game.find("m_LblComingSoon")) << bad;
        EXPECT_FALSE(game.find("m_BtnBuy")) << bad;
        EXPECT_FALSE(game.find("m_PicLoading")) << bad;
    }
    game.web().setAnswer(PACKS,
                         R"([{"pc_id": 5, "pc_type": 2, "pc_point": 700, "pcc_memo": {}, "pcc_price_cfg": []}, )" +
                             pack("a", "100", "") + "]");
    // The answer set above is good, but the transfer is cut, so the page has to show the same as
    // for a bad one. Lifting the fault then lets the same answer through.
    game.web().setFault(std::string("localhost") + PACKS, WebServer::Fault::Cut);
    showPacks();
    EXPECT_TRUE(game.find("m_LblComingSoon"));

    game.web().setFault(std::string("localhost") + PACKS, WebServer::Fault::None);
    game.web().setAnswer("/get_charge_promotion_config.php", R"({"errCode": 3})");
    showPacks();
    // Numbers are accepted where the catalogue usually has strings: 700 points read as 7 coins. A
    // memo and a price of the wrong kind don't cost the entry its place, nor does a failed
    // promotion request keep the packs away.
    EXPECT_EQ(game.getText("5/m_LbCoinsFinal"), "7");
    EXPECT_EQ(game.getText("a/m_LbCoinsFinal"), "1");
    EXPECT_FALSE(game.find("m_PanelFreeCashBg"));

    game.tap("m_BtnRestore");
    game.run(0.5f);
    game.tap("MsgBoxCommon/m_BtnOk");
    ASSERT_TRUE(game.waitFor([&] { return game.host.count<MsgRestore>() > 0; }, 30));
    EXPECT_EQ(game.host.count<MsgRestore>(), 1) << "both pages hear the answer";
    EXPECT_FALSE(Finger::canPress("m_BtnRestore"));
}

TEST_F(Shop, ReckonsOffersAndPromotions) {
    const auto promotion = [](const char* packId, const char* target, int64_t endsIn, const char* items, int gems) {
        return std::string(R"({"cp_pcid": ")") + packId + R"(", "cp_targetuser": ")" + target +
               R"(", "cp_starttime": "0", "cp_endtime": ")" + std::to_string(engine::Clock::nowSeconds() + endsIn) +
               R"(", "cp_item": ")" + items + R"(", "cp_gold": ")" + std::to_string(gems) + "\"}";
    };
    game.web().setAnswer(PACKS, "[" + pack("a", "10000", "") + "," + pack("b", "50000000", "20%") + "]");
    game.web().setAnswer("/get_charge_promotion_config.php",
                         R"({"errCode": 0, "result": [)" + promotion("0", "0", 9999, "14:60,0:5,14:0,1:3,14", 1) + "," +
                             promotion("a", "2", 9999, "14:30", 2) + "," + promotion("a", "1", 9999, "14:1", 4) + "," +
                             promotion("a", "0", 0, "14:1", 8) + "]}");
    game.web().setAnswer("/pointcard_promotion_config.php", R"({"result": {"pc_id": "b", "rate": "1.15"}})");
    game.web().setAnswer(
        "/get_collapse_buy_config.php",
        R"({"result": [{"pc_id": "a", "rate": "3"}, {"pc_id": "a", "rate": "0"}, {"pc_id": "a", "rate": 2}]})");
    recharge->loadSpecialBonus();
    recharge->loadBankrupcyprotectpPromotion();
    showPacks();
    // For pack a 60 + 30 = 90 minutes and 1 + 2 = 3 gems remain. The label shows whole hours, so
    // 90 minutes read 1h. Pack b gets only the general promotion, hence 1 gem.
    EXPECT_EQ(recharge->getPromotion2xBuffMinute("a"), 90);
    EXPECT_EQ(game.getText("a/m_LbBuff"), "1h");
    EXPECT_EQ(game.getText("a/m_LblFreeCash"), "3");
    EXPECT_EQ(game.getText("b/m_LblFreeCash"), "1");

    ASSERT_TRUE(game.waitFor([&] { return recharge->isBankruptRecharge(); }, 30));
    struct {
        int8_t rank;
        int32_t points;
        int64_t discount, specialBonus;
    } cases[] = {
        {1, 0, 30000, 69'000'000}, {1, 5, 10000, 69'000'000}, {2, 10, 24000, 82'800'000}, {3, 10, 0, 89'700'000}};
    for (auto& c : cases) {
        setRank(c.rank, c.points);
        std::string id;
        int64_t discount = 0, specialBonus = 0;
        float price = 0;
        EXPECT_EQ(recharge->getBankruptPromotion(id, discount, price), c.discount > 0);
        EXPECT_TRUE(recharge->getSpecialBonus(id, specialBonus, price));
        EXPECT_EQ(discount, c.discount);
        EXPECT_EQ(specialBonus, c.specialBonus);
    }
}

TEST_F(Shop, PromisesAPromotionOnlyWhileItRuns) {
    const int64_t now = engine::Clock::nowSeconds();
    game.web().setAnswer(PACKS, "[" + pack("a", "100", "") + "]");
    game.web().setAnswer("/get_charge_promotion_config.php",
                         R"({"errCode": 0, "result": [{"cp_pcid": "a", "cp_targetuser": "0", "cp_starttime": ")" +
                             std::to_string(now + 600) + R"(", "cp_endtime": ")" + std::to_string(now + 1200) +
                             R"(", "cp_item": "14:60", "cp_gold": "50"}]})");
    showPacks();
    // The promotion runs from 600 to 1200 seconds after the start. The rounds look at about 0, 601
    // and 1202 seconds, so before, during and after it. The page stays open throughout and must
    // notice the change itself, for which it gets 1.1 seconds.
    for (const bool isRunning : {false, true, false}) {
        EXPECT_EQ(game.getText("a/m_LbBuff"), isRunning ? "1h" : "0m");
        EXPECT_EQ(game.getText("a/m_LblFreeCash"), isRunning ? "50" : "");
        EXPECT_EQ(game.find("m_PanelFreeCashBg") != nullptr, isRunning);
        game.savePicture(isRunning ? "shop_promotion" : "shop_no_promotion");
        engine::Clock::advance(600);
        game.run(1.1f);
    }
}

TEST_F(Shop, SellsABoostOnlyAsItWasOffered) {
    const MsgMarketInfoRet::MARKET_INFO_tag onSale{1, ITEM_DOUBLE, 5, 1, 20, 10, 2, 1, 0, 0, 600};
    const MsgMarketInfoRet::MARKET_INFO_tag dear{2, ITEM_FIVEFOLD, 1, 1, 101, 101, 0, 1, 60, -1, 0};
    const MsgMarketInfoRet::MARKET_INFO_tag noBoost{3, ITEM_COINS, 1, 1, 1, 1, 0, 0, 0, -1, 0};
    auto* mall = HandlerMall::getInstance();
    mall->requestProductList();  // the server sells what it has told of
    ASSERT_TRUE(game.waitFor([=] { return mall->hasReceivedProductList(); }, 10));
    showProducts({onSale, dear, noBoost});
    EXPECT_EQ(mall->getNumProducts(), 2);
    // The count adds the free ones to those paid for: 5 + 2 = 7. The 600 seconds left are shown as
    // days, hours, minutes and seconds.
    EXPECT_EQ(game.getText("product1/m_LblFreeCount"), "X 7");
    EXPECT_EQ(game.getText("product1/m_LblTimeLimit"), "0:00:10:00");
    game.tap("product2/m_BtnPurchase");
    EXPECT_EQ(game.getText(MESSAGE), "Sorry, you don't have enough gems to buy this product!");
    game.tap("MsgBoxCommon/m_BtnOk");

    // The entry that asked shows another product by the time of the answer.
    game.tap("product1/m_BtnPurchase");
    showProducts({dear, onSale});
    // Holding the answers keeps the first purchase open, so the second tap can be tried while it
    // is under way. They must be released again before the wait for the result.
    game.server().holdAnswers(true);
    game.tap("MsgBoxCommon/m_BtnYes");
    game.run(0.2f);
    game.tap("product1/m_BtnPurchase");
    EXPECT_FALSE(Finger::isBoxOpen()) << "the first one is still being bought";
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_BtnOk", 10));
    // The list was reordered while the box was open. The request must still carry the product the
    // box had asked about, not the one its entry shows now.
    EXPECT_EQ(game.server().received<MsgRequestBuy>().at(0).productId, 1);
    EXPECT_EQ(HandlerItem::getInstance()->getItemNum(ITEM_DOUBLE), 10);
    game.tap("MsgBoxCommon/m_BtnOk");
    EXPECT_EQ(game.getText("m_LblCash"), "90");

    game.tap("product1/m_BtnPurchase");
    // The offer had 600 seconds left, so it ends while the question is open. Yes must then send
    // nothing, which the unchanged count of one request proves.
    engine::Clock::advance(600);
    game.tap("MsgBoxCommon/m_BtnYes");
    game.run(1.2f);
    EXPECT_EQ(game.getText(MESSAGE), "This offer has changed. Nothing was bought.");
    EXPECT_EQ(game.server().received<MsgRequestBuy>().size(), 1U);
    game.tap("MsgBoxCommon/m_BtnOk");
    EXPECT_FALSE(game.find("product1/m_LblCurPrice"));
    EXPECT_FALSE(Finger::canPress("product2/m_BtnPurchase")) << "off sale";

    // The pointer is taken while the entry still has this name. After the change of tab the name
    // is no longer found, but the state of the entry is still to be checked.
    auto* entry = game.find<PanelProductEntry>("product1");
    game.tap("product1/m_BtnInfo");
    game.run(1.2f);
    EXPECT_TRUE(game.find("product1/m_LblDesc"));
    game.tap("m_BtnHot");
    EXPECT_EQ(entry->getFlipState(), PanelProductEntry::FS_FRONT) << "it goes back to the pool face up";
    EXPECT_FALSE(game.find("product1")) << "its promotion is over";
}

TEST_F(Shop, AsksAgainForAListThatIsLate) {
    // This handler swallows the first request. Once the patience has run out, opening the page
    // again must send a new one, which the server answers as usual.
    game.server().answerOnce<MsgRequestMarketInfo>([](Connection&, auto&) {});
    PanelMall::getInstance()->openAllProductsPage();
    game.pass(AnswerWatch::PATIENCE + 1);
    EXPECT_FALSE(game.find("product1"));
    game.pressBack();
    PanelMall::getInstance()->openAllProductsPage();
    ASSERT_TRUE(game.waitForWindow("product1", 10));
    // An empty answer that arrives after the good one must neither clear the list nor trip an
    // assertion.
    ToldHost::tell(MsgMarketInfoRet());  // the late one
    game.run(0.5f);
    EXPECT_THAT(game.assertBoxes, testing::IsEmpty());
    EXPECT_TRUE(game.find("product1"));
}

TEST_F(Shop, SendsToTheWebWithoutBilling) {
    // With billing off, gems and offers go to the host as a request for a web page, and the mall
    // doesn't open for them. The mall itself still sells boosts, but with a tab bar that has no
    // recharge tab.
    Config::change().inAppBilling = "0";
    game.tap("m_BtnGem");
    ASSERT_EQ(game.host.count<MsgNativeWebRechage>(), 1);
    EXPECT_EQ(game.host.take<MsgNativeWebRechage>()->pageType, MsgNativeWebRechage::PT_GEMS);
    EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), 0);
    recharge->requestBillingBankruptPromotion("rh_coins_1");
    EXPECT_TRUE(game.host.take<MsgNativeWebRechage>()) << "an offer leads there, too";
    EXPECT_FALSE(game.host.take<MsgBillingRequest>());

    game.tap("m_BtnMall");
    EXPECT_TRUE(game.waitForWindow("m_AllProductList/product1", 10));
    EXPECT_FALSE(game.find("m_TabBar"));
    game.tap("m_TabBarNoRecharge/tab1");
    EXPECT_EQ(game.getText("m_PanelStarBenefit/m_Lbl_Val_1"), "x1.15");
    EXPECT_FALSE(game.find("m_AllProductList"));
    game.pressBack();
    EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), 0);
}

}  // namespace
