#pragma once

#include <optional>
#include <vector>

#include "messages/HostMessages.h"
#include "messages/PromotionMessages.h"
#include "modules/mise/OpenRequest.h"
#include "net/IMsgHandler.h"
#include "utils/Json.h"

class MsgBoxEvent;

struct HandlerQvaPromotionEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string GET_QVA_PROMOTION_INFO = "GET_QVA_PROMOTION_INFO";
    inline static const std::string UPDATE_QVA_PROMOTION_SERVER_INFO = "UPDATE_QVA_PROMOTION_SERVER_INFO";
};

// The studio's other games. The configuration lists them, the server knows which have paid their reward, and the host
// which are installed; for those that are and haven't, the reward is claimed.
class HandlerQvaPromotion : public IMsgHandler {
  public:
    struct QVA_PROMOTION_INFO_tag {
        int id = 0;
        std::string title;
        std::string content;
        std::string img;
        std::string targetAppSign;
        std::string clickUrl;
        bool isInstalled = false;
        bool isAwarded = false;
    };
    using Promotions = std::vector<QVA_PROMOTION_INFO_tag>;

    static HandlerQvaPromotion* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    void translatPromotionStandbyInfo(const JsonValue& config);
    bool isClosedAction() const { return m_isClosed; }
    const Promotions& getQvaPromotionInfo() const { return m_promotions; }  // those to be shown

    void requestQVATargetAppInfo();  // asks the host about one game after the other
    void openPushWindow();
    void noticeShowQvaPromotionMsgbox();
    void setQvaPromotinMsgboxUi();

  private:
    void onMsbQvaPushInfo(const MsgQvaPushInfo& message);
    void onGetTargetAppInfoResponse(const MsgGetTargetAppInfoResponse& message);
    void onReceivedQvaPushRewardInfo(const MsgQvaPushAwardInfo& message);
    void onReceivedGiveQvaPushAwardRet(const MsgGiveQvaPushRewardRet& message);
    void onUisystemResume();
    void onAwardMsgboxCallback(MsgBoxEvent& /*event*/) { requestGiveAward(); }

    void promotionDataComparison();
    void requestQVATargetAppInfoOper();
    void requestAppInfo(const std::string& appSign, int index);
    void requestGiveAward();

    bool m_isClosed = false;
    bool m_hasConfig = false;
    std::optional<bool> m_mayShowItself;
    std::optional<std::vector<uint8_t>> m_awardedIds;
    Promotions m_standby;  // until the server has told which of them are rewarded
    Promotions m_promotions;
    std::optional<size_t> m_queryIndex;  // while the host is being asked
    OpenRequest m_query;
    bool m_mustAskAgain = false;
    std::optional<int> m_claimedId;  // until the answer
    OpenRequest m_claim;
};
