#include "modules/in_game/timeline/HeldCoins.h"

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/role/HandlerRole.h"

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
