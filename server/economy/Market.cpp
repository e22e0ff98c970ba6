// The boost shop.
#include <algorithm>

#include "engine/base/Clock.h"
#include "messages/MallMessages.h"
#include "server/economy/Bag.h"
#include "server/economy/Events.h"
#include "server/SampleServer.h"

namespace {

using Product = MsgMarketInfoRet::MARKET_INFO_tag;

// The values go out to the game in the products, so their order matters.
enum CURRENCY : int8_t { COINS, GEMS };
enum FLAG : uint8_t { NO_FLAG, HOT, SALE, NEW, BEST, BONUS };
// Both are -1 but stand in different fields: the one as the start of a promotion, the other as its
// end.
constexpr int32_t NO_PROMOTION = -1, FOR_EVER = -1;

// The start at NO_PROMOTION is what tells isOnPromotion that the list price holds.
Product plain(int32_t id, int32_t itemId, int32_t count, CURRENCY currency, int64_t price) {
    return {id, itemId, count, currency, price, price, 0, NO_FLAG, 0, NO_PROMOTION, 0};
}

// The list price stays in the product beside the new one, for sell to fall back on when the
// promotion is over.
Product promoted(Product product, FLAG flag, int64_t price, int32_t extraCount, int32_t seconds = FOR_EVER) {
    product.hotType = flag;
    product.promotionPrice = price;
    product.promotionExtraCount = extraCount;
    product.promotionStartSeconds = 0;
    product.promotionEndSeconds = seconds;
    return product;
}

// What he was told last: he pays the prices that he sees.
struct PriceList {
    std::vector<Product> products;
    int64_t time = 0;

    // A promotion outlasts what he was told: the list took its time to him, and his yes takes its time back.
    bool isOnPromotion(const Product& product) const {
        constexpr int64_t GRACE_SECONDS = 10;
        if (product.promotionStartSeconds == NO_PROMOTION) return false;
        // The seconds count from when he was told. A list from second 1,000 with 60 seconds left
        // holds until just before 1,070.
        return product.promotionEndSeconds == FOR_EVER ||
               engine::Clock::nowSeconds() < time + product.promotionEndSeconds + GRACE_SECONDS;
    }
};

// Built anew for each request, since sales depend on the calendar of the player.
std::vector<Product> getProducts(const Account& account) {
    std::vector<Product> products = {
        plain(1, ITEM_DOUBLE, 10, GEMS, 10),
        promoted(plain(2, ITEM_DOUBLE, 50, GEMS, 50), BONUS, 50, 15),
        promoted(plain(3, ITEM_SURE_DOUBLE, 10, GEMS, 30), HOT, 24, 0),
        plain(4, ITEM_FIVEFOLD, 5, GEMS, 20),
        plain(5, ITEM_EXTRA_WILD, 10, COINS, 600'000),
        plain(6, ITEM_EXTRA_SCATTER, 10, COINS, 800'000),
        promoted(plain(7, ITEM_TOP_SYMBOL, 10, COINS, 200'000), NEW, 200'000, 0),
        plain(8, ITEM_EXP_TONIC, 1, GEMS, 5),
        promoted(plain(9, ITEM_FIVEFOLD, 50, GEMS, 200), BEST, 160, 10),
        plain(10, ITEM_EXTRA_WILD, 100, COINS, 5'500'000),
    };
    for (Product& product : products) {
        const int32_t seconds = getSaleSeconds(account, product.itemId);
        // A sale replaces the promotion that a product may have, along with its extra count, and
        // halves the list price, not the promoted one. While extra wilds are on sale, 600'000
        // becomes 300'000 and 5'500'000 becomes 2'750'000.
        if (seconds > 0) product = promoted(product, SALE, product.price / 2, 0, seconds);
    }
    return products;
}

void tellProducts(Player& player, MsgRequestMarketInfo& /*request*/) {
    MsgMarketInfoRet list;
    list.products = getProducts(player.account);
    // Kept together with its time before it is sent, because sell goes by this list and not by a
    // new one.
    player.account.part<PriceList>() = {list.products, engine::Clock::nowSeconds()};
    player.send(std::move(list));
}

void sell(Player& player, MsgRequestBuy& request) {
    enum { SOLD, OFF_SALE, TOO_FEW_COINS, TOO_FEW_GEMS };
    Account& account = player.account;
    const PriceList& list = account.part<PriceList>();
    // Who has never asked for the list has an empty one, and whatever he asks for is then off
    // sale.
    const auto product = std::ranges::find(list.products, request.productId, &Product::productId);
    MsgRequestBuyRet answer;
    if (product == list.products.end()) {
        answer.result = OFF_SALE;
        return player.send(std::move(answer));
    }
    const bool isOnPromotion = list.isOnPromotion(*product);
    // When the promotion has run out, he is not refused but pays the list price.
    const int64_t price = isOnPromotion ? product->promotionPrice : product->price;
    // He is checked against the very price that is taken below, so neither coins nor gems fall
    // below zero.
    if ((product->currency == COINS ? account.coins : account.gems) < price) {
        answer.result = product->currency == COINS ? TOO_FEW_COINS : TOO_FEW_GEMS;
    } else {
        if (product->currency == COINS) account.coins -= price;
        // The price is no higher than his gems here, so it fits into 32 bits.
        if (product->currency == GEMS) account.gems -= static_cast<int32_t>(price);
        answer.result = SOLD;
        answer.itemId = product->itemId;
        // The second product brings 50 and 15 more, so 65.
        answer.boughtCount = product->itemCount + (isOnPromotion ? product->promotionExtraCount : 0);
        // The coins and the item are dealt with before the answer goes out.
        updateCoins(player);
        giveItem(player, answer.itemId, answer.boughtCount);
    }
    player.send(std::move(answer));
}

// A purchase counts on an earlier request for the list, as just tellProducts fills what sell
// reads.
void addMarket(SampleServer& server) {
    server.answerPlayer<MsgRequestMarketInfo>(tellProducts);
    server.answerPlayer<MsgRequestBuy>(sell);
}

const bool registered = SampleServer::addSubsystem("market", addMarket);

}  // namespace
