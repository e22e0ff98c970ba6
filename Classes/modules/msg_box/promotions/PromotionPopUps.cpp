#include "modules/msg_box/promotions/PromotionPopUps.h"

#include "loader/HttpTransfer.h"
#include "loader/LoaderMgr.h"
#include "modules/game_events/HandlerNewPlayerPoster.h"
#include "modules/game_events/HandlerQvaPromotion.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "platform/LogUtil.h"
#include "utils/StringUtil.h"

void AdsMsgATL::setupBox() { HandlerMise::getInstance()->setAdsMsgBoxShowState(true); }

void EventPosterMsgATL::setupBox() {
    box().setupUi(m_info.imageName, m_info.linkAddress, m_info.action, m_info.siteUrl, m_info.appUrl, m_info.extra);
}

void NewPlayerPosterMsgATL::setupBox() {
    const auto& poster = HandlerNewPlayerPoster::getInstance()->getCurrentPoster();
    box().setupUi(poster.imgName, poster.imgUrl, poster.actionStatus, poster.awardValue);
}

void OrvPromotionMsgATL::setupBox() {
    box().setupUi(m_info.title, m_info.content, m_info.img, m_info.points, m_info.pointName, m_info.targetAppSign,
                  m_info.clickUrl);
}

// The promotion service hears that the player has turned it down, for now or for good.
void OrvPromotionMsgATL::onReported(uint32_t code) {
    if (code != MsgBoxEvent::BUTTON_CLOSE) return;
    const std::string& action = box().isNotShowNetxtTime() ? HandlerOrvPromotion::ORV_PROMOTION_IGNORE
                                                           : HandlerOrvPromotion::ORV_PROMOTION_CLOSE;
    const std::string url =
        HandlerOrvPromotion::getServiceUrl(HandlerRole::getInstance()->getOrvId(), action) +
        "&id=" + StringUtil::encodeUrlString(HandlerOrvPromotion::getInstance()->getPromotionAppId());
    LogUtil::getInstance()->debug("OrvPromotionMsgATL::onOrvPromotionMsgBoxClose url=%s", withoutQuery(url).c_str());
    LoaderMgr::getInstance()->loadData(url, url, LoadHandler());
}

void QvaPromotionMsgATL::setupBox() {
    LogUtil::getInstance()->debug("#QVA QvaPromotionMsgATL::onStart request target appInfo");
    HandlerQvaPromotion::getInstance()->requestQVATargetAppInfo();
}

void QvaPromotionMsgATL::onReported(uint32_t code) {
    if (code == MsgBoxEvent::BUTTON_CLOSE) HandlerQvaPromotion::getInstance()->openPushWindow();
}
