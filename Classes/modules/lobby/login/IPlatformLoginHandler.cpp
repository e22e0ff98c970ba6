#include "modules/lobby/login/IPlatformLoginHandler.h"

#include "messages/HostLoginMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/mise/HandlerMise.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "utils/StringUtil.h"
#include "utils/TimeUtil.h"

namespace {

using S = GameSettingMgrEvent;
using Event = HandlerPlatformLoginEvent;

constexpr int64_t SECONDS_KEPT = 30 * 86400;

}  // namespace

bool IPlatformLoginHandler::reset() {
    showLoading(false);
    m_lastLoginFlag = 0;
    m_hostLogin.end();
    m_orvId.clear();
    m_accessToken.clear();
    return true;
}

void IPlatformLoginHandler::giveUp() {
    m_hostLogin.end();
    LoaderMgr::getInstance()->removeLoadingHandler(this);
}

bool IPlatformLoginHandler::checkSessionValid(LOGIN_PLATFORM platform, uint32_t loginFlags) const {
    const auto* settings = GameSettingMgr::getInstance();
    if (loginFlags & HandlerPlatformLogin::FORCE) return false;
    if (settings->getInt(S::SETTING_LAST_LOGIN_PLATFORM) != platform) return false;
    const int64_t now = TimeUtil::secondsSinceEpoch();
    const int64_t lastLogin = settings->getInt64(S::SETTING_LAST_LOGIN_TIME);
    if (now - lastLogin > SECONDS_KEPT) {
        LogUtil::getInstance()->info("the kept login is too old: now %lld, last login %lld",
                                     static_cast<long long>(now), static_cast<long long>(lastLogin));
        return false;
    }
    if (settings->getString(S::SETTING_LAST_ACCESS_TOKEN).empty()) {
        LogUtil::getInstance()->info("#IPlatformLoginHandler::checkSessionValid  lastLoginAccessToken is empty!");
        return false;
    }
    return settings->getInt64(S::SETTING_LAST_LOGIN_ORV_ID) != 0;
}

void IPlatformLoginHandler::clearLoginSession() {
    HandlerPlatformLogin::getInstance()->clearLoginSession();
    GameSettingMgr::getInstance()->setBool(S::SETTING_FORCE_IGNORE_CACHE, true);
}

void IPlatformLoginHandler::showLoading(bool show) {
    if (!(m_lastLoginFlag & HandlerPlatformLogin::NO_LOADING)) HandlerMise::getInstance()->showLoading(show);
}

bool IPlatformLoginHandler::askHost(LOGIN_PLATFORM platform, uint32_t loginFlags) {
    m_askedPlatform = platform;
    m_hostLogin.begin([this] { dispatchFailure(m_askedPlatform, Event::REQUEST_FAILED); });
    MsgPlatformLoginRequest request;
    request.platform = platform;
    request.loginFlags = static_cast<int32_t>(loginFlags);
    return ISystemUtil::getInstance()->sendLocalMessage(&request);
}

bool IPlatformLoginHandler::takeHostAnswer(const MsgPlatformLoginResponse& message) {
    return message.platform == m_askedPlatform && m_hostLogin.end();
}

bool IPlatformLoginHandler::parseJson(LOGIN_PLATFORM platform, const AccountAnswer& answer, bool report) {
    if (answer.state == AccountAnswer::GOOD) return true;
    int result = Event::REQUEST_FAILED;
    if (answer.state == AccountAnswer::UNREADABLE) result = Event::UNREADABLE;
    if (answer.state == AccountAnswer::REFUSED) {
        result = Event::REFUSED;
        LogUtil::getInstance()->error("the account service refuses: %d %s", answer.errorCode, answer.errorText.c_str());
    }
    if (report) dispatchFailure(platform, result, answer.errorCode, answer.errorText);
    return false;
}

bool IPlatformLoginHandler::loginWithCache(LOGIN_PLATFORM platform, uint32_t loginFlags) {
    if (!checkSessionValid(platform, loginFlags)) {
        clearLoginSession();
        return false;
    }
    showLoading(false);
    const auto* settings = GameSettingMgr::getInstance();
    Event event;
    event.platform = platform;
    event.result = Event::SUCCESS;
    event.orvId = settings->getInt64(S::SETTING_LAST_LOGIN_ORV_ID);
    event.accessToken = settings->getString(S::SETTING_LAST_ACCESS_TOKEN);
    event.name = settings->getString(S::SETTING_LAST_LOGIN_NAME);
    event.picUrl = settings->getString(S::SETTING_LAST_LOGIN_PIC_URL);
    event.loginFlags = loginFlags;
    dispatchEvent(event);
    return true;
}

void IPlatformLoginHandler::finishWithUserInfo(LOGIN_PLATFORM platform, const std::string& orvId,
                                               const std::string& accessToken) {
    if (orvId.empty() || accessToken.empty()) return dispatchFailure(platform, Event::UNREADABLE);
    m_platform = platform;
    m_orvId = orvId;
    m_accessToken = accessToken;
    AccountRequest("/public/getUserInfoById")
        .add("m_id", orvId)
        .send(this, &IPlatformLoginHandler::onGetUserInfoResult);
}

void IPlatformLoginHandler::onGetUserInfoResult(LoadDataEvent& event) {
    const AccountAnswer answer(event);
    if (!parseJson(m_platform, answer)) return;
    const JsonValue user = answer.result["0"];
    dispatchLoginSuccessEvent(m_platform, m_orvId, m_accessToken, user["m_fullname"].asString(),
                              user["m_photo"].asString());
}

void IPlatformLoginHandler::dispatchLoginSuccessEvent(LOGIN_PLATFORM platform, const std::string& orvId,
                                                      const std::string& accessToken, const std::string& name,
                                                      const std::string& picUrl) {
    long long id = 0;
    StringUtil::str2int64(id, orvId);
    if (id <= 0 || accessToken.empty()) return dispatchFailure(platform, Event::UNREADABLE);
    showLoading(false);
    if (!(m_lastLoginFlag & HandlerPlatformLogin::NOT_KEPT)) {
        HandlerPlatformLogin::getInstance()->keepLogin(platform, id, accessToken, name, picUrl);
    }
    Event event;
    event.platform = platform;
    event.result = Event::SUCCESS;
    event.orvId = id;
    event.accessToken = accessToken;
    event.name = name;
    event.picUrl = picUrl;
    event.loginFlags = m_lastLoginFlag;
    dispatchEvent(event);
}

void IPlatformLoginHandler::dispatchFailure(LOGIN_PLATFORM platform, int result, int errorCode,
                                            const std::string& errorText) {
    showLoading(false);
    Event event;
    event.platform = platform;
    event.result = result;
    event.loginFlags = m_lastLoginFlag;
    event.errorCode = errorCode;
    event.errorText = errorText;
    dispatchEvent(event);
}
