#include "modules/game_events/HandlerQvaPromotion.h"

#include "utils/OnlyOne.h"

HandlerQvaPromotion* HandlerQvaPromotion::getInstance() { return onlyOne<HandlerQvaPromotion>(); }

bool HandlerQvaPromotion::initialize() { return true; }

bool HandlerQvaPromotion::reset() {
    m_isClosed = false;
    m_standby.clear();
    m_promotions.clear();
    return true;
}

void HandlerQvaPromotion::translatPromotionStandbyInfo(const JsonValue& config) {
    m_isClosed = config["status"].asInt() < 1;
    for (auto& item : config["appItems"].getItems()) {
        QVA_PROMOTION_INFO_tag app;
        app.id = static_cast<int>(item["id"].asInt());
        app.title = item["title"].asString();
        app.content = item["content"].asString();
        app.img = item["img"].asString();
        app.targetAppSign = item["target_app_sign"].asString();
        app.clickUrl = item["click_url"].asString();
        m_standby.push_back(app);
    }
}
