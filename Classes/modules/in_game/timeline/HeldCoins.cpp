/*
 * Releases amounts held back from the display, in full and with a notice just when there are some,
 * and adds coins while keeping the held amount up to date.
 */
#include "modules/in_game/timeline/HeldCoins.h"

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/role/HandlerRole.h"
#include "utils/Saturated.h"

void showHeldCoins() {
    auto* role = HandlerRole::getInstance();
    if (role->getAddCoinsForDisplay() == 0) return;
    role->decAddCoinsForDisplay(role->getAddCoinsForDisplay());
    role->notifyCoinsUpdate();
}

void showHeldPoints() {
    auto* tournament = HandlerDailyPvp::getInstance();
    if (tournament->getAddPoinsForDisplay() == 0) return;
    tournament->decAddCoinsForDisplay(tournament->getAddPoinsForDisplay());
    tournament->updateDialyPvpPoinsPlay();
}

static void credit(int64_t coins, int64_t heldOfThem) {
    auto* role = HandlerRole::getInstance();
    // addCoins gets the whole held amount, not the increase: with 300 held, 50 more coins pass 350
    // from holdMoreCoins and 300 from creditCoins.
    role->addCoins(coins, saturatedSum(role->getAddCoinsForDisplay(), heldOfThem));
}

void holdMoreCoins(int64_t coins) { credit(coins, coins); }

void creditCoins(int64_t coins) { credit(coins, 0); }
