// The Viking theme: its pay table, its reels with their big icons, and free spins.
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingGameRoom.h"
#include "player/Tour.h"

namespace {

constexpr const char* SHORTEST_SCHEME = "m_BtnScheme2";

// True once the result of the spin is there, which may be well before the reels stop.
bool isAnswered() { return HandlerViking::getInstance()->getSpinState() == HandlerViking::SPIN_READY; }
// The mask over the reels has children only while something is lifted above it, which the chapter
// takes as the sign of a win.
bool isLifted() { return PanelVikingGameRoom::getInstance()->getReelMask()->getNumChildren() > 0; }

// Presses once and returns with the answer, while the reels may still be rolling. That lets the
// caller picture the roll itself.
Story spin(Tour& tour) {
    co_await tour.untilSpinIsPossible();
    co_await tour.insist("m_BtnSpin");
    co_await tour.until(isAnswered, 10, "the spin's answer");
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(VikingGameDefine::VIKING_THEME_ID);
    tour.savePicture("room");
    co_await tour.insist("m_BtnPayTable");
    // Each page is pictured before the drag, so the first is taken as the table opens. The fifth
    // pass drags too, with no further picture.
    for (int page = 1; page <= 5; ++page) {
        co_await tour.look("pay_table_" + std::to_string(page));
        co_await tour.drag("VikingPayTable", -300, 0);
    }
    co_await tour.pause(0.6F);
    co_await tour.tap("m_BtnClose");

    // From here on the chapter counts on the order in which results are dealt: a win, the
    // chieftain, the dragon with a big win, a near win, and free spins. Each call of spin takes
    // exactly one of them, so a spin added or left out would shift all that follow.
    co_await spin(tour);
    co_await tour.look("rolling", 1.2F);
    co_await tour.until(isLifted, 10, "a win");
    co_await tour.look("win", 1);
    co_await tour.pause(2.5F);

    co_await spin(tour);
    co_await tour.until(isLifted, 10, "the chieftain");
    co_await tour.watch("chieftain", 2, 0.5F);
    co_await tour.pause(3);

    co_await spin(tour);
    co_await tour.pause(1.9F);
    co_await tour.watch("dragon", 6, 1.15F);
    co_await tour.look("big_win", 1.5F);
    co_await tour.look("line", 6.8F);
    co_await tour.insist("m_BtnGamble");
    co_await tour.untilWindow("m_Picture8");
    co_await tour.look("gamble");
    co_await tour.tap("PanelDsa/m_Button1");

    co_await spin(tour);
    co_await tour.look("near_win", 3);
    co_await tour.pause(2.5F);

    co_await spin(tour);
    co_await tour.carryOnUntil([] { return Finger::find("PanelVikingFreeSpinChoice"); }, 30, "the schemes");
    co_await tour.watch("schemes", 3, 1.1F);
    co_await tour.pause(0.5F);
    // The scheme with the shortest run is taken, so that the summary comes within the limit of 90.
    co_await tour.tap(SHORTEST_SCHEME);
    co_await tour.pause(0.6F);
    co_await tour.watch("free_spins", 2, 1.3F);
    co_await tour.carryOnUntil([] { return Finger::find("PanelVikingFreeSpinAward"); }, 90, "the summary");
    co_await tour.look("summary", 0.3F);
    co_await tour.tap("m_BtnClaim");
    co_await tour.leaveRoom();
    co_await tour.look("lobby_card");
}

// Both buttons also serve as ways on, so that a tour which meets free spins by chance can choose a
// scheme and leave the summary.
const bool registered = Tour::addChapter("Viking", play) && Tour::addWayOn(SHORTEST_SCHEME) &&
                        Tour::addWayOn("PanelVikingFreeSpinAward/m_BtnClaim");

}  // namespace
