#include "modules/lobby/account/HandlerRegister.h"

#include "modules/lobby/account/MsgBoxAccountInputBox.h"
#include "modules/lobby/login/AccountRequest.h"
#include "modules/lobby/login/HandlerPlatformLogin.h"
#include "modules/mise/HandlerMise.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"

namespace {

using Result = HandlerPlatformLoginEvent::RESULT;

}  // namespace

HandlerRegister* HandlerRegister::getInstance() { return onlyOne<HandlerRegister>(); }

bool HandlerRegister::initialize() { return true; }

bool HandlerRegister::reset() {
    m_orvId.clear();
    m_accessToken.clear();
    clearAllEvents();
    return true;
}

bool HandlerRegister::showInputBox() {
    auto* box = MsgBoxAccountInputBox::getInstance();
    box->setupUi(MsgBoxAccountInputBox::MODE_SIGN_UP);
    box->show(this, &HandlerRegister::onInputBox);
    return true;
}

void HandlerRegister::onInputBox(MsgBoxEvent& event) {
    if (event.getButtonType() != MsgBoxEvent::BUTTON_OK) {
        HandlerRegisterEvent cancelled;
        cancelled.result = Result::CANCELLED;
        return finish(cancelled);
    }
    HandlerMise::getInstance()->showLoading(true);
    const auto* box = MsgBoxAccountInputBox::getInstance();
    AccountRequest("/public/orv_register")
        .add("m_pass", box->getPassword())
        .add("m_pass2", box->getPassword())
        .add("email", box->getEmail())
        .add("keep_time", AccountRequest::KEEP_TIME)
        .send(this, &HandlerRegister::onRegisterResult);
}

void HandlerRegister::onRegisterResult(LoadDataEvent& event) {
    AccountAnswer answer(event);
    m_orvId = answer.result["orvid"].asString();
    m_accessToken = answer.result["access_key"].asString();
    if (answer.state == AccountAnswer::GOOD && (answer.result["orvid"].asInt() <= 0 || m_accessToken.empty())) {
        answer.state = AccountAnswer::UNREADABLE;
    }
    if (failed(answer)) return;
    AccountRequest("/public/getUserInfoById").add("m_id", m_orvId).send(this, &HandlerRegister::onGetUserInfoResult);
}

void HandlerRegister::onGetUserInfoResult(LoadDataEvent& event) {
    const AccountAnswer answer(event);
    if (failed(answer)) return;
    HandlerRegisterEvent result;
    result.result = Result::SUCCESS;
    long long orvId = 0;
    StringUtil::str2int64(orvId, m_orvId);
    result.orvId = orvId;
    result.accessToken = m_accessToken;
    result.name = answer.result["0"]["m_fullname"].asString();
    result.picUrl = answer.result["0"]["m_photo"].asString();
    HandlerPlatformLogin::getInstance()->keepLogin(LOGIN_PLATFORM_ORV, result.orvId, result.accessToken, result.name,
                                                   result.picUrl);
    finish(result);
}

bool HandlerRegister::failed(const AccountAnswer& answer) {
    if (answer.state == AccountAnswer::GOOD) return false;
    HandlerRegisterEvent failure;
    failure.result = answer.state == AccountAnswer::REFUSED          ? Result::REFUSED
                     : answer.state == AccountAnswer::REQUEST_FAILED ? Result::REQUEST_FAILED
                                                                     : Result::UNREADABLE;
    failure.errorCode = answer.errorCode;
    failure.errorText = answer.errorText;
    finish(failure);
    return true;
}

void HandlerRegister::finish(HandlerRegisterEvent& event) {
    HandlerMise::getInstance()->showLoading(false);
    dispatchEvent(event);
    clearAllEvents();
}
