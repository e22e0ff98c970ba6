// What the sample server never says by itself: the other kinds of event, a high level, a theme for Facebook's players,
// a binding that fails, and a frozen account.
#include "engine/scene/Director.h"
#include "messages/LoginMessages.h"
#include "messages/NoticeMessages.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "player/Tour.h"
#include "server/Greetings.h"
#include "server/SampleServer.h"
#include "server/WebServer.h"

namespace {

// The limit for the one wait here that depends on the web server's answer; the other waits keep
// their own shorter or default limits.
constexpr float SLOW_HOST = 300;  // the host doesn't keep step with the frames

// Runs once for each connected player and builds the calendar anew each time, so it can be moved
// into the message. The nine events share one span, from 0 to END, which is three days in seconds:
// 3 * 24 * 3600 = 259,200. The last two rows give no fifth value and leave that field at its
// default.
void announceEvents(Player& player) {
    using enum HandlerEventsModule::EVENT_TYPE;
    constexpr int32_t END = 3 * 24 * 3600;
    MsgEventDetailInfo calendar;
    calendar.events = {{ET_THEME_BONUS, 0, END, 1, 1000},
                       {ET_THEME_SCATTER, 0, END, 2, 2000},
                       {ET_THEME_WILD, 0, END, 3, 1000},
                       {ET_META_GAME_HALLOWMAS, 0, END, 43, 500},
                       {ET_META_GAME_THANKSGIVING, 0, END, 44, 500},
                       {ET_META_GAME_CHRISTMAS, 0, END, 45, 500},
                       {ET_META_GAME_BOMB, 0, END, 46, 1000},
                       {ET_META_GAME_RESET, 0, END, 70},
                       {ET_RANKING_AWARD, 0, END, 100}};
    player.send(std::move(calendar));
}

void raiseLevel(Player& player) {
    player.account.level = 128;
    // The experience is derived from the level, so the two agree whatever level is set above. All
    // four values must be in the account before greetWithRole is called.
    player.account.exp = getExpOfLevel(player.account.level);
    player.account.coins = 123'456'789'000;
    player.account.gems = 12'345;
    greetWithRole(player);
}

// Leaves theme 1 open, so that the list holds both states. Theme 2 gets the lock whose box play
// waits for after pressing it.
void lockByFacebook(Player& player) {
    MsgThemeList list;
    list.themes = {{.themeId = 1, .stateBits = HandlerLobby::UNLOCKED, .resId = 1},
                   {.themeId = 2, .lockType = HandlerLobby::LOCKED_BY_FACEBOOK, .resId = 2}};
    player.send(std::move(list));
}

Story lookAtEvents(Tour& tour) {
    tour.getServer().forEachPlayer(announceEvents);
    co_await tour.look("cards_with_events", 2);
    co_await tour.insist("m_BtnEvents");
    co_await tour.look("events");
    // The two passes drag by event2 and then by event5. Each drags 260 and, after a pause, 160
    // more in the same direction.
    for (const char* lastShown : {"event2", "event5"}) {
        co_await tour.drag(lastShown, 0, -260);
        co_await tour.pause(0.8F);
        co_await tour.drag(lastShown, 0, -160);
        co_await tour.look("more_events");
    }
    co_await tour.tap("event8/m_BtnPlayNow");
    co_await tour.untilWindow("m_PanelTemplatRank");
    co_await tour.look("doubled_prizes", 1.5F);
    co_await tour.pressBack();
}

Story play(Tour& tour) {
    SampleServer& server = tour.getServer();
    co_await tour.reachLobby();
    co_await lookAtEvents(tour);

    server.forEachPlayer(raiseLevel);
    server.forEachPlayer(lockByFacebook);
    co_await tour.look("high_level", 2);
    co_await tour.insist("theme2");
    co_await tour.untilWindow("MsgBoxUnlockMiniGame");
    co_await tour.look("facebook_theme");
    co_await tour.tap("m_BtnClose");

    // The answer has to be in place before m_BtnLoginFb is tapped, because that tap starts the
    // binding which is to fail.
    tour.getWeb().setAnswer("/public/3rd_guest_login_orv_by_key", "Closed for repairs");
    co_await tour.insist("m_BtnSlideUp");
    co_await tour.pause(1);
    co_await tour.tap("m_BtnLoginFb");
    co_await tour.untilWindow("MsgBoxError", SLOW_HOST);
    co_await tour.look("binding_failed");
    co_await tour.tap("MsgBoxError/m_BtnOk");

    // This comes last because the box's button ends the game: the chapter is over once the
    // director reports that it is ending, and no step could follow.
    server.forEachPlayer([](Player& player) { player.send(MsgAccountFreeze()); });
    co_await tour.untilWindow("MsgBoxAccountFreeze");
    co_await tour.look("frozen");
    co_await tour.tap("m_BtnOk");
    co_await tour.until([] { return engine::Director::getInstance().isEnding(); }, 10, "the end");
}

// Nothing calls play by name. Initialising this constant enters it in the list of chapters before
// any chapter can be run.
const bool registered = Tour::addChapter("RareNews", play);

}  // namespace
