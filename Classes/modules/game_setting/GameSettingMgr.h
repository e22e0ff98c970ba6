/*
 * Declares the ids of the settings, the event that reports a change, the typed value and the
 * manager that holds the values. Callers name a setting by its id and use the getter or setter of
 * its type; the text key matters to the store alone. initialize comes before the first access, and
 * again after terminate.
 */
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "events/IEventDispatcher.h"

// One event name serves all settings; listeners tell them apart by the setting field.
class GameSettingMgrEvent : public IEvent {
  public:
    // The numbers live in memory only, as the store goes by text keys, so reordering them loses no
    // saved value. A new id also has to be registered in GameSettingMgr::initialize, with a key
    // and a type.
    enum GAME_SETTING {
        SETTING_MUSIC = 1,  // music and effects
        SETTING_SFX,
        SETTING_VIBRATE,
        SETTING_NOTIFY_DAILY_BONUS,
        SETTING_NOTIFY_FREE_CHIPS,
        SETTING_NOTIFY_EVENTS,
        SETTING_LAST_ADS_TIME,
        SETTING_NOTIFICATION,
        SETTING_SHOW_PVP_INTRODUCTION,
        SETTING_SHOW_PVP_BUFF_INTRODUCTION,
        SETTING_SHOW_PVP_POINTS_AND_TOKENS_DES,
        SETTING_SHOW_99_LINE_DES,
        SETTING_NOTIFY_USE_MORE_THAN_ONE_BOOST,
        SETTING_SHOW_METAGAME_INTRODUCTION,
        SETTING_SHOW_DAILY_PVP_INTRODUCTION,
        SETTING_SHOW_DAILY_PVP_NOTICE,
        SETTING_UPDATE_SERVER_INFO_CACHE,
        SETTING_LAST_LOGIN_PLATFORM,
        SETTING_LAST_LOGIN_TIME,
        SETTING_LAST_ACCESS_TOKEN,  // not readable in the settings file
        SETTING_LAST_LOGIN_ORV_ID,
        SETTING_LAST_LOGIN_NAME,
        SETTING_LAST_LOGIN_PIC_URL,
        SETTING_LAST_ORV_ACCOUNT,
        SETTING_LAST_FACEBOOK_FRIENDS,
        SETTING_LAST_FB_LOGIN_BINDING_ORVID,
        SETTING_READ_NEWS_IDS,
        SETTING_DAY2_RETENTION_SEND,
        SETTING_DAY2_RETENTION,
        SETTING_DEVICEID_GOOGLE_ADVERTISING_ID,
        SETTING_DEVICEID_ANDROID_ID,
        SETTING_DEVICEID_WIFI_MAC,
        SETTING_DEVICEID_NORMAL_ID,
        SETTING_FORCE_IGNORE_CACHE,
        SETTING_SHOW_TERMS_OF_SERVICES,
    };

    inline static const std::string GAME_SETTING_CHANGED = "GAME_SETTING_CHANGED";

    GameSettingMgrEvent(const std::string& id, int setting) : IEvent(id), setting(setting) {}

    int setting;  // GAME_SETTING
};

// A value that outlives the process. Asking it for another kind than its own is a programming error.
class SettingInfo {
  public:
    // Fixed by the constructor; it decides which getter and setter fit and how the value is
    // stored.
    enum DATA_TYPE { TYPE_BOOL, TYPE_INT, TYPE_STRING, TYPE_INT64 };

    SettingInfo() = default;
    SettingInfo(std::string key, DATA_TYPE type, int64_t value);
    SettingInfo(std::string key, DATA_TYPE type, std::string value);

    const std::string& getKey() const { return m_key; }
    DATA_TYPE getDataType() const { return m_type; }

    bool getBoolVal() const;
    int32_t getIntVal() const;
    const std::string& getStrVal() const;
    int64_t getInt64Val() const;
    void setBoolVal(bool value);
    void setIntVal(int32_t value);
    void setStrVal(const std::string& value);
    void setInt64Val(int64_t value);

  private:
    std::string m_key;
    DATA_TYPE m_type = TYPE_BOOL;
    // Holds a boolean as 0 or 1, and both kinds of integers; m_text serves strings alone.
    int64_t m_number = 0;
    std::string m_text;
};

// The player's preferences, what was already shown, the kept login, the last good server configuration. Every change
// is on disk and announced when the setter returns.
class GameSettingMgr : public IEventDispatcher {
  public:
    static GameSettingMgr* getInstance();

    bool initialize();
    // Reads the store again over the entries in memory; it doesn't go back to the defaults.
    bool reset() { return initialize(); }
    // Saved values stay in the store, but every id is unknown until initialize runs again.
    void terminate() { m_settings.clear(); }

    // GameSettingMgrEvent::GAME_SETTING
    bool getBool(int id) const;
    int32_t getInt(int id) const;
    std::string getString(int id) const;
    int64_t getInt64(int id) const;
    void setBool(int id, bool value);
    void setInt(int id, int32_t value);
    void setString(int id, const std::string& value);
    void setInt64(int id, int64_t value);

  private:
    GameSettingMgr();
    ~GameSettingMgr() override;
    const SettingInfo* find(int id) const;
    SettingInfo* find(int id);
    void announce(int id);

    // Entries of a std::map don't move when others are added, so a pointer from find holds until
    // terminate.
    std::map<int, SettingInfo> m_settings;
};
