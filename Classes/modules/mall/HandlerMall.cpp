/*
 * Fetches the mall's products and sends purchases, one request at a time, with m_state naming the
 * answer that is awaited. A list comes in one or more parts and is announced once, after the last.
 * A list request that takes too long no longer blocks the next request; m_lateLists counts such
 * requests, so that parts arriving while no list is awaited can be skipped.
 */
#include "modules/mall/HandlerMall.h"

#include <algorithm>
#include <utility>

#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/item/HandlerItem.h"
#include "net/IMsgMgr.h"
#include "platform/IUiInterface.h"
#include "utils/OnlyOne.h"

HandlerMall* HandlerMall::getInstance() { return onlyOne<HandlerMall>(); }

bool HandlerMall::initialize() {
    subscribe(&HandlerMall::onMsgMarketInfoRet);
    subscribe(&HandlerMall::onMsgRequestBuyRet);
    return reset();
}

bool HandlerMall::reset() {
    m_state = NS_IDLE;
    m_hasRequestedList = m_hasReceivedList = false;
    m_products.clear();
    m_lastBuyRecord = {};
    m_coinsToPay = 0;
    m_lateLists = 0;
    return true;
}

// A late list request reads as idle to callers, though m_state still holds the old value.
// endLastRequest() relies on that difference.
int HandlerMall::getNetState() const { return m_listRequest.isLate() ? NS_IDLE : m_state; }

bool HandlerMall::endLastRequest() {
    if (getNetState() != NS_IDLE) return false;
    // Idle to callers but not in m_state means that a late list is being given up, so its answer
    // is still owed.
    if (m_state != NS_IDLE) ++m_lateLists;
    m_listRequest.end();
    return true;
}

bool HandlerMall::requestProductList() {
    if (!endLastRequest()) return false;
    IMsgMgr::getInstance()->sendMessage(MsgRequestMarketInfo());
    m_listRequest.begin();
    m_state = NS_LIST_REQUESTED;
    m_hasRequestedList = true;
    return true;
}

bool HandlerMall::requestBuy(int productId) {
    if (!endLastRequest()) return false;
    m_state = NS_BUYING;
    const ProductInfo* product = getProductInfo(productId);
    const bool isForCoins = product && product->getRecord().currency == ProductInfo::CURRENCY_COINS;
    // The price is remembered until the answer comes. It is 0 for another currency or an unknown
    // product.
    m_coinsToPay = isForCoins ? product->getPrice() : 0;
    MsgRequestBuy message;
    message.productId = productId;
    IMsgMgr::getInstance()->sendMessage(&message);
    return true;
}

// The pointer leads into m_products and must not be kept, as the next list clears them.
const ProductInfo* HandlerMall::getProductInfo(int productId) const {
    const auto found = std::ranges::find_if(
        m_products, [productId](const ProductInfo& product) { return product.getRecord().productId == productId; });
    return found == m_products.end() ? nullptr : &*found;
}

// Appends to the ids already there.
void HandlerMall::getAllProductIds(std::vector<int>& ids) const {
    for (const ProductInfo& product : m_products) ids.push_back(product.getRecord().productId);
}

// Ids without a known product are removed as well.
void HandlerMall::filterOnSaleProductIds(std::vector<int>& ids) const {
    std::erase_if(ids, [this](int id) {
        const ProductInfo* product = getProductInfo(id);
        return !product || !product->isOnSale();
    });
}

void HandlerMall::filterHotOrPromotionProductIds(std::vector<int>& ids) const {
    std::erase_if(ids, [this](int id) {
        const ProductInfo* product = getProductInfo(id);
        // An id stays only if its product is on promotion and also has a nonzero hotType.
        return !product || !product->isOnPromotion() || product->getRecord().hotType == 0;
    });
}

bool HandlerMall::isOnSaleItemType(int type) { return std::ranges::count(ON_SALE_ITEM_TYPES, type) > 0; }

void HandlerMall::onMsgMarketInfoRet(const MsgMarketInfoRet& message) {
    if (m_state != NS_LIST_REQUESTED && m_state != NS_LIST_COMING) {
        // If a list ran late and a purchase was then started, m_lateLists is 1: the parts of that
        // list are skipped, and the last one brings it back to 0. With none owed, the message is
        // an error.
        if (m_lateLists == 0) return ASSERT_ERROR();
        if (message.isLast == 1) --m_lateLists;
        return;
    }
    // Cleared at the first part and not at the request, so the old products can be used while
    // waiting. Later parts add to the list.
    if (m_state == NS_LIST_REQUESTED) m_products.clear();
    const ItemConfig& items = HandlerItem::getInstance()->getItemConfig();
    for (const auto& record : message.products) {
        if (isOnSaleItemType(items.getItemType(record.itemId)) && items.isSupportedItem(record.itemId)) {
            m_products.emplace_back(record);
        }
    }
    m_state = message.isLast == 1 ? NS_IDLE : NS_LIST_COMING;
    if (m_state != NS_IDLE) return;
    m_listRequest.end();
    m_hasReceivedList = true;
    dispatchEvent(HandlerMallEvent(HandlerMallEvent::PRODUCT_LIST_UPDATE));
}

void HandlerMall::onMsgRequestBuyRet(const MsgRequestBuyRet& message) {
    if (m_state != NS_BUYING) ASSERT_ERROR();
    // Idle again before the event goes out, so a listener can send the next request at once.
    m_state = NS_IDLE;
    m_lastBuyRecord = {message.result, message.itemId, message.boughtCount};
    const int64_t coins = std::exchange(m_coinsToPay, 0);
    // A product bought for 500 coins is credited as -500; a failed purchase changes nothing.
    if (message.result == BR_BOUGHT) HandlerFreeSpinControl::getInstance()->creditOtherCoins(-coins);
    dispatchEvent(HandlerMallEvent(HandlerMallEvent::PRODUCT_BUY_RET));
}
