// Timed events: their window, a sale, twice the experience in a theme, and its end.
#include "engine/base/Clock.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/mall/PanelMall.h"
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"

namespace {

// One coroutine leads from the lobby through the list of events into a sale, then into a theme,
// and at last past the event's end. The experience is read before the first spin, so that the gain
// alone is checked, and the clock is moved only when the room has been left. The chapter enters
// itself when the static `registered` is initialised.
constexpr int THEME = 2;
constexpr int64_t SMALLEST_BET = 2500;

Story play(Tour& tour) {
    auto* events = HandlerEventsModule::getInstance();
    co_await tour.reachLobby();
    co_await tour.carryOnUntil([] { return Tour::isThemeReady(THEME); }, 60, "the theme's packages");
    tour.savePicture("lobby");
    co_await tour.insist("m_BtnEvents");
    co_await tour.look("events");
    co_await tour.drag("event1", 0, -300);
    co_await tour.look("later_events");
    co_await tour.drag("event3", 0, -330);
    co_await tour.look("last_events");
    // The first two drags went -300 and -330, these two go 330 each: 660 back against 630, so
    // event1 is in its place again for the tap below.
    co_await tour.drag("event4", 0, 330);
    co_await tour.pause(0.5F);
    co_await tour.drag("event2", 0, 330);
    co_await tour.pause(0.5F);

    co_await tour.tap("event1/m_BtnPlayNow");
    co_await tour.untilWindow("m_HotProductList/product5");
    co_await tour.look("sale");
    co_await tour.pressBack();

    co_await tour.insist("m_BtnEvents");
    co_await tour.tap("event0/m_BtnPlayNow");
    co_await tour.untilSpinIsPossible();
    const int64_t exp = HandlerRole::getInstance()->getExp();
    // Ends at the first difference from the value copied into the lambda. The check then wants a
    // gain of exactly 2 * 2500 = 5000, so a higher bet would fail it.
    co_await tour.spinUntil([=] { return HandlerRole::getInstance()->getExp() != exp; }, "experience");
    tour.check(HandlerRole::getInstance()->getExp() - exp == 2 * SMALLEST_BET, "the event doubles the experience");
    co_await tour.leaveRoom();

    // Jumps over the rest of the event instead of waiting for it.
    engine::Clock::advance(events->getEventsEndSeconds(0));
    co_await tour.carryOnUntil([=] { return !events->isStartAboutThemeEvent(THEME); }, 10, "the event's end");
    co_await tour.insist("m_BtnEvents");
    co_await tour.look("ended");
    co_await tour.pressBack();
}

const bool registered = Tour::addChapter("Events", play);

}  // namespace
