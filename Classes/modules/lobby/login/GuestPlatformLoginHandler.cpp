/*
 * Logs in a guest whose identity is made from the identifiers of the device. startLogin waits a
 * short while for the advertising id, then loginOper tries the kept login and otherwise asks the
 * account service. Both the timer and a login without delay end in loginOper, with the flags of
 * the latest start.
 */
#include "modules/lobby/login/GuestPlatformLoginHandler.h"

#include "modules/game_setting/GameSettingMgr.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "utils/Md5.h"
#include "utils/StringUtil.h"
#include "utils/TimeUtil.h"

bool GuestPlatformLoginHandler::reset() {
    stopWaiting();
    return IPlatformLoginHandler::reset();
}

// The host may learn the advertising id late. A guest who logs in without it is another one.
bool GuestPlatformLoginHandler::startLogin(LOGIN_PLATFORM, uint32_t loginFlags) {
    constexpr float WAIT_SECONDS = 1;
    m_waitLoginFlags = loginFlags;
    showLoading(true);
    if (!ISystemUtil::getInstance()->getGoogleAdvertisingId().empty()) {
        loginOper(loginFlags);
        return true;
    }
    m_waitCount = 0;
    // A second start during the wait uses the running timer again; only its count begins anew.
    if (!m_waitTimer) {
        m_waitTimer = TimerDispatcher::getInstance()->scheduleTimerFunction(
            this, &GuestPlatformLoginHandler::onWaitTimer, WAIT_SECONDS);
    }
    return true;
}

void GuestPlatformLoginHandler::onWaitTimer(const TimerDispatcher::TIMER_INFO*) {
    constexpr int LAST_WAIT = 3;
    auto* system = ISystemUtil::getInstance();
    system->updateJniValue();
    // Ticks one to three go on waiting while the id is empty. The fourth, about four seconds after
    // the start, logs in without it.
    if (++m_waitCount <= LAST_WAIT && system->getGoogleAdvertisingId().empty()) return;
    stopWaiting();
    loginOper(m_waitLoginFlags);
}

void GuestPlatformLoginHandler::stopWaiting() {
    // 0 means that no timer runs, so reset may call this at any time.
    if (m_waitTimer) TimerDispatcher::getInstance()->unScheduleTimerFunction(m_waitTimer);
    m_waitTimer = 0;
}

void GuestPlatformLoginHandler::loginOper(uint32_t loginFlags) {
    const bool ignoresKept = GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_FORCE_IGNORE_CACHE);
    if (!ignoresKept && loginWithCache(LOGIN_PLATFORM_GUEST, loginFlags)) return;

    const std::string guest = makeGuestId();
    // The digest below covers the same guest and time texts that are sent, so each is made once
    // and used twice.
    const std::string time = std::to_string(TimeUtil::secondsSinceEpoch());
    AccountRequest("/public/guest_user_login_orv")
        .add("m_guest", guest)
        .add("m_key", time)
        .add("m_data", md5OfText(guest + Config::get().PUBLIC_KEY + time))
        .add("keep_time", AccountRequest::KEEP_TIME)
        .send(this, &GuestPlatformLoginHandler::onGuestLoginResult);
}

std::string GuestPlatformLoginHandler::makeGuestId() {
    auto* system = ISystemUtil::getInstance();
    const std::string advertisingId = system->getGoogleAdvertisingId();
    const std::string deviceId = system->getDeviceId();
    const std::string macAddress = system->getLocalMacAddress();
    std::vector<std::string> parts;
    // Order and prefixes are part of the identity: any change here makes another guest of the same
    // device. With advertising id A1, device id D2 and MAC address M3 the result is
    // "adid=RHA1,RHD2,M3". The UUID stands in only when there is no advertising id.
    if (!advertisingId.empty()) {
        parts.push_back("adid=RH" + advertisingId);
    } else if (!system->getUUId().empty()) {
        parts.push_back("guid=" + system->getUUId());
    }
    if (!deviceId.empty()) parts.push_back("RH" + deviceId);
    if (!macAddress.empty()) parts.push_back(macAddress);
    return StringUtil::joinString(parts, ",");
}

void GuestPlatformLoginHandler::onGuestLoginResult(LoadDataEvent& event) {
    // Cleared before the answer is looked at, so a failed request uses the setting up as well.
    GameSettingMgr::getInstance()->setBool(GameSettingMgrEvent::SETTING_FORCE_IGNORE_CACHE, false);
    const AccountAnswer answer(event);
    if (!parseJson(LOGIN_PLATFORM_GUEST, answer)) return;
    const JsonValue account = answer.result["0"];
    finishWithUserInfo(LOGIN_PLATFORM_GUEST, account["orvid"].asString(), account["access_key"].asString());
}
