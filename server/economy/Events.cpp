// Timed events. Each player has the calendar to himself: it begins with his first login, and over again when it ends.
#include "server/economy/Events.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "server/economy/Bag.h"
#include "server/SampleServer.h"

namespace {

using Event = MsgEventDetailInfo::EVENT_NET_DATA_tag;
using enum HandlerEventsModule::EVENT_TYPE;

constexpr int32_t MINUTE = 60;
// A round lasts 1,800 seconds, after which the calendar starts over.
constexpr int32_t ROUND = 30 * MINUTE;
// Times count from the start of a round, and no event may end later than ROUND, since the clock in
// getEvents goes back to 0 there. The fourth number is the theme, the item or a percentage,
// depending on the type; the fifth is the raise, or for ET_THEME_LEVEL the level he needs.
const std::vector<Event> EVENTS = {
    {ET_THEME_EXP, 0, 4 * MINUTE, 2, 100},
    {ET_MARKET, 0, 20 * MINUTE, ITEM_EXTRA_WILD},
    {ET_THEME_LEVEL, 5 * MINUTE, 12 * MINUTE, 3, 2},
    {ET_COUNTDOWN_AWARD, 6 * MINUTE, 16 * MINUTE, 100},
    {ET_THEME_JACKPOT, 10 * MINUTE, 20 * MINUTE, 1, 1000},
    {ET_RANKING_AWARD, 14 * MINUTE, 24 * MINUTE, 100},
    {ET_ALL_THEME_EXP, 20 * MINUTE, ROUND, 100},
};

struct Calendar {
    std::optional<int64_t> begin;  // none on a server without events
    // Which round he was last told of; the tick compares it with the present one.
    int64_t toldRound = 0;

    // Call it only when begin is set. A clock that was put back gives 0, not a negative age.
    int64_t getAge() const { return std::max<int64_t>(engine::Clock::nowSeconds() - *begin, 0); }
};

// Those that are not over, with their times counted from now.
std::vector<Event> getEvents(const Account& account) {
    const Calendar& calendar = account.part<Calendar>();
    if (!calendar.begin) return {};
    // An age of 1,900 seconds is 100 seconds into the second round.
    const auto now = static_cast<int32_t>(calendar.getAge() % ROUND);
    std::vector<Event> events;
    for (Event event : EVENTS) {
        // The loop works on a copy, so the calendar itself keeps its times. At 360 seconds the
        // event from 300 to 720 is told as 0 to 360, the one that starts at 600 as 240 ahead, and
        // the one that ended at 240 is left out.
        event.startSeconds = std::max(event.startSeconds - now, 0);
        event.endSeconds -= now;
        if (event.endSeconds > 0) events.push_back(event);
    }
    return events;
}

std::optional<Event> findRunning(const Account& account, EventType type, std::optional<int32_t> param) {
    for (const Event& event : getEvents(account)) {
        // A start of 0 means that it has begun, because getEvents cuts off what lies in the past.
        // Without a param, the first running event of the type will do.
        if (event.eventType == type && event.startSeconds == 0 && param.value_or(event.param) == event.param)
            return event;
    }
    return std::nullopt;
}

void tellEvents(Player& player) {
    Calendar& calendar = player.account.part<Calendar>();
    // Set once and kept over later logins. It has to come before getEvents, which finds nothing
    // without a beginning.
    if (!calendar.begin) calendar.begin = engine::Clock::nowSeconds();
    calendar.toldRound = calendar.getAge() / ROUND;
    MsgEventDetailInfo message;
    message.events = getEvents(player.account);
    player.send(std::move(message));
}

void addEvents(SampleServer& server) {
    // Without this extra no calendar ever begins, so withEvent returns amounts as they are, and no
    // theme is opened or item put on sale.
    if (!server.has(EXTRA_EVENTS)) return;
    server.hooks.greetBeforeThemeList.add(tellEvents);
    server.hooks.tick.add([&server] {
        server.forEachPlayer([](Player& player) {
            const Calendar& calendar = player.account.part<Calendar>();
            // Who has not been greeted yet has no beginning and is passed over. A new round brings
            // new times, so the list is sent again.
            if (calendar.begin && calendar.getAge() / ROUND != calendar.toldRound) tellEvents(player);
        });
    });
    server.hooks.spinDrawn.add([](Player& player, PlayedSpin& spin) {
        // The second raise works on what the first returned. In the present calendar the two do
        // not overlap.
        spin.exp = withEvent(player.account, ET_THEME_EXP, spin.exp, spin.themeId);
        spin.exp = withEvent(player.account, ET_ALL_THEME_EXP, spin.exp);
    });
}

const bool registered = SampleServer::addSubsystem("events", addEvents);

}  // namespace

int64_t withEvent(const Account& account, EventType type, int64_t amount, int32_t themeId) {
    const bool isOfTheme = HandlerEventsModule::isThemeEventType(type);
    const auto event = findRunning(account, type, isOfTheme ? std::optional(themeId) : std::nullopt);
    if (!event) return amount;
    // Everything is brought to permille. The raise for a theme's experience is a percentage, so
    // 100 becomes 1000 and doubles the amount; that of a jackpot is in permille already. Events
    // without a theme keep their percentage in param.
    const int64_t permille = !isOfTheme ? event->param * 10 : type == ET_THEME_EXP ? event->value * 10 : event->value;
    return amount + amount * permille / 1000;
}

// With the present calendar, theme 3 is open from level 2 on between the 5th and the 12th minute
// of a round.
bool isOpenedByEvent(const Account& account, int32_t themeId) {
    const auto event = findRunning(account, ET_THEME_LEVEL, themeId);
    return event && account.level >= event->value;
}

int32_t getSaleSeconds(const Account& account, int32_t itemId) {
    const auto event = findRunning(account, ET_MARKET, itemId);
    // The end is counted from now already, so it is the time that is left.
    return event ? event->endSeconds : 0;
}
