/*
 * Loads the packs sold for real money with their promotions and offers, works out what each brings
 * this player, and passes purchases to the host's billing. The packs come first, then their
 * promotions, and endProductionList closes that chain whether it succeeded or not. The special
 * bonus and the bankrupt discounts load independently, but refer to packs by id, so the three
 * loading flags hold back their events until the packs are in too. Amounts stay whole numbers and
 * stop at the largest value instead of wrapping around.
 */
#include "modules/mall/HandlerRecharge.h"

#include <algorithm>
#include <cmath>

#include "engine/files/Xml.h"
#include "loader/LoaderMgr.h"
#include "messages/HostBillingMessages.h"
#include "modules/item/HandlerItem.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/role/HandlerRole.h"
#include "modules/star/HandlerStar.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "utils/Json.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/Saturated.h"
#include "utils/StringUtil.h"
#include "utils/TimeUtil.h"

namespace {

using E = HandlerRechargeEvent;
using Pack = HandlerRecharge::RECHARGE_ORDER_INFO_tag;

constexpr int MAX_ATTEMPTS = 5;
constexpr const char* RESTORE_CONTROLLER = "restore_state.xml";
constexpr int64_t PERCENT = 100;
// A rate of 1, which changes nothing, is kept as 10,000, so 1.3 becomes 13,000.
constexpr int64_t WHOLE_RATE = 10'000;

// Amounts are whole numbers all the way: 130 % of 500,000 in single precision is 649,999. What is negative counts as
// nothing, what is too large as the most there is.
int64_t scaleAmount(int64_t amount, int64_t numerator, int64_t denominator) {
    // The denominator isn't checked and must be above zero; the callers pass constants.
    if (amount <= 0 || numerator <= 0) return 0;
    int64_t whole = 0, rest = 0, sum = 0;
    // Whole multiples of the denominator and the remainder are scaled apart, so the product
    // overflows only if the result is close to the limit itself. 1,250 at 150 / 100 gives 12 * 150
    // = 1,800 plus 50 * 150 / 100 = 75, together 1,875, the same as dividing once and rounding
    // down.
    const bool overflows = __builtin_mul_overflow(amount / denominator, numerator, &whole) ||
                           __builtin_mul_overflow(amount % denominator, numerator, &rest) ||
                           __builtin_add_overflow(whole, rest / denominator, &sum);
    return overflows ? INT64_MAX : sum;
}

// The sum must not be negative, or the upper bound of the clamp would itself overflow. With 5 left
// below the maximum, an amount of 10 adds just 5, and a negative one adds nothing.
void addAmount(int64_t& sum, int64_t amount) { sum += std::clamp<int64_t>(amount, 0, INT64_MAX - sum); }

// Turns a decimal factor into ten-thousandths. The cap comes before the multiplication and keeps
// the result at or below 1,000,000,000; zero, negative values and NaN fail the comparison and give
// 0, which getOffer takes as no change of the amount.
int64_t readRate(const JsonValue& rate) {
    constexpr double HIGHEST = 100'000;
    const double value = rate.asDouble();
    return value > 0 ? std::llround(std::min(value, HIGHEST) * WHOLE_RATE) : 0;
}

std::vector<std::string> split(const std::string& text, const std::string& separator) {
    std::vector<std::string> parts;
    StringUtil::splitString(parts, text, separator);
    return parts;
}

int toInt(const std::string& text) {
    int number = 0;
    StringUtil::str2int(number, text);
    return number;
}

// "EUR:4.99|USD:5.99"
float readDollars(const std::string& priceTable) {
    // Stays 0 if the table has no dollar entry. For the table above the EUR entry is passed over
    // and the result is 5.99; an entry without exactly two parts is skipped as well.
    float dollars = 0;
    for (const std::string& price : split(priceTable, "|")) {
        const auto parts = split(price, ":");
        if (parts.size() != 2 || parts[0] != "USD") continue;
        StringUtil::str2float(dollars, parts[1]);
        break;
    }
    return dollars;
}

// The initialisers have to follow the order in which the struct declares its fields, as C++
// demands. The credit rate and the free points are read as text and converted here.
Pack readPack(const JsonValue& pack) {
    return {.productId = pack["pc_id"].asString(),
            .name = pack["pc_name"].asString(),
            .points = pack["pc_point"].asInt(),
            .type = pack["pc_type"].asString(),
            .flag = pack["pc_flag"].asString(),
            .creditRate = toInt(pack["pc_credit_rate"].asString()),
            .price = readDollars(pack["pcc_price_cfg"].asString()),
            .priceTable = pack["pcc_price_cfg"].asString(),
            .memo = pack["pcc_memo"].asString(),
            .freePoints = toInt(pack["pc_free_point"].asString()),
            .selected = pack["pc_selected"].asString()};
}

// The index counts within the list that is passed in, and −1 means that no pack is marked with
// "1". If several are, the first wins.
int findSelected(const HandlerRecharge::Packs& packs) {
    const auto found = std::ranges::find(packs, "1", &Pack::selected);
    return found == packs.end() ? -1 : static_cast<int>(found - packs.begin());
}

// The address already has its question mark and first parameter, so a caller can append more with
// an ampersand, as the bankrupt promotion does with orvid.
std::string getOfferUrl(const char* page) {
    return formatText("%s/%s?g_id=%s", Config::get().promotionServiceHost, page,
                      StringUtil::encodeUrlString(Config::get().GAME_ID));
}

// Nothing, and a line in the log, unless the request brought JSON.
JsonValue readAnswer(const LoadDataEvent& event, const char* what) {
    const JsonValue answer = event.isSuccess() ? JsonValue::parse(event.getData()) : JsonValue();
    if (answer.isNothing()) LogUtil::getInstance()->error("%s %s failed", event.isSuccess() ? "parse" : "get", what);
    return answer;
}

// The text must come translated, because some callers format values into it; the title is
// translated here.
void showBillingResult(const std::string& text, const char* title) {
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(text, locateGetTranslation(title), MsgBoxCommon::FLAG_OK);
    box->show();
}

}  // namespace

// Takes everything up to the first percent sign, so a memo of "50% more" gives "50%". Words in
// front of the number would stay in the text.
std::string Pack::getBonusText() const {
    const size_t percent = memo.find('%');
    return percent == std::string::npos ? "" : memo.substr(0, percent + 1);
}

int Pack::getBonusPercent() const { return toInt(getBonusText()); }

// 100 percent leaves the points as they are: a pack of 1,000 with a benefit of 120 gives 1,200.
// What isn't a coin pack counts as gems, which holds because readPacks lets no other type in.
int64_t Pack::getBaseAmount() const {
    const int benefit = type == PC_TYPE_COIN ? StarDefine::BT_COINS_PACKAGES : StarDefine::BT_BONUS_GEMS;
    return scaleAmount(points, HandlerStar::getInstance()->getBenefitPercent(benefit), PERCENT);
}

// The bonus is taken from the amount after the star benefit: 1,200 with a 50 % bonus becomes
// 1,800. Each of the two steps rounds down.
int64_t Pack::getTotalAmount() const { return scaleAmount(getBaseAmount(), PERCENT + getBonusPercent(), PERCENT); }

HandlerRecharge* HandlerRecharge::getInstance() { return onlyOne<HandlerRecharge>(); }

bool HandlerRecharge::initialize() { return subscribe(&HandlerRecharge::onBillingResponse); }

// The flags fall so that the loads can be started again; one left set would make its load return
// at once. An empty discount list also turns isBankruptRecharge false. The packs and promotions
// stay until a load replaces them.
bool HandlerRecharge::reset() {
    m_isLoadingPacks = m_isLoadingSpecialBonus = m_isLoadingDiscounts = false;
    m_specialBonusRate = 0;
    m_discounts.clear();
    return true;
}

void HandlerRecharge::load(const std::string& url, void (HandlerRecharge::*onAnswer)(LoadDataEvent&)) {
    LoaderMgr::getInstance()->loadData(url, this, onAnswer, 0, MAX_ATTEMPTS);
}

// ---- packs and promotions ----

void HandlerRecharge::loadProductionList() {
    // Tests and sets the flag in one step. It stays set through the request for the promotions, so
    // each way out of the chain has to pass through endProductionList, or the packs could not be
    // loaded again before a reset.
    if (std::exchange(m_isLoadingPacks, true)) return;
    load(formatText("%s/api/get_game_card.php?g_id=%s&p_name=android", Config::get().paymentServiceHost,
                    StringUtil::encodeUrlString(Config::get().GAME_ID)),
         &HandlerRecharge::onProductionList);
}

void HandlerRecharge::onProductionList(LoadDataEvent& event) {
    // Without packs the promotions aren't asked for; those from an earlier load stay as they were.
    if (!readPacks(event)) return endProductionList();
    load(getOfferUrl("get_charge_promotion_config.php"), &HandlerRecharge::onPromotions);
}

bool HandlerRecharge::readPacks(const LoadDataEvent& event) {
    // Emptied before the answer is looked at, so a failed load leaves no packs, and getOffer then
    // finds nothing.
    m_packs.clear();
    const JsonValue answer = readAnswer(event, "production list");
    if (!answer.isArray()) {
        // readAnswer has already logged an answer that brought no JSON; this adds the case of JSON
        // of the wrong kind.
        if (!answer.isNothing()) LogUtil::getInstance()->error("parse production list failed, not a array");
        return false;
    }
    for (const JsonValue& item : answer.getItems()) {
        Pack pack = readPack(item);
        // A pack without an id is logged and dropped, since offers and billing go by the id. Types
        // other than coins and cash are left out silently.
        if (pack.productId.empty()) {
            LogUtil::getInstance()->error("a pack of the production list has no id");
        } else if (pack.type == PC_TYPE_COIN || pack.type == PC_TYPE_CASH) {
            m_packs.push_back(std::move(pack));
        }
    }
    return true;
}

void HandlerRecharge::onPromotions(LoadDataEvent& event) {
    // Whatever becomes of the promotions, the load is ended, so the packs can be shown without
    // them.
    readPromotions(JsonValue::parse(event.getData()));
    endProductionList();
}

void HandlerRecharge::readPromotions(const JsonValue& answer) {
    auto* log = LogUtil::getInstance();
    // Cleared first, so each early return below leaves no promotions rather than old ones. This
    // also ends the life of pointers that getRunningPromotions gave out.
    m_promotions.clear();
    if (answer.isNothing()) return log->error("Parser recharge promotion info failed");
    if (const int64_t code = answer["errCode"].asInt(); code != 0) {
        return log->error("Receive recharge promotion failed. error code %d: %s", static_cast<int>(code),
                          answer["errStr"].asString().c_str());
    }
    if (!answer["result"].isArray()) return log->error("Receive recharge promotion failed. result is not an array.");
    for (const JsonValue& item : answer["result"].getItems()) {
        if (!item.isObject()) continue;
        // All of them are kept, also those that have ended or are meant for other players.
        // getRunningPromotions sorts them out when asked, because the time and the player's status
        // can change after loading.
        m_promotions.push_back({.id = item["cp_id"].asString(),
                                .gameId = item["cp_gid"].asString(),
                                .productId = item["cp_pcid"].asString(),
                                .start = item["cp_starttime"].asInt(),
                                .end = item["cp_endtime"].asInt(),
                                .target = item["cp_targetuser"].asString(),
                                .items = item["cp_item"].asString(),
                                .coins = item["cp_coin"].asInt(),
                                .gems = item["cp_gold"].asInt()});
    }
}

void HandlerRecharge::endProductionList() {
    // Sent while the flag is still set, so a listener that calls loadProductionList from this
    // event is ignored instead of starting a round of requests without end.
    dispatchEvent(E(E::RECEIVE_RECHARGE_ORDER_INFO));
    m_isLoadingPacks = false;
    // Whichever of packs and offer comes last sends the offer's event. If the bonus came first,
    // its own handler kept quiet and it is announced here; if it is still loading, onSpecialBonus
    // will do it. The event also goes out when no bonus was ever loaded, so a listener has to
    // check what getSpecialBonus returns.
    if (!m_isLoadingSpecialBonus) dispatchEvent(E(E::SPECIAL_BONUS_ORDER_INFO));
    if (!m_isLoadingDiscounts) dispatchEvent(E(E::BANKRUPT_PROMOTION_INFO));
}

HandlerRecharge::Packs HandlerRecharge::getRechargeOrderInfoByPcType(const std::string& type) const {
    Packs packs = m_packs;
    std::erase_if(packs, [&type](const Pack& pack) { return pack.type != type; });
    return packs;
}

int HandlerRecharge::getSelectedOrderIndex() const { return findSelected(m_packs); }

int HandlerRecharge::getSelectedOrderIndexByPcType(const std::string& type) const {
    // The position is that within the filtered list, not within m_packs. With a gem pack followed
    // by two coin packs, the last one selected, this gives 1 for coins, while
    // getSelectedOrderIndex gives 2.
    return findSelected(getRechargeOrderInfoByPcType(type));
}

// The pointers lead into m_promotions and hold only until the promotions are read again, so use
// them at once, as the two callers below do.
std::vector<const HandlerRecharge::PROMOTION_INFO_tag*> HandlerRecharge::getRunningPromotions(
    const std::string& productId) const {
    const int64_t now = TimeUtil::secondsSinceEpoch();
    const char* ownTarget = HandlerRole::getInstance()->isRechargePlayer() ? "1" : "2";
    std::vector<const PROMOTION_INFO_tag*> running;
    for (const auto& promotion : m_promotions) {
        if (promotion.target != "0" && promotion.target != ownTarget) continue;
        // The start belongs to the period and the end does not: from 100 to 200 a promotion runs
        // at 100 and at 199, but no longer at 200.
        if (now < promotion.start || now >= promotion.end) continue;
        if (promotion.productId == "0") running.push_back(&promotion);
        if (promotion.productId == productId) running.push_back(&promotion);
    }
    return running;
}

int64_t HandlerRecharge::getPromotionFreeCash(const std::string& productId) const {
    int64_t gems = 0;
    for (const auto* promotion : getRunningPromotions(productId)) addAmount(gems, promotion->gems);
    return gems;
}

int64_t HandlerRecharge::getPromotion2xBuffMinute(const std::string& productId) const {
    const auto* items = HandlerItem::getInstance();
    int64_t minutes = 0;
    for (const auto* promotion : getRunningPromotions(productId)) {
        // Adds up the minutes of the items given along. For "15:2,17:3", if item 15 is of the
        // minutes type with a parameter of 30 and item 17 is of another type, the result is 2 * 30
        // = 60.
        for (const std::string& pair : split(promotion->items, ",")) {
            const auto parts = split(pair, ":");
            if (parts.size() != 2) continue;
            const int itemId = toInt(parts[0]);
            const int count = toInt(parts[1]);
            // An id of zero or a count that isn't positive is dropped before the item's type is
            // looked up.
            if (itemId == 0 || count <= 0 || items->getItemType(itemId) != ItemConfig::IT_MINUTES) continue;
            addAmount(minutes, saturatedProduct(items->getItemParam(itemId), count));
        }
    }
    return minutes;
}

// ---- offers ----

void HandlerRecharge::loadSpecialBonus() {
    if (std::exchange(m_isLoadingSpecialBonus, true)) return;
    load(getOfferUrl("pointcard_promotion_config.php"), &HandlerRecharge::onSpecialBonus);
}

void HandlerRecharge::onSpecialBonus(LoadDataEvent& event) {
    // If the request brings nothing, the bonus from an earlier load stays in force.
    if (const JsonValue answer = readAnswer(event, "special bonus list"); !answer.isNothing()) {
        m_specialBonusProductId = answer["result"]["pc_id"].asString();
        m_specialBonusRate = readRate(answer["result"]["rate"]);
    }
    // Outside the condition, because a failed load must free the flag and send its event as well.
    m_isLoadingSpecialBonus = false;
    if (!m_isLoadingPacks) dispatchEvent(E(E::SPECIAL_BONUS_ORDER_INFO));
}

void HandlerRecharge::loadBankrupcyprotectpPromotion() {
    if (std::exchange(m_isLoadingDiscounts, true)) return;
    load(formatText("%s&orvid=%d", getOfferUrl("get_collapse_buy_config.php"), HandlerRole::getInstance()->getOrvId()),
         &HandlerRecharge::onBankruptPromotions);
}

void HandlerRecharge::onBankruptPromotions(LoadDataEvent& event) {
    const JsonValue answer = readAnswer(event, "bankrupt promotion list");
    if (answer["result"].isArray()) {
        // Old discounts are replaced only once a proper list is there. An empty list is proper
        // too: it removes them, and isBankruptRecharge becomes false.
        m_discounts.clear();
        for (const JsonValue& item : answer["result"].getItems()) {
            // The position in the server's list serves as the rank, so the order of the entries
            // must be kept; getBankruptPromotion uses the rank as index.
            m_discounts.push_back(
                {static_cast<uint32_t>(m_discounts.size()), item["pc_id"].asString(), readRate(item["rate"])});
        }
    } else if (!answer.isNothing()) {
        LogUtil::getInstance()->error("parse bankrupt promotion list failed, not a array");
    }
    m_isLoadingDiscounts = false;
    if (!m_isLoadingPacks) dispatchEvent(E(E::BANKRUPT_PROMOTION_INFO));
}

bool HandlerRecharge::getSpecialBonus(std::string& productId, int64_t& coins, float& price) const {
    return getOffer(m_specialBonusProductId, m_specialBonusRate, productId, coins, price);
}

// The first discount is for who has never bought anything.
bool HandlerRecharge::getBankruptPromotion(std::string& productId, int64_t& coins, float& price) const {
    const auto* star = HandlerStar::getInstance();
    // Entry 0 is for rank 1 without any star points. With points, rank 1 takes entry 1 and rank 3
    // entry 3, so the list needs one entry more than there are ranks; a rank beyond its end has no
    // offer.
    const int rank = star->getStarRank() == 1 && star->getStarExp() == 0 ? 0 : star->getStarRank();
    if (rank < 0 || rank >= std::ssize(m_discounts)) return false;
    return getOffer(m_discounts[rank].productId, m_discounts[rank].rate, productId, coins, price);
}

// Shared by both kinds of offer. It finds nothing unless the pack itself is loaded, which is why
// the events of the offers wait for the packs.
bool HandlerRecharge::getOffer(const std::string& packId, int64_t rate, std::string& productId, int64_t& coins,
                               float& price) const {
    const auto pack = std::ranges::find(m_packs, packId, &Pack::productId);
    if (pack == m_packs.end()) return false;
    const int64_t withBonus = scaleAmount(pack->points, PERCENT + pack->getBonusPercent(), PERCENT);
    const int64_t starPercent = HandlerStar::getInstance()->getBenefitPercent(StarDefine::BT_COINS_PACKAGES);
    productId = pack->productId;
    // Offer rate and star benefit are multiplied first and divided out together, so this step
    // rounds only once. 1,000 points with a 50 % bonus make 1,500; at a rate of 13,000 and a star
    // benefit of 120 that is 1,500 * 1,560,000 / 1,000,000 = 2,340. A rate of 0 counts as 10,000.
    coins = scaleAmount(withBonus, (rate > 0 ? rate : WHOLE_RATE) * starPercent, WHOLE_RATE * PERCENT);
    price = pack->price;
    return true;
}

// ---- the host's billing ----

bool HandlerRecharge::requestBilling(const std::string& productId) {
    // True means only that the request went to the host. How the purchase ended comes later,
    // through onBillingResponse.
    if (!ISystemUtil::getInstance()->isInAppPurchaseSupported()) {
        HandlerMise::getInstance()->openNativeWebRechargePage(MsgNativeWebRechage::PT_COINS);
        return false;
    }
    MsgBillingRequest request;
    request.productId = productId;
    ISystemUtil::getInstance()->sendLocalMessage(&request);
    return true;
}

void HandlerRecharge::onBillingResponse(const MsgBillingResponse& message) {
    // The names stand for the host's result codes by position, from 0 for BOUGHT to 7 for
    // CANCELLED, so an entry put in between would shift the meaning of those behind it.
    enum { BOUGHT, FAILED, UNAVAILABLE, EARLIER_DELIVERED, EARLIER_FAILED, SAME_DELIVERED, NOT_VERIFIED, CANCELLED };
    switch (message.resultType) {
        case BOUGHT:
            showBillingResult(
                locateGetTranslation("your purchase is success, please waiting for a minites to receive the benefits"),
                "Congratulation!");
            break;
        case FAILED:
        case UNAVAILABLE:
        case NOT_VERIFIED:
            showBillingResult(formatTranslated("purchase failed, error string=%s", message.text), "Purchase Error");
            break;
        case EARLIER_DELIVERED:
            showBillingResult(
                locateGetTranslation(
                    "A previous order has been delivered. The Coins or Gems will arrive soon. If you don't receive the "
                    "befefit, please check your Orv id, the purchase may be made from another account."),
                "Congratulation!");
            break;
        // An earlier purchase that failed and one that the player cancelled are only logged;
        // neither opens a box.
        case EARLIER_FAILED:
            LogUtil::getInstance()->error("A previous purchase has failed.");
            break;
        case SAME_DELIVERED:
            showBillingResult(locateGetTranslation(
                                  "A previous order of the same item was found and delivered. If you don't receive the "
                                  "befefit, please check your Orv id, the purchase may be made from another account."),
                              "Congratulation!");
            break;
        case CANCELLED:
            LogUtil::getInstance()->debug("User canceled purchase");
            break;
        default:
            break;
    }
    // Sent for each result, also for a code the switch doesn't know, so a listener that waits for
    // the end of a purchase hears of it in any case.
    E event(E::BILLING_RESPONSE);
    event.resultType = message.resultType;
    event.text = message.text;
    dispatchEvent(event);
}

// No flag guards this load, so each call sends a request.
void HandlerRecharge::getRestoreState() {
    load(LoaderMgr::getResourceUrl(RESTORE_CONTROLLER), &HandlerRecharge::onRestoreState);
}

void HandlerRecharge::onRestoreState(LoadDataEvent& event) {
    // The event is sent only if a state element was found. On a failed request, unreadable XML or
    // a missing element, listeners hear nothing and keep the state they had.
    if (!event.isSuccess()) return LogUtil::getInstance()->error("get restore state config failed");
    const engine::XmlDocument document(event.getData(), RESTORE_CONTROLLER);
    if (!document.getRoot()) return LogUtil::getInstance()->error("Parse restore state failed");
    const engine::XmlElement state = document.getRoot().getChild("state");
    if (!state) return;
    E update(E::UPDATE_RESTORE_STATE);
    update.restoreState = toInt(state.getText());
    dispatchEvent(update);
}
