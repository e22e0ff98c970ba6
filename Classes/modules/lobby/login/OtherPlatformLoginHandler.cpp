/*
 * Logs in through the host in two steps: askHost brings a signed key, and the service turns that
 * key into an account id. The platform and the key are kept as members, since the last callback
 * needs both and gets neither as an argument.
 */
#include "modules/lobby/login/OtherPlatformLoginHandler.h"

#include "messages/HostLoginMessages.h"

bool OtherPlatformLoginHandler::initialize() {
    subscribe(&OtherPlatformLoginHandler::onOtherPlatformLoginResponse);
    return true;
}

bool OtherPlatformLoginHandler::reset() {
    m_loginPlatform = LOGIN_PLATFORM_UNKNOWN;
    m_hostKey.clear();
    return IPlatformLoginHandler::reset();
}

bool OtherPlatformLoginHandler::isVendor(LOGIN_PLATFORM platform) {
    return platform == LOGIN_PLATFORM_GOOGLE || platform == LOGIN_PLATFORM_MSN || platform == LOGIN_PLATFORM_TWITTER ||
           platform == LOGIN_PLATFORM_YAHOO;
}

bool OtherPlatformLoginHandler::startLogin(LOGIN_PLATFORM platform, uint32_t loginFlags) {
    m_loginPlatform = platform;
    showLoading(true);
    return askHost(platform, loginFlags);
}

void OtherPlatformLoginHandler::onOtherPlatformLoginResponse(const MsgPlatformLoginResponse& message) {
    constexpr int CANCELLED = 1;
    // This must come first: the subscription stands from initialize on, so a message can arrive
    // that this login did not ask for.
    if (!takeHostAnswer(message)) return;
    // Result 0 is success, 1 is reported as CANCELLED, and another value, say 2, as REFUSED.
    if (message.result != 0) {
        return dispatchFailure(m_loginPlatform, message.result == CANCELLED ? HandlerPlatformLoginEvent::CANCELLED
                                                                            : HandlerPlatformLoginEvent::REFUSED);
    }
    m_hostKey = message.signedKey;
    AccountRequest("/public/get_orvid_by_key")
        .add("signed_key", m_hostKey)
        .send(this, &OtherPlatformLoginHandler::onAccountResult);
}

void OtherPlatformLoginHandler::onAccountResult(LoadDataEvent& event) {
    const AccountAnswer answer(event);
    if (parseJson(m_loginPlatform, answer)) {
        finishWithUserInfo(m_loginPlatform, answer.result["orvid"].asString(), m_hostKey);
    }
}
