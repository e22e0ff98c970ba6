/*
 * Declares the handler that keeps state of the player's account which many screens ask for: how
 * far the first recharge gift has come, which features are unlocked, the offer that is on sale for
 * a while, the advertisements and a few login flags. Private methods take in server messages, box
 * answers and timer ticks. The inline getters only read members, so they answer at once with what
 * was stored last, or with the defaults below if nothing has come yet. HandlerMiseEvent is the
 * form in which changes are made known, told apart by string ids.
 */
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "messages/GiftMessages.h"
#include "messages/MallMessages.h"
#include "messages/RankMessages.h"
#include "net/IMsgHandler.h"
#include "utils/MyTimer.h"
#include "utils/TimerDispatcher.h"

// These types appear here by reference only, so naming them is enough. The gift, push reward and
// give-reward messages need their full headers, because members below hold them, or a type nested
// in them, by value.
class JsonValue;
class LoadDataEvent;
class MsgBoxEvent;
struct MsgAccountFreeze;
struct MsgInGameNavigate;
struct MsgLoginBaseInfo;
struct MsgNotEmailTool;
struct MsgNotice;
struct MsgNotifyFirstLogin;
struct MsgNotifyLoginDay;
struct MsgResetGame;
struct MsgUnlockInfo;

class HandlerMiseEvent : public IEvent {
  public:
    // Being inline, the ids can be defined in the header and are still one object each in the
    // whole program.
    inline static const std::string CHARGE_GIFT_INIT = "CHARGE_GIFT_INIT";
    inline static const std::string CHARGE_GIFT_ACK = "CHARGE_GIFT_ACK";
    inline static const std::string GET_ADS_INFO_SUCC = "GET_ADS_INFO_SUCC";
    inline static const std::string RESET_GAME = "RESET_GAME";
    inline static const std::string SPECIAL_BONUS_TIMER = "SPECIAL_BONUS_TIMER";  // with the remaining time
    inline static const std::string UPDATE_SPECIAL_BONUS_STATE = "UPDATE_SPECIAL_BONUS_STATE";
    inline static const std::string UPDATE_UNLOCK_INFO = "UPDATE_UNLOCK_INFO";

    // In the initializer the parameter hides the member of the same name, so the by-value argument
    // is moved into the member without a second copy.
    explicit HandlerMiseEvent(const std::string& id, std::string text = "") : IEvent(id), text(std::move(text)) {}

    std::string text;
};

// What belongs to no module of its own: notices, the first purchase, unlocked features, advertisements, the host's
// pages, and what is logged for the makers.
class HandlerMise : public IMsgHandler {
  public:
    // The steps of a start.
    enum LOGIN_LOG_ID {
        // Each stage of a start has its own range, such as 12xx for the patches and 13xx for the
        // platform login. Put a new step into a gap: renumbering would change the meaning of steps
        // that are already logged.
        LOG_LAUNCHED = 1000,
        LOG_CONFIG_REQUEST = 1100,
        LOG_CONFIG_RECEIVED = 1101,
        LOG_CONFIG_FAILED = 1102,
        LOG_MAINTENANCE = 1103,
        LOG_UPDATE_OFFERED = 1104,
        LOG_UPDATE_FORCED = 1105,
        LOG_POP_UP_REQUEST = 1110,
        LOG_POP_UP_RECEIVED = 1111,
        LOG_POP_UP_FAILED = 1112,
        LOG_PATCH_LIST_REQUEST = 1200,
        LOG_PATCH_LIST_RECEIVED = 1201,
        LOG_PATCH_LIST_FAILED = 1202,
        LOG_PACKAGES_STARTED = 1210,
        LOG_PACKAGES_RECEIVED = 1211,
        LOG_PACKAGE_FAILED = 1212,
        LOG_PLATFORM_LOGIN_STARTED = 1300,
        LOG_PLATFORM_LOGIN_SUCCEEDED = 1301,
        LOG_PLATFORM_LOGIN_FAILED = 1302,
        LOG_LOGIN_SERVER_STARTED = 1400,
        LOG_LOGIN_SERVER_CONNECTED = 1401,
        LOG_LOGIN_SERVER_FAILED = 1402,
        LOG_LOGIN_VALIDATED = 1420,
        LOG_GAME_SERVER_CONNECTED = 1421,
        LOG_GAME_SERVER_FAILED = 1422,
        LOG_THEME_LIST_RECEIVED = 1500,
    };
    struct ADS_CONFIG_tag {
        // The digits run from year down to second, which takes 64 bits. A later moment compares
        // greater, but a difference is no number of seconds: from 10:59:59 to 11:00:00 the value
        // grows by 4041.
        int64_t start = 0;  // as 20260131235959
        int64_t end = 0;
        std::string title;
        std::string bulletin;
        std::string siteUrl;
        std::string appUrl;
        int32_t userGroup = 0;
        int32_t action = 0;
        std::string extra;
    };

    // The offer that is on sale for a while.
    struct SPECIAL_BONUS_tag {
        std::string productId;  // empty while the store has not told it
        int64_t coins = 0;
        float price = 0;
    };

    static HandlerMise* getInstance();
    ~HandlerMise() override;
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    void platformLog(int step);
    void serverLog(int32_t eventType, int32_t value, int32_t failedReason, int32_t a = 0, int32_t b = 0);

    void requestReceiveFirstRechargeAward();
    void givePushReward(int8_t kind, int32_t id, int64_t amount);
    void requestGiveReward(int32_t id);
    void RequestSpecialBonus();
    bool getSpecialBonusState() const { return m_specialBonusState; }  // whether it is on sale
    // This refers to the handler's own member, so later changes show through it. Copy what has to
    // stay fixed, and expect an empty productId.
    const SPECIAL_BONUS_tag& getSpecialBonus() const { return m_specialBonus; }

    void translatAdsConfig(const JsonValue& config);
    const ADS_CONFIG_tag* getValidAdsConfig() const;  // null when none is due
    void noticeAdsMsgBox();
    bool isShowedAdsMsgBox() const { return m_adsShown; }
    void setAdsMsgBoxShowState(bool shown) { m_adsShown = shown; }
    void getOfferState();

    // The host's loading dialog and pages.
    void showLoading(bool show);
    void openNativeWebRechargePage(int32_t pageType);
    void openPayLiveSupportPage();
    void openForumPage();
    void openAppPageInStore();
    bool day2Retention();  // false once the host has been told that the player is back on the second day

    // Gives out the stored list itself, so iterators into it last only until m_gifts is changed.
    const std::vector<MsgChargeGiftInit::FIRST_RECHARGE_AWARD_INFO_Tag>& getFirstRechargeAward() const {
        return m_gifts;
    }
    // This getter and the next two read the same value. State 0 gives icon yes, receive no, never
    // recharged yes; state 1 gives yes, yes, no; state 2 gives no to all three. The icon therefore
    // shows before the first purchase too, not just while a gift waits.
    bool getFirstRechargeGiftIconState() const { return m_giftState != GIFT_CLAIMED; }
    bool getFirstRechargeGiftReceiveState() const { return m_giftState == GIFT_READY; }
    bool isNeverRecharge() const { return m_giftState == GIFT_NOTHING_BOUGHT; }
    // As a const method it can't insert into m_unlockStates, so asking about an unknown feature
    // leaves no entry behind.
    bool getUnlockStateFromType(int type) const;
    bool isFirstLogin() const { return m_isFirstLogin; }
    bool isFirstLoginPerDay() const { return m_isFirstLoginPerDay; }
    bool isNewPlayerFirstLogin() const { return m_isNewPlayerFirstLogin; }
    const MsgNotifyPushRewardInfo& getPushRewardInfo() const { return m_pushReward; }
    bool isGusterFirtEnterTheme() const { return false; }
    void setGusterFirtEnterThemeState(bool state) { m_guestFirstThemeState = state; }

  private:
    enum GIFT_STATE { GIFT_NOTHING_BOUGHT = 0, GIFT_READY = 1, GIFT_CLAIMED = 2 };

    void onAccountFreeze(const MsgAccountFreeze& message);
    // Has the signature that MsgBoxBase::show() takes for an owner's handler; the event tells
    // which button was pressed.
    void onAccountFreezeBox(MsgBoxEvent& event);
    void onChargeNotify(const MsgChargeNotify& message);
    void onChargeRead(MsgBoxEvent& event);
    void onSystemNotice(const MsgNotice& message);
    void onMsgChargeGiftInit(const MsgChargeGiftInit& message);
    void onMsgChargeGiftAck(const MsgChargeGiftAck& message);
    void onMsgUnlockInfo(const MsgUnlockInfo& message);
    void onMsgNotifyFirstLogin(const MsgNotifyFirstLogin& message);
    void onMsgLoginDay(const MsgNotifyLoginDay& message);
    void onMsgNotifyPushRewardInfo(const MsgNotifyPushRewardInfo& message);
    void onMsgChargePromotion(const MsgChargePromotion& message);
    void onMsgGiveReward(const MsgGiveReward& message);
    void onMsgLoginBaseInfo(const MsgLoginBaseInfo& message);
    void onMsgResetGame(const MsgResetGame& message);
    void onMsgIngameNavigate(const MsgInGameNavigate& message);
    void onMsgNotEmailTool(const MsgNotEmailTool& message);

    void onTimer(const TimerDispatcher::TIMER_INFO* info);
    void onSpecialBonusOrderInfo(IEvent& event);
    void onStarExpUpdate();
    void reckonSpecialBonus();
    void onGetOfferStateRet(LoadDataEvent& event);
    void stopSpecialBonusTimer();
    std::string getSpecialBonusTimeLeft();
    void showSpecialBonus();
    void raise(const std::string& eventId, const std::string& text = "");

    std::string m_sessionId;    // of this run, in the platform's log
    int64_t m_unreadCoins = 0;  // credited, and still to be read of
    int64_t m_unreadGems = 0;
    // Starts as if nothing had been bought, so until the state is set the icon shows and no gift
    // can be received.
    int m_giftState = GIFT_NOTHING_BOUGHT;
    std::vector<MsgChargeGiftInit::FIRST_RECHARGE_AWARD_INFO_Tag> m_gifts;
    std::map<int, bool> m_unlockStates;  // by feature
    SPECIAL_BONUS_tag m_specialBonus;
    // Kept apart from the contents in m_specialBonus. A true value here doesn't promise that the
    // store has already told the productId.
    bool m_specialBonusState = false;
    MyTimer m_specialBonusCountdown;
    // Starts at 0, which HostRequest also uses for having no timer.
    int m_specialBonusTimer = 0;
    bool m_isFirstLogin = false;
    bool m_adsShown = false;
    bool m_isFirstLoginPerDay = false;
    bool m_isNewPlayerFirstLogin = false;
    bool m_guestFirstThemeState = true;
    // Has the message's own type, so it can be kept whole after the handler has returned.
    MsgNotifyPushRewardInfo m_pushReward;
    MsgGiveReward m_tournamentReward;
    std::vector<ADS_CONFIG_tag> m_ads;
};
