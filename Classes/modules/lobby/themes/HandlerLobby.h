/*
 * Keeps the themes of the lobby: the list itself, the player's visits, extra data, gem prices and
 * features, each in a member of its own. The private handlers take the messages and events that
 * concern themes, and the public getters hand out what is stored. Panels don't get data pushed to
 * them. They register for a HandlerLobbyEvent on the single instance and then ask the getters, so
 * the stored data has to be up to date before an event goes out.
 */
#pragma once

#include <map>
#include <vector>

#include "messages/ThemeMessages.h"
#include "net/IMsgHandler.h"

// An id of 0 means that the event is about no single theme. PanelThemeMenu refreshes cards only
// for an id above 0, so an event meant for one theme must carry its id.
struct HandlerLobbyEvent : IEvent {
    explicit HandlerLobbyEvent(const std::string& id, int themeId = 0, int value = 0)
        : IEvent(id), themeId(themeId), value(value) {}
    int themeId;
    int value;

    // THEME_LIST_UPDATE makes PanelThemeMenu lay out its whole grid again. The next three redraw
    // only the cards of the theme named in the event, which is much less work when a single theme
    // changes.
    inline static const std::string THEME_LIST_UPDATE = "THEME_LIST_UPDATE";
    inline static const std::string UPDATE_THEME_ENTER_INFO = "UPDATE_THEME_ENTER_INFO";
    inline static const std::string UPDATE_THEME_UNLOCK_STATE = "UPDATE_THEME_UNLOCK_STATE";
    inline static const std::string UPDATE_SPECIFIC_THEME_INFO = "UPDATE_SPECIFIC_THEME_INFO";
    inline static const std::string UPDATE_CASH_UNLOCK_THEME_INFO = "UPDATE_CASH_UNLOCK_THEME_INFO";
    inline static const std::string THEME_CASH_UNLOCK_RET = "THEME_CASH_UNLOCK_RET";
    inline static const std::string LOBBY_RESET = "LOBBY_RESET";

    // Raised by the handlers of rankings and countdowns, on themselves.
    inline static const std::string COINS_RANK_LIST_UPDATE = "COINS_RANK_LIST_UPDATE";
    inline static const std::string COINS_TOP3_RANK_LIST_UPDATE = "COINS_TOP3_RANK_LIST_UPDATE";
    inline static const std::string COINS_RANK_LIST_ADD = "COINS_RANK_LIST_ADD";
    inline static const std::string LEVEL_RANK_LIST_UPDATE = "LEVEL_RANK_LIST_UPDATE";
    inline static const std::string LEVEL_TOP3_RANK_LIST_UPDATE = "LEVEL_TOP3_RANK_LIST_UPDATE";
    inline static const std::string LEVEL_RANK_LIST_ADD = "LEVEL_RANK_LIST_ADD";
    inline static const std::string EXP_RANK_LIST_UPDATE = "EXP_RANK_LIST_UPDATE";
    inline static const std::string EXP_WEEK_RANK_LIST_UPDATE = "EXP_WEEK_RANK_LIST_UPDATE";
    inline static const std::string UPDATE_HOUR_COINS = "UPDATE_HOUR_COINS";
    inline static const std::string UPDATE_HOUR_EXP = "UPDATE_HOUR_EXP";
    inline static const std::string UPDATE_DAILY_RANK_COINS = "UPDATE_DAILY_RANK_COINS";
    inline static const std::string UPDATE_DAILY_RANK_EXP = "UPDATE_DAILY_RANK_EXP";
    inline static const std::string UPDATE_WEEK_RANK_COINS = "UPDATE_WEEK_RANK_COINS";
    inline static const std::string UPDATE_WEEK_RANK_EXP = "UPDATE_WEEK_RANK_EXP";
    inline static const std::string UPDATE_RANK_CONTDOWN = "UPDATE_RANK_CONTDOWN";
    inline static const std::string SERVER_IGNORE_RANK_REQUEST = "SERVER_IGNORE_RANK_REQUEST";
};

// A forward declaration is enough here, because the class below takes this event only by
// reference.
struct HandlerEventsModuleEvent;

// The themes: which there are, which are unlocked, what each is like.
class HandlerLobby : public IMsgHandler {
  public:
    // These are flags to be combined in stateBits, not states that exclude each other: a theme
    // both unlocked and entered has 0x300.
    enum STATE_BIT { ENTERED = 0x100, UNLOCKED = 0x200 };
    // The value 2 is left out on purpose: getMaxUnlockThemeId and getMinLockedThemeId read it as a
    // group of types, so a new type must not take it.
    enum LOCK_TYPE { LOCKED_BY_LEVEL = 0, LOCKED_BY_FACEBOOK = 1, NEVER_PRELOADED = 3 };
    // Both remembered theme ids below start from this one, and PanelLobbyIcon shows no loading
    // progress for it.
    static constexpr int DEFAULT_THEME_ID = 34;
    static constexpr int DEFAULT_RES_ID = 34;

    // A place in the lobby's list. A recommended theme has a second one, the shortcut.
    struct THEME_INFO_SYNTHESIZE_tag : MsgThemeList::THEME_INFO_tag {
        // Theme 12 has 12 in its ordinary place and 12000 in its shortcut. The inherited themeId
        // names the real theme in both, so use this id to tell places apart and themeId to ask
        // about the theme.
        int lobbyThemeId = 0;  // the theme id, for a shortcut times 1000
        bool isShortcut = false;

        // With stateBits at 0x200 this is true and isEntered() is false, which is the state in
        // which a card shows its unlock picture.
        bool isUnlocked() const { return (stateBits & UNLOCKED) != 0; }
        bool isEntered() const { return (stateBits & ENTERED) != 0; }
    };
    struct THEME_VIST_INFO_tag {
        int themeId = 0;
        bool isIntroductionShown = false;
    };
    // The price counts only while isUnlockable is set. Callers test that flag as well as the
    // pointer they get.
    struct UNLOCK_THEME_CASH_INFO_tag {
        int themeId = 0;
        bool isUnlockable = false;
        int gemPrice = 0;
    };
    using ThemeInfos = std::vector<THEME_INFO_SYNTHESIZE_tag>;
    using THEME_FEATURE = MsgThemeFeatureInfo::THEME_FEATURE;

    static HandlerLobby* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // A theme with a started level event is answered by a copy with the event's level, unless ignoreEvent says no.
    int getNumThemes() const { return static_cast<int>(m_themes.size()); }
    // This is the member itself and not a copy, so references to its elements must not be kept
    // across a change of the list.
    const ThemeInfos& getAllThemeInfo() const { return m_themes; }
    const THEME_INFO_SYNTHESIZE_tag* getThemeInfo(int index) const;
    // Null when there is no such theme, so the result has to be tested before use.
    const THEME_INFO_SYNTHESIZE_tag* findThemeInfo(int themeId, bool ignoreEvent) const;
    // Takes the id of a place, not of a theme: 12 and 12000 lead to different entries. Null when
    // no place has that id.
    const THEME_INFO_SYNTHESIZE_tag* getThemeInfoSynthesizeFromLobbyThemeId(int lobbyThemeId) const;
    const THEME_INFO_SYNTHESIZE_tag* getThemeLvEventInfo(int themeId) const;
    const THEME_INFO_SYNTHESIZE_tag* getThemeLvEventInfoLobbyThemeId(int lobbyThemeId) const;
    bool isInitThemeLvEventInfo() const { return m_isInitThemeLvEventInfo; }

    // Looks the theme up with its event taken into account. An id without a theme gives false, so
    // this can guard the lookups that may return null.
    bool isValidThemeId(int themeId) const { return findThemeInfo(themeId, false) != nullptr; }
    int getThemeResId(int themeId) const;
    int getMiniGameId(int themeId) const;
    bool isUnlocked(int themeId) const;
    bool isLocked(int themeId) const;
    // Lock type 2 stands for every one but NEVER_PRELOADED.
    int getMaxUnlockThemeId(int lockType) const;
    int getMinLockedThemeId(int lockType) const;
    int getNextThemeIdFromIndex(int index) const;
    int getLastEnterThemeId() const { return m_lastEnterThemeId; }
    int getLastUnlockThemeId() const { return m_lastUnlockThemeId; }
    void setLastUnlockThemeId(int themeId) { m_lastUnlockThemeId = themeId; }
    const std::vector<int32_t>& getRecommendThemeId() const { return m_recommendThemeIds; }

    bool isFeature(int themeId, THEME_FEATURE feature) const;
    const MsgThemeAppendInfo::THEME_APPEND_INFO_tag* getThemeAppendInfo(int themeId) const;
    bool isShowIntroduceDialog(int themeId) const;
    int getGamePlayFromThemeId(int themeId) const;  // 2 is the Viking theme's own kind of game
    const THEME_VIST_INFO_tag* getThemeVisitInfo(int themeId) const;
    void setShowIntroductionMark(int themeId, bool isShown);

    bool requestUnlockThemeWithCash(int themeId);
    // Null when no gem price is known for the theme, which is different from a price that can't be
    // used at the moment.
    const UNLOCK_THEME_CASH_INFO_tag* getUnlockThemeCashInfo(int themeId) const;
    int getCashUnlockResult() const { return m_cashUnlockResult; }

  private:
    void onThemeList(const MsgThemeList& message);
    void onRecommendThemeInfo(const MsgRecommendThemeInfo& message);
    void onThemeEnterInfoUpdate(const MsgThemeEnterInfoUpdate& message);
    void onUnlockTheme(const MsgUnlockTheme& message);
    void onThemeAppendInfo(const MsgThemeAppendInfo& message);
    void onCashUnlockThemeInfo(const MsgUnlockCashInfo& message);
    void onCashUnlockThemeRet(const MsgCashUnlockThemeRet& message);
    void onThemeFeatureInfo(const MsgThemeFeatureInfo& message);
    void onThemeEvent(HandlerEventsModuleEvent& event);
    void onEventList();
    void buildLevelEventThemes();
    bool hasStartedLevelEvent(int themeId) const;
    bool setStateBit(int themeId, STATE_BIT bit);

    ThemeInfos m_themes;
    ThemeInfos m_levelEventThemes;
    bool m_isInitThemeLvEventInfo = false;
    std::vector<int32_t> m_recommendThemeIds;
    int m_lastEnterThemeId = DEFAULT_THEME_ID;
    int m_lastUnlockThemeId = DEFAULT_THEME_ID;
    int m_cashUnlockResult = 0;
    // The maps are keyed by theme id. A const getter has to search with find, since operator[]
    // would add an empty record for an unknown id.
    std::map<int32_t, THEME_VIST_INFO_tag> m_visits;
    std::map<int32_t, MsgThemeAppendInfo::THEME_APPEND_INFO_tag> m_appends;
    std::map<int32_t, UNLOCK_THEME_CASH_INFO_tag> m_gemPrices;
    std::map<int32_t, MsgThemeFeatureInfo::THEME_FEATURE_INFO_tag> m_features;
};
