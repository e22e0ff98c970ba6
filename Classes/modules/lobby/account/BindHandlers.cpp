/*
 * Binds a guest's account to an e-mail address or to a login on another platform, and reports the
 * outcome as a HandlerBindEvent. The e-mail way asks for address and password in a box and sends
 * them to the server. The platform way logs in first and collects the found account in m_target;
 * Facebook then reports at once, while the vendors ask the host to bind and wait for its answer.
 * The start methods only begin the work, and the outcome comes later through the event.
 */
#include "modules/lobby/account/BindHandlers.h"

#include <utility>

#include "messages/HostLoginMessages.h"
#include "modules/lobby/account/MsgBoxAccountInputBox.h"
#include "modules/lobby/login/AccountRequest.h"
#include "modules/lobby/login/HandlerPlatformLogin.h"
#include "modules/lobby/login/OtherPlatformLoginHandler.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "utils/Localization.h"

namespace {

// What all platform binds share. Each handler adds for itself whether the login is forced or also
// bound by the host.
constexpr uint32_t BIND_LOGIN_FLAGS =
    HandlerPlatformLogin::NO_LOADING | HandlerPlatformLogin::NOT_KEPT | HandlerPlatformLogin::HOST_CLEAR_CACHE;

int toBindResult(const AccountAnswer& answer) {
    switch (answer.state) {
        case AccountAnswer::REQUEST_FAILED:
            return HandlerBindEvent::REQUEST_FAILED;
        case AccountAnswer::UNREADABLE:
            return HandlerBindEvent::UNREADABLE;
        case AccountAnswer::REFUSED:
            return HandlerBindEvent::REFUSED;
        default:
            // An accepted answer still has two outcomes: a result of "0" means GO_ON, and other
            // text means BOUND.
            return answer.result["0"]["result"].asString() == "0" ? HandlerBindEvent::GO_ON : HandlerBindEvent::BOUND;
    }
}

}  // namespace

// --- An e-mail address

bool OrvBindHandler::startBind(LOGIN_PLATFORM /*platform*/, BIND_FROM from, bool /*mayReuse*/) {
    m_from = from;
    auto* box = MsgBoxAccountInputBox::getInstance();
    box->setupUi(MsgBoxAccountInputBox::MODE_SIGN_UP);
    box->show(this, &OrvBindHandler::onInputBox);
    return true;
}

void OrvBindHandler::onInputBox(MsgBoxEvent& event) {
    // Closing the box counts as cancelling too, and is reported so that the listener isn't left
    // waiting.
    if (event.getButtonType() != MsgBoxEvent::BUTTON_OK) {
        dispatchEvent(HandlerBindEvent(LOGIN_PLATFORM_ORV, HandlerBindEvent::CANCELLED));
        return;
    }
    HandlerMise::getInstance()->showLoading(true);
    const auto* box = MsgBoxAccountInputBox::getInstance();
    const auto* role = HandlerRole::getInstance();
    // The box gives one password, which fills both fields. The name is made from the account's
    // number, so 42 becomes "Orv 42" before translation.
    AccountRequest("/public/CreateORVAccountByKey")
        .add("access_key", role->getAccessToken())
        .add("m_name", formatTranslated("Orv %lld", role->getOrvId()))
        .add("m_pass", box->getPassword())
        .add("m_pass2", box->getPassword())
        .add("email", box->getEmail())
        .send(this, &OrvBindHandler::onAccountCreated);
}

void OrvBindHandler::onAccountCreated(LoadDataEvent& event) {
    const AccountAnswer answer(event);
    HandlerBindEvent result(LOGIN_PLATFORM_ORV, toBindResult(answer));
    // It is the account he has, so he keeps his name.
    result.name = HandlerRole::getInstance()->getName();
    result.picUrl = HandlerRole::getInstance()->getPicUrl();
    result.errorCode = answer.errorCode;
    result.errorText = answer.errorText;
    dispatchEvent(result);
}

// --- A login on a platform

bool LoginBindHandler::reset() {
    m_target = HandlerBindEvent();
    m_hostBind.end();
    return IBindHandler::reset();
}

bool LoginBindHandler::logIn(LOGIN_PLATFORM platform, BIND_FROM from, uint32_t loginFlags) {
    m_from = from;
    // Set before the login starts, so that an answer that came at once would find its target. A
    // wait left from an earlier bind is ended too.
    m_target = HandlerBindEvent(platform);
    m_hostBind.end();
    HandlerMise::getInstance()->showLoading(true);
    return HandlerPlatformLogin::getInstance()->startLogin(platform, this, &LoginBindHandler::onPlatformLogin,
                                                           loginFlags);
}

void LoginBindHandler::onPlatformLogin(HandlerPlatformLoginEvent& event) {
    // Logins on platforms that belong to another handler are ignored.
    if (!canHandler(event.platform)) return;
    switch (event.result) {
        case HandlerPlatformLoginEvent::SUCCESS:
            m_target.orvId = event.orvId;
            m_target.name = event.name;
            m_target.picUrl = event.picUrl;
            // The picture's address is logged only up to its question mark: "a.png?x=1" becomes
            // "a.png". Without one it is logged whole.
            LogUtil::getInstance()->info("to be bound: account %lld, %s, %s", static_cast<long long>(event.orvId),
                                         event.name.c_str(), event.picUrl.substr(0, event.picUrl.find('?')).c_str());
            return onLoggedIn();
        case HandlerPlatformLoginEvent::CANCELLED:
            return finish(HandlerBindEvent::CANCELLED);
        case HandlerPlatformLoginEvent::REQUEST_FAILED:
            return finish(HandlerBindEvent::REQUEST_FAILED);
        case HandlerPlatformLoginEvent::UNREADABLE:
            return finish(HandlerBindEvent::UNREADABLE);
        default:
            return finish(HandlerBindEvent::GO_ON);
    }
}

void LoginBindHandler::finish(int result) {
    // The target is emptied before the event goes out. A listener may start the next bind from
    // inside it, and that new target must not be wiped afterwards.
    HandlerBindEvent event = std::exchange(m_target, HandlerBindEvent());
    event.result = result;
    dispatchEvent(event);
}

bool FacebookBindHandler::startBind(LOGIN_PLATFORM platform, BIND_FROM from, bool mayReuse) {
    // A login that may be reused is not forced; otherwise the player has to log in anew.
    const uint32_t force = mayReuse ? 0U : HandlerPlatformLogin::FORCE;
    return logIn(platform, from, BIND_LOGIN_FLAGS | HandlerPlatformLogin::HOST_BIND | force);
}

bool VendorBindHandler::initialize() {
    subscribe(&VendorBindHandler::onVendorBindResponse);
    return true;
}

bool VendorBindHandler::canHandler(LOGIN_PLATFORM platform) { return OtherPlatformLoginHandler::isVendor(platform); }

bool VendorBindHandler::startBind(LOGIN_PLATFORM platform, BIND_FROM from, bool /*mayReuse*/) {
    // Vendor logins are forced whatever the caller allows.
    return logIn(platform, from, BIND_LOGIN_FLAGS | HandlerPlatformLogin::FORCE);
}

void VendorBindHandler::onVendorLoginResult() {
    // The wait begins before the message is sent, so that a quick answer is not taken for one that
    // nobody expects.
    m_hostBind.begin([this] { finish(HandlerBindEvent::REQUEST_FAILED); });
    MsgPlatformBindRequest request;
    request.platform = m_target.platform;
    // This is the account being played, not the one just found. Of m_target only the platform is
    // sent.
    request.accountId = HandlerRole::getInstance()->getOrvId();
    request.accessToken = HandlerRole::getInstance()->getAccessToken();
    ISystemUtil::getInstance()->sendLocalMessage(&request);
}

void VendorBindHandler::onVendorBindResponse(const MsgPlatformBindResponse& message) {
    enum { HOST_BOUND = 0, HOST_CANCELLED = 1 };
    // An answer that nobody waits for may be meant for the player before.
    if (message.platform != m_target.platform || !m_hostBind.end()) return;
    LogUtil::getInstance()->info("the host has bound account %lld on platform %d: %d",
                                 static_cast<long long>(m_target.orvId), message.platform, message.result);
    // 0 is reported as BOUND and 1 as CANCELLED. Every other number, such as 2, becomes GO_ON.
    finish(message.result == HOST_BOUND       ? HandlerBindEvent::BOUND
           : message.result == HOST_CANCELLED ? HandlerBindEvent::CANCELLED
                                              : HandlerBindEvent::GO_ON);
}
