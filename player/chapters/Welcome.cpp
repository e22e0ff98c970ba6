// What greets a new player in the lobby, one box after the other, the notice that scrolls by, and his next visit.
#include "app/ReelHarbor.h"
#include "modules/role/HandlerRole.h"
#include "modules/system_notice/PanelSystemNotice.h"
#include "player/Tour.h"

namespace {

int64_t getCoins() { return HandlerRole::getInstance()->getCoins(); }

// Waits first for the box and then for its loading sign to go, so that the picture isn't taken too
// early. The condition may refer to box, because the parameter lives as long as the story that is
// waiting.
Story lookAtPoster(Tour& tour, std::string box, std::string name) {
    co_await tour.carryOnUntil([&] { return Finger::find(box); }, 300, box);
    co_await tour.until([] { return !Finger::find("m_PicLoading"); }, 30, "its picture");
    co_await tour.look(name);
}

Story play(Tour& tour) {
    co_await lookAtPoster(tour, "MsgBoxNewPlayerPoster", "welcome");
    // Read before m_BtnAct is tapped, since that tap and the daily gift both add coins.
    const int64_t before = getCoins();
    co_await tour.tap("m_BtnAct");

    co_await tour.carryOnUntil([] { return Finger::find("m_PanelDailyGift"); }, 10, "the daily gift");
    co_await tour.look("daily_gift");
    co_await tour.tap("m_BtnTournament");
    co_await tour.look("tournament_bonus");
    co_await tour.tap("m_BtnEarnCoins");
    co_await tour.look("earn_coins");
    co_await tour.tap("m_BtnDailyGift");
    co_await tour.tap("m_BtnCollect");
    co_await tour.reachLobby();
    // The two gifts together must bring exactly 600,000, so nothing that costs or wins coins may
    // come between the two readings.
    tour.check(getCoins() == before + 600'000, "the welcome gift and the first day's are paid");

    // The notice has a parent only while it is on the screen. The events are opened while it is
    // still scrolling, to show it above a box.
    co_await tour.until([] { return PanelSystemNotice::getInstance()->getParent(); }, 30, "a notice");
    co_await tour.look("notice", 6);
    co_await tour.insist("m_BtnEvents");
    co_await tour.look("notice_over_a_box");
    co_await tour.pressBack();

    // He comes back.
    ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
    // After the restart a different poster comes up, and the announcement only after that one is
    // closed.
    co_await lookAtPoster(tour, "MsgBoxEventPoster", "poster");
    co_await tour.pressBack();
    co_await tour.untilWindow("MsgBoxAds");
    co_await tour.look("announcement");
    co_await tour.tap("m_BtnClose");
    co_await tour.reachLobby();
}

const bool registered = Tour::addChapter("Welcome", play);

}  // namespace
