#pragma once

#include <map>
#include <vector>

#include "messages/NoticeMessages.h"
#include "net/IMsgHandler.h"
#include "utils/Tick.h"
#include "utils/TimerDispatcher.h"

struct HandlerEventsModuleEvent : IEvent {
    explicit HandlerEventsModuleEvent(const std::string& id, int themeId = 0, int eventType = 0)
        : IEvent(id), themeId(themeId), eventType(eventType) {}
    int themeId;
    int eventType;

    inline static const std::string RET_EVENT_DETAIL_INFO = "RET_EVENT_DETAIL_INFO";
    inline static const std::string COUNT_DOWN_NOTICE = "COUNT_DOWN_NOTICE";
    inline static const std::string THEME_EVNETS_START = "THEME_EVNETS_START";
    inline static const std::string THEME_EVNETS_END = "THEME_EVNETS_END";
    inline static const std::string UPDATE_RANKING_AWARD_EVNETS_STATE = "UPDATE_RANKING_AWARD_EVNETS_START";
    inline static const std::string UPDATE_COUNTDOWN_AWARD_EVNETS_STATE = "UPDATE_COUNTDOWN_AWARD_EVNETS_START";
    inline static const std::string UPDATE_ALL_THEME_MULTI_EXP_EVNETS_STATE = "UPDATE_ALL_THEME_MULTI_EXP_EVNETS_STATE";
    inline static const std::string MARKET_STATE_CHANGED = "MARKET_STATE_CHANGED";
    inline static const std::string META_GAME_RESET_DISCOUNT_CHANGED = "META_GAME_RESET_DISCOUNT_CHANGED";
    inline static const std::string EVENT_STATE_CHANGED = "EVENT_STATE_CHANGED";
    inline static const std::string REQUEST_ENTER_THEME = "REQUEST_ENTER_THEME";
};

// The server's timed events: more experience, higher rewards, themes that open early.
class HandlerEventsModule : public IMsgHandler {
  public:
    enum EVENT_TYPE {
        ET_THEME_EXP = 0,
        ET_THEME_BONUS = 1,
        ET_THEME_SCATTER = 2,
        ET_THEME_WILD = 3,
        ET_RANKING_AWARD = 4,
        ET_COUNTDOWN_AWARD = 5,  // the time bonus
        ET_THEME_LEVEL = 6,      // the theme opens at a lower level
        ET_ALL_THEME_EXP = 7,
        ET_THEME_JACKPOT = 8,
        ET_MARKET = 9,
        ET_META_GAME_HALLOWMAS = 10,
        ET_META_GAME_THANKSGIVING = 11,
        ET_META_GAME_CHRISTMAS = 12,
        ET_META_GAME_BOMB = 13,
        ET_META_GAME_RESET = 14,
    };
    struct ABOUT_EVENT_STATE_tag {
        int key = 0;  // the theme of an event that has one
        int type = 0;
        int start = 0;
        int end = 0;
        bool isStarted = false;
        bool isEnded = false;
        int priority = 0;
    };
    struct EVENTS_CONFIG_tag {
        int type = 0;
        std::string title;
        std::string description;  // with places for what the event's card fills in
    };
    using Record = MsgEventDetailInfo::EVENT_NET_DATA_tag;

    static HandlerEventsModule* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    void loadEventPriorityConfig();
    void loadSpecialEventConfig();
    const EVENTS_CONFIG_tag* getEventConfigFromType(int type) const;  // null for a type without texts
    int getEventPriority(int type) const;                             // the lowest goes first

    // All events, by their start. Seconds are those that are left.
    const std::vector<Record>& getEventsInfo() const { return m_events; }
    int getEventsInfoNum() const { return static_cast<int>(m_events.size()); }
    const Record* getEventsInfoFromIndex(int index) const;
    int getEventsStartSeconds(int index) const;
    int getEventsEndSeconds(int index) const;
    bool isAllEventEnd() const;
    bool isStartOtherEvent(int type) const;                       // one of no theme, which runs
    float getEventsBenefitFromType(int type, int key = 0) const;  // the multiplier, whether it runs or not

    // Events of one theme.
    static bool isThemeEventType(int type);
    static std::string getThemeEventLogo(int type, float benefit);  // empty for a type that has none
    bool isAboutThemeEvent(int themeId) const;
    bool isStartAboutThemeEvent(int themeId) const { return getAboutThemeEvent(themeId) != nullptr; }
    const ABOUT_EVENT_STATE_tag* getAboutThemeEvent(int themeId) const;  // the foremost that runs, or null
    int getAboutThemeEventStartSeconds(int themeId, int type) const;
    int getAboutThemeEventEndSeconds(int themeId, int type) const;
    bool isStartThemeLvEvent(int themeId) const;
    bool isThemeLvEvent(int themeId) const { return m_levelLimits.contains(themeId); }
    int getThemeEventLimitLv(int themeId) const;
    int getMetagameEventId(int themeId) const;
    int getJackPotEventId() const { return 0; }  // no event changes the jackpot's icon
    void onEnterThemeRequest(int themeId);

  private:
    void onEventDetailInfo(const MsgEventDetailInfo& message);
    void add(const Record& record);
    void onCountDown(const TimerDispatcher::TIMER_INFO* timer);
    bool advance(ABOUT_EVENT_STATE_tag& event) const;  // by one step; false when none is due
    bool advanceThemeEvents();
    bool advanceOtherEvents();
    const ABOUT_EVENT_STATE_tag* findShownOnTheme(int themeId, int type) const;
    int getSecondsLeft(int seconds) const;

    std::vector<Record> m_events;
    Tick m_sinceReceived;
    std::vector<ABOUT_EVENT_STATE_tag> m_themeEvents;
    std::map<int, ABOUT_EVENT_STATE_tag> m_otherEvents;  // by type
    std::map<int, int> m_levelLimits;                    // by theme
    std::map<int, int> m_priorities;                     // by type
    std::map<int, EVENTS_CONFIG_tag> m_configs;          // by type
    int m_timer = 0;
};
