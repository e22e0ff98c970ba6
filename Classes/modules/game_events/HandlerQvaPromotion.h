#pragma once

#include <vector>

#include "net/IMsgHandler.h"
#include "utils/Json.h"

struct HandlerQvaPromotionEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string GET_QVA_PROMOTION_INFO = "GET_QVA_PROMOTION_INFO";
    inline static const std::string UPDATE_QVA_PROMOTION_SERVER_INFO = "UPDATE_QVA_PROMOTION_SERVER_INFO";
};

// The studio's other games. They are known, and not promoted.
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

  private:
    bool m_isClosed = false;
    Promotions m_standby;  // until the server has told which of them are rewarded
    Promotions m_promotions;
};
