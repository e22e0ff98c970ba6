/*
 * Logs in with an e-mail and a password typed into the shared input box. Control runs from
 * startLogin through onInputBox to onLoginResult, each waiting for the callback of the step
 * before; the orvid and access_key that the service answers with then go to finishWithUserInfo.
 */
#include "modules/lobby/login/OrvPlatformLoginHandler.h"

#include "modules/lobby/account/MsgBoxAccountInputBox.h"

bool OrvPlatformLoginHandler::startLogin(LOGIN_PLATFORM platform, uint32_t loginFlags) {
    // FORCE skips the kept login, since the && stops before loginWithCache is called.
    if (!(loginFlags & HandlerPlatformLogin::FORCE) && loginWithCache(platform, loginFlags)) return true;
    auto* box = MsgBoxAccountInputBox::getInstance();
    box->setupUi(MsgBoxAccountInputBox::MODE_SIGN_IN);
    box->show(this, &OrvPlatformLoginHandler::onInputBox);
    return true;
}

void OrvPlatformLoginHandler::onInputBox(MsgBoxEvent& event) {
    if (event.getButtonType() != MsgBoxEvent::BUTTON_OK) {
        return dispatchFailure(LOGIN_PLATFORM_ORV, HandlerPlatformLoginEvent::CANCELLED);
    }
    showLoading(true);
    const auto* box = MsgBoxAccountInputBox::getInstance();
    AccountRequest("/public/orv_login")
        .add("m_name", box->getEmail())
        .add("m_pass", box->getPassword())
        .add("keep_time", AccountRequest::KEEP_TIME)
        .send(this, &OrvPlatformLoginHandler::onLoginResult);
}

void OrvPlatformLoginHandler::onLoginResult(LoadDataEvent& event) {
    const AccountAnswer answer(event);
    // parseJson has already ended a refused login, so nothing more is reported here.
    if (!parseJson(LOGIN_PLATFORM_ORV, answer)) return;
    finishWithUserInfo(LOGIN_PLATFORM_ORV, answer.result["orvid"].asString(), answer.result["access_key"].asString());
}
