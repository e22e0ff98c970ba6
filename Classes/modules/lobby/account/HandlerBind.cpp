#include "modules/lobby/account/HandlerBind.h"

#include <utility>

#include "messages/LoginMessages.h"
#include "modules/lobby/account/BindHandlers.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/lobby/login/HandlerPlatformLogin.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerFriends.h"
#include "modules/role/HandlerRole.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"

namespace {

// What the server's log knows of a binding.
enum BIND_STEP {
    STEP_STARTED = 1,
    STEP_PLATFORM_BOUND = 2,
    STEP_LEFT_TO_SERVER = 3,
    STEP_BOUND = 4,
    STEP_REFUSED = 5,
    STEP_CANCELLED = 6,
    STEP_FAILED = 7,
};

}  // namespace

HandlerBind::HandlerBind() {
    m_handlers.push_back(std::make_unique<OrvBindHandler>());
    m_handlers.push_back(std::make_unique<FacebookBindHandler>());
    m_handlers.push_back(std::make_unique<VendorBindHandler>());
}

HandlerBind* HandlerBind::getInstance() { return onlyOne<HandlerBind>(); }

bool HandlerBind::initialize() {
    subscribe(&HandlerBind::onServerBindResponse);
    for (auto& handler : m_handlers) {
        handler->registerEvent(HandlerBindEvent::PLATFORM_BIND_RESULT, this, &HandlerBind::onPlatformBindResponse);
        if (!handler->initialize()) return false;
    }
    return true;
}

bool HandlerBind::reset() {
    m_platform = LOGIN_PLATFORM_UNKNOWN;
    m_isServerAsked = false;
    m_from = IBindHandler::FROM_NONE;
    m_name.clear();
    m_picUrl.clear();
    for (auto& handler : m_handlers) handler->reset();
    return true;
}

bool HandlerBind::startBind(LOGIN_PLATFORM platform, IBindHandler::BIND_FROM from, bool mayReuse) {
    if (m_isServerAsked) return false;  // its answer doesn't say which platform it is about
    m_platform = platform;
    m_from = from;
    logStep(STEP_STARTED);
    for (auto& handler : m_handlers) {
        if (handler->canHandler(platform)) return handler->startBind(platform, from, mayReuse);
    }
    return false;
}

void HandlerBind::onPlatformBindResponse(HandlerBindEvent& event) {
    // It was begun before the game started over, or before the player picked another platform.
    if (m_platform == LOGIN_PLATFORM_UNKNOWN || event.platform != m_platform) return;
    m_name = event.name;
    m_picUrl = event.picUrl;
    LogUtil::getInstance()->info("bind target %lld, result %d", static_cast<long long>(event.orvId), event.result);
    if (event.result == HandlerBindEvent::BOUND || event.result == HandlerBindEvent::GO_ON) {
        logStep(event.result == HandlerBindEvent::BOUND ? STEP_PLATFORM_BOUND : STEP_LEFT_TO_SERVER);
        return requestServerBind(event.orvId, event.platform);
    }
    HandlerMise::getInstance()->showLoading(false);
    logStep(event.result == HandlerBindEvent::CANCELLED ? STEP_CANCELLED : STEP_FAILED);
    m_platform = LOGIN_PLATFORM_UNKNOWN;
    dispatchEvent(HandlerBindEvent(event));
}

void HandlerBind::requestServerBind(int64_t targetOrvId, LOGIN_PLATFORM platform) {
    MsgAccountBindRequest request;
    request.orvId = targetOrvId;
    request.platform = static_cast<int8_t>(platform);
    m_isServerAsked = IMsgMgr::getInstance()->sendMessage(&request);
    // No answer would take the host's indicator away.
    if (!m_isServerAsked) HandlerMise::getInstance()->showLoading(false);
}

void HandlerBind::onServerBindResponse(const MsgAccountBindResponse& message) {
    enum { BOUND = 0, FIRST_LINKED = 1, LAST_LINKED = 3 };
    HandlerMise::getInstance()->showLoading(false);
    if (!std::exchange(m_isServerAsked, false) || message.result < BOUND || message.result > LAST_LINKED) return;
    HandlerBindEvent event(m_platform, HandlerBindEvent::BOUND);
    event.name = m_name;
    event.picUrl = m_picUrl;
    if (message.result == BOUND) {
        LogUtil::getInstance()->info("bind success");
        logStep(STEP_BOUND);
        takeNewPlatform();
    } else {
        LogUtil::getInstance()->info("bind failed %d", message.result);
        logStep(STEP_REFUSED, MsgLog::FR_BIND_REFUSED_1 + message.result - FIRST_LINKED);
        event.result = HandlerBindEvent::LINKED_1 + message.result - FIRST_LINKED;
        event.linkedLevel = message.linkedValue1;
        event.linkedThemes = message.linkedValue2;
    }
    m_platform = LOGIN_PLATFORM_UNKNOWN;
    dispatchEvent(event);
}

void HandlerBind::takeNewPlatform() {
    auto* role = HandlerRole::getInstance();
    HandlerPlatformLogin::getInstance()->keepLogin(m_platform, role->getOrvId(), role->getAccessToken(),
                                                   role->getName(), role->getPicUrl());
    HandlerLogin::getInstance()->setLoginPlatform(m_platform);
    role->initRoleInfo(m_name, m_picUrl);
    HandlerFriends::getInstance()->requestPlatformFriendList(role->getLastLoginPlatform());
}

void HandlerBind::logStep(int step, int reason) const {
    HandlerMise::getInstance()->serverLog(MsgLog::BIND_ACCOUNT, step, reason, m_platform, m_from);
}
