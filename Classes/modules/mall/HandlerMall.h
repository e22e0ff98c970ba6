/*
 * Declares the handler that gets the shop's product list from the game server and buys items from
 * it for coins or gems. The list and the last purchase are kept here; PRODUCT_LIST_UPDATE and
 * PRODUCT_BUY_RET tell listeners such as the shop window to read them. List requests and purchases
 * share one state, so one that is still waiting for its answer blocks the next.
 */
#pragma once

#include <array>
#include <vector>

#include "modules/item/ItemConfig.h"
#include "modules/mall/ProductInfo.h"
#include "modules/mise/OpenRequest.h"
#include "net/IMsgHandler.h"

struct HandlerMallEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string PRODUCT_LIST_UPDATE = "PRODUCT_LIST_UPDATE";
    inline static const std::string PRODUCT_BUY_RET = "PRODUCT_BUY_RET";
};

// The boost shop: items that the game server sells for coins or gems.
class HandlerMall : public IMsgHandler {
  public:
    enum NET_STATE { NS_IDLE = 0, NS_LIST_REQUESTED = 1, NS_LIST_COMING = 2, NS_BUYING = 3 };
    enum BUY_RESULT { BR_BOUGHT = 0, BR_OFF_SALE = 1, BR_NOT_ENOUGH_COINS = 2, BR_NOT_ENOUGH_CASH = 3 };
    struct BUY_RECORD_tag {
        // Zero is also BR_BOUGHT, so a record that was never filled reads as a purchase of item 0.
        // Read it only after PRODUCT_BUY_RET.
        int result = 0;
        int itemId = 0;
        int itemCount = 0;
    };
    // The array's length is deduced from the entries, so a further type only has to be added here,
    // as long as it has the same C++ type as the others.
    static constexpr std::array ON_SALE_ITEM_TYPES = {ItemConfig::IT_MULTIPLIER_BOOST_12,
                                                      ItemConfig::IT_INSTANT_EFFECT,
                                                      ItemConfig::IT_BOOST_7,
                                                      ItemConfig::IT_BOOST_8,
                                                      ItemConfig::IT_BOOST_9,
                                                      ItemConfig::IT_MULTIPLIER_BOOST,
                                                      ItemConfig::IT_SHOP_ITEM};

    static HandlerMall* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // False, and nothing is sent, while an answer is outstanding.
    bool requestProductList();
    bool requestBuy(int productId);
    int getNetState() const;
    bool hasRequestedProductList() const { return m_hasRequestedList; }
    bool hasReceivedProductList() const { return m_hasReceivedList; }

    const ProductInfo* getProductInfo(int productId) const;  // null for an unknown one
    // This is the member itself, not a copy: a caller that keeps the reference sees the list
    // change when a new one arrives.
    const std::vector<ProductInfo>& getProductList() const { return m_products; }
    int getNumProducts() const { return static_cast<int>(m_products.size()); }
    void getAllProductIds(std::vector<int>& ids) const;  // appends
    void filterOnSaleProductIds(std::vector<int>& ids) const;
    void filterHotOrPromotionProductIds(std::vector<int>& ids) const;
    static bool isOnSaleItemType(int type);

    const BUY_RECORD_tag& getLastBuyRecord() const { return m_lastBuyRecord; }

  private:
    bool endLastRequest();  // false while it is open
    void onMsgMarketInfoRet(const MsgMarketInfoRet& message);
    void onMsgRequestBuyRet(const MsgRequestBuyRet& message);

    NET_STATE m_state = NS_IDLE;
    OpenRequest m_listRequest;
    int m_lateLists = 0;  // that were given up, and may still come
    bool m_hasRequestedList = false;
    bool m_hasReceivedList = false;
    std::vector<ProductInfo> m_products;
    BUY_RECORD_tag m_lastBuyRecord;
    int64_t m_coinsToPay = 0;  // for what is being bought
};
