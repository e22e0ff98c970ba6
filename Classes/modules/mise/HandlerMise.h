#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "messages/GiftMessages.h"
#include "messages/MallMessages.h"
#include "messages/RankMessages.h"
#include "net/IMsgHandler.h"

class JsonValue;

class HandlerMiseEvent : public IEvent {
  public:
    inline static const std::string CHARGE_GIFT_INIT = "CHARGE_GIFT_INIT";
    inline static const std::string CHARGE_GIFT_ACK = "CHARGE_GIFT_ACK";
    inline static const std::string GET_ADS_INFO_SUCC = "GET_ADS_INFO_SUCC";
    inline static const std::string RESET_GAME = "RESET_GAME";
    inline static const std::string SPECIAL_BONUS_TIMER = "SPECIAL_BONUS_TIMER";  // with the remaining time
    inline static const std::string UPDATE_SPECIAL_BONUS_STATE = "UPDATE_SPECIAL_BONUS_STATE";
    inline static const std::string UPDATE_UNLOCK_INFO = "UPDATE_UNLOCK_INFO";

    explicit HandlerMiseEvent(const std::string& id, std::string text = "") : IEvent(id), text(std::move(text)) {}

    std::string text;
};

// What belongs to no module of its own: notices, the first purchase, unlocked features, advertisements, the host's
// pages, and what is logged for the makers.
class HandlerMise : public IMsgHandler {
  public:
    // The steps of a start.
    enum LOGIN_LOG_ID {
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
    bool getSpecialBonusState() const;

    void translatAdsConfig(const JsonValue& config);
    const ADS_CONFIG_tag* getValidAdsConfig() const;  // null when none is due
    void noticeAdsMsgBox();
    bool isShowedAdsMsgBox() const;
    void setAdsMsgBoxShowState(bool shown);
    void getOfferState();

    // The host's loading dialog and pages.
    void showLoading(bool show);
    void openNativeWebRechargePage(int32_t pageType);
    void openPayLiveSupportPage();
    void openForumPage();
    void openAppPageInStore();
    bool day2Retention();

    const std::vector<MsgChargeGiftInit::FIRST_RECHARGE_AWARD_INFO_Tag>& getFirstRechargeAward() const;
    bool getFirstRechargeGiftIconState() const;
    bool getFirstRechargeGiftReceiveState() const;
    bool isNeverRecharge() const;
    bool getUnlockStateFromType(int type) const;
    bool isFirstLogin() const;
    bool isFirstLoginPerDay() const;
    bool isNewPlayerFirstLogin() const;
    const MsgNotifyPushRewardInfo& getPushRewardInfo() const;
    bool isGusterFirtEnterTheme() const { return false; }
    void setGusterFirtEnterThemeState(bool state);

  private:
    std::string m_sessionId;
};
