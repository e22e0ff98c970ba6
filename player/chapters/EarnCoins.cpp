// From the social bar to the ways to earn coins: a rating and its reward, the lucky gift, a task.
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"

namespace {

// Cards by their place in the list.
const std::string RATING = "earn1/";
const std::string THEME = "earn2/";
const std::string TASK = "earn6/";
const std::string GIFT = "earn8/";

// Used again after each step that leads away from the list, and it needs the lobby to be in front.
Story openTheList(Tour& tour) {
    co_await tour.insist("m_BtnEarnCoins");
    co_await tour.tap("MsgBoxMixedBonus/m_BtnEarnCoins");
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await openTheList(tour);
    co_await tour.tap(THEME + "m_BtnGo");
    co_await tour.look("theme_to_unlock");
    co_await openTheList(tour);
    co_await tour.tap(RATING + "m_BtnGo");
    co_await tour.look("rate");
    co_await tour.tap("m_BtnYes");
    co_await tour.reachLobby();

    co_await openTheList(tour);
    co_await tour.look("reward_waits");
    // The reward is there only after the trip to the rating above. The sign on the same card then
    // shows that it has been received, before the list is moved.
    co_await tour.tap(RATING + "m_BtnReceive");
    co_await tour.untilWindow(RATING + "m_PicOver");
    // The drag upwards brings the later cards into view, among them the gift and the task.
    co_await tour.drag("earn3", 0, -440);
    co_await tour.look("gift_waits");
    co_await tour.tap(GIFT + "m_BtnReceive");
    co_await tour.untilWindow(GIFT + "m_PicOver");

    co_await tour.tap(TASK + "m_BtnGo");
    // Measures the player's whole experience, not a gain since the tap: five spins at 2500 each
    // make 12500, counted from nothing.
    co_await tour.spinUntil([] { return HandlerRole::getInstance()->getExp() >= 5 * 2500; }, "five spins");
    // The list is opened from the lobby, so the room must be left before the finished task can be
    // collected.
    co_await tour.leaveRoom();
    co_await openTheList(tour);
    co_await tour.look("task_done");
    co_await tour.tap(TASK + "m_BtnReceive");
    co_await tour.untilWindow(TASK + "m_PicOver");
    co_await tour.tap("m_BtnClose");
    co_await tour.reachLobby();
}

const bool registered = Tour::addChapter("EarnCoins", play);

}  // namespace
