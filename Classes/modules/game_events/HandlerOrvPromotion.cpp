/*
 * Offers one promoted application, provided that the host doesn't report it as installed. The
 * promotion service's answer fills m_info; if it has a click address, the host is asked about the
 * application's signature, and its reply leads to the check that queues the box. The check can be
 * called at any time, since m_isInstalled starts as true and holds the box back until the host has
 * replied.
 */
#include "modules/game_events/HandlerOrvPromotion.h"

#include "modules/msg_box/NotificationMgr.h"
#include "modules/msg_box/promotions/MsgBoxOrvPromotion.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "utils/Localization.h"
#include "utils/Md5.h"
#include "utils/OnlyOne.h"

namespace {

constexpr int REQUEST_TYPE = 1;  // the studio's promotion asks with another one

}  // namespace

HandlerOrvPromotion* HandlerOrvPromotion::getInstance() { return onlyOne<HandlerOrvPromotion>(); }

bool HandlerOrvPromotion::initialize() { return subscribe(&HandlerOrvPromotion::onGetTargetAppInfoResponse); }

// The promotion and the host's last answer outlive a reset.
bool HandlerOrvPromotion::reset() { return true; }

std::string HandlerOrvPromotion::getServiceUrl(int64_t orvId, const std::string& action) {
    auto* system = ISystemUtil::getInstance();
    const Config& config = Config::get();
    // The arguments fill the address by position: game, account, the two device digests, then the
    // action. A change in the configured text must keep that order.
    return formatLoaded(config.GET_ORV_RECOMMEND_GAME_INFO, "%s%s%s%s%s", config.GAME_ID, std::to_string(orvId),
                        md5OfText(system->getAndroidId() + config.promotionSalt),
                        md5OfText(system->getLocalMacAddress() + config.promotionSalt), action);
}

void HandlerOrvPromotion::translatPromotionInfo(const JsonValue& result) {
    m_info.id = result["id"].asString();
    m_info.title = result["title"].asString();
    m_info.content = result["content"].asString();
    m_info.img = result["img"].asString();
    m_info.points = result["points"].asString();
    m_info.pointName = result["point_name"].asString();
    m_info.targetAppSign = result["target_app_sign"].asString();
    m_info.clickUrl = result["click_url"].asString();
    m_info.urlScheme = result["url_scheme"].asString();
    // A promotion without a click address ends here, as there would be nothing to open.
    if (isOrvPromotion()) requestOrvTargetAppInfo();
}

void HandlerOrvPromotion::requestOrvTargetAppInfo() {
    MsgGetTargetAppInfo request;
    request.appSign = m_info.targetAppSign;
    request.requestType = REQUEST_TYPE;
    ISystemUtil::getInstance()->sendLocalMessage(&request);
}

void HandlerOrvPromotion::onGetTargetAppInfoResponse(const MsgGetTargetAppInfoResponse& message) {
    // The studio's promotion gets its answers through the same message with request type 2;
    // without this test they would overwrite m_isInstalled.
    if (message.requestType != REQUEST_TYPE) return;
    m_isInstalled = message.installed != 0;
    noticeShowPromotionMsgBox();
}

void HandlerOrvPromotion::noticeShowPromotionMsgBox() {
    if (!isOrvPromotion() || MsgBoxOrvPromotion::getInstance()->isAlreadyShowed() || !targetAppNotInstall()) return;
    NotificationMgr::getInstance()->addOrvPromotion();
}
