// The coins run low: the insurance says so, tops them up in the lobby and in a room, and says when it is done.
#include "modules/role/HandlerRole.h"
#include "modules/top_bar/PanelInsurance.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "player/Tour.h"
#include "server/SampleServer.h"

namespace {

// The coins are lowered on the server, and the amount that the client displays is then compared
// with what each step should give. The first step leads from 45,000 to 65,000, the last one to
// exactly 100,000. The chapter asks for no spin in the room, since a bet or a win would shift
// these sums.
constexpr int64_t LEFT_COINS = 45'000;
constexpr int64_t FIRST_STEP = 20'000;
constexpr int64_t INSURED_COINS = 100'000;

bool showsNotice() { return PanelTopPalette::getInstance()->getInsurancePanel()->isShowing(); }
int64_t getShownCoins() { return HandlerRole::getInstance()->getCoinsForDisplay(); }

Story play(Tour& tour) {
    co_await tour.reachLobby();
    // The fixed order of luck ruins nobody.
    tour.getServer().forEachPlayer([](Player& player) {
        player.account.coins = LEFT_COINS;
        updateCoins(player);
    });
    co_await tour.until(showsNotice, 10, "the insurance's notice");
    co_await tour.look("started");
    co_await tour.untilWindow("m_BtnInsurance");
    co_await tour.untilWindow("m_LbGrowActCoins", 30);
    // The growing label is already there, yet the display must still say 45,000; it may turn to
    // 65,000 only in the wait below.
    tour.check(getShownCoins() == LEFT_COINS, "the first step is counted when it has landed");
    co_await tour.look("step", 0.5F);
    co_await tour.until([] { return getShownCoins() == LEFT_COINS + FIRST_STEP; }, 5, "the first step's coins");

    co_await tour.enterTheme(1);
    co_await tour.insist("m_BtnInsurance");
    co_await tour.look("asked_in_a_room");
    // The notice alone proves nothing, as it has been seen at the start; m_PanelOverRenew must be
    // there at the same moment.
    co_await tour.carryOnUntil([] { return showsNotice() && Finger::find("m_PanelOverRenew"); }, 60, "the last step");
    tour.check(getShownCoins() < INSURED_COINS, "the last step is still on its way");
    co_await tour.look("over", 2);
    tour.check(getShownCoins() == INSURED_COINS && !Finger::find("m_BtnInsurance"), "he has what is insured");
    co_await tour.leaveRoom();
}

const bool registered = Tour::addChapter("Insurance", play);

}  // namespace
