// The pages from which the game learns of packs, promotions and offers.
#include "server/economy/Catalogue.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "server/economy/Bag.h"
#include "server/SampleWorld.h"
#include "utils/Localization.h"
#include "utils/StringUtil.h"

namespace {

// Division and remainder on whole numbers keep the value exact: 1999 becomes "19.99" and 5 becomes
// "0.05". It counts on a value that is not negative, since the remainder of a negative one brings
// a minus sign of its own.
std::string inHundredths(int32_t hundredths) { return formatText("%d.%02d", hundredths / 100, hundredths % 100); }

// An empty list gives "[]", which is still a valid array.
std::string asArray(const std::vector<std::string>& items) { return "[" + StringUtil::joinString(items, ",\n") + "]"; }

// The result goes in without quotes, so it has to be JSON text already.
std::string asResult(const std::string& result) { return R"({"errCode": 0, "errStr": "", "result": )" + result + "}"; }

// This page is the bare array, without the envelope of asResult. The texts of a pack go in
// unescaped, so its id and name must hold no quotes or backslashes. One figure serves both
// currencies: 499 cents is told as 4.99 in each.
std::string describePacks() {
    std::vector<std::string> packs;
    for (const Pack& pack : getPacks()) {
        packs.push_back(formatText(
            R"({"pc_id": "%s", "pc_name": "%s", "pc_point": "%d", "pc_type": "%d", "pc_flag": "%d", "pc_credit_rate": "%d", )"
            R"("pcc_price_cfg": "EUR:%s|USD:%s", "pcc_memo": "%s", "pc_free_point": 0, "pc_selected": "%d"})",
            pack.id, pack.name, pack.points, pack.isCoins ? 2 : 1, pack.isNew ? 2 : 0, pack.starPoints,
            inHundredths(pack.cents), inHundredths(pack.cents),
            pack.bonusPercent > 0 ? formatText("+%d%% more", pack.bonusPercent) : "", pack.isPreselected ? 1 : 0));
    }
    return asArray(packs);
}

// They never end: each is told as running from yesterday to tomorrow.
std::string describePromotions() {
    constexpr int64_t DAY = 86400;
    constexpr int EVERYBODY = 0, NEVER_BOUGHT = 2;
    const int64_t now = engine::Clock::nowSeconds();
    std::vector<std::string> promotions;
    // The number is reckoned before the entry is added, so the promotions count from 1.
    const auto add = [&](const std::string& packId, int target, int32_t minutes, int32_t gems) {
        promotions.push_back(
            formatText(R"({"cp_id": "%d", "cp_gid": "0", "cp_pcid": "%s", "cp_starttime": "%d", "cp_endtime": "%d", )"
                       R"("cp_targetuser": "%d", "cp_item": "%d:%d", "cp_coin": "0", "cp_gold": "%d"})",
                       promotions.size() + 1, packId, now - DAY, now + DAY, target, ITEM_BUFF_MINUTES, minutes, gems));
    };
    // The entry for a first purchase belongs to no pack of the shop. makeOrder adds the same
    // FIRST_PURCHASE_GEMS to the order, so what is told here is what gets credited.
    add("0", NEVER_BOUGHT, 0, FIRST_PURCHASE_GEMS);
    for (const Pack& pack : getPacks()) add(pack.id, EVERYBODY, pack.buffMinutes, pack.freeGems);
    return asResult(asArray(promotions));
}

// A percentage is told as a factor: 150 becomes "1.50".
std::string describe(const Offer& offer) {
    return formatText(R"({"pc_id": "%s", "rate": "%s"})", offer.packId, inHundredths(offer.percent));
}

void addCatalogue(SampleWorld& world) {
    world.web.answer("/api/get_game_card.php", [](auto&) { return describePacks(); });
    world.web.answer("/get_charge_promotion_config.php", [](auto&) { return describePromotions(); });
    world.web.answer("/pointcard_promotion_config.php", [](auto&) { return asResult(describe(SPECIAL_BONUS)); });
    world.web.answer("/get_collapse_buy_config.php", [&server = world.server](auto& request) {
        // Asking for this page counts as having seen the discount, and findOffer grants it from
        // then on. The call takes the server's lock itself.
        noteDiscountShown(server, request.query);
        std::vector<std::string> discounts;
        // The whole list goes out, whoever asks; findOffer picks the one entry that holds for the
        // player.
        if (server.has(EXTRA_OFFERS)) std::ranges::transform(DISCOUNTS, std::back_inserter(discounts), describe);
        return asResult(asArray(discounts));
    });
}

// The initialiser does the registering when the program starts.
const bool registered = SampleWorld::addPages("catalogue", addCatalogue);

}  // namespace

// The list is built at the first call and never changes, so pointers to its packs stay valid as
// long as the program runs. Orders and findPack rely on that.
const std::vector<Pack>& getPacks() {
    // Points of coin packs are hundredths: 4'000'000 are 40,000 coins, while 40 points of a gem
    // pack are 40 gems.
    static const std::vector<Pack> packs = {
        {"rh_coins_1", "Handful of coins", true, 4'000'000, 0, 199, 20, 15, 0},
        {"rh_coins_2", "Purse of coins", true, 10'000'000, 20, 499, 50, 30, 0, false, true},
        {"rh_coins_3", "Barrel of coins", true, 20'000'000, 40, 999, 100, 60, 5},
        {"rh_coins_4", "Chest of coins", true, 40'000'000, 60, 1999, 200, 180, 15, true},
        {"rh_coins_5", "Boatload of coins", true, 100'000'000, 100, 4999, 500, 480, 50},
        {"rh_coins_6", "Fleet of coins", true, 200'000'000, 150, 9999, 1000, 1440, 120},
        {"rh_gems_1", "Pinch of gems", false, 40, 0, 199, 20, 15, 0},
        {"rh_gems_2", "Pouch of gems", false, 100, 10, 499, 50, 30, 0},
        {"rh_gems_3", "Casket of gems", false, 200, 25, 999, 100, 60, 0, false, true},
        {"rh_gems_4", "Chest of gems", false, 400, 40, 1999, 200, 180, 0},
        {"rh_gems_5", "Reef of gems", false, 1000, 60, 4999, 500, 480, 0, true},
    };
    return packs;
}

// Null for an unknown id, which the callers have to check.
const Pack* findPack(const std::string& id) {
    const auto found = std::ranges::find(getPacks(), id, &Pack::id);
    return found == getPacks().end() ? nullptr : &*found;
}
