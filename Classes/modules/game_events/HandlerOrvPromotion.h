#pragma once

#include "messages/HostMessages.h"
#include "net/IMsgHandler.h"
#include "utils/Json.h"

// An application that the account service's maker promotes.
class HandlerOrvPromotion : public IMsgHandler {
  public:
    // What the promotion service is told.
    inline static const std::string FETCH_PROMOTION = "fetch-promotion";
    inline static const std::string ORV_PROMOTION_CLOSE = "close";
    inline static const std::string ORV_PROMOTION_IGNORE = "ignore";

    struct ORV_PROMOTION_INFO_tag {
        std::string id;
        std::string title;
        std::string content;
        std::string img;
        std::string points;
        std::string pointName;
        std::string targetAppSign;
        std::string clickUrl;
        std::string urlScheme;
    };

    static HandlerOrvPromotion* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    static std::string getServiceUrl(int64_t orvId, const std::string& action);  // names the device by digests
    void translatPromotionInfo(const JsonValue& result);
    bool isOrvPromotion() const { return !m_info.clickUrl.empty(); }
    const ORV_PROMOTION_INFO_tag& getOrvPromotionInfo() const { return m_info; }
    const std::string& getPromotionAppId() const { return m_info.id; }

    void requestOrvTargetAppInfo();  // asks the host whether it is installed
    bool targetAppNotInstall() const { return !m_isInstalled; }
    void noticeShowPromotionMsgBox();

  private:
    void onGetTargetAppInfoResponse(const MsgGetTargetAppInfoResponse& message);

    ORV_PROMOTION_INFO_tag m_info;
    bool m_isInstalled = true;  // until the host says otherwise
};
