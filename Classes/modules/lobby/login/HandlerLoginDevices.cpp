// The device's identifiers lead back to the account that was used on it. The player isn't told of any of this.
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/lobby/login/AccountRequest.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "utils/Md5.h"
#include "utils/TimeUtil.h"

void HandlerLogin::bingToOrvByDeviceId(LOGIN_PLATFORM platform) {
    // An answer for the account before this one says nothing about it.
    LoaderMgr::getInstance()->removeLoadingHandler(this);
    m_deviceBinds.clear();
    if (platform == LOGIN_PLATFORM_GUEST) return;
    const auto addIfNew = [this](int setting, const std::string& deviceId) {
        if (GameSettingMgr::getInstance()->getString(setting) != deviceId) m_deviceBinds[setting] = {deviceId};
    };
    using S = GameSettingMgrEvent;
    auto* system = ISystemUtil::getInstance();
    const std::string advertisingId = system->getGoogleAdvertisingId();
    const std::string androidId = system->getAndroidId();
    if (!advertisingId.empty()) addIfNew(S::SETTING_DEVICEID_GOOGLE_ADVERTISING_ID, "RH" + advertisingId);
    if (!androidId.empty()) addIfNew(S::SETTING_DEVICEID_ANDROID_ID, "RH" + androidId);
    addIfNew(S::SETTING_DEVICEID_WIFI_MAC, system->getLocalMacAddress());
    addIfNew(S::SETTING_DEVICEID_NORMAL_ID, system->getDeviceId());
    startBindToOrvByDeviceId();
}

void HandlerLogin::startBindToOrvByDeviceId() {
    for (auto& [setting, device] : m_deviceBinds) {
        if (!device.isPending) continue;
        device.isPending = false;
        m_bindingSetting = setting;
        const std::string time = std::to_string(TimeUtil::secondsSinceEpoch());
        AccountRequest("/public/BindToOrvByKey/")
            .add("signed_key", m_accessToken)
            .add("b_key", device.deviceId)
            .add("s_type", "guest")
            .add("m_key", time)
            .add("m_data",
                 md5OfText(m_accessToken + device.deviceId + Config::get().BIND_ORV_PUBILC_KEY + time + "guest"))
            .send(this, &HandlerLogin::onBindOrvByDeviceIdResult);
        return;
    }
}

// An identifier that isn't bound is tried again at the next login.
void HandlerLogin::onBindOrvByDeviceIdResult(LoadDataEvent& event) {
    const AccountAnswer answer(event);
    const bool isBound = answer.state == AccountAnswer::GOOD && answer.result["0"]["return"].asString() == "1";
    if (isBound) {
        LogUtil::getInstance()->info("the device is bound to the account, setting %d", m_bindingSetting);
        GameSettingMgr::getInstance()->setString(m_bindingSetting, m_deviceBinds[m_bindingSetting].deviceId);
    } else {
        LogUtil::getInstance()->error("the device isn't bound to the account, setting %d: %d %s", m_bindingSetting,
                                      answer.errorCode, answer.errorText.c_str());
    }
    startBindToOrvByDeviceId();
}
