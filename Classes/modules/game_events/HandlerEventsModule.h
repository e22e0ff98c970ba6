#pragma once

#include "net/IMsgHandler.h"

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

// The server's timed events: more experience, higher rewards, themes that open early. None runs.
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

    static HandlerEventsModule* getInstance();
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }

    int getEventsInfoNum() const { return 0; }
    bool isAllEventEnd() const { return true; }
    bool isStartOtherEvent(int /*type*/) const { return false; }
    float getEventsBenefitFromType(int /*type*/, int /*key*/ = 0) const { return 1.0f; }  // the multiplier

    // Events of one theme.
    bool isAboutThemeEvent(int /*themeId*/) const { return false; }
    bool isStartAboutThemeEvent(int /*themeId*/) const { return false; }
    const ABOUT_EVENT_STATE_tag* getAboutThemeEvent(int /*themeId*/) const { return nullptr; }
    int getAboutThemeEventStartSeconds(int /*themeId*/, int /*type*/) const { return 0; }
    int getAboutThemeEventEndSeconds(int /*themeId*/, int /*type*/) const { return 0; }
    bool isStartThemeLvEvent(int /*themeId*/) const { return false; }
    bool isThemeLvEvent(int /*themeId*/) const { return false; }
    int getThemeEventLimitLv(int /*themeId*/) const { return 0; }
    int getMetagameEventId(int /*themeId*/) const { return 0; }
    int getJackPotEventId() const { return 0; }
};
