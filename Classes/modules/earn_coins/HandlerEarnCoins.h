#pragma once

#include <functional>
#include <map>
#include <vector>

#include "messages/EarnCoinsMessages.h"
#include "net/IMsgHandler.h"

class LoadDataEvent;

struct HandlerEarnCoinsEvent : IEvent {
    explicit HandlerEarnCoinsEvent(const std::string& id, int type = 0, int64_t entryId = 0, int64_t coins = 0)
        : IEvent(id), type(type), entryId(entryId), coins(coins) {}
    int type;
    int64_t entryId;  // of a task or a gift
    int64_t coins;

    inline static const std::string INIT_EARNCOINS_ORDER_INFO = "INIT_EARNCOINS_ORDER_INFO";
    inline static const std::string UPDATE_EARN_COINS_ORDER_INFO = "UPDATE_EARN_COINS_ORDER_INFO";
    inline static const std::string UPDATE_CAN_RECEIVE_NUM = "UPDATE_CAN_RECEIVE_NUM";
    inline static const std::string ADD_EARN_COINS_AWARD_COINS = "ADD_EARN_COINS_AWARD_COINS";
};

// The ways to earn coins: the server's offers, tasks and gifts in one list. Which are listed, in what order and with
// what words says "earncoin.xml" on the resource server.
class HandlerEarnCoins : public IMsgHandler {
  public:
    enum TYPE {
        TYPE_UPGRADE_ACCOUNT = 1,
        TYPE_BUY_AMOUNT = 2,
        TYPE_VISIT_PAGE = 3,
        TYPE_UNLOCK_THEME = 4,
        TYPE_RATE_GAME = 5,
        TYPE_BUY_COINS = 6,
        TYPE_VISIT_OTHER_PAGE = 17,
        TYPE_HOST_OFFERS = 18,
        TYPE_TASK = 19,
        TYPE_LUCKY_GIFT = 1000,
    };
    enum STATE : uint8_t { STATE_IN_PROGRESS = 0, STATE_OVER = 1, STATE_READY = 2 };
    static constexpr int8_t LUCKY_GIFT_KIND = 1;

    struct EARN_COINS_INFO_tag {
        int type = 0;
        int64_t id = 0;  // of a task or a gift
        int progress = 0;
        int param = 0;  // an amount or a theme
        int target = 0;
        int rewardItemId = 0;  // of a task
        int64_t coins = 0;
        uint8_t state = STATE_IN_PROGRESS;
    };
    struct EARN_COIN_TITLE_INFO_tag {
        std::string description;  // both with places for values
        std::string link;
    };
    using Entries = std::vector<EARN_COINS_INFO_tag>;

    static HandlerEarnCoins* getInstance();
    bool initialize() override;
    void terminate() override { reset(); }
    bool reset() override;

    const Entries& getEarnCoinsInfo() const { return m_entries; }
    const EARN_COINS_INFO_tag* getEarnCoinsInfoFromIdex(int index) const;  // null outside the list
    int getCanReceiveEarnCoinsNum() const;                                 // how many have coins to collect
    int getNotEndEarnCoinsNum() const;
    std::string getEarnCoinsOrderTitleFromType(int type) const { return findTitle(type).description; }
    std::string getEarnCoinsOrderLinkFromType(int type) const { return findTitle(type).link; }
    static bool isValidType(int type);

    void loadMissingOfferList();  // when it couldn't be fetched at the login
    void earncoinsStateReq(int type);
    void receiveEarnCoinReq(int type);
    void receiveTaskAwardReq(int taskId);
    void requestLucyGiftCoins(int8_t kind, int64_t id);

  private:
    using Change = std::function<void(EARN_COINS_INFO_tag&)>;

    void onEarnCoinOrderListInit(const MsgEarnCoinsInit& message);
    void onEarnCoinsNotify(const MsgEarnCoinsNotify& message);
    void onEarnCoinsStateAck(const MsgEarnCoinsStateAck& message);
    void onTaskInfoInit(const MsgTaskInfo& message);
    void onTaskInfoChanged(const MsgSycTaskData& message);
    void onGiveTaskRet(const MsgGiveTaskRet& message);
    void onGiftsInfoInit(const MsgCollectGiftsInit& message);
    void onCollectGiftReturn(const MsgCollectGiftsReturn& message);
    void onCollectGiftUpdate(const MsgCollectGiftsUpdate& message);
    void loadOfferList();
    void onOfferList(LoadDataEvent& event);

    void rebuild(const std::vector<int>& types);
    void change(int type, int64_t id, const Change& apply);
    void changeTask(int taskId, const Change& apply);
    void changeGift(const FreeGiftsDefine::GIFTS_INFO_Tag& gift);
    EARN_COIN_TITLE_INFO_tag findTitle(int type) const;
    void announceCounts();

    // They follow every change, so that the list can be made of them again.
    Entries m_offers;
    Entries m_tasks;  // with the number of items in place of the coins
    Entries m_gifts;
    std::map<int, EARN_COIN_TITLE_INFO_tag> m_titles;
    Entries m_entries;
};
