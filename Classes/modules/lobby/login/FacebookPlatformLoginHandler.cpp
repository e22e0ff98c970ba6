/*
 * Logs a player in through Facebook, either with the session kept in the settings or by asking the
 * host and then the account service. The host's answer fills the name, picture and platform keys,
 * which requestAccount sends and onAccountResult joins with the account found. A failing account
 * answer is retried a limited number of times.
 */
#include "modules/lobby/login/FacebookPlatformLoginHandler.h"

#include "messages/HostLoginMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "platform/LogUtil.h"

using S = GameSettingMgrEvent;

bool FacebookPlatformLoginHandler::initialize() {
    subscribe(&FacebookPlatformLoginHandler::onFacebookLoginResponse);
    return true;
}

bool FacebookPlatformLoginHandler::reset() {
    m_name.clear();
    m_picUrl.clear();
    m_platformUserId.clear();
    m_platformKey.clear();
    // m_hasHostFailed isn't cleared, so a host failure still counts at the login after a reset.
    m_retryCount = 0;
    return IPlatformLoginHandler::reset();
}

bool FacebookPlatformLoginHandler::startLogin(LOGIN_PLATFORM platform, uint32_t loginFlags) {
    auto* settings = GameSettingMgr::getInstance();
    const std::string orvId = std::to_string(settings->getInt64(S::SETTING_LAST_LOGIN_ORV_ID));
    const std::string accessToken = settings->getString(S::SETTING_LAST_ACCESS_TOKEN);
    const std::string name = settings->getString(S::SETTING_LAST_LOGIN_NAME);
    const std::string picUrl = settings->getString(S::SETTING_LAST_LOGIN_PIC_URL);
    // The kept session counts only if the last account logged in is the one last bound through
    // Facebook, and name, picture and friends are all there.
    const bool isKept = settings->getString(S::SETTING_LAST_FB_LOGIN_BINDING_ORVID) == orvId && !name.empty() &&
                        !picUrl.empty() && !settings->getString(S::SETTING_LAST_FACEBOOK_FRIENDS).empty();
    if (loginFlags != HandlerPlatformLogin::FORCE && isKept && !accessToken.empty()) {
        dispatchLoginSuccessEvent(platform, orvId, accessToken, name, picUrl);
        return true;
    }
    // An empty friend list closes the kept way above, so until friends are stored again each login
    // goes to the host.
    settings->setString(S::SETTING_LAST_FACEBOOK_FRIENDS, "");
    showLoading(true);
    if (!m_hasHostFailed) return askHost(platform, loginFlags);
    LogUtil::getInstance()->info("LOGIN_LOG:FacebookPlatformLoginHandler::startLogin force clear cache");
    return askHost(platform, HandlerPlatformLogin::FORCE | HandlerPlatformLogin::HOST_CLEAR_CACHE);
}

void FacebookPlatformLoginHandler::onFacebookLoginResponse(const MsgPlatformLoginResponse& message) {
    constexpr int CANCELLED = 1;
    if (!takeHostAnswer(message)) return;
    // Cancelling counts as a failure too, so the next login that asks the host makes it clear its
    // cache.
    m_hasHostFailed = message.result != 0;
    if (m_hasHostFailed) {
        return dispatchFailure(LOGIN_PLATFORM_FACEBOOK, message.result == CANCELLED
                                                            ? HandlerPlatformLoginEvent::CANCELLED
                                                            : HandlerPlatformLoginEvent::REFUSED);
    }
    m_name = message.userName;
    m_picUrl = message.pictureUrl;
    m_platformUserId = message.platformUserId;
    m_platformKey = message.platformKey;
    m_retryCount = 0;
    requestAccount();
}

void FacebookPlatformLoginHandler::requestAccount() {
    AccountRequest("/public/3rd_guest_login_orv_by_key")
        .add("platform_id", m_platformUserId)
        .add("platform_key", m_platformKey)
        .add("s_type", "Facebook")
        .add("keep_time", AccountRequest::KEEP_TIME)
        .send(this, &FacebookPlatformLoginHandler::onAccountResult);
}

// The service may not know the key at once.
void FacebookPlatformLoginHandler::onAccountResult(LoadDataEvent& event) {
    constexpr int SILENT_RETRIES = 5;
    // Counts from 0, so five failures are each followed by a new request and the sixth answer is
    // the last: six requests at most.
    const bool isLastTry = m_retryCount >= SILENT_RETRIES;
    const AccountAnswer answer(event);
    if (!parseJson(LOGIN_PLATFORM_FACEBOOK, answer, isLastTry)) {
        if (isLastTry) return;
        ++m_retryCount;
        return requestAccount();
    }
    const std::string orvId = answer.result["orvid"].asString();
    // startLogin compares this id with SETTING_LAST_LOGIN_ORV_ID, which HandlerLogin stores once
    // it is connected to the login server. Only when both agree can the session be used again.
    GameSettingMgr::getInstance()->setString(S::SETTING_LAST_FB_LOGIN_BINDING_ORVID, orvId);
    dispatchLoginSuccessEvent(LOGIN_PLATFORM_FACEBOOK, orvId, answer.result["access_key"].asString(), m_name, m_picUrl);
}
