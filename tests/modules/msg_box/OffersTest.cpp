/*
 * Drives the boxes that offer coins for money against a web server whose product list and
 * discounts each test sets. Server messages or direct calls open a box, the test waits until the
 * loading pictures are gone, and then compares the visible panels, amounts and prices. Pressing a
 * button must either send a billing request for the product on show or lead to the shop. An offer
 * needs both a discount and a product of the same id in the list, so the tests vary one while the
 * other stays.
 */
#include <gmock/gmock.h>

#include "messages/HostBillingMessages.h"
#include "messages/StarMessages.h"
#include "modules/mall/HandlerRecharge.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/offers/MsgBoxOutOfCoins.h"
#include "modules/msg_box/offers/MsgBoxSpecialBonus.h"
#include "modules/role/HandlerRole.h"
#include "tests/support/Deliver.h"
#include "tests/support/SlotRun.h"

namespace {

// Used both for the answer and, behind the host name, for the fault, so the two have to agree.
constexpr const char* DISCOUNTS = "/get_collapse_buy_config.php";

class Offers : public testing::Test {
  protected:
    // The only product on sale. Its points are hundredths of a coin: 1234567890123 are
    // 12,345,678,901.23 coins, which the boxes shorten to "12.34B" by cutting off, not rounding.
    Offers() {
        game.web().setAnswer("/api/get_game_card.php",
                             R"([{"pc_id": "pack", "pc_point": "1234567890123", "pc_type": "2",
                                                           "pcc_price_cfg": "USD:4.99", "pcc_memo": "0%"}])");
    }
    // The place in the list belongs to a star rank, so the same entry stands there twice to serve
    // the first two. An empty id gives an empty list, that is, no discount at all.
    void setDiscount(const std::string& productId) {
        const std::string entry = R"({"pc_id": ")" + productId + R"(", "rate": "1"})";
        game.web().setAnswer(DISCOUNTS, R"({"result": [)" + (productId.empty() ? "" : entry + "," + entry) + "]}");
    }
    // The boxes use different loading pictures, so all three have to be gone. It returns false if
    // one is still there after 30 seconds.
    bool waitForTheStore() {
        return game.waitFor(
            [&] {
                return !game.find("m_PicSmallLoading") && !game.find("m_PicBigLoading") && !game.find("m_PicLoading");
            },
            30);
    }
    // The result keeps the order of this list, whatever the order on the screen, so expected views
    // have to be written in the same order.
    std::vector<std::string> getViews() const {
        std::vector<std::string> views = {"m_PanelBankrupcyprotect", "m_NPanelCoin", "m_PanelCoin", "m_PanelRecharge",
                                          "m_PanelNeverRecharge"};
        std::erase_if(views, [&](const std::string& view) { return !game.find(view); });
        return views;
    }

    SlotRun game{{.server = {.extras = EXTRA_OFFERS}}};
};

TEST_F(Offers, WhoHasNoCoinsMeetsTheRightViewAndBuysOnlyWhatItShows) {
    // Notice type 1 brings the panel with the granted coins, type 2 the one without. With type 1,
    // somebody who has bought before gets no offer even though "pack" is discounted; with type 2
    // he does. "sold out" has a discount but no product in the list, so it ends in the plain view.
    const struct {
        std::string name;
        int8_t noticeType;
        bool hasBought;
        std::string discount;
        std::vector<std::string> views;
        std::string button;  // buys the offer, or leads to the shop
        bool hasOffer;
    } cases[] = {
        {"small_offer", 1, false, "pack", {"m_PanelBankrupcyprotect", "m_NPanelCoin"}, "m_BtnSmallBuyNow", true},
        {"no_small_offer", 1, false, "", {"m_PanelBankrupcyprotect", "m_PanelCoin"}, "m_BtnBuy", false},
        {"plain_buy", 1, true, "pack", {"m_PanelBankrupcyprotect", "m_PanelCoin"}, "m_BtnBuy", false},
        {"big_offer", 2, true, "pack", {"m_PanelNeverRecharge"}, "m_BtnBuyNow", true},
        {"no_big_offer", 2, true, "sold out", {"m_PanelRecharge"}, "m_BtnGetCoinsNow", false},
        {"recharge", 2, false, "", {"m_PanelRecharge"}, "m_BtnGetCoinsNow", false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        setDiscount(c.discount);
        // Holds the discounts back before the box opens, so that its waiting state can be looked
        // at. Lifting the fault later lets the same box fill itself.
        game.web().setFault(std::string("offers.localhost") + DISCOUNTS, WebServer::Fault::Halt);
        deliver<MsgChargeGiftInit>([&](auto& gift) { gift.giftState = c.hasBought ? 2 : 0; });
        deliver<MsgBrokeProtect>([&](auto& notice) {
            notice.noticeType = c.noticeType;
            notice.grantedCoins = 250'000;
        });
        EXPECT_FALSE(Finger::canPress("m_BtnSmallBuyNow") || Finger::canPress("m_BtnBuyNow"));
        EXPECT_EQ(game.getText("m_LbSmallResult") + game.getText("m_LbBigResult"), "") << "nothing is known yet";
        if (c.hasOffer) game.savePicture("box_" + c.name + "_waits");
        game.web().setFault(std::string("offers.localhost") + DISCOUNTS, WebServer::Fault::None);
        ASSERT_TRUE(waitForTheStore());
        game.savePicture("box_" + c.name);
        EXPECT_EQ(getViews(), c.views);
        if (c.hasOffer) {
            // Only one of the two labels belongs to the view on show and the other reads as empty,
            // so joining them gives the text without asking which view it is.
            EXPECT_EQ(game.getText("m_LbSmallResult") + game.getText("m_LbBigResult"), "12.34B Coins");
            EXPECT_EQ(game.getText("m_LbSmallBuyPrice") + game.getText("m_LbBigBuyPrice"), "$4.99");
        }
        game.tap(c.button);
        // Without an offer there must be no bill at all, and the press has to end in the shop
        // instead.
        const auto bill = game.host.take<MsgBillingRequest>();
        EXPECT_EQ(bill ? bill->productId : "", c.hasOffer ? "pack" : "");
        EXPECT_EQ(SceneMgr::getInstance()->getCurrentSubSceneId(), c.hasOffer ? 0 : SceneMgr::SCENE_MALL);
        // Leaves the shop, so that the next case starts from the same place as the first.
        if (!c.hasOffer) game.pressBack();
    }
}

TEST_F(Offers, ADiscountIsThatOfThePlayersStarRankWhileItIsOnShow) {
    game.web().setAnswer(DISCOUNTS,
                         R"({"result": [{"pc_id": "pack", "rate": "1"}, {"pc_id": "pack", "rate": "0.5"}]})");
    MsgBoxOutOfCoins::getInstance()->showRechargeUi("");
    MsgBoxOutOfCoins::getInstance()->show();
    ASSERT_TRUE(waitForTheStore());
    EXPECT_EQ(game.getText("m_LbBigResult"), "12.34B Coins");
    // Changes the rank while the box stays open; it has to follow without being shown again.
    const auto setStars = [](int8_t rank, int32_t points) {
        deliver<MsgStarExpUpdate>([=](auto& stars) {
            stars.starRank = rank;
            stars.starExp = points;
        });
    };
    // Rank 1 takes the second entry, with the rate 0.5: half of 12,345,678,901.23 coins is shown
    // as 6.17B. Rank 2 would need a third entry.
    setStars(1, 20);
    EXPECT_EQ(game.getText("m_LbBigResult"), "6.17B Coins");
    setStars(2, 50);
    EXPECT_THAT(getViews(), testing::ElementsAre("m_PanelRecharge")) << "there is none for it";
    setStars(1, 0);
}

TEST_F(Offers, ARefusedBuyInDoesNotRepeatAnOldGrant) {
    setDiscount("pack");
    ASSERT_TRUE(game.enterTheme(1));
    // Only the account at the server is emptied, so it is the spin that brings the refusal and the
    // grant.
    game.server().withClient([&](Connection& client) { game.server().findUser(client.userId)->coins = 0; });
    game.tap("m_BtnSpinStart");
    ASSERT_TRUE(game.waitForWindow("m_BtnBankProtectBackToGame", 10));
    EXPECT_THAT(game.getText("m_LbBankrupcyprotectDes"), testing::HasSubstr("$2,500 Free Coins"));
    ASSERT_TRUE(waitForTheStore());
    game.tap("m_BtnBankProtectBackToGame");
    ASSERT_TRUE(game.waitForIdle(10));
    // The same grant that the box called $2,500, counted in hundredths.
    EXPECT_EQ(HandlerRole::getInstance()->getCoinsForDisplay(), 250'000);

    MsgBoxOutOfCoins::getInstance()->showRechargeUi("Not enough for the buy-in.");
    MsgBoxOutOfCoins::getInstance()->show();
    ASSERT_TRUE(waitForTheStore());
    // The panel of the grant would come first in this list if the box had kept it from the time
    // before.
    EXPECT_THAT(getViews(), testing::ElementsAre("m_PanelNeverRecharge"));
}

TEST_F(Offers, TheSpecialBonusCanBeBoughtOnceItIsShownAndCountsDown) {
    // 3700 seconds are a little over an hour, so the countdown can't run out during the test.
    deliver<MsgChargePromotion>([](auto& promotion) { promotion.remainSeconds = 3700; });
    auto* box = MsgBoxSpecialBonus::getInstance();
    for (const std::string product : {"pack", "sold out"}) {
        game.web().setAnswer("/pointcard_promotion_config.php",
                             R"({"result": {"rate": "1", "pc_id": ")" + product + "\"}}");
        HandlerRecharge::getInstance()->loadProductionList();
        HandlerRecharge::getInstance()->loadSpecialBonus();
        // Wipes what the previous pass left in the labels, so that whatever is read later was
        // filled in by the loaded answers.
        box->setupUi("00:00:00", "0", 0, 0);
        box->show();
        EXPECT_FALSE(Finger::canPress("m_BtnGetCoinsNow"));
        ASSERT_TRUE(waitForTheStore());
        EXPECT_EQ(Finger::canPress("m_BtnGetCoinsNow"), product == "pack");
        EXPECT_EQ(game.getText("m_LblPrice"), product == "pack" ? "$4.99" : "");
        const std::string before = game.getText("m_LblTime");
        game.run(2.1F);
        // Times are compared as text, which works because each part has a fixed number of digits.
        EXPECT_LT(game.getText("m_LblTime"), before);
        box->close();
    }
}

}  // namespace
