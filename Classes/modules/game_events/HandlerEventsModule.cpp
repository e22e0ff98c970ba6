/*
 * Keeps the server's list of timed events and tells listeners when one starts or ends. A message
 * replaces the whole list: add sorts its records into theme events and events that exist once per
 * type, and a timer then moves their states on each second. Times are kept as the seconds that
 * were left on arrival, and getSecondsLeft relates them to now. m_events holds the records for
 * questions about benefits, the two state lists answer what is running. Priorities are copied into
 * the states by add, so their table has to be loaded before a message comes.
 */
#include "modules/game_events/HandlerEventsModule.h"

#include <algorithm>
#include <utility>

#include "engine/files/Xml.h"
#include "modules/in_game/HandlerTheme.h"
#include "utils/FileUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/SecondsLeft.h"

namespace {

constexpr uint32_t FURTHEST_EVENT_START = 86400;

// The events of which there is one of a type, and what tells that one has started or ended.
const std::map<int, const std::string*> OTHER_EVENT_NOTICES = {
    {HandlerEventsModule::ET_RANKING_AWARD, &HandlerEventsModuleEvent::UPDATE_RANKING_AWARD_EVNETS_STATE},
    {HandlerEventsModule::ET_COUNTDOWN_AWARD, &HandlerEventsModuleEvent::UPDATE_COUNTDOWN_AWARD_EVNETS_STATE},
    {HandlerEventsModule::ET_ALL_THEME_EXP, &HandlerEventsModuleEvent::UPDATE_ALL_THEME_MULTI_EXP_EVNETS_STATE},
    {HandlerEventsModule::ET_MARKET, &HandlerEventsModuleEvent::MARKET_STATE_CHANGED},
    {HandlerEventsModule::ET_META_GAME_RESET, &HandlerEventsModuleEvent::META_GAME_RESET_DISCOUNT_CHANGED},
};

// An event that arrives with zero seconds to both start and end is marked started and ended at
// once, and so doesn't count as running.
bool isEventRunning(const HandlerEventsModule::ABOUT_EVENT_STATE_tag& event) {
    return event.isStarted && !event.isEnded;
}

}  // namespace

HandlerEventsModule* HandlerEventsModule::getInstance() { return onlyOne<HandlerEventsModule>(); }

bool HandlerEventsModule::initialize() { return subscribe(&HandlerEventsModule::onEventDetailInfo); }

// Also restarts the clock that the received seconds are measured against. The priorities and texts
// loaded from files are kept.
bool HandlerEventsModule::reset() {
    m_sinceReceived.reset();
    m_levelLimits.clear();
    m_events.clear();
    m_themeEvents.clear();
    m_otherEvents.clear();
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_timer, 0));
    return true;
}

// ---- what the game knows of each type ----

void HandlerEventsModule::loadEventPriorityConfig() {
    std::string text;
    if (!FileUtil::readFileIntoString(text, "config/events_priority.xml")) return;
    const engine::XmlDocument document(text, "priorities of events");
    if (!document.getRoot()) return;
    // Cleared only after the new file has been read and parsed, so a failure leaves the former
    // table in use.
    m_priorities.clear();
    for (auto event = document.getRoot().getChild("event"); event; event = event.getNext()) {
        if (event.hasAttribute("evenType")) m_priorities.insert({event.getInt("evenType"), event.getInt("priority")});
    }
}

void HandlerEventsModule::loadSpecialEventConfig() {
    std::string text;
    if (!FileUtil::readFileIntoString(text, "config/special_event.xml")) return;
    const engine::XmlDocument document(text, "texts of events");
    if (!document.getRoot()) return;
    m_configs.clear();
    for (auto event = document.getRoot().getChild("event"); event; event = event.getNext()) {
        if (!event.hasAttribute("type")) continue;
        const int type = event.getInt("type");
        // Translated once, here, so the texts keep the language that was set at loading.
        m_configs.insert({type,
                          {type, locateGetTranslation(event.getAttribute("title")),
                           locateGetTranslation(event.getAttribute("des"))}});
    }
}

const HandlerEventsModule::EVENTS_CONFIG_tag* HandlerEventsModule::getEventConfigFromType(int type) const {
    const auto found = m_configs.find(type);
    return found == m_configs.end() ? nullptr : &found->second;
}

// A type without an entry gets 0, which ranks before any positive priority, as lower numbers win
// in getAboutThemeEvent.
int HandlerEventsModule::getEventPriority(int type) const {
    const auto found = m_priorities.find(type);
    return found == m_priorities.end() ? 0 : found->second;
}

// A type added between these two bounds counts as a theme event unless it is also put into
// OTHER_EVENT_NOTICES.
bool HandlerEventsModule::isThemeEventType(int type) {
    return type >= ET_THEME_EXP && type <= ET_META_GAME_BOMB && !OTHER_EVENT_NOTICES.contains(type);
}

// Experience logos carry the whole factor, the other numbered ones the extra part. A benefit of 2
// gives "slots_lobby_xp_2x", while a bonus benefit of 3 gives "slots_lobby_bonus_2x".
std::string HandlerEventsModule::getThemeEventLogo(int type, float benefit) {
    switch (type) {
        case ET_THEME_EXP:
            return formatText("slots_lobby_xp_%0.0fx", benefit);
        case ET_THEME_BONUS:
            return formatText("slots_lobby_bonus_%0.0fx", benefit - 1);
        case ET_THEME_SCATTER:
            return formatText("slots_lobby_scatter_%0.0fx", benefit - 1);
        case ET_THEME_WILD:
            return formatText("slots_lobby_wild_%0.0fx", benefit - 1);
        case ET_THEME_JACKPOT:
            return formatText("slots_lobby_jackpot_%0.0fx", benefit - 1);
        case ET_META_GAME_HALLOWMAS:
            return "slots_lobby_bomb_hallowmas";
        case ET_META_GAME_THANKSGIVING:
            return "slots_lobby_bomb_thanksgiving_day";
        case ET_META_GAME_CHRISTMAS:
            return "slots_lobby_bomb_christmas";
        case ET_META_GAME_BOMB:
            return formatText("slots_lobby_bomb_%0.0fx", benefit - 1);
        default:
            return "";
    }
}

// ---- from the server ----

void HandlerEventsModule::onEventDetailInfo(const MsgEventDetailInfo& message) {
    // Comes first because it starts the clock for the new seconds as well as emptying the lists.
    reset();
    for (const Record& record : message.events) add(record);
    // Lookups that take the first match in m_events thereby get the event that starts earliest.
    // Equal starts keep the server's order. The state lists stay in the order received.
    std::ranges::stable_sort(m_events, {}, &Record::startSeconds);
    if (!m_events.empty()) {
        m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &HandlerEventsModule::onCountDown, 1.0f);
    }
    // Sent after the lists are filled, so that listeners can ask about the new events right away.
    dispatchEvent(HandlerEventsModuleEvent(HandlerEventsModuleEvent::RET_EVENT_DETAIL_INFO));
}

void HandlerEventsModule::add(const Record& record) {
    // The cast turns a negative start into a huge number, so this one test drops both negative
    // starts and those more than a day ahead.
    if (static_cast<uint32_t>(record.startSeconds) > FURTHEST_EVENT_START) return;
    const int type = record.eventType;
    // Noted before the theme is checked, so a limit can exist for a theme whose event is then left
    // out.
    if (type == ET_THEME_LEVEL) m_levelLimits.insert({record.param, record.value});
    // An event already under way is marked as started here, so no start notice follows for it,
    // just the one for its end.
    const ABOUT_EVENT_STATE_tag state{.key = record.param,
                                      .type = type,
                                      .start = record.startSeconds,
                                      .end = record.endSeconds,
                                      .isStarted = record.startSeconds == 0,
                                      .isEnded = record.endSeconds == 0,
                                      .priority = getEventPriority(type)};
    if (OTHER_EVENT_NOTICES.contains(type)) {
        // A second event of the same type doesn't replace the first state, though its record still
        // goes into m_events.
        m_otherEvents.insert({type, state});
    } else if (isThemeEventType(type) && HandlerTheme::getInstance()->isVaildTheme(record.param)) {
        m_themeEvents.push_back(state);
    } else {
        // Records that got no state stay out of m_events too.
        return;
    }
    m_events.push_back(record);
}

// ---- as time goes by ----

void HandlerEventsModule::onCountDown(const TimerDispatcher::TIMER_INFO* /*timer*/) {
    // Goes out each second even if nothing changes, and before the states move on, so its
    // listeners still see the former ones.
    dispatchEvent(HandlerEventsModuleEvent(HandlerEventsModuleEvent::COUNT_DOWN_NOTICE));
    if (advanceThemeEvents() || advanceOtherEvents()) {
        dispatchEvent(HandlerEventsModuleEvent(HandlerEventsModuleEvent::EVENT_STATE_CHANGED));
    }
}

bool HandlerEventsModule::advance(ABOUT_EVENT_STATE_tag& event) const {
    // Takes at most one step per call. An event with start 30 and end 90 starts after 30 seconds,
    // and from then on its end is watched. Once ended it reports no further change, so each notice
    // is sent once.
    if (event.isEnded || getSecondsLeft(event.isStarted ? event.end : event.start) > 0) return false;
    (event.isStarted ? event.isEnded : event.isStarted) = true;
    return true;
}

bool HandlerEventsModule::advanceThemeEvents() {
    bool hasChanged = false;
    for (size_t i = 0; i < m_themeEvents.size(); ++i) {  // a listener may start the game over
        ABOUT_EVENT_STATE_tag& event = m_themeEvents[i];
        if (!advance(event)) continue;
        hasChanged = true;
        // Nothing may use event after this call, because a listener that resets the handler
        // empties the vector it refers to.
        dispatchEvent(HandlerEventsModuleEvent(
            event.isEnded ? HandlerEventsModuleEvent::THEME_EVNETS_END : HandlerEventsModuleEvent::THEME_EVNETS_START,
            event.key, event.type));
    }
    return hasChanged;
}

bool HandlerEventsModule::advanceOtherEvents() {
    bool hasChanged = false;
    // Walks the constant table and looks each state up anew, so a listener may clear m_otherEvents
    // during the loop.
    for (const auto& [type, notice] : OTHER_EVENT_NOTICES) {
        const auto found = m_otherEvents.find(type);
        if (found == m_otherEvents.end() || !advance(found->second)) continue;
        hasChanged = true;
        // The same notice serves for start and end. Listeners learn which it was from
        // isStartOtherEvent.
        dispatchEvent(HandlerEventsModuleEvent(*notice));
    }
    return hasChanged;
}

// An event received with 100 seconds to go has 60 left after 40 seconds.
int HandlerEventsModule::getSecondsLeft(int seconds) const { return ::getSecondsLeft(seconds, m_sinceReceived); }

// ---- questions ----

const HandlerEventsModule::Record* HandlerEventsModule::getEventsInfoFromIndex(int index) const {
    // The pointer holds until the next message or reset empties m_events.
    return index >= 0 && index < getEventsInfoNum() ? &m_events[index] : nullptr;
}

// Zero can mean an index out of range as well as a start that has passed.
int HandlerEventsModule::getEventsStartSeconds(int index) const {
    const Record* record = getEventsInfoFromIndex(index);
    return record ? getSecondsLeft(record->startSeconds) : 0;
}

int HandlerEventsModule::getEventsEndSeconds(int index) const {
    const Record* record = getEventsInfoFromIndex(index);
    return record ? getSecondsLeft(record->endSeconds) : 0;
}

// Also true when there are no events.
bool HandlerEventsModule::isAllEventEnd() const {
    return std::ranges::all_of(m_themeEvents, &ABOUT_EVENT_STATE_tag::isEnded) &&
           std::ranges::all_of(m_otherEvents, [](const auto& event) { return event.second.isEnded; });
}

bool HandlerEventsModule::isStartOtherEvent(int type) const {
    const auto found = m_otherEvents.find(type);
    return found != m_otherEvents.end() && isEventRunning(found->second);
}

float HandlerEventsModule::getEventsBenefitFromType(int type, int key) const {
    // The key matters for theme events alone, since param isn't a theme in the others. Whether the
    // event is running isn't looked at here.
    const auto found = std::ranges::find_if(m_events, [&](const Record& record) {
        return record.eventType == type && (!isThemeEventType(type) || record.param == key);
    });
    // A factor of 1 changes nothing, so callers can multiply without asking whether there is an
    // event.
    if (found == m_events.end()) return 1;
    switch (type) {
        case ET_THEME_LEVEL:
        case ET_MARKET:
        case ET_META_GAME_RESET:
            return 1;
        case ET_RANKING_AWARD:
        case ET_COUNTDOWN_AWARD:
        case ET_ALL_THEME_EXP:
            // These types carry hundredths in param: 50 gives a factor of 1.5.
            return 1 + static_cast<float>(found->param) / 100;
        case ET_THEME_EXP:
            return 1 + static_cast<float>(found->value) / 100;
        default:
            // Thousandths here, unlike the hundredths above: a value of 2000 gives 3.
            return 1 + static_cast<float>(found->value) / 1000;
    }
}

bool HandlerEventsModule::isAboutThemeEvent(int themeId) const {
    // Counts events that are still to come or have ended, too.
    return std::ranges::count(m_themeEvents, themeId, &ABOUT_EVENT_STATE_tag::key) > 0;
}

const HandlerEventsModule::ABOUT_EVENT_STATE_tag* HandlerEventsModule::getAboutThemeEvent(int themeId) const {
    const ABOUT_EVENT_STATE_tag* foremost = nullptr;
    for (const auto& event : m_themeEvents) {
        if (event.key != themeId || !isEventRunning(event)) continue;
        // The lowest number wins, and among equals the one received first.
        if (!foremost || event.priority < foremost->priority) foremost = &event;
    }
    return foremost;
}

// The experience event of all themes stands in for one that the theme lacks.
const HandlerEventsModule::ABOUT_EVENT_STATE_tag* HandlerEventsModule::findShownOnTheme(int themeId, int type) const {
    for (const auto& event : m_themeEvents) {
        if (event.key == themeId && event.type == type) return &event;
    }
    return isStartOtherEvent(ET_ALL_THEME_EXP) ? &m_otherEvents.at(ET_ALL_THEME_EXP) : nullptr;
}

int HandlerEventsModule::getAboutThemeEventStartSeconds(int themeId, int type) const {
    const auto* event = findShownOnTheme(themeId, type);
    return event ? getSecondsLeft(event->start) : 0;
}

int HandlerEventsModule::getAboutThemeEventEndSeconds(int themeId, int type) const {
    const auto* event = findShownOnTheme(themeId, type);
    return event ? getSecondsLeft(event->end) : 0;
}

bool HandlerEventsModule::isStartThemeLvEvent(int themeId) const {
    return std::ranges::any_of(m_themeEvents, [themeId](const auto& event) {
        return event.key == themeId && event.type == ET_THEME_LEVEL && isEventRunning(event);
    });
}

// Zero stands for a theme without a limit. The limit is given whatever the event's state, which
// isStartThemeLvEvent tells.
int HandlerEventsModule::getThemeEventLimitLv(int themeId) const {
    const auto found = m_levelLimits.find(themeId);
    return found == m_levelLimits.end() ? 0 : found->second;
}

// Returns the event's type, taking the one that starts earliest if the theme has several, and 0
// for none.
int HandlerEventsModule::getMetagameEventId(int themeId) const {
    const auto found = std::ranges::find_if(m_events, [themeId](const Record& record) {
        return record.eventType >= ET_META_GAME_HALLOWMAS && record.eventType <= ET_META_GAME_BOMB &&
               record.param == themeId;
    });
    return found == m_events.end() ? 0 : found->eventType;
}

// Doesn't open the theme itself but leaves that to whoever listens for the request.
void HandlerEventsModule::onEnterThemeRequest(int themeId) {
    dispatchEvent(HandlerEventsModuleEvent(HandlerEventsModuleEvent::REQUEST_ENTER_THEME, themeId));
}
