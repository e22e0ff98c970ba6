#include "modules/lobby/login/HandlerPlatformLogin.h"

#include <utility>

#include "modules/game_setting/GameSettingMgr.h"
#include "modules/lobby/login/FacebookPlatformLoginHandler.h"
#include "modules/lobby/login/GuestPlatformLoginHandler.h"
#include "modules/lobby/login/OrvPlatformLoginHandler.h"
#include "modules/lobby/login/OtherPlatformLoginHandler.h"
#include "platform/LogUtil.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"
#include "utils/TimeUtil.h"

HandlerPlatformLogin::HandlerPlatformLogin() {
    m_handlers.push_back(std::make_unique<GuestPlatformLoginHandler>());
    m_handlers.push_back(std::make_unique<OrvPlatformLoginHandler>());
    m_handlers.push_back(std::make_unique<FacebookPlatformLoginHandler>());
    m_handlers.push_back(std::make_unique<OtherPlatformLoginHandler>());
}

HandlerPlatformLogin::~HandlerPlatformLogin() = default;

HandlerPlatformLogin* HandlerPlatformLogin::getInstance() { return onlyOne<HandlerPlatformLogin>(); }

bool HandlerPlatformLogin::initialize() {
    for (auto& handler : m_handlers) {
        handler->registerEvent(HandlerPlatformLoginEvent::PLATFORM_LOGIN_RESULT, this,
                               &HandlerPlatformLogin::onPlatformLoginResult);
        if (!handler->initialize()) return false;
    }
    return true;
}

bool HandlerPlatformLogin::reset() {
    LogUtil::getInstance()->debug("HandlerPlatformLogin::reset");
    m_callback = {};
    m_delivered = {};
    for (auto& handler : m_handlers) handler->reset();
    return true;
}

bool HandlerPlatformLogin::startLogin(LOGIN_PLATFORM platform, EventCallback callback, uint32_t loginFlags) {
    LogUtil::getInstance()->debug("HandlerPlatformLogin::startLogin platform=%d flags=%u", platform, loginFlags);
    if (!callback) LogUtil::getInstance()->error("nobody waits for the login on platform %d", platform);
    m_callback = std::move(callback);
    for (auto& handler : m_handlers) handler->giveUp();
    for (auto& handler : m_handlers) {
        if (!handler->canHandler(platform)) continue;
        handler->setLastLoginFlag(loginFlags);
        return handler->startLogin(platform, loginFlags);
    }
    return false;
}

// The caller of startLogin may still be busy with it, so it hears of the end in the next frame.
void HandlerPlatformLogin::onPlatformLoginResult(HandlerPlatformLoginEvent& event) {
    if (!m_callback) return;  // a host that answers twice
    m_delivered = std::exchange(m_callback, {});
    m_result = event;
    StringUtil::formatHeadePicUrl(m_result.picUrl, event.picUrl);
    UiSystem::getInstance()->scheduleUpdateOnce(0, this, &HandlerPlatformLogin::deliver);
}

void HandlerPlatformLogin::deliver(SystemEvent&) {
    const EventCallback callback = std::exchange(m_delivered, {});
    HandlerPlatformLoginEvent result = m_result;
    callback(result);
}

void HandlerPlatformLogin::keepLogin(LOGIN_PLATFORM platform, int64_t orvId, const std::string& accessToken,
                                     const std::string& name, const std::string& picUrl) {
    using S = GameSettingMgrEvent;
    auto* settings = GameSettingMgr::getInstance();
    settings->setInt(S::SETTING_LAST_LOGIN_PLATFORM, platform);
    settings->setInt64(S::SETTING_LAST_LOGIN_TIME, TimeUtil::secondsSinceEpoch());
    settings->setString(S::SETTING_LAST_ACCESS_TOKEN, accessToken);
    settings->setInt64(S::SETTING_LAST_LOGIN_ORV_ID, orvId);
    settings->setString(S::SETTING_LAST_LOGIN_NAME, name);
    settings->setString(S::SETTING_LAST_LOGIN_PIC_URL, picUrl);
}

void HandlerPlatformLogin::clearLoginSession() {
    using S = GameSettingMgrEvent;
    auto* settings = GameSettingMgr::getInstance();
    settings->setInt(S::SETTING_LAST_LOGIN_PLATFORM, LOGIN_PLATFORM_UNKNOWN);
    settings->setInt64(S::SETTING_LAST_LOGIN_TIME, 0);
    settings->setInt64(S::SETTING_LAST_LOGIN_ORV_ID, 0);
    for (const int text : {S::SETTING_LAST_ACCESS_TOKEN, S::SETTING_LAST_LOGIN_NAME, S::SETTING_LAST_LOGIN_PIC_URL,
                           S::SETTING_LAST_FACEBOOK_FRIENDS, S::SETTING_LAST_FB_LOGIN_BINDING_ORVID}) {
        settings->setString(text, "");
    }
}
