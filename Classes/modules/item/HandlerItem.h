/*
 * Declares the store of the player's items and the events by which views follow it. Views read
 * state through the getters and act through the request methods; the outcome comes later as an
 * event, never as the return value, which says at most that a request was sent. Bag, gifts and
 * boost state change in the private message handlers and in reset. The lobby has to call
 * onLoadOver before gift windows appear.
 */
#pragma once

#include <array>
#include <map>
#include <vector>

#include "messages/GiftMessages.h"
#include "messages/ItemMessages.h"
#include "modules/item/ItemConfig.h"
#include "modules/mise/OpenRequest.h"
#include "net/IMsgHandler.h"

// Carries a snapshot taken when the event is raised. Events that concern no single item leave the
// fields at their defaults, so item id 0 means none.
struct HandlerItemEvent : IEvent {
    explicit HandlerItemEvent(const std::string& id, int itemId = 0, std::string picId = "", int count = 0,
                              int change = 0)
        : IEvent(id), itemId(itemId), picId(std::move(picId)), count(count), change(change) {}
    int itemId;
    std::string picId;
    int count;  // held now
    // Signed: negative when items were taken. It is what the server asked for, so it can exceed
    // what the bag really lost.
    int change;

    inline static const std::string ITEM_CFG_INIT = "ITEM_CFG_INIT";
    // The string differs from the constant's name, as it does for USE_BOOST_SUCCESS, so listeners
    // should use the constants and not spell out the text.
    inline static const std::string BAG_INIT = "ITEM_INIT";
    inline static const std::string ADD_NEW_BOOST = "ADD_NEW_BOOST";
    inline static const std::string UPDATE_BOOST_COUNT = "UPDATE_BOOST_COUNT";
    inline static const std::string USE_SPIN_ASS_ITEM_SUCCESS = "USE_SPIN_ASS_ITEM_SUCCESS";
    inline static const std::string USE_SPIN_ASS_ITEM_FAIL = "USE_SPIN_ASS_ITEM_FAIL";
    inline static const std::string USE_INS_EFFECT_ITEM_SUCCESS = "USE_INS_EFFECT_ITEM_SUCCESS";
    inline static const std::string USE_INS_EFFECT_ITEM_FAIL = "USE_INS_EFFECT_ITEM_FAIL";
    inline static const std::string USE_BOOST_SUCCESS = "USE_BOOST";
    inline static const std::string CANCEL_BOOST = "CANCEL_BOOST";
    inline static const std::string CANCEL_BOOST_FAIL = "CANCEL_BOOST_FAIL";
    inline static const std::string DIALY_GIFT_INFO_INIT = "DIALY_GIFT_INFO_INIT";
    inline static const std::string DIALY_GIFT_CLAIM_SUCC = "DIALY_GIFT_CLAIM_SUCC";
    inline static const std::string DIALY_GIFT_CLAIM_FAIL = "DIALY_GIFT_CLAIM_FAIL";
    inline static const std::string RE_LOGIN_RESET_VIEW = "RE_LOGIN_RESET_VIEW";
};

// The player's items: the bag, the boost in use, the daily gift and the server's presents.
class HandlerItem : public IMsgHandler {
  public:
    struct _ST_GIFT_INFO {
        bool isCoins = false;
        int itemId = 0;  // of what is not coins, like the picture
        // The total sum for coins, already multiplied by the item's parameter; for other items the
        // number of pieces.
        int64_t amount = 0;
        std::string bigPicId;
    };
    struct _ST_DAILY_GIFT {
        uint8_t day = 0;
        std::vector<_ST_GIFT_INFO> gifts;
    };
    struct ITEM_STACK_tag {
        int itemId = 0;
        // The plain count from the server; describeGift multiplies it by the parameter where the
        // type calls for that.
        int amount = 0;
    };
    // What isBoostItem accepts. It is wider than ItemConfig::isSpinAssItemType, which leaves out
    // IT_INSTANT_EFFECT, so a new boost type may have to be added in both places.
    static constexpr std::array SUPPORTED_BOOST_TYPE = {ItemConfig::IT_MULTIPLIER_BOOST_12,
                                                        ItemConfig::IT_BOOST_7,
                                                        ItemConfig::IT_BOOST_8,
                                                        ItemConfig::IT_BOOST_9,
                                                        ItemConfig::IT_INSTANT_EFFECT,
                                                        ItemConfig::IT_MULTIPLIER_BOOST};

    static HandlerItem* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    void loadItemConfig();  // again when a download may have brought another file
    const ItemConfig& getItemConfig() const { return m_itemConfig; }
    // Tells of the server's message, not of the local file, and turns false again on reset.
    bool isItemConfigReceived() const { return m_isConfigReceived; }
    int getItemType(int itemId) const { return m_itemConfig.getItemType(itemId); }
    int64_t getItemParam(int itemId) const { return m_itemConfig.getItemParam(itemId); }
    const std::string& getItemPicID(int itemId) const { return m_itemConfig.getItemPicID(itemId); }

    // Counts lie between 0 and INT_MAX. An item that is used up can remain with a count of 0, so
    // its presence doesn't prove that the player holds any.
    const std::map<int, int>& getItemSet() const { return m_bag; }  // counts by item
    int getItemNum(int itemId) const;
    int getItemNumByType(int type) const;
    bool isBoostItem(int itemId) const;
    int getBoostItemID() const;

    int getSpinAssItemInUse() const { return m_spinAssItemInUse; }  // the boost that helps every spin; 0 for none
    // True after any accepted use, instant effects included, so it can be true while
    // getSpinAssItemInUse gives 0.
    bool hasBoostTakenEffect() const { return m_hasBoostTakenEffect; }
    // One at a time: false, and nothing is sent, while the answer to the last one is awaited.
    bool requestUseSpinAssItem(int itemId);
    // Refused as well, with false, when the config doesn't know the item as one of this kind.
    bool requestUseInstantEffectItem(int itemId);
    bool requestCancelItem();
    // These wait for no answer.
    void requestUseItem(int itemId);
    bool requestCancelItem(int itemId);

    int getDailyGiftClaimState() const { return m_dailyGiftClaimState; }  // 0: today's is still to be had
    int getReceDay() const { return m_dailyGiftDay; }                     // today's index; it may lie outside
    const std::vector<_ST_DAILY_GIFT>& getDailyGiftInfo() const { return m_dailyGifts; }
    void requestCollectDailyGift();

    void onLoadOver();  // the lobby is entered
    // Shows and empties the queue of system gifts, or does nothing until the server's item config
    // is there.
    void notifySysGifts();

  private:
    // Use answers don't go by an item id here, so this kind decides which event an answer raises
    // and which item it names.
    enum REQUEST { REQUEST_NONE, REQUEST_SPIN_ASS, REQUEST_INSTANT_EFFECT, REQUEST_CANCEL };

    void onBagDataInit(const MsgBagDataInit& message);
    void onBagDataUpdate(const MsgBagDataUpdate& message);
    void onItemUseAck(const MsgItemUseAck& message);
    void onBoostCancelAck(const MsgBoostCancelAck& message);
    void onDailyGiftInit(const MsgDailyGiftInitEx& message);
    void onItemConfig(const MsgItemConifg& message);
    void onGiftAck(const MsgGiftAck& message);
    void onItemSysGift(const MsgItemSysGift& message);

    bool requestUse(REQUEST request, int itemId);
    bool startRequest(REQUEST request);
    void endRequest();
    void showDailyGift();
    std::string describeGift(const ITEM_STACK_tag& gift) const;
    void raiseWithCount(const std::string& eventId, int itemId, int change);

    ItemConfig m_itemConfig;
    bool m_isConfigReceived = false;
    std::map<int, int> m_bag;

    REQUEST m_pendingRequest = REQUEST_NONE;
    // Opened and closed together with m_pendingRequest, in startRequest and endRequest; whether a
    // new request may start is asked of this one.
    OpenRequest m_request;
    // Keeps its value after the answer; it counts only while a use request is pending.
    int m_pendingItem = 0;
    int m_requestedItem = 0;  // of a request that waits for no answer
    int m_spinAssItemInUse = 0;
    bool m_hasBoostTakenEffect = false;

    // Set by onLoadOver and not cleared by reset, so after a new login gift messages are acted on
    // without waiting for the lobby.
    bool m_isLobbyLoaded = false;
    // True from the arrival of an unclaimed daily gift until its window is queued.
    bool m_isDailyGiftDeferred = false;
    int m_dailyGiftClaimState = 0;
    uint8_t m_dailyGiftDay = 0;
    std::vector<_ST_DAILY_GIFT> m_dailyGifts;
    std::vector<ITEM_STACK_tag> m_systemGifts;  // not told yet
};
