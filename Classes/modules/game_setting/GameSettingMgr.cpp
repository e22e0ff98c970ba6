/*
 * Keeps typed settings in memory and mirrors them in the settings store. initialize registers the
 * ids with key, type and default, then load puts the stored values over the defaults. Getters read
 * memory alone; a setter compares, changes memory, writes the store and then announces the change.
 * initialize has to run before any access, because an id that isn't registered raises an
 * assertion.
 */
#include "modules/game_setting/GameSettingMgr.h"

#include <utility>

#include "engine/files/SettingsStore.h"
#include "platform/IUiInterface.h"
#include "utils/PlatformUtil.h"
#include "utils/StringUtil.h"

namespace {

using E = GameSettingMgrEvent;

int64_t toInt64(const std::string& text) {
    // The result is 0 if str2int64 writes nothing.
    long long value = 0;
    StringUtil::str2int64(value, text);
    return value;
}

// Whoever reads the settings' file could pass for the player with these.
bool isSecret(int id) {
    // Both load and setString ask this, so a value is read the same way it was written. The
    // setters of the other types don't ask, so an id listed here has to be a string setting.
    return id == E::SETTING_LAST_ACCESS_TOKEN || id == E::SETTING_DEVICEID_GOOGLE_ADVERTISING_ID ||
           id == E::SETTING_DEVICEID_ANDROID_ID || id == E::SETTING_DEVICEID_WIFI_MAC ||
           id == E::SETTING_DEVICEID_NORMAL_ID;
}

void load(int id, SettingInfo& setting) {
    auto& store = engine::SettingsStore::getInstance();
    const std::string& key = setting.getKey();
    if (isSecret(id)) store.protect(key);
    switch (setting.getDataType()) {
        case SettingInfo::TYPE_BOOL:
            // Each case passes the present value as the fallback. On the first load that is the
            // registered default: with no setting_music in the store, music stays on.
            return setting.setBoolVal(store.getBool(key, setting.getBoolVal()));
        case SettingInfo::TYPE_INT:
            return setting.setIntVal(store.getInt(key, setting.getIntVal()));
        case SettingInfo::TYPE_STRING:
            return setting.setStrVal(isSecret(id) ? store.getSecret(key, setting.getStrVal())
                                                  : store.getString(key, setting.getStrVal()));
        case SettingInfo::TYPE_INT64:
            // 64-bit numbers are kept as decimal text, so 5000000000 is stored as "5000000000".
            // setInt64 writes the same form, and the two have to change together.
            return setting.setInt64Val(toInt64(store.getString(key, std::to_string(setting.getInt64Val()))));
    }
}

}  // namespace

// Booleans and both kinds of integers share m_number; a string has to come through the other
// constructor.
SettingInfo::SettingInfo(std::string key, DATA_TYPE type, int64_t value)
    : m_key(std::move(key)), m_type(type), m_number(value) {
    if (type == TYPE_STRING) ASSERT_ERROR();
}

SettingInfo::SettingInfo(std::string key, DATA_TYPE type, std::string value)
    : m_key(std::move(key)), m_type(type), m_text(std::move(value)) {
    if (type != TYPE_STRING) ASSERT_ERROR();
}

bool SettingInfo::getBoolVal() const {
    if (m_type != TYPE_BOOL) ASSERT_ERROR();
    return m_number != 0;
}

int32_t SettingInfo::getIntVal() const {
    if (m_type != TYPE_INT) ASSERT_ERROR();
    // The cast loses nothing, since addInt and setIntVal put no more than 32 bits into an integer
    // setting.
    return static_cast<int32_t>(m_number);
}

// The reference shows later changes too, and lives as long as the setting.
// GameSettingMgr::getString hands out a copy instead.
const std::string& SettingInfo::getStrVal() const {
    if (m_type != TYPE_STRING) ASSERT_ERROR();
    return m_text;
}

int64_t SettingInfo::getInt64Val() const {
    if (m_type != TYPE_INT64) ASSERT_ERROR();
    return m_number;
}

void SettingInfo::setBoolVal(bool value) {
    if (m_type != TYPE_BOOL) ASSERT_ERROR();
    m_number = value;
}

void SettingInfo::setIntVal(int32_t value) {
    if (m_type != TYPE_INT) ASSERT_ERROR();
    m_number = value;
}

void SettingInfo::setStrVal(const std::string& value) {
    if (m_type != TYPE_STRING) ASSERT_ERROR();
    m_text = value;
}

void SettingInfo::setInt64Val(int64_t value) {
    if (m_type != TYPE_INT64) ASSERT_ERROR();
    m_number = value;
}

GameSettingMgr* GameSettingMgr::getInstance() {
    // Created at the first call and not deleted, so it can still be used while other static
    // objects are destroyed.
    static auto* instance = new GameSettingMgr;
    return instance;
}

GameSettingMgr::GameSettingMgr() = default;
GameSettingMgr::~GameSettingMgr() = default;

// A second time, what is in memory stands in for what the store doesn't have.
bool GameSettingMgr::initialize() {
    // try_emplace leaves an existing entry alone, so a second call keeps the value in memory.
    // After terminate the map is empty and the defaults apply again.
    const auto addBool = [this](int id, const char* key, bool value) {
        m_settings.try_emplace(id, key, SettingInfo::TYPE_BOOL, int64_t{value});
    };
    const auto addInt = [this](int id, const char* key, int32_t value) {
        m_settings.try_emplace(id, key, SettingInfo::TYPE_INT, int64_t{value});
    };
    const auto addInt64 = [this](int id, const char* key) {
        m_settings.try_emplace(id, key, SettingInfo::TYPE_INT64, int64_t{0});
    };
    const auto addString = [this](int id, const char* key) {
        m_settings.try_emplace(id, key, SettingInfo::TYPE_STRING, std::string());
    };
    // The text is the name under which the store keeps the value. Changing it, even in one letter,
    // cuts off what was saved and brings back the default; the id can change freely.
    addBool(E::SETTING_MUSIC, "setting_music", true);
    addBool(E::SETTING_SFX, "setting_sfx", true);
    addBool(E::SETTING_VIBRATE, "setting_vibrate", true);
    addBool(E::SETTING_NOTIFY_DAILY_BONUS, "setting_notify_daily_bonus", true);
    addBool(E::SETTING_NOTIFY_FREE_CHIPS, "setting_notify_free_chips", true);
    addBool(E::SETTING_NOTIFY_EVENTS, "setting_notify_events", true);
    addInt64(E::SETTING_LAST_ADS_TIME, "setting_last_ads_time");
    addBool(E::SETTING_NOTIFICATION, "setting_notification", true);
    addBool(E::SETTING_SHOW_PVP_INTRODUCTION, "setting_show_pvp_introduction", true);
    addBool(E::SETTING_SHOW_PVP_BUFF_INTRODUCTION, "setting_show_pvp_buff_introduction", true);
    addInt(E::SETTING_SHOW_PVP_POINTS_AND_TOKENS_DES, "setting_show_pvp_points_and_tokens_des", 0);
    addInt(E::SETTING_SHOW_99_LINE_DES, "setting_show_99_line_des", 0);
    addBool(E::SETTING_NOTIFY_USE_MORE_THAN_ONE_BOOST, "notify_use_more_than_one_boost", true);
    addBool(E::SETTING_SHOW_METAGAME_INTRODUCTION, "setting_show_metagame_introduction", true);
    addBool(E::SETTING_SHOW_DAILY_PVP_INTRODUCTION, "setting_show_daily_pvp_introduction", true);
    addBool(E::SETTING_SHOW_DAILY_PVP_NOTICE, "setting_show_daily_pvp_notice", true);
    addString(E::SETTING_UPDATE_SERVER_INFO_CACHE, "update_server_info_cache");
    // The platform is guest until another one is saved.
    addInt(E::SETTING_LAST_LOGIN_PLATFORM, "last_login_platform", LOGIN_PLATFORM_GUEST);
    addInt64(E::SETTING_LAST_LOGIN_TIME, "last_login_time");
    addString(E::SETTING_LAST_ACCESS_TOKEN, "last_access_token");
    addInt64(E::SETTING_LAST_LOGIN_ORV_ID, "last_login_orv_id");
    addString(E::SETTING_LAST_LOGIN_NAME, "last_login_name");
    addString(E::SETTING_LAST_LOGIN_PIC_URL, "last_login_pic_url");
    addString(E::SETTING_LAST_ORV_ACCOUNT, "last_orv_account");
    addString(E::SETTING_LAST_FACEBOOK_FRIENDS, "last_facebook_friends");
    addString(E::SETTING_LAST_FB_LOGIN_BINDING_ORVID, "last_fb_login_binding_orvid");
    addString(E::SETTING_READ_NEWS_IDS, "read_news_ids");
    addBool(E::SETTING_DAY2_RETENTION_SEND, "day2_retention_send", false);
    addInt64(E::SETTING_DAY2_RETENTION, "day2_retention");
    addString(E::SETTING_DEVICEID_GOOGLE_ADVERTISING_ID, "deviceid_google_advertising_id");
    addString(E::SETTING_DEVICEID_ANDROID_ID, "deviceid_android_id");
    addString(E::SETTING_DEVICEID_WIFI_MAC, "deviceid_wifi_mac");
    addString(E::SETTING_DEVICEID_NORMAL_ID, "deviceid_normal_id");
    addBool(E::SETTING_FORCE_IGNORE_CACHE, "force_ingore_cache", true);
    addBool(E::SETTING_SHOW_TERMS_OF_SERVICES, "show_terms_of_services", false);
    // load sets the values directly, without announce, so listeners hear nothing of initialize or
    // reset and have to read the settings themselves.
    for (auto& [id, setting] : m_settings) load(id, setting);
    return true;
}

// An unknown id raises the assertion and gives null. The getters turn null into false, 0 or an
// empty string, and the setters do nothing.
const SettingInfo* GameSettingMgr::find(int id) const {
    const auto setting = m_settings.find(id);
    if (setting != m_settings.end()) return &setting->second;
    ASSERT_ERROR();
    return nullptr;
}

// The const overload does the search. Casting the const away is allowed because this overload is
// called on a manager that isn't const.
SettingInfo* GameSettingMgr::find(int id) { return const_cast<SettingInfo*>(std::as_const(*this).find(id)); }

// The event carries the id, not the value; a listener reads the value with the getter of its type.
void GameSettingMgr::announce(int id) { dispatchEvent(GameSettingMgrEvent(E::GAME_SETTING_CHANGED, id)); }

bool GameSettingMgr::getBool(int id) const {
    const auto* setting = find(id);
    return setting && setting->getBoolVal();
}

int32_t GameSettingMgr::getInt(int id) const {
    const auto* setting = find(id);
    return setting ? setting->getIntVal() : 0;
}

std::string GameSettingMgr::getString(int id) const {
    const auto* setting = find(id);
    return setting ? setting->getStrVal() : "";
}

int64_t GameSettingMgr::getInt64(int id) const {
    const auto* setting = find(id);
    return setting ? setting->getInt64Val() : 0;
}

void GameSettingMgr::setBool(int id, bool value) {
    auto* setting = find(id);
    // An equal value ends here, without a write or an event, so a listener that sets the same
    // value again starts no loop. For a new value, memory and store come before announce, so that
    // a listener who asks gets the new one.
    if (!setting || setting->getBoolVal() == value) return;
    setting->setBoolVal(value);
    engine::SettingsStore::getInstance().setBool(setting->getKey(), value);
    announce(id);
}

void GameSettingMgr::setInt(int id, int32_t value) {
    auto* setting = find(id);
    if (!setting || setting->getIntVal() == value) return;
    setting->setIntVal(value);
    engine::SettingsStore::getInstance().setInt(setting->getKey(), value);
    announce(id);
}

void GameSettingMgr::setString(int id, const std::string& value) {
    auto* setting = find(id);
    if (!setting || setting->getStrVal() == value) return;
    setting->setStrVal(value);
    auto& store = engine::SettingsStore::getInstance();
    // The counterpart of the choice in load: what setSecret writes, getSecret reads back.
    if (isSecret(id)) {
        store.setSecret(setting->getKey(), value);
    } else {
        store.setString(setting->getKey(), value);
    }
    announce(id);
}

void GameSettingMgr::setInt64(int id, int64_t value) {
    auto* setting = find(id);
    if (!setting || setting->getInt64Val() == value) return;
    setting->setInt64Val(value);
    // Written as text because load reads it with getString and toInt64.
    engine::SettingsStore::getInstance().setString(setting->getKey(), std::to_string(value));
    announce(id);
}
